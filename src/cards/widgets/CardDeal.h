// The cards that the player has just got: they fly to their places, turn over one by one, show what
// they did for their sets, and at last fly into the album.
#pragma once

#include "cards/widgets/AlbumWidgets.h"
#include "cards/widgets/UISingleCard.h"

// The glow around a card of four or five stars.
class CardRarityBorderEffect : public Component {
public:
    Ref<Image> borderImg;
    HAS_FIELDS

    void SetRarity(int star);
};

// One received card above its set's bar.
class CardPropInCardRewardMenu : public Component {
public:
    Ref<UISingleCard> singleCard;
    Ref<CardProgressBar> setProgress;
    Ref<CardRarityBorderEffect> rarityBorder;
    Ref<SceneObject> newCardEffect;
    HAS_FIELDS

    // Face up, without border and bar.
    void ApplyInfo(const CardBatchOpenResultEntry& entry, Action<> loaded = {});
    // Shows them, and runs the bar from before to after.
    void Reveal(const CardBatchOpenResultEntry& entry);
    void HideBorderAndProgress();
    void PlayNewCardEffect();

private:
    TimedEffect sparkle;
};

class CardDeal : public Component {
public:
    static constexpr int MostCards = 7;  // more are credited, but not shown

    Ref<Transform> cardRoot;  // its first child is the sample
    Ref<Transform> cardStartTrans;
    Ref<CardProgressBar> totalProgressRoot;
    Ref<CardReceiverSlide> receiver;
    Ref<SceneObject> newCardCrackEffect;
    HAS_FIELDS

    // An empty table; the album's bar notes where it stands. Call it before the cards are credited.
    void ResetDisplay();
    void ShowCards(const ReceivedCards& cards, bool withAnimation);
    void ShowTotalProgress();
    // `done` runs when the receiver has left again, or, with `receiverStays`, has the cards.
    void AnimateCardToReceiver(Action<> done, bool receiverStays = false);

private:
    void OnTurned(CardPropInCardRewardMenu& prop, const CardBatchOpenResultEntry& entry);

    std::vector<Ref<CardPropInCardRewardMenu>> shown;
    TimedEffect firework;
};
