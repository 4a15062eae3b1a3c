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
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF_AFTER(PenguinContestEntrance, GeneralMapTopEntrance, lastChanceGO, alertObj,
                playerSkeleton)
FIELDS_OF_AFTER(PenguinContestEntranceUnit, ProgressBarUnit, hpBackRoot, lastChanceInfo, playerFill,
                npcFill, playerHpText, npcHpText, goButton, playerSkeleton)

namespace {
constexpr float HpAnimDuration = 0.28f;

PenguinContestManager& Penguin() {
    return PenguinContestManager::Instance();
}

void ShowMood(Skeleton& figure) {
    const std::string clip = Penguin().ResolveEntrancePlayerIdleAnim();
    const Skeleton::Play playing = figure.GetCurrent();
    if (!playing.IsCurrent() || playing.GetClip() != clip) figure.PlayClip(clip, true);
}

void ShowHp(RectMaskSlider& fill, Text& text, float hp) {
    fill.SetValue(hp / static_cast<float>(std::max(Penguin().Model().Data.roundMaxHP, 1)));
    text.SetText(std::to_string(ToInt(RoundHalfEven(hp))));
}
}  // namespace

// ---- On the map

void PenguinContestEntrance::OnInit() {
    GeneralMapTopEntrance::OnInit();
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
    const bool hasEnded = Contests::Now() >= EndTime();
    lastChanceGO->SetActive(hasEnded);
    countDownTimer->GetObject().SetActive(!hasEnded);
    alertObj->SetActive(Penguin().ShouldShowEntranceAlert());
    ShowMood(*playerSkeleton);
}

// ---- In the order bar

void PenguinContestEntranceUnit::OnSpawn(const Value& unitData) {
    displayedPlayerHp = -1;
    ProgressBarUnit::OnSpawn(unitData);
}

void PenguinContestEntranceUnit::OnUnspawn() {
    playerHpTween.Kill();
    goButton->Reset();
    ProgressBarUnit::OnUnspawn();
}

bool PenguinContestEntranceUnit::IsRunning() const {
    return Penguin().ShowEntrance();
}

std::optional<std::int64_t> PenguinContestEntranceUnit::EndTime() const {
    return Penguin().Model().EndTime();
}

void PenguinContestEntranceUnit::Refresh(bool) {
    Penguin().RefreshCombatFromTimeline();
    const PenguinContestModel& model = Penguin().Model();
    const bool isDuelling = model.IsInProgress(), hasEnded = Contests::Now() >= model.EndTime();
    for (SceneObject* part : {hpBackRoot.Get(), &progressSlider->GetObject(),
                              &progressText->GetObject(), &scoreIcon->GetObject()})
        part->SetActive(isDuelling);
    goButton->GetObject().SetActive(!isDuelling);
    redPoint->SetActive(Penguin().ShouldShowEntranceAlert());
    countDownTimer->GetObject().SetActive(!hasEnded);
    lastChanceInfo->SetActive(hasEnded);
    ShowMood(*playerSkeleton);
    if (!isDuelling) return goButton->PlayAnim();

    goButton->Reset();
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
    if (hp >= displayedPlayerHp) return ShowPlayerHp(hp);
    playerHpTween = Motion::Number(*this, displayedPlayerHp, hp, HpAnimDuration,
                                   On(this, &PenguinContestEntranceUnit::ShowPlayerHp));
}

void PenguinContestEntranceUnit::ShowPlayerHp(float hp) {
    displayedPlayerHp = hp;
    ShowHp(*playerFill, *playerHpText, hp);
}

void PenguinContestEntranceUnit::OnTopBarActivityRewardHit() {
    ProgressBarUnit::OnTopBarActivityRewardHit();
    SoundExtension::PlayAudio("SFX_DIAMOND_Hit");
}

void PenguinContestEntranceUnit::OnButtonClick() {
    Penguin().OpenFromEntrance();
}
