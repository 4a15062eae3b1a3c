// What the two bank files hold. Each is one binary record under a repeating XOR, which keeps the
// solutions from a casual glance and protects nothing.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "minigame/rules/RazizudiPuzzleLevel.h"

struct RazizudiLevelEntryDto {
    int size = 0, tier = 0, seed = 0, steps = 0;
    std::vector<std::uint8_t> regionMap;  // the region of each cell, row by row
    std::vector<std::uint8_t> solution;   // the column of each row's cat
    FIELDS(RazizudiLevelEntryDto, size, tier, seed, steps, regionMap, solution)

    // Whether the list has the length that `size` asks for, and only numbers below it.
    bool HasSoundRegionMap() const;
    bool HasSoundSolution() const;
    // Both must be sound. The colours are computed unless `colorMap` has one for each region.
    RazizudiPuzzleLevel Build(std::string title, std::vector<int> colorMap = {}) const;
};

struct RazizudiCampaignLevelEntryDto : RazizudiLevelEntryDto {
    std::vector<std::uint8_t> colorMap;  // read for special levels only
    FIELDS(RazizudiCampaignLevelEntryDto, size, tier | Named("rank"), seed, steps, regionMap,
           solution, colorMap)
};

struct RazizudiSpLevelEntryDto : RazizudiCampaignLevelEntryDto {
    static constexpr const char* GuidePattern = "guide";

    int id = 0;
    std::string pattern;
    FIELDS(RazizudiSpLevelEntryDto, id, pattern, size, tier | Named("rank"), seed, steps, regionMap,
           solution, colorMap)
};

struct RazizudiTierBankDto {
    int size = 0, rank = 0;
    std::vector<RazizudiLevelEntryDto> levels;
    FIELDS(RazizudiTierBankDto, size, rank, levels)
};

struct RazizudiCampaignBankDto {
    static constexpr const char* AssetName = "RazizudiCampaignBank";

    int version = 0;
    std::vector<RazizudiSpLevelEntryDto> spLevels;
    std::vector<RazizudiTierBankDto> tierBanks;
    std::vector<RazizudiCampaignLevelEntryDto> campaignLevels;  // level 1 first
    FIELDS(RazizudiCampaignBankDto, version, spLevels, tierBanks, campaignLevels)
};

struct RazizudiLevelBankDto {
    static constexpr const char* AssetName = "RazizudiLevelBank";

    int version = 0, levelCount = 0;
    std::vector<RazizudiLevelEntryDto> levels;
    FIELDS(RazizudiLevelBankDto, version, levelCount, levels)
};

// Unpack answers null for an absent record, and throws on damage.
namespace RazizudiCampaignBankCodec {
std::string Pack(const RazizudiCampaignBankDto& bank);
std::unique_ptr<RazizudiCampaignBankDto> Unpack(const std::string& bytes);
}  // namespace RazizudiCampaignBankCodec

namespace RazizudiLevelBankCodec {
std::string Pack(const RazizudiLevelBankDto& bank);
std::unique_ptr<RazizudiLevelBankDto> Unpack(const std::string& bytes);
}  // namespace RazizudiLevelBankCodec
