/*
 * Registers the cat rescue's behaviours with the game and settles a rescue whose time has run out.
 * LadderPlugins supplies the common popups and token handling from the settings passed to it. The
 * class above it adds the step on the map that pays and ends the rescue, with or without a screen.
 */
#include "events/catrescue/CatRescueActivityBehaviours.h"

#include "events/catrescue/CatRescueActivityModel.h"
#include "events/kit/ShowPaidRewards.h"
#include "events/kit/ladder/LadderPlugins.h"
#include "framework/core/TimeUtil.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/MapBehaviours.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"

namespace {
// 12 hours, or 43200 seconds.
constexpr std::int64_t GraceSeconds = 12 * 3600;

CatRescueActivityModel& Model() {
    return CatRescueActivityModel::Instance();
}

// Ends a rescue whose time is over. Within the grace time a screen shows what is still paid.
class CatRescueActivityMapTopPopupBehaviour : public MapTopPopupBehaviour {
public:
    // The conditions are tested in MapTopPopup instead.
    bool Active() const override { return true; }
    int Priority() const override { return 1172; }
    ProcessType Type() const override { return ProcessType::CatRescueActivityMapTopPopup; }

    void MapTopPopup(IMapTopPanel& panel) override {
        // Begun before the checks. The Show calls take the lease over by move; an early return
        // lets it go out of scope.
        StepLease step = PopupStep::Begin(Type());
        if (!Model().IsHeld() || !Model().GetSchedule()) return;
        const std::int64_t sinceEnd =
            TimeUtil::GetRecentTimeStampInSeconds() - Model().GetEndTime();
        // A negative value means that the rescue is still running.
        if (sinceEnd < 0) return;
        // Paid without a screen 13 hours after the end, or after 1 hour if no new stage was
        // reached. The list that PayAndEnd returns is not needed then.
        if (sinceEnd >= GraceSeconds || !Model().NewStageReached()) {
            Model().PayAndEnd();
            return;
        }

        const std::string finishMenu = Model().Skinned("CatRescueActivityFinishMenu");
        // Leaves before paying, so the rescue stays held and a later call can try again.
        if (!IsReadyOrOnItsWay(finishMenu, true)) return;
        ++panel.processPopUpTimes;
        // A finished ladder gets the finish menu, which calls PayAndEnd as it opens. Paying here
        // as well would leave that menu nothing to list.
        if (Model().GetStatusAfterAnim().isComplete)
            return PopupStep::Show(std::move(step), finishMenu);
        // With stages left over, payment happens here, while the arguments are built, and the
        // panel merely lists the result.
        PopupStep::Show(std::move(step), PaidRewardsPanel::Name,
                        PaidRewardsPanel::Listing(Model().PayAndEnd()), {},
                        PaidRewardsPanel::OnlyLists);
    }
};
}  // namespace

void CatRescueActivityBehaviours::GetCustomContentBehaviour(
    CustomContentBehaviourCollection& content) {
    LadderPlugins::Add(content, Model(),
                       {.name = "CatRescueActivity",
                        .startPopup = ProcessType::CatRescueActivityStartPopup,
                        .afterOrderPopup = ProcessType::CatRescueActivityOnTaskFinishPopup,
                        .merge = ProcessType::CatRescueActivityOnMerge,
                        .isToken = &MergeItemData::IsCatRescueActivityToken});
    content.Add<CatRescueActivityMapTopPopupBehaviour>();
}
