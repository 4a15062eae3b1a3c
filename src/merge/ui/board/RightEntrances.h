// The column at the right side of the main board where live events put their entrances, and what
// those entrances share.
#pragma once

#include <vector>

#include "engine/draw/Image.h"
#include "ui/forms/UIForm.h"

class GroupAlpha;
class MainBoardRightEntranceBehaviour;

class MergeMainBoardRightEntranceRoot : public UIForm {
public:
    Ref<Transform> entranceRootTrans;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

private:
    // Those that were active when the board opened; the registry keeps them for the whole run.
    std::vector<MainBoardRightEntranceBehaviour*> entranceBehaviours;
};

// A glow that swells and fades without end.
class MainBoardRightEntranceBreathEffect : public Component {
public:
    Ref<GroupAlpha> canvasGroup;
    float cycleTime = 2;  // seconds of one breath
    HAS_FIELDS

    void StartBreathe();
    void EndBreathe();
};

// A ring of progress, filled clockwise from the top.
class MainBoardRightEntranceRadialImage : public Image {
public:
    void WhenCreated() override;
};
