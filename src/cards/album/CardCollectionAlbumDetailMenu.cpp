/*
 * Shows the sets of the album as a book with one set to a page, which the player turns by arrows
 * or swipes, and enlarges a card on a tap. Two page objects take turns: one holds the current set,
 * the other the set just left, and both are moved between the leaves of the book for a turn and
 * laid down again after it. A turn in progress and an enlarged card lock each other out, and both
 * keep the menu from closing. Leaving a set, by turning or by closing, marks its cards as no
 * longer new.
 */
#include "cards/album/CardCollectionAlbumDetailMenu.h"

#include "engine/draw/Image.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/Text.h"
#include "engine/frame/Screen.h"
#include "engine/motion/Sequence.h"
#include "framework/sound/SoundExtension.h"
#include "framework/util/Children.h"
#include "player/fronts/TutorialFront.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/book/Book.h"
#include "ui/widgets/lists/PageSlider.h"

FIELDS_OF(CardCollectionAlbumCardProp, button, card, numRoot, numText)
FIELDS_OF(CardCollectionAlbumDetailSinglePage, header, notFinishedRoot, finishedRoot, cardRoot)
FIELDS_OF(CardCollectionAlbumDetailPageSwipe, minSwipeDistance)
FIELDS_OF_AFTER(CardCollectionAlbumDetailMenu, UIForm, closeButton, leftButton, rightButton,
                blackMaskButton, theBook, flipBookScript, swipe, recentPage, otherPage, safeRoot,
                pageDots, blackMask, enlargedCard, infoForNotAccuiredCard)

namespace {
constexpr int CardsInALine = 3, CardsOnAPage = 9;
constexpr float FlipSeconds = 0.5f, EnlargeSeconds = 0.5f, EnlargedScale = 2;
constexpr float LowTipHeight = -580;
constexpr const char* Paper = "AlbumAtlas[page]";

CardCollectionManager& Album() {
    return CardCollectionManager::Instance();
}

// The parent comes first, since the page is then stretched to fill it. The rotation is cleared
// because the page may come from a leaf that was turned.
void PutUnder(const Component& page, const Component& leaf) {
    page.GetObject().SetParent(&leaf.GetObject());
    page.GetTransform().FillParent();
    page.GetTransform().SetRotation(0);
}
}  // namespace

// ---- A page

void CardCollectionAlbumCardProp::ApplyInfo(const CardInfoData& shown, Action<> loaded) {
    // Keeps a pointer, not a copy, so the card's data must outlive the slot's use; enlarging the
    // card and LineHasCard read it later.
    info = &shown;
    const int copies = Album().GetCardNum(shown.ID);
    // Enlarge switches off the card of its slot, and slots are filled again and again, so each
    // filling switches it on.
    card->GetObject().SetActive(true);
    card->ApplyInfo(shown, copies > 0, std::move(loaded));
    // Counts the spare copies: 4 copies read +3. With one copy or none the whole label is hidden,
    // so the odd text for 0 copies is never seen.
    numRoot->SetActive(copies > 1);
    numText->SetText(Format("+{0}", copies - 1));
}

void CardCollectionAlbumDetailSinglePage::ApplyInfo(int groupID, LoadGate& loads,
                                                    Action<CardCollectionAlbumCardProp&> onCard) {
    header->Show(groupID, loads.Add());
    // Finished means that the set's reward was claimed. A full set whose reward still waits shows
    // the unfinished side.
    finishedRoot->SetActive(Album().GetGroupRewardIsClaimed(groupID));
    notFinishedRoot->SetActive(!finishedRoot->IsActiveSelf());
    // At most nine cards get a slot: a set of 7 fills 7, a set of 12 shows its first 9. The limit
    // also keeps the index into the cards below in range.
    const CardList& cards = Album().GetPools().GetSet(groupID);
    const auto slots = GameUtility::FillWithFirstChild<CardCollectionAlbumCardProp>(
        cardRoot->GetObject(), std::min(static_cast<int>(cards.size()), CardsOnAPage));
    // Replaces the former list, so LineHasCard sees only the slots of the set shown now.
    cardPropList.assign(slots.begin(), slots.end());
    for (std::size_t i = 0; i < slots.size(); ++i) {
        CardCollectionAlbumCardProp& slot = *slots[i];
        slot.ApplyInfo(*cards[i], loads.Add());
        slot.button->OnInit(On(&slot, [&slot, onCard] { onCard(slot); }));
    }
}

bool CardCollectionAlbumDetailSinglePage::LineHasCard(int line) const {
    for (int i = 0; i < std::ssize(cardPropList); ++i)
        if (i / CardsInALine == line && Album().GetCardNum(cardPropList[i]->GetInfo()->ID) > 0)
            return true;
    return false;
}

