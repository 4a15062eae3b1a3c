/*
 * Keeps the props and the ice of the shown storage page, and carries out what is done with them:
 * selecting, sorting, taking out, collecting and selling. OnInit has to come first, as it supplies
 * the button that props fly into and the callback that saves the page. A prop that leaves a normal
 * page gives up its square before the page is saved, so that it is no longer counted there.
 * Entries of propList may be gone or without a square, and the loops test for what they need.
 */
#include "merge/inventory/storage/board/MergeStoragePropsManager.h"

#include "engine/draw/Text.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/ChessBoard.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/PropKeys.h"
#include "merge/board/TellNow.h"
#include "merge/board/model/MergeModel.h"
#include "merge/inventory/storage/DropReceivers.h"
#include "merge/inventory/storage/board/MergeStorageChessBoard.h"
#include "merge/props/input/BoardFinger.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "services/remote/FirebaseExtension.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF(MergeStoragePropsManager, selectedBox, storagePropTemplate, lockedPropTemplate, propRoot,
          lockedPropRoot, diamondUnlockCoverRoot, LevelUnlockCoverRoot, silverPlateUnlockCoverRoot,
          diamondUnlockPriceText, levelUnlockLevelText, silverPlateProgressText,
          diamondUnlockButton, silverPlateUnlockButton)

Ref<MergeStoragePropsManager> MergeStoragePropsManager::Instance;

namespace {
template <class T>
T& PutCopy(const T& sample, SceneObject& root, const MergeStorageSquare& square) {
    SceneObject& made = sample.GetObject().Copy(&root);
    made.GetTransform().SetPosition(square.GetTransform().GetPosition());
    made.SetActive(true);
    return *made.Find<T>();
}

template <class T>
void DestroyAll(std::vector<Ref<T>>& parts) {
    // The list is emptied before its objects are destroyed, so nothing that runs meanwhile finds
    // them in it.
    for (auto& part : std::exchange(parts, {}))
        if (part) part->GetObject().Destroy();
}

void Tell(PropChangeType change, int propId) {
    TellNow(PropChangeEventArgs{change, propId, nullptr});
}

void HintAt(const MergeStorageProp& prop, const char* term) {
    UIExtension::ShowWeakHint(term, prop.GetTransform().GetPosition() + Vector2(0, 0.1f));
}

// It waits until the board can be seen again, and then jumps out of the storage button.
void PutOnMainBoard(int propId, const PropSavedData& saved, Square& square) {
    MergeComponent::NewProp prop;
    prop.propId = propId;
    prop.square = &square;
    prop.savedData = &saved;
    prop.movementState = PropMovementState::WaitingForNewBouncing_CheckForStorageMenu;
    if (PropsManager::Instance && PropsManager::Instance->storageButton)
        prop.position = PropsManager::Instance->storageButton->GetTransform().GetPosition();
    Safely("a prop from the storage", [&] { GameManager::Merge->GenerateProp(prop); });
    GameManager::Merge->SavePropDistributedMap(true);
}
}  // namespace

void MergeStoragePropsManager::OnInit(StorageMenuBoardButtonDropReceiver& wayOut, Action<> save) {
    receiver = &wayOut;
    savePage = std::move(save);
    diamondUnlockButton->OnInit(
        On(this, &MergeStoragePropsManager::OnDiamondUnlockSlotButtonClicked));
    silverPlateUnlockButton->OnInit(
        On(this, &MergeStoragePropsManager::OnSilverPlateUnlockSlotButtonClicked));
}

void MergeStoragePropsManager::OnReset() {
    ClearBoard();
    receiver = nullptr;
    diamondUnlockButton->OnReset();
    silverPlateUnlockButton->OnReset();
}

// ---- The page

MergeStorageProp* MergeStoragePropsManager::GenerateProp(MergeStorageSquare& square,
                                                         MergeStorageProp::Contents contents) {
    // Opened even when nothing is put on it, so that an empty slot counts as free.
    square.IsLocked = false;
    if (contents.saved.Count() == 0) return nullptr;
    int propId = 0;
    contents.saved.Read(PropKeys::PropId, propId);
    const MergePropData* row = TableOf<DTMergePropData>()->GetDataRow(propId);
    if (!row) return nullptr;
    MergeStorageProp& prop = PutCopy(*storagePropTemplate, *propRoot, square);
    propList.emplace_back(&prop);
    prop.Initialize(square, *row, std::move(contents));
    return &prop;
}

