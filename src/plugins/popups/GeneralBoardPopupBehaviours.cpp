#include "plugins/popups/GeneralBoardPopupBehaviours.h"

#include "framework/steps/HandOver.h"

void MainBoardlUnclaimRewardPanelPopup::MainBoardPopup() {
    StepLease step = PopupStep::Begin(row.type);
    row.onPopupReady();
    // Unlike on the map, the feature hears of the end before the next step begins.
    PopupStep::Show(std::move(step), UnclaimedRewardRow::Panel,
                    Always([handOver = row.HandOver(), hidden = row.onPopupHide](UIForm& form) {
                        handOver(form);
                        form.onHideCompleteAction.Append(hidden);
                    }));
}
