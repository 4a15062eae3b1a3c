/*
 * Shows the royal pass menu when the player's level has run ahead of the level last presented. The
 * map and the end of an order both ask PresentNewLevel, under the same step and priority. The menu
 * raises the presented level when the player taps, so whichever moment comes second finds nothing
 * left to do.
 */
#include "offers/passes/royal/RoyalPassBehaviours.h"

#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/PlayerDataComponent.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/MapBehaviours.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "ui/GameUIComponent.h"

namespace {
constexpr ProcessType Step = ProcessType::RoyalPassLevelUpPopup;
constexpr int StepPriority = 1;
constexpr const char* Menu = "RoyalPassMainMenu";

// With a presented level of 6 and a real one of 7 the menu comes up; with 7 and 7 nothing does.
// The step is begun before that test and handed on only with the menu, otherwise the lease ends
// with this function.
void PresentNewLevel(Action<> afterwards = {}) {
    // The menu asks only whether a number is there, so 0 asks for the presentation as well as any
    // other would.
    constexpr int WithPresentation = 0;
    StepLease step = PopupStep::Begin(Step);
    const PlayerDataComponent& player = *GameManager::PlayerData;
    if (player.GetAnimLevel() < player.GetLevel() && IsReadyOrOnItsWay(Menu, false))
        PopupStep::Show(std::move(step), Menu, {}, std::move(afterwards), WithPresentation);
}

void OpenWhatWaitedForTheLevel() {
    auto* board = GameManager::UI->GetUIForm<MergeMainBoard>();
    if (!board) return;
    board->ExternalCheckObservedBoxBreakLv();
    board->gameTopBar->DeferRefreshLayout();
}

struct RoyalPassMapTopPopupBehaviour : MapTopPopupBehaviour {
    // The level is not tested here but in PresentNewLevel, at the moment the step's turn comes.
    bool Active() const override { return true; }
    int Priority() const override { return StepPriority; }
    ProcessType Type() const override { return Step; }
    void MapTopPopup(IMapTopPanel&) override { PresentNewLevel(); }
};

struct RoyalPassAfterTaskFinishPopupBehaviour : AfterTaskFinishPopupBehaviour {
    RoyalPassAfterTaskFinishPopupBehaviour()
        : AfterTaskFinishPopupBehaviour(
              {.type = Step, .priority = StepPriority, .panelName = Menu}) {}
    // The board can be open behind the menu after an order, so this path hands over its follow-up;
    // the map passes none.
    void AfterTaskFinishPopup() override { PresentNewLevel(Always(&OpenWhatWaitedForTheLevel)); }
};
}  // namespace

void RoyalPassBehaviours::GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    content.Add<RoyalPassMapTopPopupBehaviour>();
    content.Add<RoyalPassAfterTaskFinishPopupBehaviour>();
}
