/*
 * Makes the jigsaw event known to the rest of the game. AddJigsaw hands over the table, the model,
 * the classes of the screens and their parts, a content behaviour and the guide steps. The two
 * lambdas that touch the model fetch its instance when they are called, not while the event is
 * being registered. From then on pieces reach the model through the credit hook, and the screens
 * read them from there.
 */
#include "events/jigsaw/JigsawActivityBehaviours.h"
#include "events/jigsaw/JigsawActivityModel.h"
#include "events/jigsaw/JigsawEntrances.h"
#include "events/jigsaw/JigsawScreens.h"
#include "events/jigsaw/puzzle/JigsawActivityGuidingHand.h"
#include "events/jigsaw/puzzle/JigsawActivityPanel.h"
#include "events/jigsaw/puzzle/JigsawActivityRewardPanel.h"
#include "events/jigsaw/puzzle/JigsawBoard.h"
#include "events/jigsaw/puzzle/JigsawPuzzlePicDisplayer.h"
#include "events/jigsaw/puzzle/JigsawPuzzlePiece.h"
#include "events/jigsaw/puzzle/JigsawRewardDisplayArea.h"
#include "guide/GuideStep.h"
#include "plugins/Feature.h"

namespace {
using namespace Guide;
using enum MergeGuideType;

// A tap anywhere ends such a step and `next` names its successor, so the chain runs S1, S2, S3 and
// stops at None. At, Area and Other are the targets that JigsawActivityPanel passes to
// CheckAndShow.
GuideStep Explain(MergeGuideType id, const char* term, Hole focus, MergeGuideType next) {
    return {.id = id,
            .tip = TapToContinue(term, 0),
            .focus = focus.Radius(44),
            .ends = Ends::OnTapAnywhere,
            .next = next};
}

// The tray, the puzzle and the chests, when the puzzle screen first opens.
const GuideStep Steps[] = {
    Explain(JigsawActivity_A1_G1_S1, "UI.Jigsaw.Guide.1", Over(At, 20, 20),
            JigsawActivity_A1_G1_S2),
    Explain(JigsawActivity_A1_G1_S2, "UI.Jigsaw.Guide.2", Over(Area, 20, 20),
            JigsawActivity_A1_G1_S3),
    Explain(JigsawActivity_A1_G1_S3, "UI.Jigsaw.Guide.3", Over(Other, 20, 60).Plain(), None),
};
}  // namespace

// The postcards: orders pay jigsaw pieces, and each picture that the player lays opens a chest.
void AddJigsaw(Feature& jigsaw) {
    jigsaw.Table<DTJigsawActivity>();
    jigsaw.Model<JigsawActivityModel>();
    jigsaw.Classes<JigsawActivityOpenPanel, JigsawActivityEndPanel, JigsawActivityMapTopEntrance,
                   JigsawActivityMergeBarUnit>();
    jigsaw.Classes<JigsawActivityPanel, JigsawBoard, JigsawPuzzlePiece, JigsawActivityGuidingHand,
                   JigsawPuzzlePicDisplayer, JigsawRewardDisplayArea, JigsawRewardChest,
                   JigsawActivityRewardPanel, JigsawActivityTutorial>();
    jigsaw.Behaviours(JigsawActivityBehaviours::GetCustomContentBehaviour);
    // The first function picks the items that count as pieces; the second adds their itemNum to
    // the model and ignores its other two arguments.
    jigsaw.Credits([](const MergeItemData& item) { return item.IsPuzzleItem(); },
                   [](const MergeItemData& pieces, const std::string&, bool) {
                       JigsawActivityModel::Instance().AddItems(pieces.itemNum);
                   });
    jigsaw.OnScheduleRepair(
        [] { JigsawActivityModel::Instance().TryFixStaleScheduleAfterUnifiedScheduleTable(); });
    GuideSteps::Add(Steps);
}
