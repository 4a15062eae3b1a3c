// Lifts some cells out of a dimmed board by showing copies of them above it. Touches pass through
// the copies. Serves the hint overlay and the mask of the guide level.
#pragma once

#include <map>

#include "minigame/board/RazizudiCellView.h"

class RazizudiBoardView;
class RazizudiGame;

class RazizudiCellCopies : public Component {
public:
    // Null when the cell has its copy already, or is not on the board.
    RazizudiCellView* Add(int index, const RazizudiBoardView& board, const RazizudiGame& game);
    void Refresh(const RazizudiGame& game);
    void Clear();

private:
    std::map<int, Ref<RazizudiCellView>> copies;
};
