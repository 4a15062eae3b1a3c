// Sends an analytics event that begins with the player's order wave and level.
#pragma once

#include <string>

#include "engine/data/Json.h"

// `waveKey` is spelt differently from event to event: "Singlewave", "SingleWave".
void ReportWithWave(const std::string& event, const char* waveKey, const Json::Object& more = {});
