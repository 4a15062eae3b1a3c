#include "cards/opening/CardRewardMenu.h"

#include "cards/album/AlbumScreens.h"
#include "cards/opening/BatchOpeningScreens.h"
#include "engine/draw/Image.h"
#include "engine/motion/Skeleton.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/fronts/TutorialFront.h"
#include "services/remote/FirebaseComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/skeletons/PlayThenLoop.h"

FIELDS_OF_AFTER(CardRewardMenu, Popup, blackBg, packSkeleton, packOpenEffect, deal, tapToClaimRoot,
                tapToClaimButton, collectButton, oneMorePackButton, batchOpenPackButton)

namespace {
constexpr float EnterSeconds = 0.5f, SinkSeconds = 0.36666667f, BurstSeconds = 1.2f;
constexpr float CardsAfter = 1, ResultAfter = 1.8f, ResultAfterSkip = 0.7f;
constexpr float ButtonPopSeconds = 0.3f;
constexpr Vector2 BurstPlace{0, -560};

CardCollectionManager& Album() {
    return CardCollectionManager::Instance();
}

bool KnowsTheAlbum() {
    return TutorialFront::Get().IsFinished(MergeGuideType::CardCollection_G2_S1);
}

bool CanShowBatchOpenPackButton() {
    // With a full album the packs wait for the finer one.
    return KnowsTheAlbum() && !TutorialFront::Get().HasCurrentStep() &&
           Album().GetWaitingPackCount() > 1 && !Album().IsAllCardsCollected();
}

Vector2 RewardAreaPosition() {
    const MergeTopBar* bar = MergeTopBar::Find();
    const Transform* unit = bar ? bar->GetAdditionalPropUnitTrans() : nullptr;
    return unit ? unit->GetPosition() : Vector2();
}

void TakeInHand(int packID) {
    Album().SetPackIDWaitingToOpen(packID);
    GameManager::Event->Fire(CardPackNumChangeEventArgs{0});
}
}  // namespace

void CardRewardMenu::OnOpen(const Value& userData) {
    packID = userData.Or(0);
    recentState = State::None;
    Motion::Kill(*blackBg);
    blackBg->SetAlpha(1);
    Bind(tapToClaimButton, &CardRewardMenu::OnTapToClaimButtonClicked);
    Bind(collectButton, &CardRewardMenu::OnCollectButtonClicked);
    Bind(oneMorePackButton, &CardRewardMenu::OnOneMorePackButtonClicked);
    Bind(batchOpenPackButton, &CardRewardMenu::OnBatchOpenPackButtonClicked);
}

void CardRewardMenu::OnShowInit() {
    Popup::OnShowInit();
    ResetDisplay();
}

void CardRewardMenu::OnRelease() {
    TakeInHand(-1);  // a pack that was not opened waits again
    Motion::Kill(*packSkeleton);
    packSkeleton->ClearTracks();
    deal->ResetDisplay();
    Popup::OnRelease();
}

void CardRewardMenu::After(float seconds, void (CardRewardMenu::*step)()) {
    GameManager::Task->AddDelayTriggerTask(seconds,
                                           On(Showing(), [this, step] { (this->*step)(); }));
}

// ---- From the pack to the cards

void CardRewardMenu::ResetDisplay() {
    recentState = State::CardPackEnterAnim;
    deal->ResetDisplay();
    HideButtons();
    tapToClaimRoot->SetActive(true);

    Transform& pack = packSkeleton->GetTransform();
    Motion::Kill(*packSkeleton);
    pack.GetObject().SetActive(true);
    pack.SetPosition(RewardAreaPosition());
    pack.SetScale(0);
    packSkeleton->SetSkin(Format("bag{0}", packID));
    Motion::Scale(*packSkeleton, 1, EnterSeconds);
    Motion::MoveLocal(*packSkeleton, {}, EnterSeconds);
    PlayThenLoop(*packSkeleton, "appear", "idle", On(Showing(), [this] { AnimateOpenPack(); }));
}

void CardRewardMenu::AnimateOpenPack() {
    recentState = State::CardPackOpenAnim;
    tapToClaimRoot->SetActive(false);
    const auto explode = [this] {
        burst.Play(*packOpenEffect, BurstSeconds);
        SoundExtension::PlayAudio("SFX_OpenCardPack");
    };
    Motion::Scale(*packSkeleton, 0.8f, EnterSeconds);
    Motion::MoveLocal(*packSkeleton, BurstPlace, SinkSeconds)
        .OnComplete(On(Showing(), [this, explode] {
            packSkeleton->PlayClip("cilck").OnEvent("effect", On(Showing(), explode));
        }));
    const auto open = [this] {
        OpenPackAndShowCards(true);
        GameManager::Firebase->RecordMessageByEvent(
            "Pack_Open", {{"Pack_ID", packID}, {"TierID", CardCollectionManager::TierID()}});
    };
    GameManager::Task->AddDelayTriggerTask(CardsAfter, On(Showing(), open));
}

