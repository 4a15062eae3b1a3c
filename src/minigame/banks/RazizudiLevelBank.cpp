/*
 * Turns the bytes of the level bank into finished levels at the load and serves them by index.
 * Parse unpacks the entries and sends them one by one through BuildLevel, which throws at the
 * first unsound one, so the list is replaced whole or not at all. Get and FindFirstIndexBySize
 * then only read that list.
 */
#include "minigame/banks/RazizudiLevelBank.h"

#include <algorithm>

#include "framework/core/FrameworkError.h"
#include "framework/core/Log.h"

namespace {
RazizudiPuzzleLevel BuildLevel(const RazizudiLevelEntryDto& entry, std::size_t index) {
    const auto error = [&](const std::string& fault) {
        return FrameworkError(Format("Razizudi level {0}: {1}", index, fault));
    };
    // Held in 64 bits, so that the square of a 32-bit size stays exact in the length check.
    const std::int64_t size = entry.size;
    if (std::ssize(entry.regionMap) != size * size)
        throw error(Format("regionMap length must be {0}.", size * size));
    if (std::ssize(entry.solution) != size)
        throw error(Format("solution length must be {0}.", size));
    for (const int region : entry.regionMap)
        if (region >= size) throw error(Format("invalid region id {0}.", region));
    if (!entry.HasSoundSolution()) throw error("invalid solution.");

    RazizudiPuzzleLevel level =
        entry.Build(Format("{0}x{1} Tier {2} #{3}", size, size, entry.tier, entry.seed));
    if (const std::string fault = level.FindSolutionFault(); !fault.empty()) throw error(fault);
    return level;
}
}  // namespace

bool RazizudiLevelBank::Parse(const std::string& bytes) {
    const auto read = RazizudiLevelBankCodec::Unpack(bytes);
    if (!read || read->levels.empty()) {
        Log::Error("Razizudi: level bank has no entries.");
        return false;
    }
    // Built aside, so a throw from BuildLevel leaves the earlier list in place.
    std::vector<RazizudiPuzzleLevel> built;
    for (const auto& entry : read->levels) built.push_back(BuildLevel(entry, built.size()));
    levels = std::move(built);
    return true;
}

const RazizudiPuzzleLevel& RazizudiLevelBank::Get(int index) const {
    RequireReady();
    // The clamp needs at least one level, which Parse ensures by refusing an empty bank. With 10
    // levels, index 12 gives level 9 and -3 gives level 0.
    return levels[std::clamp(index, 0, Count() - 1)];
}

int RazizudiLevelBank::FindFirstIndexBySize(int size) const {
    for (int index = 0; index < Count(); ++index)
        if (levels[index].Size() == size) return index;
    return 0;
}
