/*
 * Shows purchased rewards while the title is typed out, and shrinks the panel away afterwards. The
 * variants build on each other: one adds an effect of a second to the entrance, and the next
 * changes only how the panel leaves.
 */
#include "rewards/panels/ShopRewardPanel.h"

#include "engine/motion/Particles.h"
#include "framework/steps/TaskComponent.h"
#include "rewards/panels/PanelMotion.h"
#include "ui/BlackBgManager.h"
#include "ui/widgets/TypeOut.h"

FIELDS_OF_AFTER(ShopRewardPanel, RewardPanel, titleTypeWriter)
FIELDS_OF_AFTER(ShopRewardPanel_IAP, ShopRewardPanel, crackParticle)
FIELDS_OF_AFTER(ShopRewardPanel_IAPDiamond, ShopRewardPanel_IAP, rewardArea_IAPDiamond)

namespace {
constexpr float DarkWhileDiamondsFly = 1.4f;
}  // namespace

void ShopRewardPanel::OnShow(RewardArea& rewardArea, Action<> onShowComplete) {
    ShowBackground(0);
    FitCard(rewardArea);
    RevealRewards(rewardArea, std::move(onShowComplete));
    titleText->GetObject().SetActive(true);
    TypeOut(*titleTypeWriter);
}

void ShopRewardPanel::OnHide(bool quickHide, Action<> onHideComplete, Action<> onBlackBgHideStart) {
    ShrinkAway(quickHide, std::move(onHideComplete), onBlackBgHideStart);
}

void ShopRewardPanel_IAP::OnShow(RewardArea& rewardArea, Action<> onShowComplete) {
    ShopRewardPanel::OnShow(rewardArea, std::move(onShowComplete));
    PanelMotion::PlayFor(*crackParticle, 1);
}

void ShopRewardPanel_IAPDiamond::OnHide(bool quickHide, Action<> onHideComplete,
                                        Action<> onBlackBgHideStart) {
    // A quick hide has no time for the flight and leaves like the other shop panels.
    if (quickHide)
        return ShopRewardPanel_IAP::OnHide(true, std::move(onHideComplete),
                                           std::move(onBlackBgHideStart));
    // Texts and background leave separately: the texts shrink at once, the background follows 1.4
    // seconds later. The callback is captured by copy, as the task outlives this call.
    GameManager::Task->AddDelayTriggerTask(
        DarkWhileDiamondsFly, On(this, [=, this] { blackBg->OnHide(0.2f, onBlackBgHideStart); }));
    ShrinkTexts(std::move(onHideComplete));
}
