/*
 * Runs the buttons and bars at the edges of the map and decides when the enter-map queue may
 * start. OnInit puts the edges out of sight, OnShow brings them in, and OnEntered follows when the
 * help button has grown. It turns to the tutorial and, unless the queue is deferred or blocked,
 * makes it due. OnUpdate then waits for the map to be in front for long enough before
 * RegisterEnterMapProcess runs the steps. It also redraws the buttons after something covered
 * them, and greets a new day.
 */
#include "map/MapTopPanelManager.h"

#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/steps/ProcessComponent.h"
#include "map/MapDecorationBGPanel.h"
#include "map/MapFronts.h"
#include "map/menus/MergeDecorationNextStepBubble.h"
#include "map/top/EdgeGroups.h"
#include "map/top/EnterMapSteps.h"
#include "map/top/EntranceColumn.h"
#include "map/top/MapTopPopupBannerManager.h"
#include "merge/board/model/MergeModel.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "player/profile/DateModel.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/MapBehaviours.h"
#include "tables/items/MergeItemData.h"
#include "ui/GameUIComponent.h"
#include "ui/bars/PlayerLevelBarManager.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/SystemScreens.h"
#include "ui/fronts/RewardFront.h"
#include "ui/popups/QuitScreens.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF_AFTER(MapTopPanelManager, UIForm, TopTrans, LeftTrans, RightTrans, BottomTrans,
                topResourceScaleRoot, levelBarLayout, energyBarLayout, coinBarLayout,
                diamondBarLayout, shopBarLayout, playerLevelBarManager | MayBeMissing, leftColumn,
                rightColumn, Left_Root, Right_Root, Bottom_Root | MayBeMissing,
                bottomRootAnchorWithoutRazizudi, bottomRootAnchorWithRazizudi, banners,
                nextStepBubble, Merge_Btn, Help_Btn, NewStory_Btn, Setting_Btn, illustrationBtn,
                mailBoxBtn, signInBtn, ShopBtn, welcomePackBtn, welcomePackBtn_Part2, razizudiBtn,
                illustrationBtnRedPoint, mailBoxBtnRedPoint, ShopBtnRedPoint, SettingRedPoint_Obj,
                redPointOnHelpBtn, razizudiBtnNewLevelBubble, helpBtnAnimRoot, mergeBtnAnimRoot,
                HelpBtn_Effect, MergeBtn_Effect, welcomPackCountDownTimer,
                welcomPackCountDownTimer_Part2, normalMergeEntrance, specialMergeEntrance)

namespace {
constexpr float HelpButtonStartScale = 0.4f;
constexpr float PauseAfterPopup = 0.5f;    // what a popup leads to may open a moment after it
constexpr int ReturningPlayersCount = 99;  // silences every popup that has a limit

// The background is a form of its own and may not be there; then there is nothing to show or hide.
void ShowArea(bool isShown) {
    if (auto* background = MapDecorationBGPanel::Find())
        background->SetDecorationAreaVisibility(isShown);
}

// Serves as the mark of a day: the value stays the same until the day changes, so OnUpdate can
// simply compare it with greetedDay.
DateTime EndOfToday() {
    return DateModel::Instance().Data.TodayEndTime;
}

const std::vector<MapTopEntranceBehaviour*>& Entrances() {
    return CustomContentBehaviourCollection::Instance().GetBehaviourSet<MapTopEntranceBehaviour>();
}
}  // namespace

// May be called before the UI component exists; the answer is then null, so callers have to check
// it.
MapTopPanelManager* MapTopPanelManager::Find() {
    return GameManager::UI ? GameManager::UI->GetUIForm<MapTopPanelManager>() : nullptr;
}

// Made anew for each call. What Enter starts in OnShow is therefore stopped in OnHide through
// another object over the same four transforms.
EdgeGroups MapTopPanelManager::Groups() const {
    return {*TopTrans, *LeftTrans, *RightTrans, *BottomTrans};
}

