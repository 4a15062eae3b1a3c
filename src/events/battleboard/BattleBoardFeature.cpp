#include "events/battleboard/BBFlyReward.h"
#include "events/battleboard/BattleBoardActivityEnemy.h"
#include "events/battleboard/BattleBoardActivityModel.h"
#include "events/battleboard/BattleBoardScreens.h"
#include "framework/core/GameManager.h"
#include "plugins/Feature.h"
#include "ui/GameUIComponent.h"

// The honey thief. It is dormant: it hands in no table, entrance or popup.
void AddBattleBoard(Feature& battle) {
    battle.Classes<
        BattleBoardActivityBoard, BattleBoardActivityEnemy, FullScreenRefreshEffectController,
        BattleBoardNewPropGenerator, BattleBoardActivityPhaseBar, BattleBoardActivityPhaseBarNode,
        BattleBoardActivityPhaseGiftMenu, BattleBoardActivityWeakHintManager,
        BattleBoardActivityTutorial, BattleBoardActivityOpenEndMenu, BattleBoardActivityRewardMenu,
        BattleBoardActivityEntrance, BattleBoardActivityMergeBarUnit, BattleBoardActivityPackPopUp,
        BattleBoardActivityPackEntrance, BBFlyReward>();
    auto board =
        EditionManager::BoardOf<BattleBoardActivityManager>(MergeComponentType::BattleBoard_3);
    board.propAppeared = [](int propID) {
        if (auto* screen = GameManager::UI->GetUIForm<BattleBoardActivityBoard>())
            screen->OnPropAppeared(propID);
    };
    battle.Board(board);
    BattleBoardActivityBoard::AddGuideSteps();
}
