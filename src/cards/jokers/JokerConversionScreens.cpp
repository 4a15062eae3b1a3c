/*
 * Turns a joker into a chosen card through two popups that both receive the card's id. The
 * question uses the joker first and opens the show afterwards, so the show only presents a card
 * that the album already counts. The show plays the joker's clip, pops up the card at the clip's
 * event and, on a tap, sends it into the receiver. Closing then runs as a chain: the group reward
 * check calls back, the show hides, its hide action hides the question, and that in turn runs
 * onUsed.
 */
#include "cards/jokers/JokerConversionScreens.h"

#include "cards/CardCollectionManager.h"
#include "cards/tables/CardTables.h"
#include "engine/motion/Sequence.h"
#include "framework/sound/SoundExtension.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(JokerConfirmMenuV2, Popup, targetCardUI, giveUpButton, confirmButton)
FIELDS_OF_AFTER(JokerCardConvertRewardPanelV2, Popup, jokerSkeleton, uiSingleCard, titleText,
                gotNewCardText, tapToContinueText, glow, convertEffect, shine, receiver,
                continueButton)

namespace {
constexpr int JokerStar = 6;
constexpr float PopSeconds = 0.4f, SlideSeconds = 0.5f, BurstSeconds = 1.5f;
constexpr GlobalMaskReason Converting = GlobalMaskReason::JokerCardCovertAnim;

CardCollectionManager& Album() {
    return CardCollectionManager::Instance();
}

const CardInfoData* FindCard(const Value& userData) {
    const auto* table = TableOf<DTCardConfig>();
    return table ? table->GetCardInfoData(userData.Or(0)) : nullptr;
}
}  // namespace

// ---- The question

void JokerConfirmMenuV2::OnOpen(const Value& userData) {
    isUsed = false;
    // Opening clears onUsed, so an opener has to set it after this has run.
    onUsed = nullptr;
    Bind(giveUpButton, &JokerConfirmMenuV2::OnCloseClicked);
    const CardInfoData* card = FindCard(userData);
    targetCardUI->GetObject().SetActive(card);
    confirmButton->GetObject().SetActive(card);
    if (!card) return;
    targetCardUI->ApplyInfo(*card, true, Loads().Add());
    targetCardUI->SetIsNewMark(Album().GetCardNum(card->ID) == 0);
    Bind(confirmButton, On(this, [this, cardID = card->ID] { UseJoker(cardID); }));
}

void JokerConfirmMenuV2::UseJoker(int cardID) {
    // A second tap while the show is loading must not use another joker; exchange returns the old
    // value, so only the first call goes on.
    if (std::exchange(isUsed, true)) return;
    if (!Album().UseJokerCard(cardID)) return HideThisForm();
    GameManager::Firebase->RecordMessageByEvent("JokerCard_Exchange",
                                                {{"JokerCard_ID", JokerStar}, {"Card_ID", cardID}});
    const Action<> close = On(Showing(), [this] { GameManager::UI->HideUIForm(this, onUsed); });
    // If the show cannot open, the second callback makes the reward check that the show would have
    // made, and closes the question afterwards.
    GameManager::UI->ShowUIFormWithGlobalMask<JokerCardConvertRewardPanelV2>(
        Always([close](UIForm& show) { show.onHideCompleteAction.Append(close); }),
        Always([close] { Album().CheckGroupFinishRewardOnJokerCardUsed(close); }), cardID);
}

// ---- The show

void JokerCardConvertRewardPanelV2::OnOpen(const Value& userData) {
    const CardInfoData* card = FindCard(userData);
    // The joker has been used by now, so a count of 1 means a first copy, where the question
    // tested for 0.
    isNewCard = card && Album().GetCardNum(card->ID) == 1;
    if (card) uiSingleCard->ApplyInfo(*card, true, Loads().Add());
    uiSingleCard->SetIsNewMark(false);
    // An earlier showing may have left the card inside the receiver and the glow faded out.
    uiSingleCard->GetTransform().SetLocalPosition({});
    uiSingleCard->GetTransform().SetScale(1);
    uiSingleCard->GetObject().SetActive(false);
    HideWords();
    glow->SetAlpha(1);
    burst.Stop();
    receiver->Load();
    Bind(continueButton, &JokerCardConvertRewardPanelV2::AnimateCardToReceiver);
}

void JokerCardConvertRewardPanelV2::OnShowInit() {
    Popup::OnShowInit();
    continueButton->GetObject().SetActive(true);
    Showing().Mask(Converting);
    AlbumLook::Pop(*titleText, PopSeconds, 0.6f).Delay(0.1f);
    SoundExtension::PlayAudio("SFX_JokerCard_Exchange");
    jokerSkeleton->PlayClip("convert")
        .OnEvent("card", On(Showing(), [this] { ShowCard(); }))
        .OnComplete(On(Showing(), [this] {
            // A hidden button means that the player has tapped already and AnimateCardToReceiver
            // has set the mask again for its slide; lifting it here would let taps through.
            if (!continueButton->GetObject().IsActiveSelf()) return;
            shine->Play();
            Showing().Unmask(Converting);
        }));
}

void JokerCardConvertRewardPanelV2::ShowCard() {
    burst.Play(*convertEffect, BurstSeconds);
    AlbumLook::Pop(uiSingleCard->GetTransform(), PopSeconds, 0.6f);
    if (isNewCard) AlbumLook::Pop(*gotNewCardText, PopSeconds);
    AlbumLook::Pop(*tapToContinueText, PopSeconds).Delay(0.1f);
    // Taps are let through after 0.2 seconds, halfway through the card's pop, without waiting for
    // the clip to end.
    Showing().Own(Sequence(*this).Wait(PopSeconds / 2).Call(On(Showing(), [this] {
        Showing().Unmask(Converting);
    })));
}

void JokerCardConvertRewardPanelV2::HideWords() {
    for (const auto& words : {titleText, gotNewCardText, tapToContinueText})
        words->GetObject().SetActive(false);
}

void JokerCardConvertRewardPanelV2::AnimateCardToReceiver() {
    const auto payAndClose = [this] {
        Showing().Unmask(Converting);
        Album().CheckGroupFinishRewardOnJokerCardUsed(
            On(Showing(), [this] { GameManager::UI->HideUIForm(this); }));
    };
    // Hiding the button prevents a second run and tells the clip's OnComplete to leave the mask
    // alone.
    continueButton->GetObject().SetActive(false);
    HideWords();
    shine->Stop();
    Showing().Mask(Converting);
    // The receiver slides in from 0 to 0.5 seconds; card and glow start at 0.1 and take 0.4, so
    // they finish together with it. It slides out until 1.0, and then the rewards are checked.
    Showing().Own(Sequence(*this)
                      .Append(receiver->SlideIn(SlideSeconds))
                      .Insert(0.1f, receiver->Take(uiSingleCard->GetTransform(), 0.4f))
                      .Insert(0.1f, Motion::Fade(*glow, 0, 0.4f))
                      .Append(receiver->SlideOut(SlideSeconds))
                      .Call(On(Showing(), payAndClose)));
}
