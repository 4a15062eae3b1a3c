// Tells the chat stories of the dress-up: one sentence at a time over a background. A tap finishes
// the sentence or brings the next. Its user data is a story id, or a std::vector<int> of them.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "framework/util/LoadGate.h"
#include "story/coins/StoryCoinTables.h"
#include "ui/forms/UIForm.h"

class DelayButton;
class MergeStorySkipButton;
class MurmelStoryTextBox;

class MurmelStoryPanel : public UIForm, public ICustomOnEscapeBtnClicked {
public:
    Ref<MergeStorySkipButton> skip;
    Ref<GroupAlpha> bodyCG;
    Ref<Image> blackBackground;
    Ref<Transform> textBoxRoot;
    std::vector<Ref<MurmelStoryTextBox>> boxes;  // by a sentence's dialogueType
    Ref<SceneObject> characterPortraitRoot;      // where portraits wait
    Ref<SceneObject> backgroundRoot;
    Ref<DelayButton> fullScreenClicker;
    HAS_FIELDS

    MurmelStoryPanel() { UIType = UIFormType::PopupUI; }
    // `told` runs when the stories were left, or could not be shown.
    static void Tell(std::vector<int> storyIds, Action<> told, Action<> shown = {});

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    bool CheckInitComplete() override { return loads.IsOpen(); }
    void OnShowInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnEscapeBtnClicked() override;

    const MurmelDialogueData* CurrentSentence() const;
    bool IsPlaying() const { return playing.IsRunning(); }

private:
    void Load(const std::string& asset, SceneObject& parent);
    void OnClick();
    void PlayNextDialogue();
    void Play(const MurmelDialogueData& sentence);
    void AppendBackground(Sequence& sequence, const MurmelDialogueData& sentence);
    void ShowSpeaker(const MurmelDialogueData& sentence);
    void ShowBackground(const MurmelDialogueData& sentence);
    void FinishSentence();
    bool IsInTransition() const;
    void FadeOut();

    std::vector<MurmelDialogueData> dialogueList;
    int currentDialogueIndex = -1;
    Ref<MurmelStoryTextBox> currentActiveTextBox;
    int currentCharacterID = 0;
    std::map<std::string, Ref<SceneObject>> loaded;  // portraits and backgrounds, by asset
    Ref<SceneObject> background;
    LoadGate loads;
    Tween playing;
    bool isCurtainMoving = false;
    enum class Stage { Telling, Ending, Ended } stage = Stage::Telling;
};
