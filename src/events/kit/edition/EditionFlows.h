// The ways into an edition and out of it: the two steps of the map's queue, and the story that
// comes before the board.
#pragma once

#include "framework/steps/StepLease.h"
#include "plugins/MapBehaviours.h"

class EditionManager;

namespace EditionFlows {
// Each shows a menu and answers true, or lets the step end.
bool ShowOpenMenuIfDue(EditionManager& event, StepLease step);
// With `rewardsFirst` a player who has something to get sees only the list of it.
bool ShowEndMenuIfDue(EditionManager& event, StepLease step, bool rewardsFirst = false);

// What a tap on the entrance does.
void ShowNoticeOrEnter(EditionManager& event, bool tellsStory);
// Neither opens the board once the edition is over.
void StartStoryOrEnterBoard(EditionManager& event);
void EnterBoard(EditionManager& event);
}  // namespace EditionFlows

// One of those two steps as a plug-in of the map.
class EditionPopupBehaviour : public MapTopPopupBehaviour {
public:
    using ShowIfDue = bool (*)(StepLease step);
    EditionPopupBehaviour(ProcessType type, int priority, ShowIfDue showIfDue)
        : type(type), priority(priority), showIfDue(showIfDue) {}

    bool Active() const override { return true; }
    int Priority() const override { return priority; }
    ProcessType Type() const override { return type; }
    void MapTopPopup(IMapTopPanel& panel) override;

private:
    const ProcessType type;
    const int priority;
    const ShowIfDue showIfDue;
};
