// The scene in the main panel: the hen, up to five chicks, and a speech bubble that comes and goes.
// Each line has its mood: 1 and 2 are doubtful, 3 and 4 glad, 5 is the victory and 6 is sad.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "ui/MaskToken.h"
#include "ui/widgets/ImageSlot.h"

class DelayButton;
class Image;
class LocalizedText;
class Skeleton;

class ParrotBackground : public Component {
public:
    Ref<DelayButton> clickArea;  // toggles the bubble
    Ref<Transform> bubble;
    Ref<LocalizedText> dialogueLocalize;
    // A theme with a still picture has none of these.
    Ref<Skeleton> character;
    std::vector<Ref<Skeleton>> parrots;  // five
    Ref<Transform> parrot4From, parrot4To, parrot5From, parrot5To;
    HAS_FIELDS

    // Shows the first of these lines; they take turns from then on.
    void Talk(std::vector<int> lines);
    void OnUpdate(float elapseSeconds);
    void OnRelease();
    void PlayWinningAnim();

protected:
    virtual void SetDialogue(int line);
    virtual void PlayParrotFlyInAnim();

private:
    void GetRandomDialogue();
    void ChangeBubbleState();
    void ShowBubble();
    void HideBubble(Action<> hidden = {});

    std::vector<int> validDialoguePool;
    int buffer = -1;  // the last line
    float lastChangeTime = 0;
    MaskToken flyInMask;
};

// A theme whose picture follows the mood, with lines of its own.
class ParrotBackground_Hamster : public ParrotBackground {
public:
    Ref<Image> background;
    std::string image_sad, image_happy, image_shock;  // addresses
    HAS_FIELDS

private:
    void SetDialogue(int line) override;
    void PlayParrotFlyInAnim() override {}

    ImageSlot picture;
};
