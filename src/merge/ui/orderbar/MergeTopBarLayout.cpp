/*
 * Orders, positions and scrolls the units of the bar. RefreshLayout sorts the cards, places the
 * side units and may start a scroll, the showcase or a reorder animation; RebuildLayout then has
 * the layout group compute positions, reveals the units and runs the scroll actions that waited
 * for them. Both defer themselves while the row moves, and DoDeferredLayout catches up later. The
 * order of the row is the sibling order of the containers, so a sort changes indices at once while
 * positions stay stale until the next rebuild.
 */
#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "engine/ui/LayoutGroups.h"
#include "engine/ui/ScrollView.h"
#include "framework/core/Log.h"
#include "framework/steps/TaskComponent.h"
#include "merge/fronts/FeverMode.h"
#include "merge/fronts/MergeMastersFront.h"
#include "merge/fronts/StackedPackFront.h"
#include "merge/fronts/TimeLimitedOrders.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/units/IOrderCard.h"
#include "merge/orders/units/MergeBarUnit.h"
#include "merge/props/PropsManager.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "merge/ui/orderbar/MergeTopBarTaskOrderPolicy.h"
#include "merge/ui/orderbar/NewDayShowcase.h"
#include "merge/ui/orderbar/scrolling/MergeTopBarScrollController.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/DecorationRecords.h"
#include "player/fronts/TutorialFront.h"
#include "tables/GameConfig.h"

namespace {
using Place = MergeTopBarOrderMoveAnimation::Place;
using Entry = MergeTopBarTaskOrderEntry;

Entry Describe(const MergeBarUnitLogic& card, bool isBeingClaimed) {
    const int id = card.GetId();
    const MergeTaskComponent& orders = *GameManager::MergeTask;
    const MergeMastersFront& masters = MergeMastersFront::Get();
    // A feature releases its order as soon as that is claimed, but the card keeps its place until it
    // has left the row.
    const auto* shown = isBeingClaimed ? card.As<IOrderCard>() : nullptr;
    // An order that is already finished still counts as one that can finish, for as long as its
    // card stands in the row.
    return {.taskId = id,
            .isTimeLimited =
                TimeLimitedOrders::Get().IsActiveTask(id) || (shown && shown->IsTimeLimitedShown()),
            .isStackedPack = StackedPackFront::Get().IsStackedPackOrder(id) ||
                             (shown && shown->IsStackedPackShown()),
            .canFinish = orders.CheckMergeTaskCanFinish(id) ||
                         orders.GetFinishedMergeTaskIds().contains(id) ||
                         masters.IsMergeMastersOrderCompleted(id),
            .sortValue = card.GetSortValue()};
}

// Going to the end first takes the unit out of the count. In the row unit, a, before, c the move
// makes before slide from 2 to 1, so the unit lands at 2, right behind it. With the old index it
// would go to 3, behind c.
void PutBehind(const MergeBarUnitLogic& unit, const MergeBarUnitLogic& before) {
    unit.GetContainer()->SetLastSibling();
    unit.GetContainer()->SetSiblingIndex(before.GetContainer()->SiblingIndex() + 1);
}
void PutInFrontOf(const MergeBarUnitLogic& unit, const MergeBarUnitLogic& behind) {
    unit.GetContainer()->SetLastSibling();
    unit.GetContainer()->SetSiblingIndex(behind.GetContainer()->SiblingIndex());
}

// For a new player who can pay for a decoration, the unit that leads there (at the left end) stays in
// view.
bool MayLeaveTheLeftEnd() {
    return GameManager::PlayerData->GetAnimLevel() >=
               GameConfig::NeedNotToScrollToFirstTaskUnit_IfCoinEnoughToDecorate_AnimLevel ||
           DecorationRecords::Get().GetCanDecorateObjectNumSequencely() < 1;
}
}  // namespace

// A held layout stops the refreshes and rebuilds that DoDeferredLayout gates with mayWork.
// RefreshLayout and RebuildLayout do not test the flag themselves, which is how CompleteSpawnBatch
// can lay out a row that is still held.
void MergeTopBar::SetDelayRefreshLayout(bool on) {
    if (!isInit) return;
    delayRefreshLayout = on;
    if (on) orderMoveAnimation.Cancel();
    scroll->RefreshInteractionState();
}

// While this is true, RefreshLayout and RebuildLayout only defer themselves, so that they do not
// write positions or indices under a running animation.
bool MergeTopBar::IsRowMoving() const {
    return orderMoveAnimation.IsPlaying() || isCentringClaim || showcase->IsPlaying() ||
           std::ranges::any_of(units, &MergeBarUnitLogic::IsJoining);
}

