/*
 * Lays out the model's puzzle as a grid of slots and a small tray of reusable pieces, and turns
 * pointer events into placements and misses. PointerDown picks a piece, Drag records the finger,
 * OnUpdate moves the piece after it, and PointerUp decides between Place and Miss. The model owns
 * the piece statuses; the slots are rebuilt from them for each layout. OnUpdate also runs the
 * timers behind the two hints, a nudge after idling and an exact demonstration after repeated
 * misses. RearrangePiecesOnPuzzle must run before any piece can be dragged.
 */
#include "events/jigsaw/puzzle/JigsawBoard.h"

#include "engine/draw/Image.h"
#include "engine/frame/Screen.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/jigsaw/JigsawActivityModel.h"
#include "events/jigsaw/JigsawCut.h"
#include "events/jigsaw/puzzle/JigsawActivityGuidingHand.h"
#include "events/jigsaw/puzzle/JigsawPuzzlePiece.h"
#include "framework/sound/SoundExtension.h"
#include "framework/util/InputExtension.h"
#include "ui/UIExtension.h"

FIELDS_OF(JigsawBoard, piecesRoot, slotTemplate, piecesAvailable, availablePieceRefs,
          availablePiecesAreaRect, correctEffect, newBoardEffect, jigsawActivityGuidingHand)

namespace {
using Hand = JigsawActivityGuidingHand::Status;
// Grabbing is generous and dropping is strict: for a width of 100, a grab counts up to 75 units
// from the centre on either axis, a drop up to 40.
constexpr float GrabReach = 1.5f, DropReach = 0.8f;  // of a piece's rectangle
// If the finger rests 100 units away, the gap shrinks to 40 and then 16.
constexpr float FollowShare = 0.6f;                  // of the way to the finger, each frame
constexpr float HesitationSeconds = 3, SecondsBetweenMisses = 0.5f;
constexpr int MissesUntilHelp = 3;
constexpr Colour ShadeOfEverySecondSlot{0.9f, 0.88f, 0.95f, 1};  // so that the cut can be seen

JigsawActivityModel& Model() {
    return JigsawActivityModel::Instance();
}

bool Reaches(const JigsawPuzzlePiece& piece, float reach, Vector2 worldPoint) {
    // In the piece's own space, so the area scales with it.
    const Vector2 offset = piece.GetTransform().ToLocal(worldPoint);
    return std::max(std::fabs(offset.x), std::fabs(offset.y)) <=
           piece.GetTransform().GetWidth() * reach / 2;
}
}  // namespace

void JigsawBoard::RearrangePiecesOnPuzzle(PicturePtr stagePicture, PicturePtr background,
                                          bool animate) {
    Clear();
    picture = std::move(stagePicture);
    BuildSlots(background);
    FillTray(animate);
    if (animate) newBoardEffect->Play();
    // A layout without animation starts at -1, which delays the first nudge by one more second.
    noInputTime = animate ? 0 : -1;
}

void JigsawBoard::Clear() {
    // The list is emptied before its objects are destroyed, so `slots` never holds a dead one.
    for (const auto& slot : std::exchange(slots, {})) slot->GetObject().Destroy();
    for (const auto& piece : piecesAvailable) {
        // The tray pieces are reused, and a motion left running would pull at them in the next
        // layout.
        Motion::Kill(*piece);
        piece->GetObject().SetActive(false);
    }
    jigsawActivityGuidingHand->StopAnim();
    // Drops a drag in progress; a later PointerUp finds nothing to place.
    dragged = nullptr;
    picture = nullptr;
    failInterval = 0;
    failTime = 0;
}

void JigsawBoard::BuildSlots(const PicturePtr& background) {
    const int size = Model().GetPuzzleSize();
    const float cell = piecesRoot->GetWidth() / static_cast<float>(size);
    for (int index = 0; index < size * size; ++index) {
        auto& slot =
            *slotTemplate->GetObject().Copy(&piecesRoot->GetObject()).Find<JigsawPuzzlePiece>();
        // The centre of the cell, counted in cells, with rows going down: in a puzzle of size 3,
        // index 5 is column 2, row 1, and gives (2.5, -1.5).
        const Vector2 place{static_cast<float>(index % size) + 0.5f,
                            -static_cast<float>(index / size) - 0.5f};
        slot.GetTransform().SetSize({cell, cell});
        slot.GetTransform().SetAnchoredPosition(place * cell);
        slot.GetObject().SetActive(true);
        slot.OnInit(index, background);
        // Column plus row is odd for every second cell, which makes a checkerboard.
        if ((index % size + index / size) % 2 == 1) slot.face->SetColour(ShadeOfEverySecondSlot);
        if (Model().GetStatuses()[index] == JigsawCut::Placed) ShowPlaced(slot);
        slots.push_back(&slot);
    }
}

// Behind the empty slots, whose rims then outline what is missing.
void JigsawBoard::ShowPlaced(JigsawPuzzlePiece& slot) {
    slot.face->SetPicture(picture);
    // Removes the shade that BuildSlots may have given this slot.
    slot.face->SetColour({1, 1, 1, 1});
    slot.GetObject().SetFirstSibling();
}

void JigsawBoard::FillTray(bool animate) {
    const std::vector<int>& statuses = Model().GetStatuses();
    auto free = piecesAvailable.begin();
    // Stops when the tray is full, even if more pieces are available. Clear has switched all the
    // pieces off, so places left over stay empty.
    for (int index = 0; index < std::ssize(statuses) && free != piecesAvailable.end(); ++index) {
        if (statuses[index] != JigsawCut::Available) continue;
        JigsawPuzzlePiece& piece = **free++;
        piece.GetObject().SetActive(true);
        piece.GetTransform().SetPosition(HomeOf(piece));
        piece.GetTransform().SetScale(1);
        piece.OnInit(index, picture);
        if (animate) piece.PlayEntranceAnim();
    }
}

