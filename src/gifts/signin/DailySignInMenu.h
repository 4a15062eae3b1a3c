// The calendar: today's sheet is torn off, the player takes the reward or doubles it with an ad, and
// the track of thirty days moves on. Its user data is true when the tear shall be skipped.
#pragma once

#include <vector>

#include "gifts/signin/DailySignIn.h"
#include "player/items/PendingItemPool.h"
#include "ui/popups/Popup.h"

class DailySignInAccumulatedSignSlider;
class DailySignInCalendarProp;
class ItemPromptBox;
class Skeleton;
class Text;

class DailySignInMenu : public Popup {
public:
    Ref<Text> accumulatedDaysText;
    Ref<DailySignInAccumulatedSignSlider> signSlider;
    std::vector<Ref<DelayButton>> signSliderRewardBoxButtons;
    std::vector<Ref<DailySignInCalendarProp>> calendarProps;
    Ref<ItemPromptBox> itemPromptBox;
    Ref<DelayButton> watchAdsButton, claimButton;
    Ref<Skeleton> skeletonOnWatchAds;
    Ref<SceneObject> todayRewardBackEffect;
    Ref<SceneObject> farewellText;  // in place of the buttons once the day is signed
    HAS_FIELDS

    void OnRelease() override;
    void OnEscapeBtnClicked() override {}

private:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void InitTrack();
    void InitCalendar(bool skipAnimation);
    void ShowPrompt(int box);
    void OnPropAnimFinished();
    void OnPropAnimFinished_SkipAnimVersion();
    void ShowButtons(bool shown);

    DailySignIn::Signed SignDay();
    void OnClaimBtnClicked();
    void OnWatchAdsBtnClicked();
    void ClaimDoubleReward();
    void CreditSecondReward(const MergeItemData& reward);
    void AdvanceTrack(const DailySignIn::Signed& today);
    void PresentBox(const std::vector<MergeItemData>& box);

    Ref<DailySignInCalendarProp> todayCalendarProp;
    PendingItemPool::Unseen unseenBox;  // until the track has reached it
    std::int64_t openedAt = 0;  // the day that is shown is signed, even if it has ended since
};
