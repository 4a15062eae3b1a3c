/*
 * Lets the player unfold one card set, pick a card from it and pass that card to the confirm
 * question. The screen is rebuilt from three values: the unfolded set, the selected card, both 0
 * for none, and the filter for owned cards. RefreshCardGroups stacks the headers and leaves room
 * for the grid, ShowCards fills the grid, and OnCardSelected settles the choice and the buttons.
 * Folding and filtering go through RefreshAround, which corrects the scroll position after the
 * layout has changed.
 */
#include "cards/jokers/JokerSelectionMenuV2.h"

#include <algorithm>

#include "cards/CardCollectionManager.h"
#include "cards/jokers/JokerConversionScreens.h"
#include "cards/tables/CardTables.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/LayoutGroups.h"
#include "engine/ui/ScrollView.h"
#include "framework/steps/TaskComponent.h"
#include "framework/util/Children.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF(JokerSelectionMenuCardSelector, card, selectBox, selectedEffect)
FIELDS_OF(JokerSelectionMenuCardPreviewGroupV2, header, clickArea, arrowUp, arrowDown)
FIELDS_OF_AFTER(JokerSelectionMenuV2, Popup, helpButton, selectButton, grayButton,
                ignoreOwnedCardToggle, ignoreOwnedCardToggleSelectedIcon, expiredTextObject,
                groupScroll, column, groupRoot, cardGrid)

namespace {
constexpr int CardsInARow = 3;
constexpr float GroupHeight = 170, CardRowHeight = 340;
constexpr float FocusSeconds = 0.3f, DealStagger = 0.05f, DealtScale = 0.9f;

CardCollectionManager& Album() {
    return CardCollectionManager::Instance();
}

// The card stays invisible for its delay, jumps to 0.4, grows to 1 and settles at 0.9, the scale
// that ShowCards sets directly when it does not deal. Killing the old motion first keeps an
// unfinished deal from changing the scale of a reused card.
void DealIn(Transform& card, float delay) {
    Motion::Kill(card);
    card.SetScale(0);
    Sequence(card)
        .Wait(delay)
        .Call(On(&card, [&card] { card.SetScale(0.4f); }))
        .Append(Motion::Scale(card, 1, 0.15f))
        .Append(Motion::Scale(card, DealtScale, 0.1f));
}
}  // namespace

void JokerSelectionMenuV2::OnOpen(const Value&) {
    Bind(helpButton, On(this, [this] { help.ShowJokerPage(*this); }));
    Bind(ignoreOwnedCardToggle, &JokerSelectionMenuV2::OnSwitchIgnoreOwnedCard);
    Bind(selectButton, &JokerSelectionMenuV2::OnSelectButtonClicked);
    Bind(grayButton, On(this, [this] {
             UIExtension::ShowWeakHint("UI.Card.JokerCardWeakHint.Select",
                                       grayButton->GetTransform().GetPosition());
         }));
    expiredTextObject->SetActive(false);
    countdownTimer->GetObject().SetActive(true);
    if (const auto* season = Album().GetRecentScheduleInfo())
        CountDownTo(season->EndMomentTimeStamp());

    // The filter outlives a showing, and with a full collection it would hide every card. This can
    // only switch it off, never on.
    ignoreOwnedCard &= !Album().IsAllCardsCollected();
    const auto& sets = Album().GetPools().GetSets();
    const auto groups = GameUtility::FillWithFirstChild<Group>(groupRoot->GetObject(),
                                                               static_cast<int>(sets.size()));
    loadedGroups.assign(groups.begin(), groups.end());
    unfoldedGroupID = selectedCardID = 0;
    auto group = groups.begin();
    for (const auto& set : sets) {
        (*group)->header->Show(set.first);
        Bind((*group++)->clickArea,
             On(this, [this, groupID = set.first] { OnGroupClicked(groupID); }));
        // The first set with a listed card starts unfolded; if there is none, the id stays 0.
        if (unfoldedGroupID == 0 && !GetListedCards(set.first).empty()) unfoldedGroupID = set.first;
    }
    RefreshCardGroups(true);
    groupScroll->SetNormalized({0, 1});
}

void JokerSelectionMenuV2::OnTimeOver() {
    expiredTextObject->SetActive(true);
    countdownTimer->GetObject().SetActive(false);
}

void JokerSelectionMenuV2::OnEscapeBtnClicked() {
    if (!help.Close()) HideThisForm();
}

CardList JokerSelectionMenuV2::GetListedCards(int groupID) const {
    // This is a copy, so the filter below leaves the pool's own set untouched.
    CardList cards = Album().GetPools().GetSet(groupID);
    if (ignoreOwnedCard)
        std::erase_if(cards,
                      [](const CardInfoData* card) { return Album().GetCardNum(card->ID) > 0; });
    return cards;
}

void JokerSelectionMenuV2::RefreshCardGroups(bool deals) {
    ignoreOwnedCardToggleSelectedIcon->SetActive(ignoreOwnedCard);
    // A set that the filter has emptied cannot stay unfolded. This must precede ShowCards, which
    // fills the grid from the same id.
    if (GetListedCards(unfoldedGroupID).empty()) unfoldedGroupID = 0;
    ShowCards(deals);
    float depth = 0;
    for (const auto& group : loadedGroups) {
        const int groupID = group->header->GetGroupID();
        const int listed = static_cast<int>(GetListedCards(groupID).size());
        group->GetObject().SetActive(listed > 0);
        if (listed == 0) continue;
        group->arrowUp->SetActive(groupID == unfoldedGroupID);
        group->arrowDown->SetActive(groupID != unfoldedGroupID);
        group->GetTransform().SetAnchoredPosition({0, -depth});
        depth += GroupHeight;
        if (groupID != unfoldedGroupID) continue;
        cardGrid->GetTransform().SetAnchoredPosition({0, -depth});
        // Rows are rounded up: 7 cards give (7 + 2) / 3 = 3 rows, or 1020. If the first set is
        // unfolded, its header takes 170 more and the next header lies at -1190.
        depth += CardRowHeight * static_cast<float>((listed + CardsInARow - 1) / CardsInARow);
    }
    column->SetHeight(depth);
}

