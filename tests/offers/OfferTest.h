// A player of level 7 on the board, in the real game, with some features awake.
#pragma once

#include <gtest/gtest.h>
#include <map>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Ref.h"
#include "rewards/CreditEffects.h"
#include "tables/items/MergeItemData.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/Visitor.h"
#include "tests/merge/PlayTest.h"

// Puts a level 7 player on the board at a chosen moment with the named features awake, and sums
// what is credited from then on under type and id. A test that reads the sums calls Wake first,
// since Wake attaches the listener that fills them. The sums are not cleared in between, so a test
// that measures one take empties them just before it.
struct OfferTest : testing::Test {
    GameRun game{PlayTest::OnTheMap()};
    Visitor visitor{game};
    std::map<std::string, int> credited;  // by "type|id"

    void Wake(std::vector<std::string> features, DateTime moment = DateTime::Of(2026, 5, 4, 13)) {
        visitor.BecomePlayer(7, 3);
        game.WakeAtNextStart({.names = std::move(features)});
        visitor.ComeBackAt(moment);
        visitor.GoToBoard();
        // Attached last, so nothing credited on the way to the board is counted.
        RewardCredited().Add(On(listener, [this](const MergeItemData& item, const std::string&) {
            credited[KeyOf(item)] += item.itemNum;
        }));
    }

    static std::string KeyOf(const MergeItemData& item) {
        return std::to_string(item.itemType) + "|" + std::to_string(item.itemID);
    }

private:
    Living listener;
};