// Only when the board is shown does the row get the width that this screen has room for.
bool MergeTopBar::IsLayoutReady() const {
    return IsAvailable() && !delayRefreshLayout && !HasDeferredWork() && !IsRowMoving();
}

bool MergeTopBar::IsAtRest() const {
    return IsLayoutReady() && !spawnBatch && !showcase->IsUnderWay() && !scroll->IsScrolling();
}

bool MergeTopBar::HaveAllUnitsLoaded() const {
    return std::ranges::all_of(units, &MergeBarUnitLogic::GetInstance);
}

// Works off what was put aside: the sort first, then the refresh, then the rebuild, because a
// refresh asks for a rebuild itself. The sort does not wait for a held layout. mayWork is asked
// anew before each step, since a refresh can start an animation that the rebuild then has to wait
// for.
void MergeTopBar::DoDeferredLayout() {
    if (sortsCardsOnceLoaded && HaveAllUnitsLoaded()) {
        sortsCardsOnceLoaded = false;
        SortCards();
    }
    const auto mayWork = [this] { return !delayRefreshLayout && !IsRowMoving(); };
    const auto rebuild = [this] {
        deferredRebuildLayout = false;
        RebuildLayout();
    };
    // The reorder animation needs the cards' current positions, so a rebuild that is due comes first
    // when the player watches.
    const bool isWatched = !pendingTaskFocusActions.Empty() ||
                           TimeLimitedOrders::Get().IsTimeLimitedStartPanelWaiting();
    if (isWatched && deferredRebuildLayout && deferredRefreshLayout && mayWork()) rebuild();
    // A requested showcase waits with the layout held, so mayWork is not asked here. Until all
    // views have loaded, RefreshLayout returns early and the next call tries again.
    if (showcase->isRequested && !spawnBatch && !showcase->IsPlaying()) RefreshLayout();
    // The flag is cleared before the call, because RefreshLayout may have to defer itself once
    // more.
    if (mayWork() && std::exchange(deferredRefreshLayout, false)) RefreshLayout();
    if (mayWork() && deferredRebuildLayout && !deferredRefreshLayout) rebuild();
}

void MergeTopBar::RebuildLayout() {
    if (!isInit || IsRowMoving()) return DeferRebuildLayout();
    // The order matters: positions are computed first, units are revealed at them, and the waiting
    // scroll actions measure them last.
    content->Rebuild();
    RevealUnitsAfterLayout();
    FlushPendingScrollActions();
}

void MergeTopBar::RevealUnitsAfterLayout() {
    if (!content->IsEnabled()) return;
    for (const auto& unit : units) unit->RevealAfterLayout();
}

void MergeTopBar::RefreshLayout() {
    if (!isInit || IsRowMoving() || !HaveAllUnitsLoaded()) return DeferRefreshLayout();
    // Recorded before SortCards rewrites the sibling indices; the animation needs the old place of
    // each card to compare with the new one.
    std::vector<MergeTopBarOrderMoveAnimation::Cell> moves;
    if (MayAnimateReorder())
        for (const auto& card : GetGameBarUnits(BarUnits::Order))
            moves.push_back(
                {&card->GetContainerRectTrans(), Place::Of(card->GetContainerRectTrans())});
    const Units before = GetCardsFromLeft();
    const int couldFinish = canFinishTaskNum;
    const int firstToFinish = SortCards();
    const Units sorted = GetCardsFromLeft();
    LayOutPlugIns();
    PlaceSideUnits();
    DeferRebuildLayout();

    // One refresh follows one branch: the scroll to the first order after a new batch wins over a
    // pending showcase, and both win over the automatic scrolls and the reorder animation. The
    // flag is used up even when a tutorial step prevents the scroll.
    if (std::exchange(scrollsToFirstTaskNext, false)) {
        if (!TutorialFront::Get().HasCurrentStep() && MayLeaveTheLeftEnd())
            ScrollToFirstTaskUnitWhere();
    } else if (showcase->isPending) {
        BeginNewDayShowcase();
    } else {
        // The exchange stands first so that the skip is used up even while the silver dish is
        // shown.
        if (!std::exchange(skipsNextAutoScroll, false) && !isSilverDishShown) {
            // When the number of orders that can finish grows, say from 1 to 2, the row goes to
            // the first of them in the new order, which need not be the one that has just become
            // ready. The id is valid here, since the new count is at least 1.
            if (canFinishTaskNum > couldFinish) {
                RevealOrder(firstToFinish);
            } else if (lastLaidOutTasks.empty() && !rewardAreaGuideTask) {
                BringOrdersIntoSight();
            }
            RevealFinishedStoryOrder();
        }
        if (sorted != before) TryPlayTaskOrderMoveAnimation(std::move(moves));
    }
    lastLaidOutTasks = sorted;
}

