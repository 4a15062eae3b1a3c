// A prop in the storage: its picture, its marks, and what was saved of it, which it keeps as it is.
// It gives nothing and merges with nothing. Its marks tell how things stood when the page was opened;
// only a dish that gets ready meanwhile is shown at once.
#pragma once

#include <memory>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "merge/board/SavedData.h"
#include "merge/inventory/storage/board/StoredInstrument.h"
#include "merge/props/PropMovementState.h"
#include "merge/props/views/effects/BorrowedEffect.h"
#include "ui/widgets/ImageSlot.h"

class GeneratorStorageMaterialEffect;
class MergeCookingMark;
class MergeStorageSquare;
class Skeleton;
class StorageMenuBoardButtonDropReceiver;

class MergeStorageProp : public Component {
public:
    Ref<Image> image;
    Ref<Skeleton> skeletonAnim;  // in its place, for instruments
    HAS_FIELDS

    struct Contents {
        PropSavedData saved;    // empty: nothing
        int specialIndex = -1;  // its slot on the special pages
        bool isShadow = false;  // only shows which prop belongs into such a slot
    };
    void Initialize(MergeStorageSquare& square, const MergePropData& row, Contents contents);
    void EachFrame() override;
    void WhenDestroyed() override;

    int GetPropId() const;
    const MergePropData& GetPropData() const { return *propData; }
    const PropSavedData& GetSaveData() const { return contents.saved; }
    PropSavedData& GetSaveData() { return contents.saved; }
    StoredInstrument GetInstrument() const;
    int GetSpecialPagePropIndex() const { return contents.specialIndex; }
    bool IsShadowProp() const { return contents.isShadow; }
    bool IsSpecialPageProp() const { return contents.isShadow || contents.specialIndex >= 0; }
    bool IsGeneratorStorageMaterial() const { return materialEffect != nullptr; }

    // ---- Its square

    MergeStorageSquare* GetSquare() const;  // none once it is sold or taken out
    void SetNewSqaure(MergeStorageSquare& to, PropMovementState state);
    void ClearFilledSquare();
    bool IsAtRest() const { return movementState == PropMovementState::Static; }
    void SetMovementState(PropMovementState to);

    // ---- Drag and drop

    void OnDragStart();
    // Glides to a new square; without one, back to its own.
    void OnDragEnd(MergeStorageSquare* target);
    // Changes places with the dropped prop and returns the square that it leaves; none while it is
    // on the move itself.
    MergeStorageSquare* OnPutOn(const MergeStorageProp& dropped);

    // ---- What it is shown as

    void OnSelected();
    void OnSold(int price);
    void OnCancelSold();
    // Flies into the button, and is gone.
    void TakeOut(StorageMenuBoardButtonDropReceiver& receiver);
    // One turn around its parent's middle, in which it ends.
    void SpiralIn();
    // From where it is onto its square.
    void BounceIn();
    void ShowPropGroundFromStorageEffect();  // as it lands
    // Runs once, when the next bounce lands.
    void RegisterOnBounceEndCallback(Action<> action) { onBounceEndCallback = std::move(action); }

private:
    void TakeFigure(const AssetRequest& answer);
    void PlayCookingClip() const;
    void ShowMarks();
    void AddMark(const char* address, Action<SceneObject&> made = {});
    void ShowCooking(MergeCookingMark& mark) const;
    void Pulse(float first, float last, float lastSeconds);

    const MergePropData* propData = nullptr;
    Contents contents;
    Ref<MergeStorageSquare> square;
    PropMovementState movementState = PropMovementState::Static;
    ImageSlot picture;
    Ref<MergeCookingMark> cookingMark;  // of an instrument
    std::vector<AssetRequest> assets;   // marks and figure
    std::shared_ptr<GeneratorStorageMaterialEffect> materialEffect;
    Action<> onBounceEndCallback;
    BorrowedEffect landingEffect;
};
