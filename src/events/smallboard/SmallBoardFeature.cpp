#include "events/kit/edition/EditionFlows.h"
#include "events/smallboard/SmallBoardActivityModel.h"
#include "events/smallboard/SmallBoardScreens.h"
#include "events/smallboard/SmallBoardTables.h"
#include "framework/events/EventComponent.h"
#include "map/MapFronts.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/orderbar/GeneralMergeBarUnitBehaviour.h"

namespace {
SmallBoardActivityManager& Event() {
    return SmallBoardActivityManager::Instance();
}

std::string SmallBoardThemeModifier(const std::string& name) {
    return Event().Themed(name);
}

class MapSteps : public SmallBoardOnMap, public Singleton<MapSteps> {
    bool ShowEndMenuIfDue(StepLease step) override {
        return EditionFlows::ShowEndMenuIfDue(Event(), std::move(step));
    }
    bool ShowOpenMenuIfDue(StepLease step) override {
        return EditionFlows::ShowOpenMenuIfDue(Event(), std::move(step));
    }
};

void AddEntrances(CustomContentBehaviourCollection& content) {
    content.Add<GeneralMergeBarUnitBehaviour>("SmallBoardActivityEntranceUnit", true, Filters{[] {
                                                  return Event().ShowEntranceTimeAndLevelAllLegal();
                                              }},
                                              AssetNameModifiers{SmallBoardThemeModifier});
    content.Add<GeneralMapTopEntranceBehaviour>(MapEntranceRow{
        .position = CustomContentMapTopEntrancePosition::Left,
        .assetName = "ActivityEntrance",
        .remote = true,
        .filters = {[] { return Event().ShowEntrance() != OpenEndMenuState::Hidden; },
                    [] { return Event().CheckHaveAssetAndAddDownload(); }},
        .assetNameModifiers = {SmallBoardThemeModifier}});
}

void OnPropAppeared(int propID) {
    if (Event().RecordSmallBoardActivityPropEverGet(propID))
        GameManager::Event->Fire(CommonEventType::SetPropHasGenerated);
    if (propID == Event().BasePropID() + 1)
        TutorialFront::Get().Finish(MergeGuideType::ActivityGuide_A1_G1_S4);
}

void CreditProps(const MergeItemData& props, const std::string&, bool) {
    for (int i = 0; i < std::min(props.itemNum, EditionManager::MostPropsAtOnce); ++i)
        Event().AddActivityBoardNewProp(props.itemID);
    GameManager::Event->Fire(Event().Traits().queueChanged);
}
}  // namespace

// The bee meadow: energy earns seedlings, which merge up to the queen's hive on a small board.
void AddSmallBoard(Feature& small) {
    small.Table<DTSmallBoardActivitySchedule>();
    small.Table<DTActivityLevelInit>();
    small.Model<SmallBoardActivityModel>();
    small.Classes<SmallboardActivityBoard, SmallBoardActivityOpenEndMenu,
                  SmallBoardActivityRewardMenu, SmallBoardActivityTutorial,
                  SmallBoardActivityProgressBar, ActivityBoardNewPropGenerator,
                  SmallBoardActivityWeakHintManager, SmallBoardActivityEntranceUnit,
                  MapTopSmallBoardActivityEntrance, SmallBoardActivityPackEntrance,
                  SmallboardActivityPackPopUp>();
    small.Implements<SmallBoardOnMap, MapSteps>();
    small.Behaviours(AddEntrances, "barUnit");
    small.Credits([](const MergeItemData& item) { return item.IsSmallBoardMergeProp(); },
                  CreditProps);

    ActivityBoardKind board =
        EditionManager::BoardOf<SmallBoardActivityManager>(MergeComponentType::SmallBoard_2);
    board.propAppeared = OnPropAppeared;
    small.Board(board);
    small.OnBoardEnergy([](Vector2 place, int energy) { Event().ConsumeEnergy(place, energy); });
    small.OnNewDay([] { Event().OnNewDay(); });
    small.OnSaveLoaded([] { Event().ClearCache(); });
    SmallBoardGuide::AddSteps();
}
