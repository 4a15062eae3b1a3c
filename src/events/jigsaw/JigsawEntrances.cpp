#include "events/jigsaw/JigsawEntrances.h"

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "events/jigsaw/JigsawActivityModel.h"
#include "merge/props/PropsManager.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(JigsawActivityMapTopEntrance, GeneralMapTopEntrance, alertObj, redPointNumText)
FIELDS_OF_AFTER(JigsawActivityMergeBarUnit, ProgressBarUnit, redPointText)

namespace {
const JigsawActivityModel& Model() {
    return JigsawActivityModel::Instance();
}

void ShowPiecesInHand(SceneObject& badge, Text& count) {
    badge.SetActive(Model().GetUsableItemNum() > 0);
    count.SetText(std::to_string(Model().GetUsableItemNum()));
}
}  // namespace

std::int64_t JigsawActivityMapTopEntrance::EndTime() const {
    return Model().GetShownEndTime();
}

void JigsawActivityMapTopEntrance::UpdateObj() {
    ShowPiecesInHand(*alertObj, *redPointNumText);
}

bool JigsawActivityMergeBarUnit::IsRunning() const {
    return !Model().Ended();
}

std::optional<std::int64_t> JigsawActivityMergeBarUnit::EndTime() const {
    return Model().GetShownEndTime();
}

void JigsawActivityMergeBarUnit::Refresh(bool) {
    constexpr int Stages = JigsawActivityModel::StagesShown;
    ShowPiecesInHand(*redPoint, *redPointText);
    // A run keeps its count when its time is up, and a new one that waits to be begun has none.
    const int laid = Model().IsNewScheduleRunning() ? 0 : Model().GetStage() - 1;
    ShowProgress(std::clamp(laid, 0, Stages), Stages, true);
}

// The pieces in hand are of no use any more.
void JigsawActivityMergeBarUnit::OnCountdownOver() {
    ProgressBarUnit::OnCountdownOver();
    Refresh(true);
}

// The board is changed only once the puzzle is shown, so nothing is left to undo when it fails.
void JigsawActivityMergeBarUnit::OnButtonClick() {
    if (PropsManager::Instance) {
        PropsManager::Instance->SetSelectedProp(nullptr);
        PropsManager::Instance->HideSelectedBox();
    }
    GameManager::UI->ShowUIFormWithGlobalMask(
        panelName, On(Spawned(), [](UIForm& puzzle) {
            auto* board = GameManager::UI->GetUIForm<MergeMainBoard>();
            if (!board) return;
            board->storageButton->GetObject().SetActive(false);
            puzzle.onHideCompleteAction.Append(On(board->Showing(), [board] {
                board->storageButton->GetObject().SetActive(true);
                board->OnActivityBoardHide();
            }));
        }));
}
