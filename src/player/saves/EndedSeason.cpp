#include "player/saves/EndedSeason.h"

#include "engine/data/Base64.h"
#include "engine/data/RecordBinary.h"
#include "engine/services/Preferences.h"
#include "framework/core/Log.h"

namespace {
std::string KeyOf(const std::string& name) {
    return "EndedSeason." + name;
}
}  // namespace

void EndedSeason::Keep(const std::string& name, const RecordType& type, const void* record) {
    Preferences::SetText(KeyOf(name), Base64::Write(RecordBinary::Write(type, record)));
}

bool EndedSeason::Read(const std::string& name, const RecordType& type, void* record) {
    const auto bytes = Base64::Read(Preferences::GetText(KeyOf(name)));
    if (!bytes || bytes->empty()) return false;
    try {
        return RecordBinary::Read(type, record, *bytes);
    } catch (const RecordError& damage) {
        Log::Error("The ended season {0} cannot be read: {1}", name, damage.what());
        return false;
    }
}
