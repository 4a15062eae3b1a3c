/*
 * Takes a set of rewards through Loading, Shown, Claimed and Over. Begin holds them back from the
 * counters and loads the panel, Prepare sets up panel and icon area, and Update polls until the
 * area has loaded, then calls Show. From there callbacks lead on: OnShown arranges the claim,
 * Claim hides the panel, Fly sends the icons off, End tidies up and tells the caller. What fails
 * or hangs goes through GiveUp to the same End. Callbacks may come late or twice, so OnShown,
 * Claim, Fly and End check the stage before they act.
 */
#include "rewards/RewardPresentation.h"

#include "framework/assets/ResourceComponent.h"
#include "framework/core/Log.h"
#include "framework/steps/TaskComponent.h"
#include "player/PlayerDataComponent.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/RewardBehaviours.h"
#include "rewards/RewardArea.h"
#include "rewards/RewardManager.h"
#include "rewards/RewardPanel.h"

namespace {
// Seconds from Begin, the load of the panel included. FlightTimeout runs from Claim, so the
// panel's way out counts too.
constexpr float LoadTimeout = 8;
constexpr float FlightTimeout = 12;
// The last of the background still fades while the icons have landed already.
constexpr float PanelAfterglow = 0.5f;
}  // namespace

std::string RewardPresentation::PanelName() const {
    std::string name = EnumName(wishes.panelType);
    // Matching distinctions apply in turn, each to the name that the one before it returned.
    for (auto* distinction : CustomContentBehaviourCollection::Instance()
                                 .GetBehaviourSet<RewardPanelDistinctionBehaviour>())
        if (distinction->IsTargetPanelType(wishes.panelType))
            name = distinction->GetRewardPanelName(name);
    return name;
}

void RewardPresentation::Begin() {
    unseen = {PendingItemPool::Instance().Withhold(rewards)};
    if (wishes.panelType == RewardPanelType::None) return Prepare();
    loadingMask.Raise(GlobalMaskReason::RewardPanel);
    const std::string name = PanelName();
    panelHandle = GameManager::Resource->InstantiateAsync(
        name, &manager.GetObject(), On(this, &RewardPresentation::OnPanelLoaded),
        On(this, [=, this] { GiveUp("load " + name + " fail"); }));
}

void RewardPresentation::OnPanelLoaded(SceneObject& object) {
    panel = object.Find<RewardPanel>();
    if (!panel) return GiveUp(object.GetName() + " is no reward panel");
    Prepare();
}

void RewardPresentation::Prepare() {
    const bool isPrepared = Safely("reward panel", [this] {
        if (panel) {
            // Out of sight while the icons load; Show brings it back.
            panel->OnHide(true, {}, {});
            panel->OnInit(wishes.autoGetReward);
            area = panel->CustomRewardArea();
            panel->SetClearBgActive(true);
        }
        if (!area) {
            ownArea = &SceneObject::Create("rewardArea", &manager.GetObject());
            area = &ownArea->Add<RewardArea>();
        }
        area->OnInit(rewards, wishes.autoGetReward);
    });
    loadingMask.Drop();
    if (!isPrepared) return GiveUp("The reward panel cannot begin");
    Safely("reward panel is there", [this] { std::exchange(wishes.onCreatePanelSuccess, {})(); });
}

bool RewardPresentation::IsLoaded() const {
    return stage != Stage::Loading || (area && area->CheckLoadComplete());
}

void RewardPresentation::Update(float elapsed) {
    waited += elapsed;
    if (stage == Stage::Loading) {
        if (IsLoaded()) return Show();
        if (waited > LoadTimeout) GiveUp("The rewards do not load");
    } else if (stage == Stage::Shown && !area) {
        // No timeout in this stage, as the player may look at the rewards for long; a lost area
        // ends it, though.
        GiveUp("The reward panel is gone");
    } else if (stage == Stage::Claimed && (!area || waited > FlightTimeout)) {
        GiveUp("The rewards do not land");
    }
}

void RewardPresentation::Show() {
    // Set ahead of OnShow: a panel that completes at once would otherwise be turned away by
    // OnShown.
    stage = Stage::Shown;
    const bool isShown = Safely("reward panel", [this] {
        if (panel) return panel->OnShow(*area, On(this, &RewardPresentation::OnShown));
        area->OnShow({}, 0);
    });
    if (!isShown) return GiveUp("The reward panel cannot be shown");
    if (panel) return manager.onRewardPanelStartShow.Run("reward panel starts to show");
    OnShown();
}

