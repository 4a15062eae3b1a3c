/*
 * Wires the map screen's buttons to their actions and decides which buttons, red points and
 * entrances are shown. A tap on the merge button passes several gates, then switches that button
 * off until the board request is answered; the switched-off button doubles as the sign that the
 * board is still on its way. The visibility methods read player data and the feature fronts and
 * set objects active, and changes to the sign-in and welcome pack buttons also ask for a column
 * update. Such requests merge through readyToUpdate into one delayed pass, which sorts entrances
 * only while loadingCount is zero.
 */
#include "engine/scene/SceneObject.h"
#include "engine/ui/LayoutGroups.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/steps/ProcessComponent.h"
#include "framework/steps/TaskComponent.h"
#include "map/MapFronts.h"
#include "map/MapTopPanelManager.h"
#include "map/menus/MergeDecorationNextStepBubble.h"
#include "map/top/EntranceColumn.h"
#include "map/village/DecorationViewPanel.h"
#include "merge/fronts/MergeMastersFront.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/ShopFront.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/MapBehaviours.h"
#include "services/device/SystemInfoManager.h"
#include "startup/loading/MergeLoadingPanel.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/MeetAs.h"
#include "ui/popups/FlowForms.h"
#include "ui/widgets/countdown/CountdownTimer.h"

namespace {
constexpr int SignInLevel = 3;
constexpr int TapsThatClearTheQueue = 3;
constexpr float ColumnUpdateDelay = 0.2f;
constexpr std::int64_t WelcomePackSeconds = 48 * TimeUtil::SECONDS_PER_HOUR;
constexpr std::int64_t SecondWelcomePackSeconds = 6 * TimeUtil::SECONDS_PER_HOUR;

PlayerDataComponent& Player() {
    return *GameManager::PlayerData;
}
}  // namespace

void MapTopPanelManager::BindButtons() {
    using Self = MapTopPanelManager;
    const auto bind = [this](DelayButton& button, auto action) {
        button.OnInit(On(Showing(), action));
    };
    // The animation flag is read at the tap, not at binding. The inner lambda copies this and
    // method because it is kept after BindButtons returns, when the locals are gone.
    const auto bindOnceEntered = [&](DelayButton& button, void (Self::*method)()) {
        bind(button, [this, method] {
            if (!inEnteringAnim) (this->*method)();
        });
    };
    bindOnceEntered(*Help_Btn, &Self::OnHelpBtnClicked);
    bindOnceEntered(*NewStory_Btn, &Self::OnStoryBtnClicked);
    bindOnceEntered(*Setting_Btn, &Self::OpenSettings);
    bindOnceEntered(*razizudiBtn, &Self::OpenPuzzle);
    bindOnceEntered(*ShopBtn, &Self::OpenShop);
    // Needs no entering check here: OnMergeBtnClicked makes its own, which GoToBoard can skip.
    bind(*Merge_Btn, [this] { OnMergeBtnClicked(false); });
    bind(*signInBtn, [this] { OpenSignIn(); });
    // Only the pointer to the form name is kept, so the name must outlive the button; literals and
    // the class constants do.
    const auto opens = [&](DelayButton& button, const char* form) {
        bind(button, [form] { GameManager::UI->ShowUIFormWithGlobalMask(form); });
    };
    opens(*illustrationBtn, "MergePropIllustrationMenu");
    opens(*mailBoxBtn, "MailBoxPanel");
    opens(*welcomePackBtn, WelcomePackMenu);
    opens(*welcomePackBtn_Part2, SecondWelcomePackMenu);
}

// ---- To the board

void MapTopPanelManager::GoToBoard() {
    MapTopPanelManager* map = Find();
    if (!map) return;
    // Blocked before the board is asked for, so a showing of the map in between queues nothing;
    // the block is lifted after one second, whether or not the board opened.
    map->DisableProcess();
    GameManager::Task->AddDelayTriggerTask(1, On(map, &MapTopPanelManager::EnableProcess));
    map->OnMergeBtnClicked(true);
}