void MergeStoragePropsManager::GenerateShadow(MergeStorageSquare& square, int propId) {
    PropSavedData saved;
    saved.SetData(PropKeys::PropId, propId);
    GenerateProp(square, {.saved = saved, .isShadow = true});
}

void MergeStoragePropsManager::GenerateLockedProp(MergeStorageSquare& square, int realIndex) {
    MergeStorageLockedProp& ice = PutCopy(*lockedPropTemplate, *lockedPropRoot, square);
    lockedPropList.emplace_back(&ice);
    ice.Init(realIndex, square);
}

void MergeStoragePropsManager::ClearBoard() {
    // Retired first, because the delayed release in GatherAllPropsAndRelease is bound to this page
    // and must not strike the props of a later one.
    page.Retire();
    ReleaseAllProps();
    DestroyAll(lockedPropList);
    RefreshUnlockCover();
}

void MergeStoragePropsManager::ReleaseAllProps() {
    CancelCurrentInput();
    SetSelectedProp(nullptr);
    DestroyAll(propList);
}

MergeStorageProp* MergeStoragePropsManager::FindFirstPropByPropID(int propId) const {
    // A sold prop can remain in the list without a square, and so can one on its way out; neither
    // counts as stored.
    for (auto& prop : propList)
        if (prop && prop->GetSquare() && prop->GetPropId() == propId) return prop.Get();
    return nullptr;
}

void MergeStoragePropsManager::ChangeSavedData(const Action<PropSavedData&>& change) {
    for (auto& prop : propList)
        if (prop) change(prop->GetSaveData());
}

void MergeStoragePropsManager::GatherAllPropsAndRelease(Transform& target, Action<> done) {
    for (auto& prop : propList) {
        if (!prop || !prop->GetSquare()) continue;
        // Under the target its local position is measured from there, which makes SpiralIn turn
        // around the target; keeping the world place avoids a jump.
        prop->GetObject().SetParent(&target.GetObject(), Keep::WorldPlace);
        prop->SpiralIn();
    }
    // SpiralIn takes at most 0.5 seconds of delay and 1 second of motion, so at 1.6 all have
    // reached the middle.
    GameManager::Task->AddDelayTriggerTask(1.6f, On(page, [this, done] {
                                               ReleaseAllProps();
                                               done();
                                           }));
}

void MergeStoragePropsManager::GeneratePropForSort(MergeStorageSquare& square,
                                                   const PropSavedData& saved, Transform& from) {
    MergeStorageProp* prop = saved.Count() > 0 ? GenerateProp(square, {saved}) : nullptr;
    if (!prop) return;
    // GenerateProp has already put it on its square; it is moved back to the start, and BounceIn
    // brings it to the square again. It returns to propRoot as it lands.
    prop->GetObject().SetParent(&from.GetObject());
    prop->GetTransform().SetPosition(from.GetPosition());
    prop->RegisterOnBounceEndCallback(
        On(prop, [this, prop] { prop->GetObject().SetParent(propRoot.Get(), Keep::WorldPlace); }));
    prop->BounceIn();
}

// ---- Selection

void MergeStoragePropsManager::SetSelectedProp(MergeStorageProp* prop) {
    lastSelectedProp = std::exchange(selectedProp, prop);
    // The box is only hidden here. FrameIfSelected shows it, once the prop is on its square.
    if (!prop) selectedBox->Hide();
    GameManager::Event->Fire(SelectedPropChangeEventArgs{});
}

void MergeStoragePropsManager::FrameIfSelected(const MergeStorageProp& prop) {
    if (selectedProp.Get() != &prop || !prop.GetSquare()) return;
    selectedBox->GetTransform().SetPosition(prop.GetSquare()->GetTransform().GetPosition());
    selectedBox->Show();
}

// ---- Props that leave

void MergeStoragePropsManager::Use(MergeStorageProp& prop) {
    // The order matters: a shadow gives its hint even while a guide runs, and material goes into
    // the generator storage instead of onto the board.
    if (prop.IsShadowProp()) return HintAt(prop, "WeakHint.MergeStorageSpecialPage.Shadow");
    if (BoardFinger::IsGuideRunning()) return;
    if (prop.IsGeneratorStorageMaterial()) return CollectIntoGeneratorStorage(prop);
    TryTakeOutProp(prop, false);
}

