/*
 * Draws the round as a row of rising stages on which the racers' faces hop from the points last
 * shown to the points they have now. Play builds the stages, sets each face on its old stage, lets
 * PlayJumps move them, then reveals the ranks and records what was seen. Times are planned ahead
 * as delays from one common start, so a change to one duration shifts what has to wait for it. The
 * stages' slots keep faces apart, and must be freed and taken in the order used here.
 */
#include "events/stagecompetition/screens/StageCompActivityJumpStageRoot.h"

#include "engine/draw/Text.h"
#include "engine/frame/Clock.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/stagecompetition/StageCompActivityManager.h"
#include "events/stagecompetition/screens/StageCompActivityMainMenu.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/TaskComponent.h"
#include "framework/util/Children.h"
#include "player/fronts/TutorialFront.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/countdown/TimeUp.h"

FIELDS_OF_AFTER(StageCompActivityHeadPortrait, RacerBadge, rankRoot, rankText)
FIELDS_OF(StageCompActivityJumpStageProp, playerStageImg, NotPlayerStageImg, flag, numberText,
          slots)
FIELDS_OF(StageCompActivityJumpStageRoot, infoButton, countDownTimer, stageRoot, stageSkeleton,
          twoFrontPlateSkeleton, headPortraits)

using Hiker = StageCompActivityPlayerData;

namespace {
// The width is an upper limit; the rise is how much higher each stage stands than the one before.
constexpr float StageWidth = 210, RisePerStage = 16;
// The player's face starts growing at 0.6 seconds and takes 0.25, so it is complete before the
// first jump at 1.
constexpr float JumpsBegin = 1, JumpStagger = 0.5f;
constexpr float HopPause = 0.1f, HopSeconds = 0.25f, HopHeight = 30;

StageCompActivityManager& Competition() {
    return StageCompActivityManager::Instance();
}

Tween Hop(Transform& figure, Vector2 from, Vector2 to) {
    const auto place = [&figure, from, to](float part) {
        // The added height is a parabola, 0 at both ends and highest halfway: 4 * 30 * 0.5 * 0.5 =
        // 30, and 22.5 at a quarter of the way.
        figure.SetLocalPosition(Between(from, to, part) +
                                Vector2(0, 4 * HopHeight * part * (1 - part)));
    };
    return Motion::Number(figure, 0, 1, HopSeconds, On(figure, place)).Ease(Ease::InOutSine);
}
}  // namespace

// ---- A face

void StageCompActivityHeadPortrait::Init(const Hiker& hiker, Vector2 place) {
    Apply(hiker);
    rankText->SetText(std::to_string(hiker.rank));
    // The rank stays invisible until ShowRankImg, so that it does not give away the result before
    // the jumps.
    rankRoot->SetScale(0);
    GetTransform().SetLocalPosition(place);
    GetTransform().SetScale(1);
}

Tween StageCompActivityHeadPortrait::Appear(float delay) {
    // Shrunk at once, not when the delay is over, or the face would stand there at full size while
    // waiting. Init sets the scale to 1 and therefore has to come first.
    GetTransform().SetScale(0);
    return Motion::Scale(*this, 1, 0.25f).Ease(Ease::OutBack).Delay(delay);
}

Tween StageCompActivityHeadPortrait::ShowRankImg(float delay) {
    return Motion::Scale(*rankRoot, 1, 0.2f).Ease(Ease::OutBack).Delay(delay);
}

// ---- A stage

void StageCompActivityJumpStageProp::Init(int points, int goal, float width) {
    // Centres the row on its parent. With a goal of 5 and a width of 100, stage 0 is 2.5 steps
    // left of the middle at (-250, -40), and stage 5 is at (250, 40).
    const float fromMiddle = static_cast<float>(points) - static_cast<float>(goal) / 2;
    GetTransform().SetLocalPosition({fromMiddle * width, fromMiddle * RisePerStage});
    GetTransform().SetSize({width, GetTransform().GetRect().height});
    numberText->SetText(std::to_string(points));
    flag->SetActive(points == goal);
    SetHasPlayer(false);
    isTaken.assign(slots.size(), false);
}

