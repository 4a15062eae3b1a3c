/*
 * Keeps the unpacked campaign bank and builds playable levels from its three lists: campaign
 * levels by number, special levels by id or pattern, and tier levels by size, rank and index.
 * Entries are checked when a level is asked for, not at parsing, so one bad entry spoils only its
 * own level. The builders end in BuildTierLevel, which throws on an unsound entry. The look-ups
 * need a bank that is ready.
 */
#include "minigame/banks/RazizudiCampaignBank.h"

#include <algorithm>

#include "framework/core/FrameworkError.h"
#include "framework/core/Log.h"

namespace {
// Colours that were chosen by hand; the guide's texts name theirs.
namespace RazizudiAuthorColorMaps {
std::vector<int> TryGetCampaignOverride(int campaignLevel) {
    static const std::vector<int> maps[] = {
        {0, 1, 2, 9}, {1, 0, 9, 7}, {5, 11, 9, 1, 7}, {1, 9, 0, 8, 2}, {8, 0, 1, 5, 9, 2}};
    // Levels beyond the list get an empty map, which makes Build compute the colours. A map is
    // also passed over when its length is not the board's size: the four colours of level 1 count
    // only on a 4x4 board.
    if (campaignLevel < 1 || campaignLevel > std::ssize(maps)) return {};
    return maps[campaignLevel - 1];
}

std::vector<int> TryGetGuideOverride() {
    return {1, 7, 0, 9};
}
}  // namespace RazizudiAuthorColorMaps

// A solution that breaks the rules is refused too: such a level could never be won.
RazizudiPuzzleLevel BuildTierLevel(const RazizudiLevelEntryDto& entry, int index, std::string title,
                                   std::vector<int> authorColorMap) {
    const auto invalid = [&](const char* member) {
        return FrameworkError(Format("Razizudi campaign level {0}x{1} rank {2} #{3}: invalid {4}.",
                                     entry.size, entry.size, entry.tier, index, member));
    };
    // Both checks must come before Build, which reads the lists by index. The rules of the puzzle
    // can only be tested afterwards, on the finished level.
    if (!entry.HasSoundRegionMap()) throw invalid("regionMap");
    if (!entry.HasSoundSolution()) throw invalid("solution");
    RazizudiPuzzleLevel level = entry.Build(std::move(title), std::move(authorColorMap));
    if (!level.FindSolutionFault().empty()) throw invalid("solution");
    return level;
}

bool IsGuide(const RazizudiSpLevelEntryDto& entry) {
    return entry.pattern == RazizudiSpLevelEntryDto::GuidePattern;
}

RazizudiPuzzleLevel BuildSpLevel(const RazizudiSpLevelEntryDto& entry, const std::string& prefix) {
    std::vector<int> colours(entry.colorMap.begin(), entry.colorMap.end());
    // The guide's own stored colours are ignored in favour of the fixed ones; other special levels
    // keep what the bank holds.
    if (IsGuide(entry)) colours = RazizudiAuthorColorMaps::TryGetGuideOverride();
    return BuildTierLevel(entry, entry.id, Format("{0} {1}x{2}", prefix, entry.size, entry.size),
                          colours);
}

// A later entry with the same id takes the place of the earlier one.
std::vector<RazizudiSpLevelEntryDto> OnePerId(const std::vector<RazizudiSpLevelEntryDto>& entries) {
    std::vector<RazizudiSpLevelEntryDto> kept;
    for (const auto& entry : entries) {
        const auto earlier = std::find_if(kept.begin(), kept.end(),
                                          [&](const auto& each) { return each.id == entry.id; });
        // The replacement stays at the earlier entry's position: ids 1, 2, 1 leave the second 1
        // followed by 2. This matters to GetGuideLevel, which takes the first guide in the list.
        if (earlier == kept.end()) {
            kept.push_back(entry);
        } else {
            *earlier = entry;
        }
    }
    return kept;
}
}  // namespace

