// Plays a story as a growing column of speech bubbles, choices and pictures; a tap brings the next.
// It stores nothing. Opened with a MergeStoryPanelParam, or with the story's id alone.
//
//   MergeStoryPanel::Tell(101001, On(this, &Board::Begin));
#pragma once

#include "story/StoryWalk.h"
#include "ui/popups/Popup.h"
#include "ui/widgets/ImageSlot.h"

class Button;
class MergeStorySentenceBase;
class MergeStorySkipButton;
class ScrollView;
class Text;

struct MergeStoryPanelParam {
    explicit MergeStoryPanelParam(int storyID) : firstStoryID(storyID) {}
    // A replay of two stories in a row, before the picture of their area. It is not reported.
    MergeStoryPanelParam(int first, int second, int area)
        : replayStoryMode(true), firstStoryID(first), secondStoryID(second), areaID(area) {}

    bool replayStoryMode = false;
    int firstStoryID = 0, secondStoryID = -1;
    int areaID = 0;
};

class MergeStoryPanel : public Popup {
public:
    Ref<MergeStorySkipButton> skip;
    Ref<ScrollView> scrollRect;
    Ref<SceneObject> sentencesParent;
    Ref<Button> nextSentenceButton;
    Ref<Text> tapToContinueText;
    Ref<SceneObject> tapToContinueVisibilityRoot;
    Ref<DelayButton> continueButton, returnToTopButton;
    Ref<SceneObject> continueText, closeText;
    Ref<Image> blurBackImage;
    float TIME_THRESHOLD_TO_SHOW = 1;  // seconds until the hint to tap
    HAS_FIELDS

    // `told` runs when the panel has gone or cannot be shown; at once for an id below 1.
    static void Tell(int storyID, Action<> told);

    void OnShowInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;
    // Like a tap on the skip button.
    void OnEscapeBtnClicked() override;

    const StoryDialogueData* RecentSentenceData() const { return walk.Current(); }

private:
    void OnOpen(const Value& userData) override;
    void BindButtons();
    void ApplyStoryDialogueData();
    void LoadBackground();

    void ShowSentence();
    void AddView(const AssetRequest& answer);
    void SlideToFoot(float delay);
    void OnNextSentenceAreaClick();
    void OnChoiceButtonClicked(int nextID);
    void OnScrolled();
    void ShowContinueButtonAtTheEnd();
    void Close(const char* analyticsEvent);

    MergeStoryPanelParam param{0};
    StoryWalk walk;
    std::vector<Ref<MergeStorySentenceBase>> sentencesList;  // the oldest first
    ImageSlot blurImage;
    bool isWaiting = false;  // for the fade-in, or for a sentence's view
    bool inExitAnim = false;
    int waitSlidingAnimSentence = 0;
    float accumulatedTimeToShowTapToContinue = 0;
};
