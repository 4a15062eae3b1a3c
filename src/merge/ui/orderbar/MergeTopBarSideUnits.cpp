/*
 * Keeps the reward area of the order bar up to date and points tutorial guides at the units beside
 * the orders. When a prop arrives, the area is refreshed or spawned, and a delayed check begins
 * that repeats until the bar is still, uncovered and past any level-up. CountRest keeps
 * restSeconds, which lets IsLevelUpDue stop holding guides back once the bar has rested long
 * enough. The getters at the end give guides and flights their transforms, or null when the unit
 * is not there.
 */
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "framework/events/GameEvents.h"
#include "framework/steps/ProcessComponent.h"
#include "framework/steps/TaskComponent.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/units/AdditionalPropDetailArea.h"
#include "merge/orders/units/AdditionalPropUnit.h"
#include "merge/orders/units/IOrderCard.h"
#include "merge/orders/units/OrderSingleWaveRewardUnit.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "merge/ui/orderbar/NewDayShowcase.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/RewardManager.h"
#include "services/experiments/ABTestManager.h"
#include "tables/GameConfig.h"

namespace {
using enum MergeGuideType;
constexpr float GuideRetrySeconds = 0.1f, LongestRestBeforeLevelUp = 1;
// Both levels are inclusive where the delayed checks start: at level 4 a decoration is still
// checked, at 5 no longer.
constexpr int LastLevelOfDecorationGuides = 4, LastLevelOfRewardAreaGuides = 6;

int Level() {
    return GameManager::PlayerData->GetAnimLevel();
}

void OfferRewardAreaToGuide(Transform& anchor) {
    TutorialFront& guide = TutorialFront::Get();
    const bool isShortTutorial = ABTestManager::UseMergeTaskOverrider();
    // Marking comes first because the loop below goes through both of these steps in either
    // tutorial.
    if (isShortTutorial) {
        for (MergeGuideType skipped : {MergeGuide_2_1, MergeGuide_2_1_2})
            guide.MarkFinished(skipped);
        guide.CheckAndShow(MergeGuide_2_2);
    }
    // MergeGuide_5_3_1 is offered in the short tutorial alone, the other five in both.
    for (MergeGuideType step : {MergeGuide_2_1, MergeGuide_2_1_2, MergeGuide_5_3_1,
                                MergeGuide_8_0_5, MergeGuide_12_1, MergeGuide_37_1})
        if (step != MergeGuide_5_3_1 || isShortTutorial) guide.CheckAndShow(step, {.at = &anchor});
    if (Level() < GameConfig::WeakHintLevelCap) guide.TriggerPointAdditionalProp();
}

void OfferDecorationToGuide(Transform& unit) {
    TutorialFront& guide = TutorialFront::Get();
    for (MergeGuideType step :
         {MergeGuide_5_2, MergeGuide_6_1, MergeGuide_9_1, MergeGuide_9_3, MergeGuide_12_0_1})
        guide.CheckAndShow(step, {.at = &unit});
    // Strictly below, so at level 4 the steps above are still offered but this trigger is not.
    if (Level() < LastLevelOfDecorationGuides) guide.TriggerPointNewDecorationBtn();
}

// Null in gives null out, so callers need one test for a unit that is missing, of another kind or
// inactive.
template <class Unit>
Unit* ActiveView(const MergeBarUnitLogic* unit) {
    Unit* view = unit ? unit->As<Unit>() : nullptr;
    return view && view->IsActive() ? view : nullptr;
}
}  // namespace

// An existing area is only refreshed, even when nothing is left to show in it; a new one is
// spawned only when there is something. It goes to the far left, or to second place when the new
// decoration is shown.
void MergeTopBar::RefreshRewardArea() {
    if (const MergeBarUnitLogic* existing = GetGameBarUnit(BarUnits::RewardArea)) {
        if (auto* area = existing->As<AdditionalPropUnit>()) area->Refresh();
        return;
    }
    if (!AdditionalPropUnit::HasAnything()) return;
    // Behind the cover of a wave's reward nobody would see the spawn animation.
    const MergeBarUnitLogic* unit =
        SpawnGameBarUnit({.name = BarUnits::RewardArea, .skipAnim = showcase->IsUnderCover()});
    if (!unit) return;
    // At once, since the next refresh may be held back for long.
    unit->GetContainer()->SetSiblingIndex(GetShownUnit(BarUnits::NewDecoration) ? 1 : 0);
    DeferRefreshLayout();
}

