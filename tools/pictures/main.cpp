// paint PACKAGES CONTENT ASSETS: paints the pictures, glyphs and scenery that content/pictures lists
// into the asset folder. What is there already and has not changed stays as it is.
// paint --bundle PACKAGES FOLDER FILE: writes a bundle of the pictures that FOLDER/pictures.txt lists and of
// the folder's other files, each under its name without the ending.

#include <algorithm>
#include <atomic>
#include <fstream>
#include <iostream>
#include <iterator>
#include <map>
#include <nlohmann/json.hpp>
#include <pugixml.hpp>
#include <sstream>
#include <thread>

#include "Engine/Assets/Bundle.h"
#include "IconSet.h"
#include "Painter.h"

namespace fs = std::filesystem;

namespace {

// What is to be painted, by its address: "pictures/coin" and its drawing.
using Drawings = std::map<std::string, std::string>;

// These go into the svg element, so an icon is painted at this size whatever its view box.
constexpr const char* PictureSize = "width=\"256\" height=\"256\"";

std::string ReadFile(const fs::path& path) {
  std::ifstream in(path, std::ios::binary);
  if (!in) throw std::runtime_error("cannot read " + path.string());
  return {std::istreambuf_iterator(in), {}};
}

// The path needs a parent folder, which is made if missing. Flushing before the check brings out
// errors, such as a full disk, that would otherwise pass unseen when the stream closes.
void WriteFile(const fs::path& path, const std::string& data) {
  fs::create_directories(path.parent_path());
  std::ofstream out(path, std::ios::binary);
  if (!out.write(data.data(), std::streamsize(data.size())).flush())
    throw std::runtime_error("cannot write " + path.string());
}

// Opens an icon set when an icon of it is first asked for and keeps it, so that its JSON is parsed
// once for each Icons object.
class Icons {
 public:
  explicit Icons(const fs::path& packages) : _packages(packages) {}

  // `icon` names its set first: "noto:coin".
  std::string Svg(const std::string& icon, const std::string& attributes) {
    const auto colon = icon.find(':');
    const std::string set = icon.substr(0, colon);
    if (set != "noto" && set != "ph") throw std::runtime_error("\"" + icon + "\" names no icon set");
    // Builds the IconSet only if the set isn't in the map yet. When its file can't be read this
    // throws and no entry stays behind.
    const auto [found, _] = _sets.try_emplace(set, _packages / "@iconify-json" / set / "icons.json");
    return found->second.Svg(icon.substr(colon + 1), attributes);
  }

