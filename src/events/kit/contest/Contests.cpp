/*
 * Gives all contests one way to ask for the time, the player's progress and the phase, and to
 * report events.
 */
#include "events/kit/contest/Contests.h"

#include "framework/core/TimeUtil.h"
#include "player/PlayerDataComponent.h"
#include "services/remote/FirebaseComponent.h"

namespace Contests {
std::int64_t Now() {
    return TimeUtil::GetRecentTimeStampInSeconds();
}

ContestPhase PhaseOf(std::int64_t endOfDays, bool isInRound) {
    // The end is exclusive: with an end of 1000, second 999 is still open and second 1000 is not.
    if (Now() < endOfDays) return ContestPhase::Open;
    return isInRound ? ContestPhase::LastChance : ContestPhase::Over;
}

int ShownLevel() {
    return GameManager::PlayerData->GetAnimLevel();
}

int Level() {
    return GameManager::PlayerData->GetLevel();
}

int Wave() {
    return GameManager::PlayerData->GetOrderSingleWaveRewardIndex();
}

void Report(const std::string& event, const Json::Object& parameters) {
    GameManager::Firebase->RecordMessageByEvent(event, parameters);
}

bool RefreshTimer::IsDue(float elapseSeconds) {
    accumulatedTime += elapseSeconds;
    if (accumulatedTime < period) return false;
    // The surplus is dropped: with a period of 1, two steps of 0.7 say yes once and begin again at
    // 0. A long frame also gives a single yes.
    accumulatedTime = 0;
    return true;
}
}  // namespace Contests
