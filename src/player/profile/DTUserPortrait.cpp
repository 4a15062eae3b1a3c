/*
 * Decides which portraits and frames are unlocked, lists them for choosing, and draws random ones
 * for made-up rivals. The draws go by type and ignore what the player has unlocked.
 */
#include "player/profile/DTUserPortrait.h"

#include "engine/base/Chance.h"
#include "engine/base/Lists.h"
#include "framework/util/Shuffle.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/DecorationRecords.h"

namespace {
constexpr int SecondPlainFrame = 200002;
}

bool DTUserPortrait::IsUnlocked(const UserPortraitData& row) {
    if (row.UnlockByDecorateItem == 0) return true;
    if (row.UnlockByDecorateItem < 0)
        return GameManager::PlayerData->UnlockPortraitIDContains(row.id);
    return DecorationRecords::Get().IsDecorated(row.UnlockByDecorateItem);
}

std::vector<const UserPortraitData*> DTUserPortrait::GetAllDataOfType(int type) const {
    // Kept apart so that locked rows follow all unlocked ones. The pointers lead into
    // userPortraitData and hold only while that list is unchanged.
    std::vector<const UserPortraitData*> rows, locked;
    for (auto& row : userPortraitData) {
        if (row.Type != type) continue;
        if (IsUnlocked(row)) {
            rows.push_back(&row);
        } else if (row.UnlockByDecorateItem > 0) {
            locked.push_back(&row);
        }
    }
    AddAll(rows, locked);
    return rows;
}

std::vector<int> DTUserPortrait::GetRandomDistinctPortraitIDs(int count) const {
    std::vector<int> ids;
    for (auto& row : userPortraitData)
        if (row.Type == UserPortraitData::Portrait) ids.push_back(row.id);
    if (ids.empty()) return {};
    Shuffle(ids);
    // Taken before the resize, which cuts or pads the list: 5, 9, 7 becomes 5, 9 for a count of 2,
    // and 5, 9, 7, 7, 7 for 5.
    const int last = ids.back();
    ids.resize(static_cast<std::size_t>(std::max(count, 0)), last);
    return ids;
}

std::vector<int> DTUserPortrait::GetRandomFrameIDsWithSpecialWeight(int count) const {
    std::vector<int> special, drawn;
    for (auto& row : userPortraitData)
        if (row.Type == UserPortraitData::Frame && row.UnlockByDecorateItem != 0)
            special.push_back(row.id);
    // Of four choices 0 and 1 are the plain frames, while 2 and 3 both draw a special one. Without
    // special frames only the first two remain, so the empty list is never indexed.
    const int choices = special.empty() ? 2 : 4;
    for (int i = 0; i < count; ++i) {
        const int choice = Chance::Range(0, choices);
        if (choice < 2) {
            drawn.push_back(choice == 0 ? defaultPortriatFrame : SecondPlainFrame);
        } else {
            drawn.push_back(special[Chance::Range(0, static_cast<int>(special.size()))]);
        }
    }
    return drawn;
}
