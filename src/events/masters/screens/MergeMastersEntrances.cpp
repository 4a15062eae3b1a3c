/*
 * Shows the player's rank on a map button and on an order bar unit, and keeps it current while the
 * rivals score. In each frame both entrances ask MoveRivals, which compares their own cached due
 * time with the clock and moves the rivals in the shared model only once that time has passed.
 * Opening a screen raises the model's ignoreUpdate flag, which stops these moves in both until the
 * screen's chain calls back. The bar unit also counts the score up and flies reward icons in.
 */
#include "events/masters/screens/MergeMastersEntrances.h"

#include "engine/base/Numbers.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "events/kit/contest/Contests.h"
#include "events/masters/MergeMastersBehaviours.h"
#include "events/masters/MergeMastersModel.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/ProcessComponent.h"
#include "framework/util/GameUtility.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/FormChain.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/countdown/TimeUp.h"

FIELDS_OF_AFTER(MergeMastersMapTopEntrance, GeneralMapTopEntrance, rankText, redPoint)
FIELDS_OF_AFTER(MergeMastersMergeTopBarUnit, MergeBarUnit, button, countDownTimer, scoreText,
                rankText, rewardImgs, flyRewardTo, redPoint)

namespace {
MergeMastersModel& Model() {
    return MergeMastersModel::Instance();
}

// The rank comes from a sorted list, so that list is renewed before it is read. Outside a round
// the text is a plain 1.
void ShowRank(Text& text) {
    if (!Model().IsPlaying()) return text.SetText("1");
    Model().UpdateRankList();
    text.SetText(std::to_string(Model().GetPlayerRank()));
}

// True when the rivals were due and have moved.
bool MoveRivals(std::int64_t& nextUpdateTime) {
    // A due time equal to now still waits, and a cached 0 is due at once in a running round.
    if (Model().ignoreUpdate || nextUpdateTime >= Contests::Now() || !Model().IsPlaying())
        return false;
    Model().UpdateNPCs();
    nextUpdateTime = Model().GetNextUpdateTime();
    return true;
}

// The flag is cleared before `afterwards` runs, so a refresh made there finds the rivals free to
// move. If it stayed set, neither entrance would move them again.
void OpenScreen(Action<> afterwards) {
    const bool hasRanking = Model().MergeMastersStarted() || Model().RoundShouldEnd();
    Model().ignoreUpdate = true;
    FormChain::ShowThen(hasRanking ? "MergeMastersMainMenu" : "MergeMastersReadyPanel",
                        Always([afterwards] {
                            Model().ignoreUpdate = false;
                            afterwards();
                        }));
}
}  // namespace

// ---- On the map

void MergeMastersMapTopEntrance::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    GeneralMapTopEntrance::OnUpdate(elapseSeconds, realElapseSeconds);
    if (MoveRivals(nextUpdateTimeCache)) ShowRank(*rankText);
}

std::int64_t MergeMastersMapTopEntrance::EndTime() const {
    return Model().GetShownEndTime();
}

void MergeMastersMapTopEntrance::OnButtonClicked() {
    OpenScreen(On(this, [this] { OnReopen(); }));
}

// The rivals are brought up to the end of the round before the rank is written, because the cached
// due time may not have let them move in this frame.
void MergeMastersMapTopEntrance::OnCountdownOver() {
    ShowTimeIsUp(*countDownTimer);
    Model().UpdateNPCs();
    ShowRank(*rankText);
    GameManager::Event->Fire(MapTopEntranceNumberChangeEventArgs{this});
}

// Also told when a round begins or ends.
void MergeMastersMapTopEntrance::UpdateObj() {
    // Zero drops the due time of an earlier round, so the next frame of a running round asks the
    // model afresh.
    nextUpdateTimeCache = 0;
    if (Model().IsPlaying()) countDownTimer->StartCountdown(EndTime());
    countDownTimer->GetObject().SetActive(Model().IsShownEndNear());
    ShowRank(*rankText);
    redPoint->SetActive(Model().ShowsForceEndHint());
}

// ---- In the order bar

void MergeMastersMergeTopBarUnit::OnSpawn(const Value&) {
    button->OnInit(On(Spawned(), [this] { OpenScreen(On(Spawned(), [this] { Refresh(); })); }));
    for (const auto& icon : rewardImgs) icon->GetObject().SetActive(false);
    if (Model().IsPlaying()) Model().UpdateNPCs();
    Refresh();
    GameManager::Event->Subscribe<CommonEventArgs>(
        On(Spawned(), [this](const CommonEventArgs& event) {
            // This event is also fired at the start of each new round.
            if (event.Type == CommonEventType::MergeMastersOnForceEndButtonClicked) Refresh();
        }));
}