void MergeTopBar::OnAdditionalPropAdd(const AdditionalPropAddEventArgs& event) {
    RefreshRewardArea();
    DelayCheckAdditionalPropUnitGuide();
    // What a served order pays lands while the order is still being claimed.
    if (event.FromOrder || claims.GetActiveTransaction() || isSilverDishShown ||
        showcase->isRequested || showcase->IsPlaying())
        return;
    // Only players still below this wave index have the row scrolled for them; later ones keep
    // their scroll position.
    if (GameManager::PlayerData->GetOrderSingleWaveRewardIndex() <
        GameConfig::NeedNotToScrollToLeftMostWhenReceiveAdditionalPropSingleWaveIndex)
        ScrollToLeftMost();
}

// Retries every 0.1 seconds until the guide can be offered. It stops by itself when the area is
// gone, because each retry passes the test for the unit again.
void MergeTopBar::DelayCheckAdditionalPropUnitGuide(bool levelCounts) {
    if (levelCounts && Level() > LastLevelOfRewardAreaGuides) return;
    if (!GetGameBarUnit(BarUnits::RewardArea)) return;
    const auto check = [this, levelCounts] {
        // Looked up afresh on each try, since the unit may have been replaced or removed during
        // the delay.
        const MergeBarUnitLogic* unit = GetGameBarUnit(BarUnits::RewardArea);
        Transform* anchor = GetAdditionalPropUnitOffsetTrans();
        const bool waits = IsCovered() || IsLevelUpDue();
        // The anchor is tested before the unit is used: a missing unit gives no anchor, so
        // InSpawnAnim is not reached on null. After a wait for a cover or a level-up the level
        // limit is dropped: a player who goes from 6 to 7 meanwhile still gets the guide.
        if (waits || !anchor || unit->InSpawnAnim() || !IsAtRest() || isSilverDishShown)
            return DelayCheckAdditionalPropUnitGuide(levelCounts && !waits);
        OfferRewardAreaToGuide(*anchor);
    };
    // Removing the earlier task keeps one check pending, however often props arrive.
    GameManager::Task->RemoveDelayTriggerTask(rewardAreaGuideTask);
    rewardAreaGuideTask =
        GameManager::Task->AddDelayTriggerTask(GuideRetrySeconds, On(opening, check));
}

bool MergeTopBar::IsQuiet() const {
    return IsAtRest() && !isSilverDishShown && !showcase->isRequested && !showcase->IsPlaying();
}

// Needs the time since its last call. Activity sets the count back to 0 instead of pausing it:
// after 0.7 seconds of rest, a short scroll makes the full second start again.
void MergeTopBar::CountRest(float elapseSeconds) {
    const bool goesOn = !IsQuiet() || IsCovered() || claims.GetActiveTransaction() ||
                        !pendingTaskFocusActions.Empty() || GameManager::Process->Count() > 0;
    restSeconds = goesOn ? 0 : restSeconds + elapseSeconds;
}

// True while the level shown lags behind the real one, but no longer than a second of rest, so
// that a level-up that does not appear cannot block guides for good. Shown 5 and real 6 gives true
// at 0.4 seconds of rest and false at 1.
bool MergeTopBar::IsLevelUpDue() const {
    // An order's experience counts from the end of its claim.
    if (claims.GetActiveTransaction()) return true;
    const PlayerDataComponent& player = *GameManager::PlayerData;
    return player.GetAnimLevel() < player.GetLevel() && restSeconds < LongestRestBeforeLevelUp;
}

bool MergeTopBar::IsCovered() const {
    return mayBeOutdated || RewardManager::Instance().IsPanelShown();
}

