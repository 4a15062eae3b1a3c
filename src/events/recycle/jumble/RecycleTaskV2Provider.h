// The decisions of the jumble sale that can be replaced: whether it may begin, how long its tags last,
// and what the stall asks for next, and when. The model asks the provider of the registry, which is the
// standard one until another is set:
//
//   RecycleTaskV2ProviderRegistry::SetProvider(std::make_unique<QuietSale>());
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "framework/core/Replaceable.h"
#include "tables/items/MergeItemData.h"

// The sale as it stands when the provider is asked.
struct RecycleTaskV2Context {
    std::int64_t NowTimestamp = 0;
    int ConfigID = 0;
    int Stage1Round = 0;
    int Stage2ActivationCount = 0, Stage2TaskSequence = 0;
    std::int64_t Stage2EndTimestamp = 0;
};

struct RecycleTaskV2TaskDefinition {
    std::vector<MergeItemData> Targets;

    bool IsValid() const;
};

class IRecycleTaskV2Provider {
public:
    virtual ~IRecycleTaskV2Provider() = default;
    virtual bool CanStart(std::int64_t nowTimestamp) = 0;
    virtual std::int64_t GetPart1DurationSeconds(const RecycleTaskV2Context& context) = 0;
    virtual std::int64_t GetNextTaskRefreshTimestamp(const RecycleTaskV2Context& context) = 0;
    // Without targets: there is nothing to ask for now.
    virtual RecycleTaskV2TaskDefinition CreateStage2Task(const RecycleTaskV2Context& context) = 0;
    // The tag on what an order still lacks.
    virtual MergeItemData GetStage1TargetExtraItem() = 0;
};

// The standard provider.
class DisabledRecycleTaskV2Provider : public IRecycleTaskV2Provider {
public:
    static constexpr int Part1Seconds = 3600, TaskRefreshSeconds = 180;
    // The fuller the board, the more props a task takes off it.
    static int TargetCountFor(int emptySquares) {
        return emptySquares <= 8 ? 3 : emptySquares <= 20 ? 2 : 1;
    }

    bool CanStart(std::int64_t) override { return true; }
    std::int64_t GetPart1DurationSeconds(const RecycleTaskV2Context&) override {
        return Part1Seconds;
    }
    std::int64_t GetNextTaskRefreshTimestamp(const RecycleTaskV2Context& context) override {
        return context.NowTimestamp + TaskRefreshSeconds;
    }
    RecycleTaskV2TaskDefinition CreateStage2Task(const RecycleTaskV2Context& context) override;
    MergeItemData GetStage1TargetExtraItem() override {
        return {1, MergeItemData::RECYCLE_TASK_V2_SCORE_ITEM, 1};
    }
};

class RecycleTaskV2ProviderRegistry {
public:
    static IRecycleTaskV2Provider& Provider() { return provider.Get(); }
    // Null restores the standard provider.
    static void SetProvider(std::unique_ptr<IRecycleTaskV2Provider> value) {
        provider.Set(std::move(value));
    }
    static void ResetProvider() { SetProvider(nullptr); }

private:
    static inline Replaceable<IRecycleTaskV2Provider, DisabledRecycleTaskV2Provider> provider;
};
