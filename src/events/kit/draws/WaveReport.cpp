/*
 * Joins the two player values and the caller's own entries, in that order, into one list for
 * Firebase. The player data and Firebase components must exist by then.
 */
#include "events/kit/draws/WaveReport.h"

#include "player/PlayerDataComponent.h"
#include "services/remote/FirebaseComponent.h"

void ReportWithWave(const std::string& event, const char* waveKey, const Json::Object& more) {
    const PlayerDataComponent& player = *GameManager::PlayerData;
    Json::Object parameters{{waveKey, player.GetOrderSingleWaveRewardIndex()},
                            {"PlayerLevel", player.GetAnimLevel()}};
    parameters.insert(parameters.end(), more.begin(), more.end());
    GameManager::Firebase->RecordMessageByEvent(event, parameters);
}
