/*
 * Collects messages from several threads, prints each different line once and counts the errors
 * among them. Error, Warning and Note all pass through Say, which builds the line and stores it
 * under the lock.
 */
#include "Report.h"

#include <algorithm>
#include <cstdio>

namespace content {

void Report::Error(const Place& place, const std::string& text) {
    // Say takes the same lock, which cannot be taken twice by one thread, so it must return before
    // the guard below. A repeated error is counted again though its line is not.
    Say(place, "", text);
    std::lock_guard guard(lock);
    faultyFiles.push_back(place.file);
}

void Report::Warning(const Place& place, const std::string& text) {
    Say(place, "warning: ", text);
}

void Report::Note(const std::string& text) {
    Say({}, "", text);
}

int Report::Errors() const {
    std::lock_guard guard(lock);
    return static_cast<int>(faultyFiles.size());
}

bool Report::HasErrorIn(const std::string& folder) const {
    std::lock_guard guard(lock);
    return std::ranges::any_of(faultyFiles, [&](const std::string& file) {
        // The slashes keep "tables" from matching a folder such as "oldtables".
        return file.find("/" + folder + "/") != file.npos;
    });
}

std::vector<std::string> Report::Lines() const {
    std::lock_guard guard(lock);
    return lines;
}

void Report::Say(const Place& place, const char* kind, const std::string& text) {
    std::string line = place.file;
    if (place.line > 0) line += ":" + std::to_string(place.line);
    if (!place.cell.empty()) line += " [" + place.cell + "]";
    if (!line.empty()) line += ": ";
    line += kind + text;
    // Held over both printing and storing, so both keep the same order.
    std::lock_guard guard(lock);
    if (std::ranges::find(lines, line) != lines.end()) return;
    if (!silent) std::fprintf(stderr, "%s\n", line.c_str());
    lines.push_back(std::move(line));
}

}  // namespace content