// Only the same cards in another order can be animated; a card that came or went since the last
// refresh breaks the permutation. With a rebuild still due, the current positions would be no
// valid starting points.
bool MergeTopBar::MayAnimateReorder() const {
    return !deferredRebuildLayout && !delayRefreshLayout && !claims.GetActiveTransaction() &&
           std::ranges::is_permutation(GetGameBarUnits(BarUnits::Order), lastLaidOutTasks);
}

// Returns the id of the first order that can finish, or 0 when there is none, and updates
// canFinishTaskNum on the way.
int MergeTopBar::SortCards() {
    const TaskClaim claim = claims.GetActiveTransaction();
    std::vector<Entry> entries;
    for (const auto& card : GetGameBarUnits(BarUnits::Order))
        entries.push_back(Describe(*card, claim && claim->taskId == card->GetId()));
    entries = MergeTopBarTaskOrderPolicy::Sort(std::move(entries));
    canFinishTaskNum = static_cast<int>(std::ranges::count_if(entries, &Entry::canFinish));
    if (entries.empty()) return 0;

    // Cards fill consecutive indices from the leftmost one's: three cards starting at 2 get 2, 3
    // and 4. No card stands left of that, so filling upward does not shift the ones already
    // placed.
    int place = GetCardsFromLeft().front()->GetContainer()->SiblingIndex();
    std::vector<int> ids;
    for (const Entry& entry : entries) {
        FindTaskUnit(entry.taskId)->GetContainer()->SetSiblingIndex(place++);
        ids.push_back(entry.taskId);
    }
    if (PropsManager::Instance) PropsManager::Instance->RecordTaskSequence(ids);
    const auto first = std::ranges::find_if(entries, &Entry::canFinish);
    return first == entries.end() ? 0 : first->taskId;
}

void MergeTopBar::PlaceSideUnits() {
    const MergeBarUnitLogic* area = GetShownUnit(BarUnits::RewardArea);
    const MergeBarUnitLogic* decoration = GetShownUnit(BarUnits::NewDecoration);
    // The later call wins the left end, so with both present the row begins with the decoration,
    // then the reward area, and the seven-day unit goes right behind the area. With neither, the
    // seven-day unit stays where it is.
    for (const MergeBarUnitLogic* unit : {area, decoration})
        if (unit) unit->GetContainer()->SetFirstSibling();
    if (const auto* sevenDays = GetShownUnit(BarUnits::SevenDayChallenge);
        sevenDays && (area || decoration))
        PutBehind(*sevenDays, area ? *area : *decoration);
    const MergeBarUnitLogic* wave = GetShownUnit(BarUnits::SingleWave);
    if (const auto* story = GetShownUnit(BarUnits::StoryOrder); story && wave)
        PutInFrontOf(*story, *wave);
    for (const auto& preview : GetGameBarUnits(BarUnits::Preview))
        preview->GetContainer()->SetLastSibling();
}

// The unit of an event comes and goes in front of the orders. A row that was scrolled moves with it,
// so that they stay where the player sees them.
void MergeTopBar::SetPlugInsWidth(float width, bool movesRow) {
    // The gap is positive when the units shrink. From 200 to 120 it is 80; a row scrolled by 50
    // then shifts by only 50, so that it stops at the left end. From 120 to 200 it is -80 and the
    // row shifts the other way by the full amount.
    const float gap = std::exchange(plugInsWidth, width) - width;
    const float scrolled = -scroll->GetContentX();
    if (movesRow && scrolled > 0 && scrollRect->horizontal && (gap > 0 || MayLeaveTheLeftEnd()))
        scrollRect->ShiftContent({std::min(gap, scrolled), 0});
}

void MergeTopBar::BringOrdersIntoSight() {
    // When the board has just opened, the row jumps there at once.
    const ScrollPace pace = lastLaidOutTasks.empty() ? ScrollPace{0} : ScrollPace::Firm();
    RunAfterLayoutReady(On(opening, [=, this] {
        const Units orders = GetCardsFromLeft();
        if (orders.empty() || TutorialFront::Get().HasCurrentStep() || !MayLeaveTheLeftEnd())
            return;
        // However much stands beside them, the first guest and most of the second are seen.
        const Transform& first = orders.front()->GetContainerRectTrans();
        float end = RowSpan::Of(first).Right();
        if (orders.size() > 1) end = RowSpan::Of(orders[1]->GetContainerRectTrans()).Middle();
        // If the second card spans 320 to 580, its middle is 450: a viewport of 400 scrolls the
        // first card to the left, one of 500 leaves the row alone.
        if (end > scroll->GetViewportWidth())
            scroll->ScrollToRect(&first, MergeTopBarScrollAlignment::Left, content->spacing, pace);
    }));
}

