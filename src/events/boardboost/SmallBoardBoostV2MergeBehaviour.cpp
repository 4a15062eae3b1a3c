/*
 * Turns each merge on a host's board into either progress of the running boost or the start of a
 * new one. A merge counts only if its board has a host with an available schedule and the prop
 * belongs to that host's main chain. For a start, the configs of the host's group are tried in
 * table order, from the cheap tests to the count of the player's props.
 */
#include "events/boardboost/SmallBoardBoostV2MergeBehaviour.h"

#include "events/boardboost/SmallBoardBoostV2CommonBehaviour.h"
#include "events/boardboost/SmallBoardBoostV2Model.h"
#include "framework/core/TimeUtil.h"
#include "framework/steps/ProcessComponent.h"
#include "merge/board/MergeComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"

void SmallBoardBoostV2MergeBehaviour::OnPropMerged(const MergedProp& merged) {
    // The lease lives to the end of the method, so it spans the start or the progress as well as
    // the checks.
    const StepLease step = GameManager::Process->Lease(Type());
    const Host* host = Host::GetCommonBehaviourByMergeComponentType(GameManager::Merge->RecentType);
    if (!MatchesBoard(*merged.propData, host)) return;

    SmallBoardBoostV2Model& boost = SmallBoardBoostV2Model::Instance();
    // One merge does one or the other: a merge that wins the running boost never starts the next
    // one.
    if (boost.IsInBoost())
        boost.OnBoostMerge(merged, host->ConfigGroupID());
    else if (const auto configID = CheckSmallBoardBoostV2Start(*merged.propData, host))
        boost.StartBoost(*configID);
}

bool SmallBoardBoostV2MergeBehaviour::MatchesBoard(const MergePropData& merging, const Host* host) {
    return host && host->IsCurrentScheduleAvailable() && merging.Series == host->MainSeriesID();
}

std::optional<int> SmallBoardBoostV2MergeBehaviour::CheckSmallBoardBoostV2Start(
    const MergePropData& merging, const Host* host) {
    const SmallBoardBoostV2Model& boost = SmallBoardBoostV2Model::Instance();
    // MatchesBoard has to come first, as it also rules out a null host, which the code below
    // dereferences.
    if (!MatchesBoard(merging, host) || boost.IsInBoost() || !boost.HasChanceToday())
        return std::nullopt;

    const std::int64_t timeLeft = host->EndTime() - TimeUtil::GetRecentTimeStampInSeconds();
    std::optional<Host::ByProp> potentials;  // counted only when a config comes this far
    for (auto* config : TableOf<DTSmallBoardBoostV2>()->GetConfigsByGroup(host->ConfigGroupID())) {
        // The merged props are one level below the result: merging two of level 4 can start a
        // config with trigger level 5.
        if (config->triggerLevel != merging.Level + 1) continue;
        // A limit equal to the time left still fits; with 600 s needed and 599 s left the config
        // is passed over.
        if (boost.IsCoolingDown(config->configID) || config->timeLimitInSeconds > timeLeft)
            continue;
        if (!potentials) potentials = host->CalculatePropPotentialBeforeMerge(merging.ID);
        // PropOfLevel gives -1 for a level outside the chain; that is no key of the map, so such a
        // config is skipped.
        const auto target = potentials->find(config->PropOfLevel(config->targetLevel));
        if (target == potentials->end()) continue;
        const int value = target->second;
        // With bounds 4 and 8, a worth of 4 or 8 starts the boost and 3 or 9 leaves the search to
        // the next config.
        if (config->triggerPropValueMin <= value && value <= config->triggerPropValueMax)
            return config->configID;
    }
    return std::nullopt;
}
