/*
 * Runs the screens of a card pack, from its map entrance through the offer to the menu that deals
 * the bought cards. The offer shrinks its cards to nothing on opening, deals them when the popup
 * has appeared, then turns the promised ones and sets all of them floating; inAnim holds back help
 * and purchase until then. An accepted purchase gathers the cards and passes the popup's pending
 * hide action on to the reward menu. That menu needs a token and an available album, spends the
 * token as it shows, and has finished sets checked after it is hidden.
 */
#include "offers/packs/guarantee/GuaranteeCardPackScreens.h"

#include "cards/CardCollectionManager.h"
#include "cards/CardCollectionModel.h"
#include "cards/tables/CardTables.h"
#include "cards/widgets/AlbumWidgets.h"
#include "cards/widgets/UISingleCard.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/Pointer.h"
#include "engine/scene/Routine.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/HandOver.h"
#include "framework/steps/TaskComponent.h"
#include "offers/catalogue/TakeOffer.h"
#include "player/items/GameExtension.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "tables/ProductNameType.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/FormChain.h"
#include "ui/widgets/countdown/TimeUp.h"
#include "ui/widgets/prompts/ItemPromptBox.h"
#include "ui/widgets/prompts/PromptBox.h"

FIELDS_OF(GuaranteeCardPackCard, singleCard, albumPropRoot, completedInfo, setButton, cardNewEffect)
FIELDS_OF_AFTER(GuaranteeCardPackMenu, Popup, helpButton, purchaseButton, infoTexts, promisedText,
                restText, cards, deckTrans, priceText, itemPromptBox)
FIELDS_OF_AFTER(GuaranteeCardPackRewardMenu, Popup, blackBg, deal, collectButton)

namespace {
constexpr ProductNameType Product = ProductNameType::GuaranteeCardPack_499;
constexpr int CardsInARow = 3;
// The turn starts just as the deal ends: the sixth card waits 0.1 * 5 + 0.2 = 0.7 seconds and
// travels for 0.3, which makes 1. A slower deal or more cards would need a later turn.
constexpr float DealSeconds = 0.3f, TurnAfter = 1, FloatAfter = 0.9f;
// The sixth card sets off after 0.05 * 5 = 0.25 seconds and arrives at 0.65, so the hand-over at
// 0.8 finds all of them gathered.
constexpr float GatherSeconds = 0.4f, HandOverAfter = 0.8f, ResultAfter = 1.8f;

CardCollectionManager& Album() {
    return CardCollectionManager::Instance();
}

// Saves the stamp before firing the event, so that listeners such as the map entrance find the
// record already updated.
void MarkTaken() {
    CardCollectionModel& model = CardCollectionModel::Instance();
    model.Data.lastBuyGuaranteeCardPack = TimeUtil::GetRecentTimeStampInSeconds();
    model.SaveToLocal();
    GameManager::Event->Fire(CommonEventType::GuaranteeCardPackBuy);
}
}  // namespace

std::int64_t GuaranteeCardPackEntrance::EndTime() const {
    // Zero stands for having no schedule.
    return Album().GuaranteeCardPackScheduleInfo().value_or(0);
}

// ---- A card

void GuaranteeCardPackCard::InitAsRandomCard() {
    singleCard->InitCardAsRandomCard();
    albumPropRoot->GetObject().SetActive(false);
    // The card widgets are used again at each opening, so an earlier sparkle has to be cleared
    // along with the set's header.
    sparkle.Stop();
}

void GuaranteeCardPackCard::TurnInto(const CardInfoData& card, float delay) {
    singleCard->ApplyInfo(card, true);
    singleCard->SetIsNewMark(true);
    // The face is filled in first and then hidden, so the flip reveals the right card. What
    // belongs to the set waits for the callback, or it would give the card away early.
    singleCard->TurnToFaceDown();
    singleCard->AnimateToFaceUp_GuaranteenCardPackVersion(
        delay, On(this, [this, groupID = card.cardGroup] {
            sparkle.Play(*cardNewEffect, 0.5f);
            albumPropRoot->GetObject().SetActive(true);
            albumPropRoot->Show(groupID);
            Text& count = *albumPropRoot->progressBar->progressText;
            // The blinking below loops without end, so one left from an earlier showing must be
            // killed before the alphas are reset, or it would go on changing them.
            Motion::Kill(*completedInfo);
            Motion::Kill(count);
            completedInfo->alpha = 0;
            count.SetAlpha(1);
            // Only a set that lacks exactly one card would be completed by this one. If both
            // promised cards belong to a set that lacks two, neither blinks.
            if (Album().GetGroupProgress(groupID).Missing() != 1) return;
            Motion::Fade(*completedInfo, 1, 1.2f).Ease(Ease::InOutQuint).Loops(-1, Loop::Yoyo);
            // Same length and easing as the fade above but in the opposite direction, so the
            // message and the count take turns in one place.
            Motion::Fade(count, 0, 1.2f).Ease(Ease::InOutQuint).Loops(-1, Loop::Yoyo);
        }));
}

// ---- The offer

