/*
 * Plays the looping scenes of a tutorial page with seven tiles and a hand. Play finds a scene by
 * name and starts a coroutine that repeats it. Each scene begins with LayOut, which puts the
 * shared tiles back and rewrites them from the example, so a scene may leave them moved or hidden
 * at its end. The example has to be set through Initialize before Play, since LayOut reads it at
 * once.
 */
#include "Features/Puzzle/Tutorials/TutorialDemo.h"

#include <algorithm>
#include <stdexcept>

#include "Engine/Scene/Scene.h"
#include "Features/Puzzle/Board/TilePicture.h"
#include "Features/Puzzle/GameScreen/CategoryNameView.h"

namespace Tilvane {

using Engine::Pause;
using Engine::Task;
using Engine::Vec2;

namespace {

constexpr Vec2 TileSize{152, 148}, StripCorner{10, 14};
// Six places in a row, 158 apart, which leaves a gap of 6 between tiles 152 wide. The seventh is
// centred below them: (97 + 887) / 2 = 492.
constexpr std::array<Vec2, TutorialDemo::RowLength + 1> places{
    {{97, 100}, {255, 100}, {413, 100}, {571, 100}, {729, 100}, {887, 100}, {492, 266}}};
constexpr int Stranger = 1, Dragged = 6;  // where the word lies that is to be swapped, and with which
constexpr Vec2 FingerOnTile{70, 70};
// The position of the hand itself. MoveHandTo adds FingerOnTile to its target, so scenes subtract
// it first to arrive exactly here.
constexpr Vec2 HandAtRest{860, 296};
constexpr float ToMiddle = 78;  // from the first row
constexpr float ShortPause = 0.4f, LongPause = 1.4f, MoveTime = 0.6f, PaintStep = 0.08f;

}  // namespace

void TutorialDemo::Play(const std::string& scene) {
  using Scene = Task<> (TutorialDemo::*)();
  struct Entry {
    std::string_view name;
    Scene play;
    bool showsHand = false;
  };
  static constexpr Entry scenes[] = {
      {"Swap", &TutorialDemo::Swap, true}, {"Slide", &TutorialDemo::Slide, true},
      {"Flip", &TutorialDemo::Flip, true}, {"Hint", &TutorialDemo::Hint},
      {"Name", &TutorialDemo::Name},       {"Cipher", &TutorialDemo::Cipher},
      {"Solve", &TutorialDemo::Solve},     {"Merge", &TutorialDemo::Merge}};
  const Entry* entry = std::ranges::find(scenes, scene, &Entry::name);
  if (entry == std::end(scenes)) throw std::invalid_argument("There is no tutorial scene \"" + scene + "\".");
  Object().Get("hand").SetActive(entry->showsHand);
  // The demo and the scene are parameters, not captures: a coroutine keeps its parameters in its
  // frame, whereas captures would vanish with this temporary lambda at the first suspension.
  _scene.Start([](TutorialDemo& demo, Scene shown) -> Task<> {
    while (true) {
      co_await (demo.*shown)();
      // Also keeps the loop from spinning without a break when a scene returns at once, as Merge
      // does with no words to merge.
      co_await Pause(demo.Object(), LongPause);
    }
  }(*this, entry->play));
}

Vec2 TutorialDemo::PlaceOf(int tile) const { return places[tile] + Vec2{0, _shift}; }

void TutorialDemo::LayOut(bool isSolved, int rows) {
  // Must precede the loop, because PlaceOf adds it: place 1 is at (255, 100) with two rows and at
  // (255, 178) with one.
  _shift = rows == 1 ? ToMiddle : 0;
  _tiles.clear();
  for (std::size_t i = 0; i < places.size(); ++i) {
    auto& tile = Object().Get<TileView>("tile" + std::to_string(i));
    tile.Initialize(TileSize, Object().Get("tiles"), Object().Get("moving"));
    tile.SetStartPosition(PlaceOf(static_cast<int>(i)));
    tile.SetPosition(tile.StartPosition());
    Write(tile, _example.words[i]);
    tile.PaintAs(TileView::Paint::Plain, _example.colors, true);
    // Also brings back tiles that Name or Merge has hidden. With one row, tile 6 is prepared but
    // stays invisible.
    tile.Object().SetActive(rows == 2 || i != Dragged);
    _tiles.push_back(&tile);
  }
  Object().Get("hand").SetPosition(HandAtRest);
  Object().Get("name").SetActive(false);
  auto& strip = Object().Get<Engine::Plate>("strip");
  strip.SetColor(_example.colors.borderColor);
  strip.Object().SetPosition(StripCorner + Vec2{0, _shift});
  strip.Object().SetActive(isSolved);
}

void TutorialDemo::Write(TileView& tile, const std::string& word) const {
  // A blank word skips the sprite lookup, and a lookup that yields an empty name falls back to the
  // text.
  const std::string picture = _example.showsPictures && !word.empty()
                                  ? GetPictureLevelSprite(GetScene().Resources().pictures, word)
                                  : "";
  picture.empty() ? tile.SetWord(word) : tile.SetPicture(picture);
}

Task<> TutorialDemo::MoveHandTo(Vec2 position) {
  return Engine::MoveTo(Object().Get("hand"), position + FingerOnTile, MoveTime, Engine::Eases::InOutQuad);
}

// The list is copied because the coroutine outlasts the call. The colours are only referenced, so
// callers must await the task within the same expression if they pass a temporary. Six tiles take
// 6 * 0.08 = 0.48 seconds.
Task<> TutorialDemo::Paint(TileView::Paint paint, std::vector<int> tiles, const ColorCategoryData& colors) {
  for (const int tile : tiles) {
    _tiles[tile]->PaintAs(paint, colors);
    _tiles[tile]->Bounce(0.08f);
    co_await Pause(Object(), PaintStep);
  }
}

Task<> TutorialDemo::Swap() {
  LayOut(false);
  TileView& dragged = *_tiles[Dragged];
  TileView& stranger = *_tiles[Stranger];
  co_await Pause(Object(), ShortPause);
  co_await MoveHandTo(PlaceOf(Dragged));
  dragged.Touch();
  co_await Pause(Object(), ShortPause);
  stranger.EnableCheckMouseOver(true);
  // Not awaited, so the tile travels while the hand does; both take MoveTime.
  dragged.SlideTo(PlaceOf(Stranger) + Vec2{20, 50}, 1, MoveTime);
  co_await MoveHandTo(PlaceOf(Stranger) + Vec2{20, 50});
  co_await Pause(Object(), ShortPause);

  stranger.EnableCheckMouseOver(false);
  dragged.SetStartPosition(PlaceOf(Stranger));
  stranger.SetStartPosition(PlaceOf(Dragged));
  stranger.PutDown();
  dragged.PutDown();
  co_await MoveHandTo(HandAtRest - FingerOnTile);
  // The swap changes places, not indices: tile 6 now belongs in place 1, so this order follows the
  // first row from left to right and omits the stranger.
  co_await Paint(TileView::Paint::Complete, {0, Dragged, 2, 3, 4, 5}, _example.colors);
}

Task<> TutorialDemo::Hint() {
  LayOut(false);
  co_await Pause(Object(), ShortPause);
  std::vector hinted{0, Dragged, 2, 3, 4, 5};
  // The default of 2 leaves tiles 0 and 6, and 9 would be cut to all six. Without the upper limit,
  // resize would append zeros and tile 0 would be painted again.
  hinted.resize(std::clamp<int>(_example.hintWordCount, 0, std::ssize(hinted)));
  co_await Paint(TileView::Paint::ColorHint, std::move(hinted), _example.colors);
}

Task<> TutorialDemo::Name() {
  LayOut(false);
  // Shows the row as it is after the swap, without playing it: tile 1 takes the word of tile 6,
  // which is then hidden.
  Write(*_tiles[Stranger], _example.words[Dragged]);
  _tiles[Dragged]->Object().SetActive(false);
  co_await Pause(Object(), ShortPause);
  Object().Get<CategoryNameView>("name").SetHintedCategory(_example.category, _example.colors, "");
}

// The one that also belongs elsewhere goes to the front.
Task<> TutorialDemo::Slide() {
  LayOut(true, 1);
  TileView& dragged = *_tiles[2];
  TileView& first = *_tiles[0];
  co_await Pause(Object(), ShortPause);
  co_await MoveHandTo(PlaceOf(2));
  dragged.Touch();
  first.EnableCheckMouseOver(true);
  dragged.SlideTo(PlaceOf(0), 1, MoveTime);
  co_await MoveHandTo(PlaceOf(0));
  first.EnableCheckMouseOver(false);
  dragged.SetStartPosition(PlaceOf(0));
  first.SetStartPosition(PlaceOf(2));
  first.PutDown();
  dragged.PutDown();
  co_await MoveHandTo(HandAtRest - FingerOnTile);
  // The number is that of the tile, which has just been given place 0, not that of the place.
  co_await Paint(TileView::Paint::Complete, {2}, GetExtraCategoryData());
}

Task<> TutorialDemo::Flip() {
  LayOut(false, 1);
  TileView& tile = *_tiles[Stranger];
  tile.SetKind(TileView::Kind::DoubleSided);
  co_await Pause(Object(), ShortPause);
  co_await MoveHandTo(PlaceOf(Stranger));
  tile.Touch();
  co_await Pause(Object(), ShortPause / 2);
  tile.PutDown();
  tile.AnimateFlip(_example.words[Dragged]);
}

// The row gathers in its middle, and becomes a word of another row.
Task<> TutorialDemo::Merge() {
  constexpr int Middle = 2;
  LayOut(false);
  _tiles[Dragged]->Object().SetActive(false);
  if (_example.merging.empty()) co_return;
  // Words beyond the sixth are ignored. With fewer, the remaining tiles keep their own words and
  // take no part.
  const int count = std::min<int>(RowLength, std::ssize(_example.merging));
  std::vector<int> row;
  for (int tile = 0; tile < count; ++tile) {
    _tiles[tile]->SetWord(_example.merging[tile]);
    row.push_back(tile);
  }
  co_await Pause(Object(), LongPause);
  co_await Paint(TileView::Paint::ColorHint, row, _example.mergingColors);
  co_await Pause(Object(), ShortPause);
  TileView& merged = *_tiles[Middle];
  for (const int tile : row) _tiles[tile]->SlideTo(merged.StartPosition(), 1, MoveTime);
  // Nothing awaits the slides, so this pause lasts as long as they do before the outer tiles
  // disappear.
  co_await Pause(Object(), MoveTime);
  for (const int tile : row) _tiles[tile]->Object().SetActive(tile == Middle);
  merged.SetWord(_example.merged);
  merged.PaintAs(TileView::Paint::Plain, {});
  merged.Bounce(0.2f);
  co_await Pause(Object(), LongPause);
}

Task<> TutorialDemo::ShowCipher(TileView::Paint paint, std::vector<int> tiles) {
  LayOut(false, 1);
  TileView& ciphered = *_tiles[Stranger];
  // There is no suspension between LayOut, which wrote the solved word, and the cipher that
  // replaces it here.
  ciphered.SetKind(TileView::KindOf(_example.cipherType));
  ciphered.SetWord(_example.cipher);
  co_await Pause(Object(), LongPause);
  ciphered.SetKind(TileView::Kind::Plain);
  ciphered.RevealCipherWords(_example.words[Stranger]);
  co_await Paint(paint, std::move(tiles), _example.colors);
}

}  // namespace Tilvane
