/*
 * Applies the text when the component awakes and again when the locale changes.
 */
#include "Features/Common/Localization/LocalizeSimpleBase.h"

#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Label.h"
#include "Features/Common/Localization/LocalizationGlobal.h"

namespace Tilvane {

void LocalizeSimpleBase::Awake() {
  Apply();
  _language = LocalizationGlobal::LocaleChanged().Subscribe([this](const Locale&) {
    // A label that differs from what Show last set has got its text from elsewhere.
    if (Object().Find<Engine::Label>()->Text() == _shown) Apply();
  });
}

void LocalizeSimpleBase::Show(std::string text) {
  _shown = std::move(text);
  Object().Find<Engine::Label>()->SetText(_shown);
  OnLocalized();
}

}  // namespace Tilvane
