#include <gtest/gtest.h>

#include "ads/AdsModel.h"
#include "offers/catalogue/DTShopPackageData.h"
#include "offers/catalogue/TakeOffer.h"
#include "services/experiments/ABTestModel.h"
#include "tests/harness/GiveTable.h"
#include "tests/merge/PlayTest.h"

namespace {
using enum ProductNameType;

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
    DTShopPackageData table;
    table.shopPackageDatas = {Package(TurboPack, 1), Package(TurboSale, 1)};
    table.shopPackageDatasV2 = {Package(TurboPack, 2), Package(EnergyPack1, 2)};
    table.shopPackageDatasV3 = {Package(TurboPack, 3), Package(EnergyPack2, 3)};
    table.shopPackageDatasV4 = {Package(TurboPack, 4)};
    const struct {
        int version, scheme;
        ProductNameType type;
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
    table.shopPackageDatas[1].skip = 1;
    table.shopPackageDatasV3 = {Package(EnergyPack1, 499), Package(TurboPack, 3, "", "turbo")};
    table.shopPackageDatasV3[0].ProductName = "renamed";
    table.shopPackageDatasV3[1].ProductName = "EnergyPack1";
    EXPECT_EQ(table.GetProductID(EnergyPack1), "turbo");
    EXPECT_EQ(table.GetProductID(EnergyPack3), std::nullopt);
    EXPECT_EQ(table.GetProductName("old"), "TurboSale");
    EXPECT_EQ(table.GetAllDistinctProductIDList(), std::vector<std::string>{"turbo"});
    EXPECT_EQ(table.shopPackageDatasV3[0].GetDefaultPriceString(), "4.99 USD");
}

TEST_F(Catalogue, ContentHasSixDiamondPackagesInTheVersionThatPlayersGet) {
    EXPECT_EQ(TableOf<DTShopPackageData>()->GetAllDiamondPackageDatas().size(), 6u);
}

TEST_F(Catalogue, TakingCreditsThenRunsTheOwnActionThenRecordsThePurchase) {
    DTShopPackageData table;
    table.shopPackageDatasV3 = {Package(TurboPack, 499, "1|1003|7")};
    GiveTable(std::move(table));
    const int diamonds = Player().GetDiamondNum();
    int runs = 0;
    EXPECT_TRUE(TakeOffer(TurboPack, Always([&] {
                              ++runs;
                              EXPECT_EQ(Player().GetDiamondNum(), diamonds + 7);
                              EXPECT_FALSE(Player().IsRemoveAds());
                              EXPECT_FALSE(TakeOffer(TurboPack));
                          })));
    game.Frame();
    game.KillAndRestart();
    EXPECT_EQ(runs, 1);
    EXPECT_EQ(Player().GetDiamondNum(), diamonds + 7);
    EXPECT_TRUE(Player().IsRemoveAds());
    EXPECT_FLOAT_EQ(Player().GetIapValue2(), 4.99f);
}
}  // namespace
