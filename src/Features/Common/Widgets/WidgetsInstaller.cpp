/*
 * Registers the common widgets as views, and beside them an attribute that works on objects of any
 * kind. DeveloperOnlyAttribute is bound as an IView like them, but its AddTo adds an attribute
 * handler to the templates.
 */
#include "Features/Common/Widgets/WidgetsInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Common/Widgets/CountdownTimerUI.h"
#include "Features/Common/Widgets/DestroyInProductionBuild.h"
#include "Features/Common/Widgets/PagedScroll.h"
#include "Features/Common/Widgets/PictureZoom.h"
#include "Features/Common/Widgets/RadialProgressBar.h"
#include "Features/Common/Widgets/WidgetButton.h"

namespace Tilvane {

namespace {

class DeveloperOnlyAttribute : public IView {
 public:
  explicit DeveloperOnlyAttribute(const Velmora::BuildKind& build) : _build(build) {}

  void AddTo(Engine::Templates& templates) const override {
    // The handler keeps this pointer, so this view must live as long as the templates can call it.
    templates.AddAttribute(
        "developerOnly", [this](Engine::SceneObject& object, const Engine::Attributes& attributes) {
          // Any value but "yes" leaves the object as it is, without the component.
          if (attributes.Text("developerOnly") != "yes") return;
          object.Add<DestroyInProductionBuild>(_build, Velmora::LoadBuildInfo().platformName);
        });
  }

 private:
  const Velmora::BuildKind& _build;
};

}  // namespace

void WidgetsInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  BindView<CountdownTimerUI>(builder);
  BindView<PagedScroll>(builder);
  BindView<PictureZoom>(builder);
  BindView<RadialProgressBar>(builder);
  BindView<WidgetButton>(builder);
  builder.Single<DeveloperOnlyAttribute>().As<IView>();
}

}  // namespace Tilvane
