/*
 * Runs the park from schedule to final reward. ShowEntrance takes up a due schedule, a chosen
 * difficulty starts stage 1, and CheckStageState turns a running stage into a won or lost one.
 * SolveStageResult then moves on to the next stage, the same one again, or the finished state. All
 * progress lives in the saved model; changes of state are announced by events, and Update looks
 * for news to show on the map every few seconds.
 */
#include "events/park/AmusementParkManager.h"

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "events/kit/ProgressReport.h"
#include "framework/core/Log.h"
#include "framework/core/Pauses.h"
#include "framework/events/EventComponent.h"
#include "map/top/MapTopPopupBannerManager.h"
#include "player/WrongClock.h"
#include "rewards/CreditQuietly.h"
#include "tables/GameConfig.h"
#include "ui/GameUIComponent.h"

using enum AmusementParkState;

namespace {
const DTAmusementPark& Table() {
    return TableOrEmpty<DTAmusementPark>();
}

// Null while the board hides the map or another banner is shown.
MapTopPopupBannerManager* FreeBanners() {
    MapTopPopupBannerManager* banners = MapTopPopupBannerManager::Instance.Get();
    return banners && banners->IsFree() ? banners : nullptr;
}

// Strictly more than three hours: 10800 seconds are not enough, 10801 are.
bool IsLongAgo(std::int64_t moment) {
    constexpr int reminderSeconds = 3 * 3600;
    return SecondsSince(moment) > reminderSeconds;
}

bool MayJoin() {
    return Contests::ShownLevel() >= GameConfig::UnlockAmusementParkLevel;
}
}  // namespace

// ---- The schedule

const AmusementParkScheduleData* AmusementParkManager::RecentScheduleData() const {
    // Also null when the saved id has no row in the table, so callers must test the result even
    // while an id is stored.
    return Data().scheduleID > 0 ? Table().GetScheduleData(Data().scheduleID) : nullptr;
}

// One that is played before its time, or not even announced yet, was taken up by a clock that has
// been set back since. It counts as started: closed, it would keep the next ones away until then.
bool AmusementParkManager::HasStarted() const {
    const AmusementParkScheduleData* schedule = RecentScheduleData();
    return schedule && (Contests::Now() >= schedule->StartMomentTimeStamp() ||
                        Contests::Now() < schedule->PreviewStartMomentTimeStamp() ||
                        State() != DifficultyNotSelected);
}

bool AmusementParkManager::HasEnded() const {
    // Having no schedule counts as ended, which also makes IsOpen false.
    const AmusementParkScheduleData* schedule = RecentScheduleData();
    return !schedule || Contests::Now() >= schedule->EndMomentTimeStamp();
}

ContestPhase AmusementParkManager::Phase() const {
    const AmusementParkScheduleData* schedule = RecentScheduleData();
    return Contests::PhaseOf(schedule ? schedule->EndMomentTimeStamp() : 0, State() == InStage);
}

// More than a query: with no schedule stored it may take up a due one, save it and report it. A
// schedule in the finished list is not taken up twice.
bool AmusementParkManager::ShowEntrance() {
    if (Contests::ShownLevel() < GameConfig::UnlockAmusementParkPreviewLevel) return false;
    if (Data().scheduleID < 1) {
        const AmusementParkScheduleData* due = Table().GetNowSchedule();
        if (!due || Model().IsScheduleIDEverFinished(due->ID)) return false;
        Model().StartActivity(due->ID);
        Report("Park_Open");
    }
    if (!RecentScheduleData()) return false;
    return HasUnsettledStage() || (!HasEnded() && State() != ActivityFinished);
}

void AmusementParkManager::OpenFromEntrance() {
    if (!ShowEntrance()) return;
    // Brings the stage up to date first, so that one whose time has run out is not opened as still
    // running.
    CheckStageState();
    const char* form = MainMenu;
    if (State() == DifficultyNotSelected) form = "AmusementParkChooseDifficultyMenu";
    // Tested last so that it overrides the choice of difficulty: a park that has not started, or a
    // player below the joining level, gets the preview.
    if (!HasStarted() || !MayJoin()) form = "AmusementParkPreviewMenu";
    GameManager::UI->ShowUIFormWithGlobalMask(form);
}

void AmusementParkManager::EndActivity() {
    // Must come before the model's EndActivity, which resets the stage and difficulty to -1. A
    // player waiting at stage 4 has done 3 rides; with no difficulty chosen the stage is -1 and
    // the result is 0.
    lastVisit = {std::max(Data().stageID - 1, 0), StageCount()};
    Model().EndActivity();
    AnnounceState();
}

