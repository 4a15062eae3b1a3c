/*
 * Swaps duplicate cards for rewards and holds the question that both versions of the stall share.
 * The stall matches table rows to its places and binds each offer's buttons. Ask picks the copies
 * that pay the price, shows them and ties the swap to the confirm button. Exchange then takes
 * exactly those copies, gives the rewards and records the event, after which the caller's callback
 * lets the stall refresh its stars and offers.
 */
#include "cards/exchange/ExchangeScreens.h"

#include <algorithm>

#include "cards/CardCollectionManager.h"
#include "cards/album/CardCollectionMainMenu.h"
#include "cards/jokers/JokerMenuV2.h"
#include "cards/opening/PackPossibilityMenu.h"
#include "cards/widgets/AlbumWidgets.h"
#include "engine/draw/Text.h"
#include "engine/ui/LayoutGroups.h"
#include "framework/util/Children.h"
#include "player/RewardPanelType.h"
#include "rewards/RewardManager.h"
#include "rewards/RewardPanel.h"
#include "services/language/LocalizedText.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/FillSlots.h"
#include "ui/widgets/items/ItemSlot.h"
#include "ui/widgets/prompts/PromptBox.h"

FIELDS_OF(CardCollectionExchangePropV2, exchangeButton, grayButton, infoButton, priceText,
          anotherPriceText, rewardSlots)
FIELDS_OF_AFTER(CardCollectionExchangeMenuV2, Popup, restDuplicateStarNumLocalize, exchangePropList,
                m_ItemPromptBox, promptInfoButton)
FIELDS_OF_AFTER(ExchangeQuestion, Popup, exchangeButton, exchangeInfoText, cardRoot)

namespace {
constexpr const char* Source = "CardExchange";
constexpr float HintRise = 0.1f;

CardCollectionManager& Album() {
    return CardCollectionManager::Instance();
}

// The result points into the given vector, so it must not outlive it. With a temporary list it
// serves only as a yes or no within the same expression.
const MergeItemData* FindJoker(const std::vector<MergeItemData>& rewards) {
    const auto joker = std::ranges::find_if(rewards, &MergeItemData::IsJokerCard);
    return joker == rewards.end() ? nullptr : &*joker;
}

void ShowOdds(int packID) {
    GameManager::UI->ShowUIFormWithGlobalMask<PackPossibilityMenu>(
        {}, {}, MergeItemData::PackItemData(packID));
}

void Exchange(const ExchangeQuestion::Offer& offer, const CardList& copies) {
    // The cards are taken first, and a failure ends the swap here, so no reward is given without
    // payment.
    if (!Album().RemoveCardList(copies)) return;
    RewardManager& rewards = RewardManager::Instance();
    // One joker among the rewards decides for the whole offer: everything is added without
    // animation and the joker's own panel is shown. Other offers are queued first and then shown
    // in the panel that the offer names.
    if (const MergeItemData* joker = FindJoker(offer.rewards)) {
        rewards.AddRewardsWithoutAnim(offer.rewards, Source);
        GameManager::UI->ShowUIFormWithGlobalMask<JokerCardAcquiredPanelV2>(
            {}, {}, CardCollectionManager::ResolveJokerCardStar(joker->itemID));
    } else {
        rewards.AddNeedGetReward(offer.rewards, Source);
        rewards.ShowNeedGetRewards(offer.panel);
    }
    GameManager::Firebase->RecordMessageByEvent("StarStore_Exchange", {{"Gift_ID", offer.id}});
}
}  // namespace

void CardCollectionExchangePropV2::ApplyInfo(const CardExchangeDataV2& row, int stars,
                                             CardCollectionExchangeMenuV2& menu) {
    FillSlots(rewardSlots, row.RewardItemDataList());
    priceText->SetText(std::to_string(row.starCost));
    anotherPriceText->SetText(std::to_string(row.starCost));
    exchangeButton->GetObject().SetActive(stars >= row.starCost);
    grayButton->GetObject().SetActive(stars < row.starCost);
    // Information exists for packs and jokers only, and OnPropInfoButtonClicked relies on this: an
    // offer without a pack that can be asked about is a joker.
    infoButton->GetObject().SetActive(row.PackID > 0 || FindJoker(row.RewardItemDataList()));

    exchangeButton->OnInit(On(menu.Showing(), [row] {
        GameManager::UI->ShowUIFormWithGlobalMask<CardCollectionExchangeConfirmMenuV2>({}, {}, row);
    }));
    grayButton->OnInit(On(this, [this] {
        UIExtension::ShowWeakHint("UI.Card.WeakHint.NotEnoughStars",
                                  grayButton->GetTransform().GetPosition() + Vector2(0, HintRise));
    }));
    infoButton->OnInit(On(menu.Showing(), [this, row, &menu] {
        menu.OnPropInfoButtonClicked(row, infoButton->GetTransform().GetPosition());
    }));
}