// Panels that open in two steps say so twice.
void RewardPresentation::OnShown() {
    if (stage != Stage::Shown) return;
    if (wishes.autoGetReward) {
        // A second call must not start a second timer.
        if (std::exchange(claimIsDue, true)) return;
        GameManager::Task->AddDelayTriggerTask(manager.AutoGetRewardDelayTime,
                                               On(this, &RewardPresentation::Claim));
    } else if (panel) {
        panel->SetOnClickEvent(On(this, &RewardPresentation::Claim));
    } else {
        Log::Error("Can't click get reward because currentRewardPanel is null");
        Claim();
    }
}

void RewardPresentation::Claim() {
    if (stage != Stage::Shown) return;
    stage = Stage::Claimed;
    waited = 0;
    Safely("rewards start to fly", [this] { std::exchange(wishes.onStartGetReward, {})(); });
    const bool isHiding = panel && Safely("reward panel", [this] {
                              panel->ClearOnClickEvent();
                              panel->SetClearBgActive(true);  // after a long look it has given up
                              panel->OnHide(false, On(this, &RewardPresentation::Fly),
                                            On(area.Get(), &RewardArea::HideFlyerRewardBgEffect));
                          });
    // Without a panel, or when it failed to hide, nothing else would call Fly. Should its callback
    // still come, `isFlying` turns it away.
    if (!isHiding) Fly();
}

void RewardPresentation::Fly() {
    if (stage != Stage::Claimed || std::exchange(isFlying, true)) return;
    GameManager::PlayerData->SyncAllItemData(false, false);
    unseen.clear();
    const bool fly = area && Safely("reward flight", [this] {
                         area->ShowGetRewardAnim(On(this, &RewardPresentation::End));
                     });
    if (!fly) GiveUp("The rewards cannot fly");
}

// Nobody is told of the counters by icons that never land.
void RewardPresentation::GiveUp(const std::string& why) {
    if (stage == Stage::Over) return;
    Log::Error(why);
    GameManager::PlayerData->SyncAllItemData();
    End();
}

void RewardPresentation::End() {
    if (stage == Stage::Over) return;
    // Asked before the callbacks below, which may begin the next showing; they come after Release,
    // so they find this one over. Those that ran earlier were emptied by std::exchange, and the
    // rest run now, in their usual order.
    const bool isCurrent = manager.Current() == this;
    Release();
    if (isCurrent && wishes.onGetRewardComplete) manager.ForgetQueue();
    if (isCurrent) manager.HideSimpleTopResourceBar();
    for (auto* action :
         {&wishes.onCreatePanelSuccess, &wishes.onStartGetReward, &wishes.onGetRewardComplete})
        Safely("rewards are taken", [=] { std::exchange(*action, {})(); });
}

void RewardPresentation::MakeWay() {
    // Taken out first, so that neither End nor the later landing runs it again. An unseen showing
    // ends here, while the icons of a seen one still fly to their counters.
    const Action<> complete = std::exchange(wishes.onGetRewardComplete, {});
    if (IsSeen()) {
        Claim();
    } else {
        End();
    }
    Safely("rewards are taken", [&] { complete(); });
}

void RewardPresentation::Drop() {
    wishes = {};
    Release();
}

void RewardPresentation::Double() {
    std::exchange(wishes.doubleReward, {})();
    // The second credit is held back like the first. Once the icons fly, `unseen` has been emptied
    // and nothing is withheld any more.
    if (!isFlying) unseen.push_back(PendingItemPool::Instance().Withhold(rewards));
    if (area) area->DoubleNumberText();
}

void RewardPresentation::Release() {
    // Over first, so that a callback set off by the cleanup finds no stage to act in.
    stage = Stage::Over;
    unseen.clear();
    loadingMask.Drop();
    Safely("reward area", [this] {
        if (area) area->OnReset();
    });
    if (ownArea) ownArea->Destroy();
    Safely("reward panel", [this] {
        if (!panel) return;
        panel->SetClearBgActive(false);
        panel->OnRelease();
    });
    if (!panelHandle.IsValid()) return;
    // Holds the handle by value, for it may run half a second from now, when this showing may be
    // gone. Taking it out of `panelHandle` makes a second Release return above.
    const auto release = [handle = std::exchange(panelHandle, {})] {
        if (GameManager::Resource) GameManager::Resource->ReleaseInstance(handle);
    };
    if (panel && isFlying) {
        GameManager::Task->AddDelayTriggerTask(PanelAfterglow, Always(release), true);
    } else {
        release();
    }
    panel = nullptr;
}
