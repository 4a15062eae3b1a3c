/*
 * Sells chests for the stars of duplicate cards. The stall fills its offers from the table; an
 * offer that can be paid opens the question with its row, and after a swap the question has the
 * stall count its stars and fill its offers anew. The chosen chest's type and place are kept in
 * the stall, because the reward panel opens later and reads them from there. The question and the
 * panel both look the stall up by type and cope with its absence.
 */
#include "cards/exchange/ChestExchangeScreens.h"

#include "cards/CardCollectionManager.h"
#include "cards/album/CardCollectionMainMenu.h"
#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "merge/ui/routes/MergeItemInfoMenu.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/UISingleItem.h"
#include "ui/widgets/prompts/ItemPromptBox.h"

FIELDS_OF(CardCollectionExchangeProp, exchangeButton, grayButton, infoButton, priceText,
          anotherPriceText, rewardItem | MayBeMissing, infoButtonOnRewardItem | MayBeMissing,
          useChestRewardPanel)
FIELDS_OF_AFTER(CardCollectionExchangeMenu, Popup, restDuplicateStarNumLocalize, exchangePropList,
                m_ItemPromptBox, bgRect)

namespace {
using Stall = CardCollectionExchangeMenu;

constexpr ChestScene StallChest{"open", "idle2", 0.65f, -1, ChestTitle::AfterRewards};
constexpr int SeasonWithThreeOffers = 1;
constexpr float ShortPanelHeight = 1100, HintRise = 0.1f;
constexpr int PromptPadding = 40;
}  // namespace

// ---- An offer

void CardCollectionExchangeProp::ApplyInfo(const CardExchangeData& row, int stars, Stall& menu) {
    priceText->SetText(std::to_string(row.starCost));
    anotherPriceText->SetText(std::to_string(row.starCost));
    // The two tests are opposites, so one button shows at a time. A price of 50 with exactly 50
    // stars can be paid.
    exchangeButton->GetObject().SetActive(stars >= row.starCost);
    grayButton->GetObject().SetActive(stars < row.starCost);
    if (rewardItem && !row.RewardItemDataList().empty())
        ShowFirstReward(row.RewardItemDataList().front(), menu);

    exchangeButton->OnInit(On(menu.Showing(), [this, row, &menu] {
        // The chest has to be noted before the question opens, as the reward panel that follows a
        // swap takes its skin and starting point from this note.
        if (useChestRewardPanel)
            menu.SetChestInfo({row.chestType, infoButton->GetTransform().GetPosition()});
        GameManager::UI->ShowUIFormWithGlobalMask<CardCollectionExchangeConfirmMenu>({}, {}, row);
    }));
    grayButton->OnInit(On(this, [this] {
        UIExtension::ShowWeakHint("UI.Card.WeakHint.NotEnoughStars",
                                  grayButton->GetTransform().GetPosition() + Vector2(0, HintRise));
    }));
    // The row is copied into the callback, which therefore does not depend on the reference passed
    // to ApplyInfo.
    infoButton->OnInit(On(menu.Showing(), [this, row, &menu] {
        menu.ListRewards(row, infoButton->GetTransform().GetPosition());
    }));
}

void CardCollectionExchangeProp::ShowFirstReward(const MergeItemData& reward, Stall& menu) {
    rewardItem->Init(reward);
    rewardItem->itemNumText->GetObject().SetActive(false);
    menu.Showing().AtEnd(On(rewardItem.Get(), &UISingleItem::OnRelease));
    if (!infoButtonOnRewardItem) return;
    infoButtonOnRewardItem->OnInit(On(menu.Showing(), [reward] {
        // Only jokers have an information form here; another kind of reward is logged and opens
        // nothing.
        if (!reward.IsJokerCard()) return Log::Error("other Type Not Implemented");
        GameManager::UI->ShowUIFormWithGlobalMask<MergeItemInfoMenu>({}, {}, reward);
    }));
}

