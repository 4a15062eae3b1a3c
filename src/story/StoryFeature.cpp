// The village's story: the intro film, the panel that tells a story, and the list to read it again.
#include "map/MapFronts.h"
#include "plugins/Feature.h"
#include "story/CharacterPortrait.h"
#include "story/IntroVideoPanel.h"
#include "story/MergeStoryPanel.h"
#include "story/MergeStorySentences.h"
#include "story/MergeStorySkipButton.h"
#include "story/StoryReviewPanel.h"

void AddStory(Feature& story) {
    story.Classes<MergeStoryPanel, MergeStorySkipButton, CharacterPortrait>();
    story.Classes<MergeStoryNormalSentence, MergeStorySpeaker, MergeStoryChoiceSentence,
                  MergeStoryChoiceButton, MergeStoryIllustrationSentence>();
    story.Classes<StoryReviewPanel, StoryReviewSingleStoryProp>();
    story.Classes<IntroVideoPanel, IntroVideoDanmu, IntroVideoCue>();
    story.Implements<IntroFilm, SwitchedOn<IntroFilm>>();
}
