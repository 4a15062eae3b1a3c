#include "ui/flights/FlyReward.h"

#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"

namespace {
float BodyScale(int rewardTypeCount) {
    if (rewardTypeCount == 1) return 1;
    if (rewardTypeCount == 2 || rewardTypeCount == 3) return 0.75f;
    if (rewardTypeCount == 4) return 0.8f;
    return rewardTypeCount >= 5 && rewardTypeCount <= 9 ? 0.7f : 0.6f;
}
}  // namespace

void FlyReward::OnInit(const MergeItemData& item, int rewardTypeCount, bool automatic, RewardArea*) {
    mergeItemData = item;
    autoGetReward = automatic;
    getRewardAnimFinish = false;
    RefreshAmountText();
    body->SetScale(BodyScale(rewardTypeCount));
}

void FlyReward::OnShow(const Action<>& shown) {
    GetObject().SetActive(true);
    shown();
}

void FlyReward::OnHide(const Action<>& hidden) {
    GetObject().SetActive(false);
    hidden();
}

void FlyReward::OnReset() {
    HideRewardBgEffect();
    autoGetReward = getRewardAnimFinish = false;
    sortingIndex = 0;
    GetTransform().SetScale(1);
}

void FlyReward::OnRelease() {
    if (body) Motion::Kill(body->GetObject());
}

void FlyReward::DoubleNumberText() {
    mergeItemData.itemNum *= 2;
    DoubleRefreshAmountText();
}
