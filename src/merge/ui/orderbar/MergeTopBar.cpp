/*
 * Runs the order bar from opening to closing. OnInit builds the scroll and showcase helpers,
 * subscribes to events, and lets plug-ins and orders fill the row; OnUpdate then does the work
 * that events and units have deferred. Units are added and removed through SpawnGameBarUnit and
 * UnspawnGameBarUnit, which keep the list that the lookups read. Close undoes an opening, and runs
 * on release or before a repeated OnInit.
 */
#include "merge/ui/orderbar/MergeTopBar.h"

#include <algorithm>

#include "engine/base/Lists.h"
#include "engine/motion/Particles.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/LayoutGroups.h"
#include "engine/ui/ScrollView.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "merge/board/BoardEvents.h"
#include "merge/fronts/FeverMode.h"
#include "merge/orders/cards/MergeTaskUnitRewardFlyer.h"
#include "merge/orders/units/AdditionalPropUnit.h"
#include "merge/props/PropsManager.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/orderbar/NewDayShowcase.h"
#include "merge/ui/orderbar/rewards/MergeTaskRewardStage.h"
#include "merge/ui/orderbar/rewards/OrderRewardPresentation.h"
#include "merge/ui/orderbar/scrolling/MergeTopBarScrollController.h"
#include "merge/ui/orderbar/scrolling/TaskFocusOperation.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/OrderBehaviours.h"
#include "rewards/RewardManager.h"
#include "ui/GameUIComponent.h"

FIELDS_OF_AFTER(MergeTopBar, UIForm, scrollRect, content | Named("row"), barUnitPool,
                rewardFlyerRoot, rewardFlyerForEXP, rewardFlyerForCoin, rewardFlyerForEnergy,
                topUIRoot, itemFlyReceiverGO, itemFlyReceiverLeftMostRef, rewardStageTemplate,
                firstLegRewardEffectTemplate, activityRewardHitEffectTemplate)

namespace {
// A feature has begun, ended or changed its looks: plug-ins hear of it in OnStatusChange, and the row
// is laid out anew. An event needs a line only if its plug-in overrides that: a TokenBarUnitBehaviour
// listens for its event itself.
constexpr CommonEventType StatusEvents[] = {
    CommonEventType::OnTaskPassOpen,
    CommonEventType::ChangeSkin,
    CommonEventType::PlayerAnimLevelChangeEvent,
    CommonEventType::OpenShellActivityEnd,
    CommonEventType::DailyChallengeFinalReward,
    CommonEventType::JungleActivityStatusChange,
    CommonEventType::MergeMastersStartOnMainBoard,
    CommonEventType::MurmelTaskFinished,
    CommonEventType::CatRescueActivityStatusChange,
    CommonEventType::StreakContestStatusChange,
    CommonEventType::PenguinContestStatusChange,
};

template <class Call>
void AskPlugIns(Call call) {
    auto& registry = CustomContentBehaviourCollection::Instance();
    // Safely is entered anew for each plug-in rather than once round the loop.
    for (auto* plugIn : registry.GetBehaviours<MergeBarUnitBehaviour>())
        Safely("order bar plug-in", [&] { call(*plugIn); });
}
}  // namespace

MergeTopBar::MergeTopBar() = default;
MergeTopBar::~MergeTopBar() = default;

// Also answers none while the bar is still being filled or is already closing, because isInit is
// set late in OnInit and cleared first in Close.
MergeTopBar* MergeTopBar::Find() {
    const UIForm* board = GameManager::UI->GetUIForm<MergeMainBoard>();
    auto* bar = board ? board->GetObject().FindBeneath<MergeTopBar>(true) : nullptr;
    return bar && bar->isInit ? bar : nullptr;
}

