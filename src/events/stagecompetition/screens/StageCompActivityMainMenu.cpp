/*
 * Fills the tracks from the competition's racers and walks each face from the points last observed
 * to the points it has now. FillTracks must run before anything is played: it takes the snapshot
 * in hikers, whose index also picks the track, the portrait, the gathering spot and the delays.
 * From there control goes either through the gathering or straight to PlayTracks, and ends in
 * OnTracksPlayed, which settles a finished round or points out a chest. isPlaying is raised by the
 * fill and lowered once an unfinished round has played out; until then neither refreshing nor
 * closing gets through.
 */
#include "events/stagecompetition/screens/StageCompActivityMainMenu.h"

#include "engine/base/Format.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/stagecompetition/StageCompActivityManager.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/popups/ReplacePopup.h"

FIELDS_OF(StageCompActivityPlayerTrack, blueArrow, redArrow, headPortraitMinRef, headPortraitMaxRef,
          pointBubble, chests, rankButton, notPossibleMark)
FIELDS_OF_AFTER(StageCompActivityMainMenu, ContestPopup, confirmButton, goalLocalize, tracks,
                headPortraits, playerGatherRoot, gatherScene, gatherSpots, chestTrail,
                firstPlaceEffect)

using Hiker = StageCompActivityPlayerData;

namespace {
constexpr int LastChest = 4;  // the fifth rank has the fourth's
// By index in hikers: number 2 enters first, at 0.5 s, and number 0 last, at 0.9 s, well within
// GatherSeconds.
constexpr float EnterDelays[] = {0.9f, 0.7f, 0.5f, 0.6f, 0.8f};
// Number 0 leaves first and number 2 last. That one lands at 0.8 + 0.5 = 1.3 s, just before the
// 1.4 s after which the tracks take over the faces.
constexpr float ToTrackDelays[] = {0, 0.4f, 0.8f, 0.6f, 0.2f};
constexpr float GatherSeconds = 2, FlySeconds = 0.5f, TrackSeconds = 0.5f;
constexpr float ArrowAtStart = 250;  // its length
constexpr float BubbleAhead = 122;   // of the face

StageCompActivityManager& Competition() {
    return StageCompActivityManager::Instance();
}

int Goal() {
    return Competition().Data().waveNumCache;
}
}  // namespace

// ---- A track

void StageCompActivityPlayerTrack::Init(const Hiker& hiker, bool roundIsFinished) {
    blueArrow->GetObject().SetActive(!hiker.isPlayer);
    redArrow->GetObject().SetActive(hiker.isPlayer);
    // The bubble shows the current points from the start; its place is what travels up from the
    // observed ones.
    pointBubble->Show(hiker.isPlayer, hiker.realPoint);
    // Undoes the zero scale that PlayGathering gives to arrows and bubble.
    SetScaleOfPoints(1);
    for (int i = 0; i < std::ssize(chests); ++i)
        chests[i]->SetActive(i + 1 == std::min(hiker.rank, LastChest));
    // In a finished round the observed points decide, so a track looks as it did before the last
    // walk. With a goal of 10, a rival observed at 7 and now at 10 gets the mark at once in a
    // running round, but not in a finished one.
    const bool hasFinished =
        (roundIsFinished ? hiker.observedPointOnTrack : hiker.realPoint) >= Goal();
    // OnTracksPlayed switches the player's button off, so each fill has to switch it on again.
    rankButton->GetObject().SetActive(true);
    rankButton->interactable = !hasFinished;
    notPossibleMark->SetActive(hasFinished && !hiker.isPlayer);
}

Vector2 StageCompActivityPlayerTrack::PlaceOf(float points) const {
    // With a goal of 20, 5 points give a quarter of the way, and 25 are held at the far end.
    // Fractions are welcome, as PlayTracks passes through them.
    const float part = std::clamp(points / static_cast<float>(Goal()), 0.0f, 1.0f);
    // The two marks lie within the track, while the faces move in the menu's space, so the track's
    // own position is added.
    return GetTransform().GetLocalPosition() + Between(headPortraitMinRef->GetLocalPosition(),
                                                       headPortraitMaxRef->GetLocalPosition(),
                                                       part);
}

// Moves everything that depends on the points together, so it can serve as the step of a tween.
// The arrow is 250 long at zero points and grows by the distance the face has covered. Both arrows
// are sized, though Init shows just one of them.
void StageCompActivityPlayerTrack::ShowPoints(float points, Transform& portrait) {
    portrait.SetLocalPosition(PlaceOf(points));
    for (const auto& arrow : {blueArrow, redArrow})
        arrow->SetSize({ArrowAtStart + PlaceOf(points).x - PlaceOf(0).x, arrow->GetRect().height});
    pointBubble->GetTransform().SetLocalPosition({PlaceOf(points).x + BubbleAhead, 0});
}

