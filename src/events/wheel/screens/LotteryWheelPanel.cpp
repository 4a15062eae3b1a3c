/*
 * Runs the tombola's main screen, from the entrance through each spin to the end of the run. The
 * entrance is a chain: the wheel fades in, the task cards deliver their tokens, and OnEntered then
 * frees the input. The model has already booked tokens and prizes when an animation starts, so the
 * screen only catches up, holding back tokens that are still on their way. After a prize
 * OnPrizeCollected chooses between the next wheel, the pack and the end screen. The Busy mask
 * covers the stretches in which a press would interfere.
 */
#include "events/wheel/screens/LotteryWheelPanel.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/draws/WheelSpinner.h"
#include "events/wheel/LotteryWheelRewardPool.h"
#include "events/wheel/screens/LotteryWheelPackPanel.h"
#include "events/wheel/screens/LotteryWheelScreens.h"
#include "events/wheel/screens/LotteryWheelSlot.h"
#include "events/wheel/screens/LotteryWheelTaskCard.h"
#include "events/wheel/screens/LotteryWheelTaskProp.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "player/MergeGuideType.h"
#include "player/fronts/TutorialFront.h"
#include "ui/GameUIComponent.h"
#include "ui/GlobalMaskReason.h"
#include "ui/buttons/DelayButton.h"
#include "ui/flights/receivers/PunchGate.h"
#include "ui/popups/FormChain.h"
#include "ui/popups/Popup.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF_AFTER(LotteryWheelPanel, Popup, gachaButton, packEntrance, packCountdown, levelIcon,
                wheelSkins, lotteryWheelCG, gachaButtonCG, btnGrayBodyCg, guideRef, shakeRoot,
                spinningTokenTrans, spinner, wheelMid, wheelLight, lotteryWheelSlots, taskProps,
                tokenNumText, selectedParticle, selectedParticle2, levelIconParticle,
                upgradeParticle_foreground, upgradeParticle_background, upgradeParticle_refresh,
                tokenGetParticle, tokenUseParticle, weakHintUpgrade, weakHintNotEnough)

namespace {
constexpr GlobalMaskReason Busy = GlobalMaskReason::LotteryWheelAnim;

LotteryWheelModel& Model() {
    return LotteryWheelModel::Instance();
}

void OpenPack() {
    GameManager::UI->ShowUIFormWithGlobalMask<LotteryWheelPackPanel>();
}
}  // namespace

// This check also acts: when no period is running it tries to start one, so asking whether the
// screen can open may change the save.
bool LotteryWheelPanel::CanOpen() {
    if (Model().Ended()) Model().StartActivity();
    return !Model().Ended() && Model().RewardPool();
}

void LotteryWheelPanel::OnOpen(const Value&) {
    Bind(gachaButton, &LotteryWheelPanel::OnGachaButtonClicked);
    CountDownTo(Model().EndTime());
    // Icons up to the current level are shown and later ones shrunk to nothing: at level 2, icons
    // 0, 1 and 2 are visible.
    for (int i = 0; i < std::ssize(levelIcon); ++i)
        levelIcon[i]->SetScale(i <= Model().Data.level ? 1 : 0);
    ShowWheel();
    wheelMid->PlayClip("idle", true);
    spinner->Reset();

    // Counts tokens that the model already holds but whose cards have yet to deliver them. It must
    // be complete before RefreshTokenNum: with 3 tokens and two deliveries the counter opens at 1,
    // then goes to 2 and 3.
    tmpTokenUnClaimed = 0;
    for (auto& task : taskProps) {
        task->OnInit();
        if (task->DeliversToken()) ++tmpTokenUnClaimed;
    }
    RefreshTokenNum();
    ShowPackEntrance();
    infoButton->GetObject().SetActive(!Model().FirstStrike());
    spinningTokenTrans->GetObject().SetActive(false);
    weakHintUpgrade->GetObject().SetActive(false);
    weakHintNotEnough->GetObject().SetActive(false);
    GameManager::Event->Subscribe<CommonEventArgs>(
        On(Showing(), [this](const CommonEventArgs& event) {
            if (event.Type == CommonEventType::LotteryWheelTokenNumChange) RefreshTokenNum();
        }));
}

