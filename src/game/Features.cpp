// One line for each feature: FEATURE(Jungle) calls AddJungle in JungleFeature.cpp. Behind it stands
// what players call it.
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
    GROUND(RoyalPass);  // Royal Rewards

    // Shop and story
    FEATURE(Shop);  // Village Shop
    FEATURE(Story);
    FEATURE(StoryCoins);  // the coins that pay for dress-up chapters
    FEATURE(DressUp);     // Dress-up

    // Tutorial and cards
    FEATURE(Guide);            // the tutorial
    FEATURE(Cards);            // Village Album
    FEATURE(GuaranteedCards);  // Lucky Pack
    FEATURE(DoubleCardPack);   // Double Packs
    FEATURE(ExtraCardShop);    // Cards on Top

    // Passes and packs
    FEATURE(TaskPass);              // Notice Board
    FEATURE(WeeklyPass);            // The Milk Round
    FEATURE(EndlessEnergy);         // Tea Time
    FEATURE(PiggyBank);             // Piggy Bank
    FEATURE(AdPass);                // Village Cinema
    FEATURE(ChoiceGifts);           // the ad box on the board
    FEATURE(WelcomePack);           // Welcome to Murmelvale, From Next Door
    FEATURE(EnergyEmptyPack);       // Hot Cocoa
    FEATURE(MoreEnergyPack);        // Strong Coffee
    FEATURE(TurboPack);             // No Time to Lose
    FEATURE(StoragePack);           // Garden Shed
    FEATURE(SingleWavePack);        // Biscuit Tin
    FEATURE(MatrixPack);            // Hamper of the Week
    FEATURE(SeasonalPack);          // Season's Greetings
    FEATURE(ChainPack);             // Fireworks Night
    FEATURE(EasterEggPack);         // Egg Hunt
    FEATURE(EndlessTreasure);       // Picnic
    FEATURE(EndlessTreasureType2);  // Seashells
    FEATURE(ClimbingPack);          // Apple Ladder
    FEATURE(ComboFivePack);         // Five Baskets
    FEATURE(OnePlusTwoPack);        // the packs of the four feasts
    FEATURE(SpirePack);             // Busy Bee
    FEATURE(BlackFridayPack);       // Market Week
    FEATURE(StackedPack);           // Layer Cake

    // Events with a board that clouds cover
    FEATURE(Farm);      // Harvest Farm
    FEATURE(Cake);      // Cake Fair
    FEATURE(Wish);      // Wishing Fountain
    FEATURE(Colossal);  // Lantern Night
    FEATURE(Rebate);    // Flea Market
    FEATURE(EventKit);  // what these five share

    // Other events with a board
    FEATURE(Excavation);   // The Mill Cellar
    FEATURE(SmallBoard);   // Bee Meadow
    FEATURE(GateBoard);    // Sewing Rooms
    FEATURE(BattleBoard);  // The Honey Thief
    FEATURE(BoardBoost);   // Merge rush!
    FEATURE(BoardPass);    // Stamp Card

    // Contests
    FEATURE(ContestKit);        // what contests share
    FEATURE(Penguin);           // Apple Toss
    FEATURE(Streak);            // Pond Regatta
    FEATURE(Race);              // Bicycle Post
    FEATURE(Park);              // Funfair
    FEATURE(Bingo);             // Sports Day Bingo
    FEATURE(StageCompetition);  // Hill Walk
    FEATURE(TeamRank);          // Village Cup

    // Draws and tasks
    FEATURE(DrawKit);     // what draws share
    FEATURE(Wheel);       // Tombola
    FEATURE(WheelV2);     // Carousel
    FEATURE(RockParty);   // Barn Dance
    FEATURE(AirDrop);     // Parcel Flight
    FEATURE(SevenDay);    // Village Chores
    FEATURE(TimedOrder);  // the post dog's express orders
    FEATURE(RecycleV2);   // Jumble Sale
    FEATURE(Recycle);     // the rag cart

    // Boosts
    FEATURE(MultiEnergy);      // Lightning Taps
    FEATURE(Fever);            // Kitchen Fever
    FEATURE(FrozenProps);      // Frozen!
    FEATURE(MergeMasters);     // Cooks' Guild
    FEATURE(EnergyChallenge);  // Windmill Challenge
    FEATURE(PackChallenge);    // Collectors' Club

    // Map events
    FEATURE(Jungle);     // Canoe Trip
    FEATURE(CatRescue);  // Cat up a Tree
    FEATURE(Crayon);     // School Picture
    FEATURE(Petal);      // Cherry Blossom
    FEATURE(Cooking);    // Soup Kitchen
    FEATURE(Jigsaw);     // Postcard Jigsaw
    FEATURE(Parrot);     // Hungry Chicks

    // Mail and gifts
    FEATURE(Mail);
    FEATURE(SignIn);  // Good to see you!
    FEATURE(Achievements);
    FEATURE(ReturningGift);  // Welcome back!
    FEATURE(StageReward);    // The Long Hike
    FEATURE(BubbleSale);     // Washing Day
    FEATURE(DatedGifts);     // Merry Christmas!, Two years!
    FEATURE(TwoVersusTwo);   // Two against Two

    // Puzzle and console
    FEATURE(Puzzle);  // Cat Garden
    FEATURE(Console);

    return lines;
}
