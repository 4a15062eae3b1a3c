/*
 * Takes a covered dish through its stages: it enters, waits for a tap, opens and gives way to the
 * rewards. A clip's end, a tap or a delayed task leads from one stage to the next. A subclass
 * brings the dish in through Enter, which must end in Appear, because the full screen button is
 * switched on only after that. The first tap goes to this button and the second to the
 * background's, and the two do not take taps at the same time. OnShow keeps the reward area and
 * the callback until ShowRewards needs them.
 */
#include "rewards/panels/DishScreens.h"

#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "player/fronts/BoardScreen.h"
#include "rewards/panels/PanelMotion.h"
#include "ui/BlackBgManager.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(DishPanel, RewardPanel, titleText_Reward, tipsText_TapToOpen, dishRoot,
                dishSkeleton, dishIdleParticle, dishOpenParticle, chestRewardArea, fullScreenButton)
FIELDS_OF_AFTER(GoldDishRewardPanel, DishPanel, crackParticle, firecrackParticle)
FIELDS_OF_AFTER(SilverDishRewardPanel, DishPanel, chestEndTransRef)

struct DishScene {
    // The sound starts in OnShow; the clips then play in this order, and only idle loops.
    const char *sound, *appear, *idle, *open;
};

namespace {
constexpr DishScene Gold{"SFX_GoldDish_Enter", "gold_appear", "gold_idle", "gold_open"};
constexpr DishScene Silver{"SFX_SilverDish_Enter", "silver_appear", "silver_idle", "silver_open"};

// Seconds from the tap that opens the dish.
constexpr float BurstTime = 1.0666667f, RewardTime = 1.2f;

void Switch(const Component& part, bool on) {
    part.GetObject().SetActive(on);
}
}  // namespace

GoldDishRewardPanel::GoldDishRewardPanel() : DishPanel(Gold) {}
SilverDishRewardPanel::SilverDishRewardPanel() : DishPanel(Silver) {}

void DishPanel::OnShow(RewardArea& rewardArea, Action<> onShowComplete) {
    area = &rewardArea;
    showComplete = std::move(onShowComplete);
    ShowBackground(0);
    // No claim before there is something to claim: ShowRewards allows the click again, and only
    // when the rewards are not collected automatically.
    blackBg->clickButton->interactable = false;
    HideTitleAndTip();
    // The casts give the list one element type; without them it could not be deduced from pointers
    // to different classes.
    for (const Component* part : {static_cast<Component*>(fullScreenButton.Get()),
                                  static_cast<Component*>(titleText_Reward.Get()),
                                  static_cast<Component*>(tipsText_TapToOpen.Get())})
        Switch(*part, false);
    Switch(*dishRoot, true);
    fullScreenButton->OnInit(On(this, [this] { OnFullScreenButtonClicked(); }));
    SoundExtension::PlayAudio(scene.sound);
    Enter();
}

void DishPanel::Appear() {
    dishSkeleton->PlayClip(scene.appear).OnComplete(On(this, &DishPanel::InviteToOpen));
}

void DishPanel::InviteToOpen() {
    Switch(*dishIdleParticle, true);
    PanelMotion::PopIn(*titleText_Reward);
    // The button comes on when the tip is at its largest, 0.2 seconds after it begins to grow. A
    // tap during the entrance therefore opens nothing.
    PanelMotion::PopIn(*tipsText_TapToOpen, On(this, [this] { Switch(*fullScreenButton, true); }));
    dishSkeleton->PlayClip(scene.idle, true);
}

void DishPanel::OnFullScreenButtonClicked() {
    // Goes off first, so that a second tap cannot schedule another burst and show the rewards
    // twice.
    Switch(*fullScreenButton, false);
    Switch(*titleText_Reward, false);
    Switch(*tipsText_TapToOpen, false);
    dishSkeleton->PlayClip(scene.open);
    // Both delays count from the tap, not from each other: the burst comes at about 1.07 seconds
    // and the rewards at 1.2, some 0.13 later.
    GameManager::Task->AddDelayTriggerTask(BurstTime, On(this, &DishPanel::Burst));
    GameManager::Task->AddDelayTriggerTask(RewardTime, On(this, &DishPanel::ShowRewards));
}

