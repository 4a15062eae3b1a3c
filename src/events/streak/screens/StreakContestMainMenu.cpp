/*
 * Shows a running race and plays out its end. OnOpen puts the lanes where the player last saw
 * them; once the opening animation is over, OnPopUpAnimCompleted lets them rise to the real
 * points, and OnUpdate repeats that while the menu stays open. When the round is decided, the path
 * runs from PlayRoundEnd through PlayWinLane to OnContestCompleted, which settles the round and
 * moves on to the next menu. Model points and ranks must be refreshed before the lanes are drawn
 * from them.
 */
#include "events/streak/screens/StreakContestMainMenu.h"

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/streak/StreakContestManager.h"
#include "events/streak/screens/StreakContestRewardMenu.h"
#include "events/streak/screens/StreakContestSingleTrack.h"
#include "events/streak/screens/StreakMultiplierBoard.h"
#include "events/streak/screens/StreakScoreGain.h"
#include "framework/sound/SoundExtension.h"
#include "framework/util/Children.h"
#include "player/fronts/TutorialFront.h"
#include "services/language/LocalizedText.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/ReplacePopup.h"
#include "ui/widgets/items/UISingleItem.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF_AFTER(StreakContestMainMenu, ContestPopup, rewardButton, TargetText, targetRoot,
                targetInfoLocalize, trackGrid, layerRoot, rewardNumberRoots, rewardNumTexts,
                multiplierShows, progressSlider, progressText, progressReward, progressIconRef,
                winLane, victoryInfo, failInfo, CrashEffect, scoreGainRoot, mergeGuide1Ref,
                mergeGuide2Ref, mergeGuide3Ref, mergeGuide4Ref)

namespace {
using Lane = StreakContestSingleTrack;
// A short rest after the end effects, in seconds, before the round is settled.
constexpr float AfterEffectsWaitDuration = 0.2f;

StreakContestManager& Streak() {
    return StreakContestManager::Instance();
}

StreakContestModel& Model() {
    return StreakContestModel::Instance();
}
}  // namespace

void StreakContestMainMenu::OnOpen(const Value& userData) {
    playAvatarAppear = userData.Or(false);
    // Rivals may have reached the goal since the last refresh, so points are updated before asking
    // whether the round is over.
    Model().CalculateRealPoint();
    // Fixed for this showing: a round that gets decided while the menu is open is settled after a
    // later opening.
    RoundEnd = Streak().IsInProgress() && Model().IsRoundShouldFinish();
    hasResultBegun = false;
    stayElapsed = 0;

    // During the end of a round the button does nothing, so no reward menu covers the sequence.
    Bind(rewardButton, On(this, [this] {
             if (!RoundEnd) GameManager::UI->ShowUIFormWithGlobalMask<StreakContestRewardMenu>();
         }));
    // Clears what an earlier round's end may have left visible.
    scoreGainRoot->StopScoreGain();
    for (auto& part : {victoryInfo, failInfo, CrashEffect}) part->SetActive(false);
    winLane->GetObject().SetActive(false);
    targetRoot->SetActive(true);

    InitTracks();
    // Lanes start at the observed points, which leaves the way to the real ones to be animated.
    ShowTracksObserved();
    if (playAvatarAppear)
        for (Lane* lane : tracks) lane->PrepareAvatarAppear();
    RefreshRoundInfo();
    RefreshPlayerProgress(false);
    // Lights the multiplier seen last time; the current one follows after the opening animation,
    // so a change is visible.
    StreakMultiplierBoard::Light(multiplierShows, Model().Data.lastMainMenuSeeIndex);
    CountDownTo(Streak().EndTime());
}

ContestPhase StreakContestMainMenu::GetPhase() const {
    return Streak().Phase();
}

void StreakContestMainMenu::OnRelease() {
    scoreGainRoot->StopScoreGain();
    progressReward->OnRelease();
    for (Lane* lane : tracks) lane->Release();
    ContestPopup::OnRelease();
}

// ---- The lanes

void StreakContestMainMenu::InitTracks() {
    // Lane i belongs to racer i, so the list must keep its order while the menu is open.
    const std::vector<Racer>& racers = Model().Data.playerDataList;
    const int count = static_cast<int>(racers.size());
    tracks = GameUtility::FillWithFirstChild<Lane>(*trackGrid, count);
    const float width = trackGrid->GetTransform().GetWidth();
    for (int i = 0; i < count; ++i) {
        const float laneWidth = width / static_cast<float>(count);
        Transform& place = tracks[i]->GetTransform();
        // Centres the lanes around the middle of the grid. With a width of 500 and five racers,
        // each lane is 100 wide and they sit at -200, -100, 0, 100 and 200.
        place.SetAnchoredPosition({laneWidth * (static_cast<float>(i) + 0.5f) - width / 2, 0});
        place.SetWidth(laneWidth);
        tracks[i]->Apply(racers[i]);
        if (racers[i].isPlayer) playerTrackIndex = i;
    }
    // Child 0 is for five racers, child 1 for four, and so on. A count without a matching child
    // hides them all.
    for (int i = 0; i < layerRoot->ChildCount(); ++i)
        layerRoot->GetChild(i).SetActive(count == 5 - i);
}

