// What tools do to the board once the player has said yes. The board goes on while a popup asks, so
// each looks again whether its tool and its target are still there to be used.
#pragma once

#include <vector>

#include "engine/base/Ref.h"

class PropLogic;
struct MergePropData;

namespace ToolUse {
// Scissors: the target becomes two of `newPropId`.
void Cut(const Ref<PropLogic>& scissors, const Ref<PropLogic>& target, int newPropId);
// The wild card: it becomes `newPropId`, and that counts as a merge.
void Lift(const Ref<PropLogic>& wildCard, const Ref<PropLogic>& target, int newPropId);
// The potion: it becomes what it was made from.
void Restore(const Ref<PropLogic>& potion, const Ref<PropLogic>& target);
std::vector<int> PartsOf(const MergePropData& product);

// For every tool: analytics hears that it is spent; the board is saved and tells of its change.
void Report(int toolId);
void BoardChanged();
}  // namespace ToolUse
