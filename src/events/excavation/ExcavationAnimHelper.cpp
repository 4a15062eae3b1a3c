/*
 * Plays the descent of the board and then carries it out. PlayMoveAnim builds one timed sequence
 * in which the board slides up, pictures of the coming rows follow from below, and copies of the
 * props in the top rows fly to the generator. Until Flush the real props keep their squares and
 * the model keeps its depth. Flush then moves the props, queues those that left and creates the
 * new ones, and ComeToRest clears the scenery before the caller's callback runs.
 */
#include "events/excavation/ExcavationAnimHelper.h"

#include <cmath>

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "events/excavation/ExcavationActivityMainMenu.h"
#include "events/excavation/ExcavationActivityModel.h"
#include "events/excavation/ExcavationWidgets.h"
#include "events/kit/board/BoardReport.h"
#include "events/kit/board/CopyFlight.h"
#include "events/kit/board/LiveBoard.h"
#include "framework/core/GameManager.h"
#include "framework/core/Log.h"
#include "framework/sound/SoundComponent.h"
#include "framework/sound/SoundExtension.h"
#include "framework/util/Children.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "player/items/ItemIcons.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergeAttachmentData.h"
#include "ui/flights/receivers/PunchGate.h"

FIELDS_OF(ExcavationAnimHelper, chessBoardAnimRoot, window, fakePropRoot, currDepthText,
          boardMoveEffect1, boardMoveEffect2, useChessBoardShakeAnim)

namespace {
using Helper = ExcavationAnimHelper;

constexpr int Rows = ExcavationActivityModel::Rows, Columns = ExcavationActivityModel::Columns;
constexpr float Pitch = EventBoardScreen::SquareSize;
// Measured from the start of the sequence, so the first row leaves 0.15 seconds after the board
// begins to move.
constexpr float MoveBegins = 1.25f, FirstRowLeaves = 1.4f;
// Used only for the running label. ComeToRest replaces it with the depth that the table gives for
// the bottom row.
constexpr float DepthPerRow = 100;

ExcavationActivityModel& Model() {
    return ExcavationActivityModel::Instance();
}

// A triangle wave over the depth.
float ShakeAt(float depth) {
    // Swings between -11 and 11 once every 13 units of depth: depth 0 gives -11, 6.5 gives 11 and
    // 13 gives -11 again. It does not start at 0, so the sideways shift has to be cleared when the
    // board stops.
    constexpr float Step = 13, Amplitude = 22;
    return (std::abs(std::fmod(depth + Step / 2, Step) - Step / 2) - Step / 4) * 2 * Amplitude /
           Step;
}
}  // namespace

void Helper::OnInit(ExcavationActivityMainMenu& parent) {
    board = &parent;
    ComeToRest();
}

// The sound has to be stopped separately, as ComeToRest does not touch it.
void Helper::OnRelease() {
    StopBoardMoveEffect();
    ComeToRest();
}

// The idle state, set up on opening, after a descent and on release, so it must also work when
// nothing was playing.
void Helper::ComeToRest() {
    isPlaying = countsFlights = false;
    chessBoardAnimRoot->SetLocalPosition({});
    window->SetEnabled(false);
    fakePropRoot->SetActive(false);
    pictures.clear();
    currDepthText->SetText(Format("{0}M", Model().GetCurrDepth()));
    HideEffect(boardMoveEffect1.Get());
    HideEffect(boardMoveEffect2.Get());
}

