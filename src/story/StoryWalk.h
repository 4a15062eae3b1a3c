// Iterates over the sentences of a story, or of two in a row. A next id that the story lacks ends it.
#pragma once

#include "story/DTStoryDialogue.h"

class StoryWalk {
public:
    StoryWalk() = default;
    StoryWalk(Story first, Story second = {}) : story(std::move(first)), next(std::move(second)) {
        MoveTo(1);
    }

    const StoryDialogueData* Current() const { return current; }  // null at the end

    void MoveTo(int sentenceId) {
        if (!story.contains(sentenceId)) {
            story = std::exchange(next, {});
            sentenceId = 1;
        }
        const auto found = story.find(sentenceId);
        current = found == story.end() ? nullptr : found->second;
    }

    // False at the end and at a choice. A sentence without a usable next id ends its story.
    bool Advance() {
        if (!current || !current->choiceString.empty()) return false;
        const std::vector<int> ids = current->NextIDList();
        MoveTo(ids.empty() ? 0 : ids.front());
        return true;
    }
    // Passes over spoken sentences that have no words in the current language.
    void SkipWordless();

private:
    Story story, next;
    const StoryDialogueData* current = nullptr;
};
