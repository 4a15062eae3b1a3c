/*
 * Shows the podium and the ranking, and takes a finished round through settlement, rewards and the
 * way into the next one. Opening fills the ranking, then PresentRanking plays any change of the
 * player's rank before the podium rises, and OnPodiumStands decides whether the round must end.
 * `animLock` keeps a countdown that runs out from cutting into this sequence, and `isEnding` lets
 * the settlement start only once per opening. A round whose time runs out while the menu is open
 * passes through the sequence a second time with the final scores.
 */
#include "events/masters/screens/MergeMastersMainMenu.h"

#include "engine/motion/Skeleton.h"
#include "events/kit/contest/Contests.h"
#include "events/masters/MergeMastersModel.h"
#include "events/masters/screens/MergeMastersRankWidgets.h"
#include "events/masters/screens/MergeMastersScreens.h"
#include "framework/events/EventComponent.h"
#include "rewards/RewardManager.h"
#include "ui/GameUIComponent.h"
#include "ui/bars/HeadPortrait.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/UIEasyAnim.h"
#include "ui/popups/ReplacePopup.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/prompts/PromptBox.h"

FIELDS_OF_AFTER(MergeMastersMainMenu, ContestPopup, lockRoot, goButton, goButtonInLockRoot,
                forceEndButton, redPoint, topThreePlayers, podiumAnimation, playerEffect, rankList)

namespace {
// Held while the round is about to end and while it is settled.
constexpr GlobalMaskReason EndingMask = GlobalMaskReason::MergeMastersRewardPanelAnim;

MergeMastersModel& Model() {
    return MergeMastersModel::Instance();
}
}  // namespace

void MergeMastersMainMenu::OnOpen(const Value& userData) {
    // A round that is over is settled first, also when its schedule has ended with it.
    if (Model().PlayerAvailable() && Model().ActivityAvailable() &&
        !Model().MergeMastersStarted() && !Model().RoundShouldEnd())
        Model().StartActivity();
    Model().poped = true;
    forceEndMergeMasters = userData.Or(false);
    // A player who is not available still sees an overdue round without the lock, since it has to
    // be settled.
    inPreview = !Model().PlayerAvailable() && !Model().RoundShouldEnd();
    animLock = true;
    isEnding = false;

    lockRoot->SetActive(inPreview);
    goButton->GetObject().SetActive(!inPreview);
    for (const auto& button : {goButton, goButtonInLockRoot})
        Bind(button, &MergeMastersMainMenu::OnCloseClicked);
    Bind(forceEndButton, &MergeMastersMainMenu::OnForceEndButtonClicked);
    RefreshOnForceEndButtonStatus();
    // An overdue round counts to its own saved end, and any other case to the end that the model
    // shows.
    CountDownTo(Model().RoundShouldEnd() ? Model().Data.endTimestamp : Model().GetShownEndTime());
    countdownTimer->GetObject().SetActive(Model().RoundShouldEnd() || Model().IsShownEndNear());
    FillRanking();
}

// Brings the rivals up to date, sorts, and only then reads the ranks. It runs again when the round
// ends with the menu open, so it also hides the podium for a new entrance.
void MergeMastersMainMenu::FillRanking() {
    // Read before the rivals move: if time runs out during the filling, the ranking does not count
    // as final and is filled once more.
    isRankingFinal = Model().RoundShouldEnd();
    Model().UpdateNPCs();
    Model().UpdateRankList();
    const std::vector<int> ranking = Model().GetRankList();
    const ChestAction onChest = On(this, &MergeMastersMainMenu::ShowRewardsOf);
    for (int i = 0; i < std::ssize(topThreePlayers); ++i) {
        topThreePlayers[i]->GetObject().SetActive(false);
        // With fewer entrants than places, the places left over stay hidden and are not filled.
        if (i < std::ssize(ranking)) topThreePlayers[i]->OnInit(ranking[i], i + 1, onChest);
    }
    podiumAnimation->GetObject().SetActive(false);
    playerEffect->GetObject().SetActive(false);
    const bool isOnPodium = Model().GetPlayerRank() <= std::ssize(topThreePlayers);
    rankList->Build(ranking, !inPreview && !isOnPodium, onChest);
}

void MergeMastersMainMenu::OnShowInit() {
    ContestPopup::OnShowInit();
    if (!inPreview)
        Contests::Report("MasterRank_Open", {{"PlayerRank", Model().GetPlayerRank()},
                                             {"PlayerScore", Model().Data.score}});
    PresentRanking();
}

