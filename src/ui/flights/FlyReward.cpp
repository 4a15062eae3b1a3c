/*
 * Keeps what the flying icons share: the reward, the flags of one use, the pop and the change to a
 * doubled number. A use begins with OnInit and ends with OnReset; both retire `use`, which drops
 * the callbacks still tied to it. ShowGetRewardAnim wraps the receiver and the completion in a
 * Landing and leaves the way itself to the subclass's Fly.
 */
#include "ui/flights/FlyReward.h"

#include "engine/base/Guard.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "ui/flights/Landing.h"

namespace {
float BodyScale(int rewardTypeCount) {
    if (rewardTypeCount == 1) return 1;
    if (rewardTypeCount == 2 || rewardTypeCount == 3) return 0.75f;
    if (rewardTypeCount == 4) return 0.8f;
    // Ten or more, and also 0, take the last value, 0.6.
    return rewardTypeCount >= 5 && rewardTypeCount <= 9 ? 0.7f : 0.6f;
}
}  // namespace

void FlyReward::OnInit(const MergeItemData& item, int rewardTypeCount, bool automatic,
                       RewardArea*) {
    // Comes before the new amount is written, or a late callback of the earlier use could
    // overwrite it.
    use.Retire();
    mergeItemData = item;
    autoGetReward = automatic;
    getRewardAnimFinish = isLocked = false;
    RefreshAmountText();
    Motion::Kill(*body);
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
    use.Retire();
    Motion::Kill(GetObject());
    HideRewardBgEffect();
    autoGetReward = getRewardAnimFinish = isLocked = false;
    sortingIndex = 0;
    GetTransform().SetScale(1);
}

void FlyReward::OnRelease() {
    if (body) Motion::Kill(body->GetObject());
}

void FlyReward::DoubleNumberText() {
    mergeItemData.itemNum *= 2;
    // Comes after the doubling, since subclasses write the text from the stored amount.
    DoubleRefreshAmountText();
}

Routine FlyReward::ShowGetRewardAnim(const MergeItemData& item, ReceiverRef receiver,
                                     Action<> finished, int pendingItemPoolTaskID) {
    return Fly(std::make_shared<Landing>(*this, item, receiver, std::move(finished),
                                         pendingItemPoolTaskID));
}

void FlyReward::Pop(float grow, float swing, float settle, const Action<>& shown) {
    // Taken as the final size, so it relies on OnInit having set it: 0.75 starts at 0.3, swells to
    // 0.825, dips to 0.7125 and settles at 0.75.
    const float scale = body->GetScale().x;
    Motion::Kill(*body);
    body->SetScale(0.4f * scale);
    GetObject().SetActive(true);
    Sequence(*body)
        .Append(Motion::Scale(*body, 1.1f * scale, grow))
        .Append(Motion::Scale(*body, 0.95f * scale, swing).Ease(Ease::InQuad))
        .Append(Motion::Scale(*body, scale, settle))
        .OnComplete(On(use, [=, this] {
            if (!Safely("an icon was shown", [&] { shown(); })) OnHide();
        }));
}

void FlyReward::SwapNumber(Text& number, Action<> write) {
    constexpr float seconds = 0.1f;
    Transform& place = number.GetTransform();
    Motion::Kill(place);
    const auto turnGreen = [=, &number] {
        write();
        number.SetColour({0, 1, 0, 1});
    };
    // The number is rewritten at a tenth of its size, where the change is hardly seen; the whole
    // takes 0.3 s.
    Sequence(place)
        .Append(Motion::Scale(place, 0.1f, seconds).Ease(Ease::InOutSine))
        .Call(On(use, turnGreen))
        .Append(Motion::Scale(place, 1.2f, seconds).Ease(Ease::InOutSine))
        .Append(Motion::Scale(place, 1, seconds).Ease(Ease::InOutSine));
}
