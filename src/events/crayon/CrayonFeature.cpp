/*
 * Registers the crayon picture with the game: its table, model, screen classes, behaviours and
 * tutorial steps. Tokens flow from a credited item into the model's score, and the screens and the
 * bar unit read them from there.
 */
#include "events/crayon/CrayonActivityBehaviours.h"
#include "events/crayon/CrayonActivityEndMenu.h"
#include "events/crayon/CrayonActivityMainMenu.h"
#include "events/crayon/CrayonActivityMergeBarUnit.h"
#include "events/crayon/CrayonGuide.h"
#include "events/crayon/CrayonPicture.h"
#include "events/crayon/UICrayonPathReveal.h"
#include "guide/GuideStep.h"
#include "plugins/Feature.h"

// The school picture: orders pay crayons, which colour it in stroke by stroke.
void AddCrayon(Feature& crayon) {
    crayon.Table<DTCrayonActivity>();
    crayon.Model<CrayonActivityModel>();
    crayon.Classes<CrayonActivityMainMenu, CrayonPicture, UICrayonPathReveal, CrayonActivityEndMenu,
                   CrayonActivityMergeBarUnit>();
    crayon.Behaviours(CrayonActivityBehaviours::GetCustomContentBehaviour);
    // Each token is worth one point, so the item count is the score.
    crayon.Credits([](const MergeItemData& item) { return item.IsCrayonActivityToken(); },
                   [](const MergeItemData& tokens, const std::string&, bool) {
                       CrayonActivityModel::Instance().AddScore(tokens.itemNum);
                   });
    // Lets a held run be checked against the table when schedules are repaired.
    crayon.OnScheduleRepair(
        [] { CrayonActivityModel::Instance().TryFixStaleScheduleAfterUnifiedScheduleTable(); });
    GuideSteps::Add(CrayonGuideSteps());
}
