/*
 * Plugs the small board into the game: AddSmallBoard registers its tables, model, screens, map
 * steps, credit rule and board kind. The functions above it are the callbacks given to that
 * registration. They hold little state of their own and pass the work to SmallBoardActivityManager
 * or to the shared edition flows.
 */
#include "events/kit/edition/EditionFlows.h"
#include "events/kit/edition/EditionPlugins.h"
#include "events/smallboard/SmallBoardActivityModel.h"
#include "events/smallboard/SmallBoardScreens.h"
#include "events/smallboard/SmallBoardTables.h"
#include "framework/events/EventComponent.h"
#include "map/MapFronts.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/Feature.h"
#include "tables/props/DTMergeAttachmentData.h"

namespace {
SmallBoardActivityManager& Event() {
    return SmallBoardActivityManager::Instance();
}

class MapSteps : public SmallBoardOnMap, public Singleton<MapSteps> {
    bool ShowEndMenuIfDue(StepLease step) override {
        // The lease is moved into the flow, which from then on is responsible for it; it must not
        // be used here after the call.
        return EditionFlows::ShowEndMenuIfDue(Event(), std::move(step));
    }
    bool ShowOpenMenuIfDue(StepLease step) override {
        return EditionFlows::ShowOpenMenuIfDue(Event(), std::move(step));
    }
};

void AddEntrances(CustomContentBehaviourCollection& content) {
    EditionPlugins::AddBarUnit(content, Event(), "SmallBoardActivityEntranceUnit");
    EditionPlugins::AddMapEntrance(content, Event(), "ActivityEntrance");
}

void OnPropAppeared(int propID) {
    // Fired only for a prop of the chain that is new in this edition. SmallboardActivityBoard
    // answers this event by refreshing its progress bar.
    if (Event().RecordSmallBoardActivityPropEverGet(propID))
        GameManager::Event->Fire(CommonEventType::SetPropHasGenerated);
    // The guide's fourth step asks for a merge of two base props, so the next id proves it done:
    // with base 301001 that is 301002. This is checked whether or not the prop is new.
    if (propID == Event().BasePropID() + 1)
        TutorialFront::Get().Finish(MergeGuideType::ActivityGuide_A1_G1_S4);
}

// The edition's own look of the box and the web.
std::string CoverSkin(const MergeAttachmentData& cover, const Square*) {
    constexpr int Web = 2002, Box = 1004;
    const EditionRow* edition = Event().RecentActivityInfo();
    // Only these two covers change their look, and only while there is an edition; other covers
    // get no suffix.
    return edition && (cover.ID == Web || cover.ID == Box) ? edition->perfabSuffix : "";
}

void CreditProps(const MergeItemData& props, const std::string&, bool) {
    // The cap bounds what a single credit can add, and a count of 0 or less adds nothing. Each
    // prop is queued and saved separately.
    for (int i = 0; i < std::min(props.itemNum, EditionManager::MostPropsAtOnce); ++i)
        Event().AddActivityBoardNewProp(props.itemID);
    // Fired once after the loop, not per prop, and without the position that ConsumeEnergy sends.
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
    // Items accepted by the predicate are credited through CreditProps, which puts them into the
    // waiting queue.
    small.Credits([](const MergeItemData& item) { return item.IsSmallBoardMergeProp(); },
                  CreditProps);

    // Starts from the kit's description for this manager. The fields below are filled in before
    // Board receives it.
    ActivityBoardKind board =
        EditionManager::BoardOf<SmallBoardActivityManager>(MergeComponentType::SmallBoard_2);
    board.propAppeared = OnPropAppeared;
    board.popupsBlockTouches = true;
    board.coverSkin = CoverSkin;
    small.Board(board);
    small.OnBoardEnergy([](Vector2 place, int energy) { Event().ConsumeEnergy(place, energy); });
    small.OnNewDay([] { Event().OnNewDay(); });
    small.OnSaveLoaded([] { Event().ClearCache(); });
    // Makes the guide's steps known, so that the board can later offer them by id in OnShowInit.
    SmallBoardGuide::AddSteps();
}
