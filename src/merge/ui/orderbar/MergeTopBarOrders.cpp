/*
 * Accepts orders, spawns and replaces their cards, passes claims on to the coordinator and drives
 * the showcase of a new day. SpawnMergeTasks looks for orders without a card and spawns them
 * either at once, with a deferred refresh, or as a batch that holds the layout until the cards
 * have appeared or the watchdog fires. CompleteSpawnBatch then releases the layout or hands over
 * to the showcase, whose finish or failure leads back to a deferred refresh.
 */
#include <algorithm>

#include "engine/base/Lists.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "framework/steps/TaskComponent.h"
#include "merge/fronts/MergeMastersFront.h"
#include "merge/fronts/WaitingCardPacks.h"
#include "merge/orders/DTMergeTaskData.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskDataManager.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "merge/ui/orderbar/NewDayShowcase.h"
#include "merge/ui/orderbar/scrolling/MergeTopBarScrollController.h"
#include "player/MergeGuideType.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/OrderBehaviours.h"
#include "services/experiments/ABTestManager.h"
#include "tables/GameConfig.h"

namespace {
constexpr float SpawnBatchWatchdogDuration = 5;

int Wave() {
    return GameManager::PlayerData->GetOrderSingleWaveRewardIndex();
}

// While a merge masters round runs, the round alone decides; the count of finished orders matters
// only outside it.
bool NoOrdersAreLeft() {
    const MergeMastersFront& masters = MergeMastersFront::Get();
    if (masters.MergeMastersRoundShouldEnd()) return true;
    return !masters.MergeMastersRound() &&
           std::cmp_greater_equal(GameManager::MergeTask->GetFinishedMergeTaskIds().size(),
                                  MergeTaskDataManager::Instance().Data().TaskCount());
}
}  // namespace

std::vector<int> MergeTopBar::AcceptMergeTasks() {
    const MergeGuideType gate = ABTestManager::UseMergeTaskOverrider()
                                    ? MergeGuideType::MergeGuide_3_1
                                    : MergeGuideType::MergeGuide_3_2;
    if (!TutorialFront::Get().IsFinished(gate)) return {};
    MergeTaskComponent& orders = *GameManager::MergeTask;
    const std::vector<int> offered = orders.GetAcceptableMergeTaskIds();
    if (offered.empty()) return {};
    // The merge masters offer all open orders of their round each time.
    const std::vector<int> before = orders.GetCurrentMergeTaskIds();
    orders.AcceptMergeTasks(offered);
    std::vector<int> accepted = orders.GetCurrentMergeTaskIds();
    // Only the orders that are new remain: with 4 current before and 4 and 5 after, the result is
    // 5, even if both were offered.
    std::erase_if(accepted, [&](int id) { return Contains(before, id); });
    WaitingCardPacks::Get().OnGetTasks(accepted);
    return accepted;
}

bool MergeTopBar::SpawnMergeTasks(bool skipAnim, bool waitsForCards) {
    if (!isInit) return false;
    // The cards were already prepared under the cover, so they only need uncovering; nothing is
    // spawned, yet the result is true.
    if (waitsForCards && showcase->IsUnderCover()) {
        DropPendingScrolls();
        SetDelayRefreshLayout(false);
        showcase->Uncover();
        return true;
    }
    // PrepareNewDayShowcaseUnderCover sets isRequested before it calls this, which keeps its own
    // showcase and silver dish flag from being reset here.
    if (waitsForCards && !showcase->isRequested) {
        isSilverDishShown = false;
        DropPendingScrolls();
        CancelNewDayShowcase();
    } else if (showcase->isPending || showcase->IsPlaying()) {
        CancelNewDayShowcase();
    }
    // A batch that is dropped never reaches CompleteSpawnBatch, so the hold it put on the layout
    // has to be lifted here.
    if (std::exchange(spawnBatch, nullptr)) SetDelayRefreshLayout(false);

    const bool isOver = NoOrdersAreLeft();
    if (isOver && !GetGameBarUnit(BarUnits::ComingSoon))
        SpawnGameBarUnit({.name = BarUnits::ComingSoon, .skipAnim = skipAnim});
    const std::vector<int> newIds = isOver ? std::vector<int>() : FindOrdersWithoutCard();
    if (waitsForCards) {
        SpawnBatch(newIds, skipAnim);
    } else {
        for (int id : newIds)
            SpawnGameBarUnit({.name = BarUnits::Order, .id = id, .data = id, .skipAnim = skipAnim});
        DeferRefreshLayout();
    }
    return !newIds.empty();
}

