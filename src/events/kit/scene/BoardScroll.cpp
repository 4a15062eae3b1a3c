/*
 * Plays the two animations that carry props from the board to the drop queue. While they run,
 * copies fly to the generator and pictures stand in for the coming rows; the real props are merely
 * hidden. Flush, or the last step of a clearing, then changes queue and board together. isPlaying
 * covers the whole animation, while countsFlights ends as soon as the queue holds the props, so
 * that a copy landing later is not counted twice.
 */
#include "events/kit/scene/BoardScroll.h"

#include <algorithm>
#include <utility>

#include "engine/draw/Image.h"
#include "engine/draw/Picture.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/board/CopyFlight.h"
#include "events/kit/board/EventBoardScreen.h"
#include "events/kit/board/LiveBoard.h"
#include "events/kit/scene/BoardLock.h"
#include "events/kit/scene/EventMainBoard.h"
#include "events/kit/scene/NewPropGenerator.h"
#include "framework/core/GameManager.h"
#include "framework/core/Log.h"
#include "framework/sound/SoundComponent.h"
#include "framework/sound/SoundExtension.h"
#include "framework/util/Children.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/Square.h"
#include "merge/inventory/attachments/AttachmentKinds.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropMovementState.h"
#include "merge/props/PropsManager.h"
#include "player/items/ItemIcons.h"
#include "tables/DataTableComponent.h"
#include "tables/items/MergeItemData.h"
#include "tables/props/DTMergeAttachmentData.h"
#include "ui/GlobalMaskReason.h"
#include "ui/UIExtension.h"

FIELDS_OF(BoardScroll, chessBoardAnimRoot, fakePropRoot)

namespace {
// Seconds from the start of the sequence: each row is sent off 0.15 seconds after the slide has
// begun to carry it out.
constexpr float MoveBegins = 1.25f, FirstRowLeaves = 1.4f;
constexpr float Pitch = EventBoardScreen::SquareSize;

// Null for an empty square as well as for one that does not exist.
PropLogic* PropAt(int row, int column) {
    const Square* square = GameManager::Merge->GetSquare(row, column);
    return square ? square->GetFilledProp() : nullptr;
}

void Deselect() {
    PropsManager::Instance->SetSelectedProp(nullptr);
    PropsManager::Instance->HideSelectedBox();
}
}  // namespace

void BoardScroll::OnInit() {
    isPlaying = countsFlights = false;
    chessBoardAnimRoot->SetLocalPosition({});
    fakePropRoot->SetActive(false);
}

EventLevelInitRow::Cell BoardScroll::ComingCell(int above, int column) const {
    // Counted from the current top row: with top row 8, above 0 reads layout row 9. Callers must
    // therefore ask before the top row is advanced. Past the end of the layout the cell is empty.
    const EventLevelInitRow* row =
        Event().Table().GetLevelInitRow(Event().CurrentTopRow() + 1 + above);
    return row ? row->GetCell(column) : EventLevelInitRow::Cell();
}

// ---- The move

bool BoardScroll::PredictBoardIsFullAfterMoveDown(int rowDelta) const {
    // Looks at the rows that stay, not at what comes in: with a rowDelta of 2, a single gap in row
    // 2 or higher means the board will not be full.
    return std::ranges::all_of(GameManager::Merge->GetSquares().All(), [=](const Square* square) {
        return square->row < rowDelta || square->GetFilledProp();
    });
}

