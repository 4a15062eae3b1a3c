/*
 * Registers two behaviours for the main board: one runs the multiplier's button, the other opens
 * the start menu when MultiEnergyManager says that a free period is due, and starts that period.
 */
#include "events/multienergy/MultiEnergyBehaviours.h"

#include "events/multienergy/MultiEnergyManager.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/entrances/GeneralMainBoardRightEntranceBehaviour.h"

namespace {
// The button comes and goes like an entrance of the column, but has a place beside the counters.
class MultiEnergyButtonBehaviour : public GeneralMainBoardRightEntranceBehaviour {
public:
    MultiEnergyButtonBehaviour()
        : GeneralMainBoardRightEntranceBehaviour("MultiEnergyButton", false, {}) {}

    // The base class gets the board's own button instead of the column. The column must sit below
    // a MergeMainBoard, as the result of the search is used unchecked.
    void OnInit(SceneObject& column) override {
        GeneralMainBoardRightEntranceBehaviour::OnInit(
            *column.FindAbove<MergeMainBoard>()->multiEnergyButton);
    }
};
}  // namespace

// The filter decides whether the menu may come, and onPopupReady starts the period as a free one,
// not a bought one.
MultiEnergyStartMenuPopupBehaviour::MultiEnergyStartMenuPopupBehaviour()
    : GeneralMainBoardPopupBehaviour({
          .type = ProcessType::TempMultiEnergy,
          .priority = 10,
          .panelName = "MultiEnergyTempStartMenu",
          .onPopupReady = [] { MultiEnergyManager::Instance().StartTempMultiEnergy(false); },
          .filters = {[] { return MultiEnergyManager::Instance().TempMultiEnergyShouldOpen(); }},
      }) {}

void MultiEnergyBehaviours::GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    content.Add<MultiEnergyStartMenuPopupBehaviour>();
    content.Add<MultiEnergyButtonBehaviour>();
}