void Helper::PlayMoveAnim(int rowDelta, Action<> finished) {
    if (rowDelta >= Rows - 1) Log::Error("EXCVB:Move Too Much");
    FormShowing& showing = board->Showing();
    isPlaying = countsFlights = true;
    // Lifted again by the last step of the sequence. A new way out of the descent would have to
    // lift it too.
    showing.Mask(GlobalMaskReason::ExcavationBoardMoveAnim);
    board->propsManager->ExteralStopRecentHintAnim();

    const auto rows = static_cast<float>(rowDelta);
    // The starting depth is captured now, because the model's own depth changes in Flush.
    const auto showWay = [this, start = Model().GetCurrDepth()](float way) { ShowWay(way, start); };
    Sequence descent(*this);
    descent.InsertCall(MoveBegins, On(this, [=, this] {
                           board->propsManager->SetSelectedProp(nullptr);
                           board->propsManager->HideSelectedBox();
                           ShowComingRows(rowDelta);
                           PlayBoardMoveEffect();
                       }));
    // The slide has to be linear: the rows below are sent off at even intervals of AnimTimePerRow,
    // and any other easing would put them out of step with the board.
    descent.Insert(MoveBegins,
                   Motion::Number(*this, 0, rows, AnimTimePerRow * rows, On(this, showWay))
                       .Ease(Ease::Linear)
                       .OnComplete(On(this, &Helper::StopBoardMoveEffect)));
    for (int row = 0; row < rowDelta; ++row)
        descent.InsertCall(FirstRowLeaves + AnimTimePerRow * static_cast<float>(row),
                           On(this, [=, this] { SendOffRow(row); }));
    descent.Wait(0.25f).Call(On(this, [=, this] { Flush(rowDelta); }));
    // This pause gives the real props time to load their pictures while the coming rows still
    // cover them.
    descent.Wait(0.15f).Call(On(this, [=, this] {
        ComeToRest();
        board->Showing().Unmask(GlobalMaskReason::ExcavationBoardMoveAnim);
        // Comes last, when the mask is off and nothing is playing, so the callback may start the
        // next descent.
        finished();
    }));
    showing.Own(descent);
}

// The way is counted in rows and may be a fraction: 1.5 rows from a depth of 200 show 350M and
// lift the board by one and a half squares.
void Helper::ShowWay(float rows, int startDepth) {
    const int depth = startDepth + static_cast<int>(rows * DepthPerRow);
    currDepthText->SetText(Format("{0}M", depth));
    const float shake = useChessBoardShakeAnim ? ShakeAt(static_cast<float>(depth)) : 0;
    chessBoardAnimRoot->SetLocalPosition({shake, rows * Pitch});
}

void Helper::PlayBoardMoveEffect() {
    PlayEffect(boardMoveEffect1.Get());
    PlayEffect(boardMoveEffect2.Get());
    boardMoveSoundCache =
        SoundExtension::PlayAudio("SFX_EXCVB_BoardMove" + Model().CurrentSuffix());
}

// Clears only the sideways shake. The height must stay, because the board remains lifted until
// Flush moves the props. The sound handle is swapped for 0, so a second call, as from OnRelease,
// does not stop it twice.
void Helper::StopBoardMoveEffect() {
    chessBoardAnimRoot->SetLocalPosition({0, chessBoardAnimRoot->GetLocalPosition().y});
    boardMoveEffect1->Stop();
    boardMoveEffect2->Stop();
    if (boardMoveSoundCache != 0)
        GameManager::Sound->StopSound(std::exchange(boardMoveSoundCache, 0), 0.2f);
}

// ---- The rows that come

void Helper::ShowComingRows(int count) {
    window->SetEnabled(true);
    fakePropRoot->SetActive(true);
    // Flush leaves this root lifted at the end of a descent, so it has to go back before the cells
    // are placed.
    fakePropRoot->GetTransform().SetLocalPosition({});
    for (int index = 0;
         SceneObject * cell : GameUtility::FillWithFirstChild(*fakePropRoot, count * Columns)) {
        // Cells are filled row by row from the first row below the board: with 6 columns, index 7
        // is row 9, column 1.
        ShowComingCell(*cell, Rows + index / Columns, index % Columns);
        ++index;
    }
}

