// Opening all waiting packs at once: a question that lists them, and all their cards in one grid.
#pragma once

#include "cards/widgets/CardDeal.h"
#include "ui/popups/Popup.h"

class GridGroup;
class ScrollView;

class CardBatchOpenPackMenu : public Popup {
public:
    Ref<DelayButton> cancelButton, confirmButton;
    Ref<Transform> innerBgRect;
    Ref<ScrollView> packScrollRect;
    Ref<GridGroup> gridLayoutGroup;  // its first child is the sample
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;

private:
    void RefreshPackListLayout(int kinds);
    void OnConfirmButtonClicked();
};

// A card of the result by itself, without its set's bar.
class CardBatchOpenResultCardSlot : public Component {
public:
    Ref<UISingleCard> singleCard;
    HAS_FIELDS

    void ApplyInfo(const CardBatchOpenResultEntry& entry);
    bool CheckInitCompleted() const { return singleCard && singleCard->CheckInitCompleted(); }
};

// Its data is a CardBatchOpenResultData. New cards come first.
class CardBatchOpenResultMenu : public Popup {
public:
    Ref<DelayButton> confirmButton;
    Ref<CardProgressBar> totalProgressRoot;
    Ref<ScrollView> cardScrollRect;
    Ref<GridGroup> gridLayoutGroup;  // its first child is the sample
    Ref<SceneObject> newCardCrackEffect;
    HAS_FIELDS

    void OnShowInit() override;
    void OnRelease() override;

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;

private:
    ReceivedCards entries;
    std::vector<Ref<CardPropInCardRewardMenu>> cardPropList;
    TimedEffect firework;
};
