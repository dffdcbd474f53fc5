/*
 * Checks when and in which order assets attached to memory contexts are let go. The fixture hands
 * out shared pointers whose deleters append a letter to one string; the tests hold, drop or
 * release sources, drive the loop by hand and compare that string.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Modules/MemoryContexts/MemoryContext.h"

namespace Velmora {
namespace {

class MemoryContextTest : public testing::Test {
 protected:
  std::shared_ptr<void> Asset(char name) {
    // A shared_ptr that owns a null pointer still runs its deleter once its last owner is gone, so
    // no real object is needed.
    return std::shared_ptr<void>(nullptr, [this, name](void*) { gone += name; });
  }

  std::string gone;
  Engine::Loop loop;
  // Declared last and so destroyed first: deleters it sets off still find the string.
  std::unique_ptr<MemoryContextRoot> root = std::make_unique<MemoryContextRoot>(loop);
};

TEST_F(MemoryContextTest, ReleasedAssetsGoLaterOneSourceAFrame) {
  MemoryContextSource parent = root->MemoryContext().CreateChildContextSource();
  MemoryContextSource a = parent.CreateChildContextSource();
  MemoryContextSource a1 = a.CreateChildContextSource();
  MemoryContextSource b = parent.CreateChildContextSource();
  parent.AttachDependency(Asset('P'));
  a.AttachDependency(Asset('A'));
  a1.AttachDependency(Asset('1'));
  b.AttachDependency(Asset('B'));

  const MemoryContext late = a;
  parent.Release();
  // A released context still takes assets until its turn comes, so 'a' goes in the same frame as
  // 'A'. Afterwards attaching throws.
  late.AttachDependency(Asset('a'));
  loop.Advance(4.9);
  EXPECT_EQ(gone, "");
  std::string frames;
  for (int frame = 0; frame < 12; ++frame) {
    loop.RunFrame(Engine::Loop::FrameTime);
    frames += gone + "|";
    gone.clear();
  }
  // The deepest child goes first, then a, its sibling b, and the parent last.
  EXPECT_THAT(frames, testing::HasSubstr("|1|Aa|B|P|"));
  EXPECT_THROW(late.AttachDependency(nullptr), std::logic_error);
}

TEST_F(MemoryContextTest, AParentOutlivesItsCollectedChildren) {
  MemoryContextSource parent = root->MemoryContext().CreateChildContextSource();
  parent.AttachDependency(Asset('P'));
  // The child's source is a temporary that ends with this statement, and dropping it is enough
  // without Release.
  parent.CreateChildContextSource().AttachDependency(Asset('C'));
  loop.Advance(6);
  EXPECT_EQ(gone, "C");
  parent = {};
  loop.Advance(6);
  EXPECT_EQ(gone, "CP");
}

TEST_F(MemoryContextTest, TheRootTakesEverythingWithIt) {
  MemoryContextSource waiting = root->MemoryContext().CreateChildContextSource();
  MemoryContextSource used = root->MemoryContext().CreateChildContextSource();
  MemoryContextSource orphan = waiting.CreateChildContextSource();
  root->MemoryContext().AttachDependency(Asset('R'));
  waiting.AttachDependency(Asset('W'));
  used.AttachDependency(Asset('U'));
  waiting.Release();
  root.reset();
  // The root's own asset goes last, and the sources above outlive the root.
  EXPECT_EQ(gone, "WUR");
}

TEST_F(MemoryContextTest, NothingIsAttachedToNowhere) {
  EXPECT_THROW(MemoryContext().AttachDependency(nullptr), std::logic_error);
  EXPECT_THROW(MemoryContext().CreateChildContextSource(), std::logic_error);
}

}  // namespace
}  // namespace Velmora
