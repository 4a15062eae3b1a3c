#include "merge/board/model/SetAsideProps.h"

#include "framework/core/Log.h"
#include "merge/board/BoardText.h"
#include "merge/board/model/MergeModel.h"
#include "player/PlayerDataComponent.h"

namespace {
constexpr std::size_t MostProps = 1000;  // a damaged save may name any number of them

MergeModel& Model() {
    return MergeModel::Instance();
}
bool IsKnown(int propId) {
    return Model().GetPropType(propId) != PropType::None;
}
}  // namespace

void SetAsidePropsModel::Update() {
    TakeFromBoard();
    TakeFromStorage();
    TakeFromWaiting();
    GiveBack();
}

bool SetAsidePropsModel::Take(int propId) {
    if (propId < 1 || IsKnown(propId)) return false;
    Log::Error("There is no prop {0} any more: it is set aside", propId);
    if (Data.propIds.size() < MostProps) Data.propIds.push_back(propId);
    SaveToLocal();
    return true;
}

// What is under a cover, or beyond the player's level, is not the player's yet.
void SetAsidePropsModel::TakeFromBoard() {
    const std::string board = Model().GetSavedPropDistributedMap();
    const auto isTaken = [this](std::string_view text) {
        try {
            const BoardEntry entry = ReadBoardEntry(text, true);
            return entry.attachmentId == 0 &&
                   entry.levelRestrict <= GameManager::PlayerData->GetAnimLevel() &&
                   Take(entry.propId);
        } catch (const std::exception&) {
            return false;  // the board tells of it as it is opened
        }
    };
    std::string rest;
    bool isAnyTaken = false;
    for (const std::string_view text : Split(board, '$')) {
        if (isTaken(text))
            isAnyTaken = true;
        else
            rest += (rest.empty() ? "" : "$") + std::string(text);
    }
    if (isAnyTaken) Model().SetSavedPropDistributedMap(rest);
}

void SetAsidePropsModel::TakeFromStorage() {
    const std::vector<int> stored = Model().GetStorageIDList();
    for (std::size_t slot = 0; slot < stored.size(); ++slot)
        if (Take(stored[slot])) Model().RemovePropFromStorage(static_cast<int>(slot));
}

void SetAsidePropsModel::TakeFromWaiting() {
    bool isAnyTaken = false;
    for (const int propId : Model().GetAllAdditionalPropIds())
        isAnyTaken = Take(propId) || isAnyTaken;
    if (isAnyTaken) Model().DropUnknownWaitingProps();
}

void SetAsidePropsModel::GiveBack() {
    const std::vector<int> all = std::exchange(Data.propIds, {});
    for (const int propId : all) {
        if (IsKnown(propId))
            Model().AddAdditionalPropIdFirst(propId);
        else
            Data.propIds.push_back(propId);
    }
    if (Data.propIds.size() < all.size()) SaveToLocal();
}
