/*
 * Fills the queue of things that may happen when the player enters the map: cloud save check,
 * sign-in, packs, event menus, area rewards, guides. Two tables pair each step with a priority and
 * a function, and the plug-ins' popups are registered between them. When its turn comes, a step
 * gets a lease; it returns early if it has nothing to show, or hands the lease to a popup so that
 * the queue waits. Steps share the panel's popup counters, and some take later steps out of the
 * queue, which works only because those have lower priorities.
 */
#include "map/top/EnterMapSteps.h"

#include <span>

#include "account/cloud/FirebaseServiceUtil.h"
#include "framework/assets/AssetAddressUtils.h"
#include "framework/steps/ProcessComponent.h"
#include "map/MapFronts.h"
#include "map/MapTopPanelManager.h"
#include "merge/board/MergeComponent.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/DecorationRecords.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/MapBehaviours.h"
#include "plugins/popups/PopupStep.h"
#include "services/notifications/NotificationComponent.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/fronts/TableChoices.h"
#include "ui/buttons/DelayButton.h"

namespace {
using Panel = MapTopPanelManager;

// Still counts as low: 9 diamonds qualify, 10 do not.
constexpr int FewDiamonds = 9;
// The index must be above this, so the question is first possible at 4.
constexpr int WavesBeforeNotifications = 3;

PlayerDataComponent& Player() {
    return *GameManager::PlayerData;
}

// Both limits must hold. Popups of other kinds raise only the first counter, so they too can use
// up the room for packs.
bool HasRoomForPack(const Panel& panel) {
    return panel.processPopUpTimes < Panel::DEFAULT_POP_UP_TIMES_THRESHOLD &&
           panel.popPackTimes < Panel::DEFAULT_POP_PACK_TIMES_THRESHOLD;
}

bool IsLowOnDiamonds() {
    return Player().GetDiamondNum() <= FewDiamonds;
}

void CountPack(Panel& panel) {
    ++panel.processPopUpTimes;
    ++panel.popPackTimes;
}

// A step that a feature plays by itself, and that counts as a popup when it shows one.
template <class FrontClass, bool (FrontClass::*show)(StepLease)>
void FeatureMenu(Panel& panel, StepLease step) {
    // The lease goes to the feature whatever it decides; only its answer tells whether a popup was
    // shown and has to be counted.
    if ((FrontClass::Get().*show)(std::move(step))) ++panel.processPopUpTimes;
}

// ---- Bookkeeping

// Compares the save with the cloud copy that was fetched at the start, and asks the player which one
// to keep when another device has played since.
void CompareWithCloudSave(Panel&, StepLease step) {
    FirebaseServiceUtil& cloud = FirebaseServiceUtil::Instance();
    // When signed in, the lease travels with the comparison, and the step lasts as long as that
    // holds it. Otherwise it is dropped on return and the queue moves on.
    if (cloud.IsSignedIn()) cloud.AnalyzeServerSaveData(true, std::move(step).WhenHidden());
}

void SyncTaskPassPoints(Panel&, StepLease) {
    Player().TrySyncTaskPassPoint();
}

void CountLogin(Panel&, StepLease) {
    SevenDayOnMap::Get().TryUpdateLoginTask();
}

void FlyObjectsToEntrances(Panel&, StepLease) {
    auto& content = CustomContentBehaviourCollection::Instance();
    for (auto* entrance : content.GetBehaviours<MapTopEntranceBehaviour>())
        Safely("flight to an entrance", [&] { entrance->StartFlyObject(); });
}

// ---- Gifts and packs

// On the day's first visit the sign-in is postponed when two popups were shown before it: its button
// appears instead.
void OfferSignIn(Panel& panel, StepLease step) {
    if (!SignInOnMap::Get().IsOn()) return;
    if (Player().GetTodayEnterMainMenuTimes() <= 1 && panel.processPopUpTimes > 1)
        return panel.RefreshSignInButton();

    const bool knowsLevels = TutorialFront::Get().IsFinished(MergeGuideType::MergeGuide_10_1);
    if (!knowsLevels || !Panel::IsSignInDue()) return;
    // Once the sign-in has been recorded for today, later visits only refresh its button.
    if (Player().GetTodayHavePopedDailySignIn()) return panel.RefreshSignInButton();

    // The day's record is made in this callback rather than here, so starting the step does not by
    // itself mark the sign-in as shown.
    const auto afterwards = On(panel, [&panel] {
        GameManager::Merge->RecordHighestGeneratorLevel();
        Player().RecordTodayHavePopedDailySignIn();
        panel.RefreshSignInButton();
    });
    PopupStep::Show(std::move(step), Panel::SignInMenu, {}, afterwards, false);
    // Counts as a popup but not as a pack, so it narrows the room for packs only through the
    // overall limit.
    ++panel.processPopUpTimes;
}

void AdPass(Panel& panel, StepLease step) {
    // The room is checked first, because ShowPopupIfDue may open the popup and takes the lease
    // with it.
    if (HasRoomForPack(panel) && AdPassOnMap::Get().ShowPopupIfDue(std::move(step)))
        CountPack(panel);
}

bool MayOfferWelcomePack(const Panel& panel) {
    return WelcomePackOnMap::Get().IsOn() && HasRoomForPack(panel);
}

// A pack's offer for a player who is low on diamonds has a step of its own, further back in the
// queue. Showing the pack takes that step out of this visit, or the popup would open twice in a row.
void WelcomePackFirstTime(Panel& panel, StepLease step) {
    if (!MayOfferWelcomePack(panel) || !Player().NeedToShowWelcomePack()) return;
    if (Player().GetWelcomePackHaveEverPopUp()) return;
    // Recorded before the popup is opened, so this offer is made once, even if the player leaves
    // in the middle of it.
    Player().RecordWelcomePackHaveEverPopUp();
    GameManager::Process->Unregister(ProcessType::CheckWelcomePack_NoDia);
    PopupStep::Show(std::move(step), Panel::WelcomePackMenu);
    GameManager::Firebase->RecordMessageByEvent("WelcomePackShow_1");
}

void WelcomePackWithoutDiamonds(Panel& panel, StepLease step) {
    if (!MayOfferWelcomePack(panel) || !Player().NeedToShowWelcomePack()) return;
    // This offer has a record of its own, apart from that of the first one. Each can therefore be
    // made once, on different visits.
    if (!IsLowOnDiamonds() || Player().GetWelcomePackHaveEverPopUp_NoDia()) return;
    Player().RecordWelcomePackHaveEverPopUp_NoDia();
    PopupStep::Show(std::move(step), Panel::WelcomePackMenu);
    CountPack(panel);
}

void SecondWelcomePack(Panel& panel, StepLease step) {
    if (!MayOfferWelcomePack(panel) || !Player().NeedToShowWelcomePackPart2()) return;
    if (Player().GetPart2PackEverPopUp()) return;
    Player().RecordPart2PackEverPopUp();
    // Its low-diamond twin has priority 330 against 350 here, so it is still waiting and can be
    // taken out.
    GameManager::Process->Unregister(ProcessType::CheckWelcomePackPart2_NoDia);
    PopupStep::Show(std::move(step), Panel::SecondWelcomePackMenu);
    CountPack(panel);
}

// The same pack as in the step before, offered once more to a player with few diamonds, and again
// only once.
void SecondWelcomePackWithoutDiamonds(Panel& panel, StepLease step) {
    if (!MayOfferWelcomePack(panel) || !IsLowOnDiamonds()) return;
    if (!Player().NeedToShowWelcomePackPart2() || Player().GetPart2PackEverPopUp_NoDia()) return;
    Player().RecordPart2PackEverPopUp_NoDia();
    PopupStep::Show(std::move(step), Panel::SecondWelcomePackMenu);
    CountPack(panel);
}

// One body serves both steps. The plain one runs at 340 and, if it shows the pack, removes the
// low-diamond one at 310. If the pack is not due, nothing is removed or counted, and the later
// step gets its own try.
template <bool lowOnDiamonds>
void SeasonalPack(Panel& panel, StepLease step) {
    if (!HasRoomForPack(panel) || (lowOnDiamonds && !IsLowOnDiamonds())) return;
    if (!SeasonalPackOnMap::Get().ShowPopupIfDue(std::move(step), lowOnDiamonds)) return;
    if (!lowOnDiamonds) GameManager::Process->Unregister(ProcessType::CheckSeasonalPack_NoDia);
    CountPack(panel);
}

// ---- The map's own

// Makes up for what was due when the game was closed: a full star box, or the end of an area.
void AreaCompleteReward(Panel&, StepLease step) {
    const DecorationRecords& map = DecorationRecords::Get();
    // While the area's closing animation is marked as running, nothing is made up for here.
    if (map.GetInAreaCompleteAnim()) return;
    const auto box = map.GetStarTreasureBox(map.GetStarTreasureBoxIndex());
    // A full box comes before the end of the area. With 8 stars asked for, 8 or more lead into
    // this branch, and the area's menu is not opened by this step.
    if (box && map.GetStarTreasureBoxProgress() >= box->star) {
        // These two would open on top of the box's reward panels.
        GameManager::Process->Unregister(ProcessType::MapTopPanelCheckGuide);
        GameManager::Process->Unregister(ProcessType::CheckPleaseEnableNotificationMenu);
        return Player().CheckStarTreasureBoxRewardAndAreaFinished();
    }
    const int area = map.DecorationAreaID();
    const auto next = map.GetAreaAssetNames(area + 1);
    // After the last area there is nothing to load, so the menu is due until that area's reward
    // has been taken. Before that, the next area's assets must all be ready, or the menu would
    // lead to an area that cannot be shown yet.
    const bool leadsOn = next.empty() ? !map.GetTargetAreaGetReward(area)
                                      : AssetAddressUtils::AreAllReadyToLoad(next);
    if (leadsOn && map.CheckTargetAreaIsComplete(area))
        PopupStep::Show(std::move(step), "DecorationAreaCompleteMenu");
}

void StoryReviewGuide(Panel& panel, StepLease step) {
    if (!panel.ShowStoryReviewGuide()) return;
    GameManager::Process->Unregister(ProcessType::CheckPleaseEnableNotificationMenu);
    // The panel keeps the lease, so the queue stands still while the guide is up. The notification
    // question, next at priority 1, is dropped for this visit.
    panel.HoldGuideStep(std::move(step));
}

void AskForNotifications(Panel&, StepLease step) {
    // A running tutorial step has precedence. The question is not marked as shown then, so it can
    // come on a later visit.
    if (TutorialFront::Get().HasCurrentStep()) return;
    PopupStep::Show(std::move(step), "PleaseEnableNotificationMenu", {},
                    [] { Player().SetEverShowedPleaseEnableNotificationMenu(true); });
}

// Asked once at most, and not at all if permission is already there. This is judged when the steps
// are registered, while the tutorial check above waits for the step's turn.
bool ShouldAskForNotifications() {
    return Player().GetOrderSingleWaveRewardIndex() > WavesBeforeNotifications &&
           !Player().GetEverShowedPleaseEnableNotificationMenu() &&
           !GameManager::Notification->IsPermitted();
}

bool IsInPurchaseScheme() {
    return TableChoices::Get().PlayerIsIAPScheme();
}

// ---- The table

// A step ends when its lease is dropped: at once, unless `start` passes the lease on.
struct StepRow {
    ProcessType type;
    int priority;  // the largest first; equal ones in the order of registration
    void (*start)(Panel&, StepLease);
    bool (*isQueued)() = nullptr;  // null: always
};

using enum ProcessType;

// clang-format off
constexpr StepRow StepsBeforePlugIns[] = {
    {CheckPleaseEnableNotificationMenu, 1, AskForNotifications, ShouldAskForNotifications},
    {MapTopPanelCheckGuide, 2, StoryReviewGuide},
    {CheckDecorationAreaCompleteReward, 10, AreaCompleteReward},
    {CheckSeasonalPack_NoDia, 310, SeasonalPack<true>, IsInPurchaseScheme},
    {CheckWelcomePack_NoDia, 320, WelcomePackWithoutDiamonds},
    {CheckWelcomePackPart2_NoDia, 330, SecondWelcomePackWithoutDiamonds},
    {CheckSeasonalPack, 340, SeasonalPack<false>, IsInPurchaseScheme},
    {CheckWelcomePackPart2, 350, SecondWelcomePack},
    {CheckWelcomePackFirstTime, 400, WelcomePackFirstTime},
    {AdsActvitiy, 440, AdPass},
    {DailySignIn, 1000, OfferSignIn},
    {ShowRaceActivityEndMenu, 142, FeatureMenu<RaceOnMap, &RaceOnMap::ShowEndMenuIfDue>},
    {ShowSmallBoardActivityOpenMenu, 1460, FeatureMenu<SmallBoardOnMap, &SmallBoardOnMap::ShowOpenMenuIfDue>},
    {ShowSmallBoardActivityEndMenu, 1470, FeatureMenu<SmallBoardOnMap, &SmallBoardOnMap::ShowEndMenuIfDue>},
};
// Priorities decide the order across both tables: the cloud comparison at 8000 runs ahead of every
// other step listed here, and the notification question at 1 comes last. The place in a table
// matters only between equal priorities.
constexpr StepRow StepsAfterPlugIns[] = {
    {ShowTaskPassOpenMenu, 1900, FeatureMenu<TaskPassOnMap, &TaskPassOnMap::ShowOpenMenuIfDue>},
    {ShowTaskPassEndMenu, 1901, FeatureMenu<TaskPassOnMap, &TaskPassOnMap::ShowEndMenuIfDue>},
    {FlyObjectToEntrance, 2000, FlyObjectsToEntrances},
    {UpdateLoginTask, 7000, CountLogin},
    {TrySyncTaskPassPoint, 7999, SyncTaskPassPoints},
    {SyncData, 8000, CompareWithCloudSave},
};
// clang-format on

void Register(Panel& panel, std::span<const StepRow> rows) {
    for (const StepRow& row : rows) {
        // Tested once, at registration. A step left out here does not come back during this visit,
        // even if its condition turns true while the queue runs.
        if (row.isQueued && !row.isQueued()) continue;
        // The row is copied into the callback, and the lease is made only when the step starts,
        // not while it waits in the queue.
        const auto start = [&panel, row] { row.start(panel, PopupStep::Begin(row.type)); };
        panel.RegisterProcess(row.type, row.priority, On(panel, start));
    }
}
}  // namespace

// Plug-ins go between the tables, so at equal priority they run after the first table's steps and
// before the second's.
void RegisterEnterMapSteps(MapTopPanelManager& panel) {
    Register(panel, StepsBeforePlugIns);
    auto& content = CustomContentBehaviourCollection::Instance();
    for (auto* popup : content.GetActiveBehaviours<MapTopPopupBehaviour>()) {
        // A plug-in's popup gets the panel but no lease from here.
        panel.RegisterProcess(popup->Type(), popup->Priority(),
                              On(panel, [&panel, popup] { popup->MapTopPopup(panel); }));
    }
    Register(panel, StepsAfterPlugIns);
}