bool GuaranteeCardPackMenu::CanOpen() {
    return Album().IsGuaranteeCardPackOnOffer();
}

void GuaranteeCardPackMenu::OnOpen(const Value&) {
    // Stays true until StartCardsIdleAnim clears it. Meanwhile the help button does nothing, while
    // a tap on the price can be remembered.
    inAnim = true;
    buysOnceDealt = false;
    Bind(helpButton, On(this, [this] {
             if (!inAnim) GameManager::UI->ShowUIFormWithGlobalMask<GuaranteeCardPackInfoMenu>();
         }));
    Bind(purchaseButton, &GuaranteeCardPackMenu::OnPurchaseButtonClicked);
    GameExtension::SetPriceFromProduct(*priceText, Product);
    CountDownTo(Album().GuaranteeCardPackScheduleInfo().value_or(0));
    itemPromptBox->HidePromptBox();
    infoTexts->alpha = 0;
    purchaseButton->GetObject().SetActive(false);
    for (const auto& card : cards) {
        Motion::Kill(card->GetObject());
        card->InitAsRandomCard();
        // A scale of zero also marks the card as not yet dealt, which OnPopUpAnimCompleted relies
        // on.
        card->GetTransform().SetScale(0);
    }
}

void GuaranteeCardPackMenu::OnPopUpAnimCompleted() {
    // OnOpen sets every scale to zero, so a positive one means that the deal has begun and must
    // not start over. The list of cards must not be empty here.
    if (cards.front()->GetTransform().GetScale().x > 0) return;  // it was only uncovered
    for (int i = 0; i < std::ssize(cards); ++i) {
        Transform& card = cards[i]->GetTransform();
        // Cards follow each other by 0.1 seconds, and the second row waits 0.2 more. Card 2 starts
        // at 0.2 and card 3 at 0.5. The division has to stay between integers, since it yields the
        // row.
        const float delay = 0.1f * i + 0.2f * static_cast<float>(i / CardsInARow);
        card.SetPosition(deckTrans->GetPosition());
        card.SetScale(0.2f);
        Motion::MoveLocal(card, {}, DealSeconds).Ease(Ease::OutCubic).Delay(delay);
        Motion::Scale(card, 1, DealSeconds).Ease(Ease::OutBack).Delay(delay);
    }
    Showing().Own(Sequence(*this)
                      .Wait(TurnAfter)
                      .Call(On(this, &GuaranteeCardPackMenu::TurnPromisedCards))
                      .Wait(FloatAfter)
                      .Call(On(this, &GuaranteeCardPackMenu::StartCardsIdleAnim)));
}

void GuaranteeCardPackMenu::TurnPromisedCards() {
    Showing().Own(Motion::Fade(*infoTexts, 1, 0.3f));
    AlbumLook::Pop(purchaseButton->GetTransform(), 0.5f);
    const auto [first, second] = Album().GetGuaranteeCardPackPreviewFirstAndSecondCard();
    const int promised[] = {first, second};
    // Who lacks only cards of the highest stars may be promised one, or none.
    const auto count = std::ranges::count_if(promised, [](int id) { return id > 0; });
    for (const auto& text : {promisedText, restText})
        text->SetParameterValue("0", std::to_string(count));
    for (int i = 0; i < std::ssize(promised); ++i) {
        const CardInfoData* card = TableOf<DTCardConfig>()->GetCardInfoData(promised[i]);
        // An id without a card leaves its slot as a random card, and the next one does not move
        // up. With ids 0 and 12 the first slot stays as it is, the second turns, and the texts say
        // 1.
        if (!card) continue;
        GuaranteeCardPackCard& slot = *cards[i];
        slot.TurnInto(*card, 0.1f * i);
        // The set and its reward are looked up at the tap, so the prompt shows the reward for the
        // album's upgrade level at that moment. If the set is no longer found, the tap does
        // nothing.
        Bind(slot.setButton, On(this, [this, &slot, groupID = card->cardGroup] {
                 const CardCollectionGroupData* set = Album().GetGroupData(groupID);
                 if (!set) return;
                 itemPromptBox->Init(set->GetGroupReward(Album().AlbumUpgradeLevel()));
                 itemPromptBox->ShowPromptBox(PromptBoxShowDirection::Up,
                                              slot.setButton->GetTransform().GetPosition());
             }));
    }
}

void GuaranteeCardPackMenu::StartCardsIdleAnim() {
    // Somebody who taps the price twice buys once the finger rests, unless it closes the popup.
    if (buysOnceDealt && (Pointer::IsTappingOn() || DelayButton::GetAnyDelayButtonIsPressed())) {
        // Looks again every 0.1 seconds while a finger is down. inAnim stays true for that time,
        // so help remains blocked too.
        Showing().Own(
            Sequence(*this).Wait(0.1f).Call(On(this, &GuaranteeCardPackMenu::StartCardsIdleAnim)));
        return;
    }
    // Has to be cleared before the remembered purchase, which would otherwise be taken for another
    // early tap and only be noted again.
    inAnim = false;
    if (buysOnceDealt && cachedTransform->IsActive()) return OnPurchaseButtonClicked();
    // The second row starts between the cards of the first: cards 0 to 2 wait 0, 0.3 and 0.6
    // seconds, cards 3 to 5 wait 0.15, 0.45 and 0.75.
    for (int i = 0; i < std::ssize(cards); ++i)
        Showing().Own(Motion::MoveLocal(*cards[i], {0, 10}, 2)
                          .Ease(Ease::InOutSine)
                          .Loops(-1, Loop::Yoyo)
                          .Delay(0.3f * (i < CardsInARow ? i : i - 2.5f)));
}

