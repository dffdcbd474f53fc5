/*
 * Tests popups from the loading of their templates to the answer the caller gets, in a started
 * game whose canvas has been emptied. The fixture writes small templates of its own, passes time
 * by advancing the loop and collects sounds, events and console lines. On top of it, one group
 * checks PopupService, which shows a popup and returns its answer as a task, and another checks
 * the generic popup's controller, which reports through signals. Many checks lie just before and
 * just after the end of a fade, so changed animation times will affect them.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "App/Game.h"
#include "Engine/Core/Console.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Widgets/Label.h"
#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Popups/GenericPopupController.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Common/Screens/View.h"
#include "Support/ChangedAssets.h"
#include "Support/Stage.h"

namespace Tilvane {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using Button = GenericPopupButton;

// Writes down the sounds and analytics events.
struct Journal : SfxPlayerNull, IPopupAnalytics {
  void Play(SfxPresetId id) override { lines.push_back(Engine::NameOf(id)); }
  void SendPopupShowEvent(const PopupEvent& popup) override { lines.push_back("show " + popup.name); }
  void SendPopupActionEvent(const PopupEvent& popup, const std::string& action) override {
    lines.push_back(action + " " + popup.name);
  }
  std::vector<std::string> lines;
};

// A started game with an empty canvas.
class PopupsTest : public testing::Test {
 protected:
  // Static, because it runs while the game member is being constructed: the templates must be
  // written before the game gets their path.
  static std::string WithTestPopups(ChangedAssets& assets) {
    assets.Write("Empty", "<Object/>");
    // Breaks on purpose: yesButton is a plain object without the button widget. "Empty" above
    // fails in another way, as it has no popup view.
    assets.Write("Faulty", R"(<Object view="GenericPopup"><Object name="yesButton"/></Object>)");
    assets.Write("Question", R"(<Row view="GenericPopup" style="popup">
      <Button name="yesButton" size="200 200"/><Button name="noButton" size="200 200"/>
      <Button name="closeButton" size="200 200"/></Row>)");
    return assets.Path();
  }
  PopupsTest() { game.ShowOnly("Empty"); }

  template <class Service>
  Service& Get() {
    return game.Services().Get<Service>();
  }
  void Wait(double seconds) { game.Loop().Advance(seconds); }
  Engine::SceneObject& Root() { return game.Scene().Root(); }
  const auto& Open() { return Root().Get("PopupContainer").Children(); }
  // Presses the centre of the object whether or not it is visible or enabled. That lets tests
  // touch a popup that is already hiding.
  void Tap(std::string_view name) {
    game.Scene().Pointer().Press(Root().Get(name).CanvasRect().Center());
    game.Scene().Pointer().Release();
  }

  // The order of these members matters. The game needs the assets and the folder, the console
  // subscription writes to errors, and work is destroyed first because its tasks use the rest.
  ChangedAssets assets;
  TemporaryFolder folder;
  Game game{{WithTestPopups(assets), folder.path.string()}, Engine::CanvasFit(1080, 2340)};
  Journal journal;
  std::string errors;
  Engine::Connection console =
      Engine::Console::Written().Subscribe([this](const auto& line) { errors += line.text; });
  Engine::TaskScope work;
};

// --- Screens ---

TEST_F(PopupsTest, AScreenLoadsIntoEveryLayerAndGoesWithItsHandle) {
  const auto screens = game.Services().Create<IScreenService>();
  for (int layer = 10; layer <= 70; layer += 10) {
    ScreenHandle<GenericPopup> screen;
    // Takes parameters instead of captures: the lambda is a temporary and is gone once the
    // coroutine has been suspended, and its captures would go with it.
    work.Start([](IScreenService& service, int location, auto& loaded) -> Engine::Task<> {
      loaded = co_await service.LoadScreenAssetAsync<GenericPopup>("Question",
                                                                   static_cast<ScreenLocation>(location));
    }(*screens, layer, screen));
    ASSERT_TRUE(screen) << layer;
    const Engine::SceneObject& container = *screen->Object().Parent();
    // Layer 10 is expected at index 1 and layer 70 at index 7.
    EXPECT_EQ(container.SiblingIndex(), layer / 10);  // the strip under the home bar comes first
    // Giving up the handle is what removes the screen; the short wait lets a frame carry it out.
    screen = {};
    Wait(0.02);
    EXPECT_FALSE(container.FindBelow("Question"));
  }
}

struct ViewWithService : Engine::Component {
  explicit ViewWithService(IPopupAnalytics& given) : analytics(given) {}
  IPopupAnalytics& analytics;
};

TEST(ViewTest, GetsServicesThroughItsConstructor) {
  Stage stage(R"(<Object view="ViewWithService"/>)");
  Engine::ContainerBuilder builder;
  builder.Single<Journal>().As<IPopupAnalytics>();
  BindView<ViewWithService>(builder);
  const auto services = builder.Build();
  // Makes the view known to the stage's templates, so it must come before the object is created
  // from its markup.
  services->Get<IView>().AddTo(stage.templates);
  EXPECT_EQ(&stage.Create().Find<ViewWithService>()->analytics, &services->Get<IPopupAnalytics>());
}

// --- The popup call ---

class PopupServiceTest : public PopupsTest {
 protected:
  // Popups and answers belong to this class and are destroyed before work in the base class. Tasks
  // still waiting must end while both exist.
  ~PopupServiceTest() override { work.Cancel(); }
  // Adds an answer just when the whole call has ended, so an empty list means that the popup is
  // still open or hiding.
  Engine::Task<> Keep(Engine::Task<std::optional<Button>> popup) {
    answers.push_back(co_await std::move(popup));
  }
  void Ask(PopupRequest request) { work.Start(Keep(popups.Show<GenericPopup>(std::move(request)))); }

  // The journal is passed twice, for sounds and for analytics, so one list shows the order of
  // both.
  PopupService popups{Get<Velmora::IFactory>(), journal, Get<IHapticsService>(), journal};
  std::vector<std::optional<Button>> answers;
};

TEST_F(PopupServiceTest, AnnouncesThePopupAndReturnsTheFirstAnswerWhenItIsGone) {
  Ask({.address = "Question",
       .analytics = {.name = "q"},
       .actions = {{"yesButton", "yes"}, {"noButton", "no"}}});
  Wait(0.5);
  Tap("noButton");
  // Comes while the popup hides after the first tap, and must change neither the answer nor the
  // journal.
  Tap("yesButton");
  Wait(0.1);
  // The answer waits for the end of the hiding: not there after 0.1 seconds, there after 0.3.
  EXPECT_TRUE(answers.empty());
  Wait(0.2);
  EXPECT_THAT(answers, ElementsAre(Button::No));
  EXPECT_THAT(journal.lines, ElementsAre("PopupOpened", "show q", "no q"));
  EXPECT_TRUE(Open().empty());
}

TEST_F(PopupServiceTest, AnswersWithNothingAndLogsWhenThePopupFails) {
  for (const char* address : {"Missing", "Faulty", "Empty"}) {
    answers.clear();
    Ask({.address = address, .analytics = {.name = "q"}});
    Wait(0.02);
    EXPECT_THAT(answers, ElementsAre(std::nullopt)) << address;
    EXPECT_THAT(errors, HasSubstr(address));
    EXPECT_TRUE(Open().empty());
  }
  // A popup that failed to load makes no sound and sends no event.
  EXPECT_TRUE(journal.lines.empty());
}

TEST_F(PopupServiceTest, AnswersWithNothingWhenStoppedOrDestroyed) {
  std::stop_source stop;
  Ask({.address = "Question"});
  Ask({.address = "Question", .stop = stop.get_token()});
  Wait(0.1);
  // Ends the first popup by destroying its object and the second through its stop token. Both
  // callers get an empty answer.
  Open().front()->Destroy();
  stop.request_stop();
  Wait(0.3);
  EXPECT_THAT(answers, ElementsAre(std::nullopt, std::nullopt));
  EXPECT_TRUE(Open().empty());
}

TEST_F(PopupServiceTest, ThePopupGoesWithItsCaller) {
  // Cancels once while the popup is still appearing and once when it is fully open.
  for (const double seconds : {0.05, 0.5}) {
    Ask({.address = "Question"});
    Wait(seconds);
    work.Cancel();
    Wait(0.02);
    EXPECT_TRUE(Open().empty());
  }
}

TEST_F(PopupServiceTest, StaysOpenUntilTheCallersTaskHasEnded) {
  work.Start(Keep(popups.Show<GenericPopup>(
      {.address = "Question"}, [](GenericPopup& popup) { return Engine::Pause(popup.Object(), 1); })));
  Wait(0.4);
  Tap("yesButton");
  Wait(0.5);
  // The caller's task lasts one second. At 0.9 seconds the popup is still fully visible although
  // it has been answered; by 1.3 the task and the hiding are over.
  EXPECT_EQ(Open().front()->GetGroup().alpha, 1);
  Wait(0.4);
  EXPECT_THAT(answers, ElementsAre(Button::Yes));
}

// --- The generic popup's controller ---

class GenericPopupTest : public PopupsTest {
 protected:
  // Ends the running tasks before the controller they belong to is destroyed.
  ~GenericPopupTest() override { work.Cancel(); }
  void Listen(Engine::Signal<>& event, const std::string& name) {
    connections.push_back(event.Subscribe([this, name] { heard += name; }));
  }
  void Show(const std::string& key) {
    work.Start(controller->Initialize(key));
    Listen(controller->YesButtonClick, "yes ");
    Listen(controller->NoButtonClick, "no ");
    Listen(controller->Closed, "closed ");
    work.Start(controller->Show());
    // Just longer than the opening, which another test finds unfinished after 0.25 seconds and
    // finished after 0.35.
    Wait(0.35);
  }

  std::unique_ptr<IGenericPopupController> controller =
      Get<Velmora::IFactory>().Create<IGenericPopupController>();
  std::string heard;
  std::vector<Engine::Connection> connections;
};

TEST_F(GenericPopupTest, EveryButtonHidesItAndItCanBeShownAgain) {
  Show("Question");
  for (const auto& [button, event] :
       {std::pair{"yesButton", "yes "}, {"noButton", "no "}, {"closeButton", ""}}) {
    heard.clear();
    Tap(button);
    Wait(0.15);
    // This tap falls into the hiding and must not be heard. After 0.15 seconds the popup hasn't
    // closed yet, after 0.25 it has.
    Tap("yesButton");
    EXPECT_EQ(heard, event);
    Wait(0.1);
    EXPECT_EQ(heard, event + std::string("closed "));
    EXPECT_FALSE(Open().front()->IsActive());

    work.Start(controller->Show());
    // A popup shown again begins transparent and fades in as it did the first time.
    EXPECT_EQ(Open().front()->GetGroup().alpha, 0);
    Wait(0.25);
    EXPECT_FALSE(work.IsIdle());
    Wait(0.1);
    EXPECT_TRUE(work.IsIdle());
  }
}

TEST_F(GenericPopupTest, AClickCountsForWaitsUntilTheNextShow) {
  Show("Question");
  Tap("noButton");
  // The wait begins after the click and still ends, one frame later.
  work.Start(controller->WaitUntilNoButtonClicked());
  EXPECT_FALSE(work.IsIdle());
  Wait(0.02);
  EXPECT_TRUE(work.IsIdle());

  work.Start(controller->Show());  // cancels the hide
  // Show has forgotten the earlier click, so this wait goes on. As the hide was cancelled, "closed
  // " is never heard either.
  work.Start(controller->WaitUntilNoButtonClicked());
  Wait(1);
  EXPECT_FALSE(work.IsIdle());
  EXPECT_TRUE(Open().front()->IsActive());
  EXPECT_EQ(heard, "no ");
}

TEST_F(GenericPopupTest, ShowsItsTextsAndMayBeDestroyedWhenClosed) {
  Show("NoInternetConnectionPopup");
  controller->SetHeaderText("Continue?");
  controller->SetDescription("Restart");
  controller->SetButtonText("MainMenu");
  EXPECT_EQ(Root().Get<Engine::Label>("headerText").Text(), "Continue?");
  EXPECT_EQ(Root().Get<Engine::Label>("descriptionText").Text(), "Restart");
  // The button doesn't show the given word itself: "MainMenu" appears as "Continue".
  EXPECT_EQ(Root().Get<Engine::Label>("buttonText").Text(), "Continue");
  // Destroys the controller from within its own signal, which it has to survive.
  connections.push_back(controller->Closed.Subscribe([this] { controller.reset(); }));
  Tap("buttonText");
  Wait(0.3);
  EXPECT_TRUE(Open().empty());
}

TEST_F(GenericPopupTest, MayBeDestroyedWhileItHides) {
  Show("Question");
  connections.push_back(controller->YesButtonClick.Subscribe([this] { controller.reset(); }));
  Tap("yesButton");
  Wait(0.3);
  // With the controller gone, "closed " isn't sent any more, but the popup must still disappear
  // and input must be free again.
  EXPECT_EQ(heard, "yes ");
  EXPECT_TRUE(Open().empty());
  EXPECT_FALSE(game.Scene().Pointer().IsBlocked());
}

TEST_F(GenericPopupTest, InitializeFailsForAMissingTemplate) {
  work.Start(controller->Initialize("Missing"));
  EXPECT_THAT(errors, HasSubstr("The popup \"Missing\" can't be loaded."));
  // After a failed Initialize there is no popup to write to, so the setters throw.
  EXPECT_THROW(controller->SetHeaderText(""), std::logic_error);
}

}  // namespace
}  // namespace Tilvane
