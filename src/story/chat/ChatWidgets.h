// What a chat story is shown with: boxes for its words, and backgrounds.
#pragma once

#include <vector>

#include "engine/motion/Sequence.h"
#include "engine/scene/Component.h"

class LocalizedText;
class Skeleton;
class Text;
struct MurmelDialogueCharacter;

// Its motions are appended to the sequence of a sentence.
class MurmelStoryTextBox : public Component {
public:
    Ref<GroupAlpha> textBoxCG;
    Ref<Transform> contentRect;
    Ref<Text> contentText;
    Ref<LocalizedText> contentLocalize;
    Ref<SceneObject> continueMark;
    // Only in a box that shows a speaker.
    Ref<Image> characterNameBackground;
    Ref<LocalizedText> characterNameLocalize;
    Ref<Transform> characterRoot, characterRefHidden, characterRefShown;
    HAS_FIELDS

    void SetSpeaker(const MurmelDialogueCharacter* character);
    // `term` is typed letter by letter, after the box has come in when it `isNew`.
    void AppendWords(Sequence& sentence, const std::string& term, bool isNew);
    void AppendHide(Sequence& sentence);
    // As it stands at the end of AppendWords.
    void ShowWhole(const std::string& term);
    bool CanSkip() const { return !isInTransitionAnim; }

private:
    Vector2 SizeForWords() const;
    // Both give it the place and the scale of one of its two points.
    void PutPortrait(const Transform& point);
    void JoinPortrait(Sequence& sentence, const Transform& point);

    bool isInTransitionAnim = false;
};

// A picture wider than the screen, which pans between points.
class MurmelStoryPanelBackground : public Component {
public:
    std::vector<Ref<Transform>> cameraFocusPositionRef;
    Ref<Transform> backgroundImage;
    int defaultFocusPositionRefIndex = 0;
    HAS_FIELDS

    void OnInit();
    void Focus(int index);  // one that it lacks is ignored
    virtual void OnHide() {}

private:
    bool Has(int index) const { return index >= 0 && index < std::ssize(cameraFocusPositionRef); }

    int currentFocusPositionRefIndex = 0;
};

// One that moves by itself.
class MurmelStoryPanelSkeletonBackground : public MurmelStoryPanelBackground {
public:
    Ref<Skeleton> skeleton;  // clips active, idle
    HAS_FIELDS

    void Activate();
    void OnHide() override;
    void WhenDisabled() override;
};

// Something on a background that a story could set going.
class MurmelStoryCustomElement : public Component {
public:
    virtual void OnInit() = 0;
    virtual void OnRelease() = 0;
    virtual Tween OnOperation(int operation) = 0;
};

class MurmelStorySimpleSkeleton : public MurmelStoryCustomElement {
public:
    std::vector<std::string> animationSequence;
    FIELDS(MurmelStorySimpleSkeleton, animationSequence)

    void OnInit() override {}
    void OnRelease() override {}
    Tween OnOperation(int) override { return Sequence(*this); }
};
