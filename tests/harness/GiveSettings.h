// The settings of an installation, for the length of a test.
#pragma once

#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "framework/util/Settings.h"

class GiveSettings {
public:
    explicit GiveSettings(const std::string& lines) {
        std::ofstream(file) << lines;
        Settings::Load(file);
    }
    ~GiveSettings() {
        Settings::Load("");
        std::filesystem::remove(file);
    }
    GiveSettings(const GiveSettings&) = delete;

private:
    const std::string file =
        std::filesystem::temp_directory_path() / ("settings" + std::to_string(getpid()));
};
