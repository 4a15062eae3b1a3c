/*
 * Joins a schedule when asked whether the race is open, then passes time, points and results
 * between the game and the model. Update brings the time and AddPlayerPoint the points, and both
 * let the model decide the round. A decided round stays on until FinishThisRound closes it.
 * ObserveRound then hands out a chest, and EndActivity pays what is left before another schedule
 * can be joined.
 */
#include "events/race/RaceActivityV2Manager.h"

#include "engine/base/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "events/race/screens/RaceActivityV2ProgressManager.h"
#include "framework/assets/AssetAddressUtils.h"
#include "framework/events/EventComponent.h"
#include "player/WrongClock.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/CreditQuietly.h"
#include "rewards/RewardManager.h"
#include "services/experiments/ABTestManager.h"
#include "tables/GameConfig.h"
#include "ui/GameUIComponent.h"
#include "ui/forms/UIGroup.h"

namespace {
constexpr int SecondsOfLateNews = 1800;

bool IsUnlocked() {
    return Contests::ShownLevel() >= GameConfig::UnlockRaceActivityLevel;
}
}  // namespace

void RaceActivityV2Manager::PrepareRecentActivityInfo() {
    // One race at a time: the next schedule is joined only after EndActivity has set the ID to -1.
    if (Model().Data.scheduleID > 0) return;
    const auto* schedule =
        ContestTables::ScheduleToJoin(TableOrEmpty<DTRaceActivityV2>().raceActivityV2ScheduleData,
                                      Model().Data.everFinishedScheduleIDList);
    if (!schedule) return;
    Model().StartActivity(schedule->scheduleID);
    Contests::Report("MotoChallenge_Open");
}

// A race that begins only later was joined by a clock that has been set back since. It is open, too:
// closed, it would keep the next ones away until then.
bool RaceActivityV2Manager::IsBeforeTheEnd() const {
    // CheckActivityEnd is also false while no race is joined, so the row has to be there as well.
    return RecentScheduleData() && !CheckActivityEnd();
}

bool RaceActivityV2Manager::ActivityIsNowOpen() {
    if (!IsUnlocked()) return false;
    PrepareRecentActivityInfo();
    return IsBeforeTheEnd();
}

bool RaceActivityV2Manager::ShowEntrance() {
    if (!IsUnlocked() || !AssetAddressUtils::IsReadyToLoad(AssetName)) return false;
    PrepareRecentActivityInfo();
    const ContestScheduleData* schedule = RecentScheduleData();
    // A round that is on keeps the entrance beyond the end, even when it is already decided, until
    // it is closed.
    return schedule &&
           (Contests::Now() < schedule->EndMomentTimeStamp() || Model().RecentRoundIsOn());
}

bool RaceActivityV2Manager::IsOpenOrInRace() {
    return ActivityIsNowOpen() || RoundState() == RaceRoundState::InRace;
}

std::int64_t RaceActivityV2Manager::EndTime() const {
    const ContestScheduleData* schedule = RecentScheduleData();
    return schedule ? schedule->EndMomentTimeStamp() : 0;
}

ContestPhase RaceActivityV2Manager::Phase() const {
    return Contests::PhaseOf(EndTime(), RoundState() == RaceRoundState::InRace);
}

const std::vector<Racer>& RaceActivityV2Manager::PlayerDataList() {
    Model().CalculateRealPoint();
    return Model().Data.playerDataList;
}

void RaceActivityV2Manager::Update(float elapseSeconds) {
    // The timer is asked first so that it gets the elapsed time of each call, with or without a
    // schedule.
    if (!refreshTimer.IsDue(elapseSeconds) || !RecentScheduleData()) return;
    if (IsBeforeTheEnd() || RoundState() == RaceRoundState::InRace) RefreshRound();
}

void RaceActivityV2Manager::RefreshRound() {
    // The rivals move first, because CheckRoundState judges by the points and ranks that this
    // leaves in the list.
    Model().CalculateRealPoint();
    Model().CheckRoundState();
}

bool RaceActivityV2Manager::StartRound() {
    if (!Model().StartRound()) return false;
    Contests::Report("MotoChallenge_Join", {{"PlayerRound", Round()},
                                            {"SingleWave", Contests::Wave()},
                                            {"LevelNum", Contests::Level()}});
    if (!std::exchange(Model().Data.haveSentFirstJoin, true))
        Contests::Report("MotoChallenge_FirstJoin");
    GameManager::Event->Fire(CommonEventType::RaceActivityPointRankOrRoundStateChange);
    return true;
}