void StageCompActivityPlayerTrack::SetScaleOfPoints(float scale) {
    for (Transform* part : {blueArrow.Get(), redArrow.Get(), &pointBubble->GetTransform()})
        part->SetScale(scale);
}

// Brings arrow and bubble from the zero scale set by PlayGathering to full size. They scale and do
// not move, so this may still run while PlayTracks changes their length and place.
void StageCompActivityPlayerTrack::PlayArrival(FormShowing& showing, float delay) {
    constexpr float seconds = 0.3f;
    for (const auto& arrow : {blueArrow, redArrow})
        showing.Own(Motion::Scale(*arrow, 1, seconds).Delay(delay));
    showing.Own(Motion::Scale(*pointBubble, 1, seconds).Ease(Ease::OutBack).Delay(delay));
}

// ---- The menu

bool StageCompActivityMainMenu::CanOpen() {
    return Competition().IsRoundRunning();
}

void StageCompActivityMainMenu::OnOpen(const Value&) {
    Bind(confirmButton, &StageCompActivityMainMenu::OnCloseClicked);
    CountDownTo(Competition().GetActivityEndTimeStamp());
    goalLocalize->SetParameterValue("0", std::to_string(Goal()));
    // The gathering, the trail and the effect are switched on when their turn comes; an opening
    // without a gathering must show none of them.
    playerGatherRoot->GetObject().SetActive(false);
    chestTrail->GetObject().SetActive(false);
    firstPlaceEffect->SetActive(false);
    FillTracks();
}

void StageCompActivityMainMenu::FillTracks() {
    // Stays up until OnTracksPlayed, so whoever fills the tracks has to play them afterwards.
    isPlaying = true;
    hikers = Competition().PlayerDataList();
    for (std::size_t i = 0; i < hikers.size(); ++i) {
        // Binds the index and not the rank, so that a click asks for the rank hikers holds at that
        // moment.
        Bind(tracks.at(i)->rankButton, On(this, [this, i] { ShowPrizeOf(i); }));
        tracks[i]->Init(hikers[i], Competition().Model().RecentRoundIsFinished());
        headPortraits.at(i)->Init(hikers[i], {});
        tracks[i]->ShowPoints(static_cast<float>(hikers[i].observedPointOnTrack),
                              headPortraits[i]->GetTransform());
    }
}

void StageCompActivityMainMenu::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    ContestPopup::OnUpdate(elapseSeconds, realElapseSeconds);
    // While something plays, the timer is not even asked, so that time is not passed on to it.
    if (isPlaying || !refreshTimer.IsDue(elapseSeconds)) return;
    if (!Racers::HaveMoved(Competition().PlayerDataList(), &Hiker::observedPointOnTrack)) return;
    // The box hangs on a chest, and the fill may give that track another rank and so another
    // chest.
    HideItemPromptBox();
    FillTracks();
    PlayTracks();
}

void StageCompActivityMainMenu::OnShowInit() {
    ContestPopup::OnShowInit();
    // Kept for the whole showing: it later decides whether the trail flies to the chest and where
    // closing leads.
    playedGatherAnim = Competition().Model().TakeGathering();
    if (playedGatherAnim) {
        PlayGathering();
    } else {
        PlayTracks();
    }
}

void StageCompActivityMainMenu::PlayGathering() {
    Showing().Mask(GlobalMaskReason::StageCompPlayerGatherAnim);
    playerGatherRoot->GetObject().SetActive(true);
    // The last gathering faded this to 0.
    playerGatherRoot->alpha = 1;
    PlayThenLoop(*gatherScene, "active1", "idle1");
    gatherScene->PlayClip("ColoredRibbon_idle", true, 1);
    for (std::size_t i = 0; i < hikers.size(); ++i) {
        // Hides arrow and bubble until PlayArrival, since the faces are not on their tracks yet.
        tracks[i]->SetScaleOfPoints(0);
        headPortraits[i]->GetTransform().SetLocalPosition(gatherSpots.at(i)->GetLocalPosition());
        Showing().Own(headPortraits[i]->Appear(EnterDelays[i]));
    }
    After(GatherSeconds, [this] { OnGatherRootAnimFinished(); });
}

// Sends the faces home. Each is put right below the trail in turn, which stacks them in the order
// in which ToTrackDelays lets them leave, the last on top.
void StageCompActivityMainMenu::OnGatherRootAnimFinished() {
    // The last one, the player, flies above the others, and all of them below what lies on the menu.
    for (const int i : {0, 4, 1, 3, 2})
        headPortraits.at(i)->GetObject().SetSiblingIndex(chestTrail->GetObject().SiblingIndex() -
                                                         1);
    Showing().Own(Motion::Fade(*playerGatherRoot, 0, 0.3f));
    for (std::size_t i = 0; i < hikers.size(); ++i) {
        // Home is the place of the observed points, because PlayTracks starts there; any other
        // place would make the face jump.
        const Vector2 home = tracks[i]->PlaceOf(static_cast<float>(hikers[i].observedPointOnTrack));
        Showing().Own(Motion::MoveLocal(*headPortraits[i], home, FlySeconds)
                          .Ease(Ease::InOutSine)
                          .Delay(ToTrackDelays[i]));
        tracks[i]->PlayArrival(Showing(), ToTrackDelays[i] + FlySeconds);
    }
    After(1.4f, [this] {
        playerGatherRoot->GetObject().SetActive(false);
        PlayTracks();
        // Comes after PlayTracks has raised its own mask, so there is no gap in which a tap could
        // get through.
        Showing().Unmask(GlobalMaskReason::StageCompPlayerGatherAnim);
    });
}

