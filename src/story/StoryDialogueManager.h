// Loads the buckets of stories when they are asked for, each once. Chapter N holds the stories
// N000 to N999; "Core" holds chapter 1 and the stories of events, which have six digits.
//
//   stories.EnsureStoriesReady({2004}, On(this, &Panel::Play), On(this, &Panel::Close));
//
// A bucket that is loaded answers inside the call, any other later. One that failed is loaded again
// by the next request.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <set>

#include "engine/base/Action.h"
#include "framework/core/Singleton.h"
#include "story/DTStoryDialogue.h"

class AssetRequest;

class StoryDialogueManager : public Singleton<StoryDialogueManager> {
public:
    static constexpr const char* AssetPrefix = "StoryDialogueMP/DTStoryDialogue_";

    // None for ids below 1000.
    static std::optional<std::string> TryGetBucketSuffix(int storyId);

    void LoadCoreOnce() { EnsureChunkLoaded("Core", {}, {}); }
    void LoadChapterDialogueOnce(int chapterId);
    void LoadChapter(int chapterId);  // its sentences and their texts

    // Of the two actions exactly one runs, once.
    void EnsureChunkLoaded(const std::string& bucket, Action<> onSuccess, Action<> onFailure);
    void EnsureChunksReady(const std::set<std::string>& buckets, Action<> onReady,
                           Action<> onFailed);
    // Ids below 1 stand for no story, and are skipped.
    void EnsureStoriesReady(const std::vector<int>& storyIds, Action<> onReady, Action<> onFailed);

    // Empty, with an error in the log, while its bucket is not loaded.
    Story GetStoryDialogueDataDicByStoryID(int storyId) const;

private:
    struct ChunkWaiters {
        ActionList SuccessList, FailureList;
    };

    void OnChunkLoadCompleted(const std::string& bucket, const AssetRequest& answer);

    std::map<std::string, std::unique_ptr<DTStoryDialogue>> loadedChunks;
    std::map<std::string, ChunkWaiters> pendingWaiters;  // of the buckets that are loading
};
