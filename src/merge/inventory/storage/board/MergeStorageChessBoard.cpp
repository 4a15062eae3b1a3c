/*
 * Lays out the 49 squares of a storage page, colours them for normal or special pages, and locks
 * squares under ice until it has broken. The squares are copied once from a sample and then
 * reused; a tap on a filled one goes to the props manager. Ice sets IsLocked on its square in Init
 * and clears it in Open, which Break reaches after its effect.
 */
#include "merge/inventory/storage/board/MergeStorageChessBoard.h"

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "framework/sound/SoundExtension.h"
#include "merge/inventory/storage/StoragePages.h"
#include "merge/inventory/storage/board/MergeStoragePropsManager.h"

FIELDS_OF(MergeStorageSquare, squareImage)
FIELDS_OF(MergeStorageChessBoardGenerator, square)
FIELDS_OF(MergeStorageChessBoard, generator, normalBackground, specialBackground, oddSquareNormal,
          evenSquareNormal, oddSquareSpecial, evenSquareSpecial, positionForGuide)
FIELDS_OF(MergeStorageLockedPropBreakEffect, skeleton)
FIELDS_OF(MergeStorageLockedProp, staticIceImage, specialIceImage)

void MergeStorageSquare::PointerClick(PointerEvent&) {
    if (FilledProp) MergeStoragePropsManager::Instance->OnTap(*FilledProp);
}

std::vector<Ref<MergeStorageSquare>> MergeStorageChessBoardGenerator::GenerateChestBoard() {
    constexpr int Columns = StoragePages::Columns, Middle = Columns / 2;
    const float step = square->GetTransform().GetWidth();
    std::vector<Ref<MergeStorageSquare>> squares;
    for (int i = 0; i < StoragePages::SlotsPerPage; ++i) {
        SceneObject& made = square->GetObject().Copy(&GetObject());
        made.SetName(Format("Square_{0}", i));
        // The height falls from row to row: square 0 is at cell (-3, 3), square 24 at (0, 0) and
        // square 48 at (3, -3), each times the step.
        const Vector2 cell(static_cast<float>(i % Columns - Middle),
                           static_cast<float>(Middle - i / Columns));
        made.GetTransform().SetLocalPosition(cell * step);
        made.SetActive(true);
        squares.emplace_back(made.Find<MergeStorageSquare>());
    }
    return squares;
}

const std::vector<Ref<MergeStorageSquare>>& MergeStorageChessBoard::GetSquares() {
    if (squares.empty()) squares = generator->GenerateChestBoard();
    return squares;
}

void MergeStorageChessBoard::SetSkin(bool isSpecial) {
    normalBackground->SetActive(!isSpecial);
    specialBackground->SetActive(isSpecial);
    const Colour odd = isSpecial ? oddSquareSpecial : oddSquareNormal;
    const Colour even = isSpecial ? evenSquareSpecial : evenSquareNormal;
    // A row has seven squares, an odd number, so alternating by index also alternates from row to
    // row and gives a chequered board.
    for (int i = 0; auto& square : GetSquares())
        square->squareImage->SetColour(i++ % 2 ? odd : even);
}

// ---- Ice

void MergeStorageLockedProp::Init(int slot, MergeStorageSquare& covered) {
    realIndex = slot;
    square = &covered;
    covered.IsLocked = true;
    staticIceImage->SetActive(slot < StoragePages::FirstSpecialSlot);
    specialIceImage->SetActive(slot >= StoragePages::FirstSpecialSlot);
}

void MergeStorageLockedProp::Break() {
    // A second call while the request is held is ignored, so sound and effect are not started
    // twice.
    if (breakEffect.IsValid()) return;
    SoundExtension::PlayAudio("SFX_StorageSlotBreak");
    breakEffect = Assets::Instantiate(
        "StorageLockedPropBreakEffect", &GetObject(), On(this, [this](const AssetRequest& made) {
            // Without the effect there is no clip whose end could open the square, so it opens at
            // once.
            if (!made.GetObject()) return Open();
            staticIceImage->SetActive(false);
            Skeleton& ice = *made.GetObject()->Find<MergeStorageLockedPropBreakEffect>()->skeleton;
            ice.PlayClip("animation").OnComplete(On(this, &MergeStorageLockedProp::Open));
        }));
}

void MergeStorageLockedProp::Open() {
    square->IsLocked = false;
    GetObject().Destroy();
}
