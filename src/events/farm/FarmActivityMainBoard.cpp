/*
 * Decides what the farm's board does next, holds the steps of its tutorial and times the flight
 * into the strip. Proceed picks one action at a time, while a new main prop is first offered to
 * the lock and goes the common way only if it opens nothing. The tutorial passes one GuideTargets
 * from step to step, which FindTargets refills after the first. The strip returns the length of
 * its animation, and FarmActivityBoardLock waits that long before the prop flies on.
 */
#include "events/farm/FarmActivityMainBoard.h"

#include <span>

#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/farm/bars/FarmStageBar.h"
#include "events/farm/statues/FarmActivityStatueBase.h"
#include "events/kit/board/BoardReport.h"
#include "events/kit/board/CopyFlight.h"
#include "events/kit/board/LiveBoard.h"
#include "events/kit/run/EventTables.h"
#include "events/kit/scene/BoardLock.h"
#include "events/kit/scene/EventMainBoard.h"
#include "events/kit/scene/NewPropGenerator.h"
#include "events/kit/scene/StageBar.h"
#include "merge/board/ChessBoard.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "player/MergeGuideType.h"
#include "player/fronts/TutorialFront.h"
#include "ui/GlobalMaskReason.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(FarmActivityMainBoard, StagedMainBoard, statue, statuePositionRef,
                usableSquarePositionRef)

void FarmActivityMainBoard::OnBoardOpened() {
    // Tried before the common opening, so that the opening runs with the boost already decided.
    Event().Boost().TryStartActivityBoost();
    StagedMainBoard::OnBoardOpened();
}

bool FarmActivityMainBoard::Proceed() {
    // The order is the priority. The first call that returns true stops the others, so a reward is
    // claimed before the board moves down, and a step opens only when neither happened.
    return stageProgressBar->ExternalTryClaimReward() || CheckAndMoveDown() || CheckAndUnlock() ||
           CheckAndHideAllProps();
}

void FarmActivityMainBoard::OnMainPropGot(int propID) {
    constexpr int ReportedLevel = 14;
    // Higher levels send the same key too: level 15 is also reported as Key_Main14.
    if (Event().LevelOf(propID) >= ReportedLevel) BoardReport::Send("Key_Main14");
    const EventUnlockInfo* step = Event().CurrentUnlockInfo();
    const bool opensStep = step && step->unlockByProp == propID;
    // If the step opens, the common presentation is skipped, since the lock sends the prop through
    // the strip itself. If the unlock cannot start, the prop is presented as usual.
    if (!opensStep || !CheckAndUnlock()) StagedMainBoard::OnMainPropGot(propID);
}

void FarmActivityMainBoard::OnMoved(bool isFinal) {
    if (isFinal) ShowCongratulation();
}

// A board on which everything is held gives up its two lowest rows.
PropList FarmActivityMainBoard::PropsToClear() const {
    PropList props = StagedMainBoard::PropsToClear();
    if (!props.empty()) return props;
    // Used only when the common choice is empty. It takes rows 0 and 1, whatever holds the props
    // there.
    for (PropLogic* prop : LiveBoard::Props())
        if (prop->GetSquare()->row < 2) props.emplace_back(prop);
    return props;
}

void FarmActivityMainBoard::AfterSubActivities() {
    statue->TryShowFirstStartBuilding();
    StagedMainBoard::AfterSubActivities();
}

// ---- The tutorial: the statue, the board, the generator, the squares that can be used

bool FarmActivityMainBoard::BeginGuide(const Action<>& finished) {
    GuideTargets targets;
    targets.owner = &Showing();
    targets.onFinished = finished;
    targets.other = statuePositionRef;
    // The words of the first step depend on the skin: a suffix of V4 gives Guide.FarmV4.A1_G1_S1.
    // FindTargets clears the term again for the later steps.
    targets.term = "Guide.Farm" + Event().CurrentSuffix() + ".A1_G1_S1";
    return TutorialFront::Get().CheckAndShow(MergeGuideType::FarmActivity_A1_G1_S1, targets);
}