void MergeTopBar::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    // A second opening without a release in between would otherwise double the units and the
    // subscriptions.
    if (isInit) Close();
    lastPresentedSingleWaveIndex = GameManager::PlayerData->GetOrderSingleWaveRewardIndex();
    // The question reads showcase, which is made only in the next step, so on a first opening it
    // must not be asked before then. The first explicit refresh of the interaction state therefore
    // comes near the end of OnInit.
    scroll = std::make_unique<MergeTopBarScrollController>(*scrollRect, [this] {
        return !delayRefreshLayout && !showcase->IsPlaying() &&
               !TutorialFront::Get().HasCurrentStep();
    });
    showcase = std::make_unique<NewDayShowcase>(*this, *scroll,
                                                On(this, &MergeTopBar::OnShowcaseFinished));
    Subscribe();
    RewardManager::Instance().RegisterItemFlyReceiver(*this);

    AskPlugIns([this](MergeBarUnitBehaviour& plugIn) { plugIn.TryInitMergeBarUnit(*this); });
    DelayCheckAdditionalPropUnitGuide();
    // Orders must be accepted before SpawnMergeTasks, which gives cards only to orders that are
    // current.
    AcceptMergeTasks();
    isInit = true;
    SpawnMergeTasks(true, false);
    CheckMergeTaskPreviewUnitsSpawnOrUnspawn();
    ApplyFeverPadding();
    scroll->RefreshInteractionState();
    UIForm::OnInit(group, ready, userData);
}

// Each handler is tied to opening, so retiring that one object in Close ends them together.
void MergeTopBar::Subscribe() {
    EventComponent& events = *GameManager::Event;
    events.Subscribe<AdditionalPropAddEventArgs>(On(
        opening, [this](const AdditionalPropAddEventArgs& event) { OnAdditionalPropAdd(event); }));
    events.Subscribe<CommonEventArgs>(
        On(opening, [this](const CommonEventArgs& event) { OnCommonEvent(event.Type); }));
    events.Subscribe<CoinNumChangeEventArgs>(On(opening, [this] { DeferRefreshLayout(); }));
    events.Subscribe<CardPackNumChangeEventArgs>(On(opening, [this] { RefreshRewardArea(); }));
    events.Subscribe<FeverModeEventArgs>(On(opening, [this] { ApplyFeverPadding(); }));
}

void MergeTopBar::OnReveal() {
    UIForm::OnReveal();
    if (isInit) RefreshRewardArea();
}

// Coming back from a menu is handled before the deferred layout, so the refresh it asks for can
// run in the same frame. The loop walks a copy of the list, as an update may remove units; a Ref
// whose unit has gone is empty and is skipped.
void MergeTopBar::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    UIForm::OnUpdate(elapseSeconds, realElapseSeconds);
    if (!isInit) return;
    RefreshWhenBack();
    DoDeferredLayout();
    for (const auto& unit : GetUnits())
        if (unit) unit->Update(elapseSeconds, realElapseSeconds);
    FlushPendingTaskFocusActions();
    CountRest(elapseSeconds);
}

bool MergeTopBar::CheckInitComplete() {
    const auto isLoaded = [](const auto& unit) {
        return unit->GetInstance() && unit->GetInstance()->LoadFinished();
    };
    // isInit is tested first because showcase does not exist before the first OnInit. A row
    // without units counts as loaded.
    return isInit && std::ranges::all_of(units, isLoaded) && !HasDeferredWork() &&
           !orderMoveAnimation.IsPlaying() && !showcase->IsPlaying();
}

void MergeTopBar::OnRelease() {
    if (isInit) Close();
    UIForm::OnRelease();
}

// The order matters: isInit falls first, so that removing units no longer adjusts the row's width
// and Find answers none, and opening retires before anything else can raise an event for this bar.
void MergeTopBar::Close() {
    isInit = false;
    opening.Retire();
    EndFocus();
    std::exchange(cancelTaskPassGuideFocus, {})();
    pendingTaskFocusActions.Clear();
    EndScrolls();
    showcase->Cancel();
    orderMoveAnimation.Cancel();
    CancelRewardPresentation();
    spawnBatch.reset();
    // The mask is hidden only if a claim was really cancelled.
    if (CancelTaskClaim())
        GameManager::UI->HideGlobalMaskPanel(GlobalMaskReason::TaskUnitClaimReward);
    RewardManager::Instance().UnregisterItemFlyReceiver(*this);

    while (!units.empty()) UnspawnGameBarUnit(units.front().get());
    // The pool goes after the last unit has left the list. The loop takes the front unit until
    // none remains, so units that vanish along with another do no harm.
    GameManager::ObjectPool->DestroyObjectPool(MergeBarUnitLogic::PoolName);
    content->SetEnabled(true);
    // Cleared after the units are gone, since each removal has just asked for a rebuild.
    deferredRefreshLayout = deferredRebuildLayout = delayRefreshLayout = false;
    isCentringClaim = taskFocusRefreshPending = scrollsToFirstTaskNext = false;
    isSilverDishShown = skipsNextAutoScroll = false;
    lastLaidOutTasks.clear();
    plugInsWidth = 0;
    rewardAreaGuideTask = 0;
}

