/*
 * Deals the cards of opened packs onto the screen, turns them over and sends them into the album.
 * ResetDisplay clears the last deal, ShowCards lays out and turns the new one, and
 * AnimateCardToReceiver collects it. The list of shown cards links these steps: ShowCards fills
 * it, collecting reads it, and resetting empties it. Border, set progress and effects wait until a
 * card has turned, so that its back gives nothing away.
 */
#include "cards/widgets/CardDeal.h"

#include "engine/draw/Image.h"
#include "engine/motion/Sequence.h"
#include "framework/util/Children.h"

FIELDS_OF(CardRarityBorderEffect, borderImg)
FIELDS_OF(CardPropInCardRewardMenu, singleCard, setProgress, rarityBorder, newCardEffect)
FIELDS_OF(CardDeal, cardRoot, cardStartTrans, totalProgressRoot, receiver, newCardCrackEffect)

namespace {
constexpr Vector2 CardStep{330, 500};
constexpr float ThreeRowScale = 0.8f;
constexpr float DealSeconds = 0.3f, DealStagger = 0.1f, TurnAfter = 0.5f;
constexpr float CollectSeconds = 0.3f, CollectStagger = 0.05f;
constexpr float SparkleSeconds = 1, FireworkSeconds = 1.5f;

std::vector<int> RowsFor(int count) {
    // Up to three cards share one row, and a count of 0 gives one empty row. Otherwise the upper
    // of two rows takes the odd card: five become 3 and 2.
    if (count <= 3) return {count};
    if (count == 7) return {2, 3, 2};
    return {(count + 1) / 2, count / 2};
}

std::vector<Vector2> PlacesFor(int count) {
    const std::vector<int> rows = RowsFor(count);
    std::vector<Vector2> places;
    // Rows are centred around the origin in steps of CardStep. Five cards get y = 250 with x =
    // -330, 0 and 330, then y = -250 with x = -165 and 165.
    float y = static_cast<float>(rows.size() - 1) / 2;
    for (const int cards : rows) {
        for (int i = 0; i < cards; ++i)
            places.push_back(Vector2(i - static_cast<float>(cards - 1) / 2, y) * CardStep);
        y -= 1;
    }
    return places;
}
}  // namespace

void CardRarityBorderEffect::SetRarity(int star) {
    // The blinking below has no end of its own, so it must be stopped before the border is hidden
    // or given another colour.
    Motion::Kill(*borderImg);
    borderImg->GetObject().SetActive(star >= 4);
    if (star < 4) return;
    borderImg->SetColour(Colour::Hex(star == 4 ? 0xa303ff : star == 5 ? 0xff9000 : 0xffffff));
    Motion::Fade(*borderImg, 0.2f, 1).Ease(Ease::InCubic).Loops(-1, Loop::Yoyo);
}

// ---- One card

void CardPropInCardRewardMenu::ApplyInfo(const CardBatchOpenResultEntry& entry, Action<> loaded) {
    singleCard->ApplyInfo(*entry.cardInfo, true, std::move(loaded));
    singleCard->SetIsNewMark(entry.isNew);
    // The prop may still show the border and progress of an earlier card.
    HideBorderAndProgress();
    sparkle.Stop();
}

void CardPropInCardRewardMenu::Reveal(const CardBatchOpenResultEntry& entry) {
    rarityBorder->SetRarity(entry.cardInfo->cardType);
    setProgress->GetObject().SetActive(true);
    // The bar first takes the state before this card, because AnimateTo counts up from what is
    // shown. With 8 of 9 before and 9 after, it shows 8/9 and fills up. A set that was already
    // full needs no motion.
    setProgress->Show({entry.before, entry.total});
    if (entry.before < entry.total) setProgress->AnimateTo({entry.after, entry.total});
}

void CardPropInCardRewardMenu::HideBorderAndProgress() {
    // Any star below 4 hides the border and ends its blinking.
    rarityBorder->SetRarity(0);
    setProgress->GetObject().SetActive(false);
}

void CardPropInCardRewardMenu::PlayNewCardEffect() {
    sparkle.Play(*newCardEffect, SparkleSeconds);
}

// ---- All of them