void CardCollectionAlbumDetailPageSwipe::EndDrag(PointerEvent& event) {
    // Dividing by the pixels per unit makes the least distance independent of the resolution. At 2
    // pixels per unit, a drag of 120 pixels to the left gives x = -60 and, if that is far enough,
    // turns one page forward. Drags that are at least as vertical as horizontal are ignored.
    const Vector2 way = (event.position - event.pressPosition) / Screen::PixelsPerUnit();
    if (way.Length() >= minSwipeDistance && std::abs(way.x) > std::abs(way.y))
        onSwipe(way.x > 0 ? -1 : 1);
}

// ---- The book

void CardCollectionAlbumDetailMenu::OnInit(UIGroup* group, const Action<>& ready,
                                           const Value& userData) {
    using Menu = CardCollectionAlbumDetailMenu;
    closeButton->OnInit(On(this, &Menu::OnEscapeBtnClicked));
    leftButton->OnInit(On(this, [this] { TurnPage(-1); }));
    rightButton->OnInit(On(this, [this] { TurnPage(1); }));
    blackMaskButton->OnInit(On(this, &Menu::PutBack));
    swipe->onSwipe = On(this, &Menu::TurnPage);
    // Each opening starts with no card enlarged; an observingCardProp left set would block turning
    // and closing.
    blackMask->GetObject().SetActive(false);
    enlargedCard->GetObject().SetActive(false);
    observingCardProp = nullptr;

    allGroupIDList.clear();
    pageDots->Clear();
    index = 0;
    for (const auto& [groupID, cards] : Album().GetPools().GetSets()) {
        // The user data names the set to open at. Its index is the size of the list before the set
        // is added; an ID that matches no set leaves the index at 0, the first page.
        if (groupID == userData.Or(0)) index = static_cast<int>(allGroupIDList.size());
        allGroupIDList.push_back(groupID);
        pageDots->Add();
    }
    pageDots->ChangeActiveDot(0, index);
    // Each set is the front of one sheet.
    theBook->SetPages(std::vector(2 * allGroupIDList.size(), Pictures::Find(Paper)));
    loads.Reset();
    // Fill reads the list at the current index, which an empty album does not have.
    if (!allGroupIDList.empty()) Fill(*recentPage);
    LayPagesDown();
    CenterForm::OnInit(group, ready, userData);
}

void CardCollectionAlbumDetailMenu::OnShowInit() {
    CenterForm::OnShowInit();
    GuideTargets targets{.owner = &Showing()};
    // If the first line has no owned card but the second does, the tip moves down to the low
    // height; otherwise the default stays. This relies on OnInit having filled the page.
    if (recentPage->LineHasCard(1) && !recentPage->LineHasCard(0)) targets.tipHeight = LowTipHeight;
    TutorialFront::Get().CheckAndShow(MergeGuideType::CardCollection_G3_S2, targets);
}

void CardCollectionAlbumDetailMenu::Fill(Page& page) {
    // Takes the set from the index, so the index and the swap of the pages must be settled before
    // the call.
    page.ApplyInfo(allGroupIDList[index], loads, On(this, &CardCollectionAlbumDetailMenu::Enlarge));
}

// Brings the book to rest, at the opening and after each turn: the current page lies on the right
// leaf, the other is parked off the book. The book has two pages for each set, so index 3 is its
// page 6.
void CardCollectionAlbumDetailMenu::LayPagesDown() {
    inFlippingAnim = false;
    theBook->SetRecentPage(2 * index);  // also when the book was covered in the middle of a turn
    PutUnder(*recentPage, *theBook->RightNext);
    PutUnder(*otherPage, *safeRoot);
    ShowArrows();
}

// The left arrow is hidden on the first set, the right one on the last, and both during a turn.
// The signed size keeps both hidden for an empty album as well.
void CardCollectionAlbumDetailMenu::ShowArrows() {
    leftButton->GetObject().SetActive(!inFlippingAnim && index > 0);
    rightButton->GetObject().SetActive(!inFlippingAnim && index + 1 < std::ssize(allGroupIDList));
}

