// The events that several parts of the game exchange. An event that belongs to one feature is
// declared there.
#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Ref.h"
#include "engine/base/Value.h"

// By how much a count changed.
struct AccelerateCardNumChangedEventArgs {
    std::int32_t ChangeNum = 0;
};
struct CoinNumChangeEventArgs {
    std::int32_t ChangeNum = 0;
};
struct DiamondNumChangedEventArgs {
    std::int32_t ChangeNum = 0;
};
struct EnergyNumChangeEventArgs {
    std::int32_t ChangeNum = 0;
};
struct MurmelCoinNumChangeEventArgs {
    std::int32_t ChangeNum = 0;
};
struct CardPackNumChangeEventArgs {
    std::int32_t DeltaValue = 0;
};
// The experience or star display must refresh.
struct ExpNumRefreshEventArgs {};
struct StarNumRefreshEventArgs {};

// Props were added to those that wait to be placed on the board.
struct AdditionalPropAddEventArgs {
    bool FromOrder = false;  // a served order has paid them
};

// The area whose decoration is being worked on changed.
struct ChangeDecorationAreaEventArgs {
    std::int32_t NewAreaID = 0;
};
// The dress-up feature works on another area.
struct ChangeMurmelAreaEventArgs {
    std::int32_t NewAreaID = 0;
};
// The dress-up panel is to be shown or hidden.
struct MurmelDressUpPanelHideShowEventArgs {
    bool toShow = false;
};
// An entrance of the map's top panel appeared or went.
struct MapTopEntranceNumberChangeEventArgs {
    Ref<Living> Sender;
};

struct RewardAdLoadCompleteEventArgs {};
// A rewarded ad closed.
struct RewardAdEarnedRewardEventArgs {
    bool EarnedReward = false;
    Value UserData;  // given when the ad was shown
};

enum class CookingManiaStateChangeType : std::int32_t {
    None = 0,
    Start = 1,
    End = 2,
    ScoreChange = 3,
    StageChange = 4,
    DistributeReward = 5,
    BeforeStageChange = 6
};
struct CookingManiaStateChangeEventArgs {
    CookingManiaStateChangeType ChangeType = CookingManiaStateChangeType::None;
    Values UserDatas;
};

enum class GateboardEventType : std::int32_t {
    None = 0,
    HighestPropLevelChange = 1,
    StageChange = 2
};
struct GateboardStageChangeEventArgs {
    GateboardEventType Type = GateboardEventType::None;
    Values UserDatas;
};

// A prop was collected for the first time in the excavation event.
struct ExcavationNewCollectionEventArgs {
    std::int32_t PropID = 0;
};
// The second prize wheel's state changed.
struct LotteryWheelV2ChangedEventArgs {
    std::int32_t ScheduleID = 0;
};
