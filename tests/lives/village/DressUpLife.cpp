// Both chapters of the dress-up, which has no entrance of its own.
#include "debug/tools/DressUpRehearsal.h"
#include "player/PlayerDataComponent.h"
#include "story/dressup/DressUpScreens.h"
#include "story/dressup/MurmelDressUpModel.h"
#include "tests/harness/Visitor.h"
#include "tests/lives/Life.h"

namespace {
MurmelDressUpModel& Model() {
    return MurmelDressUpModel::Instance();
}

// The condition is a plain function pointer, so the lambdas given to it cannot capture anything
// and read the model through its instance. An outfit that is finished already costs no visit, and
// the twelfth round without success fails the life.
void DressUntil(Visitor& visitor, bool (*isDone)()) {
    for (int tries = 0; !isDone(); ++tries) {
        Require(tries < 12, "the outfit is never finished");
        visitor.GoToMap();
        // The top-up is a fixed five and not the difference: a player with 4 coins goes on with 9.
        // Coins that last are not added to, so the purse stays small.
        if (GameManager::PlayerData->GetMurmelCoin() < 5)
            visitor.Credit(MergeItemData::MurmelCoinData(5));
        // Enter only brings the screen up. The progress comes from Settle, which presses the
        // buttons listed as answers below.
        DressUpScreens::Enter();
        visitor.Settle();
    }
}

// The tables have to be arranged first, and the answers carry the story from one screen to the
// next. Without the one for the confirm menu no step would be paid for, and DressUntil would run
// out of tries.
const Life::Row dressUp({.feature = "DressUp",
                         .needs = {"Story"},
                         .arrange = DressUpRehearsal::GiveTables,
                         .answers = {{"MurmelDressUpConfirmMenu", "decorateButton"},
                                     {"MurmelMainPanel", "fullScreenButton"},
                                     {"MurmelDressUpCompleteMenu", "clickToContinueButton"},
                                     {"MurmelChooseChapterPanel", "startButton"}},
                         .mustShow = {"MurmelStoryPanel", "MurmelDressUpConfirmMenu",
                                      "MurmelDressUpCompleteMenu", "MurmelChooseChapterPanel"},
                         .stations = {{"begun",
                                       [](Visitor& visitor) {
                                           // The first finished step is enough here, so that an
                                           // interruption falls into the middle of a chapter.
                                           DressUntil(visitor, [] {
                                               return Model().Data.finishedDressUpStepID > 0;
                                           });
                                       }},
                                      {"claimed",
                                       [](Visitor& visitor) {
                                           // This runs on until the reward of area 2 is taken,
                                           // which leads through the choice of a chapter.
                                           DressUntil(visitor, [] {
                                               return Model().GetTargetAreaGetReward(2);
                                           });
                                       }}},
                         .sources = {"DressUpStarBox"}});
}  // namespace