void LotteryWheelPanel::ShowWheel() {
    // The level is 5 once the last wheel is finished, so it is held at 4 to keep that wheel on
    // show.
    const int level = std::min(Model().Data.level, LotteryWheelModel::LevelCount - 1);
    for (int i = 0; i < std::ssize(wheelSkins); ++i) wheelSkins[i]->SetActive(i == level);
    wheelMid->SetSkin(Format("center{0}", level + 1));
    // The wheel has five centres, but the lights and the pointer have four looks each. Level 0
    // gives center1, idle1 and pointer1; level 1 gives center2, idle2 and pointer1; level 4 gives
    // center5, idle4 and pointer4.
    wheelLight->PlayClip(Format("idle{0}", std::clamp(level + 1, 1, 4)), true);
    spinner->wheelPointer->SetSkin(Format("pointer{0}", std::clamp(level, 1, 4)));

    const LotteryWheelPrizes* prizes = Model().RewardPool();
    for (int slot = 0; prizes && slot < prizes->SlotCount; ++slot) {
        lotteryWheelSlots.at(slot)->OnInit(prizes->IsCritical(slot), prizes->rewards[slot],
                                           Model().GetTargetRewardClaimed(slot),
                                           prizes->positionDic[slot]);
    }
}

void LotteryWheelPanel::ShowPackEntrance() {
    // A new period must begin first, because both the visibility and the countdown below are read
    // from it.
    Model().CheckAndStartNewPeriod();
    packEntrance->GetObject().SetActive(Model().IsPackOnOffer());
    Bind(packEntrance, [] { OpenPack(); });
    packCountdown->CountdownOver.Add(
        On(this, [this] { packEntrance->GetObject().SetActive(false); }));
    packCountdown->StartCountdown(Model().PackEndTime());
}

void LotteryWheelPanel::RefreshTokenNum() {
    // Never below zero, even if tokens are spent while some deliveries are still counted as open.
    const int shown = std::max(Model().Data.tokenNum - tmpTokenUnClaimed, 0);
    tokenNumText->SetText(std::to_string(shown));
    btnGrayBodyCg->alpha = shown < 1 ? 1 : 0;
}

void LotteryWheelPanel::OnShowInit() {
    // This mask is taken off only in OnEntered, so each step of the entrance has to lead on to the
    // next or the screen stays blocked.
    Showing().Mask(Busy);
    Sequence entrance(*this);
    float start = 0;
    for (GroupAlpha* part : {lotteryWheelCG.Get(), gachaButtonCG.Get()}) {
        part->alpha = 0;
        part->GetTransform().SetLocalPosition({0, -50});
        entrance.Insert(start, Motion::MoveLocalY(*part, 0, 0.6f))
            .Insert(start, Motion::Fade(*part, 1, 0.4f));
        // The button follows the wheel by 0.05 seconds.
        start += 0.05f;
    }
    Showing().Own(entrance.OnComplete(On(this, &LotteryWheelPanel::PlayTaskAnim)));
    LingeringPopup::OnShowInit();
}

void LotteryWheelPanel::PlayTaskAnim() {
    Sequence all(*this);
    for (auto& task : taskProps) {
        const Vector2 counter = tokenNumText->GetTransform().GetPosition();
        // The player may spin while the card still turns.
        const auto onHit = On(this, [this, task] {
            OnTokenHit();
            Showing().Own(task->TurnOver());
        });
        // Both cards start together at time 0; a task with nothing to play returns no animation
        // and is left out.
        if (const auto show = task->Play(counter, onHit)) all.Insert(0, *show);
    }
    Showing().Own(all.OnComplete(On(this, &LotteryWheelPanel::OnEntered)));
}

void LotteryWheelPanel::OnEntered() {
    Showing().Unmask(Busy);
    // The game was closed between the last prize and the end screen.
    if (Model().Data.level >= LotteryWheelModel::LevelCount) return ActivityEnd();
    // Comes after the unmasking, since the guide asks for a press on the spin button.
    TutorialFront::Get().CheckAndShow(
        MergeGuideType::LotteryWheel,
        {.at = &gachaButton->GetTransform(), .area = guideRef, .owner = &Showing()});
}

