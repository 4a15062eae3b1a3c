/*
 * Both ways into the race open it through the same helper and ask the race manager for state each
 * time, keeping no copy of it. The order bar's card works out its whole look from round state and
 * phase when it spawns, when it is refreshed, when its countdown ends and when flown points land.
 * While spawned it lends its rank banner to the top bar, and a flight does the same with the
 * reward icon. Unspawning has to bring both back.
 */
#include "events/race/screens/RaceEntrances.h"

#include "engine/base/Chance.h"
#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/race/RaceActivityV2Manager.h"
#include "events/race/screens/RaceActivityV2OverallMenu.h"
#include "events/race/screens/RaceActivityV2PopUp.h"
#include "events/race/screens/RaceActivityV2ProgressManager.h"
#include "merge/orders/cards/parts/MergeTaskUnitConfirmButtonV2.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/flights/IconFlight.h"
#include "ui/widgets/countdown/TimeUp.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF_AFTER(RaceActivityV2EntranceUnit, MergeBarUnit, button, progressRoot, rankTextRoot,
                redPointGO, progressSlider, progressText, rankText, flyRewardRoot, goButton,
                victoryButton, countDownTimer, finalChanceGO, victoryInfo, failInfo, rankBanner)

namespace {
RaceActivityV2Manager& Race() {
    return RaceActivityV2Manager::Instance();
}

// Does nothing without a recent schedule. The overall menu needs both a round not yet started and
// an open activity; otherwise the popup is shown, so a player who never started gets the popup too
// once the activity is no longer open.
void OpenRace() {
    if (!Race().RecentScheduleData()) return;
    if (Race().RoundState() == RaceRoundState::NotStarted && Race().ActivityIsNowOpen()) {
        Race().Model().SetOpenMenuEverPoped();
        GameManager::UI->ShowUIFormWithGlobalMask<RaceActivityV2OverallMenu>();
    } else {
        GameManager::UI->ShowUIFormWithGlobalMask<RaceActivityV2PopUp>();
    }
}

// The button is made active before its animation plays, and a hidden one is reset so that no
// animation is left running on it.
void Offer(MergeTaskUnitConfirmButtonV2& button, bool on) {
    button.GetObject().SetActive(on);
    if (on) return button.PlayAnim();
    button.Reset();
}
}  // namespace

// ---- On the map

std::int64_t RaceActivityV2Entrance::EndTime() const {
    return Race().EndTime();
}

void RaceActivityV2Entrance::OnButtonClicked() {
    OpenRace();
}

ContestPhase RaceActivityV2Entrance::GetPhase() const {
    return Race().Phase();
}

bool RaceActivityV2Entrance::HasRoundToShow() const {
    return Race().Model().RecentRoundIsOn();
}

// ---- In the order bar

void RaceActivityV2EntranceUnit::OnSpawn(const Value&) {
    button->OnInit([] { OpenRace(); });
    // Added before the countdown starts, so that its end cannot pass unheard.
    countDownTimer->CountdownOver.Add(On(this, &RaceActivityV2EntranceUnit::UpdateBtnAndInfoState));
    countDownTimer->StartCountdown(Race().EndTime());
    flyRewardRoot->GetObject().SetActive(false);

    // The banner must not scroll away with the row.
    rankBanner->GetObject().SetParent(&GetGameTopBar()->topUIRoot->GetObject());
    rankBanner->Stop();
    // Published for others to reach while this card is spawned; OnUnspawn sets it back to null.
    RaceActivityV2ProgressManager::Instance = rankBanner;
    UpdateBtnAndInfoState();
}

// Undoes OnSpawn and any flight under way. The flight is killed before its icon goes back, since
// it would otherwise go on moving the icon and refresh a card no longer in use. Icon and banner
// may both hang under the top bar by now, so they are made children of the card again for its next
// spawn.
void RaceActivityV2EntranceUnit::OnUnspawn() {
    countDownTimer->OnReset();
    goButton->Reset();
    victoryButton->Reset();
    Motion::Kill(*flyRewardRoot);
    flyRewardRoot->GetObject().SetParent(&GetObject());
    rankBanner->Stop();
    rankBanner->GetObject().SetParent(&GetObject());
    RaceActivityV2ProgressManager::Instance = nullptr;
}

