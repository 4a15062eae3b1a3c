// Says whether a stage's reward can still be had.
#pragma once

#include "engine/base/Geometry.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Text;

class TaskRewardPromptBox : public Component {
public:
    Ref<Text> promptText;
    HAS_FIELDS

    void OnInit(bool isGet);
    void OnShow(Vector2 worldPosition);
    void OnHide();
    void OnReset();
};
