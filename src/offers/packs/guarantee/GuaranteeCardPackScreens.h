// The offer of a pack that is sure to hold two cards which the player lacks. Taking it gives a token,
// and the reward menu spends that on six cards.
#pragma once

#include "cards/widgets/CardDeal.h"
#include "plugins/IMapTopSortHelper.h"
#include "plugins/entrances/GeneralMapTopEntrance.h"
#include "ui/popups/Popup.h"

class GroupAlpha;
class ItemPromptBox;
class LocalizedText;

class GuaranteeCardPackEntrance : public GeneralMapTopEntrance, public IMapTopSortHelper {
public:
    int Priority() const override { return 980; }
    std::int64_t EndTime() const override;
};

// One of the six cards; a promised one shows its set below.
class GuaranteeCardPackCard : public Component {
public:
    Ref<UISingleCard> singleCard;
    Ref<CardSetHeader> albumPropRoot;
    Ref<GroupAlpha> completedInfo;  // blinks over the bar when the card completes its set
    Ref<DelayButton> setButton;
    Ref<SceneObject> cardNewEffect;
    HAS_FIELDS

    void InitAsRandomCard();
    void TurnInto(const CardInfoData& card, float delay);

private:
    TimedEffect sparkle;
};

class GuaranteeCardPackMenu : public Popup {
public:
    Ref<DelayButton> helpButton, purchaseButton;
    Ref<GroupAlpha> infoTexts;
    Ref<LocalizedText> promisedText, restText;  // their words go by the number of promised cards
    std::vector<Ref<GuaranteeCardPackCard>> cards;  // each rests at its parent's origin
    Ref<Transform> deckTrans;
    Ref<Text> priceText;
    Ref<ItemPromptBox> itemPromptBox;
    HAS_FIELDS

    void OnPopUpAnimCompleted() override;

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnTimeOver() override;

private:
    void TurnPromisedCards();
    void StartCardsIdleAnim();
    void OnPurchaseButtonClicked();
    void HandOverToRewardMenu();

    bool inAnim = false;
    bool buysOnceDealt = false;  // the button was tapped while the cards still turned
};

class GuaranteeCardPackInfoMenu : public Popup {
protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
};

class GuaranteeCardPackRewardMenu : public Popup {
public:
    Ref<Image> blackBg;
    Ref<CardDeal> deal;
    Ref<DelayButton> collectButton;
    HAS_FIELDS

    static bool HasPackToOpen();

    void OnShowInit() override;
    void OnRelease() override;
    void OnEscapeBtnClicked() override {}

protected:
    bool CanOpen() override { return HasPackToOpen(); }
    void OnOpen(const Value& userData) override;
};
