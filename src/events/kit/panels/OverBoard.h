// What panels have in common that open over an event's board.
#pragma once

class CountdownTimer;
class FormShowing;

namespace OverBoard {
// The live board takes no touches for as long as this showing lasts.
void KeepSquaresOff(FormShowing& showing);
// The countdown says "finished" in place of a time, or shows times again.
void ShowFinished(CountdownTimer& countdown, bool isFinished);
}  // namespace OverBoard
