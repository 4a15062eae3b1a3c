/*
 * Registers an event's map entrance, its order bar unit and its two menu steps with the content
 * collection. The plug-ins hold a reference to the event's manager, which must outlive them, and
 * ask it anew whenever they are called. That way one registration serves successive editions, with
 * their own dates and skins.
 */
#include "events/kit/edition/EditionPlugins.h"

#include "events/kit/edition/EditionFlows.h"
#include "events/kit/edition/EditionManager.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/MapBehaviours.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/orderbar/GeneralMergeBarUnitBehaviour.h"
#include "plugins/popups/PopupStep.h"

namespace {
// The name is themed when the modifier is called and not at registration, when the edition may not
// be known yet.
AssetNameModifiers ThemeOf(EditionManager& event) {
    return {[&event](const std::string& name) { return event.Themed(name); }};
}

// One step of the map's popup queue, which differs between menus only in the function that decides
// and shows.
class MenuStep : public MapTopPopupBehaviour {
public:
    using ShowIfDue = bool (*)(EditionManager& event, StepLease step);
    MenuStep(ProcessType type, int priority, EditionManager* event, ShowIfDue showIfDue)
        : type(type), priority(priority), event(*event), showIfDue(showIfDue) {}

    // Whether a menu is due is decided in MapTopPopup, when the step's turn comes.
    bool Active() const override { return true; }
    int Priority() const override { return priority; }
    ProcessType Type() const override { return type; }
    void MapTopPopup(IMapTopPanel& panel) override {
        // The lease is handed over by value: a menu that shows takes it along, and otherwise it
        // ends with the call. Only a menu that was shown counts as a popup.
        if (showIfDue(event, PopupStep::Begin(type))) ++panel.processPopUpTimes;
    }

private:
    const ProcessType type;
    const int priority;
    EditionManager& event;
    const ShowIfDue showIfDue;
};
}  // namespace

void EditionPlugins::AddMapEntrance(CustomContentBehaviourCollection& content,
                                    EditionManager& event, const std::string& assetName) {
    content.Add<GeneralMapTopEntranceBehaviour>(MapEntranceRow{
        .position = CustomContentMapTopEntrancePosition::Left,
        .assetName = assetName,
        .remote = true,
        .filters = {[&event] { return event.ShowEntrance() != OpenEndMenuState::Hidden; },
                    [&event] { return event.CheckHaveAssetAndAddDownload(); }},
        .assetNameModifiers = ThemeOf(event)});
}

void EditionPlugins::AddBarUnit(CustomContentBehaviourCollection& content, EditionManager& event,
                                const std::string& assetName) {
    // Stricter than the map's filter: an announced edition, or a player below the unlock level,
    // gets no bar unit.
    const Filter isOpen = [&event] { return event.ShowEntranceTimeAndLevelAllLegal(); };
    content.Add<GeneralMergeBarUnitBehaviour>(assetName, true, Filters{isOpen}, ThemeOf(event));
}

void EditionPlugins::AddMapSteps(CustomContentBehaviourCollection& content, EditionManager& event,
                                 MapSteps steps) {
    // With a priority of 40 the end menu gets 41 and goes first. The opening step looks for the
    // current edition, which can start the next one and pay the last one's rewards without its
    // menus.
    content.Add<MenuStep>(steps.openMenu, steps.priority, &event, EditionFlows::ShowOpenMenuIfDue);
    content.Add<MenuStep>(steps.endMenu, steps.priority + 1, &event,
                          EditionFlows::ShowEndMenuIfDue);
}
