#include "engine/draw/fonts.h"

#include <SDL2/SDL_ttf.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <unistd.h>

#include "engine/base/log.h"

namespace Engine {

namespace {

constexpr int rulerSize = 200;

// Scripts whose letters change with their neighbours.
struct Script {
  char32_t from, to;
  const char* name;
  bool leftward;
};
constexpr Script scripts[] = {{0x590, 0x5ff, "Hebr", true},  {0xfb1d, 0xfb4f, "Hebr", true},
                              {0x600, 0x8ff, "Arab", true},  {0xfb50, 0xfeff, "Arab", true},
                              {0x900, 0x97f, "Deva", false}, {0xe00, 0xe7f, "Thai", false}};

const Script* ScriptOf(std::string_view word) {
  while (!word.empty()) {
    char32_t letter = NextLetter(word);
    for (const Script& script : scripts)
      if (letter >= script.from && letter <= script.to) return &script;
  }
  return nullptr;
}

void Prepare(TTF_Font* font, std::string_view word) {
  const Script* script = ScriptOf(word);
  TTF_SetFontScriptName(font, script ? script->name : "Latn");
  TTF_SetFontDirection(font, script && script->leftward ? TTF_DIRECTION_RTL : TTF_DIRECTION_LTR);
}

std::shared_ptr<void> Map(const std::string& path, std::size_t& size) {
  const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return nullptr;
  const off_t length = lseek(file, 0, SEEK_END);
  void* bytes = length > 0 ? mmap(nullptr, std::size_t(length), PROT_READ, MAP_PRIVATE, file, 0) : MAP_FAILED;
  close(file);
  if (bytes == MAP_FAILED) return nullptr;
  size = std::size_t(length);
  return {bytes, [size](void* mapped) { munmap(mapped, size); }};
}

bool HasAll(TTF_Font* font, std::string_view word) {
  while (!word.empty())
    if (!TTF_GlyphIsProvided32(font, NextLetter(word))) return false;
  return true;
}

}  // namespace

char32_t NextLetter(std::string_view& text) {
  auto byte = [&](std::size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
  unsigned first = byte(0);
  std::size_t length = first < 0x80 ? 1 : first >> 5 == 6 ? 2 : first >> 4 == 14 ? 3 : first >> 3 == 30 ? 4 : 0;
  char32_t letter = length < 2 ? first : first & (0x7fu >> length);
  for (std::size_t i = 1; i < length; i++) {
    if (byte(i) >> 6 != 2) length = 0;
    letter = letter << 6 | (byte(i) & 63);
  }
  text.remove_prefix(std::max<std::size_t>(length, 1));
  return length ? letter : 0xfffd;
}

void Fonts::Closer::operator()(TTF_Font* font) const {
  if (TTF_WasInit()) TTF_CloseFont(font);
}

Fonts::Fonts() { TTF_Init(); }

Fonts::~Fonts() {
  fonts.clear();
  TTF_Quit();
}

void Fonts::Scan() {
  if (!paths.empty()) return;
  for (const char* folder : {"/usr/share/fonts", "/usr/local/share/fonts"}) {
    std::error_code none;
    for (auto& entry : std::filesystem::recursive_directory_iterator(folder, none))
      if (auto ending = entry.path().extension(); ending == ".ttf" || ending == ".otf" || ending == ".ttc")
        paths[entry.path().filename()] = entry.path();
  }
  if (paths.empty()) Log::Once(Log::Level::Error, "no fonts on this machine: texts don't show");
}

Fonts::Face Fonts::Font::Open() const {
  const std::size_t mark = std::min(file.find('#'), file.size());
  const long face = std::atol(file.c_str() + std::min(mark + 1, file.size()));
  return Face(TTF_OpenFontIndexRW(SDL_RWFromConstMem(bytes.get(), int(length)), 1, rulerSize, face));
}

int Fonts::Open(const std::string& file) {
  auto known = std::ranges::find(fonts, file, &Font::file);
  if (known != fonts.end()) return int(known - fonts.begin());
  Scan();
  auto path = paths.find(file.substr(0, file.find('#')));
  if (path == paths.end()) return -1;
  Font font{file};
  font.bytes = Map(path->second, font.length);
  if (!font.bytes) return -1;
  std::lock_guard lock(mutex);
  font.ruler = font.Open();
  if (!font.ruler) return -1;
  TTF_SetFontHinting(font.ruler.get(), TTF_HINTING_NONE);
  int top = 0;
  if (TTF_GlyphMetrics32(font.ruler.get(), 'H', nullptr, nullptr, nullptr, &top, nullptr) == 0 && top > 0)
    font.capital = float(top) / rulerSize;
  fonts.push_back(std::move(font));
  return int(fonts.size()) - 1;
}

int Fonts::Find(const std::string& file) {
  int font = Open(file);
  if (font >= 0) return font;
  Log::Once(Log::Level::Error, "no such font: " + file);
  for (auto& [other, path] : paths)
    if (other.find("Sans-Bold") != std::string::npos && (font = Open(other)) >= 0) return font;
  return -1;
}

int Fonts::For(std::string_view word, int wished) {
  if (wished < 0 || HasAll(fonts[std::size_t(wished)].ruler.get(), word)) return wished;
  std::string_view rest = word;
  char32_t letter = ' ';
  while (!rest.empty() && TTF_GlyphIsProvided32(fonts[std::size_t(wished)].ruler.get(), letter))
    letter = NextLetter(rest);
  auto [found, isNew] = others.try_emplace(letter >> 7, -1);
  if (isNew) {
    // Bold ones first, since all our styles are bold; what has the letters of the Far East says so in its name.
    bool farEast = letter >= 0x2e80;
    std::vector<std::string> files;
    for (auto& [file, path] : paths) files.push_back(file);
    std::ranges::stable_sort(files, std::greater(), [&](const std::string& file) {
      auto has = [&](const char* word) { return file.find(word) != std::string::npos; };
      return 4 * (farEast && (has("CJK") || has("Fallback"))) + 2 * file.starts_with("NotoSans") + has("-Bold.");
    });
    for (const std::string& file : files) {
      const auto hasLetter = [&] {
        std::lock_guard lock(mutex);
        const Face face(TTF_OpenFont(paths[file].c_str(), 20));
        return face && TTF_GlyphIsProvided32(face.get(), letter);
      };
      if (!hasLetter()) continue;
      found->second = Open(file);
      break;
    }
  }
  return found->second >= 0 ? found->second : wished;
}

Fonts::Measured Fonts::Measure(const std::string& word, int wished) {
  if (wished < 0) return {-1, 0};
  measured.resize(fonts.size());
  auto& known = measured[std::size_t(wished)];
  if (auto found = known.find(word); found != known.end()) return found->second;
  if (known.size() > 20000) known.clear();
  int font = For(word, wished), width = 0;
  TTF_Font* ruler = fonts[std::size_t(font)].ruler.get();
  Prepare(ruler, word);
  TTF_SizeUTF8(ruler, word.c_str(), &width, nullptr);
  return measured[std::size_t(wished)][word] = {font, float(width) / rulerSize};
}

float Fonts::Capital(int font) { return font < 0 ? 0 : fonts[std::size_t(font)].capital; }

// Only faces are opened one after the other; then each thread draws with its own. One that has drawn this size still
// knows its letters.
Fonts::Pen Fonts::TakePen(int index, int size) {
  std::lock_guard lock(mutex);
  Font& font = fonts[std::size_t(index)];
  if (font.pens.empty()) {
    Face face = font.Open();
    if (face) TTF_SetFontHinting(face.get(), TTF_HINTING_LIGHT_SUBPIXEL);
    return {std::move(face)};
  }
  auto best = std::ranges::find(font.pens, size, &Pen::size);
  if (best == font.pens.end()) --best;
  Pen pen = std::move(*best);
  font.pens.erase(best);
  return pen;
}

Cut Fonts::Draw(int font, const std::string& word, int size, int outline) {
  if (font < 0) return {};
  Pen taken = TakePen(font, size);
  TTF_Font* pen = taken.face.get();
  if (!pen) return {};
  if (taken.size != size) TTF_SetFontSize(pen, taken.size = size);
  if (taken.outline != 0) TTF_SetFontOutline(pen, taken.outline = 0);
  Prepare(pen, word);
  // Letters that reach out to the left or above the line move the whole word.
  int left = 0, top = TTF_FontAscent(pen);
  for (std::string_view rest = word; !rest.empty();) {
    bool first = rest.size() == word.size();
    int from = 0, high = 0;
    if (TTF_GlyphMetrics32(pen, NextLetter(rest), &from, nullptr, nullptr, &high, nullptr) != 0) continue;
    if (first) left = std::min(from, 0);
    top = std::max(top, high);
  }
  if (outline > 0) TTF_SetFontOutline(pen, taken.outline = outline);
  SDL_Surface* drawn = TTF_RenderUTF8_Blended(pen, word.c_str(), {255, 255, 255, 255});
  {
    std::lock_guard lock(mutex);
    fonts[std::size_t(font)].pens.push_back(std::move(taken));
  }
  if (!drawn) return {};
  Cut cut{Bitmap(drawn->w + 2, drawn->h + 2), left - outline - 1, -top - outline - 1};
  for (int y = 0; y < drawn->h; y++) {
    auto* from = reinterpret_cast<const Pixel*>(static_cast<const std::uint8_t*>(drawn->pixels) + y * drawn->pitch);
    for (int x = 0; x < drawn->w; x++) cut.bitmap.Row(y + 1)[x + 1] = (from[x] >> 24) * 0x01010101u;
  }
  SDL_FreeSurface(drawn);
  return cut;
}

}  // namespace Engine
