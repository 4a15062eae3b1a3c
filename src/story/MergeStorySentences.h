// The three views of a story's sentence: somebody speaks, the player chooses, or a picture is shown.
#pragma once

#include <vector>

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "ui/widgets/ImageSlot.h"

class CharacterPortrait;
class DelayButton;
class LocalizedText;
class Skeleton;
struct StoryDialogueData;

class MergeStorySentenceBase : public Component {
public:
    Action<> OnLoadCompleted;  // the view's pictures are loaded, or have failed to load
    Action<int> onChoice;      // with the id of the sentence that follows

    virtual void ApplyInfo(const StoryDialogueData& sentence) = 0;
    virtual void StopAnim() {}  // a newer view has come
    virtual void ExitAnim() { GetObject().SetActive(false); }
};

// One side of a spoken sentence: the portrait with its name, and the bubble beside it.
class MergeStorySpeaker : public Component {
public:
    Ref<Transform> portraitRoot, bubble;
    Ref<CharacterPortrait> portrait;
    Ref<LocalizedText> characterName, dialogueText;
    Ref<SceneObject> talkingTail, thinkingTail, phone;
    std::vector<Ref<Image>> tinted;  // in the character's colour
    HAS_FIELDS
};

class MergeStoryNormalSentence : public MergeStorySentenceBase {
public:
    Ref<Transform> animRoot;
    Ref<MergeStorySpeaker> left, right;
    HAS_FIELDS

    // How a speech of so many lines is laid out.
    struct Sizes {
        float bubbleHeight, viewHeight, portraitY;
        bool operator==(const Sizes&) const = default;
    };
    static Sizes SizesFor(int lines);

    void ApplyInfo(const StoryDialogueData& sentence) override;
    void StopAnim() override;
    void ExitAnim() override;

private:
    void ShowWords(const StoryDialogueData& sentence);
    void Enter(const std::string& expression);

    Ref<MergeStorySpeaker> speaker;  // the side in use
};

class MergeStoryChoiceButton : public Component {
public:
    Ref<DelayButton> button;
    Ref<LocalizedText> text;
    Ref<SceneObject> buttonImg_NotChosen, checkMark;
    HAS_FIELDS

    void ApplyInfo(const std::string& term, Action<> chosen);
    void ShowDecided(bool isChosen);
};

class MergeStoryChoiceSentence : public MergeStorySentenceBase {
public:
    std::vector<Ref<MergeStoryChoiceButton>> choiceButtons;
    Ref<Skeleton> skeletonGraphic;
    Ref<Transform> backTransformForAnim;
    HAS_FIELDS

    void ApplyInfo(const StoryDialogueData& sentence) override;
    void StopAnim() override;

private:
    void SelectChoice(std::size_t option, int nextID);
};

class MergeStoryIllustrationSentence : public MergeStorySentenceBase {
public:
    Ref<Image> img;
    HAS_FIELDS

    void ApplyInfo(const StoryDialogueData& sentence) override;
    void WhenDestroyed() override { picture.Release(); }

private:
    ImageSlot picture;
};
