/*
 * Puts a box of bonus energy on marked order cards for a limited time. The merge model's data
 * holds all the state: the start stamp, from which the end is derived, and the list of marked
 * orders. A card's part shows its box on spawn, pays the energy when the order is served and stops
 * its motion on unspawn. Closing the start menu scrolls the order bar and makes the boxes pop up.
 */
#include "events/timedorder/ExtraRewardEgg.h"

#include "engine/base/Chance.h"
#include "engine/base/Lists.h"
#include "engine/frame/Clock.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/LayoutGroups.h"
#include "framework/core/TimeUtil.h"
#include "merge/board/model/MergeModel.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/orders/units/MergeBarUnitLogic.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/items/MergeItemData.h"
#include "player/rewards/RewardManager.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF(MergeTaskUnitTLTERRoot, boxRoot, TLTER_countdownTimer)
FIELDS_OF_AFTER(TLTERStartMenu, Popup, goButton)

namespace TLTaskExtraRewardManager {
std::int64_t GetTLEnd() {
    return MergeModel::Instance().Data.TLTERLastTimeStartTimeStamp + DurationSeconds;
}

bool IsInEvent() {
    // The last second still counts, as the comparison includes the end itself.
    return TimeUtil::GetRecentTimeStampInSeconds() <= GetTLEnd();
}

bool IsInEvent(int orderID) {
    return IsInEvent() && Contains(MergeModel::Instance().Data.TLTERTaskIDList, orderID);
}

int DrawEnergy(int orderScore) {
    // The limits belong to the lower band: a score of 20 draws from the middle one and a score of
    // 10 from the lowest.
    return orderScore > 20   ? Chance::Range(20, 31)
           : orderScore > 10 ? Chance::Range(10, 21)
                             : Chance::Range(5, 11);
}
}  // namespace TLTaskExtraRewardManager

using namespace TLTaskExtraRewardManager;

void MergeTaskUnitTLTERRoot::OnCardSpawn(MergeTaskUnit& card) {
    orderID = card.GetTaskId();
    Show();
}

void MergeTaskUnitTLTERRoot::Show() {
    const bool isShown = IsInEvent(orderID);
    boxRoot->GetObject().SetActive(isShown);
    // Serving an order shrinks the box to 0, so a card that is used again needs its full size
    // back.
    boxRoot->SetScale(1);
    // Reset before the early return too, so that an unmarked order doesn't inherit the last one's
    // countdown.
    TLTER_countdownTimer->OnReset();
    if (!isShown) return;
    TLTER_countdownTimer->CountdownOver.Add(
        On(this, [this] { boxRoot->GetObject().SetActive(false); }));
    TLTER_countdownTimer->StartCountdown(GetTLEnd());
}

void MergeTaskUnitTLTERRoot::AnimateShowTLTER_root() {
    Show();
    // Has to follow Show, which sets the scale to 1.
    boxRoot->SetScale(0);
    Motion::Scale(*boxRoot, 1, 0.4f).Ease(Ease::OutBack);
}

void MergeTaskUnitTLTERRoot::EachFrame() {
    if (TLTER_countdownTimer->IsStart())
        TLTER_countdownTimer->OnUpdate(Clock::Delta(), Clock::Delta());
}

// The energy is the player's with the order, whatever becomes of its flight.
void MergeTaskUnitTLTERRoot::OnOrderServed() {
    const MergeTaskData* order = GameManager::MergeTask->GetRow(orderID);
    if (!order || !IsInEvent(orderID)) return;
    const MergeItemData energy = MergeItemData::EnergyItemData(DrawEnergy(order->Score));
    // Booked before the motion starts, with the amount drawn once: the icon that flies later shows
    // the same item and adds nothing.
    RewardManager::Instance().AddRewardWithoutAnim(energy, "TLTER");
    Motion::Scale(*boxRoot, 0, 0.7f).Ease(Ease::InBack).OnComplete(On(this, [this, energy] {
        RewardManager::Instance().FlyIcon(energy, *boxRoot);
    }));
}

void MergeTaskUnitTLTERRoot::OnCardUnspawn() {
    // Stops a shrinking still under way, which would otherwise go on after the card has left.
    Motion::Kill(*boxRoot);
    TLTER_countdownTimer->OnReset();
}

void TLTERStartMenu::OnOpen(const Value&) {
    Bind(goButton, &TLTERStartMenu::OnCloseClicked);
    CountDownTo(GetTLEnd());
}

void TLTERStartMenu::OnCloseClicked() {
    HideThisForm();
    MergeTopBar* bar = MergeTopBar::Find();
    if (!bar) return;
    // The bar is scrolled before the boxes pop up. Without a bar the menu just closes.
    bar->ScrollToFirstTaskUnitWhere();
    for (auto* egg : bar->content->GetObject().FindAllBeneath<MergeTaskUnitTLTERRoot>())
        egg->AnimateShowTLTER_root();
}
