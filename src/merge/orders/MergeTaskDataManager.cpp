/*
 * Finds which chunk holds an order by asking the graph, loads that chunk and indexes its rows by
 * id. The graph comes first: without it no id can be turned into a chunk. The blocking and the
 * waiting calls end in the same ReadGraph and ReadChunk, which either store a complete record or
 * log and store nothing. Success is therefore judged by whether the graph or chunk is now present,
 * not by a result passed along.
 */
#include "merge/orders/MergeTaskDataManager.h"

#include "engine/assets/Assets.h"
#include "engine/data/RecordBinary.h"
#include "framework/core/Log.h"

namespace {
// A missing record is thrown like any other damage, so that the catch blocks of ReadGraph and
// ReadChunk deal with both.
template <class T>
std::unique_ptr<T> RecordOf(const AssetRequest& asset) {
    auto record = RecordBinary::Read<T>(*asset.GetBytes());
    if (!record) throw std::runtime_error("no record");
    return record;
}
}  // namespace

std::string MergeTaskDataManager::ChunkAddress(int chunk) {
    return Format("MergeTaskMP/DTMergeTaskData_Chunk{0:D3}", chunk);
}

// Orders in chunks 2 and 4 give 2, 4 and 5; if 4 is the last chunk, just 2 and 4. Ids that the
// graph does not place add nothing.
MergeTaskDataManager::Chunks MergeTaskDataManager::CollectChunkIndexesForTaskIds(
    const std::vector<int>& ids) const {
    Chunks chunks;
    if (!graph) return chunks;
    for (const int id : ids)
        if (const int chunk = graph->GetChunkIndexForTaskId(id); chunk >= 0) chunks.insert(chunk);
    // An empty set has no last element, so rbegin below must not be reached with one.
    if (chunks.empty()) return chunks;
    const int next = *chunks.rbegin() + 1;
    if (next <= graph->GetChunkIndexForListIndex(graph->TaskCount() - 1)) chunks.insert(next);
    return chunks;
}

bool MergeTaskDataManager::AreAllChunksLoaded(const Chunks& chunks) const {
    return std::ranges::all_of(chunks, [this](int chunk) { return loadedChunks.contains(chunk); });
}

void MergeTaskDataManager::EnsureGraphReadySync() {
    if (graph) return;
    AssetRequest asset = Assets::LoadNow(AssetKind::Bytes, GraphAddress);
    ReadGraph(asset);
    asset.Release();
}

void MergeTaskDataManager::PreloadChunksForCurrentTasksSync(const std::vector<int>& ids) {
    // Without the graph the set is empty and nothing is loaded, so EnsureGraphReadySync has to
    // come before this.
    for (const int chunk : CollectChunkIndexesForTaskIds(ids)) EnsureChunkLoadedSync(chunk);
}

void MergeTaskDataManager::EnsureChunkLoadedSync(int chunk) {
    if (loadedChunks.contains(chunk)) return;
    AssetRequest asset = Assets::LoadNow(AssetKind::Bytes, ChunkAddress(chunk));
    ReadChunk(chunk, asset);
    asset.Release();
}

const MergeTaskData* MergeTaskDataManager::GetDataRow(int id) {
    EnsureGraphReadySync();
    // Stays -1 when the row is already at hand, when there is no graph, or when the graph does not
    // know the id; no load is tried then.
    const int chunk = graph && !loadedRows.contains(id) ? graph->GetChunkIndexForTaskId(id) : -1;
    if (chunk >= 0 && !loadedChunks.contains(chunk)) {
        Log::Warning("[MergeTask] sync chunk fallback for task {0}, chunk {1}", id, chunk);
        EnsureChunkLoadedSync(chunk);
    }
    const auto found = loadedRows.find(id);
    return found == loadedRows.end() ? nullptr : found->second;
}

void MergeTaskDataManager::EnsureGraphReady(Action<> ready, Action<> failed) {
    if (graph) return ready();
    // The second action runs after ReadGraph has had its turn, so the presence of the graph tells
    // whether the load worked.
    Load(GraphAddress, On(this, &MergeTaskDataManager::ReadGraph), On(this, [=, this] {
             if (graph) {
                 ready();
             } else {
                 failed();
             }
         }));
}

