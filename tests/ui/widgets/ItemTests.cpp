#include "engine/draw/Image.h"
#include "tests/ui/widgets/WidgetsTest.h"
#include "ui/widgets/items/UISingleItem.h"

namespace {
using ItemTest = WidgetsTest;

TEST_F(ItemTest, AnIconWritesTheCountAsItsPlaceAsksFor) {
    auto& icon = Make<UISingleItem>();
    const auto shown = [&] { return icon.itemNumText->GetText(); };
    const MergeItemData coins = MergeItemData::CointItemData(50);
    icon.Init(coins);
    EXPECT_EQ(shown(), "+50");
    icon.InitWithxNum(coins);
    EXPECT_EQ(shown(), "x50");
    icon.InitWithNoPlusNorx(coins);
    EXPECT_EQ(shown(), "50");
    icon.Init({MergeItemDataType::MergeProp, 101551, 3});
    EXPECT_EQ(shown(), "3");
}

TEST_F(ItemTest, OnlyTheLastPictureArrives) {
    auto& icon = Make<UISingleItem>();
    icon.Init(MergeItemData::CointItemData(1));
    icon.Init(MergeItemData::DiamondItemData(1));
    EXPECT_FALSE(icon.itemImage->IsEnabled());
    EXPECT_FALSE(icon.IsReady());
    Pass(0.1);
    EXPECT_TRUE(icon.itemImage->IsEnabled());
    EXPECT_EQ(icon.itemImage->GetPicture()->address, "ItemAtlas[1003]");

    icon.Init(MergeItemData::CointItemData(1));
    icon.OnRelease();
    Pass(0.1);
    EXPECT_FALSE(icon.itemImage->IsEnabled());
}
}  // namespace
