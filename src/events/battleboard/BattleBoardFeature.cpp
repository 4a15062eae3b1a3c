/*
 * Registers the battle board with the game: its model and classes, its merge board, its guide
 * steps and its custom content. Classes and board are registered in any case, while the map
 * entrance, the menu steps and the bar unit come through a callback that adds them only if the
 * schedule table exists. Without that table this code gives the player no way into the event.
 */
#include "events/battleboard/BBFlyReward.h"
#include "events/battleboard/BattleBoardActivityEnemy.h"
#include "events/battleboard/BattleBoardActivityModel.h"
#include "events/battleboard/BattleBoardFlyWeapon.h"
#include "events/battleboard/BattleBoardScreens.h"
#include "events/battleboard/BattleBoardTables.h"
#include "events/kit/edition/EditionPlugins.h"
#include "framework/core/GameManager.h"
#include "plugins/Feature.h"
#include "tables/DataTableComponent.h"
#include "ui/GameUIComponent.h"

namespace {
// Nothing without the event's tables, which only a rehearsal gives.
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    if (!TableOf<DTBattleBoardActivitySchedule>()) return;
    BattleBoardActivityManager& event = BattleBoardActivityManager::Instance();
    EditionPlugins::AddMapEntrance(content, event, "BattleBoardActivityEntrance");
    EditionPlugins::AddMapSteps(content, event,
                                {.openMenu = ProcessType::CheckBattleBoardStart,
                                 .endMenu = ProcessType::CheckBattleBoardEnd,
                                 .priority = 1370});
    EditionPlugins::AddBarUnit(content, event, "BattleBoardActivityMergeBarUnit");
}
}  // namespace

// The honey thief. It is dormant: the game has no tables for it.
void AddBattleBoard(Feature& battle) {
    battle.Model<BattleBoardActivityModel>();
    battle.Classes<
        BattleBoardActivityBoard, BattleBoardActivityEnemy, FullScreenRefreshEffectController,
        BattleBoardNewPropGenerator, BattleBoardActivityPhaseBar, BattleBoardActivityPhaseBarNode,
        BattleBoardActivityPhaseGiftMenu, BattleBoardActivityWeakHintManager,
        BattleBoardActivityTutorial, BattleBoardActivityOpenEndMenu, BattleBoardActivityRewardMenu,
        BattleBoardActivityEntrance, BattleBoardActivityMergeBarUnit, BattleBoardActivityPackPopUp,
        BattleBoardActivityPackEntrance, BattleBoardFlyWeapon, BBFlyReward>();
    // Only the function is handed over here; whether the tables exist is asked when it runs.
    battle.Behaviours(GetCustomContentBehaviour);
    auto board =
        EditionManager::BoardOf<BattleBoardActivityManager>(MergeComponentType::BattleBoard_3);
    // The form is null while the board is closed, so a prop that appears then is passed over.
    board.propAppeared = [](int propID) {
        if (auto* screen = GameManager::UI->GetUIForm<BattleBoardActivityBoard>())
            screen->OnPropAppeared(propID);
    };
    battle.Board(board);
    // The steps are local to the screens' source file, so the board class has to add them.
    BattleBoardActivityBoard::AddGuideSteps();
}