// Drops a stored schedule that the table no longer has, or that was opened under a wrong clock. A
// won stage is paid before EndActivity wipes the ids that its reward row is looked up by.
// EndActivity has just appended the id, so the last entry is the one to remove.
void AmusementParkManager::TryFixStaleScheduleAfterUnifiedScheduleTable() {
    const AmusementParkScheduleData* own = RecentScheduleData();
    const bool wasWrongClock = own && WrongClock::HasOpened(own->PreviewStartMomentTimeStamp());
    if (Data().scheduleID < 1 || (own && !wasWrongClock)) return;
    if (State() == StageWin) CreditQuietly(SolveStageResult(), StageSource);
    EndActivity();
    if (own) Model().Data.everFinishedScheduleIDList.pop_back();  // it comes again
}

// ---- Popups

bool AmusementParkManager::ShouldShowPreview() {
    // ShowEntrance comes after the cheap tests because it can start the activity.
    return !Data().everShowedPreviewMenu && Contests::Wave() >= 3 && ShowEntrance() &&
           !HasStarted();
}

bool AmusementParkManager::ShouldAskForDifficulty() {
    const bool wasAskedLately =
        Data().everShowedStartMenu && !IsLongAgo(Data().lastTimeShowDifficultySelectMenu);
    return !wasAskedLately && MayJoin() && ShowEntrance() && IsOpen() &&
           State() == DifficultyNotSelected;
}

bool AmusementParkManager::ShouldRemind() {
    return MayJoin() && IsOpen() && State() == NotStarted &&
           IsLongAgo(Data().enterNotStartedTimeStamp);
}

// A stage left running past the end is judged first, since the phase depends on whether one is
// still in play. Settle means that a won or lost stage still awaits its result; End means that
// there is nothing left to settle.
AmusementParkManager::Closing AmusementParkManager::DueClosing() {
    if (!RecentScheduleData()) return Closing::NotDue;
    if (State() == ActivityFinished) return Closing::End;
    if (HasEnded()) CheckStageState();
    if (Phase() != ContestPhase::Over) return Closing::NotDue;
    return IsDecided() ? Closing::Settle : Closing::End;
}

// ---- Stages

const AmusementParkOverallData* AmusementParkManager::StageRow(int stageID) const {
    return Table().GetOverallData(Data().tierID, Data().difficultyID, stageID);
}

const AmusementParkOverallData* AmusementParkManager::FinalStageRow() const {
    return Table().GetRecentDifficultyFinalOverallData(Data().tierID, Data().difficultyID);
}

int AmusementParkManager::StageCount() const {
    const AmusementParkOverallData* last = FinalStageRow();
    // Stages are numbered from 1, so the id of the last one is also their count.
    return last ? last->stageID : 0;
}

bool AmusementParkManager::IsDecided() const {
    return State() == StageWin || State() == StageLose;
}

void AmusementParkManager::ConfirmDifficultySelection(int difficultyID) {
    if (State() != DifficultyNotSelected) return;
    Model().Data.difficultyID = difficultyID;
    Model().Data.stageID = 1;
    // The choice is saved as a waiting stage before the start is tried. If StartStage refuses, the
    // difficulty is kept and the stage can be started later.
    Model().Data.state = NotStarted;
    Model().SaveToLocal();
    StartStage();
}

bool AmusementParkManager::StartStage() {
    if (State() != NotStarted || HasEnded()) return false;
    const AmusementParkOverallData* stage = StageRow(Data().stageID);
    if (!stage) {
        Log::Error(Format("The amusement park has no stage {0} of difficulty {1}", Data().stageID,
                          Data().difficultyID));
        return false;
    }
    Model().StartStage(*stage);
    AnnounceState();
    ReportStage("Park_Start");
    return true;
}

void AmusementParkManager::AddTokens(int count) {
    // The sum stops at the limit of the type instead of overflowing. Whether it wins is left to
    // CheckStageState.
    Model().Data.tokenNum = AddSaturated(Data().tokenNum, count);
    Model().SaveToLocal();
    CheckStageState();
}

// Tokens that come after the time limit do not win. A stage that was lost by a clock that was ahead
// goes on once the clock is right.
void AmusementParkManager::CheckStageState() {
    // The limit itself still counts: with 600 seconds allowed, a check at 600 can win and one at
    // 601 loses. A stage without a row in the table is late at once.
    const AmusementParkOverallData* stage = StageRow(Data().stageID);
    const bool isLate =
        !stage || Contests::Now() - Data().stageStartTimeStamp > stage->timeInSeconds;
    // Clearing the flag lets the failure banner be told again. The code then goes on below, so
    // enough tokens win in this same call.
    if (State() == StageLose && !isLate) {
        Model().Data.everInformedFail = false;
        SetState(InStage);
    }
    if (State() != InStage) return;
    if (isLate) {
        SetState(StageLose);
    } else if (Data().tokenNum >= Data().tokenNumNeededCache) {
        // Stamps the moment of the win, which SecondsOfStage uses to stop the stage's clock.
        Model().NoteWait();
        SetState(StageWin);
    }
    GameManager::Event->Fire(
        AmusementParkEventArgs{AmusementParkEventType::TokenOrRestSlotNumChange});
}