MergeBarUnitLogic* MergeTopBar::SpawnGameBarUnit(NewBarUnit wish) {
    orderMoveAnimation.Cancel();
    // Wraps the caller's action: the order's id first leaves the manager's list of skipped checks,
    // then the caller hears of the end. The id is copied because wish is moved away below.
    wish.onAnimFinished = Always([id = wish.id, finished = std::move(wish.onAnimFinished)] {
        if (PropsManager::Instance)
            PropsManager::Instance->RemoveTaskIDSkipCheckForPropIDMatching(id);
        finished();
    });
    SceneObject& container = SceneObject::Create("Container", &content->GetObject());
    container.GetTransform().SetAnchors({0, 1});
    container.GetTransform().SetSize({});
    units.push_back(std::make_shared<MergeBarUnitLogic>(*this, container, std::move(wish)));
    // The unit is in the list before Spawn, so lookups find it meanwhile. Spawn may also remove it
    // again; the Ref is then empty and the caller gets null, where a plain pointer would dangle.
    const Ref<MergeBarUnitLogic> unit = units.back().get();
    unit->Spawn();
    return unit.Get();
}

// A unit that is not in the list, null included, is ignored, so removing one twice is harmless.
void MergeTopBar::UnspawnGameBarUnit(MergeBarUnitLogic* unit) {
    const auto found = std::ranges::find(units, unit, [](auto& each) { return each.get(); });
    if (found == units.end()) return;
    orderMoveAnimation.Cancel();
    // The reward area is no plug-in's: the bar brings the orders into sight when it leaves.
    const MergeBarUnitLogic* card = isInit ? FindFirstTaskUnit() : nullptr;
    // Only units to the left of the first card have a share in plugInsWidth. While closing, card
    // is null and this is skipped.
    if (card && unit->GetName() != BarUnits::RewardArea &&
        unit->GetContainer()->SiblingIndex() < card->GetContainer()->SiblingIndex()) {
        // A unit takes its own width and one gap: with a width of 120 and a spacing of 10, a
        // plugInsWidth of 300 becomes 170.
        const float width = unit->GetContainerRectTrans().GetWidth() + content->spacing;
        // A served card's place has closed already.
        SetPlugInsWidth(plugInsWidth - width, unit->IsShown());
    }
    // Taken out of the list before Unspawn, so that lookups and repeated calls no longer meet it,
    // while this pointer keeps it alive to the end of the method.
    const auto leaving = std::move(*found);
    units.erase(found);
    leaving->Unspawn();
    DeferRebuildLayout();
}

void MergeTopBar::UnspawnAll(std::string_view unitName) {
    // Works on a copy, since each removal changes the list. If one removal takes another unit
    // along, its Ref yields null, which is ignored.
    for (const auto& unit : GetGameBarUnits(unitName)) UnspawnGameBarUnit(unit.Get());
}

MergeTopBar::Units MergeTopBar::GetUnits() const {
    Units all;
    for (const auto& unit : units) all.push_back(unit.get());
    return all;
}

MergeTopBar::Units MergeTopBar::GetGameBarUnits(std::string_view unitName) const {
    Units named = GetUnits();
    std::erase_if(named, [&](const auto& unit) { return unit->GetName() != unitName; });
    return named;
}

MergeBarUnitLogic* MergeTopBar::GetGameBarUnit(std::string_view unitName) const {
    // New units are appended, so the first match is the oldest.
    const auto found = std::ranges::find(units, unitName, &MergeBarUnitLogic::GetName);
    return found == units.end() ? nullptr : found->get();
}

