// Sets the stage on the main board of a GameRun. What cannot be done throws.
#pragma once

#include <string>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

class GameRun;
class PropLogic;
class Square;

namespace MainBoard {
constexpr int Box = 1001, Web = 2001;  // attachments

// From the map, by its button; returns when the board takes touches.
void Open(GameRun& game);
Square& At(int row, int column);
Vector2 PointOf(int row, int column);  // the square's middle, for GameRun

// In place of what lies there; returns when it can be seen. None for an id without a prop. No
// popup presents it.
Ref<PropLogic> Put(GameRun& game, int propId, int row, int column, int attachmentId = 0);
void Clear(GameRun& game);
// Whether a finger can move a prop there. The board is open, and loses two of its props.
bool TakesDrags(GameRun& game);
// What a player who has just reached it has earned.
int ExpOfLevel(int level);
// As if the player had reached it and claimed all before; on the board, what waited for it opens.
void SetLevel(GameRun& game, int level);
// "101 at 0,0; 102 at 2,1"
std::string Text();
// As a player sees it, a line for each row: a prop by the name of its picture, "." for an empty
// square, "box", "cloud", "#Bread_2" in a web, "(Bread_4)" in a bubble.
std::string Picture();
}  // namespace MainBoard
