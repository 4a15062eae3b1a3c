/*
 * Turns the storage's pages and carries saved props between the model's slots and the one set of
 * squares that the pages share. A turn clamps the index, redraws the tabs and has ShowPage clear
 * the board and fill it for the kind of page. SaveRecentPage goes the other way and writes the
 * squares of a normal page back. Sorting changes the model first, then has the old props gathered
 * and the new order scattered, with input masked in between.
 */
#include "engine/draw/Image.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "framework/sound/SoundExtension.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/inventory/storage/MergeStorageBottomBar.h"
#include "merge/inventory/storage/MergeStorageMenu.h"
#include "merge/inventory/storage/board/MergeStorageChessBoard.h"
#include "merge/inventory/storage/board/MergeStoragePropsManager.h"
#include "merge/inventory/storage/generators/MergeGeneratorStoragePage.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "tables/storage/DTMergeStorageSpecialPage.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/flights/receivers/PunchGate.h"
#include "ui/popups/Dusk.h"
#include "ui/popups/GeneralConfirmPopup.h"

namespace {
// Empty beyond the last one.
PropSavedData SavedInSlot(int slot) {
    const auto& slots = MergeModel::Instance().GetPropsInBoxList();
    return slot < std::ssize(slots) ? slots[static_cast<std::size_t>(slot)] : PropSavedData();
}
}  // namespace

// ---- Turning pages

void MergeStorageMenu::CalculateMaxPageNum() {
    const MergeModel& model = MergeModel::Instance();
    pages = StoragePages(model.GetStorageCapacity(), model.GetStorageSpecialPageAvailableNum(),
                         model.IsGeneratorStorageEnabled());
    RefreshTabs();
}

void MergeStorageMenu::RefreshTabs() {
    leftButton->GetObject().SetActive(recentPage > 0);
    rightButton->GetObject().SetActive(recentPage < pages.LastPage());
    for (auto& tab : indexButtonList) {
        tab->GetObject().SetActive(pages.Has(tab->targetIndex));
        tab->selectedImage->SetActive(tab->targetIndex == recentPage);
    }
}

void MergeStorageMenu::ExternalSetRecentPage(int page) {
    page = pages.Clamp(page);
    // The tab of the open page ends here, so the board is not cleared and refilled for nothing.
    if (std::exchange(recentPage, page) == page) return;
    RefreshTabs();
    ShowPage();
    if (page != StoragePages::SPECIAL_PAGE_OFFSET) return;
    TutorialFront::Get().Finish(MergeGuideType::MergeGuide_52_1);
    TutorialFront::Get().CheckAndShow(MergeGuideType::MergeGuide_52_2,
                                      {.at = chessBoard->positionForGuide});
}

void MergeStorageMenu::ShowPage() {
    storageBoard->ClearBoard();
    ResetSkin();
    if (recentPage == StoragePages::GeneratorStoragePageIndex) return generatorStoragePage->Show();
    generatorStoragePage->Hide();
    // SaveRecentPage writes nothing for special pages, so moves made there would not be kept.
    storageBoard->BanDrag = StoragePages::IsSpecial(recentPage);
    if (StoragePages::IsSpecial(recentPage)) {
        RefreshSpecialPageProps();
    } else {
        RefreshNormalPageProps();
    }
    storageBoard->RefreshUnlockCover();
}

void MergeStorageMenu::ResetSkin() {
    const bool isNormal = StoragePages::IsNormal(recentPage);
    const bool isSpecial = StoragePages::IsSpecial(recentPage);
    // What is neither normal nor special is the generators' page; exactly one of the three strips
    // is on.
    const bool hasSquares = isNormal || isSpecial;
    chessBoard->GetObject().SetActive(hasSquares);
    chessBoard->SetSkin(isSpecial);
    storageBoard->GetObject().SetActive(hasSquares);
    normalPageRoot->SetActive(isNormal);
    specialPageDescRoot->SetActive(isSpecial);
    generatorStorageDescRoot->SetActive(!hasSquares);
    titleLocale->SetTerm(isNormal    ? "UI.StorageMenu.Title"
                         : isSpecial ? "UI.MergeStorageSpecialPage.Title"
                                     : "UI.GeneratorStorage.Title");
    bottomBar->clickTipText->SetTerm(hasSquares ? "UI.StorageMenu.Tip" : "UI.GeneratorStorage.Tip");
}

// ---- Between the model and the squares

void MergeStorageMenu::RefreshNormalPageProps() {
    const MergeModel& model = MergeModel::Instance();
    const int capacity = model.GetStorageCapacity();
    // Slots that are new since the last visit are still under ice, which breaks before the player.
    const int firstNew = capacity - model.GetNeedAnimateStorageSlotNum();
    int slot = StoragePages::FirstSlotOf(recentPage);
    for (auto& square : chessBoard->GetSquares()) {
        PropSavedData saved = SavedInSlot(slot);
        if (slot >= capacity || (slot >= firstNew && saved.Count() == 0)) {
            storageBoard->GenerateLockedProp(*square, slot);
        } else {
            storageBoard->GenerateProp(*square, {std::move(saved)});
        }
        ++slot;
    }
}