void MergeTopBar::RevealOrder(int taskId) {
    if (TutorialFront::Get().HasCurrentStep())
        return Log::Warning("SkipMoveX cause CurMergeGuide = {0}",
                            EnumName(TutorialFront::Get().CurrentStep()));
    // The card is looked up by id only when the action runs, because it may have left the row
    // while the layout was pending.
    RunAfterLayoutReady(On(opening, [=, this] {
        const MergeBarUnitLogic* card = FindTaskUnit(taskId);
        if (!card) return;
        const float x = MergeTopBarScrollMath::RevealX(
            RowSpan::Of(card->GetContainerRectTrans()), content->spacing,
            content->GetTransform().GetWidth(), content->paddingRight, scroll->GetViewportWidth());
        scroll->ScrollToContentX(x, {});
    }));
}

// Needs a loaded view, which RefreshLayout has checked before it calls this. The scroll waits half
// a second and then for the layout; both steps are bound to the story unit and lapse with it, and
// IsShown is asked again at the end.
void MergeTopBar::RevealFinishedStoryOrder() {
    const MergeBarUnitLogic* story = GetShownUnit(BarUnits::StoryOrder);
    if (!story || !story->GetInstance()->CanBeClaimed()) return;
    const Action<> reveal = On(story, [=, this] {
        if (story->IsShown())
            scroll->ScrollToRect(&story->GetContainerRectTrans(), MergeTopBarScrollAlignment::Left,
                                 0, {});
    });
    GameManager::Task->AddDelayTriggerTask(0.5f,
                                           On(story, [=, this] { RunAfterLayoutReady(reveal); }));
}

void MergeTopBar::TryPlayTaskOrderMoveAnimation(
    std::vector<MergeTopBarOrderMoveAnimation::Cell> moves) {
    if (moves.empty()) return;
    // The sort has changed only indices, so the new positions must be computed now, before they
    // are read as the cards' destinations.
    content->Rebuild();
    bool isInSight = false;
    for (auto& move : moves) {
        move.after = Place::Of(*move.rect);
        // The span tested covers the whole path. A card 100 wide going from 500 to 200 has a way
        // of 300 and covers 200 to 600; going from 200 to 500 the way is -300 and the span is the
        // same.
        const float way = move.before.position.x - move.after.position.x;
        const RowSpan now = RowSpan::Of(*move.rect);
        isInSight |=
            scroll->ShowsPart({now.left + std::min(way, 0.0f), now.width + std::fabs(way)});
    }
    if (!isInSight && !pendingTaskFocusActions.Empty())
        return;  // nobody waits for what is not seen
    orderMoveAnimation.TryPlay(*content, std::move(moves),
                               On(this, &MergeTopBar::DeferRebuildLayout));
}

void MergeTopBar::KeepClearOf(const Transform& cover) {
    const Transform& row = scrollRect->GetTransform();
    const Vector2 corner = row.ToLocal(cover.ToWorld({cover.GetRect().x, cover.GetRect().y}));
    const bool standsOverRow = cover.GetHeight() > 0 && corner.y < row.GetRect().Top();
    // The right padding already leaves some room, so only the excess narrows the viewport. With
    // the row ending at 500, the cover starting at 380 and a spacing of 20, 140 is covered: a
    // padding of 130 gives an inset of 10, one of 60 an inset of 80.
    const float covered = row.GetRect().Right() - corner.x + content->spacing;
    const float inset = standsOverRow ? std::max(0.0f, covered - content->paddingRight) : 0;

    Transform& viewport = *scrollRect->viewport;
    // The right offset equals -inset once applied, so the sum is the change still to make;
    // differences of up to 1 are ignored.
    if (std::fabs(viewport.GetOffsetMax().x + inset) > 1) viewport.SetOffsets({}, {-inset, 0});

    for (const auto& unit : units)
        if (auto* card = unit->As<IOrderCard>()) card->MakeWayFor(cover);
}

// In fever mode there is more to see at the row's right end.
void MergeTopBar::ApplyFeverPadding() {
    // KeepClearOf subtracts this padding, so a new value affects the viewport's inset only when
    // that runs again.
    content->paddingRight = FeverMode::Get().RecentFeverMode() == FeverModeEnum::None ? 60 : 130;
    content->MarkForRebuild();
}
