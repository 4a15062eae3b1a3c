/*
 * Fills a card from an order's row and keeps it in step with what the player owns. OnSpawn looks
 * up the row, fills targets, rewards and parts, and listens to events last. Changes of props set
 * needsCounting, and OnUpdate turns that into one Refresh, which counts anew and compares with the
 * count before to move the customer's mood, the claim button and the bar's layout. Lessons start
 * from here too, but wait until the card is seen and no prop is being dragged.
 */
#include "merge/orders/cards/MergeTaskUnit.h"

#include "engine/draw/Image.h"
#include "engine/frame/Engine.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/fronts/FeverMode.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/orders/cards/OrderLessons.h"
#include "merge/orders/cards/parts/MergeTaskUnitConfirmButtonV2.h"
#include "merge/orders/cards/parts/MergeTaskUnitTaskTarget.h"
#include "merge/orders/cards/parts/OrderCustomer.h"
#include "merge/orders/cards/parts/OrderRewardRows.h"
#include "merge/props/PropsManager.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "merge/ui/routes/page/MergeRouteMenu.h"
#include "player/MergeGuideType.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/items/PropRouteArguments.h"
#include "ui/widgets/items/UISingleItem.h"
#include "ui/widgets/small/HiddenInstruction.h"

FIELDS_OF_AFTER(MergeTaskUnit, MergeBarUnit, normalBg, canFinishBg, greenBg, simpleCanFinishEffect,
                timeLimitedMergeTaskCanFinishEffectRoot, normalBGSprite, mergeMastersSprite,
                timeLimitedMergeTaskBGSprite, normalBgRectTransForGuide, customer, taskTargets,
                claimButton, confirmButtonAnim, rewardRow, eventRewardPropRoot, packItem,
                doubleIconObj, doubleIconParticle, doubleIconParticle2, feverModeFireSpine,
                feverModeExtraEffect, timeLimitedMergeTaskEffectRoot,
                timeLimitedMergeTaskCountdownRoot, timeLimitedMergeTaskCountdownTimer,
                timeLimitedMergeTaskInstruction, DisappearEffect)

namespace {
// Both must hold: once the lesson is finished, or from level 2 on, a tap on a target may open its
// page.
bool IsBeforeFirstRouteLesson() {
    return !TutorialFront::Get().IsFinished(MergeGuideType::MergeGuide_4_4) &&
           GameManager::PlayerData->GetAnimLevel() < 2;
}

// A lesson that came up under a dragged prop would throw it back.
void TeachAfter(float seconds, const Action<>& lesson) {
    // Looks again every 0.1 seconds for as long as a prop is held. The timer itself belongs to no
    // card, so callers pass a lesson bound to Spawned().
    const auto teach = [lesson] {
        const PropsManager* input = PropsManager::Instance.Get();
        if (input && input->GetCurGrabProp()) return TeachAfter(0.1f, lesson);
        lesson();
    };
    GameManager::Task->AddDelayTriggerTask(seconds, Always(teach));
}
}  // namespace

// ---- Life

void MergeTaskUnit::OnSpawn(const Value& unitData) {
    taskId = unitData.Or(0);
    order = GameManager::MergeTask->GetRow(taskId);
    GetObject().SetActive(order != nullptr);
    // Such a card stays hidden with order null: nothing is bound and no part is told, and
    // OnUnspawn counts on that.
    if (!order) return Log::Error("The order {0} has no row, and gets no card", taskId);

    claimButton->Bind(On(Spawned(), [this] { OnClaimButtonClick(); }));
    // Switched off directly, before the first Refresh: ShowClaimButton takes an active button for
    // one already shown and would skip its entrance.
    claimButton->GetObject().SetActive(false);
    rewardRow->ApplyInfo(order->RewardItemDataList());
    InitTargets();
    Refresh();
    RefreshEventRewards();
    RefreshCardPack();
    RefreshFeverModeFire();
    timeLimitedMergeTaskInstruction->OnInit(GetGameTopBar()->topUIRoot->GetObject());
    // The parts come after the card has been filled, so they can read it. One that fails does not
    // stop the others.
    for (auto* part : GetObject().FindAllBeneath<IOrderCardPart>(true))
        Safely("a part of an order's card", [&] { part->OnCardSpawn(*this); });
    Listen();
    needsCounting = true;  // the board may be loaded after its orders
}