MergeBarUnitLogic* MergeTopBar::GetShownUnit(std::string_view unitName) const {
    MergeBarUnitLogic* unit = GetGameBarUnit(unitName);
    return unit && unit->IsShown() ? unit : nullptr;
}

IOrderBarUnit* MergeTopBar::SpawnContentUnit(const std::string& unitName) {
    return SpawnGameBarUnit({.name = unitName, .skipAnim = true});
}

IOrderBarUnit* MergeTopBar::GetContentUnit(const std::string& unitName) const {
    return GetGameBarUnit(unitName);
}

void MergeTopBar::LayOutPlugIns() {
    // Remembers who was out of sight before the plug-ins are asked; whoever is shown afterwards
    // has just joined.
    Units joining = GetUnits();
    std::erase_if(joining, [](const auto& unit) { return unit->IsShown(); });
    // The row measures itself once all stand in their places.
    float firstTaskUnitOffset = 0, totalUnitLength = 0;
    // The plug-ins share the same two running totals, so each starts where the one before it
    // stopped. At the end the offset is the width that stands in front of the orders.
    AskPlugIns([&](MergeBarUnitBehaviour& plugIn) {
        plugIn.OnRefreshLayout(*this, content->spacing, firstTaskUnitOffset, totalUnitLength);
    });
    // Must be read before SetPlugInsWidth, which may move the row; a changed position afterwards
    // means that the newcomers need not grow.
    const float x = scroll->GetContentX();
    SetPlugInsWidth(firstTaskUnitOffset, true);
    // The others give way softly, unless the row moves anyway or has just opened.
    if (lastLaidOutTasks.empty() || showcase->IsUnderWay() || scroll->GetContentX() != x) return;
    for (const auto& unit : joining)
        if (unit && unit->IsShown()) unit->GrowAfterLayout();
}

// What the units show may have changed while a menu covered them: a reward was claimed, a draw used.
void MergeTopBar::RefreshWhenBack() {
    const GameUIComponent& ui = *GameManager::UI;
    if (!ui.IsInMainBoard() || ui.IsHasFormInGroup("CenterAboveUI") ||
        ui.IsHasFormInGroup("PopupUI")) {
        mayBeOutdated = true;
    } else if (std::exchange(mayBeOutdated, false)) {
        // The flag is set in each covered frame but used up in the first free one, so a menu open
        // for 90 frames causes one refresh.
        for (const auto& unit : GetUnits())
            if (unit) unit->OnRefresh();
        DeferRefreshLayout();
    }
}

void MergeTopBar::OnCommonEvent(CommonEventType type) {
    // A type may be both in this list and in the switch: MurmelTaskFinished first reaches the
    // plug-ins and then fires a change of the orders.
    if (Contains(StatusEvents, type)) {
        AskPlugIns([&](MergeBarUnitBehaviour& plugIn) { plugIn.OnStatusChange(type, *this); });
        DeferRefreshLayout();
    }
    switch (type) {
        case CommonEventType::EnterGuide:
            scrollRect->horizontal = false;
            break;
        case CommonEventType::LeaveGuide:
            // Dragging is not simply switched on again, because a held-back layout or a running
            // showcase may still forbid it.
            scroll->RefreshInteractionState();
            break;
        case CommonEventType::MergeMastersStatusChange:
        case CommonEventType::ForceRefreshMergeTask:
            RespawnMergeTasks();
            break;
        case CommonEventType::MurmelTaskFinished:
            GameManager::Event->Fire(MergeTaskChangeEventArgs{});
            break;
        case CommonEventType::RaceActivityPointRankOrRoundStateChange:
            // Only this unit is refreshed, without a new layout, and nothing happens if it is not
            // in the row.
            if (auto* race = GetGameBarUnit(BarUnits::Race)) race->OnRefresh();
            break;
        case CommonEventType::MergeGuide_50_2ForceAddtionalPropUnitSetImage:
            if (auto* area = GetAdditionalPropUnit())
                area->ForceShowItem(AdditionalPropUnit::RestorationPotionID);
            break;
        default:
            break;
    }
}
