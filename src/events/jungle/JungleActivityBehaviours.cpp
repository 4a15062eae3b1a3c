#include "events/jungle/JungleActivityBehaviours.h"

#include "events/jungle/JungleActivityModel.h"
#include "events/kit/ladder/LadderPlugins.h"
#include "events/kit/ladder/MapEventRules.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"

namespace {
constexpr std::int64_t GraceSeconds = 6 * 3600;

JungleActivityModel& Model() {
    return JungleActivityModel::Instance();
}

// Settles the trip when the player comes to the board: a stage that was reached is shown, a trip
// that has just ended says goodbye, and one that ended long ago is paid in silence. It runs before
// the start popup, so that the next trip can begin in the same visit.
class JungleActivityMainBoardPopupBehaviour : public MainBoardPopupBehaviour {
public:
    bool Active() const override { return true; }
    int Priority() const override { return 11; }
    ProcessType Type() const override { return ProcessType::JungleActivityMapTopPopup; }

    void MainBoardPopup() override {
        StepLease step = PopupStep::Begin(Type());
        if (!Model().IsHeld() || !Model().GetSchedule()) return;

        using enum MapEventRules::Ending;
        const auto ending = MapEventRules::EndingOf(Model().GetEndTime(), GraceSeconds);
        if (ending == LongAgo) {
            Model().PayAndEnd();
        } else if (Model().NewStageReached() && (Model().ActivityStarted() || ending == Recent)) {
            Show(std::move(step), "JungleActivityMainMenu");
        } else if (ending == Recent) {
            Show(std::move(step), "JungleActivityFinishMenu");
        }
    }

private:
    static void Show(StepLease step, const char* menu) {
        const std::string form = Model().Skinned(menu);
        if (IsReadyOrOnItsWay(form, true)) PopupStep::Show(std::move(step), form);
    }
};
}  // namespace

void JungleActivityBehaviours::GetCustomContentBehaviour(
    CustomContentBehaviourCollection& content) {
    LadderPlugins::Add(content, Model(),
                       {.name = "JungleActivity",
                        .startPopup = ProcessType::JungleActivityStartPopup,
                        .afterOrderPopup = ProcessType::JungleActiviyOnTaskFinishPopup,
                        .merge = ProcessType::JungleActivityOnMerge,
                        .isToken = &MergeItemData::IsJungleActivityToken});
    content.Add<JungleActivityMainBoardPopupBehaviour>();
}
