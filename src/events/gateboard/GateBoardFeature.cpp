/*
 * Plugs the gate board event into the game. AddGateBoard registers its table, model, screens,
 * board and hooks, while most screens here are shared edition screens bound to
 * GateboardActivityManager. The callbacks go through Event() and ask for the edition when they
 * run, so they follow a change of edition without being registered again. Merges, new props and
 * credited rewards all reach the manager this way, and common events tell the open screens about
 * them.
 */
#include "events/boardpass/SmallBoardPassTargetBehaviour.h"
#include "events/gateboard/DTGateBoardActivitySchedule.h"
#include "events/gateboard/GateboardActivityBoard.h"
#include "events/gateboard/GateboardActivityModel.h"
#include "events/gateboard/GateboardActivityProgressBar.h"
#include "events/gateboard/GateboardCollectionScreens.h"
#include "events/gateboard/GateboardOpenGateMenu.h"
#include "events/kit/board/BoardReport.h"
#include "events/kit/board/EventTutorial.h"
#include "events/kit/edition/EditionEntrances.h"
#include "events/kit/edition/EditionPacks.h"
#include "events/kit/edition/EditionPlugins.h"
#include "events/kit/edition/EditionScreens.h"
#include "framework/events/EventComponent.h"
#include "merge/fronts/GateStages.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "ui/GameUIComponent.h"

// Ties a shared edition screen to this event's manager, which is why most of the classes below
// need no body.
template <class Base>
using OfGateBoard = OfEdition<Base, GateboardActivityManager>;

class GateboardActivityOpenEndMenu : public OfGateBoard<EditionOpenEndMenu> {};
class GateboardActivityRewardMenu : public OfGateBoard<EditionRewardMenu> {};
class GateboardActivityMergeBarUnit : public OfGateBoard<EditionBarUnit> {};
class GateBoardActivityEntrance : public OfGateBoard<EditionMapEntrance> {};
class GateboardActivityPackEntrance : public OfGateBoard<EditionPackEntrance> {};
// Picks between the edition's two packs: 2 means the normal one, any other value the sale one.
// Without a current edition there is no pack.
class GateboardActivityPackPopUp : public OfGateBoard<EditionPackPopUp> {
    ProductNameType GetPackAccordingToID(int value) override {
        const GateboardActivityInfo* edition = Event().Edition();
        if (!edition) return ProductNameType::None;
        return static_cast<ProductNameType>(value == 2 ? edition->onePlusOneNormalPackID
                                                       : edition->onePlusOneSalePackID);
    }
};
class GateboardActivityTutorial : public EventTutorial {};
// The same entrance under a second name, which no layout of the game uses.
class MapTopGateboardActivityEntrance : public OfGateBoard<EditionMapEntrance> {};

namespace {
GateboardActivityManager& Event() {
    return GateboardActivityManager::Instance();
}

// The merge code's way to this event, through the GateStages interface. The overrides are private,
// so they can be called only through that interface.
class Gate : public GateStages, public Singleton<Gate> {
    bool RecentStageGateUnlocked() const override { return Event().RecentStageGateUnlocked(); }
    void OnOpenGateTapped() override {
        TutorialFront::Get().Finish(MergeGuideType::GateboardGuide_A2_G2_S1);
    }
    void AnimateVortexProp() override {
        // There is nothing to animate unless the board's form is found; the board then makes its
        // own checks before it starts.
        if (auto* board = GameManager::UI->GetUIForm<GateboardActivityBoard>())
            board->AnimateVortexProp();
    }
};

void GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    // The pass lives on this board: its schedule id, days and collected props all come from the
    // manager, so the two share one edition. Its host counts as active at all times.
    content.Add<SmallBoardPassTargetBehaviour>(
        PassHost{.activityName = GateboardActivityManager::PassHostName,
                 .isActivityActive = [] { return true; },
                 .getCurrentScheduleID = [] { return Event().ActivityID(); },
                 .getDays = [](int activityID) { return Event().DaysOf(activityID); },
                 .isPropCollected = [](int propID) { return Event().PropEverGet(propID); },
                 .debugPropItemType = static_cast<int>(MergeItemDataType::GateBoardProp)});
    EditionPlugins::AddMapEntrance(content, Event(), "GateboardActivityEntrance");
    EditionPlugins::AddMapSteps(content, Event(),
                                {.openMenu = ProcessType::ShowGateboardActivityOpenMenu,
                                 .endMenu = ProcessType::ShowGateboardActivityEndMenu,
                                 .priority = 1380});
    EditionPlugins::AddBarUnit(content, Event(), "GateboardActivityEntranceUnit");
}

