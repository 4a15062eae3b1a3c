// One line for each feature: FEATURE(Jungle) calls AddJungle in JungleFeature.cpp.
#include "game/FeatureList.h"

std::vector<FeatureLine> FeatureLines() {
    std::vector<FeatureLine> lines;

    // The ground, which no test can switch off.
    GROUND(Screens);
    GROUND(Services);
    GROUND(Ads);
    GROUND(Player);
    GROUND(Board);
    GROUND(Map);
    GROUND(Offers);
    GROUND(RoyalPass);

    // Shop and story
    FEATURE(Shop);
    FEATURE(Story);
    FEATURE(StoryCoins);
    FEATURE(DressUp);

    // Tutorial and cards
    FEATURE(Guide);
    FEATURE(Cards);
    FEATURE(GuaranteedCards);
    FEATURE(DoubleCardPack);
    FEATURE(ExtraCardShop);

    // Passes and packs
    FEATURE(TaskPass);
    FEATURE(WeeklyPass);
    FEATURE(EndlessEnergy);
    FEATURE(PiggyBank);
    FEATURE(AdPass);
    FEATURE(ChoiceGifts);
    FEATURE(WelcomePack);
    FEATURE(EnergyEmptyPack);
    FEATURE(MoreEnergyPack);
    FEATURE(TurboPack);
    FEATURE(StoragePack);
    FEATURE(SingleWavePack);
    FEATURE(MatrixPack);
    FEATURE(SeasonalPack);
    FEATURE(ChainPack);
    FEATURE(EasterEggPack);
    FEATURE(EndlessTreasure);
    FEATURE(EndlessTreasureType2);
    FEATURE(ClimbingPack);
    FEATURE(ComboFivePack);
    FEATURE(OnePlusTwoPack);
    FEATURE(SpirePack);
    FEATURE(BlackFridayPack);
    FEATURE(StackedPack);

    // Events with a board that clouds cover
    FEATURE(Farm);
    FEATURE(Cake);
    FEATURE(Wish);
    FEATURE(Colossal);
    FEATURE(Rebate);
    FEATURE(EventKit);

    // Other events with a board
    FEATURE(Excavation);
    FEATURE(SmallBoard);
    FEATURE(GateBoard);
    FEATURE(BattleBoard);
    FEATURE(BoardBoost);
    FEATURE(BoardPass);

    // Contests
    FEATURE(ContestKit);
    FEATURE(Penguin);
    FEATURE(Streak);
    FEATURE(Race);
    FEATURE(Park);
    FEATURE(Bingo);
    FEATURE(StageCompetition);
    FEATURE(TeamRank);

    // Draws and tasks
    FEATURE(DrawKit);
    FEATURE(Wheel);
    FEATURE(WheelV2);
    FEATURE(RockParty);
    FEATURE(AirDrop);
    FEATURE(SevenDay);
    FEATURE(TimedOrder);
    FEATURE(RecycleV2);
    FEATURE(Recycle);

    // Boosts
    FEATURE(MultiEnergy);
    FEATURE(Fever);
    FEATURE(FrozenProps);
    FEATURE(MergeMasters);
    FEATURE(EnergyChallenge);
    FEATURE(PackChallenge);

    // Map events
    FEATURE(Jungle);
    FEATURE(CatRescue);
    FEATURE(Crayon);
    FEATURE(Petal);
    FEATURE(Cooking);
    FEATURE(Jigsaw);
    FEATURE(Parrot);

    // Mail and gifts
    FEATURE(Mail);
    FEATURE(SignIn);
    FEATURE(Achievements);
    FEATURE(ReturningGift);
    FEATURE(StageReward);
    FEATURE(BubbleSale);
    FEATURE(DatedGifts);
    FEATURE(TwoVersusTwo);

    // Puzzle and console
    FEATURE(Puzzle);
    FEATURE(Console);

    return lines;
}
