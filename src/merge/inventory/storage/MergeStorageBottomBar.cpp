/*
 * Shows what is selected on the storage's board in one of four areas, of which at most one is on,
 * and runs a sale that can still be undone. A selection event first ends the sale under way, then
 * redraws from the board's selected prop. Selling keeps the prop and its square in the sale field;
 * from there the cancel button puts it back, or CompleteSale lets it go, which also happens on
 * release.
 */
#include "merge/inventory/storage/MergeStorageBottomBar.h"

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "framework/sound/SoundExtension.h"
#include "framework/util/Children.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/PropKeys.h"
#include "merge/board/TellNow.h"
#include "merge/inventory/storage/board/MergeStorageChessBoard.h"
#include "merge/inventory/storage/board/MergeStoragePropsManager.h"
#include "merge/ui/PropIcon.h"
#include "merge/ui/bottombar/MergeBottomBarMaterialProp.h"
#include "merge/ui/bottombar/PropDescription.h"
#include "merge/ui/bottombar/RoutePage.h"
#include "services/language/LocalizedText.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/props/DTMergePropData.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(MergeStorageBottomBar, UIForm, clickTipText, propRoot, propImage, propNameText,
                infoButton, propDescribeArea, leftTimesAreaRoot, propDescribeText, sellButton,
                deleteButton, salePriceText, leftTimesText, cancelSaleArea, soldRootInCancel,
                deleteRootInCancel, soldPriceText, cancelButton, instrumentArea,
                instrumentProcessingInfo, instrumentFinishedInfo, instrumentArea_ReadyToCook,
                materialRow, cannotCookParent, productRoot, productImage)

namespace {
// Of the description, without and with a key at its right.
constexpr float WideText = 660, NarrowText = 536;

MergeStoragePropsManager& Board() {
    return *MergeStoragePropsManager::Instance;
}
}  // namespace

void MergeStorageBottomBar::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    // The old sale is closed before the redraw, since the redraw replaces the cancel area and with
    // it the way back.
    GameManager::Event->Subscribe<SelectedPropChangeEventArgs>(On(Showing(), [this] {
        CompleteSale();
        RefreshDescribeArea();
    }));
    infoButton->OnInit(On(this, [this] { RoutePage::Open(propImage->GetPropId()); }));
    sellButton->OnInit(On(this, &MergeStorageBottomBar::OnSellButtonClick));
    deleteButton->OnInit(On(this, &MergeStorageBottomBar::OnSellButtonClick));
    cancelButton->OnInit(On(this, &MergeStorageBottomBar::OnCancelButtonClick));
    RefreshDescribeArea();
    UIForm::OnInit(group, ready, userData);
}

void MergeStorageBottomBar::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    UIForm::OnUpdate(elapseSeconds, realElapseSeconds);
    // The info that stands for cooking doubles as the flag for polling. Once ShowInstrument has
    // drawn the finished state it is off, and the redraw does not repeat.
    if (!instrumentProcessingInfo->IsActive()) return;
    const MergeStorageProp* prop = Board().GetSelectedProp();
    if (prop && prop->GetInstrument().state == StoredInstrument::State::Finished)
        RefreshDescribeArea();
}

void MergeStorageBottomBar::OnRelease() {
    // A sale still open is settled before the form goes, or the Release event for its prop would
    // not be sent.
    CompleteSale();
    for (auto& button : {infoButton, sellButton, deleteButton, cancelButton}) button->OnReset();
    UIForm::OnRelease();
}

// ---- What it shows

void MergeStorageBottomBar::RefreshDescribeArea() {
    const MergeStorageProp* prop = Board().GetSelectedProp();
    if (!prop) return ShowArea(nullptr);
    propImage->Show(prop->GetPropId());
    GameManager::Merge->SetPropNameToTextLocalize(*propNameText, prop->GetPropData());
    const StoredInstrument instrument = prop->GetInstrument();
    if (instrument.materials.empty()) {
        Describe(*prop);
    } else {
        ShowInstrument(instrument);
    }
}

// With null no area matches, so all four go off and the tip takes the place of the picture and
// name. The product is hidden each time; ShowInstrument must therefore call this before it turns
// productRoot on.
void MergeStorageBottomBar::ShowArea(const SceneObject* area) {
    clickTipText->GetObject().SetActive(!area);
    propRoot->SetActive(area != nullptr);
    for (auto& each :
         {propDescribeArea, cancelSaleArea, instrumentArea, instrumentArea_ReadyToCook})
        each->SetActive(each.Get() == area);
    productRoot->SetActive(false);
}

