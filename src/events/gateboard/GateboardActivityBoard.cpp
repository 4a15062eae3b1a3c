/*
 * Runs the gate board's screen: it fits the grid to the stage, shows the guides and popups, and
 * carries the player through an open gate. That passage runs from AnimateVortexProp through
 * FlashIntoNextStage to FinishVortex, with input masked and inVortexAnim set from start to end.
 * While the flag is set the board cannot be left, and the end of the event is put off until the
 * passage is over. Stage and pack times are kept by the manager, so they outlast the screen.
 */
#include "events/gateboard/GateboardActivityBoard.h"

#include "engine/draw/Image.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "events/boardpass/SmallBoardActivityExtraEntranceHolder.h"
#include "events/boardpass/SmallBoardPassBehaviours.h"
#include "events/gateboard/GateboardActivityProgressBar.h"
#include "events/gateboard/GateboardCollectionScreens.h"
#include "events/kit/board/LiveBoard.h"
#include "framework/core/Pauses.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/sound/SoundExtension.h"
#include "guide/GuideStep.h"
#include "merge/board/ChessBoard.h"
#include "merge/board/Square.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "player/fronts/TutorialFront.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(GateboardActivityBoard, EditionBoardScreen, progressBar, collectionEntrance,
                smallBoardActivityExtraEntranceHolder | MayBeMissing, vortextEffectTransBack,
                vortexTopWhiteImg, propsVortexRoot, gatePropInVortexRoot, vortexParticle)

namespace {
using namespace Guide;
using enum MergeGuideType;
using Board = GateboardActivityBoard;

// An hour between two offers of the pack.
constexpr std::int64_t SecondsBetweenPacks = 3600;
constexpr float SecondsBeforePass = 0.4f;
constexpr float FlashSeconds = 0.2f;

// Null while it is shut.
PropLogic* FindOpenGate() {
    // The guide step and the weak hint both ask here, so they agree on when the gate can be
    // tapped.
    if (!GateboardActivityManager::Instance().RecentStageGateUnlocked()) return nullptr;
    return GameManager::Merge->FindGatePropOnBoard();
}

// `at` is the generator's button and `area` the progress bar.
const GuideStep Steps[] = {
    {.id = GateboardGuide_A2_G1_S1,
     .tip = TapToContinue("GateboardActivity.Guid1", -400),
     .focus = Around(Area, 430, 40),
     .waits = Waits::Everything,
     .ends = Ends::OnTapAnywhere,
     .next = GateboardGuide_A2_G1_S3},
    {.id = GateboardGuide_A2_G1_S3,
     .needs =
         [](GuideTargets&) { return GateboardActivityManager::Instance().GetNewPropNum() > 0; },
     .tip = {"GateboardActivity.Guid2", 200},
     .input = Around(At, 160, 160),
     .lift = At,
     .finger = Finger::Tap,
     .shade = Shade::Clear,
     .ends = Ends::OnClick},
    {.id = GateboardGuide_A2_G2_S1,
     .needs =
         [](GuideTargets& targets) {
             // Keeps the gate in the targets for the parts of the step that follow, such as
             // SelectProp; with no open gate the step is not shown.
             targets.prop = FindOpenGate();
             return static_cast<bool>(targets.prop);
         },
     .onEnter = &SelectProp,
     .tip = {"GateboardActivity.Guid3", -450},
     .focus = SquareFocus(At),
     .input = SquareInput(At),
     .finger = Finger::Tap}};
}  // namespace

void Board::AddGuideSteps() {
    GuideSteps::Add(Steps);
}

// ---- Opening and closing

bool Board::CanOpen() {
    if (!EditionBoardScreen::CanOpen()) return false;
    // The grid must fit the stage before the board is filled, so it is shaped here, once the
    // common checks have passed. Calling this therefore can rebuild the squares.
    ShapeGridForStage();
    return true;
}