std::vector<JigsawPuzzlePiece*> JigsawBoard::OfferedPieces() const {
    std::vector<JigsawPuzzlePiece*> offered;
    for (const auto& piece : piecesAvailable)
        if (piece->GetObject().IsActiveSelf()) offered.push_back(piece.Get());
    return offered;
}

Vector2 JigsawBoard::HomeOf(const JigsawPuzzlePiece& piece) const {
    // A piece's position in the tray list picks its resting place, so both lists must be in the
    // same order.
    const auto found = std::ranges::find(piecesAvailable, &piece, &Ref<JigsawPuzzlePiece>::Get);
    return availablePieceRefs.at(found - piecesAvailable.begin())->GetPosition();
}

void JigsawBoard::OnUpdate(float realElapseSeconds, bool mayHint) {
    JigsawActivityGuidingHand& hand = *jigsawActivityGuidingHand;
    // Stands before the `mayHint` check so that dragging goes on while hints are held back.
    if (dragged) {
        const Vector2 position = dragged->GetTransform().GetPosition();
        dragged->GetTransform().SetPosition(position + (fingerPosition - position) * FollowShare);
    }
    if (InputExtension::AnyInput()) {
        if (hand.GetStatus() == Hand::Nudges) hand.StopAnim();
        // Input restarts the wait but keeps a negative head start.
        noInputTime = std::min(noInputTime, 0.0f);
    }
    if (!mayHint) return;
    noInputTime += realElapseSeconds;
    failInterval += realElapseSeconds;
    if (noInputTime <= HesitationSeconds || hand.GetStatus() != Hand::Idle ||
        Model().GetItemNum() < 1)
        return;
    // A nudge leads to the puzzle's own position, not to the right slot, so it gives nothing away.
    if (const auto offered = OfferedPieces(); !offered.empty())
        hand.PlayDragAnim(HomeOf(*offered.back()), piecesRoot->GetPosition(), Hand::Nudges);
}

void JigsawBoard::PointerDown(PointerEvent& event) {
    // A second finger can't take another piece during a drag.
    if (dragged) return;
    fingerPosition = Screen::ToWorld(event.position);
    // The enlarged areas may overlap; the first piece in tray order wins.
    for (JigsawPuzzlePiece* piece : OfferedPieces()) {
        if (!Reaches(*piece, GrabReach, fingerPosition)) continue;
        if (Model().GetItemNum() < 1)
            return UIExtension::ShowWeakHint("UI.Jigsaw.NotEnough", HomeOf(*piece));
        dragged = piece;
        finger = event.finger;
        // The piece takes the size of its slot, so that it can be compared with the gap.
        piece->SetToSize(GetSlot(piece->GetIndex()).GetTransform().GetWidth());
        piece->GetObject().SetLastSibling();
        return;
    }
}

void JigsawBoard::Drag(PointerEvent& event) {
    if (event.finger == finger) fingerPosition = Screen::ToWorld(event.position);
}

void JigsawBoard::PointerUp(PointerEvent& event) {
    if (!dragged || event.finger != finger) return;
    // Cleared first, so IsDragging is already false when onPiecePlaced runs.
    JigsawPuzzlePiece& piece = *std::exchange(dragged, nullptr);
    // Judged by the finger, because the piece itself trails behind it.
    const bool fits =
        Reaches(GetSlot(piece.GetIndex()), DropReach, Screen::ToWorld(event.position));
    if (fits) {
        Place(piece);
    } else {
        Miss(piece);
    }
}

void JigsawBoard::Place(JigsawPuzzlePiece& piece) {
    jigsawActivityGuidingHand->StopAnim();
    failTime = 0;
    JigsawPuzzlePiece& slot = GetSlot(piece.GetIndex());
    ShowPlaced(slot);
    correctEffect->GetTransform().SetPosition(slot.GetTransform().GetPosition());
    correctEffect->Play();
    SoundExtension::PlayAudio("SFX_Jigsaw_Place");

    // The answer is the index of a piece to offer in the same tray place; without one, the place
    // is switched off.
    const std::optional<int> revealed = Model().OnJigsawPieceComplete(piece.GetIndex());
    piece.GetTransform().SetPosition(HomeOf(piece));
    piece.GetObject().SetActive(revealed.has_value());
    if (revealed) {
        piece.OnInit(*revealed, picture);
        piece.PlayEntranceAnim();
    }
    // Must come last: the handler may move the model to the next stage, while OnInit above still
    // needs the size and shapes of this one.
    onPiecePlaced();
}

void JigsawBoard::Miss(JigsawPuzzlePiece& piece) {
    SoundExtension::PlayAudio("SFX_Jigsaw_Wrong");
    Motion::Kill(piece);
    Motion::Move(piece, HomeOf(piece), 0.15f).Ease(Ease::OutCubic);
    Motion::Scale(piece, 1, 0.1f);
    // After a counted miss the interval restarts at -0.5 s, so misses in quick succession count
    // once. OnUpdate lets it rise again, though not while hints are held back.
    if (failInterval >= 0) {
        ++failTime;
        failInterval = -SecondsBetweenMisses;
    }
    if (failTime < MissesUntilHelp || jigsawActivityGuidingHand->GetStatus() != Hand::Idle) return;
    // The list can't be empty, since the missed piece is still active. Input doesn't stop this
    // hint as it does a nudge; it loops until a placement or Clear.
    const JigsawPuzzlePiece& first = *OfferedPieces().front();
    jigsawActivityGuidingHand->PlayDragAnim(
        HomeOf(first), GetSlot(first.GetIndex()).GetTransform().GetPosition(), Hand::ShowsTheMove);
}
