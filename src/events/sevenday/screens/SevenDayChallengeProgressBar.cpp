/*
 * Shows how far the player's tokens have come along a row of rewards and pays out those that are
 * reached. OnInit has to run first, as it stores the popup that claiming and its display work
 * through. UpdateProgress lets the bar grow and then starts ClaimWhatIsReached, which takes the
 * claims from the manager, has PlayClaim show them and runs again once they are collected, until
 * nothing is left and the winning streak gets its turn. The flag isClaiming keeps two such rounds
 * from overlapping.
 */
#include "events/sevenday/screens/SevenDayChallengeProgressBar.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/sevenday/DTSevenDayChallenge.h"
#include "events/sevenday/SevenDayChallengeManager.h"
#include "events/sevenday/SevenDayChallengeModel.h"
#include "events/sevenday/screens/SevenDayChallengeWinningStreakRoot.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"
#include "tables/items/MergeItemData.h"
#include "ui/GlobalMaskReason.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/UISingleItem.h"
#include "ui/widgets/prompts/PromptBox.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF(SevenDayProgressReward, button, picture, rewardItem | MayBeMissing, thresholdText,
          greenCheck, glow)
FIELDS_OF(SevenDayChallengeProgressBar, rewards, finalRewardImage, finalRewardImage_Add, slider,
          recentValueText)

namespace {
using Row = SevenDayProgressRewardInfo;

// Seconds from the start of a claim.
constexpr float ShakeSeconds = 0.8f, GlowTime = 0.9f, GlowEndTime = 1.4f, RewardTime = 1.5f;
constexpr GlobalMaskReason Busy = GlobalMaskReason::SevenDayWaitingForProgressReward;
// Start and end of the fill for each reward, as shares of the whole bar. Small gaps lie between
// them, such as 0.191 to 0.2, so the bar jumps over a gap at the moment a threshold is met.
constexpr float Stretches[Row::Count][2]{{0.03787879f, 0.19117647f},
                                         {0.2f, 0.39117646f},
                                         {0.4014706f, 0.5897059f},
                                         {0.5985294f, 0.7882353f},
                                         {0.7970588f, 0.9529412f}};

SevenDayChallengeManager& Manager() {
    return SevenDayChallengeManager::Instance();
}

int Tokens() {
    return SevenDayChallengeModel::Instance().Data.totalTokenNum;
}
}  // namespace

// Finds the first threshold still above tokens and interpolates within that reward's stretch. With
// thresholds of 10 and 20, 15 tokens stop at index 1 with from = 10, so share is 0.5 and the
// result about 0.296.
float SevenDayChallengeProgressBar::FillFor(int tokens, const SevenDayProgressRewardInfo& row) {
    if (tokens < 0) return 0;
    for (int index = 0, from = 0; index < Row::Count; from = row.Threshold(index++)) {
        if (tokens >= row.Threshold(index)) continue;
        // The divisor is above 0 here, because tokens has reached from but not this threshold.
        const float share =
            static_cast<float>(tokens - from) / static_cast<float>(row.Threshold(index) - from);
        return std::lerp(Stretches[index][0], Stretches[index][1], share);
    }
    // Past the last threshold the bar is full, although the last stretch ends at about 0.953.
    return 1;
}

float SevenDayChallengeProgressBar::Fill() const {
    const Row* row = Manager().ProgressRewardInfo();
    return row ? FillFor(Tokens(), *row) : 0;
}

void SevenDayChallengeProgressBar::OnInit(SevenDayChallengePopUp& owner) {
    // Set before ShowClaimed, which reaches the content text through it.
    popup = &owner;
    isClaiming = false;
    const Row* row = Manager().ProgressRewardInfo();
    for (int index = 0; index < Row::Count; ++index) {
        SevenDayProgressReward& reward = *rewards.at(index);
        const std::vector<MergeItemData> items = Manager().ProgressRewards(index);
        reward.GetObject().SetActive(!items.empty());
        if (items.empty()) continue;
        reward.glow->SetActive(false);
        reward.thresholdText->SetText(std::to_string(row->Threshold(index)));
        if (reward.rewardItem) reward.rewardItem->InitWithNoPlusNorx(items.front());
        reward.button->OnInit(On(owner.Showing(), [&owner, &reward, items] {
            // A reward with an item of its own explains that item; one without, like the final
            // box, lists its whole content.
            const Vector2 place = reward.picture->GetTransform().GetPosition();
            if (reward.rewardItem) return owner.ExplainReward(items.front(), place);
            owner.ShowItemPrompt(place, items, PromptBoxShowDirection::Down);
        }));
    }
    ShowClaimed();
    slider->SetValue(Fill());
    recentValueText->SetText(std::to_string(Tokens()));
}