void BoardScroll::PlayMoveAnim(int rowDelta, Action<> moved) {
    const int rows = Event().Traits().rows;
    // Too large a move is logged and still played. The slide is cut to the board's height, but the
    // layout advances by the full rowDelta.
    if (rowDelta >= rows) Log::Error("{0}:Move Too Much", Event().Traits().Named("Board"));
    const int sliding = std::min(rowDelta, rows);
    // On a full board one row more gives up its props than slides out. With a rowDelta of 2, rows
    // 0 to 2 are sent off while the board slides by two, so old row 2 arrives as an empty row 0
    // and leaves room to merge.
    const int leavingRows =
        std::min(rowDelta + (PredictBoardIsFullAfterMoveDown(rowDelta) ? 1 : 0), rows);
    isPlaying = countsFlights = true;
    Showing().Mask(GlobalMaskReason::ActivityBoardMove);
    PropsManager::Instance->ExteralStopRecentHintAnim();
    ShowComingRows(sliding);

    // Linear, so that the rows pass the edge at the even pace at which they are sent off. For two
    // rows the slide runs from 1.25 to 2.75 seconds, the rows leave at 1.4 and 2.15, Flush comes
    // at 3.0 and the end at 3.15.
    Tween slide = Motion::MoveLocalY(*chessBoardAnimRoot, -Pitch * static_cast<float>(sliding),
                                     AnimTimePerRow * static_cast<float>(sliding));
    slide.Ease(Ease::Linear).OnComplete(On(this, &BoardScroll::StopBoardMoveEffect));
    Sequence move = NewSequence();
    move.InsertCall(MoveBegins, On(this, [this] {
                        // A selected prop may be among those that leave.
                        Deselect();
                        moveSound = PlaySound("BoardMove");
                    }));
    move.Insert(MoveBegins, slide);
    for (int row = 0; row < leavingRows; ++row)
        move.InsertCall(FirstRowLeaves + AnimTimePerRow * static_cast<float>(row),
                        On(this, [=, this] { SendOffRow(row); }));
    move.Wait(0.25f).Call(On(this, [=, this] { Flush(rowDelta, leavingRows); }));
    move.Wait(0.15f).Call(On(this, [=, this] {
        fakePropRoot->SetActive(false);
        pictures.clear();
        isPlaying = false;
        Showing().Unmask(GlobalMaskReason::ActivityBoardMove);
        moved();
    }));
}

void BoardScroll::StopBoardMoveEffect() {
    // 0 means that no sound runs. The id is cleared as it is used, because both the end of the
    // slide and OnRelease come here.
    if (moveSound != 0) GameManager::Sound->StopSound(std::exchange(moveSound, 0), 0.2f);
}

void BoardScroll::ShowComingRows(int count) {
    const int columns = Event().Traits().columns;
    fakePropRoot->SetActive(true);
    fakePropRoot->GetTransform().SetLocalPosition({});
    int index = 0;
    // Cells are filled row by row: with 7 columns, index 9 is column 2 of the second coming row.
    for (SceneObject* cell : GameUtility::FillWithFirstChild(*fakePropRoot, count * columns)) {
        ShowComingCell(*cell, index / columns, index % columns);
        ++index;
    }
}

void BoardScroll::ShowComingCell(SceneObject& cell, int above, int column) {
    const int row = Event().Traits().rows + above;
    const Square& corner = *GameManager::Merge->GetSquare(0, 0);
    cell.GetTransform().SetLocalPosition(
        corner.GetTransform().GetLocalPosition() +
        Vector2(static_cast<float>(column), static_cast<float>(row)) * Pitch);
    // The background alternates every two rows, so a coming row 9 borrows its picture from row 1
    // of the same column.
    cell.Find<Image>()->SetPicture(
        GameManager::Merge->GetSquare(row % 2, column)->squareBgImg->GetPicture());

    // Must show what MakeComingProps will later put there, or the change to real props would be
    // seen.
    const EventLevelInitRow::Cell content = ComingCell(above, column);
    const MergeAttachmentData* attachment =
        content.propID > 0 && content.attachmentID > 0
            ? TableOf<DTMergeAttachmentData>()->GetDataRow(content.attachmentID)
            : nullptr;
    const bool isWeb = attachment && attachment->LogicTypeName.ends_with("WebLogic");
    Image& propImage = *cell.FindChild("FakePropImage")->Find<Image>();
    Image& attachmentImage = *cell.FindChild("FakePropAttachment")->Find<Image>();
    // A web lets the prop show through; any other attachment hides it.
    propImage.GetObject().SetActive(content.propID > 0 && (!attachment || isWeb));
    attachmentImage.GetObject().SetActive(attachment);

    const EventSchedule& schedule = *Event().Schedule();
    propImage.SetColour(
        isWeb && schedule.attachmentSetPropGrayFlag != 0 ? Colour{0.5f, 0.5f, 0.5f, 1} : Colour());
    // The order among the siblings decides which of the two pictures lies on top.
    attachmentImage.GetObject().SetSiblingIndex(schedule.attachmentAbovePropFlag > 0 ? 1 : 0);
    // A deque does not move its elements when it grows at the end, so slots that were loaded
    // earlier keep their address.
    if (propImage.GetObject().IsActiveSelf())
        pictures.emplace_back().Load(propImage, GameUtility::GetPropIcon(content.propID));
    if (attachment)
        pictures.emplace_back().Load(
            attachmentImage,
            GameUtility::GetAltasSpriteName(attachment->AssetName, attachment->GetAtlasName()));
}

