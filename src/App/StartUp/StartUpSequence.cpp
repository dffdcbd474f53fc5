/*
 * Builds the table of start-up steps and runs it between the groups of initializers that the
 * services supply. Rows wraps each step in a GuardedStep, which hands it to the StepRunner, and
 * places it alone, beside others or in the background. Run starts a phase when the one before has
 * ended or has run out of time, so a late member may overlap with later phases.
 */
#include "App/StartUp/StartUpSequence.h"

#include "App/StartUp/AdsSteps.h"
#include "App/StartUp/Steps.h"
#include "Engine/Async/Combine.h"

namespace Tilvane {

namespace {

// For a step that waits for the player.
constexpr double NoLimit = StepRunner::NoLimit;

// Makes the rows of the table.
struct Rows {
  Velmora::IFactory& factory;
  Engine::Loop& loop;
  BackgroundLoadingProvider& backgroundLoading;
  StepRunner& runner;

  template <class Step>
  StepList::value_type Single(double limit = StepRunner::DefaultLimit) const {
    return std::make_shared<GuardedStep>(runner, factory.Create<Step>(), limit);
  }
  template <class... Steps>
  StepList::value_type Parallel() const {
    // Each step has its own 8 seconds and they run side by side, so the row waits for about 8
    // seconds at most, not for the sum.
    return std::make_shared<ParallelProcessorStep>(StepList{Single<Steps>()...});
  }
  template <class... Steps>
  StepList::value_type Background() const {
    // No limit for each step, because the row has one of its own: after 5 seconds the start goes
    // on and the steps continue in order.
    return std::make_shared<BackgroundProcessorStep>(loop, backgroundLoading,
                                                     StepList{Single<Steps>(NoLimit)...});
  }
};

// Some rows depend on earlier ones: LoginStep on AdsDataInitStep, AnalyticsStep on SessionStep,
// and UserDataBootstrap on RequiredLevelsStep.
StepList BuildOrderedSequentialSteps(const Rows& row) {
  return {
      row.Single<SessionStep>(),
      row.Single<GdprStep>(NoLimit),
      row.Parallel<AdsDataInitStep, FacebookInitStep, FirebaseInitStep, AppsflyerInitStep,
                   RemoteConfigsInitStep, DeviceDataInitStep>(),
      row.Single<AnalyticsStep>(),
      row.Background<LoginStep, RemoteConfigsFetchStep>(),
      row.Single<AdsInitState>(),
      row.Single<InAppPurchasesInitStep>(),
      row.Single<NotificationInitStep>(),
      row.Single<DynamicAssetStep>(),
      row.Parallel<LocalizationInitStep, GameDataInitStep>(),
      row.Single<RequiredLevelsStep>(NoLimit),
      row.Single<UserDataBootstrap>(),
  };
}

// Wrapped, so that a member that throws before it returns its task fails like any other.
template <class Member>
Engine::Task<> Initialize(Member& member) {
  co_await member.Initialize();
}

template <class Member>
Engine::Task<> RunTogether(StepRunner& runner, const Engine::All<Member>& members) {
  std::vector<Engine::Task<>> tasks;
  for (Member* member : members) {
    tasks.push_back(runner.Run(Engine::NameOf(std::type_index(typeid(*member))), Initialize(*member)));
  }
  return Engine::AllOf(std::move(tasks));
}

}  // namespace

StartUpSequence::StartUpSequence(Phases& phases, Velmora::IFactory& factory, Engine::Loop& loop,
                                 BackgroundLoadingProvider& backgroundLoading)
    : _phases(phases), _runner(loop) {
  _orderedSteps = BuildOrderedSequentialSteps({factory, loop, backgroundLoading, _runner});
}

Engine::Task<> StartUpSequence::Run() {
  co_await RunTogether(_runner, _phases.preparationSteps);
  co_await RunInOrder(_orderedSteps);
  co_await RunTogether(_runner, _phases.baseInitializers);
  co_await RunTogether(_runner, _phases.bootstrapInitializers);
}

}  // namespace Tilvane
