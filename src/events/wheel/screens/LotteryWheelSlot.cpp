/*
 * Dresses one slot of the wheel for its prize and place, fades it when the prize is claimed, and
 * makes the draw button's body follow its press.
 */
#include "events/wheel/screens/LotteryWheelSlot.h"

#include <algorithm>

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/wheel/LotteryWheelRewardPool.h"
#include "tables/items/MergeItemData.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF(LotteryWheelSlot, bgNormal, bgNormal_alt, bgCritical, bgClaimed, rewardItem, rewardItemCg)
FIELDS_OF(LotteryWheelGachaBtnControl, black, squashed, follower, scaleFactor, blackFactor)

namespace {
constexpr float ClaimedAlpha = 0.4f, ClaimSeconds = 0.2f;
}  // namespace

void LotteryWheelSlot::OnInit(bool critical, const MergeItemData& prize, bool claimed, int place) {
    // A fade from PlayClaimAnim may still be running and would overwrite the alphas set below.
    Motion::Kill(*bgClaimed);
    Motion::Kill(*rewardItemCg);
    // Ordinary slots alternate between two backgrounds by the parity of their place; a critical
    // one shows neither.
    bgNormal->SetActive(!critical && place % 2 != 0);
    bgNormal_alt->SetActive(!critical && place % 2 == 0);
    bgCritical->SetActive(critical);
    bgClaimed->SetAlpha(claimed ? 1 : 0);
    rewardItemCg->alpha = claimed ? ClaimedAlpha : 1;
    rewardItem->InitWithNoPlusNorx(prize);
    rewardItem->itemNumText->GetObject().SetActive(prize.itemNum > 1);

    GetTransform().SetRotation(static_cast<float>(place) * LotteryWheelPrizes::PlaceAngle);
}

void LotteryWheelSlot::PlayClaimAnim() {
    Motion::Fade(*bgClaimed, 1, ClaimSeconds);
    Motion::Fade(*rewardItemCg, ClaimedAlpha, ClaimSeconds);
}

void LotteryWheelGachaBtnControl::EachFrame() {
    // With follower at 0.9 and both factors 1, the body shrinks to 0.9 and black gets alpha 0.1.
    // When the button overshoots to 1.1 the body stretches, but the alpha is held at 0.
    const float pressed = 1 - follower->GetScale().y;
    squashed->SetScale({1, 1 - pressed * scaleFactor});
    black->SetColour({0, 0, 0, std::max(pressed, 0.0f) * blackFactor});
}
