#include "engine/program/drive.h"

#include <charconv>
#include <cstdio>
#include <fstream>
#include <sstream>

#include "engine/base/json.h"
#include "engine/base/random.h"
#include "engine/object/scenes.h"
#include "engine/program/frame_times.h"
#include "engine/program/program.h"
#include "engine/sound/sound.h"
#include "engine/widgets/camera.h"
#include "engine/widgets/finder.h"
#include "engine/widgets/input.h"
#include "engine/widgets/widget.h"

namespace Engine {

namespace {

constexpr float frame = 1.f / 60;

std::map<std::string, std::function<std::string()>, std::less<>>& Answers() {
  static auto& answers = *new std::map<std::string, std::function<std::string()>, std::less<>>;
  return answers;
}

std::map<std::string, Drive::Command, std::less<>>& Commands() {
  static auto& commands = *new std::map<std::string, Drive::Command, std::less<>>;
  return commands;
}

struct Fault : std::runtime_error {
  using std::runtime_error::runtime_error;
};

std::optional<float> ToNumber(std::string_view text) {
  float number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

std::vector<std::string> Split(const std::string& line) {
  std::istringstream in(line);
  std::vector<std::string> words;
  for (std::string word; in >> word;) words.push_back(word);
  return words;
}

std::string Join(std::span<const std::string> words) {
  std::string text;
  for (const std::string& word : words) text += (text.empty() ? "" : " ") + word;
  return text;
}

class Player {
 public:
  explicit Player(Program& program) : program(program) {}

  void Do(const std::vector<std::string>& words) {
    const std::string& command = words[0];
    std::span<const std::string> rest = std::span(words).subspan(1);
    if (command == "size") {
      program.window.Resize(int(Number(rest, 0)), int(Number(rest, 1)));
      Frames(1);
    } else if (command == "seed") {
      Random::Game().Seed(std::uint64_t(Number(rest, 0)));
      Random::Looks().Seed(std::uint64_t(Number(rest, 0)) + 1);
    } else if (command == "wait") {
      Frames(int(std::ceil(Number(rest, 0) / frame)));
    } else if (command == "step") {
      Frames(int(Number(rest, 0)));
    } else if (command == "tap") {
      Touch(Place(rest), std::nullopt);
    } else if (command == "drag") {
      Touch({Number(rest, 0), Number(rest, 1)}, Vec2{Number(rest, 2), Number(rest, 3)});
    } else if (command == "point") {
      program.window.Inject({.kind = InputEvent::Kind::PointerMove, .at = {Number(rest, 0), Number(rest, 1)}});
      Frames(1);
    } else if (command == "key") {
      Press(Join(rest) == "back" ? "Escape" : Join(rest));
    } else if (command == "fidget") {
      Fidget(Number(rest, 0), rest.subspan(1));
    } else if (command == "type") {
      program.window.Inject({.kind = InputEvent::Kind::Text, .text = Join(rest)});
      Frames(1);
    } else if (command == "hide" || command == "close") {
      using Kind = InputEvent::Kind;
      program.window.Inject({.kind = command == "hide" ? Kind::Hidden : Kind::Quit});
      Frames(2);
    } else if (command == "measure") {
      if (!program.IsHeadless()) throw Fault("only without a window");
      times.emplace(Join(rest) != "card");
    } else if (command == "shot") {
      if (!program.SavePicture(Join(rest))) throw Fault("the picture can't be written");
    } else if (command == "record") {
      Sound::Record(Join(rest));
    } else if (command == "print") {
      const std::string word = Join(rest);
      std::printf("%s\n", (word == "frames" && times ? times->Take() : Answer(word)).c_str());
      std::fflush(stdout);
    } else if (command == "expect") {
      if (std::string there; !Holds(rest, there)) throw Fault("instead there was " + there);
    } else if (command == "until") {
      Until(rest);
    } else if (auto found = Commands().find(command); found != Commands().end()) {
      found->second(rest);
      Frames(1);
    } else {
      throw Fault("no such command");
    }
  }

 private:
  void Frames(int count) {
    if (program.IsHeadless()) {
      for (; count > 0 && !Frame::HasQuit(); count--)
        if (times)
          times->Measure([this] { program.Step(frame); });
        else
          program.Step(frame);
      return;
    }
    double end = Time::RealNow() + (count - 0.5) * frame;
    do program.Turn();
    while (Time::RealNow() < end && !Frame::HasQuit());
  }

  static float Number(std::span<const std::string> words, std::size_t index) {
    std::optional<float> number = index < words.size() ? ToNumber(words[index]) : std::nullopt;
    if (!number) throw Fault("expected a number");
    return *number;
  }

  static Vec2 Place(std::span<const std::string> words) {
    if (words.size() == 2 && ToNumber(words[0]) && ToNumber(words[1])) return {Number(words, 0), Number(words, 1)};
    std::string name = Join(words);
    Finder::Found found = Finder::ToTap(name);
    if (found.widget) return found.at;
    const SceneObject* object = Scenes::FindObject(name);
    Camera* camera = Camera::Main();
    if (!object || !camera) throw Fault(found.why);
    Vec2 at = camera->ToScreen(object->Position());
    if (!Input::Under(at).empty()) throw Fault("it is covered on the map");
    return at;
  }

  void Touch(Vec2 from, std::optional<Vec2> to) {
    program.window.Inject({.kind = InputEvent::Kind::PointerMove, .at = from});
    program.window.Inject({.kind = InputEvent::Kind::PointerDown, .at = from});
    Frames(2);
    for (int i = 1; to && i <= 12; i++) {
      program.window.Inject({.kind = InputEvent::Kind::PointerMove, .at = Lerp(from, *to, float(i) / 12)});
      Frames(1);
    }
    program.window.Inject({.kind = InputEvent::Kind::PointerUp, .at = to.value_or(from)});
    Frames(2);
  }

  void Press(const std::string& key) {
    program.window.Inject({.kind = InputEvent::Kind::KeyDown, .text = key});
    program.window.Inject({.kind = InputEvent::Kind::KeyUp, .text = key});
    Frames(1);
  }

  void Fidget(double seconds, std::span<const std::string> spared) {
    constexpr double patience = 30;
    Random chance{std::uint64_t(Random::Looks().Int(0, 1 << 30))};
    auto anywhere = [&] {
      return Vec2{chance.Float(0, float(program.window.Size().x)), chance.Float(0, float(program.window.Size().y))};
    };
    auto isSpared = [&](const Widget& widget) { return std::ranges::count(spared, widget.Object().GetName()) > 0; };
    double end = Time::RealNow() + seconds, lastFound = Time::RealNow();
    while (Time::RealNow() < end && !Frame::HasQuit()) {
      const Finder::Found found = Finder::AnyToTap(chance, isSpared);
      if (found.widget) lastFound = Time::RealNow();
      if (Time::RealNow() - lastFound > patience) throw Fault("nothing can be tapped any more");

      int turn = chance.Int(0, 100);
      if (turn < 65 && found.widget) {
        Touch(found.at, std::nullopt);
      } else if (turn < 85) {
        Vec2 at = anywhere();
        const auto under = Input::Under(at);
        if (std::ranges::none_of(under, [&](const Widget* one) { return isSpared(*one); })) Touch(at, std::nullopt);
      } else if (turn < 94) {
        Touch(anywhere(), anywhere());
      } else {
        Press("Escape");
      }
      Frames(chance.Int(1, 60));
    }
  }

  static std::string Answer(const std::string& word) {
    if (word == "texts") {
      std::string all;
      for (const std::string& text : Finder::Texts()) all += (all.empty() ? "" : "\n") + text;
      return all;
    }
    if (word == "sound") return Sound::Recorded();
    auto found = Answers().find(word);
    if (found == Answers().end()) throw Fault("nobody can answer that");
    return found->second();
  }

  static bool Holds(std::span<const std::string> words, std::string& there) {
    if (words.empty()) throw Fault("expected what?");
    std::string wanted = Join(words.subspan(1));
    if (words[0] == "text") {
      if (Finder::ShowsText(wanted)) return true;
      there = "\"" + Answer("texts") + "\"";
      return false;
    }
    there = Answer(words[0]);
    if (!there.starts_with('{')) return there == wanted;
    if (words.size() < 4) throw Fault("expected a member, a comparison and a value");
    Json value = Json::Parse(there)[words[1]];
    if (!value) throw Fault("it has no member " + words[1]);
    return Compare(value, words[2], Join(words.subspan(3)));
  }

  static bool Compare(const Json& value, const std::string& how, const std::string& wanted) {
    if (value.IsText()) return (value.View() == wanted) == (how == "==");
    double is = value.IsNumber() ? value.Double() : value.GetKind() == Json::Kind::Bool ? value.Bool() : 0;
    double other = wanted == "true" ? 1 : wanted == "false" ? 0 : Number(std::span(&wanted, 1), 0);
    if (how == "==") return is == other;
    if (how == "!=") return is != other;
    if (how == ">=") return is >= other;
    if (how == "<=") return is <= other;
    if (how == ">") return is > other;
    if (how == "<") return is < other;
    throw Fault("no such comparison");
  }

  void Until(std::span<const std::string> words) {
    if (words.size() < 2) throw Fault("expected what, and for how many seconds at the most");
    double end = Time::RealNow() + Number(words, words.size() - 1);
    std::span<const std::string> what = words.first(words.size() - 1);
    for (std::string there; !Holds(what, there); Frames(1))
      if (Time::RealNow() >= end || Frame::HasQuit()) throw Fault("instead there was " + there);
  }

  Program& program;
  std::optional<FrameTimes> times;
};

}  // namespace

void Drive::AddWord(std::string word, std::function<std::string()> answer) {
  Answers()[std::move(word)] = std::move(answer);
}

void Drive::AddCommand(std::string command, Command act) { Commands()[std::move(command)] = std::move(act); }

const std::string& Drive::Word(Words words, std::size_t index) {
  if (index >= words.size()) throw Fault("there must be more words");
  return words[index];
}

bool Drive::Run(Program& program, const std::string& file) {
  std::ifstream in(file);
  if (!in) {
    std::fprintf(stderr, "%s: can't be read\n", file.c_str());
    return false;
  }
  return Run(program, std::string(std::istreambuf_iterator<char>(in), {}), file);
}

bool Drive::Run(Program& program, std::string_view script, const std::string& name) {
  Player player(program);
  std::istringstream in{std::string(script)};
  int number = 0;
  for (std::string line; std::getline(in, line);) {
    number++;
    std::vector<std::string> words = Split(line.substr(0, line.find('#')));
    if (words.empty()) continue;
    try {
      player.Do(words);
    } catch (const std::exception& error) {
      std::fprintf(stderr, "%s:%d: %s: %s\n", name.c_str(), number, Join(words).c_str(), error.what());
      return false;
    }
  }
  return true;
}

}  // namespace Engine
