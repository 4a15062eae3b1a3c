// Loads the main line of orders: its graph whole, its rows in chunks as the player comes to them.
// What was loaded stays for the run; what failed to load is logged, and tried again at the next
// request.
//
//   const MergeTaskData* order = MergeTaskDataManager::Instance().Data().GetDataRow(10301);
#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/Action.h"
#include "framework/core/Singleton.h"
#include "merge/orders/DTMergeTaskData.h"

class AssetRequest;

class MergeTaskDataManager : public Singleton<MergeTaskDataManager>, public MainLineOrders {
public:
    using Chunks = std::set<int>;
    static constexpr const char* GraphAddress = "MergeTaskGraphMP/DTMergeTaskGraph";
    static std::string ChunkAddress(int chunk);

    DTMergeTaskData& Data() { return dataFacade; }
    const DTMergeTaskGraph* Graph() const { return graph.get(); }  // none until it is loaded
    bool IsGraphReady() const { return graph != nullptr; }

    // The chunks of these orders, and the one after the furthest, which will be needed next.
    Chunks CollectChunkIndexesForTaskIds(const std::vector<int>& ids) const;
    bool AreAllChunksLoaded(const Chunks& chunks) const;

    // These load inside the call.
    void EnsureGraphReadySync();
    void PreloadChunksForCurrentTasksSync(const std::vector<int>& ids);
    const MergeTaskData* GetDataRow(int id) override;

    // These run one of their actions, once: at once when there is nothing to wait for.
    void EnsureGraphReady(Action<> ready, Action<> failed);
    void EnsureChunksReady(const Chunks& chunks, Action<> ready, Action<> failed);
    void PreloadChunksForCurrentTasks(const std::vector<int>& ids, Action<> ready, Action<> failed);

    void ClearLoadedRecipeAndRewardCache() override;

private:
    void EnsureChunkLoadedSync(int chunk);
    // However many ask for an address, it is loaded once; all hear of it in their order.
    void Load(const std::string& address, Action<const AssetRequest&> read, Action<> over);
    void ReadGraph(const AssetRequest& asset);
    void ReadChunk(int chunk, const AssetRequest& asset);

    DTMergeTaskData dataFacade;
    std::unique_ptr<DTMergeTaskGraph> graph;
    std::map<int, std::unique_ptr<DTMergeTaskDataChunk>> loadedChunks;
    std::unordered_map<int, const MergeTaskData*> loadedRows;
    std::map<std::string, ActionList> pendingWaiters;
};
