// The lantern night: orders bring lights for a tall board, whose chests go off as fireworks.
#include "events/colossal/ColossalActivityMainBoard.h"
#include "events/colossal/ColossalActivityModel.h"
#include "events/colossal/ColossalScreens.h"
#include "events/colossal/DTColossalActivity.h"
#include "events/kit/run/BoardEventPlugins.h"
#include "guide/GuideStep.h"
#include "plugins/BoardBehaviours.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "tables/items/MergeItemData.h"

namespace {
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    constexpr int Web = 8002;
    // The kit's shared plugins are added for the model's single instance, and the attachment
    // behaviour comes on top as this event's own addition.
    BoardEventPlugins::Add(content, ColossalActivityModel::Instance());
    content.Add<RewardWithAttachmentBehaviour>(1100000, 1101200, Web);
}

// Starts from the kit's chain board for this model and adds only what concerns chests. The two
// callbacks turn board happenings into game-wide events, so the board rules need not know the
// scene that shows the fireworks.
ActivityBoardKind ColossalBoard() {
    auto kind = BoardEventPlugins::ChainBoardOf<ColossalActivityModel>();
    // Passes on the prop id unfiltered. The special panel handles an id outside the chest range by
    // showing its first level.
    kind.chestOpened = [](int propID) {
        GameManager::Event->Fire(CommonEventType::ColossalActivityChestOpen, {propID});
    };
    kind.chestEmptied = [](int propID) {
        // Other containers on the board can run empty too, so only ids from 1101301 to 1101305 are
        // announced.
        if (propID >= ColossalActivityModel::FirstChest &&
            propID <= ColossalActivityModel::LastChest)
            GameManager::Event->Fire(CommonEventType::ColossalActivityChestEmpty, {propID});
    };
    kind.chestsShowTwoKeys = true;
    return kind;
}
}  // namespace

void AddColossal(Feature& colossal) {
    colossal.Table<DTColossalActivity>();
    colossal.Model<ColossalActivityModel>();
    colossal.Behaviours(GetCustomContentBehaviour);
    colossal.Board(ColossalBoard());
    // The first function picks out the items that belong to this event, and the second credits
    // them to its model.
    colossal.Credits([](const MergeItemData& item) { return item.IsColossalBoardMergeProp(); },
                     BoardEventPlugins::CreditProps<ColossalActivityModel>);
    // The steps can be handed over as a span because they live in a static array.
    GuideSteps::Add(ColossalActivityMainBoard::GuideRows());

    // The lists go from the board's scene pieces to the panels and then to the collection widgets.
    colossal.Classes<ColossalActivityMainBoard, ColossalActivityMainBoardLayoutConfig,
                     ColossalActivityNewPropGenerator, ColossalActivityAnimHelper,
                     ColossalActivityUnlockDisplayer, ColossalActivityWeakHintManager,
                     ColossalActivityTutorial>();
    colossal.Classes<ColossalActivityMergeBarUnit, ColossalActivityMapTopEntrance,
                     ColossalActivityReadyPanel, ColossalActivitySpecialPanel,
                     ColossalActivityCongratulationPanel, ColossalActivityEndPanel>();
    colossal.Classes<ColossalActivityCollectionEntrance, ColossalActivityCollectionPanel,
                     ColossalActivityCollectionSlot>();
}
