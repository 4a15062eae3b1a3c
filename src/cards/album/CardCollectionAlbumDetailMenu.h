// The cards of one set as a page of a book; its data is the set's id. Arrows and swipes turn to the
// neighbouring sets, and a tap enlarges a card. Cards that the player has seen are no longer new.
#pragma once

#include "cards/widgets/AlbumWidgets.h"
#include "cards/widgets/UISingleCard.h"
#include "engine/scene/Pointer.h"
#include "framework/util/LoadGate.h"
#include "ui/forms/CenterForm.h"

class AutoFlip;
class Book;
class DelayButton;
class PageDotsIndicator;

// A card's place on a page.
class CardCollectionAlbumCardProp : public Component {
public:
    Ref<DelayButton> button;
    Ref<UISingleCard> card;
    Ref<SceneObject> numRoot;  // "+2": spare copies
    Ref<Text> numText;
    HAS_FIELDS

    void ApplyInfo(const CardInfoData& shown, Action<> loaded);
    const CardInfoData* GetInfo() const { return info; }

private:
    const CardInfoData* info = nullptr;
};

class CardCollectionAlbumDetailSinglePage : public Component {
public:
    Ref<CardSetHeader> header;
    Ref<SceneObject> notFinishedRoot, finishedRoot;
    Ref<Transform> cardRoot;  // its first child is the sample
    HAS_FIELDS

    void ApplyInfo(int groupID, LoadGate& loads, Action<CardCollectionAlbumCardProp&> onCard);
    bool LineHasCard(int line) const;  // of three cards, from the top
    const std::vector<Ref<CardCollectionAlbumCardProp>>& GetCards() const { return cardPropList; }

private:
    std::vector<Ref<CardCollectionAlbumCardProp>> cardPropList;
};

// Lies around the book and takes over sideways drags; taps still reach the cards within.
class CardCollectionAlbumDetailPageSwipe : public Component, public PointerListener {
public:
    float minSwipeDistance = 50;
    HAS_FIELDS

    Action<int> onSwipe;  // -1 asks for the previous page, 1 for the next

    bool WantsDrag() const override { return true; }
    void EndDrag(PointerEvent& event) override;
};

class CardCollectionAlbumDetailMenu : public CenterForm, public ICustomOnEscapeBtnClicked {
public:
    using Page = CardCollectionAlbumDetailSinglePage;

    Ref<DelayButton> closeButton, leftButton, rightButton, blackMaskButton;
    Ref<Book> theBook;
    Ref<AutoFlip> flipBookScript;
    Ref<CardCollectionAlbumDetailPageSwipe> swipe;
    Ref<Page> recentPage, otherPage;  // they change roles with each turn
    Ref<Transform> safeRoot;          // out of sight
    Ref<PageDotsIndicator> pageDots;
    Ref<Image> blackMask;
    Ref<UISingleCard> enlargedCard;
    Ref<SceneObject> infoForNotAccuiredCard;
    HAS_FIELDS

    int IndexInGroupList() const { return index; }

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    bool CheckInitComplete() override { return loads.IsOpen(); }
    void OnShowInit() override;
    void OnEscapeBtnClicked() override;

private:
    void Fill(Page& page);
    void LayPagesDown();
    void TurnPage(int step);
    void ShowArrows();
    void Enlarge(CardCollectionAlbumCardProp& slot);
    void PutBack();

    std::vector<int> allGroupIDList;
    int index = 0;
    bool inFlippingAnim = false;
    Ref<CardCollectionAlbumCardProp> observingCardProp;
    LoadGate loads;
};
