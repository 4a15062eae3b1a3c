// The splash's background, which follows the season, and its logo, which follows the language. Both
// are asked for before the screen exists, and never hold up the start for longer than 10 seconds.
#pragma once

#include <string>

#include "engine/base/DateTime.h"
#include "engine/draw/Picture.h"
#include "services/language/Language.h"

namespace SplashArt {
// Which pictures they are.
std::string BackgroundAddress(DateTime localDate);
std::string LogoAddress(Language language);

// Begins to load both for today and the language in force, unless that was done.
void EnsureStarted();
// They are here, or will not come in time.
bool AreReady();
// None before it is here.
PicturePtr GetBackground();
PicturePtr GetLogo();
void Release();
}  // namespace SplashArt