void CardCollectionAlbumDetailMenu::TurnPage(int step) {
    const int to = index + step;
    // Swipes come here without passing the arrows, so the range has to be checked here too.
    if (inFlippingAnim || observingCardProp || to < 0 || to >= std::ssize(allGroupIDList)) return;
    SoundExtension::PlayAudio("SFX_TurnPage");
    // Must come before the index changes, as it concerns the set being left.
    Album().SetTargetGroupCardsNotNew(allGroupIDList[index]);
    // The exchange stores the new index and returns the old one: from 2 to 3 the dots get (2, 3).
    pageDots->ChangeActiveDot(std::exchange(index, to), to);
    // After the swap the spare page is filled with the new set, while the old set stays intact on
    // the other page for the turn.
    std::swap(recentPage, otherPage);
    Fill(*recentPage);
    inFlippingAnim = true;
    ShowArrows();

    // The earlier of the two sets is on the sheet that moves.
    PutUnder(step > 0 ? *otherPage : *recentPage, *theBook->Left);
    // Forward from 2 to 3, set 2 lies on the left leaf and set 3 on the right one; back from 3 to
    // 2, the new set 2 is on the left and the old set 3 on the right.
    PutUnder(step > 0 ? *recentPage : *otherPage, *theBook->RightNext);
    flipBookScript->PageFlipTime = FlipSeconds;
    // Until this runs, inFlippingAnim blocks further turns, enlarging and closing.
    const Action<> turned = On(Showing(), [this] { LayPagesDown(); });
    if (step > 0) {
        flipBookScript->FlipRightPageWithCB(turned);
    } else {
        flipBookScript->FlipLeftPageWithCB(turned);
    }
}

void CardCollectionAlbumDetailMenu::OnEscapeBtnClicked() {
    if (observingCardProp || inFlippingAnim) return;
    // TurnPage clears the marks only of sets that are turned away; the set open at closing gets
    // its turn here.
    if (!allGroupIDList.empty()) Album().SetTargetGroupCardsNotNew(allGroupIDList[index]);
    GameManager::UI->HideUIForm(this);
}

// ---- One card, large

void CardCollectionAlbumDetailMenu::Enlarge(CardCollectionAlbumCardProp& slot) {
    if (inFlippingAnim || observingCardProp) return;
    const CardInfoData& info = *slot.GetInfo();
    const bool isOwned = Album().GetCardNum(info.ID) > 0;
    // The record and the slot's mark are changed separately, because the page is not filled again
    // when a card is tapped.
    Album().SetCardIsNew(info.ID, false);
    slot.card->SetIsNewMark(false);
    // Set before the motion starts and cleared only when PutBack has finished, so the page cannot
    // be turned from under the large card.
    observingCardProp = &slot;
    infoForNotAccuiredCard->SetActive(false);

    Transform& card = enlargedCard->GetTransform();
    card.GetObject().SetActive(true);
    enlargedCard->ApplyInfo(info, isOwned);
    enlargedCard->cardBackImg->SetAlpha(1);  // nothing shines through a missing one
    // The large copy starts exactly over the small card at the same scale, and the small one is
    // switched off, so it looks as if the card itself rises.
    card.SetPosition(slot.card->GetTransform().GetPosition());
    card.SetScale(1);
    slot.card->GetObject().SetActive(false);
    blackMask->GetObject().SetActive(true);
    blackMask->SetAlpha(0);

    const auto arrive = [this, isOwned] {
        infoForNotAccuiredCard->SetActive(!isOwned);
        Showing().Unmask(GlobalMaskReason::Common);
    };
    // Blocks input during the motion, so that a tap on the dark background cannot start PutBack
    // halfway. The arrival lifts the mask, so each Mask here needs its Unmask there.
    Showing().Mask(GlobalMaskReason::Common);
    // Jump and growth run together for 0.5 s, then the background darkens for 0.3 s; after 0.8 s
    // the arrival shows the note for a card not owned.
    Showing().Own(Sequence(card)
                      .Append(Motion::Jump(card, {}, 0.2f, 1, EnlargeSeconds).Ease(Ease::InOutSine))
                      .Join(Motion::Scale(card, EnlargedScale, EnlargeSeconds))
                      .Append(Motion::Fade(*blackMask, 1, 0.3f))
                      .Call(On(Showing(), arrive)));
}

void CardCollectionAlbumDetailMenu::PutBack() {
    if (!observingCardProp) return;
    blackMask->GetObject().SetActive(false);
    Transform& card = enlargedCard->GetTransform();
    // Read from the slot now and not remembered from Enlarge, so the card flies to where its slot
    // is at this moment.
    const Vector2 home = observingCardProp->card->GetTransform().GetPosition();
    const auto arrive = [this] {
        enlargedCard->GetObject().SetActive(false);
        // The slot is released only on arrival, in one step with showing its card again; until
        // then turning and closing stay blocked.
        std::exchange(observingCardProp, nullptr)->card->GetObject().SetActive(true);
        Showing().Unmask(GlobalMaskReason::Common);
    };
    Showing().Mask(GlobalMaskReason::Common);
    Showing().Own(Sequence(card)
                      .Append(Motion::Move(card, home, EnlargeSeconds).Ease(Ease::InOutSine))
                      .Join(Motion::Scale(card, 1, EnlargeSeconds).Ease(Ease::InOutSine))
                      .Call(On(Showing(), arrive)));
}