// ---- The stall

bool Stall::CanOpen() {
    // UpdateDuplicateStarNum uses the table without a null check, so this test is what keeps the
    // stall from opening without one.
    return TableOf<DTCardExchangeConfig>();
}

void Stall::OnOpen(const Value&) {
    m_ItemPromptBox->HidePromptBox();
    Showing().AtEnd(On(m_ItemPromptBox.Get(), &ItemPromptBox::OnRelease));
    // A showing with three offers hides the last one, so all are turned on again before the season
    // is looked at.
    for (const auto& offer : exchangePropList) offer->GetObject().SetActive(true);
    UpdateDuplicateStarNum();
    const auto* season = CardCollectionManager::Instance().GetRecentScheduleInfo();
    if (season && season->scheduleID == SeasonWithThreeOffers) Magic_ChangeToThreePropVersion();
}

void Stall::Magic_ChangeToThreePropVersion() {
    if (!exchangePropList.empty()) exchangePropList.back()->GetObject().SetActive(false);
    // The height is captured when this line runs, before the panel is shortened, and put back when
    // the showing ends. Placed after the next statement it would remember 1100 instead.
    Showing().AtEnd(On(this, [this, height = bgRect->GetSize().y] { bgRect->SetHeight(height); }));
    bgRect->SetHeight(ShortPanelHeight);
}

void Stall::UpdateDuplicateStarNum() {
    const int stars = CardCollectionManager::Instance().GetTotalDuplicateCardStarNum();
    restDuplicateStarNumLocalize->SetParameterValue("{0}", std::to_string(stars));
    const auto& rows = TableOf<DTCardExchangeConfig>()->cardExchangeData;
    // The shorter list sets the limit: five rows and four places fill four offers and leave the
    // fifth row out.
    for (std::size_t i = 0; i < std::min(rows.size(), exchangePropList.size()); ++i)
        exchangePropList[i]->ApplyInfo(rows[i], stars, *this);
}

void Stall::ListRewards(const CardExchangeData& row, Vector2 position) {
    m_ItemPromptBox->Init(row.RewardItemDataList());
    m_ItemPromptBox->ShowPromptBox(PromptBoxShowDirection::Up, position);
    // The box is first placed at the button and then shifted to fit the screen, so this must
    // follow ShowPromptBox.
    m_ItemPromptBox->SetTriangleOffsetToMakeBoxInsideScreen(PromptPadding);
}

void Stall::OnCloseClicked() {
    // The album is refreshed from the hiding callback, since swaps may have taken duplicates from
    // it.
    HideThisForm([] { CardCollectionMainMenu::RefreshIfOpen(); });
}

// ---- The question and the chest

void CardCollectionExchangeConfirmMenu::OnOpen(const Value& userData) {
    const auto row = userData.Or(CardExchangeData());
    Offer offer{row.ID, row.starCost, row.RewardItemDataList()};
    // Only a row with a chest type above 0 asks for the chest panel; others keep the offer's
    // default panel.
    if (row.chestType > 0) offer.panel = RewardPanelType::CardCollectionChestRewardPanel;
    Ask(offer, [] {
        if (auto* stall = GameManager::UI->GetUIForm<Stall>()) stall->UpdateDuplicateStarNum();
    });
}

CardCollectionChestRewardPanel::CardCollectionChestRewardPanel() : ClaimChestPanel(StallChest) {}

void CardCollectionChestRewardPanel::Enter() {
    const Stall* stall = GameManager::UI->GetUIForm<Stall>();
    if (stall) chestStartTransRef->SetPosition(stall->GetChestInfo().position);
    // Without a stall the skin is "box1", which matches the default type in ChestInfo.
    chest->SetSkin(Format("box{0}", stall ? stall->GetChestInfo().chestType : 1));
    // The base class comes last so that it starts with place and skin already set.
    ClaimChestPanel::Enter();
}