void DishPanel::Burst() {
    SoundExtension::PlayAudio("SFX_shopBuySuccess");
    Switch(*dishIdleParticle, false);
    Switch(*dishOpenParticle, true);
    dishOpenParticle->Play();
    OnOpened();
}

void DishPanel::ShowRewards() {
    area->OnShow(On(this,
                    [this] {
                        if (!autoGetReward) {
                            PanelMotion::PopIn(*titleText);
                            PanelMotion::PopIn(Tip(), On(this, [this] {
                                                   blackBg->clickButton->interactable = true;
                                               }));
                        }
                        // Called in both modes once the area has shown its rewards, without
                        // waiting for the title and the tip to finish popping in.
                        showComplete();
                    }),
                 0);
}

// Switches off the parts of every stage, so it does not matter whether the dish was opened before
// the panel is hidden.
void DishPanel::OnHide(bool quickHide, Action<> onHideComplete, Action<> onBlackBgHideStart) {
    Switch(*dishIdleParticle, false);
    Switch(*dishOpenParticle, false);
    Switch(*dishRoot, false);
    Switch(*titleText_Reward, false);
    Switch(*tipsText_TapToOpen, false);
    ShrinkAway(quickHide, std::move(onHideComplete), onBlackBgHideStart);
}

// ---- Gold

void GoldDishRewardPanel::Enter() {
    Switch(*firecrackParticle, true);
    firecrackParticle->Play();
    // This dish does not travel, so it appears at once. The fireworks go on until the tap or
    // OnHide.
    Appear();
}

void GoldDishRewardPanel::OnFullScreenButtonClicked() {
    Switch(*firecrackParticle, false);
    DishPanel::OnFullScreenButtonClicked();
}

void GoldDishRewardPanel::OnOpened() {
    // Runs within Burst; the effect is switched off again one second later.
    PanelMotion::PlayFor(*crackParticle, 1);
}

void GoldDishRewardPanel::OnHide(bool quickHide, Action<> onHideComplete,
                                 Action<> onBlackBgHideStart) {
    // The panel may be hidden before that second is over, or before a tap has ended the fireworks.
    Switch(*crackParticle, false);
    Switch(*firecrackParticle, false);
    DishPanel::OnHide(quickHide, std::move(onHideComplete), std::move(onBlackBgHideStart));
}

// ---- Silver

void SilverDishRewardPanel::PlaceOnOrderBar() {
    const auto dish = BoardScreen::Get().GetSilverDish();
    // With no dish to start from, the root stays where it is and the flight begins there.
    if (!dish) return;
    Vector2 place = dish->place;
    if (dish->view) {
        Vector2 corners[4];
        dish->view->GetWorldCorners(corners);
        const float left = std::min(corners[0].x, corners[3].x);
        const float right = std::max(corners[0].x, corners[3].x);
        const float margin = (right - left) * 0.05f;
        // Keeps the start inside the view, 5% of its width from either side. With edges at 0 and
        // 10, a dish at 14 starts from 9.5. Height is left alone.
        place.x = std::clamp(place.x, left + margin, right - margin);
    }
    dishRoot->SetPosition(place);
}

void SilverDishRewardPanel::Enter() {
    // Comes before the move, which starts from the current position.
    PlaceOnOrderBar();
    dishRoot->SetScale(0.2f);
    dishSkeleton->PlayClip("silver_loop", true);
    dishSkeleton->UpdateNow();
    Motion::Move(*dishRoot, chestEndTransRef->GetPosition(), 0.5f);
    // Moving and growing take the same half second, so the dish appears as it lands.
    Motion::Scale(*dishRoot, 1, 0.5f).OnComplete(On(this, [this] {
        dishIdleParticle->GetObject().SetActive(true);
        Appear();
    }));
}
