// Typed events that the game neither fires nor listens to today.
#pragma once

#include <string>

#include "engine/base/Value.h"
#include "framework/events/GameEvents.h"

struct GameStartEventArgs {};
struct GameEndEventArgs {};
struct GameContinueEventArgs {};
struct GameNextEventArgs {};
struct GameOverEventArgs {};
struct GameQuitEventArgs {};
struct GameRetryEventArgs {};
struct LoadLevelCompleteEventArgs {};
struct ShowGameWinMenuCompletedEventArgs {};
struct ShowGlobalMaskArgs {};

struct ComboTriggerEventArgs {
    int ComboTimes = 0;
};
struct DecorationObjectChangedEventArgs {
    int AreaID = 0;
    int PositionID = 0;
    int AnimationType = 0;
    bool IsEnd = false;
    float AnimationTime = 0;
};
struct InterstitialAdCloseEventArgs {
    bool ShowSuccess = false;
};
struct NativeAdCloseEventArgs {
    Value UserData;
};
struct OutOfMoveCompleteEventArgs {
    bool OutOfMoveComplete = false;
};
struct PlayerDataChangeEventArgs {
    bool IsNameChanged = false;
};
struct ScrollColumnSpawnCompletedEventArgs {
    std::string ParentAssetName, InstanceAssetName;
    bool IsLater = false;
};

// No event: what happened on the gate board, with whatever belongs to it.
struct GateEventUserData {
    GateboardEventType Type = GateboardEventType::None;
    Values UserDatas;
    void Clear() { *this = {}; }
};
