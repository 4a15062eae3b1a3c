#include "story/StoryDialogueManager.h"

#include "engine/assets/Assets.h"
#include "engine/data/RecordBinary.h"
#include "framework/core/GameManager.h"
#include "framework/core/Log.h"
#include "services/language/LocalizationComponent.h"

namespace {
constexpr int StoriesInAChapter = 1000, FirstEventStory = 100'000;
}

std::optional<std::string> StoryDialogueManager::TryGetBucketSuffix(int storyId) {
    const int chapter = storyId / StoriesInAChapter;
    if (chapter < 1) return std::nullopt;
    if (chapter == 1 || storyId >= FirstEventStory) return "Core";
    return Format("Chapter{0}", chapter);
}

void StoryDialogueManager::LoadChapterDialogueOnce(int chapterId) {
    LoadCoreOnce();
    if (chapterId > 1) EnsureChunkLoaded(Format("Chapter{0}", chapterId), {}, {});
}

void StoryDialogueManager::LoadChapter(int chapterId) {
    GameManager::Localization->LoadChapterStoryTermOnce(chapterId);
    LoadChapterDialogueOnce(chapterId);
}

void StoryDialogueManager::EnsureChunkLoaded(const std::string& bucket, Action<> onSuccess,
                                             Action<> onFailure) {
    if (loadedChunks.contains(bucket)) return onSuccess();
    const auto [entry, isFirst] = pendingWaiters.try_emplace(bucket);
    entry->second.SuccessList.Append(std::move(onSuccess));
    entry->second.FailureList.Append(std::move(onFailure));
    if (!isFirst) return;
    Assets::Load(AssetKind::Bytes, AssetPrefix + bucket,
                 On(this, [this, bucket](AssetRequest answer) {
                     OnChunkLoadCompleted(bucket, answer);
                     answer.Release();
                 }));
}

void StoryDialogueManager::OnChunkLoadCompleted(const std::string& bucket,
                                                const AssetRequest& answer) {
    ChunkWaiters waiters = std::move(pendingWaiters.extract(bucket).mapped());
    const auto bytes = answer.GetBytes();
    if (!bytes) {
        Log::Error("[StoryDialogue] load failed: {0}{1}", AssetPrefix, bucket);
        return waiters.FailureList.Run();
    }
    try {
        auto table = RecordBinary::Read<DTStoryDialogue>(*bytes);
        loadedChunks[bucket] = table ? std::move(table) : std::make_unique<DTStoryDialogue>();
    } catch (const std::exception& error) {
        Log::Error("[StoryDialogue] deserialize failed {0}: {1}", bucket, error.what());
        return waiters.FailureList.Run();
    }
    waiters.SuccessList.Run();
}

void StoryDialogueManager::EnsureChunksReady(const std::set<std::string>& buckets, Action<> onReady,
                                             Action<> onFailed) {
    if (buckets.empty()) return onReady();
    struct Progress {
        std::size_t remaining;
        bool hasFailed = false;
    };
    const auto progress = std::make_shared<Progress>(Progress{buckets.size()});
    const Action<> loaded = Always([progress, onReady] {
        if (--progress->remaining == 0) onReady();
    });
    const Action<> failed = Always([progress, onFailed] {
        if (!std::exchange(progress->hasFailed, true)) onFailed();
    });
    for (const std::string& bucket : buckets) EnsureChunkLoaded(bucket, loaded, failed);
}

void StoryDialogueManager::EnsureStoriesReady(const std::vector<int>& storyIds, Action<> onReady,
                                              Action<> onFailed) {
    std::set<std::string> buckets;
    for (const int id : storyIds) {
        if (id < 1) continue;
        const auto bucket = TryGetBucketSuffix(id);
        if (!bucket) {
            Log::Error("[StoryDialogue] invalid storyID={0}", id);
            return onFailed();
        }
        buckets.insert(*bucket);
        if (id < FirstEventStory)
            GameManager::Localization->LoadChapterStoryTermOnce(id / StoriesInAChapter);
    }
    EnsureChunksReady(buckets, std::move(onReady), std::move(onFailed));
}

Story StoryDialogueManager::GetStoryDialogueDataDicByStoryID(int storyId) const {
    const auto chunk = loadedChunks.find(TryGetBucketSuffix(storyId).value_or(""));
    if (chunk != loadedChunks.end())
        return chunk->second->GetStoryDialogueDataDicByStoryID(storyId);
    Log::Error("GetStoryDialogueDataDicByStoryID failed storyID={0} (chunk not loaded)", storyId);
    return {};
}
