// How what the player holds serves the orders: which props they ask for, what is missing, and which
// materials must still go into an instrument. A picture of one moment; it looks at no board.
//
// Orders take what they need in their sequence, each dish down to its materials, so that a later
// order sees only what the earlier ones have left.
#pragma once

#include <vector>

#include "engine/base/SlotMap.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropsManager.h"

struct MergeTaskData;

class OrderMatching {
public:
    using Orders = std::vector<const MergeTaskData*>;
    using Counts = SlotMap<int, int>;  // by prop id

    OrderMatching() = default;
    // `held`: on the board, in storage and in idle instruments.
    OrderMatching(Counts held, MergeComponent::InstrumentCounts instruments, const Orders& orders);

    int Held(int propId) const;
    // Instruments of the board, by their dish.
    int CookingOrFinished(int dishId) const;
    int Finished(int dishId) const;
    int ReadyToCook(int dishId) const;
    // How many more could be had from what there is, when so many finished ones and so many that
    // are ready to cook are promised already.
    int Producible(int propId, int maximum, int finishedTaken, int readyTaken) const;

    // What orders ask for, by whether all of that order is held. Each order is judged alone.
    std::vector<int> propIDTotalMatchTaskList, propIDPartlyMatchTaskList;
    std::vector<int> propIDAsMaterialList;           // must still go into an instrument
    std::vector<int> propIDNotFinishedList;          // asked for, and short
    std::vector<int> propIDAsMaterialNotEnoughList;  // on the way to those, and short
    SlotMap<int, PropsManager::Recipes> material2CookingDataDic;  // of the dishes that are short
    std::vector<PropsManager::PutIntoInstrumentHint> weakHintToPutIntoInstrumentInfoList;
    // The first wanted dish that waits to be started, and to be taken out; 0 for none.
    int dishToStart = 0, dishToTakeOut = 0;

private:
    struct Stock;
    void Classify(const MergeTaskData& order);
    void CheckPropRecur(Stock& stock, int propId, int need);
    void CheckMaterials(Stock& stock, const DTMergeLevelGoodsCookingData& recipe, int need);

    Counts held;
    MergeComponent::InstrumentCounts instruments;
};
