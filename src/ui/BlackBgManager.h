// The dark backdrop behind reward panels: fades in and out, and can be tapped.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

#include "engine/base/Action.h"

class Button;
class Image;

class BlackBgManager : public Component {
public:
    Ref<Button> clickButton;
    HAS_FIELDS

    bool IsShowing() const { return isShowing; }  // the fade-in runs
    // A fade time of 0 shows it at once. During a fade-out it takes over at the new alpha.
    void OnShow(float fadeTime, bool interactable, float bgAlpha);
    // The action runs first, in any case.
    void OnHide(float fadeTime, const Action<>& hideStart = {});

private:
    Image& GetImage() const;
    void Show(float alpha);
    bool isShowing = false, isHiding = false;
    bool isLocked = false;  // shows and hides are ignored
};
