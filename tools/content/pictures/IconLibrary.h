// The npm package of glossy icons: some three thousand SVG pictures in one large JSON file.
#pragma once

#include <filesystem>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

#include "Drawing.h"

namespace content {

class IconLibrary {
public:
    // Nothing is read until an icon is asked for.
    explicit IconLibrary(std::filesystem::path file) : file(std::move(file)) {}

    bool IsInstalled() const { return std::filesystem::exists(file); }
    bool Has(std::string_view name);
    // Draws an icon into the square from 0,0 to size,size of the brush's own units. The icon must
    // be there.
    void Draw(std::string_view name, cairo_t* brush, double size);
    // Names that a designer may have meant.
    std::string Similar(std::string_view name);

private:
    struct Entry {
        std::string_view json;
        bool isAlias = false;
    };
    void Read();
    void ReadSection(std::string_view key, bool areAliases);

    std::filesystem::path file;
    std::once_flag once;
    std::string text;
    std::unordered_map<std::string_view, Entry> entries;
};

}  // namespace content
