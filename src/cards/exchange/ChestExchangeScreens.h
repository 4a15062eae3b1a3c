// The first version of the swap stall, which sells chests. The album opens the second one
// (ExchangeScreens.h); this one opens only once somebody has given it its table.
#pragma once

#include "cards/exchange/ExchangeScreens.h"
#include "cards/tables/DTCardExchangeConfig.h"
#include "rewards/panels/ChestScreens.h"

class CardCollectionExchangeMenu;
class ItemPromptBox;
class UISingleItem;

// One offer: a chest that the layout draws, or the picture of its first reward.
class CardCollectionExchangeProp : public Component {
public:
    Ref<DelayButton> exchangeButton, grayButton, infoButton;
    Ref<Text> priceText, anotherPriceText;
    Ref<UISingleItem> rewardItem;             // may be missing
    Ref<DelayButton> infoButtonOnRewardItem;  // may be missing
    bool useChestRewardPanel = false;
    HAS_FIELDS

    void ApplyInfo(const CardExchangeData& row, int stars, CardCollectionExchangeMenu& menu);

private:
    void ShowFirstReward(const MergeItemData& reward, CardCollectionExchangeMenu& menu);
};

class CardCollectionExchangeMenu : public Popup {
public:
    struct ChestInfo {
        int chestType = 1;
        Vector2 position;  // in the world
    };

    Ref<LocalizedText> restDuplicateStarNumLocalize;
    std::vector<Ref<CardCollectionExchangeProp>> exchangePropList;
    Ref<ItemPromptBox> m_ItemPromptBox;
    Ref<Transform> bgRect;
    HAS_FIELDS

    void UpdateDuplicateStarNum();
    void ListRewards(const CardExchangeData& row, Vector2 position);
    // The chest that was chosen last, and where it stands.
    const ChestInfo& GetChestInfo() const { return chestInfo; }
    void SetChestInfo(const ChestInfo& chosen) { chestInfo = chosen; }

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;

private:
    void Magic_ChangeToThreePropVersion();

    ChestInfo chestInfo;
};

// Its data is the offer's row.
class CardCollectionExchangeConfirmMenu : public ExchangeQuestion {
protected:
    void OnOpen(const Value& userData) override;
};

// The chest jumps out of its row of the stall.
class CardCollectionChestRewardPanel : public ClaimChestPanel {
public:
    CardCollectionChestRewardPanel();

protected:
    void Enter() override;
};
