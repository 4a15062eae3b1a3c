// The sounds of buttons and popups.
#pragma once

#include <string>

// Plays an effect once. Nothing when there is no sound yet.
void PlayUISound(const std::string& effect);
