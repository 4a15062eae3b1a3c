/*
 * Switches a full screen off while it is covered and on again when it is revealed, by way of its
 * ordinary OnHide and OnShow.
 */
#include "ui/forms/CenterForm.h"

#include "engine/scene/SceneObject.h"
#include "ui/GameUIComponent.h"
#include "ui/forms/UIGroup.h"

void LayerForm::WhenCreated() {
    UIType = layer;
    UIForm::WhenCreated();
}

void LayerForm::OnHide(const Action<>& hidden, const Value& userData) {
    OnReset();
    GetObject().SetActive(false);
    UIForm::OnHide(hidden, userData);
}

void LayerForm::OnCover() {
    if (UIGroup::TopForm(layer)) {
        GetObject().SetActive(false);
        OnHide({}, {});
    }
    // Comes last, as UIForm::OnCover rests the masks only if the object is already inactive.
    UIForm::OnCover();
}

void LayerForm::OnReveal() {
    GetObject().SetActive(true);
    OnShow({}, {});
    UIForm::OnReveal();
}