void MergeStorageBottomBar::Describe(const MergeStorageProp& prop) {
    const MergePropData& row = prop.GetPropData();
    ShowArea(propDescribeArea.Get());
    // The table writes the word null for a missing description; it must not be looked up as a
    // term.
    std::string term = row.PropDescription == "null" ? "" : row.PropDescription;
    if (prop.IsGeneratorStorageMaterial()) term = "UI.GeneratorStorage.Guide.3";
    ShowPropDescription(*propDescribeText, row.ID, term);

    const bool canSell = MergeStoragePropsManager::CanSell(prop);
    // A price above 0 offers selling, exactly 0 offers deleting; what cannot be sold shows
    // neither.
    sellButton->GetObject().SetActive(canSell && row.SalePrice > 0);
    deleteButton->GetObject().SetActive(canSell && row.SalePrice == 0);
    salePriceText->SetText(std::to_string(row.SalePrice));

    const bool isScissors = row.propType == PropType::Scissors_16;
    int extraUses = 0;
    prop.GetSaveData().Read(PropKeys::ExtraUses, extraUses);
    leftTimesAreaRoot->SetActive(isScissors);
    // With ExtraUses at 2 the text reads 3, one more than is stored. The sum is made in 64 bits,
    // so the largest int does not overflow.
    leftTimesText->SetText(std::to_string(std::int64_t{extraUses} + 1));
    propDescribeText->GetTransform().SetWidth(canSell || isScissors ? NarrowText : WideText);
}

void MergeStorageBottomBar::ShowInstrument(const StoredInstrument& instrument) {
    using State = StoredInstrument::State;
    ShowArea(
        (instrument.state == State::Occupied ? instrumentArea_ReadyToCook : instrumentArea).Get());
    instrumentProcessingInfo->SetActive(instrument.state == State::Cooking);
    instrumentFinishedInfo->SetActive(instrument.state == State::Finished);
    cannotCookParent->SetActive(!instrument.recipe);
    productRoot->SetActive(instrument.recipe != nullptr);
    if (instrument.recipe) productImage->Show(instrument.recipe->goodsID);
    const int count = static_cast<int>(instrument.materials.size());
    auto material = instrument.materials.begin();
    for (auto* slot :
         GameUtility::FillWithFirstChild<MergeBottomBarMaterialProp>(*materialRow, count))
        slot->ApplyInfoToNormalMaterialBack(*material++);
}

// ---- Selling

void MergeStorageBottomBar::OnSellButtonClick() {
    MergeStorageProp* prop = Board().GetSelectedProp();
    // The sale goes on only if the selected prop is still the kind on view, lies still and may be
    // sold; a tap that comes too late does nothing.
    if (!prop || prop->GetPropId() != propImage->GetPropId() || !prop->IsAtRest() ||
        !MergeStoragePropsManager::CanSell(*prop))
        return;
    sale = {prop->GetPropId(), prop, prop->GetSquare()};
    const int price = Board().SellProp(*prop);
    SoundExtension::PlayAudio("merge_coin");
    ShowArea(cancelSaleArea.Get());
    soldRootInCancel->SetActive(price > 0);
    deleteRootInCancel->SetActive(price == 0);
    soldPriceText->SetText(std::to_string(price));
}

void MergeStorageBottomBar::OnCancelButtonClick() {
    if (!sale.prop) return;
    // On failure the sale stays as it was, so the cancel area remains and can be tapped again.
    if (!Board().CancelSellProp(*sale.prop, *sale.lastSquare))
        return UIExtension::ShowWeakHint("BottomBar.CoinsAreSpent");
    // Emptied at once, or the next selection would release the prop that was just put back.
    sale = {};
    RefreshDescribeArea();
}

void MergeStorageBottomBar::CompleteSale() {
    // The field is emptied before anything is told, so a listener that leads back here finds
    // propId 0 and the prop is not released twice.
    const Sale done = std::exchange(sale, {});
    if (done.propId == 0) return;
    // The view may already be gone; the event goes out by ID all the same.
    if (done.prop) Board().ReleaseProp(*done.prop);
    TellNow(PropChangeEventArgs{PropChangeType::Release, done.propId, nullptr});
}
