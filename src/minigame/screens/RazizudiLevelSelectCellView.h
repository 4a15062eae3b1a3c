// The card of one level in the level select: won or not, and the one button that fits.
#pragma once

#include "engine/data/Fields.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "minigame/RazizudiManager.h"

class DelayButton;
class LocalizedText;

class RazizudiLevelSelectCellView : public Component {
public:
    Ref<SceneObject> completedCardObject, uncompletedCardObject;
    Ref<Image> greenCheckMarkImage;
    Ref<LocalizedText> levelNumLocalize, reachLevelNumLocalize;
    Ref<DelayButton> playButton, replayButton, finishPreviousLevelButton, reachLevelButton;
    HAS_FIELDS

    void Bind(int level, Action<int> onLevelSelected);
    // Shows a level that was just won as it was before; then turns the card and draws its check.
    void PrepareForCompleteTransition();
    void PlayLevelCompletedTransition();

private:
    void Refresh();
    void Show(bool isCompleted, RazizudiLevelSelectButtonMode mode);

    int campaignLevel = 0;
    Tween transition;
};
