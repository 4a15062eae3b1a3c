/*
 * Lays out the reward track and moves it as the score changes. OnInit has to come first, because
 * it builds the stage list, the nodes and the track width that the rest reads. ShowScore then sets
 * number, nodes, fill and scroll position for one score. RefreshOnScoreChanged calls it once and
 * glides only the scroll, while PlayScoreRise calls it for each value of a tween.
 */
#include "events/penguin/screens/PenguinContestProgressBar.h"

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/ScrollView.h"
#include "events/penguin/PenguinContestManager.h"
#include "framework/sound/SoundExtension.h"
#include "framework/util/Children.h"
#include "rewards/RewardManager.h"

FIELDS_OF(PenguinContestRewardStageNode, rewardIcon, rewardNumText, progressText, divider,
          canvasGroup)
FIELDS_OF(PenguinContestProgressBar, scrollRect, trackFill, trackBg, stageRoot, indicatorRoot,
          landingEffect, currentScoreText)

namespace {
constexpr float SegmentWidth = 200, ContentRightPadding = 120;
constexpr float IndicatorFocusNormalized = 0.35f;  // where in the window the fill's end is kept
}  // namespace

void PenguinContestRewardStageNode::Apply(const PenguinContestRewardConfigData& stage,
                                          bool isLastStage) {
    const std::vector<MergeItemData>& rewards = stage.RewardList();
    progressText->SetText(std::to_string(stage.NeedScore));
    divider->SetActive(!isLastStage);
    // A stage without rewards still shows its score and divider; only the reward group is hidden.
    canvasGroup->GetObject().SetActive(!rewards.empty());
    if (rewards.empty()) return;
    const MergeItemData& first = rewards.front();
    // Several rewards show how many entries there are, not an amount: three entries read x3, while
    // a single reward of 50 reads 50.
    rewardNumText->SetText(rewards.size() > 1 ? Format("x{0}", rewards.size())
                                              : std::to_string(first.itemNum));
    rewardIcon->GetTransform().SetScale(first.IsEnergy() || first.IsDiamond() ? 1 : 0.8f);
    icon.Load(*rewardIcon, first);
}

void PenguinContestRewardStageNode::SetClaimed(bool isClaimed) {
    canvasGroup->alpha = isClaimed ? 0.5f : 1;
}

// Finds the first stage not yet reached and adds the part of the way into it. With stages at 100
// and 300, a score of 200 gives (1 + 100 / 200) / 2 = 0.75. Equal thresholds can't divide by zero,
// since a score that passed the first is not below the second.
float PenguinContestProgressBar::GetFillNormalized(const PenguinStages& stages, float score) {
    if (score <= 0 || stages.empty()) return 0;
    float previous = 0;
    for (std::size_t i = 0; i < stages.size(); ++i) {
        const float threshold = static_cast<float>(stages[i]->NeedScore);
        if (score < threshold)
            return (static_cast<float>(i) + (score - previous) / (threshold - previous)) /
                   static_cast<float>(stages.size());
        previous = threshold;
    }
    return 1;
}

void PenguinContestProgressBar::OnInit() {
    stageConfigs = PenguinContestModel::Instance().GetRewardConfigs();
    const int count = static_cast<int>(stageConfigs.size());
    const float left = trackBg->GetAnchoredPosition().x,
                length = SegmentWidth * static_cast<float>(count);
    trackBg->SetWidth(length);
    scrollRect->content->SetWidth(left + length + ContentRightPadding);
    landingEffect->SetActive(false);

    stageNodes = GameUtility::FillWithFirstChild<PenguinContestRewardStageNode>(*stageRoot, count);
    for (int i = 0; i < count; ++i) {
        // Each node stands at the end of its segment, where the fill arrives when that stage's
        // score is reached.
        stageNodes[i]->GetTransform().SetAnchoredPosition(
            {left + SegmentWidth * static_cast<float>(i + 1), 0});
        stageNodes[i]->Apply(*stageConfigs[i], i + 1 == count);
    }
}

void PenguinContestProgressBar::ShowScore(float score) {
    // Number and nodes take the rounded score, the fill the exact one, so that the bar moves
    // smoothly during a tween.
    const int shown = ToInt(RoundHalfEven(score));
    currentScoreText->SetText(std::to_string(shown));
    const int reached = DTPenguinContest::CountReached(stageConfigs, shown);
    for (int i = 0; i < std::ssize(stageNodes); ++i) stageNodes[i]->SetClaimed(i < reached);

    const float filled = GetFillNormalized(stageConfigs, score) * trackBg->GetWidth();
    trackFill->GetObject().SetActive(filled > 0);
    trackFill->SetWidth(filled);
    const float window = scrollRect->GetTransform().GetWidth();
    const float hidden = scrollRect->content->GetWidth() - window;
    // With the track at 0, 500 filled and a window of 600, x is 500 - 210 = 290. Near both ends
    // the clamp wins, and content no wider than the window stays at 0 instead of dividing by zero.
    const float x = trackBg->GetAnchoredPosition().x + filled - window * IndicatorFocusNormalized;
    scrollRect->StopMovement();
    scrollRect->SetNormalized({hidden > 0 ? std::clamp(x / hidden, 0.0f, 1.0f) : 0, 0});
}

void PenguinContestProgressBar::RefreshOnScoreChanged() {
    constexpr float seconds = 0.35f;
    // Must be read before ShowScore, which jumps the scroll to its target; the tween below then
    // takes that target as its end.
    const float from = scrollRect->GetNormalized().x;
    ShowScore(static_cast<float>(PenguinContestModel::Instance().Data.totalRewardScore));
    const auto scroll = [this](float x) { scrollRect->SetNormalized({x, 0}); };
    Showing()
        .Own(Motion::Number(*this, from, scrollRect->GetNormalized().x, seconds, On(this, scroll)))
        .Ease(Ease::OutCubic)
        .OnComplete([] {
            PenguinContestManager::Instance().ClaimReachedStages();
            RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::DefaultRewardPanel);
        });
}

void PenguinContestProgressBar::PlayScoreRise(int fromScore, int toScore, Action<> onComplete) {
    landing.Play(*landingEffect, 1);
    // Without a rise there is no tween, but onComplete still runs, so a waiting caller goes on.
    if (toScore <= fromScore) return onComplete();
    SoundExtension::PlayAudio("SFX_itemget");
    const bool crossesAStage = DTPenguinContest::CountReached(stageConfigs, toScore) >
                               DTPenguinContest::CountReached(stageConfigs, fromScore);
    Showing()
        .Own(Motion::Number(*this, static_cast<float>(fromScore), static_cast<float>(toScore),
                            crossesAStage ? 1.5f : 1.4f,
                            On(this, &PenguinContestProgressBar::ShowScore)))
        .Ease(Ease::Linear)
        .OnComplete(std::move(onComplete));
}