void JokerSelectionMenuV2::ShowCards(bool deals) {
    const CardList cards = GetListedCards(unfoldedGroupID);
    const auto shown = GameUtility::FillWithFirstChild<Selector>(cardGrid->GetObject(),
                                                                 static_cast<int>(cards.size()));
    selectors.assign(shown.begin(), shown.end());
    for (std::size_t i = 0; i < cards.size(); ++i) {
        const int cardID = cards[i]->ID;
        shown[i]->card->ApplyInfo(*cards[i], true);
        shown[i]->card->SetIsNewMark(Album().GetCardNum(cardID) == 0);
        Bind(shown[i]->selectBox, On(this, [this, cardID] { OnCardSelected(cardID); }));
        Transform& card = shown[i]->GetTransform();
        if (deals) {
            DealIn(card, DealStagger * static_cast<float>(i + 1));
        } else {
            // A deal may still be running on this card and would overwrite the scale.
            Motion::Kill(card);
            card.SetScale(DealtScale);
        }
    }
    if (deals) {
        const auto giveFree = [this] { Showing().Unmask(GlobalMaskReason::Common); };
        Showing().Mask(GlobalMaskReason::Common);
        // Taps are held back for 0.05 seconds a card. With 9 cards that is 0.45, the moment at
        // which the last one starts to appear.
        GameManager::Task->AddDelayTriggerTask(DealStagger * static_cast<float>(cards.size()),
                                               On(Showing(), giveFree));
    }
    cardGrid->Rebuild();
    // Comes after selectors has been refilled, because cards and selectors are matched by index.
    // It also drops a choice that is no longer listed.
    OnCardSelected(selectedCardID);
}

// Keeps a set where the player sees it while others above it fold, come or go.
void JokerSelectionMenuV2::RefreshAround(int groupID, bool deals) {
    const Group* group = FindGroup(groupID);
    const float before = group ? group->GetTransform().GetAnchoredPosition().y : 0;
    RefreshCardGroups(deals);
    // With no set to hold in place, as for id 0, the refresh is all that happens.
    if (!group) return;
    // A focus move from an earlier click would otherwise go on and undo the correction.
    Motion::Kill(*column);
    // If a set above folds and takes 1020 with it, this header goes from -1360 to -340. The
    // difference is -1020, and moving the column by that much leaves the header where it was on
    // screen. A set that has dropped out is not repositioned, so the column stays put.
    const float sunk = before - group->GetTransform().GetAnchoredPosition().y;
    column->SetAnchoredPosition(column->GetAnchoredPosition() + Vector2(0, sunk));
}

const JokerSelectionMenuV2::Group* JokerSelectionMenuV2::FindGroup(int groupID) const {
    for (const auto& group : loadedGroups)
        if (group->header->GetGroupID() == groupID) return group.Get();
    return nullptr;
}

void JokerSelectionMenuV2::OnGroupClicked(int groupID) {
    unfoldedGroupID = groupID == unfoldedGroupID ? 0 : groupID;
    RefreshAround(groupID, true);
    if (unfoldedGroupID == 0) return;

    // The header was just clicked, so its set is among loadedGroups and FindGroup finds it.
    const float depth = -FindGroup(groupID)->GetTransform().GetAnchoredPosition().y;
    const float hidden = column->GetSize().y - groupScroll->GetTransform().GetSize().y;
    // The header goes to the top of the view, but not past the end of the column. With 800 hidden,
    // a header at depth 1360 gives a target of 800; from a position of 500 the column rises by
    // 300. A column shorter than the view has the target 0.
    const float rise = std::min(depth, std::max(hidden, 0.0f)) - column->GetAnchoredPosition().y;
    Motion::MoveLocal(*column, column->GetLocalPosition() + Vector2(0, rise), FocusSeconds);
}

// A card that is no longer listed cannot stay chosen.
void JokerSelectionMenuV2::OnCardSelected(int cardID) {
    const CardList cards = GetListedCards(unfoldedGroupID);
    selectedCardID = std::ranges::count(cards, cardID, &CardInfoData::ID) > 0 ? cardID : 0;
    for (std::size_t i = 0; i < selectors.size() && i < cards.size(); ++i)
        selectors[i]->selectedEffect->SetActive(cards[i]->ID == selectedCardID);
    selectButton->GetObject().SetActive(selectedCardID != 0);
    grayButton->GetObject().SetActive(selectedCardID == 0);
}

void JokerSelectionMenuV2::OnSwitchIgnoreOwnedCard() {
    ignoreOwnedCard = !ignoreOwnedCard;
    // The id is passed by value, so the set can still be looked up even if the refresh folds it.
    RefreshAround(unfoldedGroupID, false);
}

void JokerSelectionMenuV2::OnSelectButtonClicked() {
    const auto closeAfterUse = [this](JokerConfirmMenuV2& question) {
        // The question uses onUsed only after a joker has been spent, so giving up leaves this
        // menu open.
        question.onUsed = On(Showing(), [this] { GameManager::UI->HideUIForm(this); });
    };
    GameManager::UI->ShowUIFormWithGlobalMask<JokerConfirmMenuV2>(On(Showing(), closeAfterUse), {},
                                                                  selectedCardID);
}
