// Compares what screens show with what the player gets, while somebody plays:
//
//   Promises promises(game);
//   promises.Unannounced();      "PiggyBankPopUp.buyButton: 1|1003|40 of BuyPiggyBank": a popup that
//                                shows items had neither this one nor its number
//   promises.Unpaid();           "DishPanel: 1|1002": reward panels showed more of it than was paid
#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "tables/items/MergeItemData.h"
#include "tests/harness/GameRun.h"

class RewardArea;
class RewardPanel;

class Promises {
public:
    // Looks on after each frame of the game, after whoever watches it already.
    explicit Promises(GameRun& game);
    ~Promises();

    const std::set<std::string>& Unannounced() const { return unannounced; }
    const std::set<std::string>& Unpaid() const { return unpaid; }

private:
    void Look();
    void CountNewPanel();
    void Hear(const MergeItemData& reward, const std::string& source);

    GameRun& game;
    std::function<void()> formerWatcher;
    Living listener;
    std::string button;                // what was pressed last, with its popup
    std::vector<MergeItemData> items;  // what that popup showed then
    std::set<int> numbers;
    Ref<RewardPanel> counted;
    std::vector<Ref<RewardArea>> areas;      // that are counted
    int framesLoaded = 0;                    // of the next panel
    std::map<std::string, int> paid, shown;  // by "type|id"
    std::set<std::string> unannounced, unpaid;
};