// Analytics follows the end of the main chain and of the buttons' chain.
void ReportMerge(int newPropID) {
    struct Milestone {
        int offset;  // from the first prop of the edition
        const char* event;
    };
    // Offsets start at 0, so 12 is the thirteenth prop: with a basePropID of 502001, merging into
    // 502013 sends Fashion_Flower13. The second chain starts at offset 100, which makes 109 its
    // tenth prop.
    constexpr Milestone Milestones[] = {{12, "Fashion_Flower13"},
                                        {109, "Fashion_Butterfly10"},
                                        {108, "Fashion_Butterfly9"},
                                        {107, "Fashion_Butterfly8"},
                                        {106, "Fashion_Butterfly7"}};
    // A merge can be reported when no edition is running, and then there is no first prop to count
    // from.
    if (!Event().Edition()) return;
    for (auto& [offset, event] : Milestones)
        if (newPropID == Event().Edition()->basePropID + offset)
            BoardReport::Send(event, {{"PropID", newPropID}});
}

// Starts from the common edition board and adds the rules of this one.
ActivityBoardKind Board() {
    auto board = EditionManager::BoardOf<GateboardActivityManager>(MergeComponentType::GateBoard_5);
    board.firstPropsHoldRewards = true;
    // One handler serves both ways in which a prop can come into view. The event is fired only
    // when the manager reports the prop as newly recorded, so a second copy does not refresh the
    // progress bar again.
    board.propAppeared = board.propUncovered = [](int propID) {
        if (Event().RecordGateboardActivityPropEverGet(propID))
            GameManager::Event->Fire(CommonEventType::SetPropHasGenerated);
    };
    // The text is the hint for a refused merge; an empty one lets the merge go ahead. Props beyond
    // the current stage have to wait for the next room.
    board.refuseMerge = [](int propID) -> std::string {
        return Event().IsBeyondStage(propID) ? "WeakHint.EnterNextStageFirst" : "";
    };
    board.merged = ReportMerge;
    board.popupsBlockTouches = true;
    return board;
}

void CreditProps(const MergeItemData& props, const std::string&, bool) {
    // Adds the props one by one, each with a count of 1, and stops at MostPropsAtOnce however
    // large the reward is.
    for (int i = 0; i < std::min(props.itemNum, EditionManager::MostPropsAtOnce); ++i)
        Event().AddActivityBoardNewProp({props.itemType, props.itemID, 1});
    // Fired once after the loop, so that listeners see the whole queue and do not update for each
    // prop.
    GameManager::Event->Fire(Event().Traits().queueChanged);
}
}  // namespace

// The sewing room: from a pin to a ball gown, through four rooms with a door between each two.
void AddGateBoard(Feature& gate) {
    gate.Table<DTGateBoardActivitySchedule>();
    gate.Model<GateboardActivityModel>();
    gate.Classes<GateboardActivityBoard, GateboardNewPropGenerator, GateboardActivityProgressBar,
                 GateboardActivityWeakHintManager, GateboardActivityTutorial, GateboardOpenGateMenu,
                 GateboardNewPropMenu, GateboardActivityOpenEndMenu, GateboardActivityRewardMenu,
                 GateboardActivityMergeBarUnit, GateBoardActivityEntrance,
                 MapTopGateboardActivityEntrance, GateboardCollectionEntrance,
                 GateBoardCollectionPanel, GateBoardCollectionSlot, GateboardCollectionDetailPanel,
                 GateboardActivityPackPopUp, GateboardActivityPackEntrance>();
    gate.Implements<GateStages, Gate>();
    gate.Behaviours(GetCustomContentBehaviour);
    // The first function decides which items belong to this event, the second puts them into its
    // queue.
    gate.Credits([](const MergeItemData& item) { return item.IsGateboardMergeProp(); },
                 CreditProps);
    gate.Board(Board());
    gate.OnBoardEnergy([](Vector2 place, int energy) { Event().ConsumeEnergy(place, energy); });
    gate.OnNewDay([] { Event().OnNewDay(); });
    // What the manager has cached belongs to the save before, so it is cleared when another is
    // loaded.
    gate.OnSaveLoaded([] { Event().ClearCache(); });
    GateboardActivityBoard::AddGuideSteps();
}