void RaceActivityV2EntranceUnit::OnUpdate(float deltaTime, float realElapseSeconds) {
    countDownTimer->OnUpdate(deltaTime, realElapseSeconds);
}

void RaceActivityV2EntranceUnit::UpdateBtnAndInfoState() {
    using enum RaceRoundState;
    const RaceRoundState state = Race().RoundState();
    // A finished activity hides the whole card and leaves the parts as they were; the bar must
    // then close the gap.
    if (state == ActivityFinished) {
        GetObject().SetActive(false);
        return GetGameTopBar()->DeferRefreshLayout();
    }
    const bool isLost = state == RaceLose || state == RaceSilentLose;
    const ContestPhase phase = Race().Phase();
    rankTextRoot->SetActive(state != NotStarted);
    redPointGO->SetActive(state == NotStarted || state == RaceWin);
    progressRoot->SetActive(state == InRace || isLost);
    Offer(*goButton, state == NotStarted && phase == ContestPhase::Open);
    Offer(*victoryButton, state == RaceWin);
    // Before the start the countdown shows in every phase, but during a race only while the phase
    // is Open. With NotStarted and Over, for example, it stays visible without the go button and
    // is then turned into the time-up notice below.
    countDownTimer->GetObject().SetActive(state == NotStarted ||
                                          (state == InRace && phase == ContestPhase::Open));
    finalChanceGO->SetActive(phase == ContestPhase::LastChance);
    if (phase == ContestPhase::Over) ShowTimeIsUp(*countDownTimer);
    victoryInfo->SetActive(state == RaceWin);
    failInfo->SetActive(isLost);
    // Before the start, the progress and rank parts are already hidden, so their values can wait.
    if (state != NotStarted) UpdateProgressSliderRedPointAndClaimButton();
}

void RaceActivityV2EntranceUnit::UpdateProgressSliderRedPointAndClaimButton() {
    const auto* round = Race().Model().RoundRow();
    const int total = round ? round->TotalScore() : 0, points = Race().PlayerPoint();
    // Without a round row the total is 0, and the check avoids dividing by it. With a total of
    // 120, 30 points fill 0.25 of the slider; 150 points give 1.25, which is clamped to 1, while
    // the text still reads 150/120.
    const float part = total > 0 ? static_cast<float>(points) / static_cast<float>(total) : 0;
    progressSlider->SetValue(std::clamp(part, 0.0f, 1.0f));
    progressText->SetText(round ? Format("{0}/{1}", points, total) : "");
    // Narrows what the caller has just set: without a row, or with a rank below 1, the rank stays
    // hidden even in a started round.
    rankTextRoot->SetActive(round && Race().PlayerRank() >= 1);
    rankText->SetText(std::to_string(Race().PlayerRank()));
}

void RaceActivityV2EntranceUnit::ShowBasePropFlyIn(Vector2 worldPosition) {
    SceneObject& flyer = flyRewardRoot->GetObject();
    Motion::Kill(*flyRewardRoot);  // first, since the end of an earlier flight hides the letter
    flyer.SetActive(true);
    flyer.SetParent(&GetGameTopBar()->rewardFlyerRoot->GetObject(), Keep::WorldPlace);
    flyRewardRoot->SetPosition(worldPosition);
    flyRewardRoot->SetScale(0.5f);
    // The bar may scroll meanwhile.
    const IconFlight flight{.seconds = 0.5f,
                            .arc = Chance::Range(-0.02f, 0.02f),
                            .ease = Ease::InOutSine,
                            .follows = true};
    // The target is read from the card again during the flight. On landing, the icon is hidden and
    // the card rebuilt from the points as they stand then.
    flight.Start(*flyRewardRoot,
                 On(this, [this](Vector2& to) { to = GetTransform().GetPosition(); }),
                 On(Spawned(), [this] {
                     flyRewardRoot->GetObject().SetActive(false);
                     UpdateBtnAndInfoState();
                 }));
}