void StageCompActivityJumpStageProp::SetHasPlayer(bool hasPlayer) {
    playerStageImg->SetActive(hasPlayer);
    NotPlayerStageImg->SetActive(!hasPlayer);
}

// Adds local positions, so the place is right even while the stage is still scaled to 0 and
// growing.
Vector2 StageCompActivityJumpStageProp::PlaceOf(std::size_t slot) const {
    return GetTransform().GetLocalPosition() + slots[slot]->GetLocalPosition();
}

// Takes the first free slot; when all are taken, the last one is shared. With three slots, a
// fourth face also gets index 2. A stage needs at least one slot.
std::size_t StageCompActivityJumpStageProp::TakeSlot() {
    std::size_t slot = 0;
    while (slot + 1 < isTaken.size() && isTaken[slot]) ++slot;
    isTaken[slot] = true;
    return slot;
}

// ---- The view

StageCompActivityJumpStageProp& StageCompActivityJumpStageRoot::StageOf(int points) const {
    // Points beyond the goal end on the last stage. The stages must have been filled before.
    return *allProps[std::clamp(points, 0, static_cast<int>(allProps.size()) - 1)];
}

// The speed shortens the scenery, the stages and the spacing of the ranks, but not the faces'
// entrance or the jumps.
void StageCompActivityJumpStageRoot::Play(FormShowing& showing, float speed, Action<> finished) {
    StartCountdown(showing);
    for (Skeleton* scenery : {stageSkeleton.Get(), twoFrontPlateSkeleton.Get()})
        scenery->SetSpeed(speed);
    PlayThenLoop(*stageSkeleton, speed > 1 ? "active3" : "active2", speed > 1 ? "idle3" : "idle2");
    PlayThenLoop(*twoFrontPlateSkeleton, "appear", "idle");

    const int goal = Competition().Data().waveNumCache;
    // One stage more than the goal, because stage 0 is the start. A goal of 5 in a root 900 wide
    // gives 900 / 6 = 150; at 1500 it would be 250 and is held to 210.
    const float width =
        std::min(stageRoot->GetRect().width / static_cast<float>(goal + 1), StageWidth);
    allProps = GameUtility::FillWithFirstChild<StageCompActivityJumpStageProp>(
        stageRoot->GetObject(), goal + 1);
    for (int i = 0; i <= goal; ++i) {
        allProps[i]->Init(i, goal, width);
        allProps[i]->GetTransform().SetScale(0);
        showing.Own(Motion::Scale(*allProps[i], 1, 0.3f / speed)
                        .Ease(Ease::OutBack)
                        .Delay(0.1f * static_cast<float>(i) / speed));
    }

    // The player first, then by rank.
    std::vector<Hiker> hikers = Competition().PlayerDataList();
    // This sorts a copy, so the saved list keeps its order. The player's key of 0 comes before all
    // ranks, which gives the player the first portrait and the first pick of slots.
    std::ranges::sort(hikers, {},
                      [](const Hiker& hiker) { return hiker.isPlayer ? 0 : hiker.rank; });
    std::vector<std::size_t> slots;
    for (std::size_t i = 0; i < hikers.size(); ++i) {
        // Faces start where this view last showed them, not at their present points; the
        // difference is what PlayJumps plays.
        StageCompActivityJumpStageProp& stage = StageOf(hikers[i].observedPointOnStageRoot);
        if (hikers[i].isPlayer) stage.SetHasPlayer(true);
        slots.push_back(stage.TakeSlot());
        headPortraits.at(i)->Init(hikers[i], stage.PlaceOf(slots.back()));
        showing.Own(headPortraits[i]->Appear(0.6f + 0.05f * static_cast<float>(i)));
    }

    const float landed = PlayJumps(showing, hikers, slots);
    // The last rank appears first and the winner at the end: at speed 1, rank 5 comes with the
    // landing and rank 1 0.4 seconds later.
    for (std::size_t i = 0; i < hikers.size(); ++i)
        showing.Own(headPortraits[i]->ShowRankImg(
            landed + 0.1f * static_cast<float>(5 - hikers[i].rank) / speed));
    GameManager::Task->AddDelayTriggerTask(
        landed + 0.5f, On(showing, [finished] {
            // Recorded only after the last landing, so that until then the saved points still say
            // that there are jumps to show.
            Competition().Model().RecordObservedPointOnStageRoot();
            finished();
        }));
}