std::vector<int> MergeTopBar::FindOrdersWithoutCard() {
    auto& registry = CustomContentBehaviourCollection::Instance();
    // The plug-ins run before the ids are read, so that changes they make to the current orders
    // are taken into account.
    for (auto* plugIn : registry.GetActiveBehaviours<SpawnMergeTasksBehaviour>())
        Safely("OnSpawnMergeTasks", [&] { plugIn->OnSpawnMergeTasks(); });
    std::vector<int> ids = GameManager::MergeTask->GetCurrentMergeTaskIds();
    std::erase_if(ids, [this](int id) { return FindTaskUnit(id) != nullptr; });
    return ids;
}

void MergeTopBar::SpawnBatch(const std::vector<int>& ids, bool skipAnim) {
    const bool isNewDay = lastPresentedSingleWaveIndex < Wave();
    // RefreshLayout prefers this flag to a pending showcase, which would not begin if the flag
    // were still set.
    if (isNewDay) scrollsToFirstTaskNext = false;
    if (isNewDay && !ids.empty()) {
        showcase->Expect(ids);
        // The index moves on only when there are cards to show, so a new wave without cards still
        // counts as a new day next time.
        lastPresentedSingleWaveIndex = Wave();
    }
    SetDelayRefreshLayout(true);
    spawnBatch = std::make_unique<CompletionBarrier>(
        On(this, [this, hasCards = !ids.empty()] { CompleteSpawnBatch(hasCards); }));
    const Ref<CompletionBarrier> batch = spawnBatch.get();
    const auto giveUp = [this, number = ++spawnBatchCount] {
        Log::Error("MergeTopBar task spawn batch timed out. generation={0}", number);
        spawnBatch->ForceComplete();
    };
    // Bound to the batch, so the watchdog does nothing once the batch has completed or been
    // replaced.
    GameManager::Task->AddDelayTriggerTask(SpawnBatchWatchdogDuration, On(*batch, giveUp));

    for (int id : ids) {
        const auto appeared = [=, this, signal = batch->AddParticipant()] {
            // The reference is empty once the batch is gone. A card that appears after that has
            // nobody to signal, and since new-day cards start hidden, it is given its full scale
            // here.
            if (batch) return signal();
            // Too late for the showcase that would have shown it.
            if (auto* card = FindTaskUnit(id)) card->GetContainerRectTrans().SetScale(1);
        };
        SpawnGameBarUnit({.name = BarUnits::Order,
                          .id = id,
                          .data = id,
                          .skipAnim = isNewDay || skipAnim,
                          .startHidden = isNewDay,
                          .onAnimFinished = On(opening, appeared)});
    }
    // Stays behind the loop, when all cards have been added as participants, because a card may
    // signal while the loop is still running.
    batch->Seal();
    // Lets DoDeferredLayout sort the cards as soon as all views are loaded, even while the layout
    // is held.
    if (!isNewDay && !ids.empty()) sortsCardsOnceLoaded = true;
}

void MergeTopBar::CompleteSpawnBatch(bool hasCards) {
    spawnBatch.reset();
    if (showcase->isPending && showcase->isRequested) {
        // With all views loaded this starts the showcase and clears isRequested. Otherwise the
        // layout stays held, DoDeferredLayout keeps trying, and the watchdog below gives up in the
        // end.
        RefreshLayout();
        if (showcase->isRequested) {  // some view is still loading
            const auto giveUp = [this] {
                if (showcase->isRequested) GiveUpNewDayShowcase();
            };
            GameManager::Task->AddDelayTriggerTask(SpawnBatchWatchdogDuration,
                                                   On(*showcase, giveUp));
        }
        return;
    }
    if (hasCards && !showcase->isPending) scrollsToFirstTaskNext = true;
    showcase->isRequested = false;
    SetDelayRefreshLayout(false);
    DeferRefreshLayout();
}

// The old cards go first, since SpawnMergeTasks creates cards only for orders that have none. The
// sort is requested again at the end because SpawnBatch does not ask for it on a new day or
// without new cards.
void MergeTopBar::RespawnMergeTasks() {
    UnspawnAll(BarUnits::Order);
    UnspawnAll(BarUnits::ComingSoon);
    AcceptMergeTasks();
    SpawnMergeTasks(false, true);
    sortsCardsOnceLoaded = true;
}

void MergeTopBar::CheckMergeTaskPreviewUnitsSpawnOrUnspawn() {
    if (Wave() < GameConfig::ShowPreviewUnitSingleWaveIndex) return;
    const MergeTaskComponent& orders = *GameManager::MergeTask;
    // Previews appear only while exactly one order is current. With two orders the list is empty
    // and existing previews are removed.
    const std::vector<int> ids = orders.GetCurrentMergeTaskCount() == 1
                                     ? orders.GetPreviewMergeTaskIDList()
                                     : std::vector<int>();
    const auto idOf = [](const auto& unit) { return unit->GetId(); };
    // Equal ids in equal order leave the units untouched, so repeated calls do not respawn them.
    if (std::ranges::equal(GetGameBarUnits(BarUnits::Preview), ids, {}, idOf)) return;
    UnSpawnAllMergeTaskPreviewUnits();
    for (int id : ids) SpawnGameBarUnit({.name = BarUnits::Preview, .id = id, .data = id});
}

