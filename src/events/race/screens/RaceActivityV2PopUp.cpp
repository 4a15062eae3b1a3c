/*
 * Plays a round from what the player last saw to the present standings. FillTracks starts all
 * riders and counts them down; the last arrival starts the chests of the leading ranks, and the
 * last chest leads to CheckRoundFinished. A decided round shows its result, then the form leaves
 * and the free functions pay the prizes and open the road or the farewell. While a round is
 * undecided, OnUpdate fills the tracks again whenever racers have moved and no animation runs. The
 * shared counter animationsRunning and waitingForResultAnim keep these passes apart.
 */
#include "events/race/screens/RaceActivityV2PopUp.h"

#include "engine/draw/Text.h"
#include "engine/frame/Input.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/race/RaceActivityV2Manager.h"
#include "events/race/screens/RaceActivityV2EndMenu.h"
#include "events/race/screens/RaceActivityV2SingleTrack.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/HandOver.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/FormChain.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF_AFTER(RaceActivityV2PopUp, ContestPopup, titleLocalize, bottomRoundTextLocalize,
                targetInfoLocalize, targetText, historicRankRoot, tracks, rankChests, finishLine,
                victoryInfo, failInfo, finishedInfo, bottomRoundBackTrans, crackParticle)

namespace {
constexpr float ResultSeconds = 2.5f;

RaceActivityV2Manager& Race() {
    return RaceActivityV2Manager::Instance();
}

// The road does not open again, so the chest that the last win has earned there is shown here.
void EndRace(const HandOver& rest) {
    RewardManager& rewards = RewardManager::Instance();
    // The order matters: the chest is claimed while the race is still live, the race ends after
    // the panel, and the farewell comes last.
    rewards.AddNeedGetReward(Race().ObserveRound(), RaceActivityV2Manager::ChestSource);
    // The popup has already been left at this point, so the callback is not tied to its showing.
    // It holds its own copy of rest, without which the chain would stop here.
    rewards.ShowNeedGetRewards(RewardPanelType::RaceActivityV2OverallChestRewardPanel, true,
                               Always([rest] {
                                   Race().EndActivity();
                                   FormChain::ShowNext(rest, "RaceActivityV2EndMenu");
                               }));
}

void GoOnAfterRound(const HandOver& rest) {
    if (Race().CheckActivityEnd()) return EndRace(rest);
    FormChain::ShowNext(rest, "RaceActivityV2OverallMenu");
}

void PayRound(const HandOver& rest) {
    // If there is nothing to finish, the reward panel is skipped and the player goes straight on.
    if (!Race().FinishThisRound()) return GoOnAfterRound(rest);
    RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::RaceActivityV2ChestRewardPanel,
                                                 false, Always([rest] { GoOnAfterRound(rest); }));
}
}  // namespace

void RaceActivityV2PopUp::OnOpen(const Value&) {
    const std::string round = std::to_string(Race().Round());
    titleLocalize->SetParameterValue("0", round);
    bottomRoundTextLocalize->SetParameterValue("0", round);
    historicRankRoot->OnInit();
    // Values from an earlier opening would keep IsBusy true. This is the one place where
    // waitingForResultAnim is cleared.
    animationsRunning = 0;
    waitingForResultAnim = false;
}

void RaceActivityV2PopUp::OnShowInit() {
    ContestPopup::OnShowInit();
    for (auto& part : {victoryInfo, failInfo, finishedInfo, crackParticle}) part->SetActive(false);
    finishLine->GetObject().SetActive(false);
    bottomRoundBackTrans->SetScale(0);
    Showing().Own(Motion::Scale(*bottomRoundBackTrans, 1, 0.5f).Ease(Ease::OutBack));

    if (const ContestScheduleData* schedule = Race().RecentScheduleData())
        CountDownTo(schedule->EndMomentTimeStamp());

    // Refreshed first, so that the check below and the tracks see the current round.
    Race().RefreshRound();
    if (Race().Model().RecentRoundIsOn())
        return FillTracks(Race().Model().RoundRow()->TotalScore());
    // No round is running, as when the map opens the popup for a race that ended between rounds.
    // The flag keeps OnUpdate from filling the tracks until the form hides, or leaves to pay the
    // last chest.
    waitingForResultAnim = true;
    After(0, [this] {
        if (!Race().CheckActivityEnd()) return HideThisForm();
        Leave([](const HandOver& rest) { EndRace(rest); });
    });
}

void RaceActivityV2PopUp::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    ContestPopup::OnUpdate(elapseSeconds, realElapseSeconds);
    // Stands before the early return, so that a touch ends the hint even while animations run.
    if (Input::PressBegan()) hint.Retire();
    if (IsInitialising() || IsBusy() || !Race().Model().RacersHaveMoved()) return;
    // Ranks may have changed, and an open prompt would still show the prize of the old rank.
    HideItemPromptBox();
    FillTracks(Race().Model().RoundRow()->TotalScore());
}

