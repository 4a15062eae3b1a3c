/*
 * Plays the opening of a chest as a chain of timers and callbacks, steered by the ChestScene that
 * each constructor passes up. OnShow stores area and callback and calls Enter, which for a jumping
 * chest brings it in first. Open starts the clip and sets the timers, ShowRewards lets the icons
 * out, and OnRewardsShown offers the claim and calls the stored callback. The derived panels
 * differ mainly in how they offer the claim: by the hint, by a button, or by two buttons of which
 * one plays an ad that doubles the rewards.
 */
#include "rewards/panels/ChestScreens.h"

#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "player/fronts/AdsFront.h"
#include "rewards/RewardManager.h"
#include "rewards/RewardedAdOffer.h"
#include "rewards/panels/PanelMotion.h"
#include "services/remote/FirebaseComponent.h"
#include "ui/BlackBgManager.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(ChestPanel, RewardPanel, chest, chestRewardArea, chestOpenEffect | MayBeMissing,
                chestOpenEffect2 | MayBeMissing)
FIELDS_OF_AFTER(JumpingChestPanel, ChestPanel, chestRoot, chestStartTransRef, chestEndTransRef)
FIELDS_OF_AFTER(AdDoubledChestPanel, JumpingChestPanel, watchAdsButton, skeletonOnWatchAds,
                watchAdsFinalPosRef)

namespace {
// With -1 Open sets no timer for the burst. Area and Decoration still get one, from ShowRewards,
// as their title comes after the rewards.
constexpr ChestScene Plain{"yellow", nullptr, 0.4f, -1, ChestTitle::None};
constexpr ChestScene Royal{"01", nullptr, 0.2f, -1, ChestTitle::BeforeRewards};
constexpr ChestScene Package{"yellow", nullptr, 0.43333f, 0.3666f, ChestTitle::None};
constexpr ChestScene Area{"open", "idle2", 1.4f, -1, ChestTitle::AfterRewards, "idle"};
constexpr ChestScene Decoration{"open", "idle2", 0.65f, -1, ChestTitle::AfterRewards};
}  // namespace

ChestRewardPanel::ChestRewardPanel() : ChestPanel(Plain) {}
RoyalChestRewardPanel::RoyalChestRewardPanel() : ChestPanel(Royal) {}
NewPlayerPackageRewardPanel::NewPlayerPackageRewardPanel() : ChestPanel(Package) {}
MergeAreaChestRewardPanel::MergeAreaChestRewardPanel() : JumpingChestPanel(Area) {}
MergeDecorationChestRewardPanel::MergeDecorationChestRewardPanel()
    : AdDoubledChestPanel(Decoration, "DoubleDecoChest", "Ad_For_DoubleStarBox") {}

bool MergeDecorationChestRewardPanel::AllowsAd() const {
    return AdsFront::Get().AllowDecorationStarChest();
}

void ChestPanel::OnShow(RewardArea& rewardArea, Action<> onShowComplete) {
    area = &rewardArea;
    showComplete = std::move(onShowComplete);
    ShowBackground(0);
    ShowEffect(false);
    Enter();
}

void ChestPanel::ShowEffect(bool isShown) const {
    for (const auto& effect : {chestOpenEffect, chestOpenEffect2})
        if (effect) effect->SetActive(isShown);
}

// Call it before OnShow: Enter reads `chestStartTransRef` when it places the chest.
void JumpingChestPanel::JumpOutOf(SceneObject& place) {
    chestStartTransRef->SetPosition(place.GetTransform().GetPosition());
    // The panel's own chest may not be drawn before the next frame.
    GameManager::Task->AddDelayTriggerTask(0, On(place, [&place] { place.SetActive(false); }));
}

