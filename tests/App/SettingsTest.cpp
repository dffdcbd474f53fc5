/*
 * Plays the settings pages as a user would: a test builds a SettingsPlayer, walks it through
 * buttons by name and then looks at the pages shown, the texts, the logged events or the saved
 * data. Walk serves where the game may come to rest between steps, Tap where the test has to watch
 * what follows. Objects handed to the player, such as a replaced provider, a backend or changed
 * assets, are declared before it and so outlive it. A new Launch, at times after a Kill, shows
 * what has been kept. The last test taps at random and checks rules that must hold on any path.
 */
#include <random>
#include <regex>
#include <set>

#include "Engine/Widgets/Label.h"
#include "Features/Common/Appearance/AppearanceService.h"
#include "Features/Common/Audio/AudioSettings.h"
#include "Features/Common/Localization/FontSettings.h"
#include "Features/Common/Localization/LocalizeStringSimple.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Features/Shell/Settings/SettingsChangeNotifier.h"
#include "Modules/AdsIdentifier/AdsIdentifierProvider.h"
#include "Modules/Backend/AuthorizedRequestBuilder.h"
#include "Modules/UserSession/UserService.h"
#include "Platform/BuildLinks.h"
#include "Support/ChangedAssets.h"
#include "Support/ConsoleLines.h"
#include "Support/Environment.h"
#include "Support/LiveConfigs.h"
#include "Support/SettingsPlayer.h"
#include "Support/Sight.h"

