// Opens one waiting pack, whose id is its data: the pack flies in from the order bar, bursts, and
// its cards turn over. The cards are the player's from the moment the pack bursts. Rewards for sets
// that they complete come when the screen has closed.
#pragma once

#include "cards/widgets/CardDeal.h"
#include "ui/popups/Popup.h"

class CardRewardMenu : public Popup {
public:
    enum class State {
        None,
        CardPackEnterAnim,  // a tap skips to the cards
        CardPackOpenAnim,
        AfterOpenWaitingToClick,
        CardFlyToReceiverAnim
    };

    Ref<Image> blackBg;
    Ref<Skeleton> packSkeleton;
    Ref<SceneObject> packOpenEffect;
    Ref<CardDeal> deal;
    Ref<SceneObject> tapToClaimRoot;
    Ref<DelayButton> tapToClaimButton, collectButton, oneMorePackButton, batchOpenPackButton;
    HAS_FIELDS

    State GetState() const { return recentState; }

    void OnShowInit() override;
    void OnRelease() override;
    void OnEscapeBtnClicked() override {}

protected:
    void OnOpen(const Value& userData) override;

private:
    void ResetDisplay();
    void AnimateOpenPack();
    void SkipAnim();
    void OpenPackAndShowCards(bool withAnimation);
    void ShowResult();
    void HideButtons();
    void After(float seconds, void (CardRewardMenu::*step)());

    // Starts the claim. False when the cards do not wait for it, as after a second tap.
    bool BeginClaim();
    void OnTapToClaimButtonClicked();
    void OnCollectButtonClicked();
    void OnOneMorePackButtonClicked();
    void OnBatchOpenPackButtonClicked();
    void LeadToAlbum();
    void Close();

    State recentState = State::None;
    int packID = 0;
    TimedEffect burst;
};
