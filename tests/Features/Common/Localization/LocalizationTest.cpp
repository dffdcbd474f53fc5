/*
 * Tests how the game's language is chosen, stored and offered, and how texts, labels and tile
 * fonts follow it. The string tables, device, preferences and configurations live through a whole
 * test, while Restart makes the locales and the service anew, as the next start of the game would.
 * Console lines are gathered in one text, in which the tests look for complaints.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Core/Console.h"
#include "Engine/Core/Files.h"
#include "Engine/Scene/Scene.h"
#include "Features/Common/Localization/FontSettings.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Support/FixedConfigs.h"
#include "Support/MemoryStorage.h"
#include "Support/TemporaryFolder.h"

namespace Tilvane {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct TestDevice : Velmora::Device {
  std::string Language() const override { return language; }
  std::string language = "en";
};

// A folder with the string tables of four languages.
struct TestAssets : TemporaryFolder {
  TestAssets() {
    Add("en",
        "# Level\nLevel = Level {0}\nWon = Level {0} complete!\nTime = {0}:{1:00}\nOnly = "
        "English\\nhere\nNone = \n");
    Add("fr", "Level = Niveau {0}\nWon = Niveau {0} terminé !\nTime = {0} min {1}");
    Add("hi", "Level = स्तर {0}\n");
    Add("zh", "Level = 关卡 {0}\n");
    Engine::WriteFile(path / "catalog.txt", catalog);
  }
  void Add(const std::string& code, const std::string& lines) {
    Engine::WriteFile(path / code, lines);
    // One line for each table: its name, its file and its size in bytes. The Chinese table has 15
    // characters but 19 bytes, since two of them take three bytes each, so its line ends with 19.
    catalog += "strings/" + code + "\t" + code + "\t" + std::to_string(lines.size()) + "\n";
  }
  std::string catalog;
};

struct TestCrashReporter : Velmora::CrashReporter {
  void SetCustomKey(const std::string& key, const std::string& value) override { told = key + " " + value; }
  std::string told;
};

class LocalizationTest : public testing::Test {
 protected:
  LocalizationTest() {
    configs->application.isPresent = configs->application.changeLanguagesIsEnabled = true;
    // French stands here twice and must be offered once.
    configs->application.localizationEnable = {"FR", "EN", "FR"};
    Restart();
  }

  void Restart() {
    // The service is built on *locales and has to go before emplace destroys them.
    service.reset();
    locales.emplace(catalog, preferences, device);
    locales->Initialize();
    service.emplace(*locales, configs, crashReporter);
    start.Start(service->InitializeAsync());
  }

  // The order of these members matters: each is made after those it is built from and destroyed
  // before them. The tasks in start go before the service, and listening, which writes to log,
  // goes first.
  const TestAssets assets;
  const Engine::Catalog catalog{assets.path.string()};
  Engine::Preferences preferences;
  TestDevice device;
  FixedConfigs configs;
  TestCrashReporter crashReporter;
  std::optional<Locales> locales;
  std::optional<LocalizationService> service;
  Engine::TaskScope start;
  std::string log;
  Engine::Connection listening = Engine::Console::Written().Subscribe(
      [this](const Engine::ConsoleLine& line) { log += line.text + "\n"; });
};

TEST_F(LocalizationTest, SpeaksTheChosenLanguageElseTheDevicesElseEnglish) {
  EXPECT_EQ(service->CurrentLanguage(), GameLanguage::English);
  // Chinese is not among the configured FR and EN, yet it is spoken because the device asks for
  // it.
  device.language = "zh-Hans";
  Restart();
  EXPECT_EQ(service->GetCurrentLocaleUpper(), "ZH");
  EXPECT_EQ(crashReporter.told, "GameLocale ZH");
  EXPECT_TRUE(service->TrySetLanguage(GameLanguage::French));
  Restart();
  EXPECT_EQ(service->CurrentLanguage(), GameLanguage::French);

  // With changes of language switched off the stored French no longer counts, not at the second
  // start either, and the device decides.
  configs->application.changeLanguagesIsEnabled = false;
  Restart();
  Restart();
  EXPECT_EQ(service->CurrentLanguage(), GameLanguage::SChinese);
  device.language = "sv";
  Restart();
  EXPECT_EQ(service->CurrentLanguage(), GameLanguage::English);
}

TEST_F(LocalizationTest, OffersWhatTheConfigurationAllowsInItsOrder) {
  EXPECT_THAT(service->GetAvailableLocales(), ElementsAre(GameLanguage::French, GameLanguage::English));
  // English is refused because it is spoken already, Chinese because it is not offered, although
  // it has a table.
  EXPECT_FALSE(service->TrySetLanguage(GameLanguage::English));
  EXPECT_FALSE(service->TrySetLanguage(GameLanguage::SChinese));
  EXPECT_THAT(log, HasSubstr("can't speak the language ZH"));
  EXPECT_EQ(service->CurrentLanguage(), GameLanguage::English);

  // The language that is spoken stays in the list; what has been taken away comes back with the next start.
  configs->application.localizationEnable = {"FR", "ZH"};
  configs.ContentUpdated();
  EXPECT_THAT(service->GetAvailableLocales(), ElementsAre(GameLanguage::French, GameLanguage::English));
  Restart();
  EXPECT_THAT(service->GetAvailableLocales(),
              ElementsAre(GameLanguage::French, GameLanguage::SChinese, GameLanguage::English));
  // English was still listed, after the configured two, because it was spoken. With Chinese chosen
  // it drops out.
  EXPECT_TRUE(service->TrySetLanguage(GameLanguage::SChinese));
  EXPECT_THAT(service->GetAvailableLocales(), ElementsAre(GameLanguage::French, GameLanguage::SChinese));

  configs->application.isPresent = false;
  // Without application data the last list of two remains.
  EXPECT_EQ(service->GetAvailableLocales().size(), 2);
  EXPECT_THAT(log, HasSubstr("ApplicationData is null in LocalizationService"));
}

TEST_F(LocalizationTest, FindsTextsAndFillsThem) {
  EXPECT_EQ(GetLocalizedString("Time", 2, 5), "2:05");
  // Without arguments the placeholders stay as they are. An empty argument, as in the next call,
  // also takes away one of the two spaces around it.
  EXPECT_EQ(GetLocalizedString("Time"), "{0}:{1:00}");
  EXPECT_EQ(GetLocalizedString("Won", ""), "Level complete!");
  EXPECT_EQ(log, "");
  EXPECT_EQ(GetLocalizedString("Lost", 1), "");
  EXPECT_THAT(log, HasSubstr("Can't find localization key Lost"));
  EXPECT_TRUE(DoesKeyExist("Only"));
  // None has a line in the table, but an empty text counts as no key.
  EXPECT_FALSE(DoesKeyExist("None"));

  service->TrySetLanguage(GameLanguage::French);
  EXPECT_EQ(GetLocalizedString("Time", 2, 5), "2 min 5");
  // French has no text for Only, so the English one is used, its backslash and n turned into a
  // line break.
  EXPECT_EQ(GetLocalizedString("Only"), "English\nhere");
}

TEST_F(LocalizationTest, LabelsFollowTheLanguageUntilTheyGetAnotherText) {
  Engine::Loop loop;
  Engine::DrawResources resources(catalog);
  Engine::Scene scene(loop, resources, {1080, 1920});
  const auto addLabel = [&]() -> Engine::Label& {
    return scene.Root().AddChild("label").Add<Engine::Label>();
  };
  Engine::Label &title = addLabel(), &name = addLabel();
  LocalizeText(title, "Level", 7);
  LocalizeText(name, "Level", 8);
  // A text of its own ends the tie to the key; otherwise the change to French would turn this
  // label into "Niveau 8".
  name.SetText("Marigold");
  EXPECT_EQ(title.Text(), "Level 7");

  std::string heard;
  const auto hearing = service->LanguageChanged.Subscribe([&](GameLanguage) { heard = title.Text(); });
  ASSERT_TRUE(service->TrySetLanguage(GameLanguage::French));
  EXPECT_EQ(title.Text(), "Niveau 7");
  EXPECT_EQ(name.Text(), "Marigold");
  LocalizeText(title, "Time", 1);
  // Once some argument is given, a placeholder without one becomes empty, unlike in a call with no
  // arguments at all.
  EXPECT_EQ(title.Text(), "1 min ");
}

TEST_F(LocalizationTest, TilesHaveTheStyleThatThePlayerOrTheConfigurationChose) {
  using Device::FontType;
  MemoryStorage storage;
  DeviceDataProvider deviceData(storage);
  deviceData.TryLoad();
  const FontDataConfigProvider config{configs};
  FontSettingsProvider fonts(deviceData, *service, config);
  const auto styleAtStart = [&](bool isEnabled, const char* defaultFont) {
    configs->fontData.enabled = isEnabled;
    configs->fontData.defaultFont = defaultFont;
    start.Start(fonts.Initialize());
    return fonts.CurrentFontStyle();
  };
  EXPECT_EQ(styleAtStart(true, "standard"), FontType::Standard);
  // The style from the first start is kept, so another default changes nothing.
  EXPECT_EQ(styleAtStart(true, "Bold"), FontType::Standard);
  // The disabled configuration gives Bold although it names Standard, and this replaces the kept
  // style: the enabled start below does not get Standard back.
  EXPECT_EQ(styleAtStart(false, "Standard"), FontType::Bold);
  EXPECT_FALSE(fonts.IsFontStylesEnabled());
  EXPECT_EQ(styleAtStart(true, "Italic"), FontType::Bold);
  EXPECT_TRUE(fonts.IsFontStylesEnabled());

  configs->application.localizationEnable = {"ZH"};
  device.language = "zh";
  Restart();
  // No Initialize runs on fonts here. The change to Chinese alone turns Bold into Standard, with
  // weight 700, and switches the styles off while the configuration still enables them.
  EXPECT_EQ(fonts.CurrentFontStyle(), FontType::Standard);
  EXPECT_EQ(fonts.CurrentFontWeight(), 700);
  EXPECT_FALSE(fonts.IsFontStylesEnabled());
}

TEST(LocalizationConstantsTest, KnowsWhatIsInTheTable) {
  using namespace LocalizationConstants;
  EXPECT_EQ(ToLanguage("ZH"), GameLanguage::SChinese);
  EXPECT_EQ(ToLanguage("zh"), GameLanguage::Undefined);
  EXPECT_EQ(ToLanguage(Locale{"zh"}), GameLanguage::SChinese);
  EXPECT_EQ(ToLocale(GameLanguage::Japanese), Locale{"ja"});
  // Indian has no locale in the table: ToLocale gives no value, ToLocaleStr a fixed word instead.
  EXPECT_EQ(ToLocale(GameLanguage::Indian), std::nullopt);
  EXPECT_EQ(ToLocaleStr(GameLanguage::Indian), "UNDEFINED");
  EXPECT_EQ(ToLocalizationKey(GameLanguage::Undefined), "UNDEFINED");
}

}  // namespace
}  // namespace Tilvane
