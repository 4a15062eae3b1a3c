/*
 * Connects the cooking event to the main board, the order bar and the popups. Opening the board
 * lets the model start a run, and while one is going orders carry score items that fly into the
 * entrance beside the board. The popups wait on flags in the model, which are consumed as each
 * popup gets ready. Rewards take the opposite way: the model fires a state change, and the
 * subscription here hands its data to the flying reward.
 */
#include "events/cooking/CookingManiaActivityBehaviours.h"

#include "engine/scene/Transform.h"
#include "events/cooking/CookingManiaActivityModel.h"
#include "events/cooking/CookingManiaEntrance.h"
#include "events/cooking/CookingManiaFlyReward.h"
#include "events/kit/orderbar/TokenOrderHook.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/entrances/GeneralMainBoardRightEntranceBehaviour.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "ui/flights/receivers/FlyReceiver.h"

namespace {
CookingManiaActivityModel& Model() {
    return CookingManiaActivityModel::Instance();
}

bool IsRunning() {
    return Model().AcivityStarted();
}

class CookingManiaMainBoardPostProcessBehaviour : public MainBoardPostProcessBehaviour {
public:
    // Active even without a run, because this is the place where a new run gets started.
    bool Active() const override { return true; }
    void OnInit() override {
        // The sync comes first since it may replace the whole run. After it, an upgrade popup
        // still pending from earlier is dropped, so it does not appear after some later order.
        Model().TrySyncAcivityStates();
        Model().ResetPendingStageUpgradePopup();
    }
};

// The score of a served order flies straight into the entrance.
class CookingManiaMainBoardRightEntranceBehaviour : public GeneralMainBoardRightEntranceBehaviour {
public:
    CookingManiaMainBoardRightEntranceBehaviour()
        : GeneralMainBoardRightEntranceBehaviour("CookingManiaEntrance", false, {IsRunning}) {}

    void OnGetRewardFromTopBar(const MergeItemData& item, Transform& source) override {
        // The entrance is looked up again when the reward arrives. If it has gone in the meantime,
        // the flight is skipped.
        if (CookingManiaEntrance* entrance = EntranceFor(item)) entrance->RewardFly(item, source);
    }

    RewardRoute TryGetTopBarRewardRoute(const MergeItemData& item) override {
        const Ref<CookingManiaEntrance> entrance = EntranceFor(item);
        // A null route means that this entrance does not take the item.
        if (!entrance) return nullptr;
        auto route = std::make_shared<MergeTopBarActivityRewardRoute>();
        route->target = &entrance->flyReceiver->GetTransform();
        // The entrance can disappear while the route is still in use, so the held reference is
        // tested before it is asked whether it is active.
        route->isCurrent = [entrance] { return entrance && entrance->IsActive(); };
        route->startFinalCollect =
            On(this, [this, item](Transform& source) { OnGetRewardFromTopBar(item, source); });
        route->presentation = MergeTopBarActivityPresentation::Direct;
        return route;
    }

private:
    // Gives the entrance only for a score item with a positive count, and only while it is of the
    // expected class and active. Both reward methods rely on this one test, so they agree on what
    // they accept.
    CookingManiaEntrance* EntranceFor(const MergeItemData& item) const {
        auto* entrance = dynamic_cast<CookingManiaEntrance*>(EntranceObjectControl());
        const bool isScore = item.IsCookingManiaScoreItem() && item.itemNum > 0;
        return isScore && entrance && entrance->IsActive() ? entrance : nullptr;
    }
};
}  // namespace

void CookingManiaActivityBehaviours::GetCustomContentBehaviour(
    CustomContentBehaviourCollection& content) {
    content.Add<CookingManiaMainBoardPostProcessBehaviour>();
    content.Add<CookingManiaMainBoardRightEntranceBehaviour>();
    content.Add<TokenOrderHook>(
        [] {
            // At the last stage orders stop offering score, matching AddOrderScore, which would
            // ignore it there.
            return IsRunning() && Model().GetCurrentStage() < CookingManiaActivityModel::LastStage;
        },
        [](const MergeTaskData& order) {
            return CookingManiaActivityModel::ScoreItem(order.Score2);
        });
    content.Add<AfterTaskFinishPopupBehaviour>(PopupRow{
        .type = ProcessType::CookingManiaStageUpgradePanelPopup,
        .priority = 10,
        .panelName = "CookingManiaStageUpgradePanel",
        .onPopupReady = [] { Model().ResetPendingStageUpgradePopup(); },
        .filters = {IsRunning, [] { return Model().IsStageUpgradePopupPending(); }},
    });
    content.Add<GeneralMainBoardPopupBehaviour>(PopupRow{
        .type = ProcessType::CookingManiaStartPopup,
        .priority = 10,
        .panelName = "CookingManiaMainPanel",
        .onPopupReady = [] { Model().RecordStartPopup(); },
        .filters = {IsRunning, [] { return Model().IsStartPopupPending(); }},
    });
    GameManager::Event->Subscribe<CookingManiaStateChangeEventArgs>(
        [](const CookingManiaStateChangeEventArgs& event) {
            // Other kinds of state change are not meant for the flying reward. For this kind the
            // data is the task ID, the given prop and its prop id, in the order in which
            // OnOrderSubmitted packs them.
            if (event.ChangeType == CookingManiaStateChangeType::DistributeReward)
                CookingManiaFlyReward::Deliver(event.UserDatas);
        });
}
