#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>

namespace Engine {

class Program;

// Plays the program by a script: one command a line, # begins a comment. Without a window it goes as fast as it can,
// with one it takes as long as a player would.
//
//   size 1280 720          seed 7                 wait 2.5             step 90
//   until screen home 20   until text Victory 60  expect battle wave >= 3
//   tap startBtn           tap 640 360            drag 900 500 300 500  point 640 360
//   key back               type HELLO             shot home.png        print texts
//   fidget 300 btnYes1     hide                   close
//   record home.wav        record                 expect sound loudness < -18
//
//   measure card           measure processor      print frames
//
// `wait` is in seconds and `step` in frames. A name finds a widget that can be tapped, or else a thing on the map.
// `until` and `expect` fail with what was there instead. `hide` and `close` are what the desktop does to a window; with
// a new size it is shown again. `record` writes what is heard from then on, until the next one; before any it is
// silent. `sound` answers with figures. `fidget` taps, drags and goes back at random for some seconds, sparing the
// widgets that it names, and fails when nothing can be tapped any more. `measure`, without a window: from now on frames
// are drawn, at a player's pace, and `frames` are those since it was last asked: how many there were, how many took
// over 16 and over 50 ms, the longest, and how many processors were busy.
class Drive {
 public:
  // What only the rooms above can answer, for print, expect and until. When it answers with a JSON object, scripts
  // compare one of its members: "expect battle wave >= 3".
  static void AddWord(std::string word, std::function<std::string()> answer);

  // A command of the rooms above, with the words that follow it. It throws to say that it can't be done.
  using Words = std::span<const std::string>;
  using Command = std::function<void(Words words)>;
  static void AddCommand(std::string command, Command act);
  static const std::string& Word(Words words, std::size_t index);  // throws when there are too few

  // False, with a line on the error output that names file and line, as soon as one line doesn't hold.
  static bool Run(Program& program, const std::string& file);
  static bool Run(Program& program, std::string_view script, const std::string& name);
};

}  // namespace Engine
