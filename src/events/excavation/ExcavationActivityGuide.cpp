/*
 * Holds the excavation's tutorial steps and the hints for an idle player. The first chain
 * introduces the board and has two particular stones broken; the second group teaches collecting a
 * find. Steps that aim at a prop search the live board for it and fail when none is free. The hint
 * manager offers other moves first and falls back on glowing stones, with `stonesGlow` remembering
 * that the glow has to be taken back.
 */
#include "events/excavation/ExcavationActivityGuide.h"

#include "engine/base/Lists.h"
#include "engine/scene/SceneObject.h"
#include "events/excavation/ExcavationActivityMainMenu.h"
#include "events/excavation/ExcavationActivityModel.h"
#include "events/excavation/ExcavationAnimHelper.h"
#include "events/kit/board/LiveBoard.h"
#include "framework/core/GameManager.h"
#include "guide/GuideStep.h"
#include "guide/MergeGuide.h"
#include "merge/board/Square.h"
#include "merge/props/PropLogic.h"
#include "merge/props/views/special/RewardHolderProps.h"

namespace {
using namespace Guide;
using enum MergeGuideType;
using Hints = ExcavationActivityWeakHintManager;
using Model = ExcavationActivityModel;

// These ids and the finds below are compared with what PlainID returns, not with the id on the
// board, so new entries must be in that plain form.
constexpr int FirstStone = 601012, SecondStone = 601010;
constexpr int ScoreFinds[] = {601204, 601208, 601212};

// Looks for a free prop that fits and leaves it in `targets.prop`, where the caller can go on to
// read it. The result tells whether one was found; `at` is cleared first so that no earlier aim
// remains.
bool AimAt(GuideTargets& targets, const Question<bool(int propID)>& fits) {
    targets.at = nullptr;
    targets.prop = LiveBoard::FindFree([&](const PropLogic& prop) { return fits(prop.propId); });
    return static_cast<bool>(targets.prop);
}

// Without a pickaxe the step could not be ended.
template <int StoneID>
bool AimAtStone(GuideTargets& targets) {
    return Model::Instance().Data.pickaxeNum > 0 &&
           AimAt(targets, [](int propID) { return Model::PlainID(propID) == StoneID; });
}

// Each skin has tips of its own.
void TellInSkin(MergeGuide& guide, GuideTargets& targets) {
    // The row's term gets the skin's suffix: with "_Beach", the first step's term becomes
    // "Guide.ExcavationActivity_A1_G1_S1_Beach". A new skin thus needs its own text for every step
    // here.
    targets.term = guide.GetRow()->tip.term + Model::Instance().CurrentSuffix();
}

// `area` is the board.
const GuideStep Steps[] = {{.id = ExcavationActivity_A1_G1_S1,
                            .onEnter = TellInSkin,
                            .tip = TapToContinue("Guide.ExcavationActivity_A1_G1_S1", 600),
                            .focus = Over(Area),
                            .waits = Waits::Everything,
                            .ends = Ends::OnTapAnywhere,
                            .next = ExcavationActivity_A1_G1_S2},
                           {.id = ExcavationActivity_A1_G1_S2,
                            .needs = AimAtStone<FirstStone>,
                            .onEnter = TellInSkin,
                            .tip = {"Guide.ExcavationActivity_A1_G1_S2", 600},
                            .focus = SquareFocus(At),
                            .input = SquareInput(At),
                            .finger = Finger::Tap,
                            .next = ExcavationActivity_A1_G1_S3},
                           {.id = ExcavationActivity_A1_G1_S3,
                            .needs = AimAtStone<SecondStone>,
                            .onEnter = TellInSkin,
                            .tip = {"Guide.ExcavationActivity_A1_G1_S3", 600},
                            .focus = SquareFocus(At),
                            .input = SquareInput(At),
                            .finger = Finger::Tap,
                            .next = ExcavationActivity_A1_G1_S4},
                           {.id = ExcavationActivity_A1_G1_S4,
                            .onEnter = TellInSkin,
                            .tip = TapToContinue("Guide.ExcavationActivity_A1_G1_S4", 400),
                            .shade = Shade::Clear,
                            .waits = Waits::Input,
                            .ends = Ends::OnTapAnywhere},
                           {.id = ExcavationActivity_A1_G2_S1,
                            .needs =
                                [](GuideTargets& targets) {
                                    // Has to succeed before the row is read, since it sets
                                    // `targets.prop`. The lower tip height, 100 in place of 600,
                                    // is for finds in the top row.
                                    if (!AimAt(targets, ExcavationActivityGuide::TeachesCollecting))
                                        return false;
                                    // Below the finger, since it would cover the gem.
                                    if (targets.prop->GetSquare()->row == 0)
                                        targets.tipHeight = 100;
                                    return true;
                                },
                            .onEnter = TellInSkin,
                            .tip = {"Guide.ExcavationActivity_A1_G2_S1", 600},
                            .focus = SquareFocus(At),
                            .input = SquareInput(At),
                            .finger = Finger::Tap},
                           {.id = ExcavationActivity_A1_G2_S2,
                            .onEnter = TellInSkin,
                            .tip = TapToContinue("Guide.ExcavationActivity_A1_G2_S2", 100),
                            .shade = Shade::Clear,
                            .ends = Ends::OnTapAnywhere,
                            .alsoStores = {ExcavationActivity_A1_G2_S1}}};
}  // namespace

