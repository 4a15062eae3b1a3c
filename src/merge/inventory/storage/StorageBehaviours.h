// What the storage plugs into the main board's popups.
#pragma once

#include "engine/base/Action.h"
#include "plugins/MainBoardBehaviours.h"

class CustomContentBehaviourCollection;

// Hands out the props that the generator storage has finished.
class MergeGeneratorStorageSettlementBehaviour : public MainBoardPopupBehaviour {
public:
    static void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);

    bool Active() const override;
    int Priority() const override { return 99; }
    ProcessType Type() const override { return ProcessType::MergeGeneratorStorageSettlement; }
    void MainBoardPopup() override;

    // `afterwards` runs when the player has them; without any, at once.
    static void Settle(Action<> afterwards);
    // On the way back from the storage.
    static void Settle();
};

// The recycling, once a special slot has opened: at the main board, and after an order.
namespace MergeStorageSpecialPageBehaviours {
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
bool NeedShowAutoRecyclePanel();
}  // namespace MergeStorageSpecialPageBehaviours