void MapTopPanelManager::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    // Built at the first OnInit and kept for later ones. OnShow uses it without a check, so it has
    // to exist by then.
    if (!topResourceLayout) {
        topResourceLayout.emplace(
            *topResourceScaleRoot, TopTrans->GetObject().GetParent()->GetTransform(),
            *levelBarLayout, *energyBarLayout, *coinBarLayout, *diamondBarLayout, *shopBarLayout);
    }
    GameManager::PlayerData->SyncAllItemData(/*sendExpAndItemEvent=*/false);
    // Has to come before the panel is shown, or the groups would stand in place for a moment and
    // then move in.
    Groups().PutOutOfSight();
    Help_Btn->GetTransform().SetScale(HelpButtonStartScale);
    Subscribe();
    RewardFront::Get().RegisterItemFlyReceiver(*this);

    loadingCount = 0;
    readyToUpdate = false;
    greetedDay = EndOfToday();
    // Each entrance is guarded by itself, so that a failing one does not keep the rest from being
    // set up.
    for (auto* entrance : Entrances())
        Safely("entrance",
               [&] { entrance->OnInit(*this, ResolveMapTopEntranceParent(*entrance)); });
    BindButtons();
    nextStepBubble->OnInit(Showing(), *redPointOnHelpBtn);
    signInBtn->GetObject().SetActive(false);  // until the queue finds the sign-in put off
    UpdateButtonState();
    CenterForm::OnInit(group, ready, userData);
}

void MapTopPanelManager::Subscribe() {
    auto& events = *GameManager::Event;
    events.Subscribe<CommonEventArgs>(
        On(Showing(), [this](const CommonEventArgs& event) { OnCommonEvent(event); }));
    events.Subscribe<ChangeDecorationAreaEventArgs>(
        On(Showing(), [this] { nextStepBubble->Refresh(); }));
    events.Subscribe<MapTopEntranceNumberChangeEventArgs>(
        On(Showing(), [this] { DelayUpdateEntranceRoot(); }));
}

void MapTopPanelManager::OnCommonEvent(const CommonEventArgs& event) {
    switch (event.Type) {
        case CommonEventType::MergeDecorateItemAnimFinished:
            TutorialFront::Get().ResumeCheck();
            nextStepBubble->Refresh();
            break;
        case CommonEventType::MapTopPanelMoveOut:
            Groups().MoveOut();
            break;
        case CommonEventType::MapTopPanelMoveIn:
            Groups().MoveIn();
            break;
        case CommonEventType::OrderSingleWaveRewardProgressChanged:
            // The event can arrive while another screen is in front. The check is left out then,
            // and OnShow makes it on the next visit.
            if (GameManager::UI->IsInMapTopPanel())
                MergeModel::Instance().CheckGeneratorStorageAtMap();
            break;
        case CommonEventType::PlayerAnimLevelChangeEvent:
            UpdateRazizudiBtnVisibility();
            break;
        case CommonEventType::OnIllustrationRewardClaimed:
            RefreshRedPoints();
            break;
        case CommonEventType::MergeMastersStatusChange:
            RefreshMergeEntrance();
            break;
        default:
            break;
    }
}

// A new player can touch nothing until the tutorial has begun, which takes the mask away.
void MapTopPanelManager::OnShowInit() {
    PuzzleOnMap& puzzle = PuzzleOnMap::Get();
    // The puzzle's tutorial goes first and has a mask with a reason of its own. The plain mask is
    // for an unfinished MergeGuide_2_0, and only if the puzzle's guide to the board is not due
    // instead.
    if (puzzle.IsTutorialDue()) {
        GameManager::UI->ShowGlobalMaskPanel(GlobalMaskReason::RazizudiInTutorial);
    } else if (!TutorialFront::Get().IsFinished(MergeGuideType::MergeGuide_2_0) &&
               !puzzle.IsEnterMergeGuideDue()) {
        GameManager::UI->ShowUIForm<GlobalMaskPanel>();
    }
    CenterForm::OnShowInit();
}

