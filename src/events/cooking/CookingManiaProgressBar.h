// The shift's score on its way past the three stages, each with its box and its threshold.
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Text;

class CookingManiaProgressBar : public Component {
public:
    Ref<Transform> progressBarMask;
    // One of each for stage 1, 2 and 3.
    std::vector<Ref<Transform>> progressBarSizeRefs;  // the bar's width when the stage is reached
    std::vector<Ref<SceneObject>> closedBoxes, openedBoxes;
    std::vector<Ref<Text>> thresholdTexts;
    Ref<Text> scoreText;
    HAS_FIELDS

    void Refresh();

private:
    float WidthAt(int stage) const;
};