void LotteryWheelPanel::OnTokenHit() {
    --tmpTokenUnClaimed;
    const float grey = btnGrayBodyCg->alpha;
    RefreshTokenNum();
    // RefreshTokenNum has already set the new alpha. The exchange puts the old one back and passes
    // the new one as the target: for the first token alpha goes from 1 to 0, is set back to 1, and
    // fades to 0 from there.
    Showing().Own(Motion::Fade(*btnGrayBodyCg, std::exchange(btnGrayBodyCg->alpha, grey), 0.2f));
    PlayEffect(tokenGetParticle.Get());
    SoundExtension::PlayAudio("SFX_itemget");
}

void LotteryWheelPanel::OnGachaButtonClicked() {
    TutorialFront::Get().Finish(MergeGuideType::LotteryWheel);
    // The token is spent and the prize credited before the wheel turns, so closing the game during
    // the spin loses nothing that was won.
    if (const auto draw = Model().Gacha()) return PlaySpinningAnim(*draw);
    ShowNotEnoughHint();
}

// After a critical prize the level tells what is left: below 5 there is another wheel to bring in,
// and at 5 the run is complete.
void LotteryWheelPanel::OnPrizeCollected(bool isCrit) {
    if (!isCrit) return FollowUp(0);
    if (Model().Data.level < LotteryWheelModel::LevelCount) return PlayUpgradeAnim();
    ActivityEnd();
}

void LotteryWheelPanel::FollowUp(float delay) {
    // While the run lasts, the pack may open by itself. Once it is over, the end screen waits
    // until the last token is spent; with tokens left nothing happens here and the player can go
    // on spinning.
    if (!Model().IsScheduleOver()) {
        if (Model().TryNotePackPopup()) MaskedUntil(delay, [] { OpenPack(); });
    } else if (Model().Data.tokenNum < 1) {
        MaskedUntil(delay, On(this, &LotteryWheelPanel::ActivityEnd));
    }
}

void LotteryWheelPanel::MaskedUntil(float delay, Action<> then) {
    Showing().Mask(Busy);
    GameManager::Task->AddDelayTriggerTask(delay, On(Showing(), [=, this] {
                                               // The mask goes before the action runs, so the form
                                               // that it opens is not left under it.
                                               Showing().Unmask(Busy);
                                               then();
                                           }));
}

void LotteryWheelPanel::ActivityEnd() {
    // Ending comes before the end screen is shown, because it pays the unclaimed free part and
    // fills the list that the screen displays.
    Model().EndActivity();
    FormChain::ShowThen("LotteryWheelEndPanel", On(Showing(), [this] { HideThisForm(); }));
}

void LotteryWheelPanel::OnCloseClicked() {
    // Closing is immediate unless the run is over with tokens unspent; then the last-chance screen
    // comes first, and this panel hides through the callback given to it.
    if (!Model().IsScheduleOver() || Model().Data.tokenNum < 1) return HideThisForm();
    GameManager::UI->ShowUIFormWithGlobalMask<LotteryWheelLastChancePanel>(
        {}, On(Showing(), [this] { HideThisForm(); }), Ref<LotteryWheelPanel>(this));
}

void LotteryWheelPanel::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    // The countdown on the pack entrance is a separate widget that this panel has to drive itself.
    packCountdown->OnUpdate(elapseSeconds, realElapseSeconds);
    LingeringPopup::OnUpdate(elapseSeconds, realElapseSeconds);
}

void LotteryWheelPanel::OnRelease() {
    packCountdown->OnReset();
    for (auto& slot : lotteryWheelSlots) slot->rewardItem->OnRelease();
    for (auto& task : taskProps) task->card->OnRelease();
    for (const auto& effect :
         {selectedParticle, selectedParticle2, levelIconParticle, upgradeParticle_foreground,
          upgradeParticle_background, upgradeParticle_refresh, tokenGetParticle, tokenUseParticle})
        HideEffect(effect.Get());
    // Stores the task progress as the cards showed it, so that the next opening can start from
    // there.
    Model().RecordTaskProgress();
    // Card packs that were won here show on the album's entrance.
    GameManager::Event->Fire(CardPackNumChangeEventArgs{0});
    LingeringPopup::OnRelease();
}
