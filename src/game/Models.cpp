// The models that make up a player's whole save, in their fixed order. A feature that has its model
// names the class here: ModelKind::Of<MailModel>() in place of ModelKind::Missing("MailModel").
#include "ads/AdsModel.h"
#include "ads/limits/AdsStateModel.h"
#include "cards/CardCollectionModel.h"
#include "merge/board/model/MergeModel.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/items/ItemModel.h"
#include "player/level/PlayerLevelModel.h"
#include "player/overrides/DataOverriderModel.h"
#include "player/profile/CommonModel.h"
#include "player/profile/DateModel.h"
#include "player/saves/SaveDataUtil.h"
#include "services/account/PlayerLoginModel.h"
#include "services/experiments/ABTestModel.h"
#include "services/experiments/PlayerActivityLevelModel.h"
#include "services/experiments/TaichiModel.h"
#include "services/notifications/NotificationModel.h"

const std::vector<ModelKind>& AllModels() {
    static const std::vector<ModelKind> models = {
        ModelKind::Of<AdsModel>(),
        ModelKind::Of<CommonModel>(),
        ModelKind::Of<DateModel>(),
        ModelKind::Missing("DecorationModel"),
        ModelKind::Missing("GuideModel"),
        ModelKind::Of<MergeModel>(),
        ModelKind::Missing("SmallBoardActivityModel"),
        ModelKind::Of<NotificationModel>(),
        ModelKind::Of<PlayerBehaviorModel>(),
        ModelKind::Of<PlayerLevelModel>(),
        ModelKind::Of<PlayerLoginModel>(),
        ModelKind::Of<ItemModel>(),
        ModelKind::Missing("ParrotActivityModel"),
        ModelKind::Missing("EndlessTreasureModel", "EndlessTreasureData"),
        ModelKind::Missing("MailModel"),
        ModelKind::Missing("EnergyChallengeModel"),
        ModelKind::Of<CardCollectionModel>(),
        ModelKind::Missing("RockPartyModel", "RockPartyData"),
        ModelKind::Missing("ClimbingPackModel", "ClimbingPackData"),
        ModelKind::Missing("MergeMastersModel"),
        ModelKind::Missing("PackChallengeModel"),
        ModelKind::Missing("WeeklyPassModel"),
        ModelKind::Missing("JungleActivityModel"),
        ModelKind::Missing("GateboardActivityModel"),
        ModelKind::Missing("ExcavationActivityModel"),
        ModelKind::Of<ABTestModel>(),
        ModelKind::Missing("MurmelDressUpModel"),
        ModelKind::Missing("SevenDayChallengeModel"),
        ModelKind::MissingPack("FarmPackModel"),
        ModelKind::Of<AdsStateModel>(),
        ModelKind::Missing("WishActivityModel"),
        ModelKind::Missing("PiggyBankModel"),
        ModelKind::MissingPack("Halloween2025FormalPackModel"),
        ModelKind::Missing("ReturningPlayerModel"),
        ModelKind::Missing("TimerTestModel"),
        ModelKind::MissingPack("Thanksgiving2025PackModel"),
        ModelKind::MissingPack("SnowmanPackModel"),
        ModelKind::Missing("StoragePackModel"),
        ModelKind::Missing("BlackFriday2025PackModel", "BlackFridayPackModelData"),
        ModelKind::Missing("CakeActivityModel"),
        ModelKind::Missing("SmallBoardPassModel"),
        ModelKind::Of<TaichiModel>(),
        ModelKind::Missing("FeverModeModel"),
        ModelKind::MissingPack("GingerPackModel"),
        ModelKind::Missing("LotteryWheelModel"),
        ModelKind::Missing("RaceActivityV2Model"),
        ModelKind::MissingPack("NewYear2026PackModel"),
        ModelKind::Missing("JigsawActivityModel", "JigsawActivityData"),
        ModelKind::Missing("AmusementParkModel"),
        ModelKind::Missing("EndlessTreasureType2Model", "EndlessTreasureType2Data"),
        ModelKind::Of<DataOverriderModel>(),
        ModelKind::Missing("StageCompActivityModel"),
        ModelKind::Of<PlayerActivityLevelModel>(),
        ModelKind::Missing("AirDropActivityModel"),
        ModelKind::Missing("CatRescueActivityModel"),
        ModelKind::Missing("PetalActivityModel"),
        ModelKind::Missing("CrayonActivityModel"),
        ModelKind::Missing("FarmActivityModel"),
        ModelKind::Missing("AchievementModel"),
        ModelKind::Missing("WC26RankModel"),
        ModelKind::Missing("RecycleTaskModel"),
        ModelKind::Missing("RecycleTaskV2Model"),
        ModelKind::Missing("CookingManiaActivityModel"),
        ModelKind::Missing("DoubleCardPackActivityModel"),
        ModelKind::Missing("RazizudiModel"),
        ModelKind::Missing("Christmas2026Model"),
        ModelKind::Missing("TimeLimitedMergeTaskModel"),
        ModelKind::Missing("LimitedStageRewardModel"),
        ModelKind::Missing("LotteryWheelV2Model"),
        ModelKind::Missing("StreakContestModel"),
        ModelKind::Missing("SingleWavePackModel"),
        ModelKind::Missing("MatrixPackModel"),
        ModelKind::Missing("RebateActivityModel"),
        ModelKind::Missing("ColossalActivityModel"),
        ModelKind::Missing("PenguinContestModel"),
        ModelKind::Missing("ComboFivePackModel", "ComboFivePackData"),
        ModelKind::Missing("SpirePackModel"),
        ModelKind::Missing("StackedPackModel"),
        ModelKind::Missing("SmallBoardBoostV2Model"),
    };
    return models;
}
