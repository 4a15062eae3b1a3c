/*
 * Restores energy over time, both while the game runs and for the time it was away. CatchUp works
 * from the saved moment at which the current wait began, and EachFrame from restoreTimer; both end
 * in Continue, which writes that moment back or clears it when energy is full. Energy passes
 * change the speed and the limit, so longer stretches are cut into phases with constant rules.
 * Initialize must run before a return of focus can start the restoring.
 */
#include "player/energy/MergeEnergyComponent.h"

#include "engine/base/Numbers.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Engine.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "player/PlayerDataComponent.h"
#include "player/energy/MergePlayerDataComponent.h"
#include "player/fronts/EnergyPasses.h"
#include "services/remote/FirebaseExtension.h"

namespace {
// A stretch of time with constant rules; it lasts until the next one begins.
struct Phase {
    DateTime begin;
    int interval = MergePlayerDataComponent::RestoreEnergyInterbalInSecond;
    int limit = MergeEnergyComponent::MaxRestoreEnergyNum;

    // Plain rules, without any pass.
    explicit Phase(DateTime begin) : begin(begin) {}
    Phase(DateTime begin, const std::vector<EnergyPasses::Pass>& passes) : begin(begin) {
        for (auto& pass : passes) {
            // A pass that ends just as the phase begins no longer counts, so the phase begun by
            // its end runs without it.
            if (pass.end <= begin) continue;
            interval -= pass.restoreBoost;
            limit += pass.storageBoost;
        }
        // Boosts add up and could bring the interval to 0 or below; the time is divided by it
        // later.
        interval = std::max(interval, 1);
    }
};

std::vector<Phase> PhasesBetween(DateTime from, DateTime end) {
    const auto passes = EnergyPasses::Get().Passes();
    // Like `from` in today's local time, also when summer time has begun or ended since.
    const DateTime lastRefresh =
        DateTime::FromUnixSeconds(EnergyPasses::Get().LastRefreshTimestamp());
    // If the last refresh was 600 seconds ago, this is the local time now less 600 seconds.
    const DateTime refresh =
        TimeUtil::Now().AddSeconds(lastRefresh.SecondsSince(TimeUtil::UtcNow()));
    std::vector<Phase> phases;
    // Time before the last refresh of the passes counts by the plain rules. The passes apply from
    // the refresh on, or from the end if that comes first.
    if (from < refresh) {
        phases.emplace_back(from);
        from = std::min(refresh, end);
    }
    phases.emplace_back(from, passes);

    // A set sorts the ends and merges equal ones, so that each phase can last until the next
    // begins.
    std::set<DateTime> ends;
    for (auto& pass : passes)
        if (pass.end >= from && pass.end <= end) ends.insert(pass.end);
    for (const DateTime passEnd : ends) phases.emplace_back(passEnd, passes);
    return phases;
}
}  // namespace

void MergeEnergyComponent::WhenCreated() {
    GameFrameworkComponent::WhenCreated();
    App::focused.Add(On(this, [this](bool focused) {
        if (focused && isInit) StartRestoreEnergy();
    }));
}

int MergeEnergyComponent::CurrentMaxRestoreEnergyNum() const {
    return MaxRestoreEnergyNum + EnergyPasses::Get().TotalEnergyStorageBoost();
}

double MergeEnergyComponent::RemainRestoreTime() const {
    return GameManager::MergePlayerData->ActualRestoreEnergyInterbalInSecond() - restoreTimer;
}

void MergeEnergyComponent::Initialize() {
    // A save that was loaded brings its own time.
    StopRestoreEnergy();
    EnergyPasses::Get().UpdateAfterEnergyRestore(false);
    // Goes before the start, which would set the saved moment to now if there is none.
    CatchUp();
    StartRestoreEnergy();
    isInit = true;
}

void MergeEnergyComponent::StartRestoreEnergy() {
    if (isRestoring) return;
    auto& saved = *GameManager::MergePlayerData;
    // At the limit no wait is running, so no moment may be left from which CatchUp would count.
    if (GameManager::PlayerData->GetEnergy() >= CurrentMaxRestoreEnergyNum())
        return saved.ClearSavedEnergyDateTime();
    DateTime start;
    // A moment already saved is kept, or the time waited so far would be lost.
    if (!saved.GetSavedEnergyDateTime(start)) saved.SetSavedEnergyDateTime(TimeUtil::Now());
    isRestoring = true;
}

void MergeEnergyComponent::StopRestoreEnergy() {
    isRestoring = false;
    restoreTimer = 0;
}

void MergeEnergyComponent::Shutdown() {
    StopRestoreEnergy();
    isInit = false;
}

