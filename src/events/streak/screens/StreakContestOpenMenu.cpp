/*
 * Runs the popup that comes before a streak round: it binds the buttons, swings the needle from
 * the multiplier last seen to the present one, and then starts a round or moves on to another
 * popup. Each showing refreshes the texts before it starts the needle, and the needle's arrival
 * lights the new board and commits the new position as seen. Both the matching flag and the
 * needle's tween make the popup busy, which holds back the start and reward buttons.
 */
#include "events/streak/screens/StreakContestOpenMenu.h"

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/contest/ContestWidgets.h"
#include "events/streak/StreakContestManager.h"
#include "events/streak/screens/StreakMultiplierBoard.h"
#include "services/experiments/ABTestManager.h"
#include "services/language/LocalizedText.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/ReplacePopup.h"

FIELDS_OF_AFTER(StreakContestOpenMenu, ContestPopup, startButton, continueButton, Takerest,
                rewardEntranceButton, startSpinner, continueSpinner, CurMultiplierText,
                prizeNumText, needle, multiplierShows, failHintRef, failHintRef1, failHintRef2)

namespace {
// One needle rotation for each tier, the lowest tier first. The model's see indexes pick from it
// directly, so they must stay within 0 to 3.
constexpr float PointerZAngles[] = {60, 25, -25, -60};
constexpr float PointerStayBeforeRotate = 0.4f;
constexpr float PointerOvershootAngle = 15, PointerBackAngle = 8;
constexpr float MatchingSeconds = 1.25f;

StreakContestManager& Streak() {
    return StreakContestManager::Instance();
}

StreakContestModel& Model() {
    return StreakContestModel::Instance();
}

bool IsFirstRound() {
    return Streak().State() == StreakContestState::NotStarted;
}
}  // namespace

void StreakContestOpenMenu::OnOpen(const Value&) {
    isMatching = false;
    Bind(startButton, &StreakContestOpenMenu::OnStartButtonClicked);
    Bind(continueButton, &StreakContestOpenMenu::OnStartButtonClicked);
    Bind(Takerest, &StreakContestOpenMenu::OnCloseClicked);
    Bind(rewardEntranceButton, &StreakContestOpenMenu::OnRewardEntranceClicked);
    startSpinner->Reset();
    continueSpinner->Reset();
}

void StreakContestOpenMenu::OnShowInit() {
    ContestPopup::OnShowInit();
    Model().SetOpenMenuEverPoped();
    RefreshUI();
    PlayMultiplierPointer();
    CountDownTo(Streak().EndTime());
}

void StreakContestOpenMenu::RefreshUI() {
    startButton->GetObject().SetActive(IsFirstRound());
    for (auto& button : {continueButton, Takerest, rewardEntranceButton})
        button->GetObject().SetActive(!IsFirstRound());

    // Without an upcoming round, the multiplier comes from the saved data and the prize reads 0. A
    // multiplier below 1 is shown as x1.
    const StreakContestRoundConfigData* round = Model().GetUpcomingRoundConfig();
    const int multiplier = round ? round->Multiplier : Model().Data.currentMultiplier;
    CurMultiplierText->SetParameterValue("0", Format("x{0}", std::max(multiplier, 1)));
    const std::vector<int> prizes = round ? round->RewardScoreList() : std::vector<int>();
    prizeNumText->SetText(std::to_string(prizes.empty() ? 0 : prizes.front()));
}

void StreakContestOpenMenu::PlayMultiplierPointer() {
    // Both are read before the arrival commits the new index, as the swing and the hint about a
    // drop need the old one.
    const int from = Model().Data.lastSeeIndex, to = Model().RealSeeIndex();
    needle->SetRotation(PointerZAngles[from]);
    StreakMultiplierBoard& old = StreakMultiplierBoard::Light(multiplierShows, from);
    if (from == to) return OnPointerArrived(from, to);

    Showing().Mask(GlobalMaskReason::StreakContestRewardAnim);
    // The overshoot goes in the direction of the turn. From index 0 to 1 the angle falls from 60
    // to 25, so `way` is -1: the needle swings to 10, back to 33 and comes to rest at 25.
    const float angle = PointerZAngles[to], way = angle >= PointerZAngles[from] ? 1 : -1;
    Sequence swing(*this);
    swing.Wait(PointerStayBeforeRotate).Call(On(old, [&old] { old.GetObject().SetActive(false); }));
    swing.Append(
        Motion::Rotate(*needle, angle + way * PointerOvershootAngle, 0.15f).Ease(Ease::OutCubic));
    swing.Append(
        Motion::Rotate(*needle, angle - way * PointerBackAngle, 0.2f).Ease(Ease::OutCubic));
    swing.Append(Motion::Rotate(*needle, angle, 0.25f).Ease(Ease::OutCubic));
    swing.OnComplete(On(Showing(), [=, this] { OnPointerArrived(from, to); }));
    needleTween = Showing().Own(swing);
}

void StreakContestOpenMenu::OnPointerArrived(int from, int to) {
    Showing().Unmask(GlobalMaskReason::StreakContestRewardAnim);
    StreakMultiplierBoard& board = StreakMultiplierBoard::Light(multiplierShows, to);
    if (Model().CommitLastSeeIndex()) board.Celebrate();
    if (to >= from) return;

    // With the experiment on, a drop from the top tier uses the third anchor and a drop from
    // another tier above 1 the second. A drop from tier 1, or with the experiment off, keeps the
    // first.
    Ref<Transform> anchor = failHintRef;
    if (ABTestManager::UseStreakContestFailDropOneLevel() && from > 1)
        anchor = from == StreakContestModel::TopTier ? failHintRef2 : failHintRef1;
    UIExtension::ShowWeakHint("UI.StreakContest.FailFromMultiplierHint", anchor->GetPosition());
}

void StreakContestOpenMenu::OnStartButtonClicked() {
    if (IsBusy()) return;
    if (Streak().TryFinishAfterScheduleEnd()) return ReplacePopup(*this, "StreakContestEndMenu");
    // What waits on the track completes it: another round would be for nothing.
    if (Model().GetRewardStatusAfterAnim().stage < 0) return OnRewardEntranceClicked();

    // Set before the spinner starts, so that a second click during the spin is ignored. It is
    // cleared in OnOpen, not here.
    isMatching = true;
    Showing().Mask(GlobalMaskReason::StageCompStartRotateAnim);
    // The round starts only when the spinner has finished, not on the click. If it can't start,
    // the popup just hides.
    const auto start = [this] {
        if (Streak().StartContest()) return ReplacePopup(*this, "StreakContestMainMenu", {}, true);
        HideThisForm();
    };
    (IsFirstRound() ? startSpinner : continueSpinner)
        ->PlayRotatingAnim(MatchingSeconds, On(Showing(), start));
}

void StreakContestOpenMenu::OnRewardEntranceClicked() {
    if (!IsBusy()) ReplacePopup(*this, "StreakContestRewardMenu");
}

void StreakContestOpenMenu::OnCloseClicked() {
    // In the first round, closing takes the same path as the start button, with all its checks.
    if (IsFirstRound()) return OnStartButtonClicked();
    ContestPopup::OnCloseClicked();
}
