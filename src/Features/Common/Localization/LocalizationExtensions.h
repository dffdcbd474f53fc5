#pragma once

#include <array>
#include <span>
#include <string>
#include <string_view>

#include "Engine/Core/Format.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Label.h"
#include "Features/Common/Localization/LocalizeStringSimple.h"
#include "Features/Common/Localization/StringTable.h"

// Texts in the player's language, by their keys in content/strings. A key that is not there gives an empty
// text and an error on the console.
namespace Tilvane {

// LocalizeText(_title, "Level", 48): the label shows the text, with 48 for {0}, and follows the player to
// another language.
void LocalizeText(Engine::Label& label, std::string key, const auto&... values) {
  label.Object().FindOrAdd<LocalizeStringSimple>().SetKey(std::move(key),
                                                          {Engine::FormatValue(values).ToString()...});
}

// For texts outside labels. Without values, placeholders are left as they are.
std::string GetLocalizedString(std::string_view key, std::span<const Engine::FormatValue> values = {});

std::string GetLocalizedString(std::string_view key, const auto&... values) {
  return GetLocalizedString(key, std::span<const Engine::FormatValue>(
                                     std::array<Engine::FormatValue, sizeof...(values)>{values...}));
}

// False for an empty text, too.
bool DoesKeyExist(std::string_view key);

// Called by Locales with the string table of the selected language.
void SetStrings(StringTable strings);

}  // namespace Tilvane