// Who looks at the promised cards may still take them, unless the album itself has closed.
void GuaranteeCardPackMenu::OnTimeOver() {
    if (Album().CanOpenPacks()) ShowLastChance(*countdownTimer);
}

void GuaranteeCardPackMenu::OnPurchaseButtonClicked() {
    if (inAnim) {
        // The |= keeps a tap that was already noted, even if a later one comes while the pointer
        // is still down.
        buysOnceDealt |= !Pointer::IsTappingOn();
        return;
    }
    if (!Album().CanOpenPacks())
        return HideThisForm();  // the album that lacks the cards has closed
    // The callback holds nothing of this popup, so it can record the purchase even if the popup
    // has gone. When the offer is not taken, the cards stay where they are.
    if (!TakeOffer(Product, [] { MarkTaken(); })) return;
    inAnim = true;
    Showing().Mask(GlobalMaskReason::GuaranteeCardPackAnim);
    for (int i = 0; i < std::ssize(cards); ++i) {
        Transform& card = cards[i]->GetTransform();
        cards[i]->albumPropRoot->GetObject().SetActive(false);
        cards[i]->singleCard->HideStarsAndNewMark();
        // The floating never ends by itself and would pull against the gathering. Move works in
        // world space, unlike the MoveLocal of the deal, so all cards meet at one point.
        Motion::Kill(cards[i]->GetObject());
        Motion::Move(card, {}, GatherSeconds).Ease(Ease::OutCubic).Delay(0.05f * i);
        Motion::Scale(card, 0.6f, GatherSeconds).Ease(Ease::OutCubic).Delay(0.05f * i);
    }
    GameManager::Task->AddDelayTriggerTask(HandOverAfter,
                                           On(Showing(), [this] { HandOverToRewardMenu(); }));
}

// If that menu fails to show, the token waits for the next visit of the map.
void GuaranteeCardPackMenu::HandOverToRewardMenu() {
    // The action is taken out before the popup hides, so that hiding does not run it and whatever
    // waits on it continues after the reward menu instead.
    const HandOver rest(onHideCompleteAction.Take());
    GameManager::UI->HideUIForm(this);
    FormChain::ShowNext(rest, "GuaranteeCardPackRewardMenu");
}

bool GuaranteeCardPackInfoMenu::CanOpen() {
    return Album().GuaranteeCardPackScheduleInfo().has_value();
}

void GuaranteeCardPackInfoMenu::OnOpen(const Value&) {
    CountDownTo(Album().GuaranteeCardPackScheduleInfo().value_or(0));
}

// ---- The cards that were bought

bool GuaranteeCardPackRewardMenu::HasPackToOpen() {
    return CardCollectionModel::Instance().Data.pendingGuaranteeCardPackToken > 0 &&
           Album().IsAvailable() && !Album().GetPools().GetCards().empty();
}

void GuaranteeCardPackRewardMenu::OnOpen(const Value&) {
    // Collecting may have faded the background out in an earlier showing. The fade is killed
    // before the alpha is restored, or it could darken or clear the screen at the wrong time.
    Motion::Kill(*blackBg);
    blackBg->SetAlpha(1);
    collectButton->GetObject().SetActive(false);
    Bind(collectButton, On(this, [this] {
             // Hidden at the first tap, so the flight to the receiver cannot be started twice.
             collectButton->GetObject().SetActive(false);
             // A set's reward takes the darkness over.
             if (Album().GetFirstFinishedNotClaimedGroup() == -1) Motion::Fade(*blackBg, 0, 0.2f);
             deal->AnimateCardToReceiver(On(Showing(), [this] {
                 GameManager::UI->HideUIForm(this, [] { Album().CheckFinishRewards(); });
             }));
         }));
}

void GuaranteeCardPackRewardMenu::OnShowInit() {
    Popup::OnShowInit();
    deal->ResetDisplay();
    // The token is spent as the cards are dealt, not by the collect button, which only sends them
    // off and closes the menu. The display is reset first, so that no earlier deal shows through.
    deal->ShowCards(Album().SpendGuaranteeCardPackToken(), true);
    GameManager::Task->AddDelayTriggerTask(ResultAfter, On(Showing(), [this] {
                                               deal->ShowTotalProgress();
                                               AlbumLook::Pop(collectButton->GetTransform(), 0.3f);
                                           }));
}

void GuaranteeCardPackRewardMenu::OnRelease() {
    deal->ResetDisplay();
    Popup::OnRelease();
}
