/*
 * Decides when the team rank appears on the map. Small conditions combine the player's level, the
 * days in the table and the model's record, and serve as filters for the entrance and the popups.
 * One further step opens nothing and starts a synchronisation, which supplies the data that the
 * invitation and the end popups wait for. The conditions read the clock and the model afresh at
 * each call and keep no state.
 */
#include "events/teamrank/WC26RankBehaviours.h"

#include "events/kit/contest/Contests.h"
#include "events/teamrank/WC26RankModel.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "tables/GameConfig.h"

namespace {
using Contests::Now;
using FinalReward = WC26RankModel::FinalReward;
constexpr const char* ReadyPanel = "WC26RankReadyStartPanel";

WC26RankModel& Model() {
    return WC26RankModel::Instance();
}

// The rank is announced, and not over for this player. Row() may be asked only when this holds.
bool IsOn() {
    const WC26RankData* row = Model().RankData();
    return row && Now() >= row->PreviewStartDayTimeStamp() && !Model().Ended();
}

const WC26RankData& Row() {
    return *Model().RankData();
}

bool HasLevel() {
    return Contests::ShownLevel() >= GameConfig::UnlockWC26ActivityLevel;
}

bool ShowsEntrance() {
    // IsOn stands before Row() because it proves that there is a row. After the end day the
    // entrance stays for a player with a team, who still has a result to see, and goes for one
    // without.
    return HasLevel() && IsOn() && (Model().HasTeam() || Now() <= Row().EndDayTimeStamp());
}

bool MayJoin() {
    return HasLevel() && IsOn() && !Model().HasTeam();
}

bool IsPreviewDue() {
    // Due from the preview day up to the start, and once only: the popup records itself through
    // RecordPreviewPoped when it is ready.
    return MayJoin() && Now() <= Row().StartDayTimeStamp() && !Model().PreviewPanelPoped();
}

bool IsInvitationDue() {
    // Held back until the codes, scores and populations of all teams have been fetched, and then
    // until three hours have passed since the recorded showing.
    return MayJoin() && Now() >= Row().StartDayTimeStamp() && Now() <= Row().EndDayTimeStamp() &&
           Model().DataIsReady() && Model().CanPopupReadyPanel();
}

bool HasEndedWith(FinalReward outcome) {
    // The prediction is None until a valid final result is held, so after the end day neither end
    // popup is due before that result has arrived.
    return IsOn() && Model().HasTeam() && Model().PredictFinalReward() == outcome &&
           Now() >= Row().EndDayTimeStamp();
}

// Starts a synchronisation and opens nothing. Its replies come later, so the next popups decide on
// what earlier ones fetched.
class WC26DataSyncBehaviour : public MapTopPopupBehaviour {
public:
    bool Active() const override { return true; }
    int Priority() const override { return 7997; }
    ProcessType Type() const override { return ProcessType::WC26DataSync; }

    void MapTopPopup(IMapTopPanel&) override {
        // The lease needs a name: as an unnamed temporary it would end with this statement, before
        // the synchronisation starts.
        const StepLease step = PopupStep::Begin(Type());
        // Neither level nor team is asked for, so the standings are also fetched for players who
        // have yet to join.
        if (IsOn()) Model().TrySyncData();
    }
};
}  // namespace

void WC26RankBehaviours::GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    content.Add<GeneralMapTopEntranceBehaviour>(MapEntranceRow{
        .position = CustomContentMapTopEntrancePosition::Left,
        .assetName = "WC26RankMapTopEntrance",
        .remote = true,
        .commonEventTypeToListen = {CommonEventType::WC26RankStatusChange},
        .filters = {ShowsEntrance},
    });

    const auto addPopup = [&](ProcessType type, int priority, const char* form, Filter isDue,
                              Action<> onReady = {}) {
        content.Add<GeneralMapTopPopupBehaviour>(PopupRow{.type = type,
                                                          .priority = priority,
                                                          .panelName = form,
                                                          .remote = true,
                                                          .maxPackPopupLimit = 2,
                                                          .maxPopupLimit = 2,
                                                          .onPopupReady = std::move(onReady),
                                                          .filters = {std::move(isDue)}});
    };
    using enum ProcessType;
    addPopup(WC26RankStartPopup, 1396, ReadyPanel, IsInvitationDue,
             [] { Model().TryRecordOpenMsg(); });
    // A loser has nothing to claim, so the rank ends as soon as this panel is ready. The winner's
    // popup must not do the same: once the rank has ended, PredictFinalReward gives None and
    // ClaimFinalReward would credit nothing.
    addPopup(
        WC26RankFailEndPopup, 1185, "WC26RankEndPanel",
        [] { return HasEndedWith(FinalReward::Lost); }, [] { Model().EndActivity(); });
    addPopup(WC26RankWinEndPopup, 1185, "WC26RankMainMenu",
             [] { return HasEndedWith(FinalReward::Won); });
    addPopup(WC26RankPreviewPopup, 1130, ReadyPanel, IsPreviewDue,
             [] { Model().RecordPreviewPoped(); });

    content.Add<WC26DataSyncBehaviour>();
}
