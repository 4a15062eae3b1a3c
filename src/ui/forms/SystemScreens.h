// Forms that the UI service shows by itself.
#pragma once

#include "ui/forms/UIForm.h"

class Button;

// Lies over the screens and catches touches while a step of the queue begins.
class GlobalMaskPanel : public UIForm {
public:
    Ref<Button> blackBG;
    HAS_FIELDS

    GlobalMaskPanel() { UIType = UIFormType::GeneralUI; }
    bool IsAutoRelease() const override { return false; }
    void OnShow(const ShowAction& shown, const Value& userData) override;
    void OnHide(const Action<>& hidden, const Value& userData) override;
    void OnClose() override;
    void OnRelease() override;
};

// Frames the picture where the screen is wider than the game: on tablets.
class FuzzyBoundary : public UIForm {
public:
    FuzzyBoundary() { UIType = UIFormType::GeneralUI; }
    void OnShow(const ShowAction& shown, const Value& userData) override;
    void OnHide(const Action<>& hidden, const Value& userData) override;
    void OnDepthChanged(int uiGroupDepth, int depthInUIGroup) override;
};
