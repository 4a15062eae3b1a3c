// For half an hour every order brings its card pack twice.
#include "cards/CardCollectionManager.h"
#include "cards/doubling/DoubleCardPackActivityModel.h"
#include "cards/doubling/DoubleCardPackScreens.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/MainBoardBehaviours.h"
#include "plugins/entrances/GeneralMainBoardRightEntranceBehaviour.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "plugins/popups/PopupStep.h"

namespace {
DoubleCardPackActivityModel& Model() {
    return DoubleCardPackActivityModel::Instance();
}

// Active even while no run is on, because its work is to start one.
class StartWhenTheBoardOpens : public MainBoardPostProcessBehaviour {
public:
    bool Active() const override { return true; }
    void OnInit() override {
        // This must come before TryStartActivity, which sets the same flag for a new run. In the
        // other order the new announcement would be wiped at once.
        Model().RecordStartPopup();  // one of an earlier visit would come too late
        if (CardCollectionManager::Instance().IsAvailable()) Model().TryStartActivity();
    }
};

void AddBehaviours(CustomContentBehaviourCollection& content) {
    // The model is asked whenever the filter is called, so the answer follows the clock and not
    // the moment of registration.
    const Filter isActive = [] { return Model().ActivityActive(); };
    content.Add<StartWhenTheBoardOpens>();
    content.Add<GeneralMainBoardRightEntranceBehaviour>(
        "DoubleCardPackActivityMainBoardRightEntrance", false, Filters{isActive});
    // The flag alone is not enough, since a run can end before its popup gets its turn. Clearing
    // it when the popup is ready keeps one run from announcing itself twice.
    content.Add<GeneralMainBoardPopupBehaviour>(
        PopupRow{.type = ProcessType::DoubleCardPackActivityStartPopup,
                 .priority = 10,
                 .panelName = "DoubleCardPackActivityOpenPopup",
                 .onPopupReady = [] { Model().RecordStartPopup(); },
                 .filters = {isActive, [] { return Model().PendingStartPopup(); }}});
}
}  // namespace

void AddDoubleCardPack(Feature& doubling) {
    doubling.Table<DTDoubleCardPackActivity>();
    doubling.Model<DoubleCardPackActivityModel>();
    doubling
        .Classes<DoubleCardPackActivityMainBoardRightEntrance, DoubleCardPackActivityOpenPopup>();
    doubling.Behaviours(AddBehaviours);
    // A new day lifts only the daily limit. A run begun at 23:50 ends at 00:20, and its cooldown
    // still holds the next one back until 01:20.
    doubling.OnNewDay([] { Model().OnNewDay(); });
}