void MergeEnergyComponent::CatchUp() {
    DateTime start;
    const DateTime now = TimeUtil::Now();
    if (!GameManager::MergePlayerData->GetSavedEnergyDateTime(start)) return;
    // After a clock that was ahead, the wait begins anew.
    if (now <= start) return GameManager::MergePlayerData->SetSavedEnergyDateTime(now);
    // Limit and energy are read before Give changes the energy; the test for a full store below
    // adds the count itself.
    const int most = CurrentMaxRestoreEnergyNum();
    const int before = GameManager::PlayerData->GetEnergy();
    const Recovery recovery = CalcEnergyRestoreCount(start, now);
    restoreTimer = recovery.remainder;
    if (recovery.count > 0) Give(recovery.count);
    Continue(before + recovery.count >= most);
    EnergyPasses::Get().UpdateAfterEnergyRestore(recovery.count > 0);
}

void MergeEnergyComponent::EachFrame() {
    if (!isRestoring) return;
    const int interval = GameManager::MergePlayerData->ActualRestoreEnergyInterbalInSecond();
    const int most = CurrentMaxRestoreEnergyNum();
    restoreTimer += Clock::UnscaledDelta();
    if (restoreTimer < interval) return;

    // Whole intervals that have passed: 125 seconds at an interval of 120 give 1, and 5 seconds
    // stay on the timer.
    const int due = ToInt(restoreTimer) / interval;
    const int before = GameManager::PlayerData->GetEnergy();
    // Negative if the energy is above the limit. Nothing is given then, but the sum below equals
    // the limit, so restoring stops.
    int count = std::min(most - before, due);
    if (due < 2) {
        restoreTimer -= due * interval;
    } else {
        // The device slept: a pass may have ended meanwhile.
        const DateTime now = TimeUtil::Now();
        // The timer is turned back into a stretch that ends now and is counted by phases. Its
        // fraction of a second is dropped.
        const Recovery recovery =
            CalcEnergyRestoreCount(now.AddSeconds(-std::floor(restoreTimer)), now);
        count = recovery.count;
        restoreTimer = recovery.remainder;
    }
    if (count >= 1) {
        EnergyPasses::Get().UpdateAfterEnergyRestore(true);
        Give(count);
    }
    // A full store holds no part of a wait for later.
    if (before + count >= most) restoreTimer = 0;
    Continue(before + count >= most);
}

void MergeEnergyComponent::Give(int count) {
    // Added before the event is fired, so that its listeners find the new energy.
    GameManager::PlayerData->AddEnergy(count, PlayerDataComponent::EnergySource::Recovery);
    if (GameManager::Event) GameManager::Event->Fire(EnergyNumChangeEventArgs{count});
    FirebaseExtension::RecordEnergyGet("NatualRecover", count);
}

void MergeEnergyComponent::Continue(bool isFull) {
    if (isFull) {
        isRestoring = false;
        GameManager::MergePlayerData->ClearSavedEnergyDateTime();
    } else {
        // Saves when the wait began, not the present: with 40 seconds on the timer, the moment
        // lies 40 seconds back, and CatchUp counts them again after a restart.
        GameManager::MergePlayerData->SetSavedEnergyDateTime(
            TimeUtil::Now().AddSeconds(-restoreTimer));
    }
}

// Only calculates; the callers give the energy and take over the remainder as their timer.
MergeEnergyComponent::Recovery MergeEnergyComponent::CalcEnergyRestoreCount(DateTime from,
                                                                            DateTime end) const {
    Recovery recovery;
    if (from > end) return recovery;
    const int before = GameManager::PlayerData->GetEnergy();
    int energy = before;
    const std::vector<Phase> phases = PhasesBetween(from, end);
    for (std::size_t i = 0; i < phases.size(); ++i) {
        const Phase& phase = phases[i];
        // Only the last phase's remainder survives. A wait begun in one phase is not carried into
        // the next.
        recovery.remainder = 0;
        // Energy above a phase's limit is kept, so the end of a storage boost takes nothing away.
        if (energy >= phase.limit) continue;
        const DateTime phaseEnd = i + 1 < phases.size() ? phases[i + 1].begin : end;
        const auto span = ToInt64(phaseEnd.SecondsSince(phase.begin));
        // From 95 with a limit of 100 and an interval of 120, 500 seconds give 4 and leave 20; 700
        // seconds reach 100 and leave nothing. The sum is made in 64 bits, so a very long absence
        // can't overflow before the limit cuts it.
        energy =
            static_cast<int>(std::min<std::int64_t>(energy + span / phase.interval, phase.limit));
        if (energy < phase.limit) recovery.remainder = static_cast<double>(span % phase.interval);
    }
    recovery.count = energy - before;
    return recovery;
}
