// A picture in memory: rows from the top, four bytes a pixel (red, green, blue, alpha).
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"

struct Pixels {
    int width = 0, height = 0;
    std::vector<std::uint8_t> bytes;

    Pixels() = default;
    Pixels(int width, int height)
        : width(width), height(height), bytes(static_cast<std::size_t>(width) * height * 4) {}
    std::uint8_t* At(int x, int y) { return &bytes[(static_cast<std::size_t>(y) * width + x) * 4]; }
    const std::uint8_t* At(int x, int y) const {
        return &bytes[(static_cast<std::size_t>(y) * width + x) * 4];
    }

    void Fill(Colour colour);
    // Copies `from` with its upper left corner at (x, y); it must fit.
    void Put(const Pixels& from, int x, int y);
    // Half as wide and high. Clear pixels do not darken their neighbours.
    Pixels Halved() const;
    void RemoveColour();

    // PNG files. Reading fails with an ordinary error that names the file.
    static Pixels Read(const std::string& file);
    static Vector2Int SizeOf(const std::string& file);
    bool Write(const std::string& file) const;
};
