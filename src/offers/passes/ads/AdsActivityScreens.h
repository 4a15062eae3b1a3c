// The ad pass's button on the map, and its popup with the day's steps.
#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "offers/kit/OfferEntrance.h"
#include "ui/popups/Popup.h"

class CountdownTimer;
class DelayButton;
class ItemSlot;
class SceneObject;
class Text;
struct RewardAdEarnedRewardEventArgs;

class AdsActivityEntrance : public OfferEntrance {
public:
    Ref<SceneObject> freeText, loadingText, finishedText;
    HAS_FIELDS

    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnCountdownOver() override { UpdateObj(); }  // only the pause is over
    void UpdateObj() override;

private:
    float accumulatedCheckInterval = 0;
};

class AdsActivityNode : public Component {
public:
    Ref<DelayButton> button;
    Ref<ItemSlot> reward;
    Ref<SceneObject> backYellow;  // marks the next step
    Ref<SceneObject> effectRoot, checkMark;
    HAS_FIELDS

    void Refresh(int id, bool canWatch);
};

class AdsActivityPopUp : public Popup {
public:
    std::vector<Ref<AdsActivityNode>> nodeList;
    Ref<DelayButton> watchAdsButton, buyButton;
    Ref<Text> priceText;
    Ref<CountdownTimer> adsCountdownTimer;
    Ref<SceneObject> notFinishedRoot, finishedRoot, countDownRoot, grayAndLoadingButton;
    HAS_FIELDS

    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;

protected:
    void OnOpen(const Value& userData) override;
    void OnTimeOver() override;

private:
    void Refresh();
    void OnWatchAdsButtonClicked();
    void OnRewardAdEarned(const RewardAdEarnedRewardEventArgs& outcome);
    void OnBuyButtonClicked();
    void Redeem();

    float accumulatedCheckInterval = 0;
    bool isAdShowing = false;
    int stepOfAd = 0, dayOfAd = 0;  // it pays that step, even if it outlasts the day
};