namespace Tilvane {
namespace {

using namespace testing;

constexpr double ReloadSeconds = 1.7;  // with the fade that Walk has waited for, two seconds

// The object must be on screen and carry a label, because neither pointer is checked before it is
// used.
std::string TextOf(Player& player, std::string_view name) {
  return player.Find(name)->Find<Engine::Label>()->Text();
}

// Options and switches have names like "Bold" or "switcher", so the suffix keeps them out of the
// list. The order is that of Buttons().
std::vector<std::string> ButtonNames(Player& player) {
  std::vector<std::string> names;
  for (const auto* button : player.Buttons()) {
    if (button->Name().ends_with("Button")) names.push_back(button->Name());
  }
  return names;
}

// When the tap fails, the && skips the wait for the field and the answer is false at once.
bool PlayWorks(SettingsPlayer& player) {
  return player.TryTap("MainMenuScreen/play") && player.WaitFor("field");
}

// --- Pages ---

TEST(SettingsTest, BackRetracesTheWayAndCloseEndsTheVisitFromEveryPage) {
  SettingsPlayer player;
  // Each button is on the page that the entry before it opens, so the order of the entries is the
  // way down.
  const std::pair<const char*, const char*> chain[] = {{"settingsButton", "SettingsMain"},
                                                       {"aboutButton", "AboutScreen"},
                                                       {"privacySettingsButton", "SettingsPrivacySettings"},
                                                       {"adsPreferencesButton", "SettingsAdsPreferences"}};
  for (const auto& [button, page] : chain) {
    player.Walk({button});
    EXPECT_THAT(player.Shown(), ElementsAre(page));
    EXPECT_FALSE(player.Find("currencyButton"));
  }
  // The walk down ended on chain[3], so the first step back must show chain[2], and the last one
  // chain[0], the settings page itself.
  for (int page = 2; page >= 0; --page) {
    player.Walk({"backButton"});
    EXPECT_THAT(player.Shown(), ElementsAre(chain[page].second));
  }
  player.Walk({"closeButton"});

  // Depth 1 closes the settings page itself and depth 4 closes the ads page. One closeButton must
  // end the whole visit each time, without passing through the pages in between.
  for (std::size_t depth = 1; depth <= std::size(chain); ++depth) {
    for (std::size_t step = 0; step < depth; ++step) player.Walk({chain[step].first});
    player.Walk({"closeButton"});
    EXPECT_THAT(player.Shown(), IsEmpty());
  }
  EXPECT_TRUE(player.Find("currencyButton"));
  // The settings page comes up six times: on the first way down, on the last step back, and once
  // for each of the four depths in the loop.
  EXPECT_THAT(player.Events().Of("g_screen_show"),
              Contains("screen_name='settings' placement='main'").Times(6));
  EXPECT_TRUE(PlayWorks(player));
}

TEST(SettingsTest, TheMainPageShowsOnlyWhatIsOnOffer) {
  SettingsPlayer player;
  // The page is opened and closed again on each call, so a change made between two calls counts at
  // the next entry. The close button is no offer and is left out.
  const auto buttons = [&] {
    player.Walk({"settingsButton"});
    auto names = ButtonNames(player);
    player.Walk({"closeButton"});
    std::erase(names, "closeButton");
    return names;
  };
  EXPECT_THAT(buttons(),
              UnorderedElementsAre("languageButton", "fontStyleButton", "aboutButton", "contactUsButton"));
  player.User().UpdateLevelId(2);
  EXPECT_THAT(buttons(), Contains("levelsChangeButton"));
  // The level is still 2 here, yet levelsChangeButton has to go as well. The two flags and the
  // language act together, and the game isn't launched again for them.
  player.Get<ILocalizationService>().TrySetLanguage(GameLanguage::Korean);
  LiveConfigs(player).application.contactUsIsEnabled = false;
  LiveConfigs(player).application.changeLanguagesIsEnabled = false;
  EXPECT_THAT(buttons(), ElementsAre("aboutButton"));
}

TEST(SettingsTest, ASwitchWorksAndIsSavedAtOnce) {
  SettingsPlayer player;
  player.Walk({"settingsButton", "music/switcher"});
  EXPECT_FALSE(player.Get<IAudioSettings>().IsMusicEnabled());
  EXPECT_FALSE(player.Find("haptics")) << "this device can't vibrate";
  // The kill comes straight after the switch, with the page still open. A setting saved only on
  // leaving the page would be lost here.
  player.Kill();
  player.Launch();
  EXPECT_FALSE(player.Get<IAudioSettings>().IsMusicEnabled());
}

TEST(SettingsTest, LinksOpenOutsideAndThoseWithoutAnAddressAreHidden) {
  SettingsPlayer player;
  player.Walk({"settingsButton", "aboutButton", "termsOfServiceButton", "privacyPolicyButton"});
  EXPECT_THAT(player.OpenedAddresses(), ElementsAre(EndsWith("/terms/"), EndsWith("/privacy-policy/")));
  EXPECT_THAT(player.Shown(), ElementsAre("AboutScreen"));

  // The links are emptied in place while the page is open. The walk then leaves the page and
  // enters it again, since the buttons are checked for a fresh entry.
  player.Get<Velmora::BuildLinks>() = {};
  player.Walk({"backButton", "aboutButton"});
  EXPECT_THAT(ButtonNames(player),
              UnorderedElementsAre("backButton", "closeButton", "privacySettingsButton"));
}

TEST(SettingsTest, TheAdsPageAsksTheDeviceAtEveryEntry) {
  // The test flips isEnabled while the game runs, so the player has to work with this very object
  // and not with a copy of it.
  struct Identifier : Velmora::AdsIdentifierProvider {
    bool IsEnabled() override { return isEnabled; }
    bool isEnabled = false;
  } identifier;
  SettingsPlayer player({.install = [&](auto& builder) {
    // The builder's type is deduced, which makes Replace a dependent name; without the word
    // "template" the < would be read as a comparison.
    builder.template Replace<Velmora::IAdsIdentifierProvider>(identifier);
  }});
  player.Walk({"settingsButton", "aboutButton", "privacySettingsButton", "adsPreferencesButton"});
  EXPECT_THAT(TextOf(player, "adsSettingsText"), EndsWith(" off"));
  // The page has already been shown with "off". Going back and in again must ask the provider anew
  // instead of repeating the first answer.
  identifier.isEnabled = true;
  player.Walk({"backButton", "adsPreferencesButton"});
  EXPECT_THAT(TextOf(player, "adsSettingsText"), EndsWith(" on"));
}

TEST(SettingsTest, APageThatFailsHidesItsButtonAndTheMenuOpens) {
  ChangedAssets assets;
  assets.Remove("ChangeLanguageScreen");
  // This is the second way to fail: the asset is there and names its view, but has none of the
  // children, whereas ChangeLanguageScreen is missing altogether.
  assets.Write("SettingsAdsPreferences", R"(<Object view="AdsPreferencesScreen"/>)");
  SettingsPlayer player({.assets = assets.Path()});
  player.Walk({"settingsButton"});
  // Nobody has tapped the button yet, so the failure has to be known by the time the page with the
  // button is shown.
  EXPECT_FALSE(player.Find("languageButton"));
  player.Walk({"aboutButton", "privacySettingsButton"});
  EXPECT_THAT(player.Shown(), ElementsAre("SettingsPrivacySettings"));
  EXPECT_FALSE(player.Find("adsPreferencesButton"));

  // Now the first page itself is missing. The changed assets take effect with the next launch, so
  // the setup is updated before it. The menu must then drop the settings button and still start a
  // game.
  assets.Remove("SettingsMain");
  player.Setup().assets = assets.Path();
  player.Launch();
  player.Settle();
  EXPECT_FALSE(player.Find("settingsButton"));
  EXPECT_TRUE(PlayWorks(player));
}

// --- Options ---

TEST(SettingsTest, TwoSecondsAfterApplyTheMenuSpeaksTheNewLanguage) {
  // The texts come in the order of the scene, so two lists are equal only if the same labels show
  // the same words in the same order. The menu has to be on screen, as the result of Find is used
  // unchecked.
  const auto menuTexts = [](Player& player) {
    std::vector<std::string> texts;
    for (const auto* object : Sight::VisibleBelow(*player.Find("MainMenuScreen"))) {
      if (const auto* label = object->Find<Engine::Label>()) texts.push_back(label->Text());
    }
    return texts;
  };
  SettingsPlayer player;
  const auto english = menuTexts(player);
  // French is chosen but not applied. On the second entry the choice must be forgotten: English is
  // on again, and there is nothing to apply.
  player.Walk({"settingsButton", "languageButton", "French", "backButton", "languageButton"});
  EXPECT_EQ(player.Find("options")->Children().size(), 15);
  EXPECT_FALSE(player.Find("applyButton"));
  EXPECT_TRUE(player.Find("English/on"));

  // Two choices follow each other before the apply. Only the last one counts, which is why the
  // single event below names DE.
  player.Walk({"Polish", "German"});
  // A plain tap, because the loop below has to see the frames right after it. Walk would wait past
  // them.
  player.Tap("applyButton");
  // Only full opacity counts. A screen that is still fading lets the menu show through.
  const auto covers = [&](const char* screen) {
    return player.Find(screen) && player.Find(screen)->GetGroup().alpha == 1;
  };
  // One frame passes per round. Until the reload screen is fully opaque, the language page must
  // stay so, or the player would see the menu while its texts change. The loop ends when the
  // reload screen covers, or at the first frame that neither screen covers.
  for (; !covers("ReloadMainMenuScreen"); player.Wait(Engine::Loop::FrameTime))
    ASSERT_TRUE(covers("ChangeLanguageScreen")) << "the menu shows, half of it in English";
  player.Wait(ReloadSeconds);
  ASSERT_TRUE(player.Find("MainMenuScreen"));
  EXPECT_FALSE(player.Notifier().IsChangingState());
  const auto german = menuTexts(player);
  EXPECT_NE(german, english);
  EXPECT_THAT(player.Events().Of("g_screen_action"),
              ElementsAre("screen_name='language' placement='settings' action='apply' locale_name='DE'"));

  // The language has to survive a new start, and the menu must show the same German texts as right
  // after the change.
  player.Launch();
  player.Settle();
  EXPECT_EQ(german, menuTexts(player));
}

TEST(SettingsTest, ALanguageThatIsNoLongerOfferedCanBeChanged) {
  // The device is set to German while the config offers only English and French. The page must
  // still list the current language beside those on offer, so that the player can move away from
  // it.
  SettingsPlayer player({.language = "de", .configure = [](Config::RemoteConfigs& configs) {
                           configs.application.localizationEnable = {"EN", "FR"};
                         }});
  player.Walk({"settingsButton", "languageButton"});
  EXPECT_TRUE(player.Find("ChangeLanguageScreen/German"));
  player.Walk({"French"});
  player.Tap("applyButton");
  player.Wait(3);
  EXPECT_EQ(player.Get<ILocalizationService>().CurrentLanguage(), GameLanguage::French);
}

TEST(SettingsTest, TheFontStyleIsAppliedAndKept) {
  SettingsPlayer player;
  // Bold is already on, so the tap must change nothing and no apply button may appear.
  player.Walk({"settingsButton", "fontStyleButton", "Bold"});
  EXPECT_TRUE(player.Find("Bold/on"));  // the only option that is on can't be switched off
  EXPECT_FALSE(player.Find("applyButton"));
  player.Walk({"Standard", "applyButton"});
  EXPECT_TRUE(player.Find("ReloadMainMenuScreen"));
  EXPECT_THAT(
      player.Events().Of("g_screen_action"),
      ElementsAre("screen_name='text_style' placement='settings' action='apply' text_style='standard'"));
  // The kill falls while the reload screen is still up, as checked above, so the style has to be
  // saved before the menu is back.
  player.Kill();
  player.Launch();
  EXPECT_EQ(player.Get<IFontSettingsProvider>().CurrentFontStyle(), Device::FontType::Standard);
}

TEST(SettingsTest, TheBoardPageNamesTheSizeThatIsPlayedAndEmptiesTheLevel) {
  SettingsPlayer player;
  player.User().UpdateLevelId(3);
  // A level has to be started first, so that there is a stored level to empty. The assertion
  // before the settings are opened makes sure of it; otherwise the check for an empty id at the
  // end would prove nothing.
  ASSERT_TRUE(PlayWorks(player));
  player.Wait(2);
  player.Notifier().RequestMainMenu();
  player.Wait(2);
  ASSERT_NE(player.User().UserData().defaultLevelData->levelUniqId, "");

  // A second entry must not listen twice.
  player.Walk({"settingsButton", "levelsChangeButton", "backButton", "levelsChangeButton", "Alternative"});
  EXPECT_THAT(TextOf(player, "Alternative/onCaption"), HasSubstr("7 × 5"));
  // The warning and the apply button belong to a size that differs from the current one. Going
  // back to Default must take both away.
  EXPECT_TRUE(player.Find("warningText"));
  player.Walk({"Default"});
  EXPECT_FALSE(player.Find("warningText") || player.Find("applyButton"));
  player.Walk({"Alternative", "applyButton"});
  EXPECT_EQ(player.User().UserData().defaultLevelData->levelUniqId, "");

  const std::string page = "screen_name='level_size' placement='settings' ";
  // The page was entered twice, and both times the event names 6x4, the size in use, whatever is
  // chosen afterwards.
  EXPECT_THAT(player.Events().Of("g_screen_show"), Contains(page + "difficulty='6x4'").Times(2));
  // Three choices and one apply make exactly four events. If the first entry were still listening,
  // a tap after the second entry would be logged twice and the list would be longer.
  EXPECT_THAT(player.Events().Of("g_screen_action"),
              ElementsAre(page + "action='select_option' difficulty='7x5'",
                          page + "action='select_option' difficulty='6x4'",
                          page + "action='select_option' difficulty='7x5'",
                          page + "action='apply' difficulty='7x5'"));
  player.Wait(ReloadSeconds);
  EXPECT_TRUE(PlayWorks(player) && player.WaitFor("Game_7x5"));
}

TEST(SettingsTest, AnAppearanceLastsUntilTheNextStartAndAnUnknownOneClosesThePage) {
  SettingsPlayer player;
  // The data is asked for on each call and returned by reference: the test launches the game in
  // between, and later writes to it.
  const auto appearance = [&]() -> auto& {
    return player.Get<DeviceDataProvider>().DeviceData().appearanceData;
  };
  // The page is requested through the notifier, with the settings already open, and not by a
  // button.
  const auto openPage = [&] {
    player.Walk({"settingsButton"});
    player.Get<SettingsChangeNotifier>().RequestChangeAppearanceScreen();
    player.Settle();
  };
  openPage();
  EXPECT_FALSE(appearance().isNew);
  player.Walk({"Classic", "applyButton"});
  EXPECT_EQ(appearance().currentAppearance, AppearanceType::Classic);
  EXPECT_EQ(appearance().previousAppearance, AppearanceType::Redesign);
  // A launch without any other step brings Redesign back, so the choice of Classic holds for one
  // run only.
  player.Launch();
  player.Settle();
  EXPECT_EQ(appearance().currentAppearance, AppearanceType::Redesign);

  ConsoleLines console;
  // Wood has no option on the page. Writing it straight into the data is how the page gets a
  // current value it can't show; it must report that and close, and the settings page goes with
  // it.
  appearance().currentAppearance = AppearanceType::Wood;
  openPage();
  EXPECT_THAT(console.Take(), HasSubstr("Wrong option for toggle screen Wood"));
  EXPECT_THAT(player.Shown(), IsEmpty());
}

// --- Contact us ---

TEST(SettingsTest, TheMailToSupportHoldsTheTopicAndTheDetails) {
  LocalBackend backend;
  SettingsPlayer player({.language = "de", .isOnline = true, .backend = &backend});
  player.Walk({"settingsButton", "contactUsButton", "Bug report", "sendEmailButton"});
  EXPECT_THAT(player.Shown(), ElementsAre("SettingsMain"));
  // With user id 0 the next mail must leave out the line with the user. No topic is picked this
  // time either, so the subject falls back to "Question".
  player.Get<Velmora::IUserUpdateService>().UpdateAccounts({{.userId = 0}});
  player.Walk({"contactUsButton", "sendEmailButton"});

  const auto& mails = player.OpenedAddresses();
  ASSERT_EQ(mails.size(), 2);
  // Group 1 is the topic and group 2 the session id of 36 characters. The classes that exclude
  // plus and space make sure that spaces are escaped as %20. The last one also takes in the user
  // line of the first mail, so that line has a check of its own below. Either case of the hex
  // digits will do.
  const std::regex form(
      "mailto:support@example.com\\?subject=Tilvane%20-%20([^&]+)&body=%0A%0A-%0ASession%20id%3A%20([-0-9a-f]"
      "{36})"
      "%0ADevice%20Language%3A%20German%0AApp%20Locale%3A%20DE%0AVersion%3A%20[.0-9]+%20%28[0-9]+%29"
      "%0AOS%3A%20[^+ ]+%0ADevice%3A%20[^+ ]+",
      std::regex::icase);
  // The matches point into the strings in mails, so those must stay unchanged until the last
  // check.
  std::smatch first, second;
  ASSERT_TRUE(std::regex_match(mails[0], first, form)) << mails[0];
  ASSERT_TRUE(std::regex_match(mails[1], second, form)) << mails[1];
  EXPECT_EQ(first[1], "Bug%20report");
  EXPECT_EQ(second[1], "Question");
  EXPECT_NE(first[2], second[2]);
  EXPECT_THAT(mails[0], EndsWith(Velmora::EscapeUrl("\nUser id: 1")));
  EXPECT_THAT(mails[1], Not(HasSubstr("User")));

  const std::string popup = "popup_name='contact_us_popup' placement='settings' ";
  EXPECT_THAT(player.Events().Of("g_popup_show"),
              Contains(popup + "popup_type='click' level_type='standard'").Times(2));
  EXPECT_THAT(player.Events().Of("g_popup_action"),
              Contains(popup + "action='send_email' level_type='standard' topic='Bug report'"));
}

TEST(SettingsTest, WithoutANetworkContactUsSaysSo) {
  SettingsPlayer player;
  // The setup doesn't ask for a network, so the tap on contactUsButton must bring the connection
  // popup in place of the form. Once it is dismissed, the settings page is still there.
  player.Walk({"settingsButton", "contactUsButton", "NoInternetConnectionPopup/noButton"});
  EXPECT_THAT(player.Shown(), ElementsAre("SettingsMain"));
  EXPECT_THAT(player.OpenedAddresses(), IsEmpty());
}

TEST(SettingsTest, OnePopupOpensAtATimeAndOnlyItsOpenerGetsItsAnswer) {
  ChangedAssets assets;
  assets.Remove("SettingsDeleteMyData");
  SettingsPlayer player({.isOnline = true, .assets = assets.Path()});
  player.OpenDeletion();  // fails to load
  auto& notifier = player.Get<SettingsChangeNotifier>();
  // Both requests come before the game can settle, so the second one arrives while the first popup
  // is still opening. Only one popup may result.
  notifier.RequestContactUsPopup();
  notifier.RequestContactUsPopup();
  player.Settle();
  EXPECT_THAT(player.Shown(), ElementsAre("SettingsPrivacySettings", "ContactUsPopup"));
  // The deletion popup was asked for first and failed to load. Its opener must not take the answer
  // of the contact popup for its own, which would show as a reload of the menu.
  player.Walk({"sendEmailButton"});
  EXPECT_THAT(player.Shown(), ElementsAre("SettingsPrivacySettings"));
  EXPECT_FALSE(player.Find("ReloadMainMenuScreen"));
}

TEST(SettingsTest, LeavingTheMenuTakesThePageAndItsPopupAlong) {
  SettingsPlayer player({.isOnline = true});
  player.Walk({"settingsButton", "contactUsButton"});
  player.ReloadMenu();
  EXPECT_THAT(player.Shown(), IsEmpty());
  EXPECT_TRUE(player.Find("currencyButton"));
  // Opening both again shows that the interrupted visit has left nothing behind that blocks the
  // next one.
  player.Walk({"settingsButton", "contactUsButton"});
  EXPECT_TRUE(player.Find("ContactUsPopup"));
}

// --- Random taps ---

// Taps anywhere, on buttons and where buttons were, a few frames apart. TILVANE_TAPS and TILVANE_SEED vary
// the run.
TEST(SettingsTest, RandomTapsNeverOpenTwoPopupsAndLeaveAWayBack) {
  const int seed = FromEnvironment("TILVANE_SEED", 1), taps = FromEnvironment("TILVANE_TAPS", 400);
  SCOPED_TRACE("TILVANE_SEED=" + std::to_string(seed));
  SettingsPlayer player({.seed = seed});
  player.User().UpdateLevelId(2);
  // The standard fixes the sequence of this generator but not the results of its distributions.
  // Taking remainders of raw numbers therefore makes a seed give the same draws on any platform.
  std::mt19937 random(static_cast<unsigned>(seed));
  std::string errors;
  // The callback writes into errors, which is declared first so that it outlives the connection.
  const Engine::Connection logged =
      Engine::Console::Written().Subscribe([&](const Engine::ConsoleLine& line) {
        if (line.level >= Engine::ConsoleLevel::Error) errors += line.text + '\n';
      });
  // At most two things can lie on top of each other, a popup and a page, so two rounds must be
  // enough. The wait before them lets a running change of the menu finish.
  const auto findWayBack = [&] {
    player.Wait(2);
    for (int layer = 0; layer < 2; ++layer) {
      if (player.TryTap("noButton") || player.TryTap("closeButton")) player.Settle();
    }
    return player.Shown().empty();
  };
  // A page that is fading out may still be listed but no longer catches touches. It doesn't count,
  // as a tap would go through it to the menu.
  const auto coversTheMenu = [&] {
    return std::ranges::any_of(player.Shown(), [&](const std::string& name) {
      return player.Find(name) && player.Find(name)->GetGroup().catchesTouches;
    });
  };
  std::vector<Engine::Vec2> places;
  std::set<std::string> seen;

  for (int tap = 1; tap <= taps; ++tap) {
    // The menu below has its own test, so it only gets the tap that opens the settings again.
    ASSERT_TRUE(player.WaitUntil([&] {
      if (!coversTheMenu() && !player.Notifier().IsChangingState()) player.TryTap("settingsButton");
      return coversTheMenu();
    })) << "before tap "
        << tap;
    const Engine::Vec2 size = player.TheGame().Scene().Size();
    // Values in braces are evaluated from left to right, so the first draw is x and the second y.
    // The place lies on a grid of a thousandth of the screen.
    Engine::Vec2 place{size.x * static_cast<float>(random() % 1000) / 1000,
                       size.y * static_cast<float>(random() % 1000) / 1000};
    // Two taps in three aim at a button if there is one. The rest go to a remembered place or stay
    // at the random point.
    if (const auto buttons = player.Buttons(); !buttons.empty() && random() % 3 != 0) {
      const Engine::SceneObject* button = buttons[random() % buttons.size()];
      // Buttons that end the visit are followed only one time in four, so that the walk gets deep
      // enough. Otherwise the random point stays.
      const bool endsTheVisit = button->Name() == "closeButton" || button->Name() == "applyButton";
      if (!endsTheVisit || random() % 4 == 0) place = places.emplace_back(button->CanvasRect().Center());
    } else if (!places.empty() && random() % 2) {
      place = places[random() % places.size()];
    }
    player.Press(place);
    player.Lift();
    player.Wait(static_cast<double>(random() % 12) * Engine::Loop::FrameTime);
    if (random() % 50 == 0) player.SetOnline(random() % 2);

    // The connection popup is counted in the scene and the other two among the pages shown;
    // together they may come to one at most.
    int popups = static_cast<int>(
        Sight::VisibleBelow(player.TheGame().Scene().Root(), "NoInternetConnectionPopup").size());
    for (const std::string& name : player.Shown()) {
      seen.insert(name);
      popups += name == "ContactUsPopup" || name == "SettingsDeleteMyData";
    }
    ASSERT_LE(popups, 1) << "after tap " << tap;
    // Confirming the deletion would end the game.
    const bool isAboutToDelete = player.Find("generalView") && !player.Find("rotationView");
    // With 400 taps the way back is tried after taps 250 and 400, and also whenever the deletion
    // is one tap away, before a random tap can confirm it.
    if (tap % 250 == 0 || tap == taps || isAboutToDelete) ASSERT_TRUE(findWayBack()) << "after tap " << tap;
  }
  // Without this a walk that never left the first page would pass. A run with too few taps fails
  // here.
  EXPECT_THAT(seen, IsSupersetOf({"ChangeLanguageScreen", "AboutScreen", "SettingsPrivacySettings",
                                  "ContactUsPopup"}));
  EXPECT_EQ(errors, "");
  EXPECT_TRUE(PlayWorks(player));
}

}  // namespace
}  // namespace Tilvane