void RaceActivityV2Manager::AddPlayerPoint(int points) {
    // Read before the points change it. The banner marks a gain that ends within the winning
    // ranks: it appears from 4 to 3, but not from 5 to 4 or from 2 to 3.
    const int before = PlayerRank();
    Model().SetPlayerPoint(AddSaturated(PlayerPoint(), points));
    const int rank = PlayerRank();
    const auto& banner = RaceActivityV2ProgressManager::Instance;
    if (banner && rank < before && rank <= RaceActivityV2Model::WinningRanks)
        banner->ShowProp(rank);
}

bool RaceActivityV2Manager::FinishThisRound() {
    const std::vector<MergeItemData> rewards = Model().FinishThisRound();
    RewardManager::Instance().AddNeedGetReward(rewards, RaceActivityV2Model::RewardSource);
    return !rewards.empty();
}

std::vector<MergeItemData> RaceActivityV2Manager::ObserveRound() {
    // After four wins Round is 5 and the observed round 4, which yields the chest for 4. The
    // observed round then catches up, so a second call returns nothing and the caller must credit
    // this result.
    if (ObservedRound() >= Round()) return {};
    Model().SetObservedRound();
    const RaceActivityV2OverallData* chests = Model().OverallRow();
    return chests ? chests->RewardListAfter(Round() - 1) : std::vector<MergeItemData>();
}

void RaceActivityV2Manager::EndActivity() {
    // The order matters: closing a won round can move Round on, which lets ObserveRound find its
    // chest, and the model resets both numbers last.
    if (RoundState() == RaceRoundState::RaceWin)
        CreditQuietly(Model().FinishThisRound(), RaceActivityV2Model::RewardSource);
    CreditQuietly(ObserveRound(), ChestSource);
    Model().EndActivity();
}

void RaceActivityV2Manager::TryFixStaleScheduleAfterUnifiedScheduleTable() {
    // Fetched before EndActivity, which clears the ID that leads to this row and puts it on the
    // finished list.
    const ContestScheduleData* own = RecentScheduleData();
    const bool wasWrongClock = WrongClock::HasOpened(own);
    if (Model().Data.scheduleID > 0 && (!own || wasWrongClock)) EndActivity();
    if (wasWrongClock)  // it comes again
        std::erase(Model().Data.everFinishedScheduleIDList, own->scheduleID);
}

bool RaceActivityV2Manager::CheckShouldPopUpWhenTaskFinished() const {
    if (RoundState() != RaceRoundState::RaceWin && RoundState() != RaceRoundState::RaceLose)
        return false;
    if (GameManager::UI->GlobalMaskPanelIsShown() || TutorialFront::Get().HasCurrentStep())
        return false;
    if (UIGroup::ShownForm(UIFormType::PopupUI) || UIGroup::ShownForm(UIFormType::CenterAboveUI))
        return false;
    return !RewardManager::Instance().IsPanelShown() && GameManager::UI->IsInMainBoard();
}

bool RaceActivityV2Manager::CheckShouldPopUpFailedRound() {
    if (IsOpenOrInRace() || RoundState() == RaceRoundState::RaceLose) {
        // Time may have decided the round since, or a corrected clock may reopen a lost one, so
        // the state is read again afterwards.
        RefreshRound();
        if (RoundState() == RaceRoundState::RaceLose) return true;
        if (RoundState() == RaceRoundState::RaceSilentLose && !CheckActivityEnd()) return false;
    }
    if (Phase() != ContestPhase::Over) return false;
    if (RoundState() == RaceRoundState::RaceWin) return true;
    // A won round has returned above, so what EndActivity can still pay here is an unseen chest.
    // With the schedule's row gone, SecondsAfterEnd is -1 and the race does not close this way.
    if (ABTestManager::RemoteConfig_SimplifyActivityPopUp20251029() >= 2 &&
        Model().SecondsAfterEnd() > SecondsOfLateNews) {
        EndActivity();
        return false;
    }
    // A silent loss is held back while the race runs and is due once it has ended.
    return CheckActivityEnd() && RoundState() == RaceRoundState::RaceSilentLose;
}