void Helper::ShowComingCell(SceneObject& cell, int row, int column) {
    const Vector2 corner = GameManager::Merge->GetSquare(0, 0)->GetTransform().GetLocalPosition();
    cell.GetTransform().SetLocalPosition(
        corner + Vector2(static_cast<float>(column), static_cast<float>(-row)) * Pitch);

    // The row must exist, so a descent may not go further than the shaft has rows left.
    const auto content = Model().ShaftRowAt(row)->GetCell(column);
    const bool isCovered = content.propID > 0 && content.attachmentID > 0;
    // An unknown attachment gives null here, and the prop is then drawn as uncovered.
    const auto* cover =
        isCovered ? TableOf<DTMergeAttachmentData>()->GetDataRow(content.attachmentID) : nullptr;
    Image& propImage = *cell.FindChild("FakePropImage")->Find<Image>();
    Image& coverImage = *cell.FindChild("FakePropAttachment")->Find<Image>();
    propImage.GetObject().SetActive(content.propID > 0);
    propImage.SetAlpha(cover ? 0.7f : 1);
    coverImage.GetObject().SetActive(cover != nullptr);
    if (content.propID > 0)
        pictures.emplace_back().Load(propImage, GameUtility::GetPropIcon(content.propID));
    if (cover)
        pictures.emplace_back().Load(
            coverImage, GameUtility::GetAltasSpriteName(cover->AssetName, cover->GetAtlasName()));
}

// ---- The rows that leave

void Helper::SendOffRow(int row) {
    constexpr CopyFlight Flight{.startScale = 0.4f,
                                .glows = false,
                                .bursts = false,
                                .rise = -75,
                                .rest = 0,
                                .seconds = 0.36f};
    for (const PropLogic* prop : LiveBoard::Props()) {
        // Squares keep their old numbers until Flush, so this is the row as it was before the
        // descent.
        if (prop->GetSquare()->row != row) continue;
        // Only hidden, not released: Flush still needs the prop to put it into the queue.
        LiveBoard::Hide(*prop);
        const MergeItemData item = LiveBoard::ItemOf(*prop);
        Flight.Start(item, LiveBoard::PositionOf(*prop), &board->newPropGenerator->GetTransform(),
                     On(board->Showing(), [=, this] {
                         if (countsFlights) board->newPropGenerator->ShowIncoming(item);
                     }));
    }
}

void Helper::Flush(int rowDelta) {
    // Props and depth are both left as they were, so they still match. The sequence goes on and
    // still lifts the mask.
    if (!board->IsLive()) return BoardReport::Send("ErrorWhenFlushExcavationAnimHelper");
    MergeComponent& merge = *GameManager::Merge;
    // The coming rows stay where they are seen, until the real props have their pictures.
    fakePropRoot->GetTransform().SetLocalPosition(chessBoardAnimRoot->GetLocalPosition());
    // The board drops back by rowDelta squares while the props below move up by as many rows, so
    // nothing seems to jump. The coming rows had to take over the offset first.
    chessBoardAnimRoot->SetLocalPosition({});

    for (PropLogic* prop : LiveBoard::Props()) {
        const Square& square = *prop->GetSquare();
        // With a rowDelta of 2, a prop in row 5 moves to row 3, and those in rows 0 and 1 go to
        // the queue.
        if (square.row >= rowDelta) {
            prop->SetNewSqaure(*merge.GetSquare(square.row - rowDelta, square.col),
                               PropMovementState::Static);
            continue;
        }
        // Queued before the release, as the entry is made from the live prop.
        Model().AddPropToPendingItem(*prop);
        merge.ReleaseProp(prop, true);
    }
    // Must come before the loop below, which reads the shaft through the new bottom row. If it
    // goes from 7 to 9, grid rows 6 and 7 show shaft rows 8 and 9, the same ones that
    // ShowComingRows drew.
    Model().SetCurrentBottomRow(Model().Data.currentBottomRow + rowDelta);
    for (Square* square : merge.GetSquares().All()) {
        if (square->row < Rows - rowDelta) continue;
        const auto cell = Model().ShaftRowAt(square->row)->GetCell(square->col);
        if (cell.propID < 1) continue;
        // Single props are not saved, as one save after the loop covers the whole board.
        const Ref<PropLogic> prop =
            merge.GenerateProp({.propId = cell.propID,
                                .square = square,
                                .position = square->GetTransform().GetPosition(),
                                .attachmentId = cell.attachmentID,
                                .saveData = false});
        if (prop) prop->PrepareNotYetGetRewardListForBattleBoardRewardProp_121();
    }
    // At once, so that the board and its depth are saved together.
    merge.SavePropDistributedMap(true);
    LiveBoard::Changed();
    // A copy still in the air must not be shown as incoming any more: its prop is already in the
    // queue that the generator is refreshed for.
    countsFlights = false;
    board->newPropGenerator->Refresh();
}
