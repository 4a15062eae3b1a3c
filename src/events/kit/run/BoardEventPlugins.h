// How an event with a board is tied into the game: its entrance, its unit in the order bar, its
// three popups, its share of the orders' rewards, and its board.
//
//   farm.Behaviours([](auto& content) { BoardEventPlugins::Add(content, FarmActivityModel::Instance()); });
//   farm.Board(BoardEventPlugins::BoardOf<FarmActivityModel>());
#pragma once

#include <string>

#include "events/kit/run/BoardEventModel.h"
#include "framework/core/GameManager.h"
#include "framework/events/EventComponent.h"
#include "merge/board/ActivityBoards.h"

class CustomContentBehaviourCollection;
class SquareGrid;
class StagedEventModel;
struct EventSchedule;
struct MergeItemData;

namespace BoardEventPlugins {
void Add(CustomContentBehaviourCollection& content, BoardEventModel& event);
// Also the energy of the main board, and the skins of its chests.
void Add(CustomContentBehaviourCollection& content, StagedEventModel& event);

// What every such board answers; an event adds its own.
template <class Model>
ActivityBoardKind BoardOf() {
    ActivityBoardKind kind;
    kind.type = Model::EventTraits().board;
    kind.read = [] { return Model::Instance().GetSaveDataString(); };
    kind.write = [](const std::string& text) { Model::Instance().SetSaveDataString(text); };
    kind.firstCells = [](const SquareGrid&) { return Model::Instance().SeedBoard(); };
    kind.firstPropsHoldRewards = true;
    kind.propAppeared =
        kind.propUncovered = [](int propID) { Model::Instance().TryMarkPropAsGot(propID); };
    kind.mergeRewards = [](int propID) {
        return Model::Instance().TryGetMergeRewardOverride(propID);
    };
    kind.skin = [] { return Model::Instance().CurrentSuffix(); };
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

// Of an event without stages, which reports what the player collects.
template <class Model>
ActivityBoardKind ChainBoardOf() {
    ActivityBoardKind kind = BoardOf<Model>();
    kind.rewardCollected = [](int propID) { Model::Instance().LogMergeRewardGain(propID); };
    kind.bubblePaid = [](const MergeItemData& reward) {
        Model::Instance().LogMergeRewardGain(reward.itemID);
    };
    return kind;
}

// Credits props to an event whose stock is its drop queue.
template <class Model>
void CreditProps(const MergeItemData& props, const std::string& /*source*/, bool isSyncData) {
    Model::Instance().AddMergePropToBubble(props);
    if (isSyncData) GameManager::Event->Fire(Model::EventTraits().events.stockChanged);
}
}  // namespace BoardEventPlugins
