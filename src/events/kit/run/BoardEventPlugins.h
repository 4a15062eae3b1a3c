// How an event with a board is tied into the game: its entrance, its unit in the order bar, its
// three popups, its share of the orders' rewards, and its board.
//
//   farm.Behaviours([](auto& content) { BoardEventPlugins::Add(content, FarmActivityModel::Instance()); });
//   farm.Board(BoardEventPlugins::BoardOf<FarmActivityModel>());
#pragma once

#include <string>

#include "events/kit/run/BoardEventModel.h"
#include "merge/board/ActivityBoards.h"

class CustomContentBehaviourCollection;
class SquareGrid;
class StagedEventModel;
struct EventSchedule;

namespace BoardEventPlugins {
void Add(CustomContentBehaviourCollection& content, BoardEventModel& event);
// Also the energy of the main board, and the skins of its chests.
void Add(CustomContentBehaviourCollection& content, StagedEventModel& event);

// Level 7 and wave 3.
bool PlayerMayTakePart();

// What every such board answers; an event adds its own.
template <class Model>
ActivityBoardKind BoardOf() {
    ActivityBoardKind kind;
    kind.type = Model::EventTraits().board;
    kind.read = [] { return Model::Instance().GetSaveDataString(); };
    kind.write = [](const std::string& text) { Model::Instance().SetSaveDataString(text); };
    kind.firstCells = [](const SquareGrid&) { return Model::Instance().SeedBoard(); };
    kind.firstPropsHoldRewards = true;
    kind.propAppeared = kind.propUncovered = [](int propID) { Model::Instance().TryMarkPropAsGot(propID); };
    kind.mergeRewards = [](int propID) { return Model::Instance().TryGetMergeRewardOverride(propID); };
    kind.skin = [] { return Model::Instance().CurrentSuffix(); };
    kind.topRow = [] { return Model::Instance().CurrentTopRow(); };
    kind.websAreAboveProps = [] {
        const EventSchedule* schedule = Model::Instance().Schedule();
        return schedule && schedule->attachmentAbovePropFlag > 0;
    };
    kind.websLeaveColours = [] {
        const EventSchedule* schedule = Model::Instance().Schedule();
        return schedule && schedule->attachmentSetPropGrayFlag == 0;
    };
    return kind;
}
}  // namespace BoardEventPlugins
