// Rewarded ads, as the player's own screens offer them. Without ads there is never one to watch.
#pragma once

#include <string>

#include "framework/core/Front.h"

class AdsFront : public Front<AdsFront> {
public:
    virtual bool CheckRewardedAdIsLoaded() const { return false; }
    // The outcome is fired as RewardAdEarnedRewardEventArgs, which carries `rewardType`.
    virtual bool ShowRewardedAd(const std::string& /*rewardType*/) { return false; }

    virtual bool AllowDecorationStarChest() const { return false; }

    // What the player paid for. The group's number rises with it: from 2000 on it was much.
    virtual bool IsRemoveAds() const { return false; }
    virtual int PlayerIAPGroupCode() { return 0; }
    virtual bool IsSmallRPlayerIAPGroupCode(int /*code*/) const { return false; }
};
