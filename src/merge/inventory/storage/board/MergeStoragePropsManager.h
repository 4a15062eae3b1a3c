// What lies on the page of the storage that is shown, and what the player does with it: select,
// move, take out, sell, open the next slot. Props never merge here; one that is dropped on another
// changes places with it.
//
// The page is a copy of the model's slots. Every change is written back at once, so that a page can
// be left, and the game ended, at any moment.
//
// Sources by chapter: MergeStoragePropsManager.cpp (the page, props that leave), ...Touch.cpp,
// ...Covers.cpp (slots that are not open yet).
#pragma once

#include <vector>

#include "merge/inventory/storage/board/MergeStorageProp.h"

class DelayButton;
class MergeStorageLockedProp;
class SelectedBox;
class Text;

class MergeStoragePropsManager : public Component {
public:
    static Ref<MergeStoragePropsManager> Instance;

    Ref<SelectedBox> selectedBox;
    Ref<MergeStorageProp> storagePropTemplate;
    Ref<MergeStorageLockedProp> lockedPropTemplate;
    Ref<SceneObject> propRoot, lockedPropRoot;
    // Lie on the ice of the next slots, and tell what opens them.
    Ref<SceneObject> diamondUnlockCoverRoot, LevelUnlockCoverRoot, silverPlateUnlockCoverRoot;
    Ref<Text> diamondUnlockPriceText, levelUnlockLevelText, silverPlateProgressText;
    Ref<DelayButton> diamondUnlockButton, silverPlateUnlockButton;
    HAS_FIELDS

    bool BanDrag = false;  // only taps work

    // `savePage` writes what lies on the squares into the model.
    void OnInit(StorageMenuBoardButtonDropReceiver& wayOut, Action<> savePage);
    void OnReset();
    void WhenCreated() override { Instance = this; }
    void EachFrame() override;

    // ---- The page

    // Opens a square and puts the prop there. None for empty contents, or a prop that the tables do
    // not know.
    MergeStorageProp* GenerateProp(MergeStorageSquare& square, MergeStorageProp::Contents contents);
    void GenerateShadow(MergeStorageSquare& square, int propId);
    void GenerateLockedProp(MergeStorageSquare& square, int realIndex);
    void ClearBoard();
    MergeStorageProp* FindFirstPropByPropID(int propId) const;
    // For a change of the model's slots that does not come from the page: makes it in the page's
    // copies, too, also in one that was sold and may be taken back.
    void ChangeSavedData(const Action<PropSavedData&>& change);
    // Sorting: all props whirl into a point and are gone, and then jump out of it in their new
    // order.
    void GatherAllPropsAndRelease(Transform& target, Action<> done);
    void GeneratePropForSort(MergeStorageSquare& square, const PropSavedData& saved,
                             Transform& from);

    // ---- Touches and selection

    bool IsInteractionBlocked() const;
    // A prop that is held is back on its square at once.
    void CancelCurrentInput();
    // The first tap selects a prop, the next one takes it out.
    void OnTap(MergeStorageProp& prop);
    MergeStorageProp* GetSelectedProp() const { return selectedProp.Get(); }
    void SetSelectedProp(MergeStorageProp* prop);
    void FrameIfSelected(const MergeStorageProp& prop);

    // ---- Props that leave

    // Onto the main board. False when that is full.
    bool TryTakeOutProp(MergeStorageProp& prop, bool fromReceiver);
    void CollectIntoGeneratorStorage(MergeStorageProp& prop);
    // Never what belongs on a special page.
    static bool CanSell(const MergeStorageProp& prop);
    // Returns the price. The prop leaves its square and waits, unseen, for CancelSellProp or
    // ReleaseProp.
    int SellProp(MergeStorageProp& prop);
    // False when the price cannot be paid back or the square is taken: then it stays sold.
    bool CancelSellProp(MergeStorageProp& prop, MergeStorageSquare& lastSquare);
    void ReleaseProp(MergeStorageProp& prop);

    // ---- Slots that are not open yet

    void RefreshUnlockCover();
    // The ice on the slots that were opened last.
    void BreakLastSeveralLockedProp(int count);

private:
    void OnInputDown();
    void OnInput();
    void OnInputUp();
    void Drop(MergeStorageProp& prop);
    void EndInput();
    void Use(MergeStorageProp& prop);
    void ResetProp(MergeStorageProp& prop);
    void EmptySlotOf(MergeStorageProp& prop);
    void ReleaseAllProps();
    MergeStorageLockedProp* FindLockedProp(int realIndex) const;
    bool PlaceCover(SceneObject& cover, bool isDue, int realIndex);
    void OnDiamondUnlockSlotButtonClicked();
    void OnSilverPlateUnlockSlotButtonClicked();

    Ref<StorageMenuBoardButtonDropReceiver> receiver;  // none while the screen is closed
    Action<> savePage;
    std::vector<Ref<MergeStorageProp>> propList;
    std::vector<Ref<MergeStorageLockedProp>> lockedPropList;
    Living page;  // ends when the board is cleared
    Ref<MergeStorageProp> selectedProp, lastSelectedProp, curGrabProp;
    Vector2 startInputPos;
    bool isDragging = false;
    bool wasDragged = false;  // since the last press: its release is no tap
};
