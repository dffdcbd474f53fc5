/*
 * Checks how a container wires objects together from what their constructors ask for. Small
 * classes with voices stand for services: the sound tells which one was handed out, and a shared
 * history records initialization and destruction. Tests register services on a builder, build the
 * container and then ask it for objects. Some mistakes come to light in Build, others when the
 * object is requested.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Container/Container.h"

namespace Engine {
namespace {

// Shared by the tests of this file and written by destructors too, so a test that compares it has
// to clear it first.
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
struct Fish : IVoice {
  std::string Say() override { return "blub"; }
};
// Has no constructor, so the container has to fill the members themselves.
struct Basket {
  Cat& cat;
  const All<IVoice>& voices;
};
// Asks in three ways: a reference shares a service, a unique_ptr gets a new object of its own, and
// an interface is answered by the class registered for it.
struct Walk {
  Walk(const Basket& basket, std::unique_ptr<Cat> stray, Dog& voice)
      : home(basket), kitten(std::move(stray)), last(voice) {}
  const Basket& home;
  std::unique_ptr<Cat> kitten;
  IVoice& last;
};
struct Lonely {
  explicit Lonely(Walk& walk) {}
};
// Egg needs a voice and Hen, which is one, needs an Egg. Registered together they form a circle.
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
    builder.Single<Dog>().As<IVoice, Dog, IInitializable>();
    const auto container = builder.Build();
    // Nobody has asked for the Dog yet: Build itself creates and initializes it.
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
  // Locals go in reverse order, so the kittens of the second and first walk die first. Then the
  // container destroys the Dog before the shared Cat, to which the Dog holds a reference.
  EXPECT_EQ(history, "~Cat ~Cat ~Dog ~Cat ");
}

TEST(ContainerTest, SaysWhoWantedWhat) {
  ContainerBuilder builder;
  builder.Single<Lonely>();
  builder.Single<Egg>();
  builder.Single<Hen>().As<IVoice>();
  // Neither the absent Walk nor the circle makes Build fail; the errors come from Get.
  const auto container = builder.Build();
  EXPECT_THAT([&] { container->Get<Lonely>(); },
              testing::ThrowsMessage<std::logic_error>(
                  testing::AllOf(testing::HasSubstr("Walk"), testing::HasSubstr("Lonely wants"))));
  EXPECT_THAT([&] { container->Get<Egg>(); },
              testing::ThrowsMessage<std::logic_error>(testing::HasSubstr("needs itself")));
}

// Matches a logic_error whose message contains each of the words, in whatever order.
auto ThrowsAbout(auto... words) {
  return testing::ThrowsMessage<std::logic_error>(testing::AllOf(testing::HasSubstr(words)...));
}

TEST(ContainerTest, ASecondRegistrationIsAnError) {
  ContainerBuilder sameClass;
  sameClass.Single<Cat>();
  sameClass.Single<Cat>().As<IVoice>();
  EXPECT_THAT([&] { sameClass.Build(); }, ThrowsAbout("Cat", "twice"));

  ContainerBuilder sameInterface;
  sameInterface.Single<Cat>().As<IVoice, Cat>();
  sameInterface.Single<Dog>().As<IVoice>();
  // Two classes may share an interface, as a list of voices needs. Asking for a single one is the
  // error, and it names both.
  const auto container = sameInterface.Build();
  EXPECT_THAT([&] { container->Get<IVoice>(); }, ThrowsAbout("IVoice", "Cat", "Dog"));
}

TEST(ContainerTest, AReplacementBeatsAServiceWhichBeatsAFallbackInAnyOrder) {
  Fish fish;
  // Ordered from weakest to strongest, so whichever steps have run, the last one must win.
  const std::pair<std::string, std::function<void(ContainerBuilder&)>> steps[] = {
      {"meow", [](ContainerBuilder& builder) { builder.Fallback<IVoice, Cat>(); }},
      {"woof", [](ContainerBuilder& builder) { builder.Single<Dog>().As<IVoice>(); }},
      {"blub", [&](ContainerBuilder& builder) { builder.Replace<IVoice>(fish); }}};
  for (const bool isReversed : {false, true}) {
    for (std::size_t last = 0; last < std::size(steps); ++last) {
      ContainerBuilder builder;
      builder.Single<Cat>();
      for (std::size_t i = 0; i <= last; ++i) steps[i].second(builder);
      // Registers the strongest first, which must not change the winner. The list of voices also
      // holds just the winner, not those it beat.
      if (isReversed) builder.Reverse();
      const auto container = builder.Build();
      EXPECT_EQ(container->Get<IVoice>().Say(), steps[last].first);
      EXPECT_EQ(container->Get<All<IVoice>>().size(), 1);
    }
  }
}

TEST(ContainerTest, AReplacementNeedsSomethingToReplaceAndTakesItsLifetime) {
  ContainerBuilder empty;
  empty.Replace<IVoice, Fish>();
  EXPECT_THAT([&] { empty.Build(); }, ThrowsAbout("IVoice", "not registered"));

  ContainerBuilder builder;
  // Create on the interface works for a PerUse service, and the replacement takes that over
  // without saying so itself.
  builder.PerUse<Cat>().As<IVoice>();
  builder.Replace<IVoice, Fish>();
  EXPECT_EQ(builder.Build()->Create<IVoice>()->Say(), "blub");
}

TEST(ContainerTest, KeysAndInnerScopesShowOnlyWhatTheyExpose) {
  Cat tom;
  ContainerBuilder builder;
  builder.Instance(tom).As<IVoice>().Keyed("tom");
  builder.Single<Cat>();
  // The inner Dog is registered as Dog too, but the scope exposes IVoice alone, so TryGet<Dog>
  // outside finds nothing. Its constructor still gets the outer Cat.
  builder.Scope<IVoice>([](ContainerBuilder& inner) { inner.Single<Dog>().As<IVoice, Dog>(); });
  const auto container = builder.Build();
  EXPECT_EQ(&container->Get<IVoice>("tom"), &tom);
  EXPECT_EQ(container->Get<IVoice>().Say(), "woof");
  EXPECT_EQ(container->TryGet<Dog>(), nullptr);
}

}  // namespace
}  // namespace Engine
