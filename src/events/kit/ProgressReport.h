// Sends analytics events that tell how far the player is. Which of the two comes first, and how the
// wave is spelt, differs from event to event: "Singlewave", "SingleWave", "singlewave".
#pragma once

#include <string>

#include "engine/data/Json.h"

// Wave, level, and the rest.
void ReportWithWave(const std::string& event, const char* waveKey, const Json::Object& more = {});
// Level, wave, and the rest.
void ReportWithLevel(const std::string& event, const char* waveKey, const Json::Object& more = {});
