// What events change on a card.
#include "engine/draw/Image.h"
#include "engine/draw/Pictures.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "merge/fronts/FeverMode.h"
#include "merge/fronts/OrderCardPacks.h"
#include "merge/fronts/TimeLimitedOrders.h"
#include "merge/orders/DTMergeTaskData.h"
#include "merge/orders/cards/MergeTaskUnit.h"
#include "merge/orders/cards/ServedOrder.h"
#include "merge/orders/cards/parts/MergeTaskUnitTaskTarget.h"
#include "merge/orders/cards/parts/OrderCustomer.h"
#include "merge/orders/cards/parts/OrderRewardRows.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/items/UISingleItem.h"

void MergeTaskUnit::RefreshEventRewards() {
    // The same list goes to ServedOrder::Serve at the tap, and its length stretches the time limit
    // of the reward presentation.
    extraActivityMIDList = OrderExtras::EventRewardsOf(*order);
    eventRewardPropRoot->ApplyInfo(extraActivityMIDList);
}

void MergeTaskUnit::ResetTaskTargetExtra() {
    if (!order) return;
    const auto decorators = OrderExtras::GetActiveTargetExtraBehaviours();
    // A card can have more targets than its order has props. With three targets and two props only
    // the first two are asked about.
    const std::size_t count = std::min(taskTargets.size(), order->RecipeItemDataList().size());
    for (std::size_t i = 0; i < count; ++i) {
        std::optional<MergeTaskUnitTargetExtraBehaviour::Extra> extra;
        // The first decorator with an answer wins, so their order matters. Without any answer the
        // empty extra is still passed on, in place of an earlier one.
        for (auto* decorator : decorators)
            if (!extra) extra = decorator->TryGetTargetExtra(*order, static_cast<int>(i));
        taskTargets[i]->SetTaskTargetExtra(extra);
    }
}

void MergeTaskUnit::RefreshCardPack() {
    const int stars = OrderCardPacks::Get().GetTaskStarNum(taskId);
    packItem->GetObject().SetActive(stars > 0);
    if (stars > 0) packItem->Init(MergeItemData::PackItemData(stars));
    RefreshDoubleCardPackActivityStatus(false);
}

void MergeTaskUnit::RefreshDoubleCardPackActivityStatus(bool withAnim) {
    const bool isOn = OrderCardPacks::Get().IsDoublingShown();
    doubleIconObj->SetActive(isOn);
    Motion::Kill(*packItem);
    // A killed motion leaves the pack at whatever size it had reached, and the next pulse would
    // start from there. The pulse takes 0.2 seconds up to 4/3 and 0.2 back to 1.
    packItem->GetTransform().SetScale(1);
    if (!withAnim) return;
    if (isOn) doubleIconParticle->Play();
    Motion::Scale(*packItem, 4 / 3.0f, 0.2f).Loops(2, Loop::Yoyo);
}

void MergeTaskUnit::RefreshFeverModeFire() {
    const FeverModeEnum mode = FeverMode::Get().RecentFeverMode();
    const bool isFever = mode == FeverModeEnum::InFeverMode;
    // Related orders burn in both modes, each with its own clip; the extra effect is for fever
    // mode alone.
    const bool burns = (isFever || mode == FeverModeEnum::InFeverRelayMode) &&
                       FeverMode::Get().TargetTaskIsRelated(taskId);
    feverModeFireSpine->GetObject().SetActive(burns);
    feverModeExtraEffect->SetActive(burns && isFever);
    if (burns)
        feverModeFireSpine->PlayClip(isFever ? "FeverMode_idle" : "FeverRelayMode_idle", true);
}

// ---- An order against the clock

void MergeTaskUnit::RefreshTimeLimitedMergeTaskState(Action<> loadOver) {
    const TimeLimitedOrders& event = TimeLimitedOrders::Get();
    isTimeLimitedStateShown = event.IsActiveTask(taskId);
    timeLimitedMergeTaskCountdownRoot->SetActive(isTimeLimitedStateShown);
    CountdownTimer& timer = *timeLimitedMergeTaskCountdownTimer;
    // Reset in either case, so that a countdown from an earlier state does not run on.
    timer.OnReset();
    std::string guest;
    if (isTimeLimitedStateShown) {
        timer.StartCountdown(event.CurrentEndTimestamp());
        timer.CountdownOver.Add(On(this, &MergeTaskUnit::OnCountdownOver));
        guest = event.GetLimitedSpineResourceName();
    }
    // Told only after the flag is set, since a part may ask the card for IsTimeLimitedShown.
    TellParts(&IOrderCardPart::OnTimeLimitedStateChange);
    ResetBG(false);
    // Lifts the block that OnCountdownOver set while the old customer was leaving.
    blockClaimAction = false;
    // Without a guest from the event, the order's own customer comes.
    customer->Load(guest.empty() ? OrderCustomer::AssetOf(order->HeadId) : guest, skipAnimCache,
                   std::move(loadOver));
}

void MergeTaskUnit::ResetBG(bool forceTimeLimited) {
    // Forcing changes the looks for this call only. The flag stays as it was, so the next
    // ResetBG(false) goes by the order's real state.
    const bool isLimited = forceTimeLimited || isTimeLimitedStateShown;
    const bool isOfMasters = DTMergeTaskData::TaskIsMergeMastersTask(taskId);
    // The time limit goes before the Masters: an order that is both gets the time-limited picture.
    normalBg->SetPicture(Pictures::Find(isLimited     ? timeLimitedMergeTaskBGSprite
                                        : isOfMasters ? mergeMastersSprite
                                                      : normalBGSprite));
    greenBg->SetActive(!isLimited && !isOfMasters);
    simpleCanFinishEffect->SetActive(!isLimited);
    timeLimitedMergeTaskCanFinishEffectRoot->SetActive(isLimited);
    timeLimitedMergeTaskEffectRoot->SetActive(isLimited);
}

void MergeTaskUnit::MakeWayFor(const Transform& cover) {
    customer->DuckUnder(cover);
    eventRewardPropRoot->StepAsideFor(cover);
}

void MergeTaskUnit::TryPlayOutAnimation(Action<> over) {
    customer->PlayOut(std::move(over));
}

void MergeTaskUnit::OnCountdownOver() {
    if (!TimeLimitedOrders::Get().TryExpire()) return;
    // Claiming stays blocked until the customer has left and the refresh has run. The action is
    // bound to this spawn, so it does not touch a card that has since been put to other use.
    blockClaimAction = true;
    TryPlayOutAnimation(On(Spawned(), [this] {
        skipAnimCache = false;
        RefreshTimeLimitedMergeTaskState();
    }));
}