void MergeStorageMenu::RefreshSpecialPageProps() {
    const MergeModel& model = MergeModel::Instance();
    const int open = model.GetStorageSpecialPageAvailableNum();
    std::vector<std::string> texts = model.GetStorageSpecialPageSaveDataList();
    // The saved list may differ in length from the number of open places; now every index below
    // open has a text, empty where nothing was saved.
    texts.resize(static_cast<std::size_t>(open));
    // From here on index counts from the first special slot, as the table and the saved texts do;
    // locked props get the slot number back by adding it again.
    int index = StoragePages::FirstSlotOf(recentPage) - StoragePages::FirstSpecialSlot;
    for (auto& square : chessBoard->GetSquares()) {
        if (index >= open) {
            storageBoard->GenerateLockedProp(*square, StoragePages::FirstSpecialSlot + index);
        } else if (const std::string& text = texts[static_cast<std::size_t>(index)]; text.empty()) {
            storageBoard->GenerateShadow(
                *square, TableOf<DTMergeStorageSpecialPage>()->GetDataRow(index)->propID);
        } else {
            storageBoard->GenerateProp(*square, {PropSavedData(text), index});
        }
        ++index;
    }
}

void MergeStorageMenu::SaveRecentPage() {
    if (!StoragePages::IsNormal(recentPage)) return;
    const int first = StoragePages::FirstSlotOf(recentPage);
    // Squares beyond the capacity are ice and are not written: with a capacity of 20 and a first
    // slot of 12, only 8 squares are saved.
    const int open = MergeModel::Instance().GetStorageCapacity() - first;
    std::vector<PropSavedData> slots;
    for (auto& square : chessBoard->GetSquares()) {
        if (std::ssize(slots) >= open) break;
        // An empty square is written as an empty entry, so the props after it keep their slot
        // numbers.
        slots.push_back(square->FilledProp ? square->FilledProp->GetSaveData() : PropSavedData());
    }
    if (!slots.empty()) GameManager::PlayerData->SaveStorageSaveData(slots, first);
    RefreshCounts();
}

void MergeStorageMenu::AnimateAllNeedAnimateStorageSlot() {
    MergeModel& model = MergeModel::Instance();
    // The number is read before the model marks the slots as animated, after which they count as
    // seen.
    storageBoard->BreakLastSeveralLockedProp(model.GetNeedAnimateStorageSlotNum());
    model.MarkLevelAndItemUnlockSlotAnimated();
}

// ---- Sorting

void MergeStorageMenu::OnSortButtonClicked() {
    GameManager::UI->ShowUIFormWithGlobalMask<GeneralConfirmCancelPopup>(
        On(Showing(), [this](GeneralConfirmCancelPopup& popup) {
            popup.SetInfo("UI.StorageSorting.Title", "UI.StorageSorting.Content",
                          On(Showing(), [this] { Sort(); }));
            popup.isNextDark = true;
        }));
}

// Until the props are scattered the squares show the old order, which must not be saved: the mask
// keeps the player from changing anything.
void MergeStorageMenu::Sort() {
    // Dragging and selection end first, as the props on view are about to be gathered and
    // released.
    storageBoard->CancelCurrentInput();
    storageBoard->SetSelectedProp(nullptr);
    // Left before the mask is set: the mask is lifted in ScatterSortedProps, which would then
    // never run.
    if (!GameManager::Merge->SortStorageProp()) return;
    Showing().Mask(GlobalMaskReason::StorageSortingAnim);
    SoundExtension::PlayAudio("SFX_StorageSort");
    vortextEffectTransBack->GetObject().SetActive(true);
    // Starts at the darkness that Dusk::TakeOver hands over, so that the fade to 0.5 goes on from
    // there without a jump.
    vortextEffectTransBack->SetAlpha(Dusk::TakeOver(vortextEffectTransBack.Get()));
    vortex->GetObject().SetActive(true);
    vortex->SetScale(0);
    const auto gather = [this] {
        storageBoard->GatherAllPropsAndRelease(*propsSortingTmpRoot,
                                               On(this, &MergeStorageMenu::ScatterSortedProps));
    };
    // The vortex grows in 0.3 seconds and turns two and a half times in 1.7; the props are
    // gathered from 0.1 on, it shrinks from 1.1 to 1.6, and then the explosion goes off.
    // ScatterSortedProps is not on this timeline: the gathering is given it as its callback.
    Showing().Own(
        Sequence(*this)
            .Insert(0, Motion::Fade(*vortextEffectTransBack, 0.5f, 0.2f))
            .Insert(0, Motion::Scale(*vortex, 1, 0.3f).Ease(Ease::InOutSine))
            .Insert(0,
                    Motion::Rotate(*vortex, -900, 1.7f, Turn::Full).Relative().Ease(Ease::InSine))
            .InsertCall(0.1f, On(this, gather))
            .Insert(1.1f, Motion::Scale(*vortex, 0.25f, 0.5f).Ease(Ease::InOutSine))
            .InsertCall(1.6f, On(this, [this] { PlayEffect(explosionParticle.Get()); })));
}

void MergeStorageMenu::ScatterSortedProps() {
    vortex->GetObject().SetActive(false);
    // The model was sorted before the animation began, so these slots already hold the new order.
    int slot = StoragePages::FirstSlotOf(recentPage);
    for (auto& square : chessBoard->GetSquares())
        storageBoard->GeneratePropForSort(*square, SavedInSlot(slot++), *propsSortingTmpRoot);
    // The layer is clear after 0.5 seconds but the mask holds until 1, and only then can the
    // player change the squares again.
    Showing().Own(Sequence(*this)
                      .Append(Motion::Fade(*vortextEffectTransBack, 0, 0.5f))
                      .InsertCall(1, On(this, [this] {
                                      vortextEffectTransBack->GetObject().SetActive(false);
                                      Showing().Unmask(GlobalMaskReason::StorageSortingAnim);
                                  })));
}