void StreakContestMainMenu::ShowTracksObserved() {
    for (int i = 0; i < std::ssize(tracks); ++i) {
        tracks[i]->Setup(Model().Data.currentTargetScore, i == playerTrackIndex);
        tracks[i]->SetProgress(Model().Data.playerDataList.at(i).observedPoint, false);
    }
}

// Animates from the observed to the real points, then marks the real ones as observed.
void StreakContestMainMenu::RefreshAllTracksFromData() {
    if (!Streak().IsInProgress()) return;
    Model().CalculateRealPoint();
    ShowTracksObserved();

    // Only the lane that rises furthest is heard.
    const std::vector<Racer>& racers = Model().Data.playerDataList;
    // Delays are measured while the lanes still stand at the old points. In a tie the first lane
    // wins, so a single lane has sound.
    std::vector<float> delays;
    for (int i = 0; i < std::ssize(tracks); ++i)
        delays.push_back(tracks[i]->GetRiseEndDelayTo(racers[i].realPoint));
    const auto loudest = std::ranges::max_element(delays) - delays.begin();
    for (int i = 0; i < std::ssize(tracks); ++i)
        tracks[i]->SetProgress(racers[i].realPoint, true, i == loudest);
    // Comes last, as the observed points are the starting positions used above.
    Model().CommitObservedPoints();
}

// Avatars appear outwards from the player's lane. With the player in the middle of five, the
// delays are 2, 1, 0, 1 and 2 staggers. Returns when the last one is done, so the caller can wait
// for it.
float StreakContestMainMenu::PlayPlayerAvatarAppears() {
    float longest = 0;
    for (int i = 0; i < std::ssize(tracks); ++i) {
        const float delay =
            Lane::AvatarAppearStagger * static_cast<float>(std::abs(i - playerTrackIndex));
        tracks[i]->PlayAvatarAppear(delay);
        longest = std::max(longest, delay + Lane::AvatarAppearDuration);
    }
    return longest;
}

// ---- Around the lanes

void StreakContestMainMenu::RefreshRoundInfo() {
    // The number of prizes is also the number of rewarded ranks, which the target text states. The
    // amounts are shown before the multiplier.
    const std::vector<int> prizes = Model().RankPrizes();
    for (std::size_t i = 0; i < rewardNumberRoots.size(); ++i) {
        rewardNumberRoots[i]->SetActive(i < prizes.size());
        if (i < prizes.size()) rewardNumTexts.at(i)->SetText(std::to_string(prizes[i]));
    }
    targetInfoLocalize->SetParameterValue("0", std::to_string(prizes.size()));
    TargetText->SetText(std::to_string(Model().Data.currentTargetScore));
}

void StreakContestMainMenu::RefreshPlayerProgress(bool animated) {
    const StreakContestRewardConfigData* next = Model().GetNextRewardConfig();
    // Uses the score shown last, not the real one, so a fresh win does not appear here early. 30
    // of 120 fills a quarter, and 150 of 120 stays at full. Without a next stage the need is 0 and
    // the bar is empty.
    const int score = Model().Data.lastShowedRewardScore,
              need = next ? std::max(next->NeedScore, 0) : 0;
    const float fill =
        need < 1 ? 0 : std::min(static_cast<float>(score) / static_cast<float>(need), 1.0f);
    progressText->SetText(Format("{0}/{1}", score, need));
    if (animated) {
        progressSlider->DOValue(fill, 0.35f);
    } else {
        progressSlider->SetValue(fill);
    }
    if (!next || next->RewardList().empty()) return;
    const MergeItemData& prize = next->RewardList().front();
    progressReward->InitWithNoPlusNorx(prize);
    progressReward->itemNumText->GetObject().SetActive(prize.itemNum > 1);
}

// Runs again each time that a popup above this one has closed.
void StreakContestMainMenu::OnPopUpAnimCompleted() {
    // Closing a popup above must not start the end sequence a second time.
    if (hasResultBegun) return;
    // The reward menu can complete the track, and with it the contest, in the middle of a round.
    if (!Streak().IsInProgress()) return HideThisForm();
    hasResultBegun = RoundEnd;
    RefreshPlayerProgress(true);
    if (!RoundEnd) ContestGuides();
    // While a round is ending, the notice of a multiplier held at its top or bottom is kept for a
    // later showing.
    const bool celebrates = Model().CommitLastMainMenuSeeIndex(RoundEnd);
    auto& board = StreakMultiplierBoard::Light(multiplierShows, Model().RealSeeIndex());
    if (celebrates) board.Celebrate();

    // The exchange lets the avatars appear on the first run only; later runs go on with no delay.
    After(std::exchange(playAvatarAppear, false) ? PlayPlayerAvatarAppears() : 0, [this] {
        RefreshAllTracksFromData();
        // Lanes with nothing left to rise would otherwise show no win effect.
        for (Lane* lane : tracks)
            if (lane->RiseEndDelay() <= 0) lane->ReplayWinFx();
        if (RoundEnd) PlayRoundEnd();
    });
}

