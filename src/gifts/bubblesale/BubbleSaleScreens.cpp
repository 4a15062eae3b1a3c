/*
 * Shows how long the current sale lasts, on the map button and in the popup, and records the popup
 * as seen when it opens.
 */
#include "gifts/bubblesale/BubbleSaleScreens.h"

#include "engine/motion/Skeleton.h"
#include "gifts/bubblesale/BubbleSaleBehaviours.h"
#include "gifts/bubblesale/DTBubbleSale.h"
#include "merge/board/model/MergeModel.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/skeletons/PlayThenLoop.h"

using BubbleSaleBehaviours::CurrentSchedule;

FIELDS_OF_AFTER(BubbleSalePanel, Popup, closeButton2, backgroundAnimation)

std::int64_t BubbleSaleEntrance::EndTime() const {
    const BubbleSaleSchedule* sale = CurrentSchedule();
    return sale ? sale->EndDayTimeStamp() : 0;
}

// Guards OnOpen, which uses the schedule without a null check.
bool BubbleSalePanel::CanOpen() {
    return CurrentSchedule();
}

void BubbleSalePanel::OnOpen(const Value&) {
    const BubbleSaleSchedule& sale = *CurrentSchedule();
    // This record is what keeps BubbleSaleNeedPopup from asking for the same sale again.
    MergeModel::Instance().RecordBubbleSalePopup(sale.scheduleID);
    Bind(closeButton2, &BubbleSalePanel::OnCloseClicked);
    CountDownTo(sale.EndDayTimeStamp());
}

void BubbleSalePanel::OnShowInit() {
    Popup::OnShowInit();
    PlayThenLoop(*backgroundAnimation, "show", "idle");
    // Brings the skeleton up to date at once, without waiting for its next regular update.
    backgroundAnimation->UpdateNow();
}
