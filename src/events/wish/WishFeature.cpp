// The wishing well: energy and orders bring props, finished ones score, and clovers buy wishes.
#include "events/kit/run/BoardEventPlugins.h"
#include "events/kit/scene/ScoreGuide.h"
#include "events/wish/DTWishActivity.h"
#include "events/wish/WishActivityMainBoard.h"
#include "events/wish/WishActivityModel.h"
#include "events/wish/WishActivityStatue.h"
#include "events/wish/WishScreens.h"
#include "guide/GuideStep.h"
#include "merge/board/ActivityBoards.h"
#include "merge/board/Square.h"
#include "player/MergeGuideType.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "tables/items/MergeItemData.h"
#include "tables/props/DTMergeAttachmentData.h"

namespace {
WishActivityModel& Wish() {
    return WishActivityModel::Instance();
}

// The rabbits' locks have two pictures, like a chequerboard that moves with the board's rows.
std::string CoverSkin(const MergeAttachmentData& cover, const Square* square) {
    // Other suffixes and other covers get an empty skin, whatever their square.
    const bool hasTwo = Wish().CurrentSuffix() == "_Rabbit" &&
                        (cover.AssetName == "locked5" || cover.AssetName == "locked6");
    // Row 2, column 3 and top row 4 add up to 9, which is odd and gives "-2". If the board moves
    // on to top row 5 and the same lock is then in row 1, the sum is still 9, so its picture
    // stays. Without a square the first picture is used.
    const bool isOdd = square && (square->row + square->col + Wish().CurrentTopRow()) % 2 != 0;
    return hasTwo && isOdd ? "-2" : "";
}

// Starts from the kit's board for this model and replaces only what differs here: the score, the
// cover skins and the test for the end.
ActivityBoardKind WishBoard() {
    ActivityBoardKind kind = BoardEventPlugins::BoardOf<WishActivityModel>();
    kind.score = ScoreGuide::ScoreOf<WishActivityModel, MergeGuideType::WishActivity_A1_G2_S1>(
        &MergeItemData::IsWishBoardScore, ReceiverType::WishActivityBoardScore);
    kind.coverSkin = CoverSkin;
    // Asked anew on each call, so it follows the model's progress after the board has been
    // registered.
    kind.isOver = [] { return Wish().AllStageCompleted(); };
    return kind;
}
}  // namespace

void AddWish(Feature& wish) {
    wish.Table<DTWishActivity>();
    wish.Model<WishActivityModel>();
    // The model is fetched when the behaviours are collected, not while the feature is being set
    // up.
    wish.Behaviours(
        [](CustomContentBehaviourCollection& content) { BoardEventPlugins::Add(content, Wish()); });
    wish.Board(WishBoard());
    // The first function picks the items that belong to this event, and the second hands them to
    // the kit's crediting for this model.
    wish.Credits([](const MergeItemData& item) { return item.IsWishBoardMergeProp(); },
                 BoardEventPlugins::CreditProps<WishActivityModel>);
    // Gives the correction for schedule 1 a chance even if the player never opens the board. The
    // record's schedule1Fixed marks it as done.
    wish.OnMapStart([] { WishActivityModel::Instance().TryFixSchedule1CollectionError(); });
    GuideSteps::Add(WishActivityMainBoard::GuideRows());

    // The classes on the board itself, some of which WishScreens.h derives from the kit with empty
    // bodies. The next two calls take the bar unit, entrance and panels, and then the collection.
    wish.Classes<WishActivityMainBoard, WishActivityNewPropGenerator, WishActivityAnimHelper,
                 WishActivityBoardLock, WishActivityStatue, WishActivityStatueReceiver,
                 WishActivityStageProgressBar, WishActivityWeakHintManager, WishActivityTutorial>();
    wish.Classes<WishActivityMergeBarUnit, WishActivityMapTopEntrance, WishActivityReadyPanel,
                 WishActivityStageRewardPanel, WishActivityChestRewardPanel, WishActivityBoostPanel,
                 WishActivityBoostRewardPanel, WishActivityCongratulationPanel,
                 WishActivityEndPanel, WishActivityEndAndUnclaimedRewardPanel,
                 WishActivityUnclaimedRewardPanel>();
    wish.Classes<WishActivityCollectionEntrance, WishActivityCollectionPanel,
                 WishActivityCollectionSlot>();
}