void MergeMastersMainMenu::PresentRanking() {
    // The mask blocks input until OnPodiumStands lifts it, so every path from here has to reach
    // that method.
    if (Model().RoundWillSoonEnd() || forceEndMergeMasters) Showing().Mask(EndingMask);
    // The last rank must be read before the next line records the new one. A stored rank below 1
    // counts as 1.
    const int rank = Model().GetPlayerRank(), lastRank = std::max(Model().Data.lastAppearedRank, 1);
    Model().RecordLastAppearedRank();
    // With a last rank of 5 and a rank of 3, the row climbs two places first and the podium
    // follows. A preview skips this.
    if (!inPreview && rank != lastRank) {
        Showing().Own(
            rankList->PlayRankChange(lastRank, On(this, &MergeMastersMainMenu::PlayEnterAnim)));
    } else {
        PlayEnterAnim();
        rankList->ScrollToPlayer(true);
    }
}

void MergeMastersMainMenu::OnRelease() {
    for (const auto& place : topThreePlayers) place->OnRelease();
    rankList->OnRelease();
    ContestPopup::OnRelease();
}

void MergeMastersMainMenu::PlayEnterAnim() {
    // Leaves out the places that FillRanking did not fill.
    const std::size_t places = std::min(topThreePlayers.size(), Model().GetRankList().size());
    for (std::size_t i = 0; i < places; ++i)
        UIEasyAnim::SetAppearanceScaleInAnim(topThreePlayers[i]->GetTransform(), 0, 0.4f, 0.2f,
                                             0.3f);
    podiumAnimation->GetObject().SetActive(true);
    podiumAnimation->PlayClip("animation").OnComplete(On(Showing(), [this] { OnPodiumStands(); }));
}

void MergeMastersMainMenu::OnPodiumStands() {
    if (const int rank = Model().GetPlayerRank(); rank <= std::ssize(topThreePlayers)) {
        playerEffect->SetPosition(
            topThreePlayers[rank - 1]->headPortrait->GetTransform().GetPosition());
        playerEffect->SetScale(0.5f);
        playerEffect->GetObject().SetActive(true);
        Showing().Own(Motion::Scale(*playerEffect, 1, 0.15f));
    }
    Showing().Unmask(EndingMask);
    // Released before the round is concluded. A countdown that ran out under the lock was passed
    // over in OnTimeOver, and the ConcludeRound below makes up for it.
    animLock = false;
    if (forceEndMergeMasters) return EndThisRound(true);
    ConcludeRound();
}

void MergeMastersMainMenu::OnTimeOver() {
    ContestPopup::OnTimeOver();
    if (!animLock) ConcludeRound();
}

void MergeMastersMainMenu::ShowRewardsOf(int rank, const Transform& chest) {
    using enum PromptBoxShowDirection;
    const std::vector<MergeItemData> rewards = Model().GetRewardsOf(rank);
    // The prompt opens towards the middle: downwards from a chest above height 0, otherwise
    // upwards. A rank without rewards opens nothing.
    if (!rewards.empty()) ShowItems(rewards, chest.GetPosition().y > 0 ? Down : Up, chest);
}

// ---- The end of a round

void MergeMastersMainMenu::RefreshOnForceEndButtonStatus() {
    forceEndButton->GetObject().SetActive(Model().Data.enableForceEnd);
    redPoint->SetActive(Model().ShowsForceEndHint());
}

void MergeMastersMainMenu::OnForceEndButtonClicked() {
    Model().OnForceEndButtonClicked();
    // The panel gets this menu, through which it can end the round with EnternalEndThisRound.
    GameManager::UI->ShowUIFormWithGlobalMask<MergeMastersForceEndPanel>(
        {}, {}, Ref<MergeMastersMainMenu>(this));
    RefreshOnForceEndButtonStatus();
}

void MergeMastersMainMenu::EnternalEndThisRound() {
    forceEndButton->GetObject().SetActive(false);
    EndThisRound(true);
}

// The rivals score until the last second. Who had the menu open then sees the final ranking first.
void MergeMastersMainMenu::ConcludeRound() {
    if (!Model().RoundShouldEnd() || isEnding) return;
    if (isRankingFinal) return EndThisRound(false);
    animLock = true;
    FillRanking();
    PresentRanking();
}

void MergeMastersMainMenu::EndThisRound(bool isForced) {
    // A round that has ended returns before `isEnding` is touched. Otherwise the exchange lets the
    // first call through and stops later ones.
    if (Model().Data.ended || std::exchange(isEnding, true)) return;
    // Settling comes before the reward panel, which is opened only after the pause below.
    Model().SettleRound(isForced);
    goButton->GetObject().SetActive(false);
    Showing().Mask(EndingMask);
    After(0.35f, [this] {
        Showing().Unmask(EndingMask);
        RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::MergeMastersRewardPanel,
                                                     false,
                                                     On(Showing(), [this] { OnRewardsTaken(); }));
    });
}

// If a round is under way again after the settlement, the ready panel takes this menu's place;
// otherwise the menu just closes.
void MergeMastersMainMenu::OnRewardsTaken() {
    if (!Model().MergeMastersStarted()) return HideThisForm();
    ReplacePopup(*this, "MergeMastersReadyPanel",
                 [](UIForm& form) { MergeMastersReadyPanel::InsistOnGo(form); });
}
