// The label that floats up after the multiplier has changed. It takes no touches and hides itself.
#pragma once

#include <vector>

#include "ui/forms/UIForm.h"

class GroupAlpha;
class LocalizedText;

class MultiEnergyWeakHintMenu : public UIForm {
public:
    Ref<Transform> root;
    Ref<GroupAlpha> rootCg;
    std::vector<Ref<SceneObject>> imgs;  // for 1, 2, 4 and 8
    Ref<LocalizedText> weakHintText;
    Vector2 newStartPos;
    float voffset = 0, sizePercentage = 100;  // of the words between {0} and {1}
    HAS_FIELDS

    void ShowHint(int multiplier);
    bool IsFullScreen() const override { return false; }
    void OnRelease() override;

private:
    void SetHintText(const std::string& term);
    void ResetAll();
};
