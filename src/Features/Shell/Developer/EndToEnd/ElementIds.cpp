#include "Features/Shell/Developer/EndToEnd/ElementIds.h"

#include "Engine/Templates/TemplateRoot.h"
#include "Engine/Templates/Templates.h"
#include "Features/Common/Screens/MainCanvas.h"
#include "Features/Shell/Developer/EndToEnd/ComponentsContainer.h"

namespace Velmora::EndToEnd {

using Engine::SceneObject;

namespace {

// Counts the object's namesakes up to itself, in tree order and without looking into other instances. True
// when it has reached the object.
bool CountNamesakes(const SceneObject& parent, const SceneObject& object, int& count) {
  return std::ranges::any_of(parent.Children(), [&](const auto& child) {
    if (child->Name() == object.Name()) ++count;
    if (child.get() == &object) return true;
    return !child->template Find<Engine::TemplateRoot>() && CountNamesakes(*child, object, count);
  });
}

std::string CountedName(const SceneObject& object, const SceneObject& instance) {
  int count = 0;
  CountNamesakes(instance, object, count);
  return count == 1 ? object.Name() : object.Name() + '[' + std::to_string(count) + ']';
}

std::string IdOf(const SceneObject& element) {
  std::vector<const SceneObject*> path{&element};  // up to the screen
  for (auto* above = element.Parent(); above && !above->Find<Tilvane::MainCanvas>();
       above = above->Parent()) {
    if (above->Find<Engine::TemplateRoot>()) path.push_back(above);
  }
  const auto* screen = path.back()->Find<Engine::TemplateRoot>();
  std::string id = screen ? screen->address : element.Name();
  for (std::size_t i = path.size() - 1; i > 0; --i) id += '/' + CountedName(*path[i - 1], *path[i]);
  return id;
}

// Polls, because views rename and reuse their objects, such as the days of the calendar.
class ElementId : public Engine::Component {
 public:
  explicit ElementId(MonoUniqueContainer& holder) : _holder(holder) {}

 private:
  void Update() override {
    if (_name == Object().Name()) return;
    _name = Object().Name();
    _holder.SetId(IdOf(Object()));
  }

  MonoUniqueContainer& _holder;
  std::optional<std::string> _name;  // from which the id was made
};

template <class Element>
void MakeRecordable(SceneObject& object, const Engine::Attributes&) {
  if (object.Find<IRecordedElement>()) return;
  object.Add<Element>();
  object.Add<ElementId>(object.Add<MonoUniqueContainer>());
}

}  // namespace

void AddElementIds(Engine::Templates& templates) {
  templates.ExtendElement("Button", MakeRecordable<RecordedButtonContainer>);
  templates.ExtendElement("Toggle", MakeRecordable<RecordedToggleContainer>);
  templates.ExtendElement("Switch", MakeRecordable<RecordedToggleContainer>);
  templates.AddAttribute("touch", [](SceneObject& object, const Engine::Attributes& attributes) {
    if (attributes.Flag("touch")) MakeRecordable<RecordedPointerContainer>(object, attributes);
  });
}

}  // namespace Velmora::EndToEnd
