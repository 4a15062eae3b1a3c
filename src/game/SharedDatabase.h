#pragma once

#include <string>

// When settings.txt names a `database`, the address of a server's gateway (server/README.md), the
// cloud save, the team rank and the sign-in go there. Otherwise they stay in files on this machine.
void UseSharedDatabaseIfSet(const std::string& dataFolder);
