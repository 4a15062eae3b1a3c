// Whole saves as files, enciphered like the one in the cloud. They lie in "saves" in the data folder,
// or where the setting "console.saves" says, as NAME.save. They are not among the game's assets,
// because each installation has a cipher of its own.
#pragma once

#include <string>

#include "player/saves/SaveDataUtil.h"

namespace TestSaves {
// Names are letters, digits, "_" and "-".
bool Export(const std::string& name);
// Replaces all that the player has, and quits. A file that is missing or cannot be read changes
// nothing, and the game goes on.
bool LoadAndQuit(const std::string& name, SaveDataUtil::GameTime time);
// Opens a mail with the save in clear to the setting "console.mailbox"; without one, does nothing.
void Mail();
void ClearAllAndQuit();
}  // namespace TestSaves
