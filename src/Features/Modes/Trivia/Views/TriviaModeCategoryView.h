#pragma once

#include <functional>
#include <optional>
#include <queue>
#include <string>

#include "Engine/Motion/Motion.h"
#include "Features/Modes/Trivia/World/TriviaEntities.h"

namespace Tilvane::Trivia {

struct TriviaCategoryStyleSetting;

// Grows a card into its place and shrinks it away, with the words in it.
class TriviaCategoryAnimator {
 public:
  explicit TriviaCategoryAnimator(Engine::SceneObject& card) : _card(card) {}

  void InitializeAnimator() { Show(0); }
  void ActivateWithoutAnimation() { Show(1); }
  void PlayActivateCategoryAnimation(std::function<void()> onComplete);
  void PlayCompleteCategoryAnimation(std::function<void()> onComplete);

 private:
  Engine::Task<> Play(float from, float to, float seconds, Engine::Ease ease,
                      std::function<void()> onComplete);
  void Show(float part);

  Engine::SceneObject& _card;
  Engine::Movement _movement;
};

// A card: the picture and name of a category, and a slot for each of its words.
class TriviaModeCategoryView : public Engine::Component {
 public:
  void Initialize(CategoryHandle categoryId, std::string categoryName, std::string icon);
  void InitializeCategoryStyle(const TriviaCategoryStyleSetting& styleSetting);

  CategoryHandle CategoryId() const { return _categoryId; }
  TriviaCategoryAnimator& Animator() { return *_animator; }

  // The free slots, topmost first. Whoever puts a word into one takes it out, and it never comes back.
  std::queue<Engine::SceneObject*> CategoryTileContainerQueue;

  // Words that have finished their way into the card.
  int LandedTiles() const;

 private:
  void Awake() override;

  CategoryHandle _categoryId;
  Engine::SceneObject* _slots = nullptr;
  std::optional<TriviaCategoryAnimator> _animator;
};

}  // namespace Tilvane::Trivia
