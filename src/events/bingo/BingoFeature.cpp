#include "events/bingo/WC26ActivityBehaviours.h"
#include "events/bingo/WC26ActivityModel.h"
#include "events/bingo/WC26Entrances.h"
#include "events/bingo/card/WC26FlipBingoFullClearPictureView.h"
#include "events/bingo/card/WC26FlipBingoGridLayoutBranch.h"
#include "events/bingo/screens/WC26FlipBingoChestRewardPanel.h"
#include "events/bingo/screens/WC26FlipBingoEndMenu.h"
#include "events/bingo/screens/WC26FlipBingoMenu.h"
#include "events/bingo/screens/WC26StagePackScreens.h"
#include "plugins/Feature.h"

// The sports-day bingo: orders pay tokens, tokens turn the cells of a card, and full lines pay.
void AddBingo(Feature& bingo) {
    bingo.Table<DTWC26>();
    bingo.Model<WC26ActivityModel>();
    bingo.OnLogin([](DateTime, DateTime) { WC26ActivityModel::Instance().ResumeSchedule(); });
    bingo.Classes<WC26FlipBingoMenu, WC26FlipBingoTutorial, WC26FlipBingoEndMenu,
                  WC26FlipBingoChestRewardPanel, WC26StagePackRewardMenu, WC26StagePackConfirmMenu,
                  WC26ActivityMapTopEntrance, WC26ActivityMergeBarUnit>();
    bingo.Classes<WC26FlipBingoGridLayoutBranch, WC26FlipBingoCellView,
                  WC26FlipBingoFullClearPictureView, WC26FlipBingoBranchLineRewards,
                  WC26FlipBingoLineRewardSlotAnchor, WC26FlipBingoLineRewardSlot,
                  WC26FlipBingoLineRewardItem>();
    bingo.Behaviours(WC26ActivityBehaviours::GetCustomContentBehaviour);
    bingo.Credits([](const MergeItemData& item) { return item.IsWC26ActivityToken(); },
                  [](const MergeItemData& tokens, const std::string&, bool) {
                      WC26ActivityModel::Instance().AddTokens(tokens.itemNum);
                  });
    bingo.Credits(
        [](const MergeItemData& item) { return item.IsWC26ActivityStagePackKey() > 0; },
        [](const MergeItemData& key, const std::string&, bool) {
            WC26ActivityModel::Instance().OnStagePackKeyGranted(key.IsWC26ActivityStagePackKey());
        });
}
