#pragma once

#include <string>

// When settings.txt names a `database`, the cloud save, the team rank and the sign-in go to that
// PostgreSQL server (server/README.md). Otherwise they stay in files on this machine.
void UseSharedDatabaseIfSet(const std::string& dataFolder);
