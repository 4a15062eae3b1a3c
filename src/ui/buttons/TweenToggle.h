// A toggle that gives way under the finger: it changes size or moves aside.
#pragma once

#include "engine/ui/Toggle.h"
#include "ui/buttons/DelayButton.h"

class TweenToggle : public Toggle {
public:
    Ref<Transform> body;
    BtnAnimType btnAnimType = BtnAnimType::Small;
    Vector2 movementV3;  // where the body stands while pressed, for the kinds that keep their size
    FIELDS_AFTER(TweenToggle, Toggle, body | MayBeMissing, btnAnimType | Named("BtnAnimType"),
                 movementV3)

    void OnReset();
    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent& event) override;
    void WhenDestroyed() override;

private:
    Transform& GetBody() const { return body ? *body : GetTransform(); }
};