// The counterpart for a decoration unit. Here a wait of an active unit drops the level limit
// whatever the cause, a moving row included.
void MergeTopBar::DelayCheckGuide(SceneObject& target, bool levelCounts) {
    if (levelCounts && Level() > LastLevelOfDecorationGuides) return;
    // The target may be destroyed during the delay, so it is held by a reference that is tested
    // before use.
    const auto check = [this, unit = Ref<SceneObject>(&target)] {
        if (!unit) return;
        if (unit->IsActive() && (IsCovered() || IsLevelUpDue() || IsRowMoving()))
            return DelayCheckGuide(*unit, false);
        if (unit->IsActive()) return OfferDecorationToGuide(unit->GetTransform());
        // An inactive unit is tried again too, under the default level rule, until it becomes
        // active or is gone.
        Log::Warning("DelayCheckGuide delayed");
        DelayCheckGuide(*unit);
    };
    GameManager::Task->RemoveDelayTriggerTask(decorationGuideTask);
    decorationGuideTask =
        GameManager::Task->AddDelayTriggerTask(GuideRetrySeconds, On(opening, check));
}

// Returns the area even while it is inactive, unlike the two transform getters below.
AdditionalPropUnit* MergeTopBar::GetAdditionalPropUnit() const {
    const MergeBarUnitLogic* unit = GetGameBarUnit(BarUnits::RewardArea);
    return unit ? unit->As<AdditionalPropUnit>() : nullptr;
}

Transform* MergeTopBar::GetAdditionalPropUnitTrans() const {
    const auto* area = ActiveView<MergeBarUnit>(GetGameBarUnit(BarUnits::RewardArea));
    return area ? area->GetContainer() : nullptr;
}

Transform* MergeTopBar::GetAdditionalPropUnitOffsetTrans() const {
    const auto* area = ActiveView<AdditionalPropUnit>(GetGameBarUnit(BarUnits::RewardArea));
    return area ? area->offsetTransform.Get() : nullptr;
}

void MergeTopBar::ExternalHideAdditionalPropUnitIfPossible() {
    if (auto* area = ActiveView<AdditionalPropUnit>(GetGameBarUnit(BarUnits::RewardArea)))
        area->additionalPropDetailArea->Hide();
}

Transform* MergeTopBar::GetNewDecorationUnitTrans() const {
    const auto* unit = ActiveView<MergeBarUnit>(GetGameBarUnit(BarUnits::NewDecoration));
    return unit ? unit->GetContainer() : nullptr;
}

// Does not ask whether the unit is active.
Transform* MergeTopBar::GetSilverDishTrans() const {
    const MergeBarUnitLogic* unit = GetGameBarUnit(BarUnits::SingleWave);
    const auto* wave = unit ? unit->As<OrderSingleWaveRewardUnit>() : nullptr;
    return wave ? wave->silverDishTrans.Get() : nullptr;
}

Transform* MergeTopBar::GetTaskPassEntrancePropUnitTrans() const {
    const auto* unit = ActiveView<MergeBarUnit>(GetGameBarUnit(BarUnits::TaskPass));
    return unit ? unit->GetGuideTarget() : nullptr;
}

// Takes the leftmost card whose order can be served now, not simply the first card; null when none
// can.
Transform* MergeTopBar::GetFirstTaskUnitClaimBtnTrans() const {
    const MergeBarUnitLogic* unit = FindFirstTaskUnit([](const MergeBarUnitLogic& card) {
        return GameManager::MergeTask->CheckMergeTaskCanFinish(card.GetId());
    });
    const auto* card = unit ? unit->As<IOrderCard>() : nullptr;
    return card ? card->GetClaimButtonTrans() : nullptr;
}

Transform* MergeTopBar::GetTaskUnitTaskTargetTrans(int targetTaskID) const {
    const MergeBarUnitLogic* unit = FindTaskUnit(targetTaskID);
    const auto* card = unit ? unit->As<IOrderCard>() : nullptr;
    return card ? card->GetFirstTargetTrans() : nullptr;
}
