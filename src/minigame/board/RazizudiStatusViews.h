// The small displays around the board: hearts, the three rules, and a tool's button.
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "minigame/rules/RazizudiRuleViolation.h"
#include "ui/effects/TimedEffect.h"

class DelayButton;
class Text;

class RazizudiHeartsView : public Component {
public:
    std::vector<Ref<SceneObject>> lifeImg;  // the full hearts, each above an empty one
    Ref<SceneObject> heartLostParticle;
    HAS_FIELDS

    // A heart that was shown and is gone now bursts.
    void Show(int hearts);
    void OnRelease() { burst.Stop(); }

private:
    TimedEffect burst;
};

class RazizudiRuleBarView : public Component {
public:
    std::vector<Ref<GroupAlpha>> highlight;  // in the order of RazizudiRuleType
    HAS_FIELDS

    void PlayHighlight(RazizudiRuleType rule);
    void StopHighlight();
};

// Shows the charges that are left; without any it offers an ad.
class RazizudiToolButtonView : public Component {
public:
    Ref<DelayButton> button;
    Ref<Text> numText;
    Ref<SceneObject> numRoot, plusMark;
    HAS_FIELDS

    void Show(int count, bool clicksAllowed, bool isUsable);
};
