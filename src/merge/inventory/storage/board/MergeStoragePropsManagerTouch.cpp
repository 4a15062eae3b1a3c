// A press selects the prop under the finger and holds it; once the finger has moved far enough the
// prop follows. Taps come from the squares.
#include "engine/frame/Input.h"
#include "merge/board/ChessBoard.h"
#include "merge/inventory/storage/DropReceivers.h"
#include "merge/inventory/storage/board/MergeStorageChessBoard.h"
#include "merge/inventory/storage/board/MergeStoragePropsManager.h"
#include "merge/props/input/BoardFinger.h"
#include "rewards/RewardManager.h"
#include "ui/GameUIComponent.h"
#include "ui/forms/UIGroup.h"

using namespace BoardFinger;

namespace {
constexpr float DragMoveLimit = 50;  // pixels

template <class T>
T* UnderFinger() {
    return PartOf<T>(ObjectUnder(Input::PointerPosition()));
}
}  // namespace

bool MergeStoragePropsManager::IsInteractionBlocked() const {
    return !receiver || GameManager::UI->GlobalMaskPanelIsShown() ||
           RewardManager::Instance().BlocksBoard();
}

void MergeStoragePropsManager::EachFrame() {
    // Runs in every blocked frame, so a prop in the hand goes back as soon as a mask or a reward
    // comes up. With BanDrag no press is followed at all, and OnTap has to select by itself.
    if (IsInteractionBlocked() || BanDrag) return CancelCurrentInput();
    Follow([this] { OnInputDown(); }, [this] { OnInput(); }, [this] { OnInputUp(); });
}

void MergeStoragePropsManager::OnInputDown() {
    CancelCurrentInput();  // in case a release was lost
    // Cleared only here, so that it outlives the release and OnTap can still tell a drag from a
    // tap.
    wasDragged = false;
    startInputPos = Input::PointerPosition();
    if (UIGroup::ShownForm(UIFormType::PopupUI) || UIGroup::ShownForm(UIFormType::CenterAboveUI) ||
        IsOutsideGuide(startInputPos))
        return;
    const auto* square = UnderFinger<MergeStorageSquare>();
    if (!square || !square->FilledProp) return;
    curGrabProp = square->FilledProp;
    SetSelectedProp(curGrabProp.Get());
}

void MergeStoragePropsManager::OnInput() {
    if (!curGrabProp) return;
    // Once a drag has begun it stays one, even if the finger comes back to where it started.
    // Exactly 50 pixels are not enough yet.
    if (!isDragging && (Input::PointerPosition() - startInputPos).Length() > DragMoveLimit) {
        isDragging = wasDragged = true;
        curGrabProp->OnDragStart();
        selectedBox->Hide();
    }
    receiver->SetHover(UnderFinger<StorageMenuBoardButtonDropReceiver>() != nullptr);
}

void MergeStoragePropsManager::OnInputUp() {
    OnInput();  // a quick finger moves and lets go within one frame
    // EndInput forgets the held prop, so it is kept here first. Drop comes last and finds no input
    // in progress.
    const Ref<MergeStorageProp> dragged = isDragging ? curGrabProp : nullptr;
    EndInput();
    if (dragged) Drop(*dragged);
}

void MergeStoragePropsManager::Drop(MergeStorageProp& prop) {
    if (IsOutsideGuide(Input::PointerPosition())) return prop.OnDragEnd(nullptr);
    if (UnderFinger<StorageMenuBoardButtonDropReceiver>()) {
        // OnPutOn may end the prop. Only one that is still there afterwards goes back to its
        // square.
        const Ref<MergeStorageProp> offered = &prop;
        receiver->OnPutOn(prop);
        if (offered) prop.OnDragEnd(nullptr);
        return;
    }
    auto* target = UnderFinger<MergeStorageSquare>();
    if (!target || target == prop.GetSquare() || target->IsLocked) return prop.OnDragEnd(nullptr);
    // On a taken square, the prop that lies there answers where the dragged one goes. The page is
    // saved after both have their places.
    prop.OnDragEnd(target->FilledProp ? target->FilledProp->OnPutOn(prop) : target);
    savePage();
}

void MergeStoragePropsManager::CancelCurrentInput() {
    // A prop that was pressed but not dragged has not moved, and needs no reset.
    if (isDragging && curGrabProp) curGrabProp->SetMovementState(PropMovementState::Static);
    EndInput();
}

void MergeStoragePropsManager::EndInput() {
    curGrabProp = nullptr;
    isDragging = false;
    if (receiver) receiver->SetHover(false);
}

void MergeStoragePropsManager::OnTap(MergeStorageProp& prop) {
    // With BanDrag no press clears wasDragged, so an old drag must not block the taps.
    if (IsInteractionBlocked() || !prop.IsAtRest() || (wasDragged && !BanDrag)) return;
    if (BanDrag) SetSelectedProp(&prop);  // elsewhere the press has done so
    prop.OnSelected();
    FrameIfSelected(prop);
    // Both selections must name the prop, otherwise the tap that selects it would use it as well.
    if (lastSelectedProp == &prop && selectedProp == &prop) Use(prop);
}
