// SHA-256 of a file as 64 hexadecimal digits: how the catalog of remote content knows a file.
#pragma once

#include <string>

std::string HashOfFile(const std::string& file);
