// The swap stall: every copy of a card beyond the first is worth its stars, and stars buy rewards.
#pragma once

#include "cards/rules/CardPools.h"
#include "cards/tables/DTCardExchangeConfigV2.h"
#include "cards/widgets/UISingleCard.h"
#include "player/RewardPanelType.h"
#include "ui/popups/Popup.h"

class CardCollectionExchangeMenuV2;
class GridGroup;
class SimpleItemSlot;
class Text;
class TextPromptBox;

// One offer.
class CardCollectionExchangePropV2 : public Component {
public:
    Ref<DelayButton> exchangeButton, grayButton, infoButton;
    Ref<Text> priceText, anotherPriceText;
    std::vector<Ref<SimpleItemSlot>> rewardSlots;
    HAS_FIELDS

    void ApplyInfo(const CardExchangeDataV2& row, int stars, CardCollectionExchangeMenuV2& menu);
};

class CardCollectionExchangeMenuV2 : public Popup {
public:
    Ref<Text> restDuplicateStarNumLocalize;
    std::vector<Ref<CardCollectionExchangePropV2>>
        exchangePropList;  // one for each row of the table
    Ref<TextPromptBox> m_ItemPromptBox;
    Ref<DelayButton> promptInfoButton;
    HAS_FIELDS

    void UpdateDuplicateStarNum();
    // Explains the offer's pack or joker.
    void OnPropInfoButtonClicked(const CardExchangeDataV2& row, Vector2 position);

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
};

// Shows the very copies that an offer would take, and makes the swap once it has closed.
class ExchangeQuestion : public Popup {
public:
    Ref<DelayButton> exchangeButton;
    Ref<LocalizedText> exchangeInfoText;
    Ref<GridGroup> cardRoot;  // its first child is the sample
    HAS_FIELDS

    struct Offer {
        int id = 0, starCost = 0;
        std::vector<MergeItemData> rewards;
        RewardPanelType panel = RewardPanelType::DefaultRewardPanel;
    };

protected:
    void Ask(const Offer& offer, Action<> swapped);
};

// Its data is the offer's row.
class CardCollectionExchangeConfirmMenuV2 : public ExchangeQuestion {
protected:
    void OnOpen(const Value& userData) override;
};
