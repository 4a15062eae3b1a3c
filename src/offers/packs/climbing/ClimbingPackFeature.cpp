// The apple ladder.
#include "framework/steps/ProcessType.h"
#include "offers/kit/OfferEntrance.h"
#include "offers/kit/OfferRows.h"
#include "offers/packs/climbing/ClimbingPackModel.h"
#include "offers/packs/climbing/ClimbingPackScreens.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "plugins/popups/PopupStep.h"

namespace {
constexpr const char* Menu = "ClimbingPackMainMenu";

ClimbingPackModel& Model() {
    return ClimbingPackModel::Instance();
}

class ClimbingPackEntrance : public OfferEntrance {
public:
    std::int64_t EndTime() const override { return Model().GetCurrentEndTime(); }
    // Once the climb has ended, a click is handled like a countdown that has run out, because the
    // menu refuses to open without a running climb.
    void OnButtonClicked() override {
        if (Model().IsStarted()) {
            OfferEntrance::OnButtonClicked();
        } else {
            OnCountdownOver();
        }
    }

protected:
    int WaitingCount() const override { return Model().ShouldShowEntranceRed() ? 1 : 0; }
};

void GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    // More than a test: asking it can begin a new climb or make a free layer's first draw ready.
    const Filter runs = [] { return Model().CheckAndStartActivity(); };
    OfferRows::AddEntrance(content, "ClimbingPackEntrance", runs);
    // OnPopup stamps the time from which CanPopup measures its two hours, so the two belong
    // together.
    OfferRows::AddMapPack(content, {.type = ProcessType::ClimbingPackPopup,
                                    .priority = 802,
                                    .panelName = Menu,
                                    .remote = true,
                                    .onPopupReady = [] { Model().OnPopup(); },
                                    .filters = {runs, [] { return Model().CanPopup(); }}});
    // This row goes without `runs`, which is false once no schedule row is current, just when a
    // last chance may be due. Its own filter also acts: it ends a climb that is out of time and
    // has nothing left to give.
    content.Add<GeneralMapTopPopupBehaviour>(
        PopupRow{.type = ProcessType::ClimbingPackLastChance,
                 .priority = 591,
                 .panelName = Menu,
                 .remote = true,
                 .isPack = true,
                 .filters = {[] { return Model().CheckLastChanceAndEnd(); }}});
}
}  // namespace

void AddClimbingPack(Feature& pack) {
    pack.Table<DTClimbingPackSchedule>();
    pack.Table<DTClimbingPackRewardPool>();
    pack.Model<ClimbingPackModel>();
    pack.Classes<ClimbingPackEntrance, ClimbingPackMainMenu, ClimbingPackLayer,
                 ClimbingPackRewardItemSlot, ClimbingPackProbabilityPanel,
                 ClimbingPackProbabilityRow>();
    pack.Behaviours(GetCustomContentBehaviour);
}