// Everything that lasts happens in this one call. The props that stay are moved first, then the
// new ones are made from the old top row, and only then does the top row advance.
void BoardScroll::Flush(int rowDelta, int leavingRows) {
    MergeComponent& board = *GameManager::Merge;
    // The coming rows stay where they are seen, until the real props have their pictures.
    fakePropRoot->GetTransform().SetLocalPosition(chessBoardAnimRoot->GetLocalPosition());
    chessBoardAnimRoot->SetLocalPosition({});
    // After an odd move square (0, 0) stands where a square of the other colour was seen; without
    // the swap the pattern would jump.
    if (rowDelta % 2 != 0) SwapSquareColours();

    for (PropLogic* prop : LiveBoard::Props()) {
        const Square& square = *prop->GetSquare();
        // This includes the extra row of a full board. Other props go down by rowDelta: with 2,
        // from row 5 to row 3.
        if (square.row < leavingRows) {
            TakeBack(*prop);
        } else {
            prop->SetNewSqaure(*board.GetSquare(square.row - rowDelta, square.col),
                               PropMovementState::Static);
        }
    }
    MakeComingProps(rowDelta);
    Event().SetCurrentTopRow(Event().CurrentTopRow() + rowDelta);
    // The lock rides on the sliding root, which has just jumped back, and its place depends on the
    // new top row.
    if (auto* lock = chessBoardAnimRoot->GetObject().FindBeneath<BoardLock>())
        lock->RefreshLockPos();
    FreeLowestRows();
    board.RefreshAllSquareState();
    LiveBoard::Changed();
    // The queue has the props now, so flights still in the air no longer add to the incoming
    // display.
    countsFlights = false;
    Board().newPropGenerator->EndIncoming();
}

void BoardScroll::MakeComingProps(int rowDelta) {
    MergeComponent& board = *GameManager::Merge;
    for (Square* square : board.GetSquares().All()) {
        square->SetState(Square::State::Normal);
        // With 9 rows and a rowDelta of 2, row 7 takes coming row 0 and row 8 takes row 1; row 6
        // gives -1 and gets nothing new.
        const int above = square->row + rowDelta - Event().Traits().rows;
        const EventLevelInitRow::Cell cell =
            above >= 0 ? ComingCell(above, square->col) : EventLevelInitRow::Cell();
        if (cell.propID < 1) continue;
        const Ref<PropLogic> prop =
            board.GenerateProp({.propId = cell.propID,
                                .square = square,
                                .position = square->GetTransform().GetPosition(),
                                .attachmentId = cell.attachmentID,
                                .saveData = false,
                                .onSpawnPropComplete = {}});
        // GenerateProp may return nothing.
        if (prop) prop->PrepareNotYetGetRewardListForBattleBoardRewardProp_121();
    }
}