void MergeTaskDataManager::EnsureChunksReady(const Chunks& chunks, Action<> ready,
                                             Action<> failed) {
    if (AreAllChunksLoaded(chunks)) return ready();
    // Shared by the callbacks of all the chunks, so that one answer is given for the whole
    // request. If one of three chunks fails, `failed` runs at once, and the two that arrive later
    // find the flag set.
    const auto isAnswered = std::make_shared<bool>(false);
    for (const int chunk : chunks) {
        if (loadedChunks.contains(chunk)) continue;
        Load(ChunkAddress(chunk),
             On(this, [=, this](const AssetRequest& asset) { ReadChunk(chunk, asset); }),
             On(this, [=, this] {
                 const bool hasFailed = !loadedChunks.contains(chunk);
                 // A chunk that arrived while others are still out says nothing yet; the one that
                 // completes the set goes on to `ready`.
                 if (!hasFailed && !AreAllChunksLoaded(chunks)) return;
                 if (!std::exchange(*isAnswered, true)) {
                     if (hasFailed) {
                         failed();
                     } else {
                         ready();
                     }
                 }
             }));
    }
}

void MergeTaskDataManager::PreloadChunksForCurrentTasks(const std::vector<int>& ids, Action<> ready,
                                                        Action<> failed) {
    // Without a graph the set of chunks would be empty, and an empty set counts as loaded: `ready`
    // would run with nothing there.
    if (!graph) return failed();
    EnsureChunksReady(CollectChunkIndexesForTaskIds(ids), std::move(ready), std::move(failed));
}

void MergeTaskDataManager::ClearLoadedRecipeAndRewardCache() {
    for (auto& [id, row] : loadedRows) row->ClearRecipeAndRewardCache();
}

void MergeTaskDataManager::Load(const std::string& address, Action<const AssetRequest&> read,
                                Action<> over) {
    // Asked before the next line, because operator[] creates the entry.
    const bool isUnderWay = pendingWaiters.contains(address);
    pendingWaiters[address].Append(std::move(over));
    if (isUnderWay) return;
    Assets::Load(AssetKind::Bytes, address, On(this, [=, this](AssetRequest asset) {
                     // Only the first caller's `read` is run, so all who load one address must
                     // read it in the same way. The asset is released before the waiters run; they
                     // find the result in the members.
                     read(asset);
                     asset.Release();
                     // The entry is taken out before its list runs. A waiter that asks for the
                     // same address again, say after a failure, thus starts a new load instead of
                     // joining a list that is already being run.
                     pendingWaiters.extract(address).mapped().Run("order data");
                 }));
}

// Neither this nor ReadChunk replaces what another load has brought meanwhile: rows point into it.
void MergeTaskDataManager::ReadGraph(const AssetRequest& asset) {
    if (graph) return;
    if (!asset.Succeeded()) return Log::Error("[MergeTask] graph load failed: {0}", GraphAddress);
    try {
        graph = RecordOf<DTMergeTaskGraph>(asset);
        dataFacade.BindGraph(*graph, *this);
    } catch (const std::exception& damage) {
        Log::Error("[MergeTask] graph deserialize failed: {0}", damage.what());
    }
}

void MergeTaskDataManager::ReadChunk(int chunk, const AssetRequest& asset) {
    if (loadedChunks.contains(chunk)) return;
    if (!asset.Succeeded())
        return Log::Error("[MergeTask] chunk load failed: {0}", ChunkAddress(chunk));
    try {
        // The record is read before emplace is called, so a damaged chunk leaves no entry and can
        // be asked for again.
        loadedChunks.emplace(chunk, RecordOf<DTMergeTaskDataChunk>(asset));
    } catch (const std::exception& damage) {
        return Log::Error("[MergeTask] chunk deserialize failed {0}: {1}", chunk, damage.what());
    }
    // The index keeps pointers into the chunk's vector, so that vector must not grow or be
    // replaced afterwards. Each row gets the graph at this moment; with none loaded yet, its
    // PreposeIDList would stay empty.
    for (const MergeTaskData& row : loadedChunks[chunk]->mergeTaskData) {
        row.BindGraph(graph.get());
        loadedRows[row.ID] = &row;
    }
}
