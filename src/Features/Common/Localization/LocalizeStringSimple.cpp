#include "Features/Common/Localization/LocalizeStringSimple.h"

#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Label.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Localization/LocalizationGlobal.h"

namespace Tilvane {

void LocalizeStringSimple::SetKey(std::string key, std::array<std::string, 3> values) {
  _key = std::move(key);
  _values = std::move(values);
  Apply();
}

void LocalizeStringSimple::Awake() {
  Apply();
  _language = LocalizationGlobal::LocaleChanged().Subscribe([this](const Locale&) {
    if (Object().Find<Engine::Label>()->Text() == _shown) Apply();
  });
}

void LocalizeStringSimple::Apply() {
  if (_key.empty()) return;
  _shown = GetLocalizedString(_key, _values[0], _values[1], _values[2]);
  Object().Find<Engine::Label>()->SetText(_shown);
  OnLocalized();
}

}  // namespace Tilvane