void JumpingChestPanel::Enter() {
    chestRoot->GetObject().SetActive(true);
    // The open chest's rays reach down to the button.
    Tip().GetObject().SetLastSibling();
    chest->GetObject().SetActive(true);
    chestRoot->SetPosition(chestStartTransRef->GetPosition());
    chestRoot->SetScale(scene.startScale);
    if (scene.arrival) chest->PlayClip(scene.arrival, true);
    Motion::Jump(*chestRoot, chestEndTransRef->GetPosition(), 0.5f, 1, scene.jump);
    // The end of the growth opens the chest, not the end of the jump, with the shut clip in
    // between if the scene has one.
    Motion::Scale(*chestRoot, 1, scene.grow).OnComplete(On(this, [this] {
        if (!scene.shut) return Open();
        chest->PlayClip(scene.shut).OnComplete(On(this, [this] { Open(); }));
    }));
}

void ChestPanel::Open() {
    // OnHide has switched the chest off before the showing began. The delays below count from the
    // start of the opening clip, whatever its length.
    chest->GetObject().SetActive(true);
    Skeleton::Play opening = chest->PlayClip(scene.open);
    if (scene.rest) chest->Queue(scene.rest, true);
    if (scene.vanishes)
        opening.OnComplete(On(chest.Get(), [this] { Motion::Fade(*chest, 0, 0.2f); }));
    if (scene.effect >= 0)
        GameManager::Task->AddDelayTriggerTask(scene.effect,
                                               On(this, [this] { ShowEffect(true); }));
    GameManager::Task->AddDelayTriggerTask(scene.rewards, On(this, &ChestPanel::ShowRewards));
}

void ChestPanel::ShowRewards() {
    const auto show = [this] { area->OnShow(On(this, &ChestPanel::OnRewardsShown), 0); };
    // A title before the rewards holds them up until it has popped in. One after the rewards waits
    // for OnRewardsShown, while sound and burst start together with the icons.
    if (scene.title == ChestTitle::BeforeRewards)
        return PanelMotion::PopIn(*titleText, On(this, show));
    show();
    if (scene.title != ChestTitle::AfterRewards) return;
    SoundExtension::PlayAudio("SFX_shopBuySuccess");
    ShowEffect(true);
}

void ChestPanel::OnRewardsShown() {
    // An automatic claim needs neither this title nor a hint. `showComplete` runs last, and on it
    // the owner calls SetOnClickEvent, so OfferClaim cannot count on a click action yet.
    if (!autoGetReward) {
        if (scene.title == ChestTitle::AfterRewards) PanelMotion::PopIn(*titleText);
        OfferClaim();
    }
    showComplete();
}

void ChestPanel::OfferClaim() {
    PanelMotion::PopIn(*tipText);
}

void ChestPanel::OnHide(bool quickHide, Action<> onHideComplete, Action<> onBlackBgHideStart) {
    chest->GetObject().SetActive(false);
    ShowEffect(false);
    ShrinkAway(quickHide, std::move(onHideComplete), onBlackBgHideStart);
}

void JumpingChestPanel::OnHide(bool quickHide, Action<> onHideComplete,
                               Action<> onBlackBgHideStart) {
    chestRoot->GetObject().SetActive(false);
    ChestPanel::OnHide(quickHide, std::move(onHideComplete), std::move(onBlackBgHideStart));
}

// ---- Chests of events

void ClaimChestPanel::OnInit(bool automatic) {
    JumpingChestPanel::OnInit(automatic);
    Tip().GetObject().SetActive(false);
}

void ClaimChestPanel::OfferClaim() {
    Tip().GetObject().SetActive(true);
    claimButton->GetObject().SetActive(true);
    claimButton->GetTransform().SetScale(0);
    Motion::Scale(claimButton->GetTransform(), 1, 0.3f).Ease(Ease::OutBack);
}

void ClaimChestPanel::SetOnClickEvent(Action<> onClick) {
    claimButton->OnInit(On(this, [=, this] {
        // Hidden before the claim, so that a second tap finds no button.
        claimButton->GetObject().SetActive(false);
        onClick();
    }));
}

