/*
 * Sells the current pack and then hands over its free part. Opening brings the model's pack period
 * up to date and fills both sides; a purchase leads through OnGranted to the lock animation, and
 * the claim button then collects the free part and closes the panel. Whether the pack is paid
 * lives in the model, so a panel reopened before the claim shows the claim button at once. A pack
 * without a free part skips the lock and closes after the purchase.
 */
#include "events/wheel/screens/LotteryWheelPackPanel.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/wheel/LotteryWheelModel.h"
#include "offers/catalogue/TakeOffer.h"
#include "player/RewardPanelType.h"
#include "player/items/GameExtension.h"
#include "rewards/RewardManager.h"
#include "tables/ProductNameType.h"
#include "tables/items/MergeItemData.h"
#include "ui/GlobalMaskReason.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/items/ItemSlot.h"

FIELDS_OF_AFTER(LotteryWheelPackPanel, Popup, bgSkeleton, lockSkeletonOnFreeRewardButton,
                itemSlotsLeft, itemSlotsRight, noFreePartMark, purchaseButton,
                claimFreeRewardButton, claimFreeRewardButton_Locked, priceText, cgLeft, cgRight)

namespace {
constexpr GlobalMaskReason Busy = GlobalMaskReason::BlackFridayAnim;

void Fill(const std::vector<Ref<SimpleItemSlot>>& slots, std::vector<MergeItemData> items) {
    // Makes the list match the slots: surplus items are dropped, and slots left over get a default
    // item, so each slot is initialised.
    items.resize(slots.size());
    for (std::size_t i = 0; i < slots.size(); ++i) slots[i]->OnInit(items[i]);
}
}  // namespace

void LotteryWheelPackPanel::OnOpen(const Value&) {
    auto& model = LotteryWheelModel::Instance();
    // A paid pack without a free part would show neither the purchase button nor a claim button,
    // so it is passed over. This and the period check can both change the level and must come
    // before the offer is read.
    if (model.Data.packPurchased && model.GetFreeReward().empty()) model.RefreshPack();
    model.CheckAndStartNewPeriod();
    const ProductNameType offer = model.GetCurrentPackage();
    // The offer is captured by value, so the button buys the kind whose price and contents are
    // shown.
    Bind(purchaseButton,
         On(this, [=, this] { TakeOffer(offer, On(Showing(), [this] { OnGranted(); })); }));
    Bind(claimFreeRewardButton, &LotteryWheelPackPanel::ClaimFreePart);
    // The locked button shares the handler, which answers with a hint as long as the pack is not
    // paid.
    Bind(claimFreeRewardButton_Locked, &LotteryWheelPackPanel::ClaimFreePart);
    GameExtension::SetPriceFromProduct(*priceText, offer);
    Fill(itemSlotsLeft, VisibleContents(offer));
    Fill(itemSlotsRight, model.GetFreeReward());
    noFreePartMark->SetActive(model.GetFreeReward().empty());
    CountDownTo(model.PackEndTime());
    ShowButtons(model.Data.packPurchased);
    lockSkeletonOnFreeRewardButton->PlayClip("idle", true);
}

void LotteryWheelPackPanel::ShowButtons(bool isPurchased) {
    const bool hasFreePart = !LotteryWheelModel::Instance().GetFreeReward().empty();
    purchaseButton->GetObject().SetActive(!isPurchased);
    Transform& button = purchaseButton->GetTransform();
    // Without a free part the purchase button stands alone, so it moves to the middle and keeps
    // its height.
    if (!hasFreePart) button.SetLocalPosition({0, button.GetLocalPosition().y});
    claimFreeRewardButton->GetObject().SetActive(isPurchased && hasFreePart);
    claimFreeRewardButton_Locked->GetObject().SetActive(!isPurchased && hasFreePart);
    lockSkeletonOnFreeRewardButton->GetObject().SetActive(!isPurchased && hasFreePart);
}

void LotteryWheelPackPanel::OnShowInit() {
    // The mask stays until the background's "show" clip is over; the two sides fade in meanwhile,
    // from 0.5 to 0.8 seconds.
    Showing().Mask(Busy);
    for (GroupAlpha* side : {cgLeft.Get(), cgRight.Get()}) {
        side->alpha = 0;
        Showing().Own(Motion::Fade(*side, 1, 0.3f).Delay(0.5f));
    }
    PlayThenLoop(*bgSkeleton, "show", "idle", On(Showing(), [this] { Showing().Unmask(Busy); }));
    Popup::OnShowInit();
}

void LotteryWheelPackPanel::OnGranted() {
    purchaseButton->GetObject().SetActive(false);
    auto& model = LotteryWheelModel::Instance();
    if (!model.Data.packPurchased) model.PackPaid();  // an offer without the pack's key
    // Read before RefreshPack, which moves on to the next level, where the answer may differ.
    const bool hasFreePart = !model.GetFreeReward().empty();
    if (!hasFreePart) model.RefreshPack();  // there is nothing left to collect
    // Paying moves the end of the pack to the end of the run, so the countdown is started afresh.
    countdownTimer->StartCountdown(model.PackEndTime());
    const Action<> unlock = On(Showing(), [this, hasFreePart] {
        if (hasFreePart) return OpenLock();
        HideThisForm();
    });
    // The next step follows the reward panel, or runs at once when the call returns false, so this
    // panel never waits for nothing.
    if (!RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::ShopRewardPanel_IAP, false,
                                                      {}, unlock))
        unlock();
}

void LotteryWheelPackPanel::OpenLock() {
    Showing().Mask(Busy);
    lockSkeletonOnFreeRewardButton->PlayClip("active").OnComplete(On(Showing(), [this] {
        // Swaps the locked button for the claim button only when the clip has ended, since the
        // lock's own object is hidden here too.
        ShowButtons(true);
        Showing().Unmask(Busy);
    }));
}

void LotteryWheelPackPanel::ClaimFreePart() {
    auto& model = LotteryWheelModel::Instance();
    if (!model.Data.packPurchased) {
        return UIExtension::ShowWeakHint("UI.Pack.BlackFridayPack.WeakHint",
                                         claimFreeRewardButton->GetTransform().GetPosition());
    }
    RewardManager& rewards = RewardManager::Instance();
    // The reward is queued before RefreshPack, which changes the level it is read from.
    // RefreshPack also clears the paid flag, so a second press gets the hint and not a second
    // reward.
    rewards.AddNeedGetReward(model.GetFreeReward(), "Lottery Wheel 1+1 Free");
    model.RefreshPack();
    rewards.ShowNeedGetRewards(RewardPanelType::ShopRewardPanel_IAP, true,
                               On(Showing(), [this] { HideThisForm(); }));
}

void LotteryWheelPackPanel::OnRelease() {
    for (auto& slot : itemSlotsLeft) slot->OnRelease();
    for (auto& slot : itemSlotsRight) slot->OnRelease();
    Popup::OnRelease();
}
