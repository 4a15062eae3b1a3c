/*
 * Puts the order wave and the player's level at the head of an event's parameters and sends them
 * through Firebase. Both public functions end in Report and differ just in the order of these two.
 */
#include "events/kit/ProgressReport.h"

#include "engine/base/Lists.h"
#include "player/PlayerDataComponent.h"
#include "services/remote/FirebaseComponent.h"

namespace {
Json::Member Wave(const char* key) {
    return {key, GameManager::PlayerData->GetOrderSingleWaveRewardIndex()};
}

Json::Member Level() {
    return {"PlayerLevel", GameManager::PlayerData->GetAnimLevel()};
}

// `parameters` is a copy, so the caller's extras can be appended to it.
void Report(const std::string& event, Json::Object parameters, const Json::Object& more) {
    AddAll(parameters, more);
    GameManager::Firebase->RecordMessageByEvent(event, parameters);
}
}  // namespace

void ReportWithWave(const std::string& event, const char* waveKey, const Json::Object& more) {
    Report(event, {Wave(waveKey), Level()}, more);
}

void ReportWithLevel(const std::string& event, const char* waveKey, const Json::Object& more) {
    Report(event, {Level(), Wave(waveKey)}, more);
}