bool RazizudiCampaignBank::Parse(const std::string& bytes) {
    const auto read = RazizudiCampaignBankCodec::Unpack(bytes);
    // Tiers and campaign levels are both required, but a bank without special levels is accepted;
    // asking for the guide then throws.
    if (!read || read->tierBanks.empty()) {
        Log::Error("Razizudi: campaign bank has no tier entries.");
        return false;
    }
    if (read->campaignLevels.empty()) {
        Log::Error("Razizudi: campaign bank has no campaignLevels.");
        return false;
    }
    // The member is replaced only after both checks, so a refused file leaves it untouched.
    bank = std::move(*read);
    bank.spLevels = OnePerId(bank.spLevels);
    return true;
}

const RazizudiCampaignLevelEntryDto* RazizudiCampaignBank::FindCampaignEntry(
    int campaignLevel) const {
    RequireReady();
    if (campaignLevel < 1 || campaignLevel > std::ssize(bank.campaignLevels)) return nullptr;
    // Levels count from 1 and the list from 0, so level 1 is at index 0. The pointer leads into
    // the bank and is not the caller's to free.
    return &bank.campaignLevels[campaignLevel - 1];
}

RazizudiPuzzleLevel RazizudiCampaignBank::GetCampaignLevel(int campaignLevel) const {
    const auto* entry = FindCampaignEntry(campaignLevel);
    if (!entry) {
        throw FrameworkError(Format("Razizudi campaign level {0} out of range (count={1}).",
                                    campaignLevel, bank.campaignLevels.size()));
    }
    return BuildTierLevel(*entry, campaignLevel, Format("Level {0}", campaignLevel),
                          RazizudiAuthorColorMaps::TryGetCampaignOverride(campaignLevel));
}

int RazizudiCampaignBank::GetCampaignLevelSize(int campaignLevel) const {
    const auto* entry = FindCampaignEntry(campaignLevel);
    // A number out of range gives 0 here, where GetCampaignLevel throws. The size is as stored,
    // without the checks that building a level makes.
    return entry ? entry->size : 0;
}

RazizudiPuzzleLevel RazizudiCampaignBank::GetGuideLevel() const {
    RequireReady();
    for (const auto& entry : bank.spLevels)
        if (IsGuide(entry)) return BuildSpLevel(entry, "Guide");
    throw FrameworkError("Razizudi campaign bank: guide level not found.");
}

RazizudiPuzzleLevel RazizudiCampaignBank::GetSpLevel(int spId) const {
    RequireReady();
    for (const auto& entry : bank.spLevels)
        if (entry.id == spId) return BuildSpLevel(entry, Format("SP #{0}", spId));
    throw FrameworkError(Format("Razizudi campaign bank: SP level {0} not found.", spId));
}

const RazizudiTierBankDto* RazizudiCampaignBank::FindTierBank(int size, int rank) const {
    RequireReady();
    const RazizudiTierBankDto* last = nullptr;
    // The search goes on after a match, so of two tiers with the same size and rank the later one
    // counts, as with special ids.
    for (const auto& tier : bank.tierBanks)
        if (tier.size == size && tier.rank == rank) last = &tier;
    return last;
}

int RazizudiCampaignBank::GetTierLevelCount(int size, int rank) const {
    const auto* tier = FindTierBank(size, rank);
    return tier ? static_cast<int>(tier->levels.size()) : 0;
}

RazizudiPuzzleLevel RazizudiCampaignBank::GetTierLevel(int size, int rank, int bankIndex) const {
    const int count = GetTierLevelCount(size, rank);
    // This must come before the remainder below, which cannot be taken by 0. A tier that is
    // missing and one that has no levels end here alike.
    if (count == 0) {
        throw FrameworkError(
            Format("Razizudi campaign bank: no levels for {0}x{1} rank {2}.", size, size, rank));
    }
    // An index past the end wraps round: with 12 levels, 14 gives 2. A remainder below zero makes
    // at() throw.
    const int index = bankIndex % count;
    RazizudiLevelEntryDto entry = FindTierBank(size, rank)->levels.at(index);
    // The entry is a copy, so the bank keeps its own values. Size and rank come from the tier, and
    // the lists are then checked against that size.
    entry.size = size;
    entry.tier = rank;
    return BuildTierLevel(entry, index,
                          Format("Level {0}x{1} Tier {2} #{3}", size, size, rank, entry.seed), {});
}