void MergeTopBar::UnSpawnAllMergeTaskPreviewUnits() {
    UnspawnAll(BarUnits::Preview);
}

MergeTopBar::Units MergeTopBar::GetCardsFromLeft() const {
    Units cards = GetGameBarUnits(BarUnits::Order);
    std::ranges::sort(cards, {}, [](auto& card) { return card->GetContainer()->SiblingIndex(); });
    return cards;
}

MergeBarUnitLogic* MergeTopBar::FindFirstTaskUnit(const CardTest& condition) const {
    for (const auto& card : GetCardsFromLeft())
        if (card->GetInstance() && (!condition || condition(*card))) return card.Get();
    return nullptr;
}

// The name is tested too, because preview units also carry order ids.
MergeBarUnitLogic* MergeTopBar::FindTaskUnit(int taskId) const {
    for (const auto& unit : units)
        if (unit->GetId() == taskId && unit->GetName() == BarUnits::Order) return unit.get();
    return nullptr;
}

// Unlike Begin, this refuses while another claim runs instead of cancelling it; the caller gets an
// empty claim.
TaskClaim MergeTopBar::TryBeginTaskClaim(int taskId) {
    return isInit && !claims.GetActiveTransaction() ? claims.Begin(taskId) : nullptr;
}

bool MergeTopBar::TryAdvanceTaskClaim(const TaskClaim& claim, MergeTopBarClaimStage nextStage) {
    return isInit && claims.TryAdvance(claim, nextStage);
}

bool MergeTopBar::CompleteTaskClaim(const TaskClaim& claim) {
    return claims.Complete(claim);
}

bool MergeTopBar::CancelTaskClaim() {
    return claims.CancelActive();
}

bool MergeTopBar::IsTaskClaimCurrent(const TaskClaim& claim) const {
    return isInit && claims.IsCurrent(claim);
}

void MergeTopBar::SetSilverDishRewardInProgress(bool inProgress) {
    isSilverDishShown = inProgress;
    DropPendingScrolls();
    // The first refresh after the dish has gone leaves the row where it is.
    if (!inProgress) skipsNextAutoScroll = true;
}

void MergeTopBar::PrepareNewDayShowcaseUnderCover() {
    if (!isInit || showcase->IsUnderCover() || showcase->isRequested) return;
    if (lastPresentedSingleWaveIndex >= Wave()) return;
    isSilverDishShown = true;
    DropPendingScrolls();
    // Must be set before the call below, which would otherwise cancel the showcase it is
    // preparing.
    showcase->isRequested = true;
    try {
        SpawnMergeTasks(true, true);
    } catch (const std::exception& error) {
        Log::Error("MergeTopBar could not prepare new-day orders under the silver panel. {0}",
                   error.what());
        GiveUpNewDayShowcase();
    }
}

// A requested showcase starts right here, as its cards have just been sorted under the cover. Any
// other one joins the pending scrolls and asks for a rebuild, so that it starts from computed
// positions.
void MergeTopBar::BeginNewDayShowcase() {
    showcase->isPending = false;
    if (std::exchange(showcase->isRequested, false)) {
        if (!showcase->Start(true)) return GiveUpNewDayShowcase();
        skipsNextAutoScroll = true;
        return;
    }
    // Its cards are hidden: when it does not start, they must be shown in another way.
    const auto start = [this] {
        if (!showcase->Start(false)) showcase->Cancel();
    };
    pendingScrolls.push_back({On(*showcase, start), On(*showcase, [this] { showcase->Cancel(); })});
    DeferRebuildLayout();
}

void MergeTopBar::OnShowcaseFinished() {
    // A filled list keeps the next refresh from treating the row as newly opened and scrolling to
    // the orders.
    lastLaidOutTasks = GetGameBarUnits(BarUnits::Order);
    isSilverDishShown = false;
    scroll->RefreshInteractionState();
    DropPendingScrolls();
    DeferRefreshLayout();
}

void MergeTopBar::CancelNewDayShowcase() {
    showcase->Cancel();
    isSilverDishShown = skipsNextAutoScroll = false;
}

// Goes further than CancelNewDayShowcase: it also lifts the hold that SpawnBatch put on the layout
// and asks for a refresh, without which the row would stay frozen.
void MergeTopBar::GiveUpNewDayShowcase() {
    showcase->Cancel();
    skipsNextAutoScroll = false;
    SetDelayRefreshLayout(false);
    DeferRefreshLayout();
}
