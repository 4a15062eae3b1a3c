// Bases of the full screens. A screen that another one of its layer covers is hidden meanwhile:
// it hears OnHide, and OnShow when it comes back. Buttons are therefore bound in OnShow, or cleared
// in OnRelease alone.
#pragma once

#include "ui/forms/UIForm.h"

class LayerForm : public UIForm {
public:
    explicit LayerForm(UIFormType layer) : layer(layer) {}
    void WhenCreated() override;
    void OnHide(const Action<>& hidden, const Value& userData) override;
    void OnCover() override;
    void OnReveal() override;

private:
    const UIFormType layer;
};

class CenterForm : public LayerForm {
public:
    CenterForm() : LayerForm(UIFormType::CenterUI) {}
};

// For screens above those.
class CenterAboveForm : public LayerForm {
public:
    CenterAboveForm() : LayerForm(UIFormType::CenterAboveUI) {}
};