// Puts the pictures back to rest as well as marking them, since PlayClaim shakes them and scales
// and fades the final box.
void SevenDayChallengeProgressBar::ShowClaimed() {
    for (int index = 0; index < Row::Count; ++index) {
        const bool isClaimed = SevenDayChallengeModel::Instance().CheckProgressHasClaimed(index);
        rewards[index]->picture->alpha = isClaimed ? 0.5f : 1;
        rewards[index]->picture->GetTransform().SetLocalPosition({0, 0});
        rewards[index]->picture->GetTransform().SetScale(1);
        rewards[index]->greenCheck->SetActive(isClaimed);
    }
    finalRewardImage_Add->SetAlpha(0);
    const bool isAllWon = SevenDayChallengeModel::Instance().CheckProgressHasClaimed(Row::Final);
    popup->contentText->GetObject().FindOrAdd<LocalizedText>().SetTerm(
        isAllWon ? "UI.7DChallenge.AllWon" : "UI.7DChallenge.Content");
}

// The number jumps to the new value at once while the bar takes half a second. A growth still
// running is stopped first, so that two don't drive the slider together.
void SevenDayChallengeProgressBar::UpdateProgress() {
    recentValueText->SetText(std::to_string(Tokens()));
    growing.Kill();
    growing = slider->DOValue(Fill(), 0.5f, On(popup->Showing(), [this] { ClaimWhatIsReached(); }));
}

// Works in rounds: ordinary rewards first, then the final one, then the streak. A call during a
// round is turned away by isClaiming, and what it came for is picked up when goOn asks the manager
// again.
void SevenDayChallengeProgressBar::ClaimWhatIsReached() {
    if (isClaiming) return;
    const Action<> goOn = On(popup->Showing(), [this] {
        // Cleared before the call below, which would otherwise return at once.
        isClaiming = false;
        ShowClaimed();
        ClaimWhatIsReached();
    });
    if (const std::vector<int> claimed = Manager().ClaimProgressReward_WithOutFinalReward();
        !claimed.empty())
        return PlayClaim(claimed, RewardPanelType::DefaultRewardPanelWithEffect, goOn);
    if (Manager().ClaimFinalProgressReward()) {
        return PlayClaim({Row::Final}, RewardPanelType::DefaultRewardPanel,
                         On(popup->Showing(), [this, goOn] {
                             // The streak's new star comes before the next round, so goOn is
                             // handed on instead of being run here.
                             ShowClaimed();
                             popup->winningStreakRoot->LightNewStar(goOn);
                         }));
    }
    popup->Showing().Unmask(Busy);
    popup->winningStreakRoot->CheckCanClaimWinningStreakOnEnter();
}

// It pops up in a yellow flash, and pales.
void SevenDayChallengeProgressBar::InsertFlashOfFinalBox(Sequence& show) const {
    // Starts as the shake ends at 0.8 s: the box reaches 1.2 at 1.0 s, is back to 1 at 1.1 s and
    // has faded to 0.5 by 1.3 s, the alpha ShowClaimed gives a claimed reward. The flash is gone
    // at 1.5 s, when the panel is asked for.
    GroupAlpha& box = *rewards[Row::Final]->picture;
    show.Insert(ShakeSeconds, Motion::Scale(box, 1.2f, 0.2f).Ease(Ease::OutSine))
        .Insert(ShakeSeconds, Motion::Fade(*finalRewardImage_Add, 1, 0.2f))
        .Insert(ShakeSeconds + 0.2f, Motion::Scale(box, 1, 0.1f).Ease(Ease::InOutSine))
        .Insert(ShakeSeconds + 0.2f, Motion::Fade(*finalRewardImage_Add, 0, 0.5f))
        .Insert(ShakeSeconds + 0.3f, Motion::Fade(box, 0.5f, 0.2f));
}

// The manager has already made the claim when this runs, so this is display. The indices must not
// be empty, as the first one tells whether the final box is shown.
void SevenDayChallengeProgressBar::PlayClaim(const std::vector<int>& indices, RewardPanelType panel,
                                             Action<> onCollected) {
    isClaiming = true;
    popup->Showing().Mask(Busy);
    // Takes a copy of indices, since the calls run after this method has returned.
    const auto setGlows = [this, indices](bool on) {
        return On(this, [=, this] {
            for (int index : indices) rewards[index]->glow->SetActive(on);
        });
    };
    Sequence show(*this);
    for (int index : indices)
        show.Insert(0, Motion::ShakeLocal(*rewards[index]->picture, {10, 10}, ShakeSeconds, 20));
    if (indices.front() == Row::Final) InsertFlashOfFinalBox(show);
    show.InsertCall(GlowTime, setGlows(true))
        .InsertCall(GlowEndTime, setGlows(false))
        .InsertCall(RewardTime, On(this, [=, this] {
                        RewardManager::Instance().ShowNeedGetRewards(panel, false, onCollected);
                        popup->Showing().Unmask(Busy);
                    }));
    popup->Showing().Own(show);
}

void SevenDayChallengeProgressBar::OnRelease() {
    growing.Kill();
    for (auto& reward : rewards)
        if (reward->rewardItem) reward->rewardItem->OnRelease();
}
