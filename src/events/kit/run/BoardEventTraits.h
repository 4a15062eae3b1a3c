// What tells one event with a board from the next: its names, ids and events. Rules that differ are
// overrides of its model; everything that is only a number or a name stands here.
#pragma once

#include <string>
#include <vector>

#include "events/kit/run/EventOnMap.h"
#include "framework/assets/DynamicAtlasKey.h"
#include "framework/events/CommonEventType.h"
#include "merge/board/MergeComponentType.h"
#include "player/ReceiverType.h"
#include "player/RewardPanelType.h"
#include "tables/items/MergeItemData.h"
#include "tables/items/MergeItemDataType.h"
#include "tables/reading/DayWindow.h"
#include "tables/tiers/DTPlayerActivityTier.h"

struct BoardEventTraits {
    std::string name;  // "Farm": classes and assets are called "FarmActivity..."
    MergeComponentType board = MergeComponentType::None;
    int rows = 0, columns = 0;
    int freedRows = 0;  // the lowest ones, whose boxes and webs break when the board has moved
    Edges scheduleEdges = Edges::None;  // whether a run's first second belongs to it
    PlayerActivityTier::IDs (PlayerActivityTier::*configIDs)() const = nullptr;

    struct Range {
        int first = 0, last = -1;  // both included
        bool Holds(int id) const { return first <= id && id <= last; }
    };
    MergeItemDataType propType{};  // of its props among rewards
    Range ownProps;                // these never leave the event
    Range sideBoardProps{};        // these come out of chests as props, not in bubbles
    int itemID = 0;                // its fuel; 0: orders and energy give props instead
    int scoreID = 0;
    MergeItemData claimAllGift{};  // for each prop of the collection; empty: no claim-all

    DynamicAtlasKey atlas = DynamicAtlasKey::None;
    ReceiverType receiver = ReceiverType::None;  // of props that fly into its generator
    std::string soundPrefix;                     // "SFX_FB_"

    struct Events {
        CommonEventType stockChanged{};  // its items, or its drop queue when it has none
        CommonEventType collectionChanged{};
        CommonEventType mainPropGot{};  // with the prop id
        CommonEventType scoreChanged{};
        CommonEventType scoreHit{};        // an icon of score has landed
        CommonEventType boostBoxPlaced{};  // with the world position of the lock's box
    } events;

    EventOnMap::Popup previewPopup, startPopup, endPopup;
    RewardPanelType chestPanel = RewardPanelType::None;
    RewardPanelType boostPanel = RewardPanelType::None;

    // Its rows of the shared boost; group 0: it does not host that.
    struct SharedBoost {
        int group = 0, series = 0;
        int firstSchedule = 1;
        bool countsPieces = false;  // a reward of 5 pieces counts five times, not once
    } sharedBoost{};

    std::string analytics;  // its events are called like this, with "_Open" and so on
    struct Milestone {
        int propID;
        const char* event;
    };
    std::vector<Milestone> milestones{};  // props whose first appearance is reported

    // "FarmActivity" and what follows.
    std::string Named(const std::string& rest = "") const { return name + "Activity" + rest; }
};
