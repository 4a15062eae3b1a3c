/*
 * Asks the settings for the password at each call.
 */
#include "tables/GameConfig.h"

#include "framework/util/Settings.h"

std::string GameConfig::EncryptPW() {
    return Settings::GetSecret("CipherPassword", 10);
}