void ExcavationActivityGuide::AddSteps() {
    GuideSteps::Add(Steps);
}

// Breaking the stone is what finishes these two steps, so the caller must report it with the
// stone's id. Other stones change nothing. The ids must stay the same as those the steps aim at,
// or the wrong stone would end a step.
void ExcavationActivityGuide::OnStoneBroken(int propID) {
    if (Model::PlainID(propID) == FirstStone)
        TutorialFront::Get().Finish(ExcavationActivity_A1_G1_S2);
    if (Model::PlainID(propID) == SecondStone)
        TutorialFront::Get().Finish(ExcavationActivity_A1_G1_S3);
}

bool ExcavationActivityGuide::TeachesCollecting(int propID) {
    // The second group's first step uses this as its test, so the finds it can point at are
    // exactly those in ScoreFinds.
    return Contains(ScoreFinds, Model::PlainID(propID));
}

// ---- Hints

ExcavationActivityMainMenu& Hints::Board() const {
    // The hint manager has to sit below the main menu in the scene, as the result is dereferenced
    // at once.
    return *GetObject().FindAbove<ExcavationActivityMainMenu>();
}

bool Hints::IsAnimating() const {
    return Board().excavationAnimHelper->IsPlaying();
}

bool Hints::TutorialIsOn() const {
    return Board().TutorialIsOn();
}

void Hints::CheckWeakHint() {
    // Glowing stones count as a hint already given, so repeated checks do not start them again.
    if (!Board().IsLive() || stonesGlow || HasMergeHint()) return;
    const MergeComponent& board = *GameManager::Merge;
    // Finds to collect, bubbles and chests come before digging. The stones are considered only
    // when ShowFirst answers false.
    if (ShowFirst({{board.GetFirstNotYetGetRewardMaxLevelProp(false), NeedsRoom},
                   board.GetFirstActivityBoardBubble(false),
                   board.GetFirstLevelMaxCollectableProp(false),
                   board.GetFirstOpenedChestOrType121(false)}))
        return;
    // The glow invites the player to dig, so it needs a pickaxe in hand, and an empty square on
    // the board besides.
    if (board.GetRandomEmptySquare() && Model::Instance().Data.pickaxeNum > 0) LetStonesGlow(true);
}

void Hints::EndWeakHint() {
    ActivityWeakHintManager::EndWeakHint();
    // Without the check, ending any other hint would walk the whole board for nothing.
    if (stonesGlow) LetStonesGlow(false);
}

void Hints::LetStonesGlow(bool on) {
    // Set before the board is checked: if the excavation board is already gone when the glow ends,
    // the flag must still be cleared, or CheckWeakHint would return early from then on.
    stonesGlow = on;
    if (!GameManager::Merge ||
        GameManager::Merge->RecentType != MergeComponentType::ExcavationBoard_4)
        return;
    for (const PropLogic* prop : LiveBoard::Props())
        if (auto* stone = dynamic_cast<MineralProp*>(prop->GetProp()))
            stone->SetMineralPropHintActive(on && prop->attachmentId == 0);
}