// ---- The stall

void CardCollectionExchangeMenuV2::OnOpen(const Value&) {
    m_ItemPromptBox->HidePromptBox();
    UpdateDuplicateStarNum();
}

void CardCollectionExchangeMenuV2::UpdateDuplicateStarNum() {
    const int stars = Album().GetTotalDuplicateCardStarNum();
    restDuplicateStarNumLocalize->SetText(std::to_string(stars));
    const auto* table = TableOf<DTCardExchangeConfigV2>();
    // The loop runs over places rather than rows, so places beyond the table are hidden too. The
    // size test stands before the lookup to keep the index in range. A row that is not offered
    // leaves its own place hidden; with rows 0 and 2 offered, place 1 disappears and row 2 stays
    // in place 2.
    for (std::size_t i = 0; i < exchangePropList.size(); ++i) {
        const bool isOffered = table && i < table->CardExchangeconfigV2.size() &&
                               table->CardExchangeconfigV2[i].IsOffered();
        exchangePropList[i]->GetObject().SetActive(isOffered);
        if (isOffered) exchangePropList[i]->ApplyInfo(table->CardExchangeconfigV2[i], stars, *this);
    }
}

void CardCollectionExchangeMenuV2::OnPropInfoButtonClicked(const CardExchangeDataV2& row,
                                                           Vector2 position) {
    if (row.PackID < 1) return GameManager::UI->ShowUIFormWithGlobalMask<JokerCardInfoMenu>();
    const int promisedStar = CardCollectionManager::GetPromisedStar(row.PackID);
    // A pack that promises no star has nothing to say in the prompt, so its odds open directly.
    // Otherwise the prompt comes first and its button leads to the odds.
    if (promisedStar == 0) return ShowOdds(row.PackID);
    m_ItemPromptBox->SetText("UI.GuaranteedPack");
    m_ItemPromptBox->SetParamValue(std::to_string(promisedStar));
    m_ItemPromptBox->ShowPromptBox(PromptBoxShowDirection::Up, position);
    m_ItemPromptBox->SetTriangleOffsetToMakeBoxInsideScreen(40);
    // All offers share this prompt and its button, so it is bound again at each click with the
    // pack just chosen.
    Bind(promptInfoButton, On(this, [this, packID = row.PackID] {
             m_ItemPromptBox->HidePromptBox();
             ShowOdds(packID);
         }));
}

void CardCollectionExchangeMenuV2::OnCloseClicked() {
    HideThisForm([] { CardCollectionMainMenu::RefreshIfOpen(); });
}

// ---- The question

void ExchangeQuestion::Ask(const Offer& offer, Action<> swapped) {
    // When no set of copies can pay, the list is empty: no cards are drawn, both numbers are 0 and
    // the confirm button is hidden.
    const CardList copies = Album().GetCardListForExchange(offer.starCost).value_or(CardList());
    const auto cards = GameUtility::FillWithFirstChild<UISingleCard>(
        cardRoot->GetObject(), static_cast<int>(copies.size()));
    int stars = 0;
    for (std::size_t i = 0; i < copies.size(); ++i) {
        cards[i]->ApplyInfo(*copies[i], true, Loads().Add());
        cards[i]->SetIsNewMark(false);
        // The sum comes from the copies and not from the price, with cardType counted as stars:
        // cards of 5, 4 and 2 give 11.
        stars += copies[i]->cardType;
    }
    // The layout is rebuilt once the cards are in it, as their number changes with each question.
    cardRoot->Rebuild();
    exchangeInfoText->SetParameterValue("{0}", std::to_string(copies.size()));
    exchangeInfoText->SetParameterValue("{1}", std::to_string(stars));
    exchangeButton->GetObject().SetActive(!copies.empty());
    // The copies are captured as they were shown, so the swap removes those cards and does not
    // choose again. The stall's callback comes second, so it counts what is left.
    const Action<> swap = Always([offer, copies, swapped] {
        Exchange(offer, copies);
        swapped();
    });
    // The swap is handed to the hiding of the form, so the confirm button is the one way to it
    // from here.
    Bind(exchangeButton, On(this, [this, swap] { HideThisForm(swap); }));
}

void CardCollectionExchangeConfirmMenuV2::OnOpen(const Value& userData) {
    const auto row = userData.Or(CardExchangeDataV2());
    // No panel is named, so the offer keeps its default. The stall is looked up at the time of the
    // callback because it may have been closed by then.
    Ask({row.ID, row.starCost, row.RewardItemDataList()}, [] {
        if (auto* stall = GameManager::UI->GetUIForm<CardCollectionExchangeMenuV2>())
            stall->UpdateDuplicateStarNum();
    });
}
