/*
 * Shows the contest's state at its two entrances and opens the contest on a click. Both read
 * everything from the manager and its model and share the helpers for the figure's mood. The map
 * button redraws in UpdateObj on contest events; the order bar card redraws in Refresh, which
 * picks between inviting, duelling and neither. The card's one piece of display state is the hit
 * points last shown, from which a loss is animated.
 */
#include "events/penguin/screens/PenguinEntrances.h"

#include "engine/base/Numbers.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "events/penguin/PenguinContestManager.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "merge/orders/cards/parts/MergeTaskUnitConfirmButtonV2.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF_AFTER(PenguinContestEntrance, ContestEntrance, alertObj, playerSkeleton)
FIELDS_OF_AFTER(PenguinContestEntranceUnit, ContestBarUnit, hpBackRoot, playerFill, npcFill,
                playerHpText, npcHpText, goButton, playerSkeleton)

namespace {
constexpr float HpAnimDuration = 0.28f;

PenguinContestManager& Penguin() {
    return PenguinContestManager::Instance();
}

void ShowMood(Skeleton& figure) {
    const std::string clip = Penguin().ResolveEntrancePlayerIdleAnim();
    const Skeleton::Play playing = figure.GetCurrent();
    // A clip that is already playing is left alone; otherwise each refresh would start it again
    // from the beginning.
    if (!playing.IsCurrent() || playing.GetClip() != clip) figure.PlayClip(clip, true);
}

void ShowHp(RectMaskSlider& fill, Text& text, float hp) {
    // Both sides are measured against the same maximum, so 90 of 120 fills 0.75. The lower bound
    // of 1 avoids a division by zero when the maximum is 0.
    fill.SetValue(hp / static_cast<float>(std::max(Penguin().Model().Data.roundMaxHP, 1)));
    text.SetText(std::to_string(ToInt(RoundHalfEven(hp))));
}
}  // namespace

// ---- On the map

void PenguinContestEntrance::OnInit() {
    ContestEntrance::OnInit();
    GameManager::Event->Subscribe<PenguinContestEventArgs>(
        On(this, &PenguinContestEntrance::UpdateObj));
}

std::int64_t PenguinContestEntrance::EndTime() const {
    return Penguin().Model().EndTime();
}

void PenguinContestEntrance::OnButtonClicked() {
    Penguin().OpenFromEntrance();
}

void PenguinContestEntrance::UpdateObj() {
    alertObj->SetActive(Penguin().ShouldShowEntranceAlert());
    ShowMood(*playerSkeleton);
    ContestEntrance::UpdateObj();
}

ContestPhase PenguinContestEntrance::GetPhase() const {
    return Penguin().Phase();
}

bool PenguinContestEntrance::HasRoundToShow() const {
    return Penguin().Model().IsInProgress();
}

// ---- In the order bar

void PenguinContestEntranceUnit::OnSpawn(const Value& unitData) {
    // A card that is spawned again must not animate from the hit points of its earlier use, so
    // this is reset before the base class starts.
    displayedPlayerHp = -1;
    ContestBarUnit::OnSpawn(unitData);
}

void PenguinContestEntranceUnit::OnUnspawn() {
    // The tween writes to this card's bar and text, so it must not outlive the card's use.
    playerHpTween.Kill();
    goButton->Reset();
    ContestBarUnit::OnUnspawn();
}

bool PenguinContestEntranceUnit::IsRunning() const {
    return Penguin().ShowEntrance();
}

std::optional<std::int64_t> PenguinContestEntranceUnit::EndTime() const {
    return Penguin().Model().EndTime();
}

ContestPhase PenguinContestEntranceUnit::GetPhase() const {
    return Penguin().Phase();
}

void PenguinContestEntranceUnit::Refresh(bool skipAnim) {
    // Comes before the model is read, so that the parts below all show the same, refreshed state.
    Penguin().RefreshCombatFromTimeline();
    ContestBarUnit::Refresh(skipAnim);
    const PenguinContestModel& model = Penguin().Model();
    const bool isDuelling = model.IsInProgress();
    for (SceneObject* part : {hpBackRoot.Get(), &progressSlider->GetObject(),
                              &progressText->GetObject(), &scoreIcon->GetObject()})
        part->SetActive(isDuelling);
    // Outside a duel the card invites only while the phase is open; in other phases both the
    // button and the duel's parts are hidden.
    const bool invites = !isDuelling && GetPhase() == ContestPhase::Open;
    goButton->GetObject().SetActive(invites);
    redPoint->SetActive(Penguin().ShouldShowEntranceAlert());
    ShowMood(*playerSkeleton);
    if (invites) return goButton->PlayAnim();

    goButton->Reset();
    if (!isDuelling) return;
    // The cost of a throw appears beside the score only when a throw is possible; otherwise the
    // score stands alone.
    const bool canThrow = model.HasEnoughAttackScore() && !model.IsPlayerFailed();
    ShowProgress(model.Data.contestScore, PenguinContestModel::AttackCostScore, true,
                 canThrow ? "{0}/{1}" : "{0}");
    RefreshHp();
}

void PenguinContestEntranceUnit::RefreshHp() {
    const PenguinContestModelData& data = Penguin().Model().Data;
    ShowHp(*npcFill, *npcHpText, static_cast<float>(data.opponent.hp));

    const float hp = static_cast<float>(data.realHP);
    playerHpTween.Kill();
    // Only a loss is animated. A gain, or the first display with -1, is set at once. Since the
    // shown value follows the tween, a second hit goes on from there: falling from 100 to 70 and
    // hit at 85 down to 40, the bar runs from 85 to 40.
    if (hp >= displayedPlayerHp) return ShowPlayerHp(hp);
    playerHpTween = Motion::Number(*this, displayedPlayerHp, hp, HpAnimDuration,
                                   On(this, &PenguinContestEntranceUnit::ShowPlayerHp));
}

void PenguinContestEntranceUnit::ShowPlayerHp(float hp) {
    displayedPlayerHp = hp;
    ShowHp(*playerFill, *playerHpText, hp);
}

void PenguinContestEntranceUnit::OnTopBarActivityRewardHit() {
    ContestBarUnit::OnTopBarActivityRewardHit();
    SoundExtension::PlayAudio("SFX_DIAMOND_Hit");
}

void PenguinContestEntranceUnit::OnButtonClick() {
    Penguin().OpenFromEntrance();
}
