// What the form system asks of features that stand above it. Until a feature is built its answer is
// the one given here: nothing runs, nothing is missing.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

class UIFront {
public:
    virtual ~UIFront() = default;
    static UIFront& Get();
    // For src/game/Fronts.cpp, at the start of a run; it lasts as long as the run.
    static void Install(std::unique_ptr<UIFront> front);

    // The tutorial.
    virtual bool HasTutorialStep() const { return false; }
    virtual bool IsGuideFinished(std::int32_t id) const { return true; }
    virtual void FinishGuide(std::int32_t id) {}
    virtual void ShowEnergyTutorial() {}  // its step 30_0

    // Rewards: a panel is shown, or the panels are still loading.
    virtual bool IsRewardShowing() const { return false; }

    // Energy offers, today's.
    virtual int EnergyPurchases() const { return 0; }
    virtual bool IsMoreEnergyPackTriggered() const { return true; }
    virtual void TriggerMoreEnergyPack() {}      // begins now
    virtual bool HasUsedEndlessEnergy() const { return false; }
    virtual bool HasNextEndlessEnergy() const { return false; }
    virtual bool IsPiggyBankFull() const { return false; }

    // The decoration area that the player works on, and what an area is loaded from.
    virtual int CurrentDecorationArea() const { return 1; }
    virtual std::string DecorationAreaAsset(int area) const { return {}; }
    virtual std::string DecorationObjectAsset(int area) const { return {}; }
};
