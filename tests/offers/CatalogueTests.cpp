/*
 * Checks the shop's package table, the taking of an offer and the contents of the packages. The
 * first tests build small tables by hand to see which version and row answer a request, and the
 * test of taking puts such a table in place of the game's own. The later ones read the game's own
 * content and hold it to rules on price and value, so they can fail through a change of data
 * alone.
 */
#include <gtest/gtest.h>

#include <map>
#include <string>

#include "ads/AdsModel.h"
#include "offers/catalogue/DTShopPackageData.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/OfferBasics.h"
#include "offers/packs/matrix/MatrixPackModel.h"
#include "services/experiments/ABTestModel.h"
#include "tests/harness/GiveTable.h"
#include "tests/merge/PlayTest.h"

namespace {
using enum ProductNameType;

// The product name is the name of the type, as long as a test does not change it afterwards.
ShopPackageData Package(ProductNameType type, int price, std::string rewards = "",
                        std::string id = "") {
    ShopPackageData row;
    row.Type = type;
    row.DefaultPrice = price;
    row.ProductName = EnumName(type);
    row.RewardString = std::move(rewards);
    row.ProductID = std::move(id);
    return row;
}

using Catalogue = PlayTest;

TEST_F(Catalogue, ExperimentValuesChooseTheVersionAndItsFallback) {
    // The price serves as a label: it says which version of the table a row came from.
    DTShopPackageData table;
    table.shopPackageDatas = {Package(TurboPack, 1), Package(TurboSale, 1)};
    table.shopPackageDatasV2 = {Package(TurboPack, 2), Package(EnergyPack1, 2)};
    table.shopPackageDatasV3 = {Package(TurboPack, 3), Package(EnergyPack2, 3)};
    table.shopPackageDatasV4 = {Package(TurboPack, 4)};
    const struct {
        int version, scheme;
        ProductNameType type;
        // With value 3, TurboSale falls back to the first version, but EnergyPack1, which only the
        // second has, is not found. Value -1 starts at the first version and falls back to the
        // second. Scheme 1 picks the fourth version, which does not fall back to the third for
        // EnergyPack2.
        int servedBy;  // 0: nobody
    } cases[] = {{-1, 0, TurboPack, 1},  {-1, 0, EnergyPack1, 2}, {2, 0, TurboPack, 2},
                 {2, 0, EnergyPack2, 0}, {3, 0, TurboPack, 3},    {3, 0, TurboSale, 1},
                 {3, 0, EnergyPack1, 0}, {3, 1, TurboPack, 4},    {3, 1, EnergyPack2, 0}};
    for (auto& one : cases) {
        ABTestModel::Instance().Data.remoteConfig_UseShopPackageV2_20250815 = one.version;
        ABTestModel::Instance().Data.playerIsIAPScheme = one.scheme;
        const ShopPackageData* row = table.GetShopPackageData(one.type);
        EXPECT_EQ(row ? row->DefaultPrice : 0, one.servedBy)
            << EnumName(one.type) << " " << one.version;
    }
}

TEST_F(Catalogue, ProductIdFallsBackToTheRowOfThatNameAndIsListedOnce) {
    DTShopPackageData table;
    table.shopPackageDatas = {Package(TurboPack, 1, "", "turbo"), Package(TurboSale, 1, "", "old")};
    // A skipped row is left out of the list of ids, but its name can still be looked up by its id.
    table.shopPackageDatas[1].skip = 1;
    table.shopPackageDatasV3 = {Package(EnergyPack1, 499), Package(TurboPack, 3, "", "turbo")};
    table.shopPackageDatasV3[0].ProductName = "renamed";
    // The row of type EnergyPack1 was given no id and is renamed, so the lookup must go by name
    // and end at the TurboPack row, whose id is turbo.
    table.shopPackageDatasV3[1].ProductName = "EnergyPack1";
    EXPECT_EQ(table.GetProductID(EnergyPack1), "turbo");
    EXPECT_EQ(table.GetProductID(EnergyPack3), std::nullopt);
    EXPECT_EQ(table.GetProductName("old"), "TurboSale");
    // The id stands in two versions and comes once.
    EXPECT_EQ(table.GetAllDistinctProductIDList(), std::vector<std::string>{"turbo"});
    // Prices are in cents.
    EXPECT_EQ(table.shopPackageDatasV3[0].GetDefaultPriceString(), "4.99 USD");
}

TEST_F(Catalogue, ContentHasSixDiamondPackagesInEveryVersion) {
    for (const int scheme : {0, 1})
        for (const int version : {0, 1, 2, 3}) {
            ABTestModel::Instance().Data.playerIsIAPScheme = scheme;
            ABTestModel::Instance().Data.remoteConfig_UseShopPackageV2_20250815 = version;
            EXPECT_EQ(TableOf<DTShopPackageData>()->GetAllDiamondPackageDatas().size(), 6u)
                << version;
        }
}

TEST_F(Catalogue, TakingCreditsThenRunsTheOwnActionThenRecordsThePurchase) {
    DTShopPackageData table;
    // The reward reads as type, id and count, here 7 diamonds.
    table.shopPackageDatasV3 = {Package(TurboPack, 499, "1|1003|7")};
    GiveTable(std::move(table));
    const int diamonds = Player().GetDiamondNum();
    int runs = 0;
    // Inside the action the diamonds are already there but the purchase is not yet recorded, and
    // taking the same offer again is refused while this one is under way.
    EXPECT_TRUE(TakeOffer(TurboPack, Always([&] {
                              ++runs;
                              EXPECT_EQ(Player().GetDiamondNum(), diamonds + 7);
                              EXPECT_FALSE(Player().IsRemoveAds());
                              EXPECT_FALSE(TakeOffer(TurboPack));
                          })));
    game.Frame();
    // The restart shows that the reward and the record were saved, and the count of runs that the
    // action is not repeated.
    game.KillAndRestart();
    EXPECT_EQ(runs, 1);
    EXPECT_EQ(Player().GetDiamondNum(), diamonds + 7);
    EXPECT_TRUE(Player().IsRemoveAds());
    EXPECT_FLOAT_EQ(Player().GetIapValue2(), 4.99f);
}

// What a package holds, by "type|id".
std::map<std::string, int> Contents(ProductNameType package) {
    std::map<std::string, int> counts;
    // Amounts are added up, since an item may stand in a package more than once.
    for (const MergeItemData& item : PackageContents(package))
        counts[std::to_string(item.itemType) + "|" + std::to_string(item.itemID)] += item.itemNum;
    return counts;
}

TEST_F(Catalogue, ADearerPackageOfALadderHoldsAllOfTheCheaperOneAndMore) {
    const struct {
        ProductNameType cheapest;
        int steps;
    } ladders[] = {{Small_Diamonds, 6},
                   {DiamondsPack499, 6},
                   {EnergyPack1, 3},
                   {MoreEnergyPack, 4},
                   {StoragePack_ShopV1_1, 7},
                   {StoragePack_ShopV2V3_1, 7},
                   {SinglewaveCompletedPack_199, 10},
                   {MatrixPack_99, 7},
                   {SeasonalSale_1, 3},
                   {SeasonalPack_1, 8}};
    for (const auto& [cheapest, steps] : ladders) {
        const auto packages = Offers::Ladder(cheapest, steps);
        // Starts at 1 because each package is compared with the one before it.
        for (std::size_t i = 1; i < packages.size(); ++i) {
            SCOPED_TRACE(EnumName(packages[i]));
            // Both packages must exist before their prices are read through the pointers.
            ASSERT_TRUE(FindPackage(packages[i - 1]) && FindPackage(packages[i]));
            EXPECT_GT(FindPackage(packages[i])->DefaultPrice,
                      FindPackage(packages[i - 1])->DefaultPrice);
            const auto less = Contents(packages[i - 1]);
            // Not const, because the index operator adds an absent item with the count 0, which
            // then fails the comparison.
            auto more = Contents(packages[i]);
            // Has to come before the loop, whose lookups could add zero entries and make equal
            // contents differ.
            EXPECT_NE(more, less);
            for (const auto& [item, count] : less) EXPECT_GE(more[item], count) << item;
        }
    }
}

// Nothing limits how often these are taken.
TEST_F(Catalogue, PackagesThatRenewAtOnceHoldOneDiamondOrFiveEnergyAtMost) {
    for (const auto& [cheapest, steps] :
         {std::pair(Small_Diamonds, 6), std::pair(DiamondsPack499, 6), std::pair(EnergyPack1, 3),
          std::pair(StoragePack_ShopV1_1, 7), std::pair(StoragePack_ShopV2V3_1, 7)})
        for (const ProductNameType package : Offers::Ladder(cheapest, steps)) {
            auto contents = Contents(package);
            // One diamond weighs as much as five energy, so the two share a single limit: one
            // diamond alone makes 5 and passes, one diamond and one energy make 6 and fail.
            EXPECT_LE(contents["1|1003"] * 5 + contents["1|1004"], 5) << EnumName(package);
            EXPECT_LE(contents["3|1"], 1) << EnumName(package);
        }
}

TEST_F(Catalogue, TheHampersBadgeIsTrueOfWhatTheSameCostsInTheShop) {
    // The price of the smallest diamond package is taken as the price of one diamond.
    const int diamondPrice = FindPackage(Small_Diamonds)->DefaultPrice;
    for (const MatrixPackOfferData& offer : TableOf<DTMatrixPack>()->offers) {
        auto contents = Contents(offer.productNameType);
        // Everything is converted to diamonds: 10 diamonds, 20 energy and 100 of 1|1002 make 10 +
        // 4 + 2 = 16. The divisors are floating point so that small amounts are not rounded away.
        const double diamonds =
            contents["1|1003"] + contents["1|1004"] / 5.0 + contents["1|1002"] / 50.0;
        // At 100 cents a diamond, those 16 cost 1600 in the shop, so a badge of 50 percent allows
        // a price of 800 at most.
        EXPECT_LE(FindPackage(offer.productNameType)->DefaultPrice,
                  diamonds * diamondPrice * (100 - offer.discountPercent) / 100)
            << EnumName(offer.productNameType);
    }
}
}  // namespace
