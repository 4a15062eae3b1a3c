/*
 * Fills item icons, shop slots and a reward preview and reads back their labels, pictures and
 * visibility. Texts are there as soon as the item is set, whereas pictures arrive a little later,
 * so tests that look at a picture let 0.1 s pass first. Several checks are made on purpose before
 * that, to see what the player would see in between.
 */
#include "engine/draw/Image.h"
#include "player/items/ItemIcons.h"
#include "tests/ui/widgets/WidgetsTest.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/ItemSlot.h"
#include "ui/widgets/items/RewardPreviewer.h"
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
    // For coins the same Init wrote a plus sign; a prop gets the bare number.
    icon.Init({MergeItemDataType::MergeProp, 101551, 3});
    EXPECT_EQ(shown(), "3");
}

TEST_F(ItemTest, OnlyTheLastPictureArrives) {
    auto& icon = Make<UISingleItem>();
    icon.Init(MergeItemData::CointItemData(1));
    // The second item is set while the first picture is still on its way. Only the diamond's may
    // appear, in whatever order the two are loaded.
    icon.Init(MergeItemData::DiamondItemData(1));
    EXPECT_TRUE(icon.itemImage->IsEnabled());
    EXPECT_FALSE(icon.IsReady());
    Pass(0.1);
    EXPECT_TRUE(icon.itemImage->IsEnabled());
    EXPECT_EQ(icon.itemImage->GetPicture()->address, "ItemAtlas[1003]");

    icon.Init(MergeItemData::CointItemData(1));
    // Released in the middle of loading, so the picture must not switch the image on again when
    // its time comes.
    icon.OnRelease();
    Pass(0.1);
    EXPECT_FALSE(icon.itemImage->IsEnabled());
}

TEST_F(ItemTest, AShopGroupsCoinsByThousands) {
    auto& slot = Make<ShopItemSlot>();
    // Grouping begins at 1000, and 999 stays as it is. The first pair spells out its type, which
    // the bare braces after it take over.
    for (auto [count, text] : {std::pair{999, "999"}, {1000, "1 000"}, {1234567, "1 234 567"}}) {
        slot.OnInit(MergeItemData::CointItemData(count));
        EXPECT_EQ(slot.itemNumText->GetText(), text);
    }
    // Only coins are grouped; 5000 diamonds keep their digits together and get an x.
    slot.OnInit(MergeItemData::DiamondItemData(5000));
    EXPECT_EQ(slot.itemNumText->GetText(), "x5000");
}

TEST_F(ItemTest, AShopTakesThePictureOfAPropFromThePropsAtlas) {
    const MergeItemData prop = MergeItemData::FromSinglePropID(101551);
    auto& slot = Make<ShopItemSlot>();
    slot.OnInit(prop);
    Pass(0.1);
    // The expected address comes from the function that names reward icons, so the test does not
    // depend on the name of an atlas.
    EXPECT_EQ(slot.itemImage->GetPicture()->address, GameUtility::GetRewardIcon(prop));
}

TEST_F(ItemTest, TheSamePictureIsLoadedOnce) {
    auto& slot = Make<SimpleItemSlot>();
    slot.OnInit(MergeItemData::CointItemData(1));
    Pass(0.1);
    slot.OnInit(MergeItemData::CointItemData(2));
    // Asked before another frame has passed: the count has changed but the image was never
    // switched off, because a coin's picture was already in place.
    EXPECT_TRUE(slot.itemImage->IsEnabled()) << "a new picture would hide it for a moment";
    EXPECT_EQ(slot.itemNumText->GetText(), "x2");
    // An item without content switches off the whole slot, not just its picture.
    slot.OnInit({});
    EXPECT_FALSE(slot.GetObject().IsActive());
}

TEST_F(ItemTest, OnlyWhatNeedsExplainingHasAnInfoButton) {
    auto& slot = Make<ClickableItemSlot>();
    auto& button = SceneObject::Create("info", &slot.GetObject());
    slot.infoButton = &button.Add<DelayButton>();
    slot.OnInit(MergeItemData::DiamondItemData(1));
    EXPECT_FALSE(button.IsActive());
    const std::pair<MergeItemData, const char*> pages[] = {
        {MergeItemData::FromSinglePropID(101551), "MergeRouteMenu"},
        {MergeItemData::AccelerateItemData(1), "MergeItemInfoMenu"}};
    for (const auto& [item, page] : pages) {
        slot.OnInit(item);
        // The button is expected only if the page it opens is known to the scene, so the test
        // follows whatever pages are registered.
        EXPECT_EQ(button.IsActive(), Scene::FindKind(page) != nullptr) << "it leads to " << page;
    }
}

TEST_F(ItemTest, APreviewShowsAsManyItemsAsItHasPlacesFor) {
    auto& preview = Make<RewardPreviewer>();
    for (int i = 0; i < 3; ++i) preview.items.push_back(&Make<UISingleItem>());
    preview.OnInit();
    // Two rewards for three places, so the third place must be switched off.
    preview.SetRewards({MergeItemData::CointItemData(1), MergeItemData::DiamondItemData(1)});
    EXPECT_TRUE(preview.items[1]->GetObject().IsActive());
    EXPECT_FALSE(preview.items[2]->GetObject().IsActive());
    // Nine rewards for three places: the surplus has to be left out without reaching past the end
    // of the list.
    preview.SetRewards(std::vector<MergeItemData>(9, MergeItemData::CointItemData(1)));
    preview.Show();
    Pass(0.4);
    EXPECT_EQ(preview.scaleRoot->GetScale().x, 1);
    preview.Hide();
    Pass(0.4);
    EXPECT_FALSE(preview.scaleRoot->GetObject().IsActive());
    preview.Show();
    // No frame passes after Show, so the release meets the opening half-way. The preview and its
    // full-screen clicker must be gone at once, or the clicker would go on catching clicks.
    preview.OnRelease();
    EXPECT_FALSE(preview.scaleRoot->GetObject().IsActive()) << "its screen closed meanwhile";
    EXPECT_FALSE(preview.fullBoardClicker->GetObject().IsActive());
}
}  // namespace