void MapTopPanelManager::OnShow(const ShowAction& shown, const Value& userData) {
    MergeModel::Instance().CheckGeneratorStorageAtMap();
    topResourceLayout->RefreshBeforeShow();
    inEnteringAnim = true;
    // The banners count the map as not ready until OnEntered. OnHide resets this too, so a visit
    // cut short leaves no ready mark behind.
    banners->ResetMapReady();
    ShowArea(true);

    Groups().Enter().OnComplete(On(Showing(), [this] {
        if (playerLevelBarManager) playerLevelBarManager->RefreshPlayerLevelAndExp(false);
    }));
    // The motion belongs to the panel, since a press on the button ends the button's own.
    Motion::Kill(*this);
    // Set again although OnInit did so: a visit before this one has left the button at full size.
    Help_Btn->GetTransform().SetScale(HelpButtonStartScale);
    const auto grow = On(this, [this](float scale) { Help_Btn->GetTransform().SetScale(scale); });
    // Grows from 0.4 to 1 in half a second, going a little past 1 before it settles. The end of
    // this motion, not that of the edge groups, calls OnEntered, so the tutorial and the queue
    // both depend on it.
    Motion::Number(*this, HelpButtonStartScale, 1, 0.5f, grow)
        .Ease(Ease::OutBack)
        .OnComplete(On(Showing(), [this] { OnEntered(); }));

    UpdateButtonState();
    TutorialFront::Get().TriggerPointShopButton(ShopBtn->GetTransform());
    CenterForm::OnShow(shown, userData);
}

void MapTopPanelManager::OnEntered() {
    inEnteringAnim = false;
    // The arrival itself greets this day, so OnUpdate does not take it for a new one.
    greetedDay = EndOfToday();
    if (PuzzleOnMap::Get().IsTutorialDue()) {
        // Raised before the call, because the tutorial may end within it, and
        // TryRegisterDeferredEnterMapProcess does nothing while the flag is down.
        deferEnterMapProcess = true;
        PuzzleOnMap::Get().TryContinueInTutorial(*this);
    } else {
        CheckAndShowGuide();
    }
    nextStepBubble->Refresh();
    banners->NotifyMapReady();

    // A deferred queue is started later by the tutorial's end. A block holds for one arrival and
    // is used up by the exchange, which is not reached when the queue is deferred.
    if (deferEnterMapProcess) {
        Log::Warning("EnterMapProcess deferred for Razizudi InTutorial");
    } else if (std::exchange(tmpBlockProcess, false)) {
        Log::Warning("Process Blocked");
    } else {
        isQueueDue = true;
        // Credits the whole pause at once, so on a free map the queue starts within this call. If
        // something covers the map, the count goes to zero and OnUpdate takes over.
        StartDueQueue(PauseAfterPopup);
    }
}

// The map's buttons can be quicker than its queue, whose popups would come up over theirs.
bool MapTopPanelManager::IsInFront() {
    // A form that is still loading counts as a cover, too, as it is about to open over the map.
    GameUIComponent& ui = *GameManager::UI;
    return ui.IsInMapTopPanel() && !ui.IsHasFormInGroup("CenterAboveUI") &&
           !ui.IsHasFormInGroup("PopupUI") && !ui.GetManager().IsAsyncLoading() &&
           !RewardFront::Get().IsBusy();
}

// Asks for more than IsInFront: the panel must exist and have arrived, and no queue, mask or
// tutorial step may be under way. The test for null has to stay first.
bool MapTopPanelManager::IsAtRest() {
    const MapTopPanelManager* map = Find();
    return map && !map->IsEntering() && IsInFront() && GameManager::Process->Count() == 0 &&
           !GameManager::UI->GlobalMaskPanelIsShown() && !TutorialFront::Get().HasCurrentStep();
}

void MapTopPanelManager::StartDueQueue(float seconds) {
    // Only an unbroken stretch counts. Frames of 0.2 seconds give 0.2, 0.4 and 0.6, so the third
    // one starts the queue; a popup after the second sets the count back to zero.
    secondsInFront = IsInFront() ? secondsInFront + seconds : 0;
    if (secondsInFront < PauseAfterPopup) return;
    // Lowered before the steps are registered, so that the next update does not start them again.
    isQueueDue = false;
    RegisterEnterMapProcess();
}

// The day has changed over the open map, or while the game slept there: what it brings comes as if
// the player had just arrived.
void MapTopPanelManager::GreetNewDay() {
    // greetedDay is left as it was, so OnUpdate asks again on each frame until the map is free.
    if (!IsAtRest()) return;
    greetedDay = EndOfToday();
    // The new day starts with fresh popup counts and, below, counts as one more entry, as in
    // ResetProcessPopTimes.
    processPopUpTimes = popPackTimes = 0;
    PlayerDataComponent& player = *GameManager::PlayerData;
    player.SetTodayEnterMainMenuTimes(player.GetTodayEnterMainMenuTimes() + 1);
    UpdateButtonState();
    RegisterEnterMapProcess();
}

