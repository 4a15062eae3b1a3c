// What panels have in common that open over an event's board.
#pragma once

class FormShowing;

namespace OverBoard {
// The live board takes no touches for as long as this showing lasts.
void KeepSquaresOff(FormShowing& showing);
}  // namespace OverBoard