// ---- Chests that an ad doubles

void AdDoubledChestPanel::OnInit(bool automatic) {
    JumpingChestPanel::OnInit(automatic);
    if (tipBg) tipBg->GetObject().SetActive(false);
}

void AdDoubledChestPanel::OnShow(RewardArea& rewardArea, Action<> onShowComplete) {
    GameManager::Event->Subscribe<RewardAdEarnedRewardEventArgs>(
        On(this, &AdDoubledChestPanel::OnRewardAdEarned));
    JumpingChestPanel::OnShow(rewardArea, std::move(onShowComplete));
}

void AdDoubledChestPanel::OnHide(bool quickHide, Action<> onHideComplete,
                                 Action<> onBlackBgHideStart) {
    // Also runs in the quick hide before OnShow, when nothing is subscribed yet.
    GameManager::Event->Unsubscribe<RewardAdEarnedRewardEventArgs>(
        On(this, &AdDoubledChestPanel::OnRewardAdEarned));
    JumpingChestPanel::OnHide(quickHide, std::move(onHideComplete), std::move(onBlackBgHideStart));
}

void AdDoubledChestPanel::OfferClaim() {
    // With no ad on offer the rewards are claimed without a tap. The delay is needed because
    // `onClickAction` is set by SetOnClickEvent, which `showComplete` brings about only after this
    // method has returned.
    if (!AllowsAd()) {
        GameManager::Task->AddDelayTriggerTask(0.1f, On(this, [this] { onClickAction(); }));
        return;
    }
    const auto popIn = [](Transform& button) {
        button.GetObject().SetActive(true);
        button.SetScale(0);
        return Motion::Scale(button, 1, 0.3f).Ease(Ease::OutBack);
    };
    if (tipBg) tipBg->GetObject().SetActive(true);
    // The figure stays away until the button has its full size, then appears and idles in a loop.
    skeletonOnWatchAds->GetObject().SetActive(false);
    watchAdsButton->GetTransform().SetPosition(watchAdsFinalPosRef->GetPosition());
    popIn(watchAdsButton->GetTransform()).OnComplete(On(this, [this] {
        skeletonOnWatchAds->GetObject().SetActive(true);
        skeletonOnWatchAds->PlayClip("appear");
        skeletonOnWatchAds->Queue("idle", true);
    }));
    popIn(claimButton->GetTransform());
}

void AdDoubledChestPanel::SetOnClickEvent(Action<> onClick) {
    // Kept, as three ways lead to it: the claim button, the outcome of the ad and the timer in
    // OfferClaim.
    onClickAction = std::move(onClick);
    watchAdsButton->OnInit(On(this, &AdDoubledChestPanel::WatchAd));
    claimButton->OnInit(On(this, [this] {
        HideButtons();
        onClickAction();
    }));
}

void AdDoubledChestPanel::ClearOnClickEvent() {
    watchAdsButton->OnReset();
    claimButton->OnReset();
}

void AdDoubledChestPanel::HideButtons() {
    watchAdsButton->GetObject().SetActive(false);
    claimButton->GetObject().SetActive(false);
}

void AdDoubledChestPanel::WatchAd() {
    // When no ad begins both buttons stay, so the player can try again or claim the rewards
    // undoubled.
    if (RewardedAdOffer::Begin(adKey, *watchAdsButton)) HideButtons();
}

void AdDoubledChestPanel::OnRewardAdEarned(const RewardAdEarnedRewardEventArgs& args) {
    const auto* rewardType = args.UserData.As<std::string>();
    // Outcomes of other ads arrive here too; the key tells them apart.
    if (!rewardType || *rewardType != adKey) return;
    GameManager::Firebase->RecordMessageByEvent(adEvent);
    // Doubled before the claim, while the icons still lie on the panel, for the claim sends them
    // on their way.
    RewardManager::Instance().DoubleReward();
    onClickAction();
}
