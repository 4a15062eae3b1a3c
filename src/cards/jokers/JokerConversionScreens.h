// A joker becomes a card: the question, and the show. The data of both is the card's id.
#pragma once

#include "cards/widgets/AlbumWidgets.h"
#include "cards/widgets/UISingleCard.h"
#include "ui/effects/ShineEffect.h"
#include "ui/popups/Popup.h"

class JokerConfirmMenuV2 : public Popup {
public:
    Ref<UISingleCard> targetCardUI;
    Ref<DelayButton> giveUpButton, confirmButton;
    HAS_FIELDS

    Action<> onUsed;  // when the show is over, and this question has closed

protected:
    void OnOpen(const Value& userData) override;

private:
    void UseJoker(int cardID);
    bool isUsed = false;
};

// The card is the player's already. What it completes is paid before the panel closes.
class JokerCardConvertRewardPanelV2 : public Popup {
public:
    Ref<Skeleton> jokerSkeleton;
    Ref<UISingleCard> uiSingleCard;
    Ref<Transform> titleText, gotNewCardText, tapToContinueText;
    Ref<Image> glow;
    Ref<SceneObject> convertEffect;
    Ref<ShineEffect> shine;  // over the card
    Ref<CardReceiverSlide> receiver;
    Ref<DelayButton> continueButton;
    HAS_FIELDS

    void OnShowInit() override;
    void OnEscapeBtnClicked() override {}

protected:
    void OnOpen(const Value& userData) override;

private:
    void ShowCard();
    void HideWords();
    void AnimateCardToReceiver();

    bool isNewCard = false;
    TimedEffect burst;
};
