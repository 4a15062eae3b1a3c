// The squares on which the storage shows one page, and the ice on those that are not open yet.
#pragma once

#include <vector>

#include "engine/assets/Assets.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "engine/scene/Pointer.h"

class Image;
class MergeStorageProp;
class Skeleton;

class MergeStorageSquare : public Component, public PointerListener {
public:
    Ref<Image> squareImage;
    HAS_FIELDS

    Ref<MergeStorageProp> FilledProp;
    bool IsLocked = false;  // ice lies on it
    bool IsFree() const { return !FilledProp && !IsLocked; }

    void PointerClick(PointerEvent& event) override;
};

// Lays out the squares of a page from one sample.
class MergeStorageChessBoardGenerator : public Component {
public:
    Ref<MergeStorageSquare> square;  // the sample; as large as the step from one to the next
    HAS_FIELDS

    // Row by row, around its own middle.
    std::vector<Ref<MergeStorageSquare>> GenerateChestBoard();
};

class MergeStorageChessBoard : public Component {
public:
    Ref<MergeStorageChessBoardGenerator> generator;
    Ref<SceneObject> normalBackground, specialBackground;
    Colour oddSquareNormal, evenSquareNormal, oddSquareSpecial, evenSquareSpecial;
    Ref<Transform> positionForGuide;
    HAS_FIELDS

    // Row by row; laid out when they are first asked for.
    const std::vector<Ref<MergeStorageSquare>>& GetSquares();
    void SetSkin(bool isSpecial);

private:
    std::vector<Ref<MergeStorageSquare>> squares;
};

class MergeStorageLockedPropBreakEffect : public Component {
public:
    Ref<Skeleton> skeleton;
    HAS_FIELDS
};

// The ice on one square.
class MergeStorageLockedProp : public Component {
public:
    Ref<SceneObject> staticIceImage, specialIceImage;
    HAS_FIELDS

    // Locks the square. The slot is numbered through all pages.
    void Init(int realIndex, MergeStorageSquare& square);
    int GetRealIndex() const { return realIndex; }
    // It breaks; then the square is open and the ice gone.
    void Break();
    void WhenDestroyed() override { breakEffect.Release(); }

private:
    void Open();

    int realIndex = 0;
    Ref<MergeStorageSquare> square;
    AssetRequest breakEffect;
};