// The flag skips the entering check and the popup check only. The global mask and a filled queue
// still stop the call, even from GoToBoard.
void MapTopPanelManager::OnMergeBtnClicked(bool skipInEnterAnimCheck) {
    if (inEnteringAnim && !skipInEnterAnimCheck) return;
    if (GameManager::UI->GlobalMaskPanelIsShown()) {
        return Log::Warning(
            "OnMergeBtnClicked and GameManager.UI.globalMask.activeSelf --- weired but we donot "
            "want this happen ");
    }
    if (GameManager::Process->Count() > 0) {
        // With steps queued, taps one and two are only counted; the third empties the queue but
        // still returns, so it takes a further tap to open the board. This method resets the count
        // only once a tap gets past all checks.
        if (++mergeBtnClickTimesWhenProcessNotFinished >= TapsThatClearTheQueue)
            GameManager::Process->UnregisterAll();
        return;
    }
    // A popup that came up right after the tap would lie on the board.
    const GameUIComponent& ui = *GameManager::UI;
    if (!skipInEnterAnimCheck &&
        (ui.IsHasFormInGroup("CenterAboveUI") || ui.IsHasFormInGroup("PopupUI")))
        return;
    mergeBtnClickTimesWhenProcessNotFinished = 0;
    TutorialFront::Get().Finish(MergeGuideType::MergeGuide_2_0);
    TutorialFront::Get().Finish(MergeGuideType::MergeGuide_RazizudiEnterMerge);
    PuzzleOnMap::Get().AcknowledgeNewLevelBubble();
    // Must come before either way of opening: the cover takes an enabled button to mean that the
    // board has answered, and would otherwise open too early.
    Merge_Btn->interactable = false;
    if (SystemInfoManager::IsLowPerformanceMachine()) {
        OpenBoardBehindCover();
    } else {
        OpenBoard();
    }
}

void MapTopPanelManager::OpenBoard() {
    // Passed for both outcomes, so the button comes back whether or not the board appears.
    const auto answered = On(this, [this] { Merge_Btn->interactable = true; });
    GameManager::UI->ShowUIFormWithGlobalMask<MergeMainBoard>(answered, answered);
}

// A weak device builds the board behind a curtain, which opens once the board has answered.
void MapTopPanelManager::OpenBoardBehindCover() {
    const auto covered = On(this, [this](MergeLoadingPanel& cover) {
        // The check reports through its reference parameter and stays false until OpenBoard's
        // callback enables the merge button again.
        cover.RegisterCheckFinishAction(
            On(this, [this](bool& isReady) { isReady = Merge_Btn->interactable; }));
        // The board is requested only once the cover is complete, so the frame rate drop and the
        // building happen out of sight.
        cover.RegisterOnCoverComplete(On(this, [this] {
            SystemInfoManager::SetToLowFrameRate();
            OpenBoard();
        }));
    });
    // The second callback goes straight to the board without a cover; otherwise the merge button
    // would stay disabled.
    GameManager::UI->ShowUIFormWithGlobalMask<MergeLoadingPanel>(
        covered, On(this, &MapTopPanelManager::OpenBoard));
}

// ---- The other buttons

void MapTopPanelManager::OnHelpBtnClicked() {
    nextStepBubble->OnButtonClicked();
}

void MapTopPanelManager::OnStoryBtnClicked() {
    const ProcessComponent& queue = *GameManager::Process;
    const std::string& step = queue.CurrentProcessName();
    // The guide step is let through because the tutorial can hold it open while this very button
    // is to be tapped. Other queued steps block the story. The queue gives its step as text, hence
    // the comparison with the enum's name.
    if (queue.Count() > 0 && step != EnumName(ProcessType::MapTopPanelCheckGuide))
        return Log::Error("Process.Count > 0 CurrentProcessName = {0}", step);
    TutorialFront::Get().Finish(MergeGuideType::MergeGuide_StoryReview_41_0);
    GameManager::UI->ShowUIFormWithGlobalMask<DecorationViewPanel>();
}

