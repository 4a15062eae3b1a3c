// The models that make up a player's whole save, in their fixed order.
#include "game/GameLists.h"

namespace {
// A place whose model is not handed in keeps its entries in the store, under these keys.
ModelKind Place(std::string name, std::string recordName = "") {
    // Makes the entry for a model that nobody has handed in. Both strings are taken by value and
    // moved on, so a caller's literal is turned into a string only once. A record name is given
    // only for the places that have one of their own, such as "EndlessTreasureData".
    return ModelKind::Missing(std::move(name), std::move(recordName));
}
// The same for a pack, by way of MissingPack. It takes no record name; a pack that needs one is
// listed with Place instead, as BlackFriday2025PackModel is.
ModelKind PackPlace(std::string name) {
    return ModelKind::MissingPack(std::move(name));
}
}  // namespace

// Fills the gaps in `models` and then puts the whole list in order. A model that is already there
// keeps its entry, and a place is added only for a name not yet found, so the features have to add
// their models before this runs. One added afterwards would find a place of the same name beside
// it and would not be arranged.
void GameLists::ArrangeModels() {
    // The sequence of this list is the sequence of the save. The names are compared letter for
    // letter with those of the models handed in, so a change of spelling here leaves the real
    // model unmatched and adds a place next to it.
    const std::vector<ModelKind> places = {
        Place("AdsModel"),
        Place("CommonModel"),
        Place("DateModel"),
        Place("DecorationModel"),
        Place("GuideModel"),
        Place("MergeModel"),
        Place("SmallBoardActivityModel"),
        Place("NotificationModel"),
        Place("PlayerBehaviorModel"),
        Place("PlayerLevelModel"),
        Place("PlayerLoginModel"),
        Place("ItemModel"),
        Place("ParrotActivityModel"),
        Place("EndlessTreasureModel", "EndlessTreasureData"),
        Place("MailModel"),
        Place("EnergyChallengeModel"),
        Place("CardCollectionModel"),
        Place("RockPartyModel", "RockPartyData"),
        Place("ClimbingPackModel", "ClimbingPackData"),
        Place("MergeMastersModel"),
        Place("PackChallengeModel"),
        Place("WeeklyPassModel"),
        Place("JungleActivityModel"),
        Place("GateboardActivityModel"),
        Place("ExcavationActivityModel"),
        Place("ABTestModel"),
        Place("MurmelDressUpModel"),
        Place("SevenDayChallengeModel"),
        PackPlace("FarmPackModel"),
        Place("AdsStateModel"),
        Place("WishActivityModel"),
        Place("PiggyBankModel"),
        PackPlace("Halloween2025FormalPackModel"),
        Place("ReturningPlayerModel"),
        Place("TimerTestModel"),
        PackPlace("Thanksgiving2025PackModel"),
        PackPlace("SnowmanPackModel"),
        Place("StoragePackModel"),
        Place("BlackFriday2025PackModel", "BlackFridayPackModelData"),
        Place("CakeActivityModel"),
        Place("SmallBoardPassModel"),
        Place("TaichiModel"),
        Place("FeverModeModel"),
        PackPlace("GingerPackModel"),
        Place("LotteryWheelModel"),
        Place("RaceActivityV2Model"),
        PackPlace("NewYear2026PackModel"),
        Place("JigsawActivityModel", "JigsawActivityData"),
        Place("AmusementParkModel"),
        Place("EndlessTreasureType2Model", "EndlessTreasureType2Data"),
        Place("DataOverriderModel"),
        Place("StageCompActivityModel"),
        Place("PlayerActivityLevelModel"),
        Place("AirDropActivityModel"),
        Place("CatRescueActivityModel"),
        Place("PetalActivityModel"),
        Place("CrayonActivityModel"),
        Place("FarmActivityModel"),
        Place("AchievementModel"),
        Place("WC26RankModel"),
        Place("RecycleTaskModel"),
        Place("RecycleTaskV2Model"),
        Place("CookingManiaActivityModel"),
        Place("DoubleCardPackActivityModel"),
        Place("RazizudiModel"),
        Place("Christmas2026Model"),
        Place("TimeLimitedMergeTaskModel"),
        Place("LimitedStageRewardModel"),
        Place("LotteryWheelV2Model"),
        Place("StreakContestModel"),
        Place("SingleWavePackModel"),
        Place("MatrixPackModel"),
        Place("RebateActivityModel"),
        Place("ColossalActivityModel"),
        Place("PenguinContestModel"),
        Place("ComboFivePackModel", "ComboFivePackData"),
        Place("SpirePackModel"),
        Place("StackedPackModel"),
        Place("SmallBoardBoostV2Model"),
    };
    // Gathers every name of the list, whether its model was handed in or not, so that Arrange is
    // given the full sequence.
    Names order;
    for (const ModelKind& place : places) {
        order.push_back(place.name);
        // Looks through what was handed in and also the places added in earlier rounds.
        if (std::none_of(models.begin(), models.end(),
                         [&](auto& kind) { return kind.name == place.name; }))
            models.push_back(place);
    }
    // Has to follow the loop, which appends at the end. If only MergeModel was handed in, the list
    // now begins MergeModel, AdsModel, CommonModel, while `order` begins AdsModel, CommonModel.
    Arrange(models, order);
}
