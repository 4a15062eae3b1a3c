// The base of an event's unit in the order bar: a button that opens the event, its countdown, a
// progress bar, a red dot, and the tokens that fly in from orders and merges. A unit says what it
// shows:
//
//   void Refresh(bool skipAnim) override {
//       ShowProgress(Model().GetScore(), Model().GetTarget(), skipAnim);
//       redPoint->SetActive(Model().NewStageReached());
//   }
//
// Its layout takes the style "progress-unit" (content/layouts/mapevents/styles.xml), and
// TokenBarUnitBehaviour puts it into the bar.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "framework/events/CommonEventType.h"
#include "merge/orders/units/MergeBarUnit.h"
#include "ui/widgets/ImageSlot.h"

class CountdownTimer;
class DelayButton;
class Image;
class RectMaskSlider;
class Text;

class ProgressBarUnit : public MergeBarUnit {
public:
    Ref<DelayButton> button;
    Ref<Transform> flyRewardTo;  // where tokens land
    std::string panelName;       // the form that the button opens
    // Each of these may be missing from the layout.
    Ref<CountdownTimer> countDownTimer;
    Ref<RectMaskSlider> progressSlider;
    Ref<Text> progressText;
    Ref<Image> scoreIcon;
    Ref<SceneObject> redPoint;
    std::vector<Ref<SceneObject>> flyItems;  // each has an image and a text; inactive ones are free
    HAS_FIELDS

    // Flies "+count" from a point of the world into the unit. Shows nothing while all `flyItems`
    // are in flight. Several that start together are told apart by `delayStep`. From the order bar
    // it comes straight, and without its count.
    void RewardFly(Vector2 from, int count, int delayStep = 0, bool fromTopBar = false);

    void OnSpawn(const Value& unitData) override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRefresh() override;
    void OnUnspawn() override;
    Transform* TopBarActivityRewardTarget() const override { return flyRewardTo.Get(); }
    void OnTopBarActivityRewardHit() override;

protected:
    // After this event the unit calls OnStatusChange; None for a unit that calls it itself.
    virtual CommonEventType StatusEvent() const = 0;
    virtual bool IsRunning() const = 0;
    virtual std::optional<std::int64_t> EndTime() const = 0;  // Unix seconds
    // Shows the event's state: at spawn, at a status change and when a token lands.
    virtual void Refresh(bool skipAnim) = 0;

    // The picture address of `scoreIcon`; empty keeps the layout's.
    virtual std::string TokenIcon() const { return ""; }
    // The picture of a flight worth `count`.
    virtual std::string FlyingIcon(int /*count*/) const { return TokenIcon(); }
    // How steeply a token hops off the board.
    virtual float HopLift() const { return 0.3f; }
    virtual void OnButtonClick();
    virtual void OnCountdownOver();  // shows "Finished"

    // Shows the event anew, or removes the unit from the bar when the event no longer runs.
    void OnStatusChange();
    // Sets the bar and its text. The bar grows over half a second, and never shrinks slowly.
    void ShowProgress(int score, int target, bool skipAnim, const char* pattern = "{0}/{1}");

private:
    void ShowEvent();
    void TakeBack(SceneObject& flyItem);

    ImageSlot tokenPicture;
    std::vector<ImageSlot> flyingPictures;  // one for each of `flyItems`
};