void MergeTaskUnit::OnShow(bool skipAnim) {
    skipAnimCache = skipAnim;
    if (order) RefreshTimeLimitedMergeTaskState();
}

void MergeTaskUnit::OnUpdate(float deltaTime, float realElapseSeconds) {
    // The flag waits through other boards, whose props would give a wrong count for this order.
    if (needsCounting && GameManager::Merge->RecentType == MergeComponentType::MainBoard_1)
        Refresh();
    if (!countDownPaused)
        timeLimitedMergeTaskCountdownTimer->OnUpdate(deltaTime, realElapseSeconds);
}

void MergeTaskUnit::OnUnspawn() {
    EndClaim();
    // Only parts that heard of a spawn hear of its end. This must come before order is cleared
    // below, as they may still ask the card about it.
    if (order) TellParts(&IOrderCardPart::OnCardUnspawn);
    Motion::Kill(*this);
    GetTransform().SetScale(1);
    ShowClaimButton(false);
    for (auto& target : taskTargets) target->OnRelease();
    customer->Release();
    packItem->OnRelease();
    timeLimitedMergeTaskCountdownTimer->OnReset();
    timeLimitedMergeTaskInstruction->OnRelease();
    order = nullptr;
    // An empty count also tells the next Refresh that it is the first one, and the customer then
    // gets a mood even if nothing was gained.
    targets = {};
    needsCounting = blockClaimAction = countDownPaused = false;
    claimFocusPending = nullptr;
    isTimeLimitedStateShown = isStackedPackStateShown = false;
}

bool MergeTaskUnit::LoadFinished() const {
    return !customer->IsLoading();
}

void MergeTaskUnit::TellParts(void (IOrderCardPart::*happening)()) const {
    for (auto* part : GetObject().FindAllBeneath<IOrderCardPart>(true))
        Safely("a part of an order's card", [&] { (part->*happening)(); });
}

// Props tell of their coming and going in the middle of a change. A card that counted then would
// see a prop on its way into the storage as lost.
void MergeTaskUnit::Listen() {
    auto& events = *GameManager::Event;
    // Bound to this spawn, so a card that has left the bar is not marked by later changes.
    const auto countSoon = On(Spawned(), [this] { needsCounting = true; });
    events.Subscribe<PropChangeEventArgs>(countSoon);
    events.Subscribe<ChessboardLayoutChangeEventArgs>(countSoon);
    events.Subscribe<CommonEventArgs>(
        On(Spawned(), [this](const CommonEventArgs& event) { OnCommonEvent(event); }));
    // The device may sleep past the order's time.
    App::paused.Add(On(Spawned(), [this](bool isPaused) {
        if (isPaused) BeginClaimAfterFocus();
    }));
    events.Subscribe<FeverModeEventArgs>(On(Spawned(), [this](const FeverModeEventArgs& event) {
        if (event.Type == FeverEventType::FeverModeChange ||
            event.Type == FeverEventType::FeverModeTaskEffectRefresh)
            RefreshFeverModeFire();
    }));
}

void MergeTaskUnit::OnCommonEvent(const CommonEventArgs& event) {
    // A card being served takes no news from here. The two subscriptions in Listen can still set
    // the flag, and Refresh stops those by the same check.
    if (serving) return;
    switch (event.Type) {
        case CommonEventType::CookingStateChange:
        case CommonEventType::StorageNumChangeEvent:
            needsCounting = true;
            return;
        case CommonEventType::RaceActivityPointRankOrRoundStateChange:
        case CommonEventType::TaskUnitExtraActivityStateChange:
            // The event's rewards are redrawn at once, while the count waits for the next update
            // like any other.
            needsCounting = true;
            return RefreshEventRewards();
        case CommonEventType::DoubleCardPackActivityStatusChange:
            return RefreshDoubleCardPackActivityStatus(true);
        default:
            return;
    }
}

// ---- Targets

void MergeTaskUnit::InitTargets() {
    const std::vector<MergeItemData>& recipe = order->RecipeItemDataList();
    for (std::size_t i = 0; i < taskTargets.size(); ++i) {
        MergeTaskUnitTaskTarget& target = *taskTargets[i];
        // Released even where the recipe has no item for the slot, so nothing of an earlier order
        // stays in it.
        target.OnRelease();
        if (i >= recipe.size()) continue;
        target.Init(recipe[i]);
        target.tipButton->OnInit(On(Spawned(), [this, i] { OnTargetTapped(i); }));
    }
    ResetTaskTargetExtra();
}

