// The order in which features are called, for each list where it matters. A name is that of a line
// in Features.cpp, with the step after a dot. Features and lists that are not named here follow in
// the order of Features.cpp, so a feature needs a place only where its turn matters.
#include "game/GameLists.h"

// clang-format off
void GameLists::ArrangeHooks() {
    // Within a kind, behaviours are asked in this order; a later unit of the order bar stands
    // further to the left.
    Arrange(providers, {
        "Board.waveUnit", "SmallBoard.barUnit", "Race.barUnit", "EnergyChallenge", "Parrot",
        "MoreEnergyPack", "TurboPack", "Cards", "RockParty", "ClimbingPack", "PackChallenge",
        "TimedOrder.extraReward", "MergeMasters", "ExtraCardShop", "Race", "WeeklyPass",
        "GateBoard", "BattleBoard", "Jungle", "Excavation", "TaskPass.barUnit", "Board.rewardArea",
        "Map.barUnit", "GuaranteedCards", "PiggyBank", "SevenDay", "Wish", "EnergyEmptyPack",
        "OnePlusTwoPack", "ReturningGift", "BlackFridayPack", "Cake", "BoardPass", "Fever",
        "Wheel", "WheelV2", "MultiEnergy", "Park", "BubbleSale", "Jigsaw", "EndlessTreasureType2",
        "StageCompetition", "AirDrop", "Board.wavePopups", "Mail", "Board.specialStorage",
        "Board.generatorStorage", "CatRescue", "Petal", "Crayon", "Farm", "DatedGifts",
        "FrozenProps", "RecycleV2", "Recycle", "Cooking", "DoubleCardPack", "TimedOrder", "Streak",
        "SingleWavePack", "MatrixPack", "SpirePack", "RoyalPass", "Penguin", "SevenDay.barUnit",
        "Rebate", "Colossal", "ComboFivePack", "StackedPack", "BoardBoost", "Bingo", "TeamRank", "AdPass",
        "SeasonalPack", "EasterEggPack",
    });
    Arrange(preloaded, {
        "Player.overrides", "Services.experiments", "Board.orders", "Player.energy", "Cards",
    });
    Arrange(installOrigin, {
        "Ads", "Puzzle",
    });
    Arrange(mapPreparation, {
        "Ads", "Player.resourceBar", "Player.pendingRewards", "TaskPass", "Board.storage",
        "Achievements", "Services.signIn", "WeeklyPass", "Ads.purchaseValues",
        "Player.versionNews", "Board.waitingProps", "Screens.atlases",
        "DressUp", "Puzzle", "BoardPass", "Services.scheduleRepairs", "Cake", "Cards",
        "BubbleSale", "Mail",
    });
    Arrange(scheduleRepair, {
        "Race", "Park", "PackChallenge", "CatRescue", "MergeMasters", "EndlessTreasureType2",
        "EndlessTreasure", "RockParty", "Jungle", "Crayon", "Wheel", "Jigsaw", "SevenDay",
    });
    Arrange(mapStart, {
        "Screens.music", "Ads", "Guide.weakHints", "Services.reports", "Mail", "Wish",
        "Board.remoteValues", "Services.experiments", "Ads.state", "Guide",
    });
    Arrange(tick, {
        "Race", "Fever", "Park", "Streak", "Penguin", "Guide",
    });
    Arrange(newDay, {
        "Player", "Board.bubblesBought", "Ads", "SmallBoard", "Mail", "EnergyChallenge", "Cards",
        "WeeklyPass", "GateBoard", "AirDrop", "TimedOrder", "Cooking", "DoubleCardPack",
        "SevenDay", "Services.activityLevel", "Board.frozenProps", "BoardBoost",
        "MatrixPack", "SpirePack",
    });
    Arrange(saveLoaded, {
        "Board.orders", "Player.energy", "Services.language", "Player", "Board",
        "Cards", "EnergyChallenge", "GateBoard", "PackChallenge",
        "Player.pendingItems", "PiggyBank", "Player.rewards", "SevenDay",
        "SmallBoard", "TaskPass", "Mail", "Guide",
    });
    Arrange(login, {
        "Fever", "Player.returning", "ReturningGift",
    });
    Arrange(energySpent, {
        "PiggyBank", "BlackFridayPack", "Fever", "Services.activityLevel",
    });
    Arrange(levelShown, {
        "Achievements", "Services.activityLevel", "SevenDay", "Cards",
    });
    Arrange(boardEnergy, {
        "SmallBoard", "GateBoard",
    });
    Arrange(mainBoardSteps, {
        "Race", "MergeMasters",
    });
    Arrange(claimStarted, {
        "TimedOrder", "StackedPack",
    });
    Arrange(orderFinished, {
        "Achievements", "Services.activityLevel",
    });
    Arrange(wavePaid, {
        "Fever", "SingleWavePack", "StageCompetition", "Petal",
    });

    // Items have one row each, in any order, but the one-plus-two packs take every key that is left.
    std::stable_partition(credits.begin(), credits.end(),
                          [](const CreditEffect& row) { return row.name != "OnePlusTwoPack"; });
}
// clang-format on
