// Announces a timed boost: the prop to make, what it brings, and the time left. When the board
// passes its lock as user data, a Ref<BoardLock>, the gift jumps onto the lock as the panel closes.
#pragma once

#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "ui/popups/Popup.h"
#include "ui/widgets/ImageSlot.h"

class BoardLock;
class DelayButton;
class EXCVStyleStageRewardRow;
class Image;
class StagedEventModel;
class Transform;
class Value;

class EventBoostPanel : public Popup {
public:
    Ref<DelayButton> closeButton2;
    Ref<Image> targetPropImg;
    Ref<EXCVStyleStageRewardRow> rewardRow;
    Ref<Transform> animItem;
    Ref<Transform> animItemMidRef;  // where the gift flies first; may be missing
    HAS_FIELDS

    virtual StagedEventModel& Event() const = 0;
    void OnRelease() override;

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void OnTimeOver() override { HideThisForm(); }

private:
    void PlayAnim();

    Ref<BoardLock> boardLockCache;
    ImageSlot targetPicture;
};
