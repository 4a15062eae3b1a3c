/*
 * Tracks which orders are open to accept, which are current and which are finished, and writes the
 * last two to the player data as lists of ids. Initialize needs the graph first, since restoring
 * checks ids against it, and then derives the open orders from the restored lists. Accepting moves
 * an order from open to current; finishing moves it on and opens those successors whose conditions
 * are now met. A masters round takes the place of the current list, and its orders are not entered
 * among the finished ones.
 */
#include "merge/orders/MergeTaskComponent.h"

#include "engine/base/Lists.h"
#include "framework/core/Log.h"
#include "framework/util/Split.h"
#include "framework/util/WholeNumber.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/fronts/MergeMastersFront.h"
#include "merge/orders/MergeTaskDataManager.h"
#include "merge/orders/OrderHooks.h"
#include "merge/orders/OrderWaveTables.h"
#include "merge/orders/OrderWaves.h"
#include "player/PlayerDataComponent.h"
#include "player/PlayerHooks.h"
#include "player/energy/MergePlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "services/remote/AppsFlyerComponent.h"
#include "services/remote/FirebaseComponent.h"

namespace {
constexpr int FirstOrder = 10301;
constexpr auto StepBeforeOrders = MergeGuideType::MergeGuide_3_2;

MergeTaskDataManager& Loader() {
    return MergeTaskDataManager::Instance();
}
DTMergeTaskData& Table() {
    return Loader().Data();
}

std::vector<int> ReadIds(const std::string& text) {
    std::vector<int> ids;
    for (const std::string_view piece : Split(text, ',')) {
        try {
            ids.push_back(ReadWholeNumber(piece));
        } catch (const std::invalid_argument&) {
            // A damaged piece costs only itself.
        }
    }
    return ids;
}

// A wave that the table cannot have reached is replaced by the one that the finished orders fill.
void RepairWaveIndex(int finishedOrders) {
    PlayerDataComponent& player = *GameManager::PlayerData;
    const int saved = player.GetOrderSingleWaveRewardIndex();
    // Without a first wave there is nothing to judge by, and 0 is a valid state before the waves.
    if (!OrderWaves::FindWave(1) || saved == 0) return;
    // One past the last wave is valid too: with 10 waves, 11 is kept and 12 is repaired.
    if (saved > 0 && (OrderWaves::FindWave(saved) || OrderWaves::FindWave(saved - 1))) return;
    int wave = 0;
    // If waves 1 and 2 begin at list index 20 and 25, then 23 finished orders give wave 1 with a
    // progress of 3. The second condition stops the search one past the last wave.
    while (finishedOrders >= OrderWaves::FirstListIndexOf(wave + 1) &&
           (wave == 0 || OrderWaves::FindWave(wave)))
        ++wave;
    player.SetOrderSingleWaveRewardIndexAndProgress(
        wave, wave == 0 ? 0 : finishedOrders - OrderWaves::FirstListIndexOf(wave));
}

template <class Ids>
std::string WriteIds(const Ids& ids) {
    std::string text;
    for (const int id : ids) text += (text.empty() ? "" : ",") + std::to_string(id);
    return text;
}
}  // namespace

void MergeTaskComponent::Initialize() {
    Loader().EnsureGraphReadySync();
    RestoreFromPlayerData();
    PreloadChunksFromProgress();
    RebuildAcceptableTaskSet();
    const PlayerDataComponent& player = *GameManager::PlayerData;
    // Asks the saved text and not the lists in memory, because the restore may have put FirstOrder
    // there without saving it.
    if (!player.GetCurrentMergeTaskIds().empty() || player.GetFinishedMergeTaskIds().empty())
        return;
    if (const std::vector<int> ids = GetAcceptableMergeTaskIds(); !ids.empty())
        AcceptMergeTasks(ids);
}

void MergeTaskComponent::RestoreFromPlayerData() {
    const PlayerDataComponent& player = *GameManager::PlayerData;
    const std::string current = player.GetCurrentMergeTaskIds();
    const std::string finished = player.GetFinishedMergeTaskIds();
    finishedMergeTaskIds.clear();
    for (const int id : ReadIds(finished)) finishedMergeTaskIds.insert(id);
    currentMergeTaskIds.clear();
    for (const int id : ReadIds(current)) {
        // An unknown order would hold its place for ever, a doubled or finished one pay twice.
        const bool isKnown = !Loader().Graph() || Loader().Graph()->GetListIndex(id) >= 0;
        // Since the list grows as it is checked, "5,5,7" leaves 5 and 7 if both are known and
        // unfinished.
        if (isKnown && !IsCurrent(id) && !finishedMergeTaskIds.contains(id))
            currentMergeTaskIds.push_back(id);
    }
    // Written back only when an id was dropped; damaged pieces alone are missing on both sides and
    // cause no save.
    if (currentMergeTaskIds != ReadIds(current)) SaveCurrentMergeTaskIds();
    RepairWaveIndex(static_cast<int>(finishedMergeTaskIds.size()));
    if (current.empty() && finished.empty() && TutorialFront::Get().IsFinished(StepBeforeOrders))
        currentMergeTaskIds = {FirstOrder};
}