bool MergeStoragePropsManager::TryTakeOutProp(MergeStorageProp& prop, bool fromReceiver) {
    if (IsInteractionBlocked() || !prop.GetSquare() || prop.IsShadowProp()) return false;
    // A free square is found before anything changes, so with a full board the prop stays where it
    // is.
    Square* target = GameManager::Merge->GetRandomEmptySquare();
    if (!target) {
        HintAt(prop, "Merge.BoardFull");
        return false;
    }
    // Copied because ReleaseProp destroys the prop, while PutOnMainBoard still needs both.
    const int propId = prop.GetPropId();
    const PropSavedData saved = prop.GetSaveData();
    EmptySlotOf(prop);
    if (fromReceiver) {
        ReleaseProp(prop);
        Tell(PropChangeType::Release, propId);
    } else {
        prop.TakeOut(*receiver);
    }
    PutOnMainBoard(propId, saved, *target);
    return true;
}

void MergeStoragePropsManager::CollectIntoGeneratorStorage(MergeStorageProp& prop) {
    const int propId = prop.GetPropId();
    // The square is tested first, so that a prop already gone adds nothing. If the storage refuses
    // the material, the prop stays.
    if (!prop.GetSquare() ||
        !MergeModel::Instance().TryAddGeneratorStorageMaterial(propId, 1, true))
        return;
    const Vector2 place = prop.GetTransform().GetPosition();
    EmptySlotOf(prop);
    ReleaseProp(prop);
    Tell(PropChangeType::Release, propId);
    RewardManager::Instance().FlyPropToGeneratorStorage(propId, place, 0);
}

void MergeStoragePropsManager::EmptySlotOf(MergeStorageProp& prop) {
    // Noted before ResetProp, which makes the prop forget its square; the shadow has to go onto
    // the same one.
    MergeStorageSquare& square = *prop.GetSquare();
    ResetProp(prop);
    // Saving comes after ResetProp, or the page would still hold the prop. Special slots go
    // through the model instead and keep a shadow.
    if (!prop.IsSpecialPageProp()) return savePage();
    MergeModel::Instance().RemovePropFromStorageSpecialPage(prop.GetSpecialPagePropIndex());
    GenerateShadow(square, prop.GetPropId());
}

void MergeStoragePropsManager::ResetProp(MergeStorageProp& prop) {
    if (selectedProp == &prop) SetSelectedProp(nullptr);
    if (curGrabProp == &prop) curGrabProp = nullptr;
    prop.ClearFilledSquare();
}

void MergeStoragePropsManager::ReleaseProp(MergeStorageProp& prop) {
    // After EmptySlotOf this is a repetition without effect: the prop has no square left, so a
    // shadow now lying there is not touched.
    ResetProp(prop);
    prop.GetObject().Destroy();
}

// ---- Selling

bool MergeStoragePropsManager::CanSell(const MergeStorageProp& prop) {
    // What may be sold is decided by the main board's manager; without one nothing can be sold
    // here.
    return !prop.IsSpecialPageProp() && PropsManager::Instance &&
           PropsManager::Instance->CanSell(prop.GetPropId());
}

int MergeStoragePropsManager::SellProp(MergeStorageProp& prop) {
    const int price = prop.GetPropData().SalePrice;
    if (price > 0) GameManager::PlayerData->AddCoin(price, true);
    FirebaseExtension::RecordCoinGet("SellProp", price);
    // The object survives the sale, shrunk to nothing and without a square, so that CancelSellProp
    // can put it back.
    prop.OnSold(price);
    prop.ClearFilledSquare();
    // Without news of it: the player can still take the prop back.
    if (selectedProp == &prop) {
        selectedProp = nullptr;
        selectedBox->Hide();
    }
    savePage();
    Tell(PropChangeType::Sell, prop.GetPropId());
    return price;
}

bool MergeStoragePropsManager::CancelSellProp(MergeStorageProp& prop,
                                              MergeStorageSquare& lastSquare) {
    const int price = prop.GetPropData().SalePrice;
    // The square is tested before the coins are taken, so a filled one costs nothing. At a price
    // of 5 the player must be able to pay 5; at 0 no coins are asked for.
    if (!lastSquare.IsFree() || (price > 0 && !GameManager::PlayerData->UseCoin(price)))
        return false;
    FirebaseExtension::RecordCoinSpend("ResumePropSell", price);
    prop.SetNewSqaure(lastSquare, PropMovementState::Static);
    // Another selection made since the sale is kept; then FrameIfSelected does nothing.
    if (!selectedProp) SetSelectedProp(&prop);
    FrameIfSelected(prop);
    prop.OnCancelSold();
    savePage();
    Tell(PropChangeType::CancelSell, prop.GetPropId());
    return true;
}