// Whoever left the game during the first step sees it at the next opening.
void FarmActivityMainBoard::OfferGuide() {
    if (IsStoryFinished()) BeginGuide(On(Showing(), [this] { OnQuestionMarkButtonClicked(); }));
}

namespace {
// Fills in what the later steps show; the third one needs an item to tap.
bool FindTargets(GuideTargets& targets) {
    // Searches upwards from the statue's transform, so it must run before `other` is pointed
    // elsewhere. The statue has to lie below the board, as the result is used unchecked.
    const auto* board = targets.other->GetObject().FindAbove<FarmActivityMainBoard>();
    targets.term.clear();
    targets.area = &board->mergeChessBoard->GetTransform();
    targets.at = &board->newPropGenerator->itemButton->GetTransform();
    targets.other = board->usableSquarePositionRef;
    return board->IsLive();
}
}  // namespace

std::span<const GuideStep> FarmActivityMainBoard::GuideRows() {
    using namespace Guide;
    using enum MergeGuideType;
    // Static because the returned span only points at the rows. Each row names its follower and
    // the fourth names none, which ends the chain. The third ends on a click on the generator, not
    // on a tap anywhere, and needs at least one item in stock.
    static const GuideStep steps[] = {
        {.id = FarmActivity_A1_G1_S1,
         .tip = TapToContinue("Guide.Farm.A1_G1_S1", -100),
         .focus = Over(Other).Radius(44),
         .shade = Shade::Focused,
         .ends = Ends::OnTapAnywhere,
         .next = FarmActivity_A1_G1_S2},
        {.id = FarmActivity_A1_G1_S2,
         .needs = FindTargets,
         .tip = TapToContinue("Guide.Farm.A1_G1_S2", 400),
         .focus = Over(Area).Radius(44),
         .shade = Shade::Focused,
         .ends = Ends::OnTapAnywhere,
         .next = FarmActivity_A1_G1_S3},
        {.id = FarmActivity_A1_G1_S3,
         .needs = [](GuideTargets&) { return FarmActivityModel::Instance().GetItemNum() > 0; },
         .tip = {"Guide.Farm.A1_G1_S3", -100},
         .focus = Around(At, 100, 100).Radius(44),
         .input = Around(At, 100, 100),
         .finger = Finger::Tap,
         .shade = Shade::Focused,
         .ends = Ends::OnClick,
         .next = FarmActivity_A1_G1_S4},
        {.id = FarmActivity_A1_G1_S4,
         .tip = TapToContinue("Guide.Farm.A1_G1_S4", 400),
         .focus = Over(Other).Radius(44),
         .shade = Shade::Focused,
         .ends = Ends::OnTapAnywhere}};
    return steps;
}

// ---- The strip

float FarmActivityUnlockDisplayer::OnNewMainSeriesPropGot(int propID,
                                                          std::optional<Vector2> start) {
    const PropLogic* prop = LiveBoard::FindFree(propID);
    // With a given start, or with no free prop to start from, there is no score to wait for here.
    if (start || !prop) return MainSeriesStrip::OnNewMainSeriesPropGot(propID, start);

    const int score = FarmActivityModel::Instance().ScoreOf(propID - 1);
    // With a score, the wait is 1.4 seconds plus the time its icons take; without one, a short
    // 0.05.
    const float wait = score > 0 ? 1.4f + FarmStageBar::SecondsOfIcons(score) : 0.05f;
    // Kept as a position, since the prop may have moved or gone when the wait is over.
    const Vector2 square = LiveBoard::PositionOf(*prop);
    // The strip moves to the new level while the score is still flying.
    PropProgressBarMoveTo(Event().LevelOf(propID), false, false);
    Board().AfterMasked(wait, GlobalMaskReason::FarmActivityWaitingScoreFly, On(this, [=, this] {
                            MainSeriesStrip::OnNewMainSeriesPropGot(propID, square);
                        }));
    // Covers the whole animation for the caller. Without a score and with a flight of 0.5 seconds,
    // this is 0.05 + 0.3 + 0.5 = 0.85 seconds.
    return wait + 0.3f + CopyFlight::SecondsFor(square, GetPropImagePos(propID));
}