void CardRewardMenu::SkipAnim() {
    recentState = State::CardPackOpenAnim;  // a second tap does nothing
    tapToClaimRoot->SetActive(false);
    Motion::Kill(*packSkeleton);
    packSkeleton->ClearTracks();
    packSkeleton->GetObject().SetActive(false);
    OpenPackAndShowCards(false);
}

void CardRewardMenu::OpenPackAndShowCards(bool withAnimation) {
    const ReceivedCards cards = Album().OpenWaitingPack(packID);
    if (cards.empty()) return Close();  // the album has closed, and the pack waits for the next
    After(withAnimation ? ResultAfter : ResultAfterSkip, &CardRewardMenu::ShowResult);
    deal->ShowCards(cards, withAnimation);
}

void CardRewardMenu::ShowResult() {
    recentState = State::AfterOpenWaitingToClick;
    deal->ShowTotalProgress();
    AlbumLook::Pop(collectButton->GetTransform(), ButtonPopSeconds);
    const bool hasMore = KnowsTheAlbum() && Album().GetFirstWaitingPackID() >= 1;
    const Vector2 beside = oneMorePackButton->GetTransform().GetLocalPosition();
    collectButton->GetTransform().SetLocalPosition({hasMore ? -beside.x : 0, beside.y});
    if (hasMore) AlbumLook::Pop(oneMorePackButton->GetTransform(), ButtonPopSeconds);
    if (CanShowBatchOpenPackButton())
        AlbumLook::Pop(batchOpenPackButton->GetTransform(), ButtonPopSeconds);
}

void CardRewardMenu::HideButtons() {
    for (const auto& button : {collectButton, oneMorePackButton, batchOpenPackButton})
        button->GetObject().SetActive(false);
}

// ---- Claiming

bool CardRewardMenu::BeginClaim() {
    if (recentState != State::AfterOpenWaitingToClick) return false;
    recentState = State::CardFlyToReceiverAnim;
    HideButtons();
    return true;
}

void CardRewardMenu::OnTapToClaimButtonClicked() {
    if (recentState == State::CardPackEnterAnim) return SkipAnim();
    OnCollectButtonClicked();
}

void CardRewardMenu::OnCollectButtonClicked() {
    if (!BeginClaim()) return;
    const bool isFirstTime = !KnowsTheAlbum();
    // The album's first lesson and a set's reward take the darkness over.
    if (!isFirstTime && Album().GetFirstFinishedNotClaimedGroup() == -1)
        Motion::Fade(*blackBg, 0, 0.2f);
    deal->AnimateCardToReceiver(On(Showing(),
                                   [this, isFirstTime] {
                                       if (isFirstTime) {
                                           LeadToAlbum();
                                       } else {
                                           Close();
                                       }
                                   }),
                                isFirstTime);
}

void CardRewardMenu::OnOneMorePackButtonClicked() {
    if (Album().GetFirstWaitingPackID() < 1) return OnCollectButtonClicked();
    if (!BeginClaim()) return;
    deal->AnimateCardToReceiver(On(Showing(), [this] {
        packID = Album().GetFirstWaitingPackID();
        TakeInHand(packID);
        ResetDisplay();
    }));
}

void CardRewardMenu::OnBatchOpenPackButtonClicked() {
    if (!CanShowBatchOpenPackButton()) return OnCollectButtonClicked();
    if (!BeginClaim()) return;
    GameManager::UI->HideUIForm(this, [] {
        GameManager::UI->ShowUIFormWithGlobalMask<CardBatchOpenPackMenu>(
            {}, [] { Album().CheckFinishRewards(); });
    });
}

// The receiver becomes a button into the album. Whatever comes of that, this screen closes.
void CardRewardMenu::LeadToAlbum() {
    const Action<> close = On(Showing(), [this] { Close(); });
    if (KnowsTheAlbum()) return close();
    GameManager::UI->ShowUIFormWithGlobalMask<CardTutorialBottomRightEntrance>(
        Always([close] { close(); }), close);
}

void CardRewardMenu::Close() {
    GameManager::UI->HideUIForm(this, [] { Album().CheckFinishRewards(); });
}
