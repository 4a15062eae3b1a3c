/*
 * Turns the banks' stored records into puzzle levels and packs or unpacks whole banks. Unpacking
 * undoes the XOR first and then reads the binary record, the reverse of packing. The soundness
 * checks come before Build, which indexes both lists by size without checking them itself.
 */
#include "minigame/banks/RazizudiBankDtos.h"

#include <algorithm>

#include "engine/data/RecordBinary.h"

namespace {
constexpr std::string_view CampaignXorKey = "CatsNapInSunnyGardens#1";
constexpr std::string_view LevelXorKey = "OneCatForEachColour!";
constexpr int LargestSize = 255;

std::string ApplyXor(std::string bytes, std::string_view key) {
    // The key starts again when it runs out, and applying it twice restores the bytes, so Pack and
    // Unpack share this function. The two banks have different keys and cannot be unpacked with
    // each other's codec.
    for (std::size_t i = 0; i < bytes.size(); ++i) bytes[i] ^= key[i % key.size()];
    return bytes;
}

bool IsSoundSize(int size) {
    return size >= 1 && size <= LargestSize;
}

bool AreAllBelow(const std::vector<std::uint8_t>& numbers, int limit) {
    return std::all_of(numbers.begin(), numbers.end(), [&](int each) { return each < limit; });
}
}  // namespace

bool RazizudiLevelEntryDto::HasSoundRegionMap() const {
    // The size is tested first: at most 255, its square is 65025 and cannot overflow, whatever
    // number the record held.
    return IsSoundSize(size) && std::ssize(regionMap) == size * size &&
           AreAllBelow(regionMap, size);
}

bool RazizudiLevelEntryDto::HasSoundSolution() const {
    return IsSoundSize(size) && std::ssize(solution) == size && AreAllBelow(solution, size);
}

RazizudiPuzzleLevel RazizudiLevelEntryDto::Build(std::string title,
                                                 std::vector<int> colorMap) const {
    RazizudiPuzzleLevel level{
        .Title = std::move(title), .Tier = tier, .Seed = seed, .Steps = steps};
    for (int row = 0; row < size; ++row) {
        const auto first = regionMap.begin() + row * size;
        level.Regions.emplace_back(first, first + size);
        // The stored column becomes a cell index over the whole board: row 2 with column 3 on a
        // board of size 5 is cell 13. Going row by row leaves the cats ordered from the top.
        level.Solution.push_back(row * size + solution[row]);
    }
    level.ColorMap = std::ssize(colorMap) == size
                         ? std::move(colorMap)
                         : RazizudiColorMapGenerator::ComputeForV3Palette(level.Regions);
    return level;
}

std::string RazizudiCampaignBankCodec::Pack(const RazizudiCampaignBankDto& bank) {
    return ApplyXor(RecordBinary::Write(bank), CampaignXorKey);
}

std::unique_ptr<RazizudiCampaignBankDto> RazizudiCampaignBankCodec::Unpack(
    const std::string& bytes) {
    return RecordBinary::Read<RazizudiCampaignBankDto>(ApplyXor(bytes, CampaignXorKey));
}

std::string RazizudiLevelBankCodec::Pack(const RazizudiLevelBankDto& bank) {
    return ApplyXor(RecordBinary::Write(bank), LevelXorKey);
}

std::unique_ptr<RazizudiLevelBankDto> RazizudiLevelBankCodec::Unpack(const std::string& bytes) {
    return RecordBinary::Read<RazizudiLevelBankDto>(ApplyXor(bytes, LevelXorKey));
}