void MergeTaskComponent::PreloadChunksFromProgress() const {
    const DTMergeTaskGraph* graph = Loader().Graph();
    if (!graph) return;
    if (!currentMergeTaskIds.empty())
        return Loader().PreloadChunksForCurrentTasksSync(currentMergeTaskIds);
    // With nothing current, the finished order furthest along the line decides what is loaded. An
    // id that the line lacks has index -1 and cannot win against 0.
    int furthest = 0;
    for (const int id : finishedMergeTaskIds)
        furthest = std::max(furthest, graph->GetListIndex(id));
    Loader().PreloadChunksForCurrentTasksSync({graph->GetTaskIdByListIndex(furthest)});
}

void MergeTaskComponent::RebuildAcceptableTaskSet() {
    acceptableTaskIds.clear();
    if (const DTMergeTaskGraph* graph = Loader().Graph())
        for (const int id : graph->orderedTaskIds) OfferIfOpen(id);
}

bool MergeTaskComponent::IsCurrent(int id) const {
    return Contains(currentMergeTaskIds, id);
}

// An order without conditions is open at once, since all_of holds for an empty list. The graph
// must be loaded, as it is used unchecked here.
void MergeTaskComponent::OfferIfOpen(int id) {
    const auto isFinished = [this](int order) { return finishedMergeTaskIds.contains(order); };
    if (!IsCurrent(id) && !isFinished(id) &&
        std::ranges::all_of(Loader().Graph()->GetPreposeIds(id), isFinished))
        acceptableTaskIds.insert(id);
}

// An emptied set starts anew, so that the next group is offered in the line's sequence and not in
// that of the freed places.
void MergeTaskComponent::Withdraw(int id) {
    acceptableTaskIds.erase(id);
    if (acceptableTaskIds.empty()) acceptableTaskIds.clear();
}

const MergeTaskData* MergeTaskComponent::GetRow(int id) const {
    return Table().GetDataRow(id);
}

std::vector<int> MergeTaskComponent::GetAcceptableMergeTaskIds() const {
    if (auto round = MergeMastersFront::Get().MergeMastersRound()) return std::move(*round);
    return {acceptableTaskIds.begin(), acceptableTaskIds.end()};
}

void MergeTaskComponent::AcceptMergeTasks(const std::vector<int>& ids) {
    const auto isFull = [this] {
        return GetCurrentMergeTaskCount() >= MergePlayerDataComponent::MaxCurMergeTasksNum;
    };
    // During a masters round the given ids are ignored and the round becomes the whole list.
    if (auto round = MergeMastersFront::Get().MergeMastersRound()) {
        currentMergeTaskIds = std::move(*round);
    } else {
        std::erase_if(currentMergeTaskIds, DTMergeTaskData::TaskIsMergeMastersTask);
        // The newest order stands first: if 1, 2 are held and there is room, accepting 3 and 4
        // leaves 4, 3, 2, 1.
        std::ranges::reverse(currentMergeTaskIds);
        if (isFull()) return;
        for (const int id : ids) {
            if (IsCurrent(id)) {
                Log::Error("AcceptMergeTasks Fail - Task id {0} is already accepted", id);
            } else if (finishedMergeTaskIds.contains(id)) {
                Log::Error("AcceptMergeTasks Fail - Task id {0} is already finished", id);
            } else {
                currentMergeTaskIds.insert(currentMergeTaskIds.begin(), id);
                Withdraw(id);
                // Ids beyond the limit are not withdrawn, so they stay open for a later call.
                if (isFull()) break;
            }
        }
    }
    SaveCurrentMergeTaskIds();
    Loader().PreloadChunksForCurrentTasksSync(currentMergeTaskIds);
}

// An unknown order cannot be finished, while one with an empty recipe always can.
bool MergeTaskComponent::CheckMergeTaskCanFinish(int id) const {
    const MergeTaskData* order = GetRow(id);
    return order && std::ranges::all_of(order->RecipeItemDataList(), [](auto& item) {
               return GameManager::Merge->GetPropNumForMergeTask(item.itemID) >= item.itemNum;
           });
}