// For a won stage, until it was won.
std::int64_t AmusementParkManager::SecondsOfStage() const {
    // The stamp of the waiting time doubles as the moment of the win. A stage won after 400
    // seconds stays at 400; a stamp earlier than the start is ignored and the current time is
    // used.
    const std::int64_t start = Data().stageStartTimeStamp, won = Data().enterNotStartedTimeStamp;
    return (State() == StageWin && won >= start ? won : Contests::Now()) - start;
}

int AmusementParkManager::CalculateRecentRestSlot() const {
    const AmusementParkOverallData* stage = StageRow(Data().stageID);
    if (!stage) return 0;
    // If the drawn curve is not in the table, the stage's own curve stands in.
    const AmusementParkCurveData* drawn =
        Data().useRandomCurve ? Table().GetCurveData(Data().curveID) : nullptr;
    return (drawn ? *drawn : stage->OwnCurve())
        .CalculateRestPlayer(SecondsOfStage(), stage->timeInSeconds, stage->restPlayer);
}

int AmusementParkManager::PlayerPlace() const {
    // At least one place keeps the bounds of the clamp in order. With 100 places and 40 free the
    // player comes 61st; with none free, 101 is cut to 100.
    const int places = std::max(Data().possiblePlayerPassNumCache, 1);
    return std::clamp(places - CalculateRecentRestSlot() + 1, 1, places);
}

std::vector<MergeItemData> AmusementParkManager::SolveStageResult() {
    if (!IsDecided()) return {};
    const bool hasWon = State() == StageWin;
    // The row is fetched before the stage number goes up, so the reward is that of the stage just
    // won. A lost stage keeps its number and returns as NotStarted. After the last win the next
    // number has no row, which finishes the activity.
    const AmusementParkOverallData* stage = StageRow(Data().stageID);
    if (hasWon) ++Model().Data.stageID;
    Model().Data.tokenNum = 0;
    Model().NoteWait();
    SetState(StageRow(Data().stageID) ? NotStarted : ActivityFinished);
    return hasWon && stage ? stage->RewardList() : std::vector<MergeItemData>();
}

bool AmusementParkManager::CheckPopUpWinBanner() {
    isWinNews = State() == StageWin;
    return isWinNews;
}

void AmusementParkManager::Update(float elapseSeconds) {
    // The timer is asked first, so it receives the elapsed time on every call, even with no
    // schedule.
    if (!refreshTimer.IsDue(elapseSeconds) || !RecentScheduleData()) return;
    if (!IsOpen() && State() != InStage) return;
    CheckStageState();
    // News is taken only when a banner can be shown, because TakeBanner marks it as told. ShowNews
    // also relies on this test when it uses the banners without checking for null.
    if (FreeBanners()) ShowNews();
}

// What has happened during a visit to the board is told on the map, and only if it still holds.
void AmusementParkManager::ShowNews() {
    const int rest = State() == InStage ? CalculateRecentRestSlot() : 0;
    ParkBanner news = ParkBanner::None;
    if (State() == InStage || State() == StageLose) news = Model().TakeBanner(rest);
    // The flag is used up even if the stage has been settled meanwhile, so an old win is not told
    // later. A win that still holds replaces other news.
    if (std::exchange(isWinNews, false) && State() == StageWin) news = ParkBanner::Won;
    if (news == ParkBanner::None) return;
    FreeBanners()->AddTask({"AmusementParkInformBanner",
                            {static_cast<int>(news), rest, Data().possiblePlayerPassNumCache}});
}

void AmusementParkManager::SetState(AmusementParkState state) {
    // The state is stored before the events go out, so listeners that ask the manager see the new
    // one.
    Model().Data.state = state;
    Model().SaveToLocal();
    AnnounceState();
}

// The second event lets the order cards show or drop their tokens.
void AmusementParkManager::AnnounceState() {
    GameManager::Event->Fire(AmusementParkEventArgs{AmusementParkEventType::StateChange});
    GameManager::Event->Fire(CommonEventType::TaskUnitExtraActivityStateChange);
}

void AmusementParkManager::Report(const std::string& event) const {
    ReportWithLevel(event, "Singlewave");
}

void AmusementParkManager::ReportStage(const std::string& event) const {
    ReportWithLevel(event, "Singlewave",
                    {{"StageNum", Data().stageID}, {"Difficulty", Data().difficultyID}});
}
