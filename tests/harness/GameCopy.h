// A copy of the running game that goes its own way, while the game itself stands still:
//
//   const GameCopy::Answer answer = GameCopy::Ask([&] {
//       run.game.KillAndRestart();
//       return Belongings::Now().Text();
//   });
//
// The copy is a process of its own, so whatever it does or breaks is gone with it. It works with
// games that keep their data in memory.
#pragma once

#include <functional>
#include <string>

namespace GameCopy {
struct Answer {
    std::string text;
    std::string fault;  // an exception, a crash or a logged error; empty when all went well
};
Answer Ask(const std::function<std::string()>& question);
}  // namespace GameCopy
