// The boards' texts: writing, reading, and the first board of a new player.
#include "ads/AdsModel.h"
#include "engine/base/Guard.h"
#include "engine/scene/Transform.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "merge/board/ActivityBoards.h"
#include "merge/board/BoardText.h"
#include "merge/board/ChessBoard.h"
#include "merge/board/LostGenerators.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/props/PropLogic.h"
#include "player/PlayerDataComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergeLevelInit.h"
#include "tables/props/DTMergePropData.h"

namespace {
// Turns boards into text and text back into boards. Save marks a board or writes it at once, and
// WritePendingBoards writes those still marked; the main board goes to MergeModel, an event's
// board through its ActivityBoardKind. Loading first releases the live props, then sends each
// entry through GenerateProp, or lays out a first board where nothing was saved. The order of
// fields written here is the one ForEachBoardEntry must read, so both have to change together.
constexpr auto MainBoard = MergeComponentType::MainBoard_1;

// A prop that rests on its square from the start, without news of it.
MergeComponent::NewProp AtRest(Square& square, int propId, int attachmentId,
                               int levelRestrict = 0) {
    MergeComponent::NewProp prop;
    prop.propId = propId;
    prop.square = &square;
    prop.position = square.GetTransform().GetPosition();
    prop.attachmentId = attachmentId;
    prop.levelRestrict = levelRestrict;
    prop.saveData = false;
    return prop;
}
}  // namespace

// The mark is set even when writing at once, since WriteBoard takes it off again.
void MergeComponent::Save(MergeComponentType type, bool saveNow) {
    if (type == MergeComponentType::None) return;
    Of(type).needsSaving = true;
    if (saveNow) WriteBoard(type);
}

void MergeComponent::WritePendingBoards() {
    for (int type = 0; type < static_cast<int>(boards.size()); ++type) {
        const auto board = static_cast<MergeComponentType>(type);
        // Each board has a Safely call of its own, so the boards are written as separate tasks.
        if (Of(board).needsSaving) Safely("saving a board", [&] { WriteBoard(board); });
    }
}

void MergeComponent::WriteBoard(MergeComponentType type) {
    Board& board = Of(type);
    // A board that is still to be loaded must not write its empty squares over its props.
    if (board.squares.Empty() || !board.props) {
        // The request is dropped rather than kept: a board without squares or a prop list has
        // nothing to write.
        board.needsSaving = false;
        return;
    }
    const std::string text = SavePropLogicOnTargetSquareToString(board.squares, type == MainBoard);
    if (type == MainBoard) {
        MergeModel::Instance().SetSavedPropDistributedMap(text);
        Safely("reminders of the board", [&] { CalculateAndSaveThreeNotificationTime(); });
    } else if (const ActivityBoardKind* kind = FindActivityBoard(type)) {
        // An emptied board gets a text of its own, because LoadActivityLevel takes an empty string
        // for a board that was never laid out.
        kind->write(text.empty() ? EmptyBoardText : text);
    } else {
        Log::Error("The board {0} belongs to no event and is not saved", EnumName(type));
    }
    // Comes last, so a write that throws on the way leaves the mark on and WritePendingBoards
    // tries again. A board without an event loses its mark too, and is not logged again until the
    // next Save.
    board.needsSaving = false;
}

// Entries are parted by '$' and each number ends with '#'. Prop 101 in row 2, column 3, with no
// attachment and no restriction becomes "2#3#101#0#0#" plus its own data on the main board.
// Without saveLevelStrict the last "0#" is absent. Empty squares are left out, so an empty board
// gives an empty text.
std::string MergeComponent::SavePropLogicOnTargetSquareToString(const SquareGrid& squares,
                                                                bool saveLevelStrict) {
    std::string text;
    const auto add = [&](int number) { text.append(std::to_string(number)).append(1, '#'); };
    for (const Square* square : squares.All()) {
        const PropLogic* prop = square->GetFilledProp();
        if (!prop) continue;
        if (!text.empty()) text += '$';
        add(square->row);
        add(square->col);
        add(prop->propId);
        add(prop->attachmentId);
        if (saveLevelStrict) add(prop->levelRestrict);
        text += prop->Save().Save();
    }
    return text;
}

void MergeComponent::CalculateAndSaveThreeNotificationTime() const {
    std::int64_t generator = 0, cooking = 0, unlock = 0;
    const auto wait = [](std::int64_t& longest, double seconds) {
        longest = std::max(longest, static_cast<std::int64_t>(seconds));
    };
    for (const Square* square : Of(MainBoard).squares.All()) {
        const PropLogic* prop = square->GetFilledProp();
        if (!prop) continue;
        switch (prop->propData->propType) {
            case PropType::AutoGenerator_5:
                // Only a generator that has run dry counts; one with anything left is no reason to
                // wait.
                if (prop->curAutoCapacity == 0) wait(generator, prop->GetRestRestoreAutoPropTime());
                break;
            case PropType::Generator_2:
                if (prop->curManualCapacity == 0)
                    wait(generator, prop->GetRestRestoreManualPropTime());
                break;
            case PropType::Box_10:
            case PropType::DynamicBox_14:
                if (prop->startUnlock) wait(unlock, prop->GetRestUnlockTime());
                break;
            default:
                if (prop->IsCookingOrCookingFinished()) wait(cooking, prop->GetRestCookingTime());
        }
    }
    const std::int64_t base = TimeUtil::DateTimeToTimeStampInSeconds(TimeUtil::Now());
    MergeModel::Instance().SetThreeNotificationTimeStamp(base + generator, base + cooking,
                                                         base + unlock);
}