void MapTopPanelManager::OnHide(const Action<>& hidden, const Value& userData) {
    // A queue that is still waiting ends with the visit; the next OnEntered decides anew.
    isQueueDue = false;
    Groups().Stop();
    Motion::Kill(*this);
    nextStepBubble->Hide();
    banners->ResetMapReady();
    ShowArea(false);
    CenterForm::OnHide(hidden, userData);
}

void MapTopPanelManager::OnPause() {
    SetMenuButtonsInteractable(false);
    CenterForm::OnPause();
}

void MapTopPanelManager::OnResume() {
    SetMenuButtonsInteractable(true);
    CenterForm::OnResume();
}

void MapTopPanelManager::SetMenuButtonsInteractable(bool on) {
    for (auto& button : {Setting_Btn, Help_Btn, NewStory_Btn}) button->interactable = on;
}

void MapTopPanelManager::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    // Reached on each frame without a step or a mask, and once more in OnRelease, so End has to
    // bear repeated calls.
    if (!TutorialFront::Get().HasCurrentStep() && !GameManager::UI->GlobalMaskPanelIsShown())
        guideStep.End();
    if (isQueueDue) StartDueQueue(elapseSeconds);
    // Comes after the queue's start: if steps are now running, the refresh sees them and waits
    // until they are through.
    RefreshWhenBack();
    if (greetedDay != EndOfToday()) GreetNewDay();
    if (topResourceLayout) topResourceLayout->Refresh();
    welcomPackCountDownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
    welcomPackCountDownTimer_Part2->OnUpdate(elapseSeconds, realElapseSeconds);
    // An inactive entrance gets no update, so it cannot count on this call to wake itself.
    for (auto* entrance : Entrances()) {
        if (entrance->Active())
            Safely("entrance", [&] { entrance->OnUpdate(elapseSeconds, realElapseSeconds); });
    }
    CenterForm::OnUpdate(elapseSeconds, realElapseSeconds);
}

void MapTopPanelManager::OnRelease() {
    guideStep.End();
    RewardFront::Get().UnregisterItemFlyReceiver(*this);
    // Released whether active or not, since OnInit has set up each of them.
    for (auto* entrance : Entrances()) Safely("entrance", [&] { entrance->OnRelease(); });
    welcomPackCountDownTimer->OnReset();
    welcomPackCountDownTimer_Part2->OnReset();
    CenterForm::OnRelease();
}

void MapTopPanelManager::OnEscapeBtnClicked() {
    GameManager::UI->ShowUIFormWithGlobalMask<TopSureQuitPanel>();
}

// ---- The enter-map queue

void MapTopPanelManager::RegisterEnterMapProcess() {
    // A press on the help button that was put off takes the place of the queue, whose steps are
    // then not registered in this call.
    if (std::exchange(simulateClickHelpBtnAfterEnteringAnim, false)) return OnHelpBtnClicked();
    // A queue under way is left alone, and this request is dropped, not kept for later.
    if (GameManager::Process->Count() > 0)
        return Log::Warning("RegisterEnterMapProcess while still some Process Running return");

    RegisterEnterMapSteps(*this);
    // The counts have to be raised before ExecuteProcess, so that the steps find the limits
    // already used up.
    if (GameManager::PlayerData->GetReturnPlayerFlag())
        processPopUpTimes = popPackTimes = ReturningPlayersCount;
    // Marked here as well, so the buttons are redrawn even if the whole queue runs through between
    // two updates.
    mayBeOutdated = true;
    GameManager::Process->ExecuteProcess();
}

// What the buttons show may have changed while a menu or the queue's popups covered them: a reward
// was claimed, an event has ended, the next one has begun.
void MapTopPanelManager::RefreshWhenBack() {
    // The mark is raised on each covered frame and taken down on the first free one, so the
    // buttons are redrawn once per return.
    if (!IsInFront() || GameManager::Process->Count() > 0) {
        mayBeOutdated = true;
    } else if (std::exchange(mayBeOutdated, false)) {
        UpdateButtonState();
    }
}

void MapTopPanelManager::RegisterProcess(ProcessType type, int priority, Action<> start) {
    GameManager::Process->Register(type, priority, std::move(start));
}