// Does not check the materials itself; CheckMergeTaskCanFinish answers that separately.
void MergeTaskComponent::FinishMergeTask(int id) {
    const bool isOfMasters = DTMergeTaskData::TaskIsMergeMastersTask(id);
    if (isOfMasters) MergeMastersFront::Get().OnMergeMastersOrderFinished(id);
    // Only an order that was current is reported as completed, but the steps after this block run
    // for others too.
    if (IsCurrent(id)) {
        currentMergeTaskIds.erase(std::ranges::find(currentMergeTaskIds, id));
        if (GameManager::Firebase)
            GameManager::Firebase->RecordMessageByEvent("MainTask_Completed", {{"TaskID", id}});
        MergeModel::Instance().RecordCompletedTaskForAdValueOrder168h();
    }
    if (!isOfMasters) MarkFinished(id);
    RunHooks(QuestCounters(), TaskPassTaskType::FinishOrder_1, 1);
    // The opening order only starts the wave progress; an order with a higher id adds to it, and
    // one with a lower id does neither.
    if (id == OrderWaves::OpeningOrder) OrderWaves::Instance().InitOrderSingleWaveRewardProgress();
    if (id > OrderWaves::OpeningOrder) OrderWaves::Instance().AddOrderSingleWaveRewardProgress();
    SaveCurrentMergeTaskIds();
    SaveFinishedMergeTaskIds();
    // The handlers come last, so they meet lists that are already updated and saved.
    RunHooks(OrderFinishedHandlers(), id);
}

void MergeTaskComponent::MarkFinished(int id) {
    // An order that is already finished stops here, so it is neither sent nor counted twice.
    if (!finishedMergeTaskIds.insert(id)) return;
    if (GameManager::AppsFlyer)
        GameManager::AppsFlyer->SendTaskCompleted(static_cast<int>(finishedMergeTaskIds.size()));
    // Must come before the successors are offered, so that a set emptied by this order can start
    // anew for them.
    Withdraw(id);
    // The order already counts as finished here. Finishing 11107 as the last of its group thus
    // opens 11201 to 11207 together, if both groups are standard.
    for (const int next : Table().GetSuccessorTaskIds(id)) OfferIfOpen(next);
}

std::vector<int> MergeTaskComponent::GetCurrentSingleWaveTasks() const {
    return GetTargetSingleWaveTasks(GameManager::PlayerData->GetOrderSingleWaveRewardIndex());
}

std::vector<int> MergeTaskComponent::GetTargetSingleWaveTasks(int waveIndex) const {
    std::vector<int> ids;
    const OrderSingleWaveReward* wave = OrderWaves::FindWave(waveIndex);
    if (!wave) return ids;
    const int first = OrderWaves::FirstListIndexOf(waveIndex);
    // A wave covers neighbouring places in the line: one of 5 orders from index 20 takes 20 to 24.
    // Places beyond the end give 0.
    for (int i = 0; i < wave->orderNum; ++i) ids.push_back(Table().GetTaskIdByListIndex(first + i));
    return ids;
}

std::vector<int> MergeTaskComponent::GetPreviewMergeTaskIDList() const {
    // A single 0 stands for the end of the line, given once at most one order is left, as with 99
    // of 100 finished. The cast keeps the comparison signed, because without a line the right side
    // is -1.
    if (static_cast<int>(finishedMergeTaskIds.size()) >= Table().TaskCount() - 1) return {0};
    // With several current orders, or none, no preview is given.
    if (currentMergeTaskIds.size() != 1) return {};
    return Table().GetSuccessorTaskIds(currentMergeTaskIds.front());
}

std::vector<int> MergeTaskComponent::DEBUG_SetMergeTaskIdToBeginingOfTargetSingleWaveIndex(
    int waveIndex) {
    constexpr int OrdersBeforeWaveZero = 19;
    const int count =
        waveIndex == 0 ? OrdersBeforeWaveZero : OrderWaves::FirstListIndexOf(waveIndex);
    // Finished orders are discarded only when there are too many. Otherwise the missing ones are
    // added, and only those are returned: with the first 10 of 25 finished, 15 come back.
    if (static_cast<int>(finishedMergeTaskIds.size()) > count) finishedMergeTaskIds.clear();
    std::vector<int> marked;
    for (int index = 0; index < count; ++index)
        if (const int id = Table().GetTaskIdByListIndex(index);
            id > 0 && finishedMergeTaskIds.insert(id))
            marked.push_back(id);
    SaveFinishedMergeTaskIds();
    currentMergeTaskIds.clear();
    // The loop above bypasses MarkFinished, so no successors were offered and the open orders must
    // be derived again. The current list is emptied first, as its orders would be left out.
    RebuildAcceptableTaskSet();
    AcceptMergeTasks(GetAcceptableMergeTaskIds());
    return marked;
}

void MergeTaskComponent::SaveCurrentMergeTaskIds() const {
    GameManager::PlayerData->SetCurrentMergeTaskIds(WriteIds(currentMergeTaskIds));
}

void MergeTaskComponent::SaveFinishedMergeTaskIds() const {
    GameManager::PlayerData->SetFinishedMergeTaskIds(WriteIds(finishedMergeTaskIds));
}
