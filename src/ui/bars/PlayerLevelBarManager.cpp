/*
 * Shows a level, the experience gained in it and whether a reward can be claimed, and receives
 * flying experience items. OnInit and ExpNumRefreshEventArgs both lead to
 * RefreshPlayerLevelAndExp, which reads everything anew from the player's data. The pulse and the
 * punch both work on the form's own transform, so Punch has to restore the pulse through
 * ShowCanClaim. OnRelease ends the listener, the registration and the motions that OnInit and
 * later refreshes began.
 */
#include "ui/bars/PlayerLevelBarManager.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/sound/SoundExtension.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "player/level/DTMergePlayerLevel.h"
#include "tables/DataTableComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/fronts/RewardFront.h"

FIELDS_OF_AFTER(PlayerLevelBarManager, UIForm, canClaimEffect, showPlayerLevelBPBtn,
                playerLevelText, punchEffect | MayBeMissing, playerEXPFillImage,
                registerAsDefaultReceiver)

namespace {
constexpr const char* LevelRewards = "RoyalPassMainMenu";

int OwnLevel() {
    const int exp = GameManager::PlayerData->GetExp();
    return TableOrEmpty<DTMergePlayerLevel>().GetPlayerLevelAndThisLevelExp(exp).level;
}

// A level already passed is shown full, since the experience counted now belongs to a later one.
float FillOf(int shownLevel) {
    if (shownLevel < OwnLevel()) return 1;
    return TableOrEmpty<DTMergePlayerLevel>().GetFill(GameManager::PlayerData->GetExp());
}
}  // namespace

// At level 5 with the rewards of 1 and 2 claimed it returns 3. The player's own level is not asked
// about, only those below it.
int PlayerLevelBarManager::FindShownLevel() {
    const int level = OwnLevel();
    for (int below = 1; below < level; ++below)
        if (!GameManager::PlayerData->GetTargetLevelRewardIsClaimed(below)) return below;
    return level;
}

void PlayerLevelBarManager::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    // Ends the listener of an earlier OnInit, so that an event is not answered twice.
    use.Retire();
    GameManager::Event->Subscribe<ExpNumRefreshEventArgs>(
        On(use, [this] { RefreshPlayerLevelAndExp(false); }));
    if (registerAsDefaultReceiver) {
        RewardFront::Get().RegisterDefaultItemFlyReceiver(*this);
    } else {
        RewardFront::Get().RegisterItemFlyReceiver(*this);
    }
    // The first display is immediate: it neither slides the fill nor starts a guide.
    RefreshPlayerLevelAndExp(true);
    showPlayerLevelBPBtn->OnInit(
        On(this, &PlayerLevelBarManager::OnShowPlayerLevelBPButtonClicked));
    HideEffect(punchEffect.Get());
    UIForm::OnInit(group, ready, userData);
}

void PlayerLevelBarManager::OnRelease() {
    use.Retire();
    RewardFront::Get().UnregisterItemFlyReceiver(*this);
    showPlayerLevelBPBtn->OnReset();
    sequence.Kill();
    Motion::Kill(GetTransform());
    // A pulse or punch stopped halfway would leave the form at an odd size.
    GetTransform().SetScale(1);
    UIForm::OnRelease();
}

void PlayerLevelBarManager::WhenDisabled() {
    HideEffect(punchEffect.Get());
}

void PlayerLevelBarManager::RefreshPlayerLevelAndExp(bool skipAnim) {
    const int level = FindShownLevel();
    const float fill = FillOf(level);
    playerLevelText->SetText(std::to_string(level));
    // Two fills running at once would both write to the image.
    filling.Kill();
    if (skipAnim) {
        playerEXPFillImage->SetFill(fill);
    } else {
        filling = Motion::Fill(*playerEXPFillImage, fill, 0.5f);
    }
    const bool canClaim = GameManager::PlayerData->HaveLevelRewardToClaim();
    ShowCanClaim(canClaim);
    // The guide goes by the player's real level, which can be higher than the one shown.
    if (canClaim && !skipAnim && IsVisibleForLevelBarGuide())
        GuideToReward(GameManager::PlayerData->GetLevel());
}

void PlayerLevelBarManager::ShowCanClaim(bool canClaim) {
    // The sound belongs to the change from hidden to shown; further refreshes with a reward
    // waiting stay quiet.
    if (canClaim && !canClaimEffect->IsActiveSelf()) SoundExtension::PlayAudio("SFX_LevelUp");
    canClaimEffect->SetActive(canClaim);
    // The pulse already matches: a restart at each refresh would make it jump.
    if (canClaim == sequence.IsRunning()) return;
    Transform& bar = GetTransform();
    if (!canClaim) {
        sequence.Kill();
        return bar.SetScale(1);
    }
    // Four steps of 0.25 seconds and a rest of 1 make a cycle of 2 seconds. It ends at scale 1, so
    // the next round joins smoothly.
    Sequence pulse(bar);
    for (const float scale : {1.125f, 0.9375f, 1.125f, 1.0f})
        pulse.Append(Motion::Scale(bar, scale, 0.25f));
    sequence = pulse.Wait(1).Loops(-1);
}

void PlayerLevelBarManager::GuideToReward(int level) {
    TutorialFront& tutorial = TutorialFront::Get();
    if (level == 2) tutorial.CheckAndShow(MergeGuideType::MergeGuide_7_1, {.at = &GetTransform()});
    if (level == 3) tutorial.CheckAndShow(MergeGuideType::MergeGuide_10_1, {.at = &GetTransform()});
    if (level == 4 || level == 5) tutorial.TriggerPointPlayerLevel();
}

void PlayerLevelBarManager::OnShowPlayerLevelBPButtonClicked() {
    // Either guide step may have led to this tap, so both are finished before the form opens.
    TutorialFront::Get().Finish(MergeGuideType::MergeGuide_10_1);
    TutorialFront::Get().Finish(MergeGuideType::MergeGuide_7_1);
    GameManager::UI->ShowUIFormWithGlobalMask(LevelRewards);
}

Vector2 PlayerLevelBarManager::GetItemTargetPos(const MergeItemData&) {
    return GetTransform().GetPosition();
}

void PlayerLevelBarManager::OnFlyHit(const MergeItemData&) {
    // The gate holds back the sound when items land in quick succession; Punch has a gate of its
    // own.
    if (soundGate.Pass()) SoundExtension::PlayAudio("SFX_itemget");
    Punch();
}

void PlayerLevelBarManager::OnFlyEnd(const MergeItemData&) {
    // The event also comes back to this bar's own listener, which refreshes level and fill with
    // animation.
    GameManager::Event->Fire(ExpNumRefreshEventArgs());
    Punch();
}

// It takes the place of the pulse, which begins anew.
void PlayerLevelBarManager::Punch() {
    punchGate.Punch(GetTransform(), punchEffect.Get());
    // Passing the effect's present state plays no sound and only restarts a pulse that is no
    // longer running.
    ShowCanClaim(canClaimEffect->IsActiveSelf());
}
