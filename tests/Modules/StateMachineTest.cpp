/*
 * Checks the order in which a state machine creates, enters, exits and destroys its states, and
 * what is left when one of these steps fails. States and the hook write short marks into one
 * journal, so a whole change reads as a string such as "-M+L2~M". Run starts a task, turns the
 * loop until it is done, keeps the message of an exception and returns the marks. The fixture lets
 * Menu go to Level, Broken or a new Menu, and the other two back to Menu.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Async/TaskScope.h"
#include "Engine/Core/Console.h"
#include "Modules/Logging/LogManager.h"
#include "Modules/StateMachine/LoggerStateMachineHook.h"
#include "Modules/StateMachine/StateMachine.h"

namespace Velmora {
namespace {

using Engine::Task;

enum class Trigger { Menu, Level, Broken };

// What happened, and what each state does about it.
struct Journal {
  Engine::Loop& loop;
  std::string text = {};
  // Game seconds that entering Menu takes. Above zero, the change stays under way while a test
  // fires more triggers.
  double enterTime = 0;
  bool canExit = true;
  bool canCreate = true;
};

// Writes "+Name" when it enters, "-Name" when it exits and "~Name" when it goes.
template <char Name, class Payload = void>
class TestState : public StateBase<Payload> {
 public:
  explicit TestState(Journal& journal) : _journal(journal) {
    // An object whose constructor throws gets no destructor call, so a failed creation leaves no
    // "~" either.
    if (!journal.canCreate) throw std::runtime_error("cannot create");
  }
  ~TestState() override { Write('~'); }
  Task<> OnExit() override {
    Write('-');
    // Comes after the mark, so a failed exit still shows its "-".
    if (!_journal.canExit) throw std::runtime_error("cannot exit");
    co_return;
  }

 protected:
  void Write(char event) { (_journal.text += event) += Name; }
  Journal& _journal;
};

class Menu : public TestState<'M'> {
 public:
  using TestState::TestState;
  Task<> OnEnter() override {
    Write('+');
    co_await _journal.loop.GameTime().Delay(_journal.enterTime);
  }
};

class Level : public TestState<'L', int> {
 public:
  using TestState::TestState;
  Task<> OnEnter(int number) override {
    Write('+');
    _journal.text += std::to_string(number);
    co_return;
  }
};

class Broken : public TestState<'B'> {
 public:
  using TestState::TestState;
  Task<> OnEnter() override {
    Write('+');
    throw std::runtime_error("broken");
    // Not reached, but it makes the function a coroutine, so the exception goes to whoever awaits
    // the task and not out of the call.
    co_return;
  }
};

// Sets "[" and "]" around an entry and "<" and ">" around an exit, with the first letter of the
// state's type. OnTransition writes "both" when there is still an old state and "new" when there
// is none.
class HookSpy : public IStateMachineHook {
 public:
  explicit HookSpy(Journal& journal) : _journal(journal) {}
  Task<> OnBeforeEnter(HookEnterPayload payload) override { return Write("[", payload.targetType); }
  Task<> OnAfterEnter(HookEnterPayload payload) override { return Write("]", payload.targetType); }
  Task<> OnBeforeExit(HookExitPayload payload) override { return Write("<", payload.currentType); }
  Task<> OnAfterExit(HookExitPayload payload) override {
    return Write(payload.targetType ? ">" : ">to nothing", payload.currentType);
  }
  Task<> OnTransition(IState* prevState, IState& newState) override {
    return Write(prevState ? "both" : "new", {});
  }

 private:
  // Takes the text by value: a coroutine keeps its parameters, but not what a reference parameter
  // points to.
  Task<> Write(std::string event, std::optional<std::type_index> state) {
    _journal.text += event + (state ? Engine::NameOf(*state).substr(0, 1) : "");
    co_return;
  }
  Journal& _journal;
};

class StateMachineTest : public testing::Test {
 protected:
  StateMachineTest() {
    Engine::ContainerBuilder builder;
    builder.Instance(journal);
    builder.Instance(loop);
    builder.Instance(LogManager::GetLogger());
    FactoryInstaller::Install(builder);
    container = builder.Build();
    machine = container->Create<StateMachine<Trigger>>();
    machine->SetInitialState<Menu>();
    machine->Configure<Menu>()
        .AllowTransition<Level>(Trigger::Level)
        .AllowTransition<Menu>(Trigger::Menu)
        .AllowTransition<Broken>(Trigger::Broken);
    machine->Configure<Level>().AllowTransition<Menu>(Trigger::Menu);
    machine->Configure<Broken>().AllowTransition<Menu>(Trigger::Menu);
  }

  // Plays until the work is done and tells what happened meanwhile.
  std::string Run(Task<> work) {
    // Loses nothing of the work passed in, because a task writes no marks before it is started.
    journal.text.clear();
    // Has no captures, because the lambda object is gone after this statement while its coroutine
    // may still run. The parameters live on in the coroutine, and failure is a member.
    scope.Start([](Task<> work, std::string& failure) -> Task<> {
      failure.clear();
      try {
        co_await std::move(work);
      } catch (const std::exception& error) {
        failure = error.what();
      }
    }(std::move(work), failure));
    while (!scope.IsIdle()) loop.RunFrame(Engine::Loop::FrameTime);
    // One more frame lets late marks, such as a "~", get into this text before the next Run clears
    // it.
    loop.RunFrame(Engine::Loop::FrameTime);
    return journal.text;
  }

  Engine::Loop loop;
  Journal journal{loop};
  std::unique_ptr<Engine::Container> container;
  std::unique_ptr<StateMachine<Trigger>> machine;
  std::string failure;
  // Declared last and so destroyed first, before the machine and the journal that its tasks use.
  Engine::TaskScope scope;
};

TEST_F(StateMachineTest, ChangesStatesInTheChosenOrder) {
  HookSpy hook(journal);
  machine->AddHook(hook);
  EXPECT_EQ(Run(machine->Start()), "[M+M]Mnew");
  // By default the old state is exited before the new one is entered, so the hook is given no
  // previous state and writes "new". Menu itself is destroyed at the very end.
  EXPECT_EQ(Run(machine->Fire(Trigger::Level, 7)), "<M-M>M[L+L7]Lnew~M");
  machine->SetOrder(StateMachineOrder::CreateFirst);
  // Now the new state is entered while the old one still stands, hence "both", and the exit
  // follows.
  EXPECT_EQ(Run(machine->Fire(Trigger::Menu)), "[M+M]Mboth<L-L>L~L");
  EXPECT_EQ(Run(machine->Fire(Trigger::Menu)), "[M+M]Mboth<M-M>M~M");
  EXPECT_EQ(Run(machine->Stop()), "<M-M>to nothingM~M");
  machine->RemoveHook(hook);
  EXPECT_EQ(Run(machine->Start()), "+M");
  machine.reset();
  // Destroying the machine destroys its state without an exit, so there is no "-M".
  EXPECT_EQ(journal.text, "+M~M");
}

TEST_F(StateMachineTest, DropsWhatItCannotDo) {
  std::vector<std::string> errors;
  const auto console =
      Engine::Console::Written().Subscribe([&](const auto& line) { errors.push_back(line.text); });
  EXPECT_EQ(Run(machine->Fire(Trigger::Menu)), "");
  Run(machine->Start());
  Run(machine->Fire(Trigger::Level, 1));
  EXPECT_EQ(Run(machine->Fire(Trigger::Broken)), "");
  EXPECT_THAT(errors,
              testing::ElementsAre("State Machine 'StateMachine' is not initialized. Use 'Start' method.",
                                   "State 'Level' is not configured for 'Trigger.Broken' trigger."));
}

TEST_F(StateMachineTest, DropsTriggersUntilItIsIdle) {
  journal.enterTime = 1;
  scope.Start(machine->Start());
  // Dropped, since Menu's entry is under way for a second. The next task waits until the machine
  // is idle, so L gets the 2.
  scope.Start(machine->Fire(Trigger::Level, 1));
  scope.Start([](StateMachine<Trigger>& machine) -> Task<> {
    co_await machine.UntilIdle();
    co_await machine.Fire(Trigger::Level, 2);
  }(*machine));
  EXPECT_EQ(journal.text, "+M");
  loop.Advance(2);
  EXPECT_EQ(journal.text, "+M-M+L2~M");

  // A stop waits for the change that runs.
  scope.Start(machine->Fire(Trigger::Menu));
  // Run clears the "-L+M" that the trigger has written so far. Then the change ends with "~L", and
  // the stop exits and destroys Menu.
  EXPECT_EQ(Run(machine->Stop()), "~L-M~M");
}

TEST_F(StateMachineTest, AFailedEntryLeavesThePlayerWhereHeWas) {
  machine->SetOrder(StateMachineOrder::CreateFirst);
  Run(machine->Start());
  IState* const menu = machine->CurrentState();
  EXPECT_EQ(Run(machine->Fire(Trigger::Broken)), "+B~B");
  EXPECT_EQ(failure, "broken");
  // Menu takes no payload, so the new Menu is created but not entered. The "~M" is that one, not
  // the current state.
  EXPECT_EQ(Run(machine->Fire(Trigger::Menu, std::string("a payload that a menu does not take"))), "~M");
  EXPECT_THAT(failure, testing::HasSubstr("Menu is not entered with"));
  EXPECT_EQ(machine->CurrentState(), menu);

  // Nor may a failed exit keep the old state.
  journal.canExit = false;
  // Level is already entered when the exit throws, so the change is completed, Menu goes, and the
  // error is still reported.
  EXPECT_EQ(Run(machine->Fire(Trigger::Level, 3)), "+L3-M~M");
  EXPECT_EQ(failure, "cannot exit");
}

TEST_F(StateMachineTest, AfterAFailureTheNextTriggerRuns) {
  Run(machine->Start());
  // Menu has already been exited when Broken fails to enter, so Broken stays as the current state,
  // and the next trigger exits it.
  EXPECT_EQ(Run(machine->Fire(Trigger::Broken)), "-M+B~M");
  EXPECT_EQ(Run(machine->Fire(Trigger::Menu)), "-B+M~B");
}

TEST_F(StateMachineTest, TriggersWorkAfterAStateCouldNotBeCreated) {
  Run(machine->Start());
  journal.canCreate = false;
  EXPECT_EQ(Run(machine->Fire(Trigger::Level, 1)), "-M~M");
  EXPECT_EQ(failure, "cannot create");
  journal.canCreate = true;
  // There is nothing to exit now, yet the trigger is still looked up among Menu's transitions, as
  // Level's own would not allow it.
  EXPECT_EQ(Run(machine->Fire(Trigger::Level, 2)), "+L2");
  Run(machine->Stop());
  EXPECT_EQ(Run(machine->Fire(Trigger::Menu)), "");
}

TEST_F(StateMachineTest, RefusesWhatIsSetUpTwice) {
  LoggerStateMachineHook hook(LogManager::GetLogger());
  machine->AddHook(hook);
  EXPECT_THROW(machine->AddHook(hook), std::logic_error);
  // The constructor has tied this trigger to Level for Menu, so a second target is refused, and
  // the message names the new one.
  EXPECT_THAT([&] { machine->Configure<Menu>().AllowTransition<Broken>(Trigger::Level); },
              testing::ThrowsMessage<std::invalid_argument>(
                  "State 'Broken' is already configured for 'Trigger.Level' trigger."));
  Run(machine->Start());
  Run(machine->Start());
  EXPECT_EQ(failure, "'StateMachine' is already started.");
}

}  // namespace
}  // namespace Velmora