void MapTopPanelManager::OpenSettings() {
    // Cleared before the refresh, which reads this flag again to hide the point.
    Player().SetIsShowSettingRedPoint(false);
    RefreshRedPoints();
    GameManager::UI->ShowUIFormWithGlobalMask("MapSettingMenuPanel");
}

void MapTopPanelManager::OpenShop() {
    GameManager::UI->ShowUIFormWithGlobalMask("MergeShopMenu", Always([](UIForm& form) {
                                                  if (auto* shop = MeetAs<IShopForm>(form))
                                                      shop->ExternalFocusOnFreeReward();
                                              }));
}

void MapTopPanelManager::OpenSignIn() {
    // The button may still be visible from an earlier refresh, so the condition is checked again;
    // if it no longer holds, the refresh hides the button instead of opening the menu.
    if (!IsSignInDue()) return RefreshSignInButton();
    // Runs when the menu has finished hiding, so a sign-in made there takes the button away.
    const auto refresh = On(this, &MapTopPanelManager::RefreshSignInButton);
    GameManager::UI->ShowUIFormWithGlobalMask(
        SignInMenu, Always([refresh](UIForm& menu) { menu.onHideCompleteAction.Append(refresh); }),
        {}, true);
}

void MapTopPanelManager::OpenPuzzle() {
    PuzzleOnMap::Get().AcknowledgeNewLevelBubble();
    PuzzleOnMap::Get().OpenLevelSelection();
}

// ---- What is shown

void MapTopPanelManager::UpdateButtonState() {
    ShopBtn->GetObject().SetActive(ShopFront::Get().IsOn() && Player().ShowShopEntrance());
    mailBoxBtn->GetObject().SetActive(MailOnMap::Get().IsOn());
    // Follows the shop button's update, because the shop's red point depends on whether that
    // button is active.
    RefreshRedPoints();
    UpdateWelcomPackBtnVisibility();
    UpdateRazizudiBtnVisibility();
    RefreshMergeEntrance();

    auto& content = CustomContentBehaviourCollection::Instance();
    for (auto* entrance : content.GetBehaviours<MapTopEntranceBehaviour>())
        Safely("entrance", [&] { entrance->TryInitObject(false); });
    GameManager::Event->Fire(MapTopEntranceNumberChangeEventArgs{this});
}

void MapTopPanelManager::RefreshRedPoints() {
    ShopBtnRedPoint->SetActive(ShopBtn->GetObject().IsActiveSelf() &&
                               Player().FreeDailyPropAvailable());
    illustrationBtnRedPoint->SetActive(Player().ShowIllustrationRedPoint());
    mailBoxBtnRedPoint->SetActive(MailOnMap::Get().ShowRedPoint());
    SettingRedPoint_Obj->SetActive(Player().GetIsShowSettingRedPoint());
}

void MapTopPanelManager::RefreshMergeEntrance() {
    // Exactly one of the two entrances is active: the special one while there is a round, the
    // normal one otherwise.
    const bool isSpecial = MergeMastersFront::Get().MergeMastersRound().has_value();
    specialMergeEntrance->SetActive(isSpecial);
    normalMergeEntrance->SetActive(!isSpecial);
}

// Shared by the button's visibility and the tap, so both follow the same rule; level 3 itself
// already counts.
bool MapTopPanelManager::IsSignInDue() {
    return Player().NeedPopLogin() && Player().GetAnimLevel() >= SignInLevel;
}

void MapTopPanelManager::RefreshSignInButton() {
    signInBtn->GetObject().SetActive(SignInOnMap::Get().IsOn() && IsSignInDue());
    DelayUpdateEntranceRoot();
}

