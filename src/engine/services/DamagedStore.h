// A store file that cannot be read is kept, for whoever can still mend it.
#pragma once

#include <string>

// Moves the closed file and its companions to "player.db.damaged-20250301-160000", never over
// another, and says so in the log.
void KeepDamagedStoreAside(const std::string& file, const std::string& damage);
