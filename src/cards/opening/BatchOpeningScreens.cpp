#include "cards/opening/BatchOpeningScreens.h"

#include <algorithm>

#include "engine/ui/LayoutGroups.h"
#include "engine/ui/ScrollView.h"
#include "framework/util/Children.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Dusk.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF_AFTER(CardBatchOpenPackMenu, Popup, cancelButton, confirmButton, innerBgRect,
                packScrollRect, gridLayoutGroup)
FIELDS_OF(CardBatchOpenResultCardSlot, singleCard)
FIELDS_OF_AFTER(CardBatchOpenResultMenu, Popup, confirmButton, totalProgressRoot, cardScrollRect,
                gridLayoutGroup, newCardCrackEffect)

namespace {
constexpr int Columns = 3;
constexpr float InnerHeights[] = {350, 588, 758};  // for one row, two, and more
constexpr float AroundTheList = 1180 - 588;
constexpr int SeenWhole = 9;
constexpr float SmallerCards = 0.92f;  // lets the next row look out below the third
constexpr float FireworkSeconds = 1.5f;

void OnBatchOpenFlowFinished() {
    CardCollectionManager::Instance().CheckFinishRewards();
}

void CloseAndPaySets(PopupMenuForm& popup) {
    if (CardCollectionManager::Instance().GetFirstFinishedNotClaimedGroup() != -1)
        Dusk::AwaitAfter(popup);
    popup.HideThisForm([] { OnBatchOpenFlowFinished(); });
}

void OpenAll() {
    const CardBatchOpenResultData result =
        CardCollectionManager::Instance().BatchOpenWaitingPacks();
    if (result.openedPackCount < 1) return OnBatchOpenFlowFinished();
    GameManager::UI->ShowUIFormWithGlobalMask<CardBatchOpenResultMenu>(
        {}, [] { OnBatchOpenFlowFinished(); }, result);
}
}  // namespace

// ---- The question

void CardBatchOpenPackMenu::OnOpen(const Value&) {
    Bind(cancelButton, &CardBatchOpenPackMenu::OnCloseClicked);
    Bind(confirmButton, &CardBatchOpenPackMenu::OnConfirmButtonClicked);
    const std::map<int, int> packs =
        CardCollectionManager::Instance().GetWaitingPackCountByPackID(true);
    const int kinds = static_cast<int>(packs.size());
    const auto icons =
        GameUtility::FillWithFirstChild<UISingleItem>(gridLayoutGroup->GetObject(), kinds);
    auto icon = icons.begin();
    for (const auto& [packID, count] : packs)
        (*icon++)->InitWithxNum({MergeItemDataType::CardPack_20, packID, count});
    RefreshPackListLayout(kinds);
}

void CardBatchOpenPackMenu::RefreshPackListLayout(int kinds) {
    const int rows = (kinds + Columns - 1) / Columns;
    const float inner = InnerHeights[std::clamp(rows, 1, 3) - 1];
    innerBgRect->SetHeight(inner);
    cachedTransform->SetHeight(inner + AroundTheList);
    gridLayoutGroup->Rebuild();
    packScrollRect->SetNormalized({0, 1});  // moves only what may scroll
    packScrollRect->vertical = rows > 2;
}

// The pack that was opened before this question may have completed a set.
void CardBatchOpenPackMenu::OnCloseClicked() {
    CloseAndPaySets(*this);
}

void CardBatchOpenPackMenu::OnConfirmButtonClicked() {
    Dusk::AwaitAfter(*this);
    HideThisForm([] { OpenAll(); });
}

// ---- The cards

void CardBatchOpenResultCardSlot::ApplyInfo(const CardBatchOpenResultEntry& entry) {
    singleCard->ApplyInfo(*entry.cardInfo, true);
    singleCard->SetIsNewMark(entry.isNew);
}

void CardBatchOpenResultMenu::OnOpen(const Value& userData) {
    Bind(confirmButton, &CardBatchOpenResultMenu::OnCloseClicked);
    totalProgressRoot->Show(CardCollectionManager::Instance().GetTotalCardCollectProgress());
    entries = userData.Or(CardBatchOpenResultData()).entries;
    std::stable_partition(entries.begin(), entries.end(),
                          [](const auto& entry) { return entry.isNew; });

    const auto props = GameUtility::FillWithFirstChild<CardPropInCardRewardMenu>(
        gridLayoutGroup->GetObject(), static_cast<int>(entries.size()));
    cardPropList.assign(props.begin(), props.end());
    for (std::size_t i = 0; i < props.size(); ++i) props[i]->ApplyInfo(entries[i], Loads().Add());
    gridLayoutGroup->GetTransform().SetScale(entries.size() > SeenWhole ? SmallerCards : 1);
    gridLayoutGroup->Rebuild();
    cardScrollRect->SetNormalized({0, 1});
}

void CardBatchOpenResultMenu::OnShowInit() {
    Popup::OnShowInit();
    for (std::size_t i = 0; i < cardPropList.size(); ++i) cardPropList[i]->Reveal(entries[i]);
    if (!entries.empty() && entries.front().isNew)
        firework.Play(*newCardCrackEffect, FireworkSeconds);
}

void CardBatchOpenResultMenu::OnRelease() {
    firework.Stop();
    for (const auto& prop : std::exchange(cardPropList, {})) {
        prop->HideBorderAndProgress();
        prop->singleCard->OnRelease();
    }
    Popup::OnRelease();
}

void CardBatchOpenResultMenu::OnCloseClicked() {
    CloseAndPaySets(*this);
}
