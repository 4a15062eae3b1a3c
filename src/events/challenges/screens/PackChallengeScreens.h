// The screens of the pack challenge: what they add to the shared ones.
#pragma once

#include "events/challenges/PackChallengeManager.h"
#include "events/challenges/screens/ChallengeProp.h"
#include "events/challenges/screens/ChallengeScreens.h"

template <class Screen>
using OfPackChallenge = OfChallenge<PackChallengeManager, Screen>;

class PackChallengeEntrance : public OfPackChallenge<ChallengeEntrance> {
    int Priority() const override { return 9400; }
};

// The milestones that are nearest to their goals stand first.
class PackChallengePopUpMenu : public OfPackChallenge<ChallengePopUpMenu> {
    Pace GetPace(const Milestone&) const override { return {.stagger = 0, .slot = 2}; }
    void SortRows(std::vector<Milestone>& rows) const override;
    Json::Member DescribeProgress() const override;
};

// Its task pictures are the cards of one to five stars.
class PackChallengeProp : public ChallengeProp {
public:
    Ref<DelayButton> infoButton;  // explains the reward
    HAS_FIELDS

private:
    void Describe() override;
    void OnInfoButtonClicked();
};

class PackChallengeBuyMenu : public OfPackChallenge<ChallengeBuyMenu> {};
class PackChallengeRewardUnclaimedMenu : public OfPackChallenge<ChallengeRewardUnclaimedMenu> {};
class PackChallengeLastChanceMenu : public OfPackChallenge<ChallengeLastChanceMenu> {};
