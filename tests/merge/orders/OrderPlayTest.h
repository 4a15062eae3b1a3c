// The real game on an empty board, with the cards of its orders at hand.
#pragma once

#include "engine/base/EngineLog.h"
#include "engine/ui/Button.h"
#include "framework/events/EventComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/orders/cards/MergeTaskUnit.h"
#include "merge/orders/cards/parts/MergeTaskUnitTaskTarget.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "rewards/RewardManager.h"
#include "tests/harness/Screens.h"
#include "tests/merge/PlayTest.h"

struct OrderPlayTest : PlayTest {
    using Ids = std::vector<int>;
    // Order 10301 asks for one roll, 10401 for two; ovens make dishes of them.
    enum { Roll = 101581, Oven = 101654 };

    explicit OrderPlayTest(GameRun::Settings settings = OnTheMap())
        : PlayTest(std::move(settings)) {
        ClearBoard();
    }

    // The player has done all that comes before this order in the main line.
    void ComeTo(int orderId) {
        MergeTaskComponent& orders = *GameManager::MergeTask;
        while (std::ranges::min(orders.GetCurrentMergeTaskIds()) < orderId) {
            orders.FinishMergeTask(std::ranges::min(orders.GetCurrentMergeTaskIds()));
            orders.AcceptMergeTasks(orders.GetAcceptableMergeTaskIds());
        }
        Player().SetOrderSingleWaveRewardIndexAndProgress(orderId > 10702 ? 1 : 0, 0);
        GameManager::Event->Fire(CommonEventType::ForceRefreshMergeTask);
        game.Pass(3);  // all cards come anew, and the row scrolls to the first
    }
    // Into the first row.
    void Provide(int orderId) {
        int column = 0;
        for (const MergeItemData& item :
             GameManager::MergeTask->GetRow(orderId)->RecipeItemDataList())
            for (int i = 0; i < item.itemNum; ++i) Put(item.itemID, 0, column++);
        game.Pass(2.5);
    }
    void Store(const std::string& saved) {
        Player().AddPropToStorage(PropSavedData(saved));
        game.Pass(2);
    }
    void TapServe(int orderId) { game.TapOn(Card(orderId).claimButton->GetObject()); }
    void Serve(int orderId) {
        TapServe(orderId);
        ASSERT_TRUE(game.Until([&] { return !Bar().FindTaskUnit(orderId); }, 4));
        Settle();
    }

    static MergeTopBar& Bar() { return *MergeTopBar::Find(); }
    static MergeTaskUnit& Card(int orderId) {
        const MergeBarUnitLogic* unit = Bar().FindTaskUnit(orderId);
        if (!unit || !unit->GetInstance()) throw std::runtime_error("the order has no card");
        return *unit->As<MergeTaskUnit>();
    }
    static bool CanServe(int orderId) { return Card(orderId).claimButton->IsActive(); }
    static std::string Count(int orderId, int target = 0) {
        return Card(orderId).taskTargets[target]->GetCountText();
    }
    // From the left.
    static Ids Cards() {
        Ids ids;
        for (const auto* card : Bar().GetObject().FindAllBeneath<MergeTaskUnit>())
            ids.push_back(card->GetTaskId());
        return ids;
    }
    static std::string Stored() {
        std::string text;
        for (auto& slot : Player().GetStorageSaveDataList()) text += slot;
        return text;
    }
};
