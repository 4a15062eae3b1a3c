/*
 * Shows the standings of all teams and, once the rank is over, walks the player to the final
 * reward. OnOpen makes the rows, refills them from the model and puts back whatever the end of an
 * earlier showing changed. OnShow announces a grown pool first and only then looks at the clock.
 * That path and the sync button both lead to TryClaimFinalReward, which does nothing until the
 * model has an outcome. With one, it shows the final standings, the reward unless the team lost,
 * and the end panel, which closes the menu. Deferred steps are tied to the current showing.
 */
#include "events/teamrank/screens/WC26RankMainMenu.h"

#include <algorithm>

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Text.h"
#include "engine/frame/Device.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/ScrollView.h"
#include "events/kit/contest/Contests.h"
#include "events/teamrank/WC26RankModel.h"
#include "events/teamrank/screens/BingoShortcut.h"
#include "events/teamrank/screens/DatabaseWait.h"
#include "events/teamrank/screens/RewardPoolView.h"
#include "events/teamrank/screens/WC26RankProp.h"
#include "events/teamrank/screens/WC26RankScreens.h"
#include "framework/sound/SoundExtension.h"
#include "map/MapTopPanelManager.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "rewards/RewardManager.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/popups/FormChain.h"

FIELDS_OF_AFTER(WC26RankMainMenu, ContestPopup, titleSkeleton, rewardPool, myScoreText,
                flipEntrance, topPlayerRankProp, rankList, rankPropTemplate, floatPlayerRankProp,
                propTopRef, propBottomRef, waitingModeCanvasGroup, gotoMainBoardButton,
                forceSyncButton, forceSyncWait)

namespace {
using FinalReward = WC26RankModel::FinalReward;
constexpr float WaitingModeFade = 0.3f;
constexpr float FinalStandingsSeconds = 2;

WC26RankModel& Model() {
    return WC26RankModel::Instance();
}
}  // namespace

// ---- Opening

bool WC26RankMainMenu::CanOpen() {
    return Model().RankData() != nullptr;
}

void WC26RankMainMenu::OnOpen(const Value&) {
    // The rows outlive a showing, so this loop only makes up what is missing: 31 copies the first
    // time for 32 teams, none later. InitAllRankProps indexes the list without a check and has to
    // run after it.
    while (rankPropList.size() < WC26RankModel::TeamCount - 1) {
        SceneObject& row = rankPropTemplate->GetObject().Copy(&rankList->content->GetObject());
        row.SetActive(true);
        rankPropList.push_back(row.Find<WC26RankProp>());
    }
    InitAllRankProps();
    Model().InitAndGetLocalRewardNumber();  // the pool may have come after the invitation
    rewardPool->ResetRewardText();
    myScoreText->SetText(std::to_string(Model().Data.score));
    flipEntrance->ResetFlipEntrance();
    PlayThenLoop(*titleSkeleton, "active", "idle");

    SetWaitingMode(false);
    // OnTimeOver shrinks the play button and slides the sync button to x = 0, so both are set back
    // here. The play button itself is never moved, which makes its place a sound reference: at x =
    // 180 it puts the sync button at x = -180, at the same height.
    Transform& play = gotoMainBoardButton->GetTransform();
    gotoMainBoardButton->interactable = true;
    play.SetScale(1);
    const Vector2 playsPlace = play.GetAnchoredPosition();
    forceSyncButton->GetTransform().SetAnchoredPosition({-playsPlace.x, playsPlace.y});
    forceSyncWait->Reset();
    Bind(gotoMainBoardButton, &WC26RankMainMenu::OnGotoMainBoardButtonClicked);
    Bind(forceSyncButton, &WC26RankMainMenu::OnForceSyncButtonClicked);
    // Started after the buttons and the overlay are reset, because OnTimeOver rearranges both.
    CountDownTo(Model().RankData()->EndDayTimeStamp());
}

void WC26RankMainMenu::OnShow(const ShowAction& shown, const Value& userData) {
    SoundExtension::PlayAudio("SFX_WC26Rank");
    ContestPopup::OnShow(shown, userData);
    // The claim waits behind the announcement, so that the two sequences of panels don't overlap.
    // The panel itself brings the local number up to date when it opens.
    if (Model().LocalRewardNumber() < Model().RewardNumber())
        AnnounceGrownPool();
    else
        ClaimIfTimeIsOver();
}

void WC26RankMainMenu::AnnounceGrownPool() {
    const Action<> goOn = On(Showing(), [this] { ClaimIfTimeIsOver(); });
    // The hide callback runs long after this lambda has returned, so it keeps its own Ref to the
    // energy's place and not the reference to the panel. The pool's animation then starts from
    // there and ends in goOn.
    const auto whenShown = [=, this](WC26RankMoreRewardPanel& panel) {
        panel.onHideCompleteAction.Append(On(Showing(), [=, this, start = panel.energyPos] {
            rewardPool->PlayRewardChangeAnim(Showing(), GetObject(), start->GetPosition(), goOn);
        }));
    };
    GameManager::UI->ShowUIFormWithGlobalMask<WC26RankMoreRewardPanel>(On(Showing(), whenShown),
                                                                       goOn);
}

// ---- The list