void StreakContestMainMenu::ContestGuides() {
    // The fourth guide waits for the first and needs exactly one win in a row, so it can come up
    // again after a loss and a new win.
    const StreakContestModelData& data = Model().Data;
    if (!data.isGuide1Finished) {
        TutorialFront::Get().CheckAndShow(MergeGuideType::StreakContest_A1_G1_S1);
    } else if (!data.isGuide4Finished && data.streakLayerIndex == 1) {
        TutorialFront::Get().CheckAndShow(MergeGuideType::StreakContest_A1_G1_S4);
    }
}

void StreakContestMainMenu::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    ContestPopup::OnUpdate(elapseSeconds, realElapseSeconds);
    // From here on the end sequence moves the lanes, and a refresh would disturb it.
    if (RoundEnd) return;
    stayElapsed += realElapseSeconds;
    if (stayElapsed < ObservedRefreshInterval) return;
    stayElapsed = 0;
    Model().CalculateRealPoint();
    // Without a racer that has moved past its observed point, the lanes are left alone.
    if (Racers::HaveMoved(Model().Data.playerDataList, &Racer::observedPoint))
        RefreshAllTracksFromData();
}

// ---- The end of a round

void StreakContestMainMenu::PlayRoundEnd() {
    // Blocks input until OnContestCompleted lifts the mask; each path through the sequence has to
    // reach it.
    Showing().Mask(GlobalMaskReason::StreakContestRewardAnim);
    const bool hasWon = Model().PlayerPrize().has_value();
    // A win waits for the player's lane alone, a loss for the slowest lane. If the player's lane
    // needs 0.5 s and another 0.8 s, that is 0.5 s or 0.8 s.
    float delay = tracks.at(playerTrackIndex)->RiseEndDelay();
    if (!hasWon)
        for (const Lane* lane : tracks) delay = std::max(delay, lane->RiseEndDelay());
    After(delay, [=, this] { PlayWinLane(hasWon); });
}

void StreakContestMainMenu::PlayWinLane(bool hasWon) {
    targetRoot->SetActive(false);
    winLane->GetObject().SetActive(true);
    // The longer of the clip and the exit effect counts. A clip of 1 s and an exit of 1.5 s settle
    // the round after 1.7 s.
    float seconds = winLane->PlayClip("idle").GetDuration();
    (hasWon ? victoryInfo : failInfo)->SetActive(true);
    if (hasWon) {
        Restart(*CrashEffect);
        SoundExtension::PlayAudio("SFX_FireCrack");
        for (Lane* lane : tracks)
            if (!lane->IsCompleted()) lane->PlayExitAndHideStages();
        seconds = std::max(seconds, Lane::ExitEffectDuration);
    }
    After(seconds + AfterEffectsWaitDuration, [this] { OnContestCompleted(); });
}

void StreakContestMainMenu::OnContestCompleted() {
    CrashEffect->SetActive(false);
    Showing().Unmask(GlobalMaskReason::StreakContestRewardAnim);
    const StreakContestModelData& data = Model().Data;
    const bool hasGained =
        Streak().CompleteContest() && data.lastShowedRewardScore < data.rewardScore;
    if (!hasGained) return LeaveAfterContest(false);

    victoryInfo->SetActive(false);
    winLane->GetObject().SetActive(false);
    // Settling moves the tier but not currentMultiplier, so this is still the multiplier of the
    // round just played.
    auto& board =
        *multiplierShows.at(StreakScoreGain::MultiplierToShowIndex(data.currentMultiplier));
    scoreGainRoot->Play(*Model().PlayerPrize(), data.currentMultiplier, board, *progressIconRef,
                        On(Showing(), [this] { LeaveAfterContest(true); }));
}

// With a gain, the reward menu comes before any check for the end of the schedule. Without one,
// the contest may close here and show its end menu.
void StreakContestMainMenu::LeaveAfterContest(bool openReward) {
    if (openReward) return ReplacePopup(*this, "StreakContestRewardMenu");
    ReplacePopup(*this, Streak().TryFinishAfterScheduleEnd() ? "StreakContestEndMenu"
                                                             : "StreakContestOpenMenu");
}

void StreakContestMainMenu::DebugForceRefresh() {
    stayElapsed = 0;
    // Lanes are rebuilt first, since the refresh below walks over them.
    InitTracks();
    RefreshAllTracksFromData();
    RefreshPlayerProgress(true);
    RefreshRoundInfo();
}

void StreakContestMainMenu::DebugForceFailSettle() {
    // Leaves the menu only if a round was settled, and without the end sequence.
    if (Streak().Debug_ForceFailSettle()) LeaveAfterContest(false);
}
