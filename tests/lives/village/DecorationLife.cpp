// The first area from its first step until the second one is open.
#include "map/decoration/DecorationModel.h"
#include "player/PlayerDataComponent.h"
#include "tests/harness/Visitor.h"
#include "tests/lives/Life.h"

namespace {
// Goes round by round, as one visit to the map takes one step at most. A step that is decorated
// already ends it at once, and twenty rounds without success fail the life.
void DecorateUpTo(Visitor& visitor, int stepId) {
    for (int tries = 0; !DecorationModel::Instance().IsDecorated(stepId); ++tries) {
        Require(tries < 20, "the steps are never taken");
        visitor.GoToMap();
        const int missing = DecorationModel::Instance().FindNextStep()->Price() -
                            GameManager::PlayerData->GetCoinNum();
        // Only the difference is credited: at a price of 300 and with 120 coins it is 180. A
        // player who has enough gets nothing.
        if (missing > 0) visitor.Credit(MergeItemData::CointItemData(missing));
        if (visitor.Open("Help_Btn", "DecorationConfirmMenu")) visitor.Tap("decorateButton");
        visitor.Settle();
    }
}

void MoveOn(Visitor& visitor) {
    DecorateUpTo(visitor, 1008);
    // Going to the board and back gives the map a new start, in which the next area can open. It
    // may need more than one such round but not more than three.
    for (int tries = 0; DecorationModel::Instance().DecorationAreaID() < 2; ++tries) {
        Require(tries < 3, "the second area never opens");
        visitor.GoToBoard();
        visitor.GoToMap();
    }
}

void LookBack(Visitor& visitor) {
    visitor.GoToMap();
    if (!visitor.Open("NewStory_Btn", "DecorationViewPanel")) return;
    // The list is pulled up by 1100 and given two seconds to come to rest before anything in it is
    // tapped.
    visitor.game.Drag({540, 1500}, {540, 400});
    visitor.game.Pass(2);
    if (visitor.Open("viewButton", "DecorationViewFinishedAreaPanel")) visitor.Tap("closeBtn");
    if (visitor.Open("reviewButton", "StoryReviewPanel"))
        visitor.Open("reviewBtn", "MergeStoryPanel");
    visitor.Settle();
    // Looking at a finished area must not change the one the player works on.
    Require(DecorationModel::Instance().GetDecorationOperatingAreaID() == 2,
            "the map stays in the area that was visited");
}

const Life::Row decoration(
    {.feature = "Map",
     .variant = "Decoration",
     .mustShow = {"DecorationConfirmMenu", "MergeStoryPanel", "DecorationAreaCompleteMenu",
                  "DecorationNewAreaMenu", "DecorationViewFinishedAreaPanel", "StoryReviewPanel"},
     .stations = {{"begun", [](Visitor& visitor) { DecorateUpTo(visitor, 1001); }},
                  {"boxed", [](Visitor& visitor) { DecorateUpTo(visitor, 1003); }},
                  {"moved", MoveOn},
                  {"remembered", LookBack}},
     .sources = {"Decoration"}});
}  // namespace
