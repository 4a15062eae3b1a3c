// Skips only at the second tap: the first one widens it to ask.
#pragma once

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class DelayButton;
class Text;

class MergeStorySkipButton : public Component {
public:
    Ref<DelayButton> skipButton;
    Ref<Text> skipInfo;
    Vector2 formerSize{180, 100};
    HAS_FIELDS

    void OnInit(Action<> onSkip);  // which runs at most once
    void OnSkipButtonClicked();
    void Shrink() { SetExpanded(false); }

private:
    void SetExpanded(bool on);

    Action<> onRealSkipAction;
    bool isExpanded = false;
};