// Returns the second at which the last face has landed, or JumpsBegin if none moves. The slots
// belong to the hikers by index, so both lists must keep the same order.
float StageCompActivityJumpStageRoot::PlayJumps(FormShowing& showing,
                                                const std::vector<Hiker>& hikers,
                                                const std::vector<std::size_t>& slots) {
    const int goal = Competition().Data().waveNumCache;
    const auto from = [&](std::size_t i) {
        return std::clamp(hikers[i].observedPointOnStageRoot, 0, goal);
    };
    const auto to = [&](std::size_t i) { return std::clamp(hikers[i].realPoint, 0, goal); };
    // All jumpers give up their slots before anyone lands, so that a face can take a place that a
    // later jumper leaves.
    for (std::size_t i = 0; i < hikers.size(); ++i)
        if (from(i) < to(i)) StageOf(from(i)).FreeSlot(slots[i]);

    float begin = JumpsBegin, landed = JumpsBegin;
    for (std::size_t i = 0; i < hikers.size(); ++i) {
        if (from(i) >= to(i)) continue;
        Transform& figure = headPortraits[i]->GetTransform();
        Vector2 place = figure.GetLocalPosition();
        Sequence hops(figure);
        hops.Wait(begin);
        for (int points = from(i) + 1; points <= to(i); ++points) {
            StageCompActivityJumpStageProp& stage = StageOf(points);
            // Only the final stage gives up a slot; stages on the way are touched at slot 0
            // without taking it.
            const Vector2 next = stage.PlaceOf(points == to(i) ? stage.TakeSlot() : 0);
            hops.Wait(HopPause).Append(Hop(figure, std::exchange(place, next), next));
        }
        if (hikers[i].isPlayer)
            hops.Call(On(this, [this, left = from(i), reached = to(i)] {
                StageOf(left).SetHasPlayer(false);
                StageOf(reached).SetHasPlayer(true);
            }));
        showing.Own(hops);
        // A later jumper may land earlier, hence the maximum: 3 stages from second 1 end at 1 + 3
        // * 0.35 = 2.05, while 1 stage from 1.5 ends at 1.85.
        landed =
            std::max(landed, begin + (HopPause + HopSeconds) * static_cast<float>(to(i) - from(i)));
        begin += JumpStagger;
    }
    return landed;
}

void StageCompActivityJumpStageRoot::ShowInWavePanel(FormShowing& showing) {
    if (!Competition().IsRoundRunning()) return GetObject().SetActive(false);
    infoButton->GetObject().SetActive(true);
    infoButton->OnInit(On(
        showing, [] { GameManager::UI->ShowUIFormWithGlobalMask<StageCompActivityMainMenu>(); }));
    // Both the start and the end of a round hide the view, as the handler does not look at the
    // type.
    GameManager::Event->Subscribe<StageCompActivityEventArgs>(
        On(showing, [this] { GetObject().SetActive(false); }));
    // Jumps played here are recorded like those in the jump menu, so the same points are not
    // played again there.
    Play(showing, 2, {});
    TutorialFront::Get().CheckAndShow(MergeGuideType::StageComp_S2,
                                      {.at = &GetTransform(), .owner = &showing});
}

void StageCompActivityJumpStageRoot::StartCountdown(FormShowing& showing) {
    countDownTimer->OnReset();
    countDownTimer->CountdownOver.Add(On(showing, [this] { ShowTimeIsUp(*countDownTimer); }));
    // Takes the moment of the end, not a remaining time. Without a round that moment is now.
    countDownTimer->StartCountdown(Competition().GetActivityEndTimeStamp());
}

void StageCompActivityJumpStageRoot::EachFrame() {
    countDownTimer->OnUpdate(Clock::Delta(), Clock::Delta());
}