void MapTopPanelManager::UpdateWelcomPackBtnVisibility() {
    const bool isOn = WelcomePackOnMap::Get().IsOn();
    const bool showsFirst = isOn && Player().NeedToShowWelcomePack();
    const bool showsSecond = isOn && Player().NeedToShowWelcomePackPart2();
    welcomePackBtn->GetObject().SetActive(showsFirst);
    welcomePackBtn_Part2->GetObject().SetActive(showsSecond);
    if (showsFirst) {
        // A start stamp of 1,000,000 gives an end of 1,000,000 + 48 × 3,600 = 1,172,800. The
        // second pack counts 6 hours from its own start.
        StartWelcomeCountdown(*welcomPackCountDownTimer, *welcomePackBtn,
                              Player().GetPlayerReachLv5TimeStamp() + WelcomePackSeconds);
    }
    if (showsSecond) {
        StartWelcomeCountdown(*welcomPackCountDownTimer_Part2, *welcomePackBtn_Part2,
                              Player().GetWelcomePart2PackStartTime() + SecondWelcomePackSeconds);
    }
    DelayUpdateEntranceRoot();
}

void MapTopPanelManager::StartWelcomeCountdown(CountdownTimer& timer, DelayButton& button,
                                               std::int64_t end) {
    // This runs again at each refresh while the offer is shown, so the timer is reset before it
    // gets a handler and an end.
    timer.OnReset();
    // Hides the button at once, then rechecks both offers after OfferGap, which can bring up the
    // second pack and start its countdown.
    timer.CountdownOver.Add(On(button, [this, &button] {
        button.GetObject().SetActive(false);
        GameManager::Task->AddDelayTriggerTask(
            OfferGap, On(Showing(), [this] { UpdateWelcomPackBtnVisibility(); }));
    }));
    timer.StartCountdown(end);
}

void MapTopPanelManager::UpdateRazizudiBtnVisibility() {
    PuzzleOnMap& puzzle = PuzzleOnMap::Get();
    const bool isShown = puzzle.ShowEntrance();
    razizudiBtn->GetObject().SetActive(isShown);
    razizudiBtnNewLevelBubble->SetActive(isShown && puzzle.ShouldShowEntranceNewLevelBubble());
    // The bottom row has one position with the puzzle button and one without, so it moves whenever
    // that button comes or goes.
    const auto& anchor = isShown ? bottomRootAnchorWithRazizudi : bottomRootAnchorWithoutRazizudi;
    if (Bottom_Root) Bottom_Root->GetTransform().SetAnchoredPosition(anchor->GetAnchoredPosition());
}

// ---- The columns

SceneObject& MapTopPanelManager::ResolveMapTopEntranceParent(
    const MapTopEntranceBehaviour& entrance) const {
    switch (entrance.Position()) {
        case CustomContentMapTopEntrancePosition::Bottom:
            if (Bottom_Root) return *Bottom_Root;
            Log::Error(
                "MapTopPanelManager Bottom_Root is not configured, fallback to BottomTrans.");
            return BottomTrans->GetObject();
        case CustomContentMapTopEntrancePosition::Right:
            return *Right_Root;
        // Takes the left position and any value not named above.
        default:
            return *Left_Root;
    }
}

// An entrance that came late would otherwise stay unsorted until the next visit.
void MapTopPanelManager::RemoveLoading() {
    // Surplus calls are ignored, since a negative count would keep CheckInitComplete false. With
    // two entrances loading, the first call goes from 2 to 1 and does nothing; the second reaches
    // 0 and schedules the sorting.
    if (loadingCount > 0 && --loadingCount == 0) DelayUpdateEntranceRoot();
}

void MapTopPanelManager::DelayUpdateEntranceRoot() {
    // The exchange returns the old flag: the first call schedules the pass, and further calls
    // within the 0.2 seconds find it set and leave.
    if (std::exchange(readyToUpdate, true)) return;
    GameManager::Task->AddDelayTriggerTask(ColumnUpdateDelay,
                                           On(Showing(), [this] { UpdateEntranceRoot(); }));
}

void MapTopPanelManager::UpdateEntranceRoot() {
    // Cleared first, so a change made during this pass can schedule another.
    readyToUpdate = false;
    const bool isSettled = loadingCount == 0;
    // While entrances are loading, the columns are still applied but not sorted; the last
    // RemoveLoading schedules a new pass.
    if (isSettled) {
        for (auto& root : {Left_Root, Right_Root, Bottom_Root})
            if (root) EntranceColumn::SortEntrances(*root);
    }
    leftColumn->Apply(isSettled);
    rightColumn->Apply(isSettled);
}