// The list must exist before anything is loaded, even if the board stays empty, or WriteBoard
// would skip the board.
void MergeComponent::LoadMainBoard() {
    ReleaseProps(Live());
    Live().props.emplace();
    const MergeModel& model = MergeModel::Instance();
    const std::string saved = model.GetSavedPropDistributedMap();
    if (!saved.empty()) LoadProps(saved);
    // Only who puts everything into the storage empties a board by playing: the best generator of
    // each series cannot be sold. Any other empty board is new, or its save is damaged.
    const int stored = model.GetStorageRecentNum() + model.GetCurrentStorageSpecialPagePropNum();
    // With no text and 3 props in the storage the board stays empty; with no text and nothing
    // stored it is laid out. A text that yields no props leads to a new layout whatever is stored.
    const bool wasPutAway = saved.empty() && stored > 0;
    if (GetAllProps().empty() && !wasPutAway) SeedMainBoard();
    ReplaceLostGenerators();
}

void MergeComponent::LoadProps(const std::string& saved) {
    // Must match saveLevelStrict in WriteBoard: read without it, the restriction of a main board
    // entry would be taken for the start of the prop's own data.
    ForEachBoardEntry(saved, RecentType == MainBoard, [this](const BoardEntry& entry) {
        Square* square = GetSquare(entry.row, entry.column);
        if (!square) throw std::out_of_range("there is no such square");
        // GenerateProp does not look whether the square is taken, so a second entry for the same
        // square has to be refused here.
        if (square->GetFilledProp()) throw std::invalid_argument("another prop is on its square");
        NewProp prop = AtRest(*square, entry.propId, entry.attachmentId, entry.levelRestrict);
        // Points into the entry, which is enough because GenerateProp hands it to Initialize
        // during this call.
        prop.savedData = entry.savedData ? &*entry.savedData : nullptr;
        if (!GenerateProp(prop)) throw std::invalid_argument("there is no such prop");
    });
}

void MergeComponent::SeedMainBoard() {
    const auto* table = TableOf<DTMergeLevelInit>();
    if (!table) return Log::Error("There is no first board to lay out");
    // Asked before the layout and the save below, so that it tells of the time before them.
    const bool isNewPlayer = !MergeModel::Instance().HadBoard();
    int row = 0;
    for (auto& data : table->ActiveMergeLevelInitData()) {
        int column = 0;
        for (auto& cell : data.Cells()) {
            // The column moves on for blank cells too: ids 5, 0 and 7 land in columns 0 and 2, and
            // column 1 stays free.
            Square* square = GetSquare(row, column++);
            if (square && cell.propID > 0)
                GenerateProp(AtRest(*square, cell.propID, cell.attachmentID, cell.levelRestrict));
        }
        ++row;
    }
    // A player whose board is laid out again, having had one before, does not get these first
    // steps a second time.
    if (isNewPlayer) {
        MergeModel::Instance().InitWaitingPropIdList();
        GameManager::Event->Fire(AdditionalPropAddEventArgs{});
        AdsModel::Instance().SetEverRecordFirstCharge(false);  // so that it will be reported
    }
    // One save for the whole layout, as AtRest keeps the single props from saving.
    SavePropDistributedMap();
}

// An unknown board returns before anything is released, so the live props stay. The text for an
// emptied board leads to neither branch, and the list stays empty.
void MergeComponent::LoadActivityLevel(MergeComponentType type) {
    const ActivityBoardKind* kind = FindActivityBoard(type);
    if (!kind) return Log::Error("The board {0} belongs to no event", EnumName(type));
    ReleaseProps(Live());
    Live().props.emplace();
    const std::string saved = kind->read();
    if (saved.empty()) {
        SeedActivityBoard(*kind);
    } else if (saved != EmptyBoardText) {
        LoadProps(saved);
    }
}

void MergeComponent::SeedActivityBoard(const ActivityBoardKind& kind) {
    for (auto& cell : kind.firstCells(GetSquares())) {
        Square* square = GetSquare(cell.row, cell.column);
        if (!square || cell.propId <= 0) continue;
        const Ref<PropLogic> prop = GenerateProp(AtRest(*square, cell.propId, cell.attachmentId));
        if (prop && kind.firstPropsHoldRewards)
            prop->PrepareNotYetGetRewardListForBattleBoardRewardProp_121();
    }
    // Without this save the event's text is still empty, and another load before the next save
    // lays out the first cells again.
    if (kind.savesFirstBoard) SaveActivityBoardInfo(kind.type, true);
}

// Refreshes props in place and neither adds nor removes any. The text is the main board's, so that
// board should be the live one. An entry is passed over if its square now holds another prop id or
// nothing, or if it has no data.
void MergeComponent::ReloadPropSavedData() {
    if (!Live().props) return;
    const std::string saved = MergeModel::Instance().GetSavedPropDistributedMap();
    ForEachBoardEntry(saved, true, [this](const BoardEntry& entry) {
        const Square* square = GetSquare(entry.row, entry.column);
        PropLogic* prop = square ? square->GetFilledProp() : nullptr;
        if (prop && prop->propId == entry.propId && entry.savedData) prop->Load(*entry.savedData);
    });
}
