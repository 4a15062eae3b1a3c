// A log that people read: one line each, begun anew when it has grown large.
#pragma once

#include <filesystem>
#include <fstream>
#include <string>

#include "engine/frame/Clock.h"

class LineFile {
public:
    explicit LineFile(std::string name) : name(std::move(name)) {}

    void Write(const std::string& line) {
        if (name.empty()) return;
        std::error_code error;
        if (const auto size = std::filesystem::file_size(name, error);
            !error && size > LargestSize) {
            std::filesystem::rename(name, name + ".old", error);
        }
        std::ofstream(name, std::ios::app) << Clock::UtcNow().ToIso() << ' ' << line << '\n';
    }

private:
    static constexpr std::uintmax_t LargestSize = 4 * 1024 * 1024;
    std::string name;
};
