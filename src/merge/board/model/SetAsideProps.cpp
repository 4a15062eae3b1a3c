/*
 * Moves props whose type the tables no longer give out of the player's saved places and into one
 * saved list, and hands them back once the tables know them again. A single update first returns
 * what is known again, then gathers from the saved board text, the storage and the waiting props,
 * and writes the list at its end. The board is read and rewritten as text, so this has to happen
 * before that text is turned into live props.
 */
#include "merge/board/model/SetAsideProps.h"

#include "engine/base/Lists.h"
#include "framework/core/Log.h"
#include "merge/board/BoardText.h"
#include "merge/board/model/MergeModel.h"
#include "player/PlayerDataComponent.h"

namespace {
using Props = std::vector<int>;

constexpr std::size_t MostProps = 1000;  // a damaged save may name any number of them

MergeModel& Model() {
    return MergeModel::Instance();
}

bool IsGone(int propId) {
    return propId > 0 && Model().GetPropType(propId) == PropType::None;
}

bool Take(int propId, Props& taken) {
    if (!IsGone(propId)) return false;
    Log::Error("There is no prop {0} any more: it is set aside", propId);
    taken.push_back(propId);
    return true;
}

// What is under a cover, or beyond the player's level, is not the player's yet.
bool TakeFromBoard(std::string_view text, Props& taken) {
    try {
        const BoardEntry entry = ReadBoardEntry(text, true);
        // Take records the id as it answers, so it must stay last: were it asked earlier, a
        // covered prop would be set aside and still remain in the board's text.
        return entry.attachmentId == 0 &&
               entry.levelRestrict <= GameManager::PlayerData->GetAnimLevel() &&
               Take(entry.propId, taken);
    } catch (const std::exception&) {
        return false;  // the board tells of it as it is opened
    }
}

Props TakeFromBoard() {
    Props taken;
    std::string rest;
    const std::string board = Model().GetSavedPropDistributedMap();
    for (const std::string_view text : Split(board, '$'))
        if (!TakeFromBoard(text, taken)) rest += (rest.empty() ? "" : "$") + std::string(text);
    // With A$B$C and B gone, the text becomes A$C. When nothing was taken, the saved text is left
    // untouched.
    if (!taken.empty()) Model().SetSavedPropDistributedMap(rest);
    return taken;
}

Props TakeFromStorage() {
    Props taken;
    const Props stored = Model().GetStorageIDList();
    for (std::size_t slot = 0; slot < stored.size(); ++slot)
        if (Take(stored[slot], taken)) Model().RemovePropFromStorage(static_cast<int>(slot));
    return taken;
}
}  // namespace

void SetAsidePropsModel::Update() {
    Props propIds = Data.propIds;
    for (const int propId : propIds)
        if (!IsGone(propId)) Model().AddAdditionalPropIdFirst(propId);
    AddAll(propIds, TakeFromBoard());
    AddAll(propIds, TakeFromStorage());
    for (const auto& [propId, count] : Model().DropUnknownWaitingProps())
        propIds.insert(propIds.end(), std::min<std::size_t>(count, MostProps), propId);
    // Removes the ids that were handed back above; if they stayed, the next update would hand them
    // out a second time.
    std::erase_if(propIds, [](int propId) { return !IsGone(propId); });
    // The limit holds for the whole list as well, and what was set aside earliest is kept.
    propIds.resize(std::min(propIds.size(), MostProps));
    Change(Data.propIds, propIds);
}
