/*
 * Walks the player through the result of the last round in stages: the trophy, then the chest if
 * there is one, then the list of rewards. A stage begins in EnterStage, which blocks touches, and
 * ends in AwaitTap, which lets them through again and shows that stage's tip. The tap callback set
 * in OnShow picks the next stage from stage and chestNumber, so OnShow has to settle chestNumber
 * and rewardAreaCache before ShowTrophy starts the chain.
 */
#include "events/masters/screens/MergeMastersRewardPanel.h"

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "events/masters/MergeMastersModel.h"
#include "events/masters/screens/MergeMastersRankWidgets.h"
#include "framework/sound/SoundExtension.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardArea.h"
#include "services/language/LocalizedText.h"
#include "ui/BlackBgManager.h"
#include "ui/bars/HeadPortrait.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/UIEasyAnim.h"

FIELDS_OF_AFTER(MergeMastersRewardPanel, RewardPanel, trophyRoot, trophyAnimation, chestAnimation,
                tips, titleBgs, headPortrait, nameText, scoreText, rankText, chestFromRef,
                chestToRef, chestTo2Ref, Clicker, trophyEffect, chestEffect)

namespace {
constexpr int PlainRank = 4;  // all ranks from here on look alike

void PopIn(Transform& node, float delay) {
    UIEasyAnim::SetAppearanceScaleInAnim(node, delay, 0.4f, 0.2f, 0.3f);
}

// An inactive node is left alone, so callers can send away whatever may be showing without asking
// first.
void PopOut(Transform& node) {
    if (node.GetObject().IsActiveSelf())
        UIEasyAnim::SetAppearanceScaleOutAnim(node, 0, 0.4f, 0.3f, 0.2f);
}
}  // namespace

void MergeMastersRewardPanel::OnShow(RewardArea& rewardArea, Action<> onShowComplete) {
    const MergeMastersModel::Result& result = MergeMastersModel::Instance().lastResult;
    rewardAreaCache = &rewardArea;
    showComplete = std::move(onShowComplete);
    // Rank 7 becomes look 4, and a rank below 1 would be shown as the winner's.
    const int look = std::clamp(result.rank, 1, PlainRank);
    // Looks 1, 2 and 3 get chests 4, 3 and 2 whatever their rewards. Look 4 gets chest 1 for two
    // or more rewards, and 0 for one or none.
    chestNumber = look < PlainRank || result.rewards.size() > 1 ? PlainRank + 1 - look : 0;

    PlayerDataComponent& player = *GameManager::PlayerData;
    headPortrait->Refresh(player.GetHeadPortrait(), MergeMastersTopThreePlayer::PlayerFrameID);
    nameText->SetText(player.GetPlayerName());
    scoreText->SetText(std::to_string(result.score));
    rankText->GetObject().SetActive(!result.wasForced);
    rankText->SetParameterValue("0", std::to_string(result.rank));
    for (int i = 0; i < std::ssize(titleBgs); ++i) titleBgs[i]->SetActive(i + 1 == look);

    ShowBackground(0.4f);
    Clicker->GetObject().SetActive(true);
    Clicker->OnInit(On(this, [this] {
        if (stage == Trophy && chestNumber > 0) {
            ShowChest();
        } else {
            ShowRewardList();
        }
    }));
    ShowTrophy(look);
    PopIn(*titleText, look < PlainRank ? 1 : 0.25f);
}

// Holds the touches until AwaitTap.
void MergeMastersRewardPanel::EnterStage(Stage next) {
    mask.Raise(GlobalMaskReason::MergeMastersRewardPanelAnim);
    stage = next;
    for (const auto& tip : tips) PopOut(*tip);
}

void MergeMastersRewardPanel::AwaitTap() {
    mask.Drop();
    PopIn(*tips.at(stage), 0);
}

void MergeMastersRewardPanel::ShowTrophy(int rank) {
    EnterStage(Trophy);
    trophyRoot->GetObject().SetActive(true);
    trophyAnimation->SetSkin(Format("cup{0}", rank));
    trophyAnimation->PlayClip("active")
        .OnEvent("shine", On(this, [this] { trophyEffect->SetActive(true); }))
        .OnComplete(On(this, [this] {
            trophyAnimation->PlayClip("idle", true);
            AwaitTap();
        }));
}

void MergeMastersRewardPanel::ShowChest() {
    EnterStage(Chest);
    PopOut(*trophyRoot);
    Transform& chest = chestAnimation->GetTransform();
    chest.SetPosition(chestFromRef->GetPosition());
    chest.SetScale(0.6f);
    // Skins count by rank and clips by chest number, in opposite directions: the winner's chest is
    // number 4, so it wears skin 1 and plays idle4.
    chestAnimation->SetSkin(std::to_string(PlainRank + 1 - chestNumber));
    Sequence(*this)
        .Wait(0.4f)
        .Call(On(this,
                 [this] {
                     // Switched on after the wait, when it already stands small at its start, so
                     // it does not show up at the place an earlier run left it.
                     chestAnimation->GetObject().SetActive(true);
                     chestAnimation->PlayClip(Format("idle{0}", chestNumber), true);
                 }))
        .Append(Motion::Jump(chest, chestToRef->GetPosition(), 0.5f, 1, 0.7f))
        .Join(Motion::Scale(chest, 1, 0.4f))
        .InsertCall(1.05f, On(this, &MergeMastersRewardPanel::AwaitTap));
}

void MergeMastersRewardPanel::ShowRewardList() {
    Clicker->GetObject().SetActive(false);
    EnterStage(Rewards);
    // Matters when the chest stage was skipped and the trophy still stands.
    PopOut(*trophyRoot);
    Sequence opening(*this);
    if (chestNumber > 0) {
        chestAnimation->PlayClip(Format("open{0}", chestNumber))
            .OnEvent("open", On(this, [this] {
                         SoundExtension::PlayAudio("SFX_shopBuySuccess");
                         chestEffect->SetActive(true);
                     }));
        opening.Append(Motion::Move(*chestAnimation, chestTo2Ref->GetPosition(), 0.4f));
    }
    // Without a chest nothing comes before this call, so the list opens at once; with one it
    // follows the chest's move.
    opening.Call(On(this, [this] { rewardAreaCache->OnShow(showComplete, 0); }))
        .Wait(0.5f)
        .Call(On(this, &MergeMastersRewardPanel::AwaitTap));
}

void MergeMastersRewardPanel::OnHide(bool, Action<> onHideComplete, Action<> onBlackBgHideStart) {
    // OnShow alone sets rewardAreaCache, so null means that the panel is hidden before it ever
    // appeared.
    if (rewardAreaCache) {
        PopOut(*titleText);
        PopOut(chestAnimation->GetTransform());
        for (const auto& tip : tips) PopOut(*tip);
    }
    blackBg->OnHide(rewardAreaCache ? 0.4f : 0, onBlackBgHideStart);  // 0: it was never shown
    onHideComplete();
}

void MergeMastersRewardPanel::OnRelease() {
    // If the panel is released in the middle of a stage, AwaitTap may not come to drop the mask.
    mask.Drop();
    headPortrait->Release();
}
