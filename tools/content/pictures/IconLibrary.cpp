/*
 * Finds icons by name in one large JSON text and draws them through librsvg and cairo. The first
 * question about an icon loads the text once and notes where each entry's JSON lies; drawing then
 * parses just the entries it needs and follows aliases to the icon that holds the picture. The
 * noted entries and their names are views into `text`, so that string must not change once they
 * are there.
 */
#include "IconLibrary.h"

#include <librsvg/rsvg.h>
#include <cmath>

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "../Compiler.h"

#include "Drawing.h"

namespace content {

namespace {

// The position after the string that opens at `at`. Long strings are the bulk of the file.
std::size_t AfterString(std::string_view text, std::size_t at) {
    for (++at; at < text.size(); ++at) {
        at = text.find('"', at);
        if (at == text.npos) break;
        // A quote ends the string only after an even number of backslashes: in \\" the two make
        // one backslash and the quote closes, in \" the quote belongs to the text.
        std::size_t escapes = 0;
        while (text[at - 1 - escapes] == '\\') ++escapes;
        if (escapes % 2 == 0) return at + 1;
    }
    throw std::runtime_error("the icon package holds an unfinished text");
}

}  // namespace

void IconLibrary::Read() {
    // Several threads may ask at once; the others wait here until the entries stand. If the file
    // is missing, that too counts as done, and the library stays empty.
    std::call_once(once, [this] {
        if (!IsInstalled()) return;
        text = ReadWhole(file);
        ReadSection("\"icons\"", false);
        ReadSection("\"aliases\"", true);
    });
}

// Only notes where each entry stands: parsing a hundred megabytes for two hundred icons would take
// longer than drawing them.
void IconLibrary::ReadSection(std::string_view key, bool areAliases) {
    const std::string_view all = text;
    // The aliases are looked for from the back, which spares a walk through all the icon bodies.
    std::size_t at = areAliases ? all.rfind(key) : all.find(key);
    if (at == all.npos) return;
    at = all.find('{', at);
    if (at == all.npos) return;
    int depth = 0;
    std::string_view name;
    std::size_t begin = 0;
    while (at < all.size()) {
        const char c = all[at];
        // Strings are jumped over whole, so braces inside a picture's text do not disturb the
        // depth. At depth 1 a string is the name of the entry that follows.
        if (c == '"') {
            const std::size_t end = AfterString(all, at);
            if (depth == 1) name = all.substr(at + 1, end - at - 2);
            at = end;
            continue;
        }
        if (c == '{' && ++depth == 2) begin = at;
        if (c == '}') {
            --depth;
            if (depth == 1) entries[name] = {all.substr(begin, at + 1 - begin), areAliases};
            if (depth == 0) return;
        }
        ++at;
    }
}

bool IconLibrary::Has(std::string_view name) {
    Read();
    return entries.contains(name);
}

std::string IconLibrary::Similar(std::string_view name) {
    Read();
    std::string found;
    int count = 0;
    for (const auto& [other, entry] : entries) {
        const std::string_view stem = name.substr(0, name.find('-'));
        // The count rises only for names that match, so at most six are listed.
        if (stem.size() < 3 || other.find(stem) == other.npos || ++count > 6) continue;
        found += (found.empty() ? "" : ", ") + std::string(other);
    }
    return found;
}

void IconLibrary::Draw(std::string_view name, cairo_t* brush, double size) {
    // Some icons' filters fail under a turn or a mirror, so those are drawn upright first.
    cairo_matrix_t matrix;
    cairo_get_matrix(brush, &matrix);
    if (matrix.xy != 0 || matrix.xx < 0) {
        // For a size of 64 turned by 45 degrees without scaling, the hypotenuse is 1 and this
        // gives 1 + 96 = 97 pixels, half as many again as needed, to keep the turned copy sharp.
        const int pixels = 1 + static_cast<int>(1.5 * size * std::hypot(matrix.xx, matrix.yx));
        const Drawing upright(pixels, pixels);
        Draw(name, Brush(upright), pixels);
        cairo_save(brush);
        cairo_scale(brush, size / pixels, size / pixels);
        cairo_set_source_surface(brush, upright.Surface(), 0, 0);
        cairo_paint(brush);
        return cairo_restore(brush);
    }
    Read();
    auto json = nlohmann::json::parse(entries.at(name).json);
    bool mirrored = false;
    // An alias may name another alias; eight steps are the limit, so a ring of them cannot hold
    // the loop. Two flips on the way cancel each other.
    for (int steps = 0; json.contains("parent") && steps < 8; ++steps) {
        mirrored ^= json.value("hFlip", false);
        json = nlohmann::json::parse(entries.at(json["parent"].get<std::string>()).json);
    }
    const double width = json.value("width", 32.0), height = json.value("height", 32.0);
    const std::string svg =
        "<svg xmlns=\"http://www.w3.org/2000/svg\" "
        "xmlns:xlink=\"http://www.w3.org/1999/xlink\" viewBox=\"0 0 " +
        std::to_string(width) + " " + std::to_string(height) + "\">" +
        json.at("body").get<std::string>() + "</svg>";
    GError* error = nullptr;
    RsvgHandle* handle =
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error);
    const RsvgRectangle place{0, 0, size, size};
    cairo_save(brush);
    if (mirrored) {
        cairo_translate(brush, size, 0);
        cairo_scale(brush, -1, 1);
    }
    if (handle) rsvg_handle_render_document(handle, brush, &place, &error);
    cairo_restore(brush);
    if (handle) g_object_unref(handle);
    if (error) {
        // The message belongs to the error and must be copied before that is freed.
        const std::string message = error->message;
        g_error_free(error);
        throw std::runtime_error("the icon \"" + std::string(name) + "\": " + message);
    }
}

}  // namespace content
