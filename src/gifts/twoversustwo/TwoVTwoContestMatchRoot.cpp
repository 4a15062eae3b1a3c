/*
 * Draws portraits, frames and names for two participants and plays them on the reels. PlayMatch
 * counts the reels and puts their starts on a timed sequence, and OnSlotFinished counts them down
 * until the last one calls matchComplete. A Kill in between clears both count and callback, so a
 * stopped match does not report.
 */
#include "gifts/twoversustwo/TwoVTwoContestMatchRoot.h"

#include "engine/base/Chance.h"
#include "engine/base/Lists.h"
#include "engine/motion/Sequence.h"
#include "events/masters/DTMergeMasters.h"
#include "player/profile/DTUserPortrait.h"
#include "tables/DataTableComponent.h"

FIELDS_OF(TwoVTwoContestMatchRoot, playerSlot | MayBeMissing, teamerSlot | MayBeMissing,
          secondSlotDelay)

namespace {
std::array<const char*, 6> ShuffledAreas() {
    std::array areas{"American", "Europe", "Japan", "Korea", "Russia", "Taiwan"};
    // Swaps each place with one at or before it. Range has to leave out its upper bound: i = 5
    // draws from 0 to 5.
    for (int i = static_cast<int>(areas.size()) - 1; i > 0; --i)
        std::iter_swap(areas.begin() + i, areas.begin() + Chance::Range(0, i + 1));
    return areas;
}
}  // namespace

void TwoVTwoContestMatchRoot::ResetToPlaceholder() {
    Kill();
    for (const auto& reel : {playerSlot, teamerSlot})
        if (reel) reel->ResetToPlaceholder();
}

void TwoVTwoContestMatchRoot::PlayMatch(Action<> complete) {
    Kill();
    if (!playerSlot && !teamerSlot) return complete();
    matchComplete = std::move(complete);

    const std::array<MatchedPlayer, 2> results = BuildResults();
    Sequence match(*this);
    const auto spin = [&](const Ref<HeadPortraitSlotMachine>& reel, const MatchedPlayer& result) {
        if (!reel) return;
        // Both reels are counted here, before either starts, so a quick first reel cannot end the
        // match alone. Only the second waits, and with the first missing it starts at once.
        if (pendingSlots++ > 0) match.Wait(std::max(secondSlotDelay, 0.0f));
        match.Call(On(this, [=, this] {
            reel->Play(result, On(this, &TwoVTwoContestMatchRoot::OnSlotFinished));
        }));
    };
    spin(playerSlot, results[0]);
    spin(teamerSlot, results[1]);
    matchSeq = match.Unscaled();
}

void TwoVTwoContestMatchRoot::OnSlotFinished() {
    pendingSlots = std::max(pendingSlots - 1, 0);
    // Emptied before the call, so that the callback may start a new match whose own callback
    // survives.
    if (pendingSlots == 0) std::exchange(matchComplete, nullptr)();
}

void TwoVTwoContestMatchRoot::Kill() {
    matchSeq.Kill();
    for (const auto& reel : {playerSlot, teamerSlot})
        if (reel) reel->Kill();
    pendingSlots = 0;
    matchComplete = nullptr;
}

std::array<MatchedPlayer, 2> TwoVTwoContestMatchRoot::BuildResults() {
    std::array<MatchedPlayer, 2> results;
    // The defaults stand where a table is missing or gives nothing; a list of one serves both.
    if (const DTUserPortrait* table = TableOf<DTUserPortrait>()) {
        if (const std::vector<int> ids = table->GetRandomDistinctPortraitIDs(2); !ids.empty()) {
            results[0].portraitID = ids.front();
            results[1].portraitID = ids.back();
        }
        if (const std::vector<int> ids = table->GetRandomFrameIDsWithSpecialWeight(2);
            !ids.empty()) {
            results[0].frameID = ids.front();
            results[1].frameID = ids.back();
        }
    }
    const std::vector<std::string> names = GetDistinctRandomNames(2);
    results[0].name = names[0];
    // Two fallback names may be equal, and then the second is drawn anew.
    results[1].name = names[1] == names[0] ? FallbackName() : names[1];
    return results;
}

std::vector<std::string> TwoVTwoContestMatchRoot::GetDistinctRandomNames(int count) {
    std::vector<std::string> names;
    if (const DTMergeMasters* table = TableOf<DTMergeMasters>()) {
        for (const char* area : ShuffledAreas()) {
            const int missing = count - static_cast<int>(names.size());
            if (missing <= 0) break;
            std::vector<std::string> drawn = table->GetRandomNamesFromArea(area, missing);
            // An area that gives nothing for the full number is asked for a single name.
            if (drawn.empty()) drawn = table->GetRandomNamesFromArea(area, 1);
            for (const std::string& name : drawn)
                if (!name.empty()) AddOnce(names, name);
        }
    }
    while (std::ssize(names) < count) names.push_back(FallbackName());
    return names;
}

std::string TwoVTwoContestMatchRoot::FallbackName() {
    // A draw of 7 gives User007.
    return Format("User{0:D3}", Chance::Range(0, 1000));
}
