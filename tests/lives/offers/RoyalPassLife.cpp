// The royal pass: two new levels are presented, their area is taken, and both columns pay.
#include "offers/passes/royal/RoyalPassColumn.h"
#include "offers/passes/royal/RoyalPassMainMenu.h"
#include "player/PlayerDataComponent.h"
#include "tests/harness/MainBoard.h"
#include "tests/lives/Life.h"
#include "tests/lives/offers/OfferLives.h"
#include "ui/buttons/DelayButton.h"

namespace {
constexpr const char* Menu = "RoyalPassMainMenu";
// IsAllClaimed and ClaimBothColumns write 7, 8 and 9 as plain numbers, so a change here has to
// reach them too.
constexpr int HighestLevel = 9, Area = 7;

PlayerDataComponent& Player() {
    return *GameManager::PlayerData;
}

bool OpenMenu(Visitor& visitor) {
    visitor.GoToMap();
    return visitor.Open("showPlayerLevelBPBtn", Menu);
}

void RiseTwoLevels(Visitor& visitor) {
    visitor.GoToBoard();
    const int exp = MainBoard::ExpOfLevel(HighestLevel);
    // Experience is only raised, so a repeated call or a player further on loses nothing.
    if (Player().GetExp() < exp) Player().SetExp(exp);
    visitor.GoToMap();
}

void TakeTheArea(Visitor& visitor) {
    // The conditions run from left to right: an area already bought opens no menu, and the
    // purchase menu is sought only from an open main menu.
    if (!Player().GetTargetBPAreaIsBought(Area) && OpenMenu(visitor) &&
        visitor.Open("activateButtton", "PlayerLevelPassPurchaseMenu"))
        visitor.Tap("purchaseButton");
    visitor.Settle();
}

// Two rows with two buttons each make four turns, and each opens the menu afresh and looks its
// column up again. A turn whose menu stays away is skipped, not repeated; calling the method again
// makes up for it.
void ClaimBothColumns(Visitor& visitor) {
    for (const int row : {7, 8}) {
        for (const auto button :
             {&RoyalPassColumn::leftRewardClaimButton, &RoyalPassColumn::rightRewardClaimButton}) {
            if (!OpenMenu(visitor)) continue;
            const RoyalPassColumn* column =
                Visitor::FindShown<RoyalPassMainMenu>()->FindColumn(row);
            Require(column, "the list does not open at the player's level");
            // The pointer to member picks the left or right button of this column. An inactive one
            // is passed over.
            if ((column->*button)->IsActive()) visitor.Tap(*(column->*button));
        }
    }
    visitor.Settle();
}

bool IsAllClaimed() {
    const auto isClaimed = [](int row) {
        return Player().GetTargetLevelRewardIsClaimed(row) &&
               Player().GetTargetLevelBPRewardIsClaimed(row);
    };
    // Four claims must be on record, two for each row, and the level must be exactly 9.
    return Player().GetAnimLevel() == 9 && isClaimed(7) && isClaimed(8);
}

const Life::Row royalPass(
    {.feature = "RoyalPass",
     .mustShow = {Menu, "PlayerLevelPassPurchaseMenu"},
     .stations = {{"risen", RiseTwoLevels}, {"taken", TakeTheArea}, {"claimed", ClaimBothColumns}},
     .isOver = IsAllClaimed,
     .sources = {"LevelPass_", "IAP"}});
}  // namespace