void MergeTaskUnit::Refresh() {
    // Cleared before the check below, or a card being served would try again in every frame.
    needsCounting = false;
    if (!order || serving) return;
    const OrderTargets before =
        std::exchange(targets, OrderTargets::Count(order->RecipeItemDataList()));
    const bool isMet = targets.AreMet();
    for (std::size_t i = 0; i < std::min(taskTargets.size(), targets.all.size()); ++i)
        taskTargets[i]->Show(targets.all[i], isMet);
    canFinishBg->SetActive(isMet);
    ShowClaimButton(isMet);

    // Measured against the last count: from 0.25 to 0.5 the gain is 0.25 and the customer is told
    // of progress; from 0.5 back to 0.25 it is negative, and the mood is set without it.
    const float gain = targets.FinishProgress() - before.FinishProgress();
    if (gain != 0 || before.all.empty()) customer->SetMood(isMet, gain > 0);
    // The sort progress is compared as well, because the card's place may change while its finish
    // progress stands still.
    if (gain != 0 || targets.SortProgress() != before.SortProgress())
        GetGameTopBar()->DeferRefreshLayout();
    // Half a second first, then the wait until the card is seen. Each stage is bound to the spawn
    // again, since the card may leave during either.
    if (OrderLessons::ExplainsTargets(taskId))
        TeachAfter(0.5f, On(Spawned(), [this] {
                       WhenSeen(On(Spawned(), [this] { OrderLessons::ExplainTargets(*this); }));
                   }));
}

void MergeTaskUnit::ShowClaimButton(bool isShown) {
    // A button already there is not animated again, only pointed at. Otherwise the pointing waits
    // for the animation's callback.
    if (isShown && claimButton->GetObject().IsActiveSelf()) return PointAtClaimSoon();
    confirmButtonAnim->ShowButton(*claimButton, isShown,
                                  On(this, &MergeTaskUnit::PointAtClaimSoon));
}

void MergeTaskUnit::PointAtClaimSoon() {
    // Asked anew when the lesson is due, not when it is planned: meanwhile a prop may have been
    // used up or the order served.
    const auto point = On(Spawned(), [this] {
        if (targets.AreMet() && !serving) OrderLessons::PointAtClaim(*this);
    });
    WhenSeen(On(Spawned(), [point] { TeachAfter(0.1f, point); }));
}

// Runs at once if the card is active; otherwise the action is kept until the board has loaded its
// props.
void MergeTaskUnit::WhenSeen(Action<> action) {
    if (GetObject().IsActive()) return action();
    GameManager::Merge->RegisterOnAllPropLoadedFinished(std::move(action));
}

void MergeTaskUnit::OnTargetTapped(std::size_t index) {
    // The lesson hears of the tap first, even when the next line lets no page open.
    if (index == 0) OrderLessons::OnFirstTargetTapped();
    if (IsBeforeFirstRouteLesson() || claimButton->GetObject().IsActive()) return;
    // The text is taken now, so a later count does not change what the page shows.
    const auto tellCount = [count = taskTargets[index]->GetCountText()](MergeRouteMenu& page) {
        page.SetTaskPropCountText(count);
    };
    GameManager::UI->ShowUIFormWithGlobalMask<MergeRouteMenu>(
        Always(tellCount), {}, PropRouteArguments{targets.all[index].propId, true});
}

Transform* MergeTaskUnit::GetClaimButtonTrans() const {
    return &claimButton->GetTransform();
}

Transform* MergeTaskUnit::GetFirstTargetTrans() const {
    // Throws for a card without slots, so the layout must have at least one.
    return &taskTargets.at(0)->GetTransform();
}

std::optional<Vector2> MergeTaskUnit::TryGetRecipeItemImageWorldPos(int propId) const {
    // Bounded by both lists: a recipe of 4 items on 3 slots has no picture for the last one, and
    // before the first count there is none to find. If two targets ask for the same prop, the
    // first is given.
    for (std::size_t i = 0; i < std::min(taskTargets.size(), targets.all.size()); ++i)
        if (targets.all[i].propId == propId)
            return taskTargets[i]->tasksImage->GetTransform().GetPosition();
    return std::nullopt;
}
