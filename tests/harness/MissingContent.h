// The game plays on without a text, a picture, a sound, an effect, a layout or a table's row, and
// only tells its log. This listens there, for tests that play with the real content.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/base/EngineLog.h"

class MissingContent : public Living {
public:
    MissingContent() { EngineLog::Heard().Add(On(this, &MissingContent::Hear)); }

    // What a test lacks on purpose, by a part of its line: a screen of the test's own, say.
    void Allow(std::string part) { allowed.push_back(std::move(part)); }
    // The log's lines about all else.
    std::set<std::string> Lines() const {
        std::set<std::string> others = lines;
        for (auto& part : allowed)
            std::erase_if(others, [&](auto& line) { return line.find(part) != line.npos; });
        return others;
    }

private:
    void Hear(LogLevel, std::string line) {
        for (const char* sign : {"there is no text for", "There is no picture", "there is no asset",
                                 "sound is missing", "layout is missing", "Not Found In DT"})
            if (line.find(sign) != line.npos) lines.insert(line);
    }
    std::set<std::string> lines;
    std::vector<std::string> allowed;
};
