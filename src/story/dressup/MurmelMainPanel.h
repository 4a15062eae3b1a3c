// The buttons around the dress-up's figure, and the short stories that are told beside it.
#pragma once

#include "story/StoryWalk.h"
#include "ui/forms/CenterForm.h"
#include "ui/tutorials/ActivityTutorialBase.h"

class MergeStoryNormalSentence;
struct EdgeGroups;

// Tells a story of the village's tables in one bubble. A choice ends it.
class MurmelMainChattingBubbleManager : public Component {
public:
    Ref<MergeStoryNormalSentence> sentence;
    Ref<DelayButton> fullScreenButton;
    HAS_FIELDS

    void PlayStoryID(int storyID, Action<> told);

private:
    void ShowSentence();
    void FinishStory();

    StoryWalk walk;
    Action<> callbackCache;
};

// Explains where this player's coins come from.
class MurmelTutorial : public ActivityTutorialBase {
public:
    Ref<SceneObject> goForUseMurmelTask, goForNotUseMurmelTask;
    HAS_FIELDS

protected:
    void OnShow() override;
};

class MurmelMainPanel : public CenterForm, public ICustomOnEscapeBtnClicked {
public:
    Ref<Transform> TopTrans, LeftTrans, RightTrans, BottomTrans;
    Ref<DelayButton> infoButton, exitButton, chapterButton, dressUpButton;
    Ref<SceneObject> redPointOndressUpButton, blackScreenGO;
    Ref<MurmelMainChattingBubbleManager> chattingBubbleManager;
    Ref<MurmelTutorial> tutorial;
    HAS_FIELDS

    // One after the other: the first intro, a chapter's end that is still due, the next step.
    void Begin();

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnRelease() override;
    void OnEscapeBtnClicked() override;

private:
    EdgeGroups Groups() const;
    void RefreshDressUpButton();
    void OfferNextStep();
};
