// The farm's lock: the prop that opens a step flies into the strip, and from there into the lock.
#pragma once

#include <optional>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "events/kit/scene/BoardLock.h"
#include "ui/GlobalMaskReason.h"
#include "ui/widgets/ImageSlot.h"

class DelayButton;
class Image;
class PropLogic;
class SceneObject;
class Transform;
struct CopyFlight;

class FarmActivityBoardLock : public BoardLock {
public:
    // A skin may present a prop in front of the board before it opens its step. All may be missing.
    Ref<SceneObject> level4Panel;
    Ref<Transform> lv4PanelRoot;
    Ref<Image> lv4PanelPropImg, lv4PanelBlackBg;
    Ref<DelayButton> lv4Clicker;
    HAS_FIELDS

    // A tap on the panel opens the current step.
    void ShowLv4Panel(int propID);

    void OnInit() override;

protected:
    GlobalMaskReason UnlockMask() const override {
        return GlobalMaskReason::FarmActivityUnlockAnim;
    }
    void Deliver(PropLogic& prop) override;
    void OnStepOpened(int step) override;

private:
    void FlyThroughStrip(int propID, std::optional<Vector2> start, const CopyFlight& toLock);
    void HideLv4Panel(int propID);

    ImageSlot lv4Picture;
};
