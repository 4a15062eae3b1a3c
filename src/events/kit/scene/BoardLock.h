// The lock over the clouds of a staged event's board. Its bubble shows the prop that opens the
// current step; while a timed boost runs it is a gift box with a countdown, and the unlock pays the
// boost first. An event says how the prop reaches it.
#pragma once

#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "engine/motion/Tween.h"
#include "events/kit/board/CopyFlight.h"
#include "events/kit/scene/BoardPiece.h"
#include "tables/items/MergeItemData.h"
#include "ui/GlobalMaskReason.h"
#include "ui/widgets/ImageSlot.h"

class CountdownTimer;
class DelayButton;
class GroupAlpha;
class Image;
class Particles;
class PropLogic;
class SceneObject;
class Skeleton;
class Transform;
struct EventUnlockInfo;

class BoardLock : public BoardPiece {
public:
    Ref<Transform> lockTrans, bubbleTrans;
    Ref<Image> targetPropImg;
    Ref<Transform> finishedMark;
    Ref<Particles> hitSE;
    Ref<DelayButton> clicker;
    Ref<SceneObject> lockImgObj, boostModeRootObj;
    Ref<CountdownTimer> boostCountdownTimer;
    Ref<Skeleton> keySpine;  // its clips: idle, active
    Ref<GroupAlpha> boxGroup;
    HAS_FIELDS

    // Opens the current step with this prop. False while an unlock runs.
    bool Unlock(PropLogic& prop);
    void RefreshLockPos();
    // Gift box or padlock.
    void RefreshBoostMode();
    void PlayBoxAppearAnim();
    Vector2 BoostTargetPosition() const;

    void OnInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;
    bool IsPlaying() const override { return isUnlocking; }

protected:
    // Whether a tap opens the boost's panel: while the gift box stands in the lock's place.
    virtual bool LeadsToBoost() const;
    virtual GlobalMaskReason UnlockMask() const = 0;
    // Brings the prop to the lock: ends in FlyToLock, or in CancelUnlock.
    virtual void Deliver(PropLogic& prop) = 0;
    // Releases the clouds that go with the step: its own and those of the next one.
    virtual void OpenSquares(const EventUnlockInfo& step);
    virtual void OnStepOpened(int step) = 0;

    void FlyToLock(int propID, Vector2 from, const CopyFlight& flight = {});
    void CancelUnlock();
    // `plainOnly` leaves the clouds that have nothing beneath them.
    void ReleaseClouds(const EventUnlockInfo& step, bool plainOnly = false) const;
    // Raises the mask and counts as playing, or ends both.
    void SetUnlocking(bool on);

private:
    void OnClick();
    void OnArrived();
    void PresentBoostReward();
    void ShowBoostRewardPanel();
    void Flush();

    ImageSlot targetPicture;
    Tween nudge;
    bool isUnlocking = false;
    std::vector<MergeItemData> boostGift;  // is paid, and shown when the prop has arrived
};