void WC26RankMainMenu::InitAllRankProps() {
    // The teams come best first, so rank r is at teams[r - 1]. The first has its own row above the
    // list, which shifts the list by one more: rank 5 is teams[4] and rankPropList[3].
    const std::vector<int> teams = Model().Ranking();
    topPlayerRankProp->OnInit(1, teams.front());
    // Cleared before the loop, or a team that has climbed to first place would leave its old row
    // pinned.
    playerRankProp = nullptr;
    for (int rank = 2; rank <= WC26RankModel::TeamCount; ++rank) {
        const int team = teams[rank - 1];
        rankPropList[rank - 2]->OnInit(rank, team);
        if (team != Model().MySupportGroupID()) continue;
        playerRankProp = rankPropList[rank - 2];
        floatPlayerRankProp->OnInit(rank, team);
    }
    // Hidden for now; PinPlayerRow decides on the next update whether the copy is needed.
    floatPlayerRankProp->GetObject().SetActive(false);
    ScrollToTop();
}

void WC26RankMainMenu::ScrollToTop() {
    // Movement left over from a swipe would carry the content away from the top again.
    rankList->StopMovement();
    rankList->content->SetAnchoredPosition({0, 0});
}

void WC26RankMainMenu::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    ContestPopup::OnUpdate(elapseSeconds, realElapseSeconds);
    flipEntrance->OnUpdate(elapseSeconds, realElapseSeconds);
    PinPlayerRow();
    forceSyncWait->OnUpdate(realElapseSeconds);
}

// Compares world heights, so the row and the two edge marks may have different parents. With the
// edges at 400 and -400, a row at 450 is pinned to the top, one at -500 to the bottom, and one at
// 400 exactly still counts as visible.
void WC26RankMainMenu::PinPlayerRow() {
    if (!playerRankProp) return;
    const float height = playerRankProp->GetTransform().GetPosition().y;
    const Vector2 top = propTopRef->GetPosition(), bottom = propBottomRef->GetPosition();
    const bool isOutside = height > top.y || height < bottom.y;
    floatPlayerRankProp->GetObject().SetActive(isOutside);
    if (isOutside) floatPlayerRankProp->GetTransform().SetPosition(height > top.y ? top : bottom);
}

// ---- Buttons

void WC26RankMainMenu::OnGotoMainBoardButtonClicked() {
    // With the board already shown, closing the menu is enough. Otherwise the way to the board is
    // handed to the hiding as its callback.
    if (GameManager::UI->IsShown<MergeMainBoard>()) return HideThisForm();
    HideThisForm([] { MapTopPanelManager::GoToBoard(); });
}

void WC26RankMainMenu::OnForceSyncButtonClicked() {
    // The hint doesn't end the method: the sync is still asked for and awaited. The mask set below
    // is released in OnEndSyncData.
    if (!Device::NetworkReachable()) forceSyncWait->ShowNetworkHint();
    Model().ForceSyncData();
    Showing().Mask(DatabaseWait::Mask);
    forceSyncWait->Begin(DatabaseWait::Until::PassIsIn, On(Showing(), [this] { OnEndSyncData(); }));
}

void WC26RankMainMenu::OnEndSyncData() {
    // The mask stays a little longer, while the list is refilled and a claim is tried at once.
    After(DatabaseWait::MaskLingers, [this] { Showing().Unmask(DatabaseWait::Mask); });
    InitAllRankProps();
    TryClaimFinalReward();
}

// ---- The end

void WC26RankMainMenu::OnTimeOver() {
    ContestPopup::OnTimeOver();
    // The refresh button takes the middle.
    gotoMainBoardButton->interactable = false;
    Showing().Own(Motion::Scale(gotoMainBoardButton->GetTransform(), 0, WaitingModeFade));
    Showing().Own(Motion::MoveLocalX(forceSyncButton->GetTransform(), 0, WaitingModeFade));
    if (Model().Ended()) return;  // the final standings are being shown
    ScrollToTop();
    SetWaitingMode(true);
}

// A fade still running is killed first, since it would go on writing alpha over the value set
// here. Both modes start from 0, and only waiting fades in.
void WC26RankMainMenu::SetWaitingMode(bool isWaiting) {
    GroupAlpha& overlay = *waitingModeCanvasGroup;
    Motion::Kill(overlay);
    overlay.alpha = 0;
    overlay.GetObject().SetActive(isWaiting);
    if (isWaiting) Showing().Own(Motion::Fade(overlay, 1, WaitingModeFade));
}

void WC26RankMainMenu::ClaimIfTimeIsOver() {
    // Strictly later than the end. The path through the sync button skips this test and relies on
    // the model answering None.
    if (Contests::Now() > Model().RankData()->EndDayTimeStamp()) TryClaimFinalReward();
}

void WC26RankMainMenu::TryClaimFinalReward() {
    constexpr auto mask = GlobalMaskReason::WC26RankWaitingForFinalScoreDisplay;
    const FinalReward outcome = Model().ClaimFinalReward();
    if (outcome == FinalReward::None) return;
    // Keeps the player from leaving during the two seconds in which the refilled list stands
    // without the waiting overlay. The mask is taken off before the next panel is shown.
    Showing().Mask(mask);
    SetWaitingMode(false);
    InitAllRankProps();
    After(FinalStandingsSeconds, [this, outcome] {
        Showing().Unmask(mask);
        if (outcome == FinalReward::Lost) return ShowEndPanel();
        RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::WC26RankRewardPanel,
                                                     On(Showing(), [this] { ShowEndPanel(); }));
    });
}

void WC26RankMainMenu::ShowEndPanel() {
    FormChain::ShowThen("WC26RankEndPanel", On(Showing(), [this] { HideThisForm(); }));
}
