/*
 * Shows a card's two sides by rotating one root and switching the images on it. ApplyInfo,
 * InitCardAsRandomCard and TurnToFaceDown put the card in a resting state; the two animations
 * build a sequence and hand it to PlayTurn, whose steps call CheckCardFace to swap sides on the
 * way. All of them reach ShowSide, which needs isCollected to be set first, since a missing card
 * shows its back even when face up.
 */
#include "cards/widgets/UISingleCard.h"

#include "cards/CardCollectionManager.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "framework/sound/SoundExtension.h"
#include "services/language/LocalizedText.h"

FIELDS_OF(UISingleCard, cardRotateRoot, cardBackImg, cardFrontImg, extraInfoInFrontRoot,
          starListYellow, starListGray, cardNameLocalize, isNewMark, shinyOnNewMark)

namespace {
constexpr float CardNameFontSizeSingleLine = 34, CardNameFontSizeMultiLine = 30;
constexpr float HalfTurnSeconds = 0.3f, SpinSeconds = 0.6f;

void ShowStars(const std::vector<Ref<SceneObject>>& stars, int count) {
    for (int i = 0; i < std::ssize(stars); ++i) stars[i]->SetActive(i < count);
}

Vector3 AboutY(float degrees) {
    return {0, degrees, 0};
}
}  // namespace

// Translates first, because the size is chosen from the translated words. Only a written break
// counts: "Red<br>Barn" gets 30, while a long name without a break keeps 34, even if it wraps.
void AdaptCardNameFontSize(LocalizedText& name) {
    name.OnLocalize(true);
    const std::string& words = name.MainTranslation();
    const bool hasBreak = words.find("<br>") != words.npos || words.find('\n') != words.npos;
    name.Target().SetFontSize(hasBreak ? CardNameFontSizeMultiLine : CardNameFontSizeSingleLine);
}

void UISingleCard::ApplyInfo(const CardInfoData& card, bool haveCollected, Action<> loaded) {
    CardCollectionManager& album = CardCollectionManager::Instance();
    isCollected = haveCollected;
    LoadBack();
    if (haveCollected) {
        face.Load(*cardFrontImg, album.GetCardName(card.cardImage), std::move(loaded), false);
    } else {
        face.Release();
    }
    // With cardType 3, a collected card lights three yellow stars and no grey one; a missing card
    // does the reverse.
    ShowStars(starListYellow, haveCollected ? card.cardType : 0);
    ShowStars(starListGray, haveCollected ? 0 : card.cardType);
    cardNameLocalize->SetTerm(card.cardNameTerm);
    AdaptCardNameFontSize(*cardNameLocalize);
    SetIsNewMark(album.GetCardIsNew(card.ID));
    // A turn may still be running when a card is reused. Its steps would go on rotating the root,
    // and the mark could keep the scale of 0 that PlayTurn gave it.
    Motion::Kill(*cardRotateRoot);
    Motion::Kill(*isNewMark);
    isNewMark->SetScale(1);
    cardRotateRoot->SetScale(1);
    cardRotateRoot->SetAngles({});
    ShowSide(true);
}

void UISingleCard::InitCardAsRandomCard() {
    isCollected = false;
    face.Release();
    LoadBack();
    TurnToFaceDown();
}

void UISingleCard::HideStarsAndNewMark() {
    ShowStars(starListYellow, 0);
    SetIsNewMark(false);
}

void UISingleCard::LoadBack() {
    // Loads once, however often the card is filled again; OnRelease clears the flag, so the next
    // use loads anew.
    if (std::exchange(cardBackIsSet, true)) return;
    const std::string suffix = CardCollectionManager::Instance().GetSuffix();
    back.Load(*cardBackImg, "CardImage_back" + suffix, {}, false);
}

void UISingleCard::OnRelease() {
    Motion::Kill(*cardRotateRoot);
    face.Release();
    back.Release();
    cardBackIsSet = false;
}

// ---- Turning

void UISingleCard::ShowSide(bool isFaceUp) {
    // The slots switch the images themselves while they load, so their parents are switched here.
    cardFrontImg->GetObject().GetParent()->SetActive(isFaceUp && isCollected);
    cardBackImg->GetObject().GetParent()->SetActive(!isFaceUp || !isCollected);
    // At 180 degrees the root shows everything mirrored; the scale of -1 mirrors the back once
    // more, so it reads the right way round.
    cardBackImg->GetTransform().SetScale({isFaceUp ? 1.0f : -1.0f, 1});
    // In its place in the album a missing card is a pale promise.
    cardBackImg->SetAlpha(isFaceUp ? 0.35f : 1);
    // This also records the side: IsFaceUp reads this flag, so no separate field can disagree with
    // it.
    extraInfoInFrontRoot->SetActive(isFaceUp);
}

void UISingleCard::CheckCardFace() {
    if (cardRotateRoot->FacesPlayer() != IsFaceUp()) ShowSide(!IsFaceUp());
}

void UISingleCard::TurnToFaceDown() {
    Motion::Kill(*cardRotateRoot);
    cardRotateRoot->SetScale(1);
    cardRotateRoot->SetAngles(AboutY(180));
    ShowSide(false);
}

void UISingleCard::AnimateToFaceUp(float delay, Action<> turned) {
    Sequence turn(*cardRotateRoot);
    turn.Delay(delay);
    // From 180 degrees the card is edge-on at 90, where the swap of sides shows least. The eases
    // make it fastest there, and slow at both ends.
    turn.Append(Motion::Rotate(*cardRotateRoot, AboutY(90), HalfTurnSeconds).Ease(Ease::InCubic))
        .Append(Motion::Rotate(*cardRotateRoot, AboutY(0), HalfTurnSeconds).Ease(Ease::OutCubic));
    PlayTurn(turn, std::move(turned));
}

void UISingleCard::AnimateToFaceUp_GuaranteenCardPackVersion(float delay, Action<> turned) {
    Sequence turn(*cardRotateRoot);
    turn.Delay(delay);
    // The scalings take 0.5 + 0.1 seconds, as long as the spin. 1080 is three times 360, so the
    // card ends as at 0 degrees, face up.
    turn.Append(Motion::Scale(*cardRotateRoot, 1.3f, 0.5f))
        .Append(Motion::Scale(*cardRotateRoot, 1, 0.1f))
        .Insert(0, Motion::Rotate(*cardRotateRoot, AboutY(1080), SpinSeconds, Turn::Full)
                       .Ease(Ease::InOutCubic));
    PlayTurn(turn, std::move(turned));
}

void UISingleCard::PlayTurn(Sequence& turn, Action<> turned) {
    isNewMark->SetScale(0);
    turn.OnStart([] { SoundExtension::PlayAudio("SFX_CardTurnFaceUp"); })
        .OnStep(On(this, &UISingleCard::CheckCardFace))
        .OnComplete(On(this, [this, turned] {
            // The caller's action runs when the mark starts to grow, not when it has finished.
            Motion::Scale(*isNewMark, 1, 0.5f).Ease(Ease::OutBack);
            if (isNewMark->GetObject().IsActive()) shinyOnNewMark->Play();
            turned();
        }));
}
