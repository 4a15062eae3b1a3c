#include "tests/merge/orders/OrderPlayTest.h"
#include "ui/buttons/DelayButton.h"

namespace {
using ServingBehindTheStorage = OrderPlayTest;

// The storage's page would still show the prop that the order took, and save it again.
TEST_F(ServingBehindTheStorage, AnOrderTakesNothingOnceTheStorageHasOpened) {
    constexpr int Order = 10705;
    SetLevel(2);
    ComeTo(10703);
    Provide(10703);
    Provide(10704);
    Store(Format("ID|{0}", GameManager::MergeTask->GetRow(Order)->RecipeItemDataList()[0].itemID));
    const std::string stored = Stored();
    ASSERT_TRUE(CanServe(Order));
    Card(Order).claimButton->Press();
    ASSERT_EQ(Stored(), stored) << "the bar scrolls to the card first";
    Form().storageButton->Press();
    Settle();
    ASSERT_TRUE(GameManager::UI->IsShown("MergeStorageMenu"));
    EXPECT_EQ(Stored(), stored);
    EXPECT_FALSE(GameManager::MergeTask->GetFinishedMergeTaskIds().contains(Order));
}
}  // namespace
