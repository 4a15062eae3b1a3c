// Where the player chooses the card that a joker becomes: the sets one below the other, of which
// one is unfolded and shows its cards.
#pragma once

#include "cards/album/CardCollectionTutorial.h"
#include "cards/widgets/AlbumWidgets.h"
#include "cards/widgets/UISingleCard.h"
#include "ui/popups/Popup.h"

class GridGroup;
class ScrollView;

class JokerSelectionMenuCardSelector : public Component {
public:
    Ref<UISingleCard> card;
    Ref<DelayButton> selectBox;
    Ref<SceneObject> selectedEffect;
    HAS_FIELDS
};

class JokerSelectionMenuCardPreviewGroupV2 : public Component {
public:
    Ref<CardSetHeader> header;
    Ref<DelayButton> clickArea;
    Ref<SceneObject> arrowUp, arrowDown;
    HAS_FIELDS
};

class JokerSelectionMenuV2 : public Popup {
public:
    using Group = JokerSelectionMenuCardPreviewGroupV2;
    using Selector = JokerSelectionMenuCardSelector;

    Ref<DelayButton> helpButton, selectButton, grayButton, ignoreOwnedCardToggle;
    Ref<SceneObject> ignoreOwnedCardToggleSelectedIcon, expiredTextObject;
    Ref<ScrollView> groupScroll;
    Ref<Transform> column;     // what is scrolled
    Ref<Transform> groupRoot;  // its first child is the sample
    Ref<GridGroup> cardGrid;   // the same; it moves below the unfolded set
    HAS_FIELDS

    void OnEscapeBtnClicked() override;

protected:
    void OnOpen(const Value& userData) override;
    void OnTimeOver() override;

private:
    CardList GetListedCards(int groupID) const;
    // Deals the cards of the unfolded set one by one, or changes only which of them are listed.
    void RefreshCardGroups(bool deals);
    void RefreshAround(int groupID, bool deals);
    const Group* FindGroup(int groupID) const;  // null for an unknown one
    void ShowCards(bool deals);
    void OnGroupClicked(int groupID);
    void OnCardSelected(int cardID);  // 0 for none
    void OnSwitchIgnoreOwnedCard();
    void OnSelectButtonClicked();

    std::vector<Ref<Group>> loadedGroups;
    std::vector<Ref<Selector>> selectors;
    int unfoldedGroupID = 0, selectedCardID = 0;
    bool ignoreOwnedCard = true;  // stays from one showing to the next
    AlbumHelp help;
};
