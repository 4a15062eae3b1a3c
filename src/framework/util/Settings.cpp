/*
 * Keeps the settings in a map filled from one text file, and adds drawn secrets to both. Load must
 * come first, as it names the file and empties the map; reads then come from memory. GetSecret
 * reads the file again when it lacks a value, and draws and appends one only if that finds none.
 * Failures to write are logged and the game goes on with the value in memory.
 */
#include "framework/util/Settings.h"

#include <filesystem>
#include <fstream>

#include <openssl/rand.h>

#include "engine/base/EngineLog.h"
#include "framework/core/FrameworkError.h"

namespace {
std::string settingsFile;
std::map<std::string, std::string, std::less<>> values;

std::string Trimmed(std::string_view text) {
    constexpr std::string_view blanks = " \t\r";
    const auto first = text.find_first_not_of(blanks);
    if (first == std::string_view::npos) return {};
    return std::string(text.substr(first, text.find_last_not_of(blanks) - first + 1));
}

std::string DrawText(int length) {
    static constexpr char letters[] =
        "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";
    std::string text(static_cast<std::size_t>(length), '\0');
    if (RAND_bytes(reinterpret_cast<unsigned char*>(text.data()), length) != 1) {
        throw FrameworkError("No random numbers for a new secret.");
    }
    // 256 is a multiple of 64, so the remainder favours no letter: each one stands for exactly
    // four byte values.
    for (char& sign : text) sign = letters[static_cast<unsigned char>(sign) % 64];
    return text;
}

// The file holds secrets. A failure is no reason not to play.
void CloseToOthers() {
    using std::filesystem::perms;
    std::error_code failed;
    if (!std::filesystem::exists(settingsFile, failed)) return;
    const perms now = std::filesystem::status(settingsFile, failed).permissions();
    // A file already closed to group and others keeps its mode, even one that its owner may only
    // read.
    if (failed || (now & (perms::group_all | perms::others_all)) == perms::none) return;
    std::filesystem::permissions(settingsFile, perms::owner_read | perms::owner_write, failed);
    if (failed) EngineLog::Warning("Others can read the settings file {0}.", settingsFile);
}

bool EndsInsideALine() {
    std::ifstream file(settingsFile, std::ios::binary);
    // Seeking fails in an absent or empty file, which therefore counts as not inside a line.
    return file.seekg(-1, std::ios::end) && file.get() != '\n';
}

void Append(const std::string& name, const std::string& value) {
    // Without a file name, a drawn secret lasts only until the next Load or the end of the run.
    if (settingsFile.empty()) return;
    const std::string line = (EndsInsideALine() ? "\n" : "") + name + " = " + value + "\n";
    std::ofstream(settingsFile, std::ios::app).flush();  // a new file is closed before it is filled
    CloseToOthers();
    if (!(std::ofstream(settingsFile, std::ios::app) << line << std::flush))
        EngineLog::Warning("The settings file {0} can not be written.", settingsFile);
}

void ReadFile() {
    CloseToOthers();
    std::ifstream lines(settingsFile);
    for (std::string line; std::getline(lines, line);) {
        const auto equals = line.find('=');
        // This also skips remarks that contain an equals sign, such as "# a = b".
        if (equals == std::string::npos || Trimmed(line).starts_with('#')) continue;
        // Only the first equals sign divides the line, so "key = a=b" gives "a=b". A later line
        // for the same name wins, and names the file does not mention keep their values, which the
        // second reading in GetSecret relies on.
        values[Trimmed(std::string_view(line).substr(0, equals))] =
            Trimmed(std::string_view(line).substr(equals + 1));
    }
}
}  // namespace

void Settings::Load(const std::string& file) {
    settingsFile = file;
    values.clear();
    ReadFile();
}

std::string Settings::Get(std::string_view name) {
    auto found = values.find(name);
    return found == values.end() ? std::string() : found->second;
}

std::string Settings::GetSecret(std::string_view name, int length) {
    // The game of another store may have drawn it since the file was read. Secrets that could not be
    // written stay, or what they have enciphered would be lost at once.
    if (Get(name).empty()) ReadFile();
    // The entry is made empty if absent. Should DrawText throw, it stays empty and the next call
    // tries again; `length` matters only for a newly drawn value.
    std::string& value = values[std::string(name)];
    if (value.empty()) {
        value = DrawText(length);
        Append(std::string(name), value);
    }
    return value;
}
