// A store file that cannot be read is kept, for whoever can still mend it.
#pragma once

#include <string>
#include <string_view>

// Moves the closed file and its companions to "player.db.damaged-20250301-160000", never over
// another, and says so in the log.
void KeepDamagedStoreAside(const std::string& file, const std::string& damage);

// Whether SQLite's answer means that the file is damaged, and not that the disk is full or locked.
bool IsStoreDamage(int code, std::string_view message);