void RaceActivityV2PopUp::OnRelease() {
    hint.Retire();
    goalEffect.Stop();
    for (auto& track : tracks) track->Release();
    historicRankRoot->Release();
    ContestPopup::OnRelease();
}

ContestPhase RaceActivityV2PopUp::GetPhase() const {
    return Race().Phase();
}

void RaceActivityV2PopUp::FillTracks(int total) {
    targetText->SetText(std::to_string(total));
    targetInfoLocalize->SetParameterValue("0", std::to_string(total));

    for (auto& chest : rankChests) chest->Init();
    const std::vector<Racer>& racers = Race().PlayerDataList();
    const bool isDecided = Race().Model().RecentRoundIsFinished();
    // Set in full before the first rider starts, so that the count can't reach zero while others
    // are still to be started.
    animationsRunning = static_cast<int>(tracks.size());
    for (int i = 0; i < std::ssize(tracks); ++i) {
        // There must be a racer for each track, or at() throws.
        tracks[i]->ApplyInfo(racers.at(i), total, isDecided, Showing(),
                             On(Showing(), [this] { OnYachetAnimFinished(); }),
                             On(Showing(), [this] { goalEffect.Play(*crackParticle, 2); }));
        Bind(tracks[i]->rankButton, On(this, [this, i] { ShowItemPromptBox(i); }));
    }
    // Comes after the loop, because the tracks take their starting places from the observed
    // points. Recorded earlier, no rider would move.
    Race().Model().RecordObservedPoint();
}

void RaceActivityV2PopUp::OnYachetAnimFinished() {
    // The counter serves twice. With five tracks and three chests it runs from 5 to 0 for the
    // riders, then up to 3 and down again for the chests.
    if (--animationsRunning > 0) return;
    const bool isDecided = Race().Model().RecentRoundIsFinished();
    for (auto& track : tracks) {
        if (track->GetRank() > std::ssize(rankChests)) continue;
        ++animationsRunning;
        // Ranks count from 1, the chests from 0. The chest moves to the lane of the rider who
        // holds its rank.
        rankChests.at(track->GetRank() - 1)
            ->PlayAnim(track->chestAndEffectParentRoot->GetObject(), track->ShowsChest(isDecided),
                       Showing(), On(Showing(), [this] { OnRankImgAnimFinished(); }));
    }
}

void RaceActivityV2PopUp::OnRankImgAnimFinished() {
    if (--animationsRunning > 0) return;
    // A round that is decided, or a race that is over, goes to its result without a hint.
    if (!Race().Model().RecentRoundIsFinished() && !Race().CheckActivityEnd()) HintAtFirstPrize();
    CheckRoundFinished();
}

void RaceActivityV2PopUp::HintAtFirstPrize() {
    Showing().Mask(GlobalMaskReason::RaceActivityShowPromptAnim);
    After(0.1f, [this] {
        Showing().Unmask(GlobalMaskReason::RaceActivityShowPromptAnim);
        for (int i = 0; i < std::ssize(tracks); ++i)
            if (tracks[i]->GetRank() == 1 && !tracks[i]->HasFinished()) ShowItemPromptBox(i);
    });
    // Tied to hint and not to the form: once a touch has retired it, this call can't close a
    // prompt that the player has opened.
    GameManager::Task->AddDelayTriggerTask(2, On(hint, [this] { HideItemPromptBox(); }));
}

void RaceActivityV2PopUp::ShowItemPromptBox(int trackIndex) {
    const RaceActivityV2SingleTrack& track = *tracks[trackIndex];
    const auto* round = Race().Model().RoundRow();
    // Ranks without a prize open nothing. The list counts from 0, so rank 1 reads entry 0.
    if (!round || track.GetRank() > round->RewardedRanks()) return;
    ShowItems(round->RewardListList()[track.GetRank() - 1], PromptBoxShowDirection::Up,
              track.rankButton->GetTransform());
}

void RaceActivityV2PopUp::CheckRoundFinished() {
    if (!Race().Model().RecentRoundIsFinished()) return;
    const bool hasEnded = Race().CheckActivityEnd();
    const bool hasWon = Race().PlayerRank() <= RaceActivityV2Model::WinningRanks;
    // Holds OnUpdate back until the form leaves, so that the result stays as it is shown.
    waitingForResultAnim = true;
    finishLine->GetObject().SetActive(true);
    finishLine->PlayClip("idle");
    // Exactly one of the three panels shows: the end of the race goes before victory and defeat.
    // The sound of a win is played in either case.
    victoryInfo->SetActive(hasWon && !hasEnded);
    failInfo->SetActive(!hasWon && !hasEnded);
    finishedInfo->SetActive(hasEnded);
    if (hasWon) SoundExtension::PlayAudio("SFX_FireCrack");
    After(ResultSeconds, [this] { Leave([](const HandOver& rest) { PayRound(rest); }); });
}