// Rebuilds the squares only if the stage's size differs from the present one. StageID has to be up
// to date by then, as the size is read from it.
void Board::ShapeGridForStage() {
    const Vector2Int size = Event().GetChessboardSizeOfTargetStage(Event().StageID());
    auto& generator = *mergeChessBoard->GetObject().Find<ChestBoardGenerator>();
    if (generator.columnNum == size.x && generator.RowNum == size.y) return;
    for (const Ref<Square>& square : mergeChessBoard->squares) square->GetObject().Destroy();
    // The border keeps its own list of squares and would otherwise go on naming those just
    // destroyed.
    mergeChessBoard->border->allBoarderSquares.clear();
    generator.columnNum = size.x;
    generator.RowNum = size.y;
    // Seven columns and nine rows would give 7 by 9 times SquareSize.
    mergeChessBoard->GetTransform().SetSize(
        Vector2(static_cast<float>(size.x), static_cast<float>(size.y)) * SquareSize);
    BuildSquares();
}

void Board::OnBoardOpened() {
    EditionBoardScreen::OnBoardOpened();
    inVortexAnim = isTimeOver = false;
    HideVortex();
    vortexTopWhiteImg->GetObject().SetActive(false);
    // Set before OnInit, so the callback is in place from the bar's first refresh on.
    progressBar->onGateOpened = On(Showing(), [this] { CheckGateGuide(); });
    progressBar->OnInit();
    collectionEntrance->OnInit();

    // On the very first visit no time is stored: the pack is held back for this visit, and 1 is
    // saved as a mark. At the next opening 1 counts as a time long past, so the pack may come up
    // at once.
    ignoreEndlessTreasurePopup = Event().GetLastTimePopPackTimeStamp() <= 0;
    if (ignoreEndlessTreasurePopup) Event().SetLastTimePopPackTimeStamp(1);
}

void Board::OnShowInit() {
    EditionBoardScreen::OnShowInit();
    // Works in a fixed order: new props first, then the guides, then the pass popup. The pass
    // waits for the guide through onFinished and comes by itself only when no step is showing.
    progressBar->CheckIfNeedToShowNewProp();
    TutorialFront& tutorial = TutorialFront::Get();
    const GuideTargets targets{.at = &newPropGenerator->bubbleButton->GetTransform(),
                               .area = &progressBar->GetTransform(),
                               .owner = &Showing(),
                               .onFinished = On(Showing(), [this] { PopUpPassSoon(); })};
    tutorial.CheckAndShow(GateboardGuide_A2_G1_S1, targets);
    tutorial.CheckAndShow(GateboardGuide_A2_G1_S3, targets);
    CheckGateGuide();
    if (!tutorial.HasCurrentStep()) PopUpPassSoon();
}

void Board::CheckGateGuide() {
    // Asked again each time the progress bar reports an opened gate. It needs no position, since
    // the step finds the gate by itself.
    TutorialFront::Get().CheckAndShow(GateboardGuide_A2_G2_S1, {.owner = &Showing()});
}

void Board::PopUpPassSoon() {
    AfterMasked(SecondsBeforePass, GlobalMaskReason::DelayOpenUIForm, On(this, [this] {
                    // Tested after the delay, not before, because another form may have opened
                    // over the board in the meantime.
                    if (!IsCovered()) SmallBoardPassBehaviours::TryPopupOverBoard();
                }));
}

void Board::OnCommonEvent(const CommonEventArgs& event) {
    EditionBoardScreen::OnCommonEvent(event);
    if (event.Type == CommonEventType::SetPropHasGenerated) progressBar->Refresh(true);
}

void Board::TryPopPack() {
    // The pack does not interrupt a guide, nor the first visit.
    if (TutorialFront::Get().HasCurrentStep() || ignoreEndlessTreasurePopup) return;
    if (SecondsSince(Event().GetLastTimePopPackTimeStamp()) <= SecondsBetweenPacks) return;
    // Saved before the popup is tried, so the hour starts again even when the holder is missing or
    // shows nothing.
    Event().SetLastTimePopPackTimeStamp(TimeUtil::GetRecentTimeStampInSeconds());
    if (smallBoardActivityExtraEntranceHolder)
        smallBoardActivityExtraEntranceHolder->TryPopupEndlessTreasure();
}

bool Board::CanLeave() const {
    return !inVortexAnim && !TutorialFront::Get().HasCurrentStep();
}

void Board::OnTimeOver() {
    // During the passage this is only noted, and FinishVortex makes up for it. Closing at once
    // would cut the animation off halfway.
    isTimeOver = true;
    if (!inVortexAnim) EditionBoardScreen::OnTimeOver();
}

void Board::OnBoardClosing() {
    progressBar->OnRelease();
    collectionEntrance->OnRelease();
    EditionBoardScreen::OnBoardClosing();
}