void MapTopPanelManager::ResetProcessPopTimes() {
    IMapTopPanel::ResetProcessPopTimes();
    PlayerDataComponent& player = *GameManager::PlayerData;
    // The flag must go as well: while it is up, each new queue would raise both counts to 99
    // again.
    player.SetReturnPlayerFlag(false);
    player.SetTodayEnterMainMenuTimes(player.GetTodayEnterMainMenuTimes() + 1);
}

// For a tutorial that turns out to be due after the map has opened. It catches up on what
// OnShowInit and OnEntered do: first the mask, then the deferral, then the tutorial.
void MapTopPanelManager::TryStartInTutorialAfterEligibilityResolved() {
    if (!PuzzleOnMap::Get().IsTutorialDue()) return;
    GameManager::UI->ShowGlobalMaskPanel(GlobalMaskReason::RazizudiInTutorial);
    deferEnterMapProcess = true;
    PuzzleOnMap::Get().TryContinueInTutorial(*this);
}

void MapTopPanelManager::TryRegisterDeferredEnterMapProcess() {
    // The exchange stands first, so the deferral is used up even when a block holds the queue
    // back, and a second call does nothing. The block itself is only read here.
    if (std::exchange(deferEnterMapProcess, false) && !tmpBlockProcess) RegisterEnterMapProcess();
}

// ---- The tutorial

void MapTopPanelManager::CheckAndShowGuide() {
    // One guide at most is tried for the board's button; the puzzle's own takes the place of the
    // usual one.
    const MergeGuideType enterBoard = PuzzleOnMap::Get().IsEnterMergeGuideDue()
                                          ? MergeGuideType::MergeGuide_RazizudiEnterMerge
                                          : MergeGuideType::MergeGuide_2_0;
    TutorialFront::Get().CheckAndShow(enterBoard, {.at = &Merge_Btn->GetTransform()});
    // The level bar is declared as one that may be missing, hence the test before it is used.
    if (playerLevelBarManager && playerLevelBarManager->IsVisibleForLevelBarGuide())
        TutorialFront::Get().CheckAndShow(MergeGuideType::MergeGuide_7_1,
                                          {.at = &playerLevelBarManager->GetTransform()});
}

bool MapTopPanelManager::ShowStoryReviewGuide() {
    return TutorialFront::Get().CheckAndShow(MergeGuideType::MergeGuide_StoryReview_41_0,
                                             {.at = &NewStory_Btn->GetTransform()});
}

// ---- Flying rewards

SceneObject& MapTopPanelManager::GetReceiverObject() {
    return Merge_Btn->GetObject();
}

// Stars go to the help button, other items to the merge button. OnFlyHit and OnFlyEnd choose in
// the same way, so the three must stay in step.
Vector2 MapTopPanelManager::GetItemTargetPos(const MergeItemData& item) {
    return (item.IsStar() ? Help_Btn : Merge_Btn)->GetTransform().GetPosition();
}

void MapTopPanelManager::OnFlyHit(const MergeItemData& item) {
    const Ref<Transform> button = &(item.IsStar() ? Help_Btn : Merge_Btn)->GetTransform();
    // Hits in quick succession can overlap, so the scale is set to exactly 1 at the end and no
    // remainder of a punch stays.
    Motion::PunchScale(*button, {-0.1f, -0.1f}, 0.1f, 1, 1).OnComplete(Always([button] {
        button->SetScale(1);
    }));
}

void MapTopPanelManager::OnFlyEnd(const MergeItemData& item) {
    // This is the inner root, not the button that OnFlyHit punches, so the two motions do not
    // write to the same scale.
    Transform& body = *(item.IsStar() ? helpBtnAnimRoot : mergeBtnAnimRoot);
    // A bounce from the flight before may still be running; it is ended and the size reset, so
    // that the new one starts from 1.
    Motion::Kill(body);
    body.SetScale(1);
    // Shrinks to 0.8, swells to 1.1 and settles at 1. The parts take 4/30, 5/30 and 6/30 of a
    // second, half a second together.
    Sequence(body)
        .Append(Motion::Scale(body, 0.8f, 2.0f / 15))
        .Append(Motion::Scale(body, 1.1f, 1.0f / 6))
        .Append(Motion::Scale(body, 1, 0.2f));
    (item.IsStar() ? HelpBtn_Effect : MergeBtn_Effect)->Play();
    if (!item.IsStar()) GameManager::PlayerData->SyncSpecificExtraAdditionalPropID(item);
}