void CardDeal::ResetDisplay() {
    // The list is emptied before the loop, so no released card stays in it.
    for (const auto& prop : std::exchange(shown, {})) {
        Motion::Kill(prop->GetObject());
        prop->HideBorderAndProgress();
        prop->singleCard->OnRelease();
    }
    GameUtility::FillWithFirstChild(cardRoot->GetObject(), 0);
    receiver->Load();
    firework.Stop();
    totalProgressRoot->GetObject().SetActive(false);
    // Keeps the total as it is now, from which ShowTotalProgress later counts up. For a visible
    // rise, the cards must be credited between the two calls.
    totalProgressRoot->Show(CardCollectionManager::Instance().GetTotalCardCollectProgress());
}

void CardDeal::ShowCards(const ReceivedCards& cards, bool withAnimation) {
    // Cards beyond MostCards are not shown.
    const int count = std::min(static_cast<int>(cards.size()), MostCards);
    const std::vector<Vector2> places = PlacesFor(count);
    cardRoot->SetScale(count == MostCards ? ThreeRowScale : 1);
    const auto props =
        GameUtility::FillWithFirstChild<CardPropInCardRewardMenu>(cardRoot->GetObject(), count);
    shown.assign(props.begin(), props.end());
    for (int i = 0; i < count; ++i) {
        CardPropInCardRewardMenu& prop = *props[i];
        // Each card starts 0.1 s after the one before. The third leaves at 0.2 s, lands at 0.5 s
        // and begins to turn at 0.7 s.
        const float delay = DealStagger * i;
        prop.ApplyInfo(cards[i]);
        prop.singleCard->TurnToFaceDown();
        prop.singleCard->AnimateToFaceUp(
            withAnimation ? TurnAfter + delay : 0,
            On(&prop, [this, &prop, entry = cards[i]] { OnTurned(prop, entry); }));

        Transform& place = prop.GetTransform();
        place.SetScale(withAnimation ? 0 : 1);
        place.SetLocalPosition(places[i]);
        if (!withAnimation) continue;
        // Replaces the final place set above with the common start, from where the card flies back
        // to it.
        place.SetPosition(cardStartTrans->GetPosition());
        Motion::MoveLocal(place, places[i], DealSeconds).Ease(Ease::InOutSine).Delay(delay);
        Motion::Scale(place, 1, DealSeconds).Ease(Ease::InOutSine).Delay(delay);
    }
}

void CardDeal::OnTurned(CardPropInCardRewardMenu& prop, const CardBatchOpenResultEntry& entry) {
    prop.Reveal(entry);
    if (!entry.isNew) return;
    prop.PlayNewCardEffect();
    // All cards share this effect, so new cards that turn while it is active do not restart it.
    // The sparkle above belongs to each card.
    if (!newCardCrackEffect->IsActiveSelf()) firework.Play(*newCardCrackEffect, FireworkSeconds);
}

void CardDeal::ShowTotalProgress() {
    totalProgressRoot->GetObject().SetActive(true);
    totalProgressRoot->AnimateTo(CardCollectionManager::Instance().GetTotalCardCollectProgress());
}

void CardDeal::AnimateCardToReceiver(Action<> done, bool receiverStays) {
    // Has to come before the slide is built, since it ends motions on the receiver.
    receiver->SnapReceiverToOffScreen();
    totalProgressRoot->GetObject().SetActive(false);
    float lastStart = 0;
    for (int i = 0; i < std::ssize(shown); ++i) {
        lastStart = CollectStagger * i;
        shown[i]->HideBorderAndProgress();
        receiver->Take(shown[i]->GetTransform(), CollectSeconds).Delay(lastStart);
    }
    Sequence slide(*receiver->cardReceiver);
    // The slide lasts until just after the last card lands. With five cards the last one starts at
    // 0.2 s and lands at 0.5 s, and the receiver stops at 0.6 s. Without cards it still slides,
    // and the callback still follows.
    slide.Append(receiver->SlideIn(0.4f + lastStart));
    if (!receiverStays) slide.Wait(0.05f).Append(receiver->SlideOut(0.2f));
    slide.OnComplete(std::move(done));
}
