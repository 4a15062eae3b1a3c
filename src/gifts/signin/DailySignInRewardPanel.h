// A reward panel that offers to double what it shows for an ad, and credits that itself. The calendar
// has buttons of its own and does not ask for it.
#pragma once

#include "rewards/RewardPanel.h"

class Skeleton;
struct RewardAdEarnedRewardEventArgs;

class DailySignInRewardPanel : public RewardPanel {
public:
    Ref<DelayButton> watchAdsButton;
    Ref<Skeleton> skeletonOnWatchAds;
    Ref<RewardArea> rewardArea;
    HAS_FIELDS

    RewardArea* CustomRewardArea() override { return rewardArea.Get(); }
    void OnShow(RewardArea& area, Action<> onShowComplete) override;
    void OnHide(bool quickHide, Action<> onHideComplete, Action<> onBlackBgHideStart) override;
    void SetOnClickEvent(Action<> onClick) override;
    void ClearOnClickEvent() override;

private:
    void OfferButtons();
    void HideButtons();
    void OnRewardAdEarned(const RewardAdEarnedRewardEventArgs& outcome);

    Action<> onClickActionCache;
};
