// The fever. With each wave of seven orders a challenge begins: the player spends energy toward a
// target. Reaching it, or the wave's last order, starts two hours in which the generators that the
// orders need never tire and their instruments cook ten times as fast. A player who finishes the
// wave within the fever carries it on as a relay: one order at a time, two hours each.
#pragma once

#include "events/fever/FeverModeModel.h"
#include "framework/core/Singleton.h"

class FeverModeManager : public FeverMode, public Singleton<FeverModeManager> {
public:
    static constexpr std::int64_t FEVER_MODE_DURATION_IN_SECONDS = 7200;
    static constexpr std::int64_t FEVER_RELAY_MODE_DURATION_IN_SECONDS = 7200;
    static constexpr int FEVER_MODE_INSTRUMENT_SPEED_MULTIPLIER = 10;
    static constexpr int OrdersOfAWave = 7;  // the first two waves are smaller, and have no fever

    // While false, nothing below changes the state.
    static bool FunctionIsOn();
    static const FeverModeModelData& Record() { return FeverModeModel::Instance().Data; }
    static void Tell(FeverEventType type);

    FeverModeEnum RecentFeverMode() const override { return Record().recentFeverMode; }
    bool IsChallenging() const;  // for the fever or for the relay
    std::int64_t GetFeverModeEndTimeStamp() const;
    std::int64_t GetFeverRelayModeEndTimeStamp() const;
    // What countdowns run to: the end of the period, or of the week while a challenge waits.
    std::int64_t GetDeadline() const;

    // ---- From state to state

    // New orders start the challenge; those that come within a fever start the relay's.
    void OnNewWave();
    void EnterChallengingFeverMode();
    void EnterChallengingFeverRelayMode();
    void UseEnergy(int value);
    // Shows the start panel; `afterPanel` runs when that has hidden or failed to show.
    void EnterFeverMode(Action<> afterPanel = {});
    void EnterFeverRelayMode();
    // Starts the next relay period, if the relay runs or waits.
    void OnFinishMainLineTask();
    // Ends a period whose time is over.
    void Update();
    // The week is over: the counted energy is lost.
    void TryResetChallengingFeverMode();
    // Reports how often fever and relay began during that wave, counts anew, and begins the next
    // one: before the player opens the dish, since the fever may run out until then.
    void OnWavePaid(int wave);
    void Debug_ExitFeverMode();

    // ---- What it works on

    bool TargetTaskIsRelated(int orderID) const override;
    bool TargetGeneratorIsRelated(int propID) const;
    bool TargetCookingInstrumentIsRelated(int propID) const;
    bool IsFeverModeTarget(const MergePropData& prop) const override;
    std::int64_t GetPassedCookingTimeApplyingFeverMode(std::int64_t start, std::int64_t now,
                                                       int instrumentID) const override;

private:
    bool IsBurning() const;  // a fever or a relay period runs
    std::int64_t PeriodStart() const;
    void SetRecentFeverMode(FeverModeEnum mode);
    void KeepCookedTime();
    void AimAt(const std::vector<int>& orderIDs);
};
