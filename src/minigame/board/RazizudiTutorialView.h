// What the player sees of a step of the guide level: two message boxes, a mask that leaves only the
// step's cells bright, a finger, and the confirm button. Touches go through to the board.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "minigame/rules/RazizudiTutorialGuide.h"

class DelayButton;
class LocalizedText;
class RazizudiBoardView;
class RazizudiCellCopies;
class Skeleton;

class RazizudiTutorialMessageBox : public Component {
public:
    Ref<LocalizedText> message;
    HAS_FIELDS

    void Show(const std::string& term);  // an empty term sends the box away
    void HideImmediate();

private:
    std::string shownTerm;
    Tween running;
};

// Repeats its gesture until it is hidden. Points are in world units.
class RazizudiTutorialFingerGuide : public Component {
public:
    Ref<Skeleton> fingerAnim;
    HAS_FIELDS

    void ShowDoubleTap(Vector2 point);
    void ShowSwipe(const std::vector<Vector2>& points);
    void Hide();

private:
    void ShowAt(Vector2 point);

    Tween swipe;
};

class RazizudiTutorialView : public Component {
public:
    using Step = RazizudiTutorialGuide::Step;

    Ref<RazizudiTutorialMessageBox> tutorialTopMsgBox, tutorialBottomMsgBox;
    Ref<GroupAlpha> tutorialMaskOverlay;
    Ref<RazizudiCellCopies> maskCells;
    Ref<RazizudiTutorialFingerGuide> tutorialFingerGuide;
    Ref<DelayButton> tutorialConfirmButton;
    Ref<LocalizedText> confirmLabel;
    HAS_FIELDS

    void ShowMessages(const Step& step);
    void ShowMaskAndFinger(const Step& step, const RazizudiBoardView& board,
                           const RazizudiGame& game);
    // Clears the stage for that step; the mask stays if it has one too.
    void BeginTransitionTo(const Step& next);
    void HideImmediate();

private:
    void FadeMask(float alpha);
};