void MergeMastersMergeTopBarUnit::OnUnspawn() {
    button->OnReset();
    countDownTimer->OnReset();
    // The count-up runs as a motion on this unit, so it ends here too.
    Motion::Kill(*this);
}

void MergeMastersMergeTopBarUnit::OnUpdate(float deltaTime, float realElapseSeconds) {
    countDownTimer->OnUpdate(deltaTime, realElapseSeconds);
    if (MoveRivals(nextUpdateTimeCache)) RefreshScore();
}

// Runs at spawn, after a closed screen and after a forced end, so the timer is reset before the
// handler is added and the countdown starts anew.
void MergeMastersMergeTopBarUnit::Refresh() {
    nextUpdateTimeCache = 0;
    countDownTimer->OnReset();
    countDownTimer->CountdownOver.Add(On(this, &MergeMastersMergeTopBarUnit::OnCountdownOver));
    countDownTimer->StartCountdown(Model().GetShownEndTime());
    redPoint->SetActive(Model().ShowsForceEndHint());
    RefreshScore();
}

// Counts from the number on display to the model's score, so 40 to 100 passes through the values
// between in 0.75 seconds. A call during a count renews the rank and lets the count run on.
void MergeMastersMergeTopBarUnit::RefreshScore() {
    const auto show = [this](int score) {
        currScoreDisplayed = score;
        scoreText->SetText(std::to_string(score));
    };
    ShowRank(*rankText);
    if (!Model().IsPlaying()) return show(0);
    if (countUp.IsRunning()) return;
    countUp = Motion::Number(*this, static_cast<float>(currScoreDisplayed),
                             static_cast<float>(Model().Data.score), 0.75f,
                             On(this, [show](float score) { show(ToInt(score)); }))
                  .OnKilled(On(Spawned(), [show] { show(Model().Data.score); }));
}

void MergeMastersMergeTopBarUnit::OnCountdownOver() {
    ShowTimeIsUp(*countDownTimer);
    Model().UpdateNPCs();
    RefreshScore();
    GameManager::Event->Fire(CommonEventType::MergeMastersStatusChange);
    // The ranking pays the round and brings the next orders.
    GetGameTopBar()->RunAfterTaskOrderLayoutSettles(On(Spawned(), [] {
        MergeMastersBehaviours::QueueRoundEndOnBoard();
        GameManager::Process->ExecuteProcess();
    }));
}

// Sends the icons one after another from the place of the order to `flyRewardTo`. Both ends are
// turned into this unit's local space, in which the icons are placed.
void MergeMastersMergeTopBarUnit::ShowRewardFlyIn(Vector2 worldPosition) {
    const Vector2 from = GetTransform().ToLocal(worldPosition);
    const Vector2 to = GetTransform().ToLocal(flyRewardTo->GetPosition());
    constexpr float LayoutUnitsPerWorldUnit = 960;
    float delay = 0;
    for (const Ref<Image>& icon : rewardImgs) {
        // An icon may still be flying for an earlier order, and two motions would pull it to
        // different places.
        Motion::Kill(*icon);
        icon->GetObject().SetActive(true);
        icon->GetTransform().SetLocalPosition(from);
        icon->GetTransform().SetScale(0.6f);
        // The delay adds up, so the third icon starts 0.15 to 0.3 seconds after the call.
        delay += Chance::Range(0.05f, 0.1f);
        const float bend = Chance::Range(-0.1f, 0.1f);
        // The added 0.05 takes the sign of the bend, so no path is nearly straight: a bend of 0.1
        // gives 96 units, and one close to 0 still gives about 48 to its side.
        const float height = (bend * 0.5f + std::copysign(0.05f, bend)) * LayoutUnitsPerWorldUnit;
        const auto place = [=](float part) {
            icon->GetTransform().SetLocalPosition(GameUtility::Parabola(from, to, height, part));
        };
        const auto land = [this, icon] {
            icon->GetObject().SetActive(false);
            SoundExtension::PlayAudio("SFX_itemget");
            RefreshScore();
        };
        Motion::Number(*icon, 0, 1, 0.5f, On(Spawned(), place))
            .Delay(delay)
            .Ease(Ease::InQuad)
            .OnComplete(On(Spawned(), land));
    }
}