void BoardScroll::SwapSquareColours() {
    const MergeComponent& board = *GameManager::Merge;
    // Both pictures are read before any square changes. Even squares take the one of (0, 1), odd
    // squares the one of (0, 0).
    const PicturePtr swapped[] = {board.GetSquare(0, 1)->squareBgImg->GetPicture(),
                                  board.GetSquare(0, 0)->squareBgImg->GetPicture()};
    for (Square* square : board.GetSquares().All())
        square->SetSquareBgImg(swapped[(square->row + square->col) % 2]);
}

void BoardScroll::FreeLowestRows() const {
    const int freedRows = Event().Traits().freedRows;
    // Has to live through the loop: while it exists, broken boxes leave no web.
    const StageBoxesLeaveNothing noWebs;
    for (const Square* square : GameManager::Merge->GetSquares().All()) {
        PropLogic* prop = square->GetFilledProp();
        if (prop && square->row < freedRows && prop->attachmentId > 0) prop->ReleaseAttachment();
    }
}

// ---- Back into the queue

void BoardScroll::SendOffRow(int row) {
    // Only column 0 may sound on landing, so that a row gives one hit at most.
    for (int column = 0; column < Event().Traits().columns; ++column)
        if (PropLogic* prop = PropAt(row, column)) SendOff(*prop, column > 0);
}

void BoardScroll::SendOff(PropLogic& prop, bool mute) {
    // The prop is hidden but stays on its square until TakeBack. The callback holds a copy of the
    // item, since the prop may be gone when the flight lands.
    LiveBoard::Hide(prop);
    const MergeItemData item = LiveBoard::ItemOf(prop);
    FlyItemToGenerator(item, LiveBoard::PositionOf(prop), mute, On(this, [=, this] {
                           if (countsFlights) Board().newPropGenerator->ShowIncomingProp(item);
                       }));
}

void BoardScroll::FlyItemToGenerator(const MergeItemData& item, Vector2 from, bool mute,
                                     Action<> landed) {
    constexpr CopyFlight Flight{.startScale = 0.4f,
                                .glows = false,
                                .bursts = false,
                                .rise = 75,
                                .rest = 0,
                                .seconds = 0.36f};
    // Muting drops the sound alone; landed is called either way.
    Flight.Start(item, from, &Board().newPropGenerator->receiver->GetTransform(),
                 On(Showing(), [=] {
                     if (!mute) SoundExtension::PlayAudio("SFX_DIAMOND_Hit");
                     landed();
                 }));
}

void BoardScroll::TakeBack(PropLogic& prop) {
    // Queued before it is released, as the queue entry is made from the living prop.
    Event().AddPropToPendingItem(prop);
    GameManager::Merge->ReleaseProp(&prop, true);
}

void BoardScroll::PlayHideAllPropsAnim(const PropList& props) {
    // Hint at 0.5 seconds, flights at 1.5, the board emptied at 2.5. The lambdas hold their own
    // copy of the list and check each prop again, because one may have gone during the waits.
    isPlaying = countsFlights = true;
    Showing().Mask(GlobalMaskReason::ActivityBoardHideAllPropsAnim);
    Sequence clearing = NewSequence();
    clearing.Wait(0.5f).Call(
        [] { UIExtension::ShowWeakHint("UI.CakeActivity.ClearAll", Vector2()); });
    clearing.Wait(1).Call(On(this, [=, this] {
        Deselect();
        for (const auto& prop : props)
            if (prop) SendOff(*prop, false);
    }));
    clearing.Wait(1).Call(On(this, [=, this] {
        for (const auto& prop : props)
            if (prop) TakeBack(*prop);
        GameManager::Merge->RefreshAllSquareState();
        LiveBoard::Changed();
        isPlaying = countsFlights = false;
        Board().newPropGenerator->EndIncoming();
        Showing().Unmask(GlobalMaskReason::ActivityBoardHideAllPropsAnim);
    }));
}
