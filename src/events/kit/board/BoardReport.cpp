/*
 * Collects an event's own numbers, then the player's level and the order wave, and records them
 * with Firebase.
 */
#include "events/kit/board/BoardReport.h"

#include "engine/data/Json.h"
#include "framework/core/GameManager.h"
#include "player/PlayerDataComponent.h"
#include "services/remote/FirebaseComponent.h"

void BoardReport::Send(const std::string& event, const std::vector<Number>& numbers) {
    // Without Firebase the event is dropped before any player data is read.
    if (!GameManager::Firebase) return;
    Json::Object parameters;
    for (const Number& number : numbers) parameters.emplace_back(number.name, number.value);
    parameters.emplace_back("PlayerLevel", GameManager::PlayerData->GetAnimLevel());
    parameters.emplace_back("SingleWave", GameManager::PlayerData->GetOrderSingleWaveRewardIndex());
    GameManager::Firebase->RecordMessageByEvent(event, parameters);
}
