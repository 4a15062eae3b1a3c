// Tells when something comes into view and when it leaves.
#pragma once

#include "engine/base/Action.h"
#include "engine/scene/Component.h"

class UiVisible : public Component {
public:
    Action<bool> OnChangeVisibleCallback;
    bool IsVisible() const { return isVisible; }
    void LateInFrame() override;
    void WhenDisabled() override { Change(false); }

private:
    void Change(bool visible);
    bool isVisible = false;
};