 private:
  fs::path _packages;
  std::map<std::string, IconSet> _sets;
};

// Lines of "name = set:icon"; # starts a comment.
void AddList(Drawings& drawings, Icons& icons, const fs::path& list, const std::string& prefix,
             const std::string& attributes) {
  std::istringstream lines(ReadFile(list));
  std::string line;
  for (int number = 1; std::getline(lines, line); ++number) {
    // Without a # the search gives npos and substr keeps the whole line. Lines left without a word
    // are skipped below.
    std::istringstream words(line.substr(0, line.find('#')));
    std::string name, equals, icon, rest;
    if (!(words >> name)) continue;
    try {
      // A fourth word is an error too: "coin = noto:coin big" is refused.
      if (!(words >> equals >> icon) || equals != "=" || words >> rest)
        throw std::runtime_error("expected \"name = set:icon\"");
      if (name.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789-") != std::string::npos)
        throw std::runtime_error("a name has small letters, digits and hyphens only");
      // The prefix is part of the key, so a picture and a glyph may share a name, but two pictures
      // may not.
      if (!drawings.emplace(prefix + name, icons.Svg(icon, attributes)).second)
        throw std::runtime_error("\"" + name + "\" stands here twice");
    } catch (const std::exception& error) {
      // Puts the file and line before any error, also those thrown by Icons.
      throw std::runtime_error(list.string() + ":" + std::to_string(number) + ": " + error.what());
    }
  }
}

// Text of nothing but white space is kept, since in SVG it can be a visible gap between words.
pugi::xml_document ReadSvg(const fs::path& path) {
  pugi::xml_document scene;
  if (const auto read = scene.load_file(path.c_str(), pugi::parse_default | pugi::parse_ws_pcdata); !read)
    throw std::runtime_error(path.string() + ": " + read.description());
  return scene;
}

// Scenery is SVG of our own, in which <use href="noto:house" x y width height/> places a picture.
std::string WithPictures(pugi::xml_document scene, Icons& icons) {
  int count = 0;
  // The nodes are all collected before the loop, so renaming them inside it is harmless. A href
  // without a colon, such as "#roof", remains an ordinary use.
  for (const auto& found : scene.select_nodes("//use[contains(@href, ':')]")) {
    pugi::xml_node use = found.node();
    std::string icon = icons.Svg(use.attribute("href").value(), "");
    // Every icon calls its gradients by the same few names.
    const std::string own = "p" + std::to_string(++count) + "-svgID";
    // Goes on behind the inserted text, because that contains "svgID" itself and would be found
    // again forever. In the first icon "svgIDa" becomes "p1-svgIDa", both where it is defined and
    // where it is referred to.
    for (auto at = icon.find("svgID"); at != std::string::npos; at = icon.find("svgID", at + own.size()))
      icon.replace(at, 5, own);
    // The element becomes a group around the icon and keeps its other attributes, such as a
    // transform. Position and size mean nothing on a group, so they move to the svg element
    // inside.
    use.remove_attribute("href");
    use.set_name("g");
    pugi::xml_document drawing;
    drawing.load_string(icon.c_str());
    pugi::xml_node placed = use.append_copy(drawing.document_element());
    for (const char* name : {"x", "y", "width", "height"})
      if (const auto attribute = use.attribute(name)) {
        placed.append_copy(attribute);
        use.remove_attribute(attribute);
      }
  }
  std::ostringstream text;
  scene.save(text, "", pugi::format_raw);
  return text.str();
}

// A cover is the binding in the book's two colours, with the book's two pictures in its arch.
void AddCovers(Drawings& drawings, Icons& icons, const fs::path& folder) {
  for (const auto& book : nlohmann::json::parse(ReadFile(folder / "Books.json"))) {
    // Read anew for each book, as the covers are changed in place and then moved away.
    pugi::xml_document cover = ReadSvg(folder / "binding.svg");
    const auto set = [&](const std::string& id, const char* attribute, const std::string& value) {
      // The attribute must already stand in binding.svg, since pugixml ignores a write to a
      // missing one.
      cover.select_node(("//*[@id='" + id + "']").c_str()).node().attribute(attribute) = value.c_str();
    };
    set("cloth", "fill", book.at("colors").at(0));
    set("ground", "fill", book.at("colors").at(1));
    set("large", "href", book.at("pictures").at(0));
    set("small", "href", book.at("pictures").at(1));
    // Comes after the hrefs are set, because WithPictures replaces the elements that carry them.
    drawings.emplace("covers/" + book.at("id").get<std::string>(), WithPictures(std::move(cover), icons));
  }
}

// What was painted last time: the address and a hash of the drawing, line by line.
std::map<std::string, std::size_t> ReadStamps(const fs::path& stamps) {
  // Returned empty, this makes Paint take every drawing as new.
  std::map<std::string, std::size_t> painted;
  // A newer program may paint the same drawing differently.
  if (!fs::exists(stamps) || fs::last_write_time("/proc/self/exe") > fs::last_write_time(stamps))
    return painted;
  std::ifstream in(stamps);
  std::string address;
  std::size_t hash;
  while (in >> address >> hash) painted[address] = hash;
  return painted;
}

// Paints what is new, changed or missing, on all processor cores. The stamps are written only when
// everything succeeded, so after a failure the next run paints all of it again.
void Paint(const Drawings& drawings, const fs::path& assets) {
  const fs::path stamps = assets / ".painted";
  const auto before = ReadStamps(stamps);
  fs::remove(stamps);  // so that a run that breaks off leaves nothing half painted unnoticed

  // Removes pictures that an earlier run painted and no list names any more. Files without a stamp
  // are left alone.
  for (const auto& [address, _] : before)
    if (!drawings.contains(address)) fs::remove(assets / (address + ".png"));

  std::ostringstream after;
  // Points into the map, which must not change until the threads are done.
  std::vector<const Drawings::value_type*> work;
  for (const auto& drawing : drawings) {
    const auto& [address, svg] = drawing;
    const std::size_t hash = std::hash<std::string>{}(svg);
    after << address << ' ' << hash << '\n';
    // An unchanged hash isn't enough: the picture may have been deleted since.
    const auto found = before.find(address);
    if (found == before.end() || found->second != hash || !fs::exists(assets / (address + ".png")))
      work.push_back(&drawing);
  }

  // Hands each index to one worker only. With three drawings the workers share 0, 1 and 2, and
  // each stops at the first number from 3 up.
  std::atomic<std::size_t> next = 0;
  std::atomic<bool> failed = false;
  const auto worker = [&] {
    // The try is inside the loop, so one bad drawing doesn't keep the others from being painted.
    // An exception that left the thread would end the program.
    for (std::size_t i; (i = next++) < work.size();) try {
        WriteFile(assets / (work[i]->first + ".png"), PaintPng(work[i]->second));
      } catch (const std::exception& error) {
        // Joined into one string first, so that lines of different threads don't mix.
        std::cerr << work[i]->first + ": " + error.what() + "\n";
        failed = true;
      }
  };
  std::vector<std::thread> workers;
  // hardware_concurrency may answer 0 when it doesn't know.
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
    workers.emplace_back(worker);
  // The workers use local variables of this function, so they must end before it returns or
  // throws.
  for (auto& thread : workers) thread.join();
  if (failed) throw std::runtime_error("not everything could be painted");
  WriteFile(stamps, after.str());
}

// Paints everything afresh, without stamps.
void WriteBundle(const fs::path& packages, const fs::path& folder, const fs::path& bundle) {
  Icons icons(packages);
  Engine::Bundle::Items items;
  // Endings are dropped from the names, so "map.svg" and "map.json" in one folder clash here, as
  // does a listed picture called "map".
  const auto add = [&](const std::string& name, std::string bytes) {
    if (!items.emplace(name, std::move(bytes)).second)
      throw std::runtime_error("\"" + name + "\" is there twice");
  };
  for (const fs::path& file : fs::directory_iterator(folder)) {
    if (file.filename() == "pictures.txt") {
      Drawings drawings;
      AddList(drawings, icons, file, "", PictureSize);
      for (const auto& [name, svg] : drawings) add(name, PaintPng(svg));
    } else {
      // An SVG is painted at the size it states itself; other files go in byte for byte.
      add(file.stem(),
          file.extension() == ".svg" ? PaintPng(WithPictures(ReadSvg(file), icons)) : ReadFile(file));
    }
  }
  // Made absolute because a bare file name has no parent folder for WriteFile to create.
  WriteFile(fs::absolute(bundle), Engine::Bundle::Write(items));
}

}  // namespace

int main(int argc, char** argv) try {
  if (argc == 5 && argv[1] == std::string_view("--bundle")) {
    WriteBundle(argv[2], argv[3], argv[4]);
    return 0;
  }
  if (argc != 4)
    throw std::runtime_error("usage: paint PACKAGES CONTENT ASSETS, or --bundle PACKAGES FOLDER FILE");
  const fs::path packages = argv[1], pictures = fs::path(argv[2]) / "pictures", assets = argv[3];

  Icons icons(packages);
  Drawings drawings;
  AddList(drawings, icons, pictures / "pictures.txt", "pictures/", PictureSize);
  AddList(drawings, icons, pictures / "glyphs.txt", "glyphs/", "width=\"128\" height=\"128\" color=\"#fff\"");
  for (const std::string folder : {"art", "gallery"})
    for (const auto& file : fs::directory_iterator(pictures / folder))
      if (file.path().extension() == ".svg")
        drawings.emplace(folder + "/" + file.path().stem().string(),
                         WithPictures(ReadSvg(file.path()), icons));
  AddCovers(drawings, icons, fs::path(argv[2]) / "books");
  // Needs the drawings of all kinds in one call, since it deletes the stamped pictures that aren't
  // among them.
  Paint(drawings, assets);
} catch (const std::exception& error) {
  std::cerr << "paint: " << error.what() << '\n';
  return 1;
}