void StageCompActivityMainMenu::PlayTracks() {
    Showing().Mask(GlobalMaskReason::StageCompTrackAnim);
    for (std::size_t i = 0; i < hikers.size(); ++i) {
        const auto show = [this, i](float points) {
            tracks[i]->ShowPoints(points, headPortraits[i]->GetTransform());
        };
        // Each walk takes the same time however far it goes, so all faces arrive together, and the
        // rank appears at that moment.
        Showing().Own(Motion::Number(*tracks[i], static_cast<float>(hikers[i].observedPointOnTrack),
                                     static_cast<float>(hikers[i].realPoint), TrackSeconds,
                                     On(this, show)));
        Showing().Own(headPortraits[i]->ShowRankImg(TrackSeconds));
    }
    After(TrackSeconds + 0.3f, [this] { OnTracksPlayed(); });
}

void StageCompActivityMainMenu::OnTracksPlayed() {
    Showing().Unmask(GlobalMaskReason::StageCompTrackAnim);
    // Recorded after the walk, so points count as seen once the faces have moved up to them.
    Competition().Model().RecordObservedPointOnTrack();
    // In a finished round isPlaying stays up, which keeps the menu from being closed or refilled
    // while the reward panel has its turn.
    if (!Competition().Model().RecentRoundIsFinished()) {
        isPlaying = false;
        return ShowBestPrizeLeft();
    }
    // Player points into hikers, so the distance from the first element is the index of the
    // player's track.
    SceneObject& chest = tracks.at(Racers::Player(hikers) - hikers.data())->rankButton->GetObject();
    // Must be set before the panel is requested, as the panel's chest starts from here. The chest
    // on the track is hidden so that there are not two of them.
    StageCompChestRewardPanel::chestStartPos = chest.GetTransform().GetPosition();
    chest.SetActive(false);
    Competition().FinishThisRound();
    RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::StageCompChestRewardPanel, false,
                                                 On(Showing(), [this] { HideThisForm(); }));
}

void StageCompActivityMainMenu::ShowBestPrizeLeft() {
    // Racers still on the way sort before those at the goal, and then the lower rank wins. If rank
    // 1 has finished and ranks 2 and 3 have not, rank 2 is chosen.
    const auto best = std::ranges::min_element(hikers, {}, [](const Hiker& hiker) {
        return std::pair(hiker.realPoint >= Goal(), hiker.rank);
    });
    const auto track = static_cast<std::size_t>(best - hikers.begin());
    if (!playedGatherAnim) return ShowPrizeOf(track);
    const Vector2 chest = tracks[track]->rankButton->GetTransform().GetPosition();
    // Copies the index and the position, because it runs after this method has returned.
    const auto arrive = [=, this] {
        chestTrail->GetObject().SetActive(false);
        firstPlaceEffect->GetTransform().SetPosition(chest);
        Restart(*firstPlaceEffect);
        ShowPrizeOf(track);
    };
    chestTrail->GetObject().SetActive(true);
    chestTrail->SetPosition(goalLocalize->GetTransform().GetPosition());
    Showing().Own(
        Motion::Move(*chestTrail, chest, 0.4f).Ease(Ease::InOutSine).OnComplete(On(this, arrive)));
}

void StageCompActivityMainMenu::ShowPrizeOf(std::size_t track) {
    const std::vector<MergeItemData> prize = Competition().RewardsOf(hikers[track].rank);
    // A rank without a prize opens no box.
    if (!prize.empty())
        ShowItems(prize, PromptBoxShowDirection::Up, tracks[track]->rankButton->GetTransform());
}

// After the gathering the stages show where the round is to be found from now on.
void StageCompActivityMainMenu::OnCloseClicked() {
    if (isPlaying) return;
    HideItemPromptBox();
    // This still holds after later refreshes, since the flag is set once per showing.
    if (playedGatherAnim) return ReplacePopup(*this, "StageCompActivityJumpStageMenu");
    HideThisForm();
}

int StageCompChestRewardPanel::ChestIndex() const {
    // The same cap as on the tracks: rank 5 gets chest 4.
    return std::min(Competition().Data().playerRankWhenFinished, LastChest);
}
