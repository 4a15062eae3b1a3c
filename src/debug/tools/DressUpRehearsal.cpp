/*
 * Supplies a small set of dress-up tables when none is loaded, then enters the dress-up screens.
 * Start calls GiveTables first, so that the tables are in place when the screens open.
 */
#include "debug/tools/DressUpRehearsal.h"

#include "story/coins/StoryCoinTables.h"
#include "story/dressup/DressUpScreens.h"
#include "story/dressup/MurmelDressUpModel.h"
#include "tables/DataTableComponent.h"

namespace {
// The argument's type chooses the table that is created, and the rows are moved into it.
template <class Table>
void Give(Table table) {
    GameManager::DataTable->CreateDataTable<Table>().SetData(std::move(table));
}
}  // namespace

void DressUpRehearsal::GiveTables() {
    // DTMurmelDressUp answers for all three tables: once it is found, none is replaced, so a
    // second Start keeps the first one's data.
    if (!GameManager::DataTable || TableOf<DTMurmelDressUp>()) return;
    constexpr int Chat = 1, Bubbles = 107001;
    // Each area has two steps. Area 2, place 1 gives ID 201, animID 2 and tokenCost 4. Place 2 is
    // the last one: it gets the appeal effect and the story dialogue in place of the bubbles.
    const auto step = [](int area, int place, const char* name) {
        const bool isLast = place == 2;
        return DressUpStepData{.ID = area * 100 + place,
                               .areaID = area,
                               .stepID = place,
                               .animID = place + 1,
                               .stepTerm = name,
                               .activeAnimType = place,
                               .appealEffect = isLast,
                               .storyStepDialogueID = isLast ? Chat : 0,
                               .dressUpStepDialogueID = isLast ? 0 : Bubbles,
                               .tokenCost = 3 + place};
    };
    Give(DTMurmelDressUp{
        {{1, "DressUp.Chapter1", "1|1003|5", Chat}, {2, "DressUp.Chapter2", "1|1004|30", Chat}},
        {step(1, 1, "hat"), step(1, 2, "bouquet"), step(2, 1, "ribbon"), step(2, 2, "crown")}});
    Give(DTMurmelTaskData{{{1, "1|2;2|1", 0, 10, 2}, {2, "3|1", 0, 20, -1}}});
    // The dialogue rows carry the same Chat id as the chapters and the last steps above, so the
    // two must change together.
    Give(DTMurmelDialogue{{{Chat, 3, 2, 2, "happy", "DressUp.Chat.3", "", 1},
                           {Chat, 1, 0, 0, "", "DressUp.Chat.1", "ChatBackground_Garden"},
                           {Chat, 2, 1, 1, "sad", "DressUp.Chat.2"}},
                          {{1, "Cook", "Character.Cook", "#f08bb0"},
                           {2, "Grandma_Order", "Character.Grandma", "#c55c84"}}});
}

void DressUpRehearsal::Start() {
    GiveTables();
    DressUpScreens::Enter();
}