// ---- The way through the gate

void Board::AnimateVortexProp() {
    // A second tap during the animation, or a tap on a gate that is still shut, does nothing.
    if (!IsLive() || inVortexAnim || !Event().RecentStageGateUnlocked()) return;
    inVortexAnim = true;
    // Held until FinishVortex, which has to take it off again together with the flag.
    Showing().Mask(GlobalMaskReason::GateboardVortexAnim);
    propsManager->SetSelectedProp(nullptr);
    propsManager->HideSelectedBox();
    SoundExtension::PlayAudio("SFX_GateVortex");

    vortextEffectTransBack->GetObject().SetActive(true);
    vortextEffectTransBack->SetAlpha(0);
    gatePropInVortexRoot->GetObject().SetActive(true);
    gatePropInVortexRoot->SetScale(1);
    // The picture of the gate starts exactly over the real one, so the change from one to the
    // other does not show.
    if (const PropLogic* gate = GameManager::Merge->FindGatePropOnBoard())
        gatePropInVortexRoot->SetPosition(LiveBoard::PositionOf(*gate));
    vortexParticle->GetObject().SetActive(true);
    vortexParticle->SetScale(0);
    // The gate doubles in size and moves to the vortex in 0.5 seconds while the backdrop dims in
    // 0.2; then the vortex grows for 0.3, which makes 0.8 in all. The props are drawn in at the
    // same time, and it is their end, not this sequence's, that leads on.
    Showing().Own(
        Sequence(*this)
            .Append(Motion::Scale(*gatePropInVortexRoot, 2, 0.5f))
            .Join(Motion::Move(*gatePropInVortexRoot, vortexParticle->GetPosition(), 0.5f))
            .Join(Motion::Fade(*vortextEffectTransBack, 0.5f, 0.2f))
            .Append(Motion::Scale(*vortexParticle, 1, 0.3f).Ease(Ease::InOutSine)));
    GameManager::Merge->VortexAllProps(*propsVortexRoot, *propsManager->normalPropRoot,
                                       On(Showing(), [this] { FlashIntoNextStage(); }));
}

void Board::FlashIntoNextStage() {
    // The old props are cleared before the stage changes, and the stage changes before the grid is
    // shaped, since ShapeGridForStage reads the new one.
    propsManager->OnReset();
    Event().GoToNextStage();
    vortexTopWhiteImg->GetObject().SetActive(true);
    vortexTopWhiteImg->SetAlpha(0);
    // Runs when the screen is fully white, so the swap of boards is not seen. The squares have to
    // exist before MakeBoardLive uses them.
    const auto reInitForNewBoard = [this] {
        HideVortex();
        ShapeGridForStage();
        MakeBoardLive();
        progressBar->OnInit();
    };
    // Three parts of 0.2 seconds each: the white fades in, holds after the swap, and fades out.
    Showing().Own(
        Sequence(*this)
            .Append(Motion::Fade(*vortexTopWhiteImg, 1, FlashSeconds).Ease(Ease::InOutSine))
            .Join(Motion::Scale(*gatePropInVortexRoot, 5, FlashSeconds))
            .Call(On(Showing(), reInitForNewBoard))
            .Wait(FlashSeconds)
            .Append(Motion::Fade(*vortexTopWhiteImg, 0, FlashSeconds).Ease(Ease::InOutSine))
            .OnComplete(On(Showing(), [this] { FinishVortex(); })));
}

void Board::HideVortex() {
    vortextEffectTransBack->GetObject().SetActive(false);
    vortexParticle->GetObject().SetActive(false);
    gatePropInVortexRoot->GetObject().SetActive(false);
}

void Board::FinishVortex() {
    vortexTopWhiteImg->GetObject().SetActive(false);
    Showing().Unmask(GlobalMaskReason::GateboardVortexAnim);
    inVortexAnim = false;
    // Delivers an end of the event that OnTimeOver held back, now that the board can be left.
    if (isTimeOver) EditionBoardScreen::OnTimeOver();
}

void GateboardActivityWeakHintManager::CheckWeakHint() {
    // An open gate goes before the ordinary hints, which are looked for only if ShowFirst shows
    // nothing.
    if (!ShowFirst({FindOpenGate()})) EditionWeakHintManager::CheckWeakHint();
}
