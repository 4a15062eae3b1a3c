// The screens of the energy challenge: what they add to the shared ones.
#pragma once

#include "events/challenges/EnergyChallengeManager.h"
#include "events/challenges/screens/ChallengeProp.h"
#include "events/challenges/screens/ChallengeScreens.h"

// Fixes the manager, so that Rules() returns an EnergyChallengeManager and its Record() reaches
// fields such as useAltMode and coinProgress.
template <class Screen>
using OfEnergyChallenge = OfChallenge<EnergyChallengeManager, Screen>;

class EnergyChallengeEntrance : public OfEnergyChallenge<ChallengeEntrance> {
public:
    Ref<NormalEntranceFlyObject> flyObjectForMergeMaster;
    HAS_FIELDS
    int Priority() const override { return 9500; }

private:
    NormalEntranceFlyObject& ChooseFlyObject() const override;
    // When all is claimed, the button stays up to a progress of 1000 and is hidden from 1001 on.
    bool HidesWhenAllIsClaimed() const override { return Rules().Record().coinProgress > 1000; }
};

class EnergyChallengePopUpMenu : public OfEnergyChallenge<ChallengePopUpMenu> {
    std::string HeadlineTerm() const override;
    Pace GetPace(const Milestone& firstRow) const override;
    Json::Member DescribeProgress() const override;
};

// Its task pictures are the coin and the masters' point.
class EnergyChallengeProp : public ChallengeProp {
    // A row has no Rules() of its own, so this asks EnergyChallengeManager::Instance() for the
    // mode.
    void Describe() override;
};

// This and the next two add only the manager; the shared screens open one another by the
// challenge's name with an ending such as "BuyMenu".
class EnergyChallengeBuyMenu : public OfEnergyChallenge<ChallengeBuyMenu> {};
class EnergyChallengeRewardUnclaimedMenu : public OfEnergyChallenge<ChallengeRewardUnclaimedMenu> {
};
class EnergyChallengeLastChanceMenu : public OfEnergyChallenge<ChallengeLastChanceMenu> {};
