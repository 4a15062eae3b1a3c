// What the buttons of the console do where one call to a feature is not enough.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/Action.h"

class PropLogic;
struct MergeItemData;

namespace Cheats {
inline constexpr const char* Source = "DEBUG";  // of all that is granted

// Without a reward panel; the bars follow at once.
void Credit(const MergeItemData& item);
Action<> Credits(std::string_view item);  // a button's action: "1|1004|10"
// Runs "additem ITEM", "addcard ID|COUNT" or "getreward ITEM"; ignores anything else.
void ParseCheatCode(const std::string& code);

// The props that the current orders ask for: as rewards, or one of each onto the board.
void CreditOrderProps();
void PlaceOrderProps();
const PropLogic* SelectedProp();  // on the board; or null
void CopySelectedProp();
// All areas before it are decorated and paid for, and nothing from it on.
void SetDecorationAreaToTargetID(int areaId);

// Each opens a pack's current period again, and answers with a text for the tester.
std::string ReopenMatrixPack();
std::string ReopenFinishedSpirePack();
std::string ReopenFinishedComboFivePack();

void PrintCachedBundles();
void RestartEditor();  // asks for a restart, for changes that count from the next start
}  // namespace Cheats
