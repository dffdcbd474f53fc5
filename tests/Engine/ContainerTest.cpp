#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Container/Container.h"

namespace Engine {
namespace {

std::string history;

struct IVoice {
  virtual ~IVoice() = default;
  virtual std::string Say() = 0;
};
struct Cat : IVoice {
  ~Cat() override { history += "~Cat "; }
  std::string Say() override { return "meow"; }
};
struct Dog : IVoice, IInitializable {
  explicit Dog(Cat& cat) : friendly(cat) {}
  ~Dog() override { history += "~Dog "; }
  std::string Say() override { return "woof"; }
  void Initialize() override { history += "Dog! "; }
  Cat& friendly;
};
struct Basket {
  Cat& cat;
  const All<IVoice>& voices;
};
struct Walk {
  Walk(const Basket& basket, std::unique_ptr<Cat> stray, IVoice& voice)
      : home(basket), kitten(std::move(stray)), last(voice) {}
  const Basket& home;
  std::unique_ptr<Cat> kitten;
  IVoice& last;
};
struct Lonely {
  explicit Lonely(Walk& walk) {}
};
struct Egg {
  explicit Egg(IVoice& hen) {}
};
struct Hen : IVoice {
  explicit Hen(Egg& egg) {}
  std::string Say() override { return "cluck"; }
};

TEST(ContainerTest, GivesEveryConstructorWhatItAsksFor) {
  history.clear();
  {
    ContainerBuilder builder;
    builder.Single<Cat>().As<IVoice, Cat>();
    builder.Single<Dog>().As<IVoice, IInitializable>();
    const auto container = builder.Build();
    EXPECT_EQ(history, "Dog! ");

    const auto first = container->Create<Walk>();
    const auto second = container->Create<Walk>();
    EXPECT_NE(first, second);
    EXPECT_EQ(&first->home.cat, &second->home.cat);
    EXPECT_NE(first->kitten.get(), &first->home.cat);
    EXPECT_EQ(first->last.Say(), "woof");
    std::string choir;
    for (IVoice* voice : first->home.voices) choir += voice->Say() + " ";
    EXPECT_EQ(choir, "meow woof ");
    history.clear();
  }
  EXPECT_EQ(history, "~Cat ~Cat ~Dog ~Cat ");
}

TEST(ContainerTest, SaysWhoWantedWhat) {
  ContainerBuilder builder;
  builder.Single<Lonely>();
  builder.Single<Egg>();
  builder.Single<Hen>().As<IVoice>();
  const auto container = builder.Build();
  EXPECT_THAT([&] { container->Get<Lonely>(); },
              testing::ThrowsMessage<std::logic_error>(
                  testing::AllOf(testing::HasSubstr("Walk"), testing::HasSubstr("Lonely wants"))));
  EXPECT_THAT([&] { container->Get<Egg>(); },
              testing::ThrowsMessage<std::logic_error>(testing::HasSubstr("needs itself")));
}

TEST(ContainerTest, KeysAndInnerScopesShowOnlyWhatTheyExpose) {
  Cat tom;
  ContainerBuilder builder;
  builder.Instance(tom).As<IVoice>().Keyed("tom");
  builder.Single<Cat>();
  builder.Scope<IVoice>([](ContainerBuilder& inner) { inner.Single<Dog>().As<IVoice, Dog>(); });
  const auto container = builder.Build();
  EXPECT_EQ(&container->Get<IVoice>("tom"), &tom);
  EXPECT_EQ(container->Get<IVoice>().Say(), "woof");
  EXPECT_EQ(container->TryGet<Dog>(), nullptr);
}

}  // namespace
}  // namespace Engine
