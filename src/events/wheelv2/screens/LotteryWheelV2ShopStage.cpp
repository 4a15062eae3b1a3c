/*
 * Builds one shelf of goods and keeps their look in step with the model. The shelf turns two id
 * lists into goods during OnInit, and its Refresh works out whether the shelf is open and hands
 * that answer down, so a good never asks for the stage itself. Each good then reads tickets and
 * past exchanges from the model. OnInit has to come before Refresh, because it creates the goods
 * that Refresh walks through. A tap exchanges nothing here; it ends in a hint or in the confirm
 * panel.
 */
#include "events/wheelv2/screens/LotteryWheelV2ShopStage.h"

#include "engine/base/Lists.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "events/kit/draws/RockPartyItemSlot.h"
#include "events/wheelv2/DTLotteryWheelV2.h"
#include "events/wheelv2/LotteryWheelV2Behaviours.h"
#include "events/wheelv2/LotteryWheelV2Model.h"
#include "framework/util/Children.h"
#include "services/language/LocalizedText.h"
#include "tables/items/MergeItemData.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/loops/LoopingEffects.h"

FIELDS_OF(LotteryWheelV2ShopGood, exchangeButton, rewardItem, costText, costRoot, costBgAffordable,
          affordableHighlight, lockedMark, claimedMark, infiniteMark, uIBreatheEffect)
FIELDS_OF(LotteryWheelV2ShopStage, stageText, stageBg, lockedMark, goodsRoot)

namespace {
constexpr int GoodsInRow = 3;
constexpr float OneRowHeight = 450, TwoRowsHeight = 820;
}  // namespace

// Copies id and cost out of the row, so the row is not needed later. Locked, claimed and
// affordable marks keep their old state until the first Refresh.
void LotteryWheelV2ShopGood::OnInit(const LotteryWheelV2SingleGood& good, bool unlimited) {
    goodID = good.goodID;
    ticketCost = good.ticketCost;
    infinite = unlimited;
    const MergeItemData reward = good.Reward();
    rewardItem->OnInit(reward);
    rewardItem->itemImage->GetTransform().SetScale(reward.IsDiamond() || reward.IsEnergy() ? 1.4f
                                                                                           : 1);
    costText->SetText(std::to_string(ticketCost));
    infiniteMark->SetActive(infinite);
    exchangeButton->OnInit(On(this, &LotteryWheelV2ShopGood::OnExchangeButtonClicked));
}

// An unlimited good never counts as claimed, even if the model knows its id. With a cost of 30 on
// an open shelf, 30 tickets light the highlight, while 29 show the cost without it.
void LotteryWheelV2ShopGood::Refresh(bool isStageOpen) {
    const auto& model = LotteryWheelV2Model::Instance();
    isUnlocked = isStageOpen;
    const bool isClaimed = !infinite && model.IsExchanged(goodID);
    const bool isBuyable = isUnlocked && !isClaimed;
    const bool isAffordable = isBuyable && model.Data.ticketNum >= ticketCost;
    costRoot->SetActive(isBuyable);
    costBgAffordable->SetActive(isAffordable);
    affordableHighlight->SetActive(isAffordable);
    lockedMark->SetActive(!isUnlocked);
    claimedMark->SetActive(isClaimed);
    // A locked good stays tappable on purpose: the tap handler answers it with the locked hint.
    exchangeButton->interactable = !isClaimed;
    // The breathing starts only when it is not already running, so repeated refreshes leave a
    // running animation alone.
    if (!isAffordable)
        uIBreatheEffect->EndBreatheImmediate();
    else if (!uIBreatheEffect->AnimActive())
        uIBreatheEffect->StartBreathe();
}

void LotteryWheelV2ShopGood::OnExchangeButtonClicked() {
    const Vector2 place = exchangeButton->GetTransform().GetPosition();
    if (!isUnlocked) return UIExtension::ShowWeakHint("UI.LotteryWheelV2.Shop.Locked", place);
    // The ticket count is read again at the tap, since it may have changed after the last Refresh.
    if (LotteryWheelV2Model::Instance().Data.ticketNum < ticketCost) {
        return UIExtension::ShowWeakHintWithSpriteExtra(
            "WeakHint.Activity.TokenNotEnough_WithSprite", place,
            MergeItemData::LotteryWheelV2Ticket(1));
    }
    GameManager::UI->ShowUIFormWithGlobalMask(
        LotteryWheelV2Behaviours::AssetNameModifier("LotteryWheelV2ConfirmPanel"), {}, {}, goodID);
}

void LotteryWheelV2ShopGood::OnRelease() {
    exchangeButton->OnReset();
    uIBreatheEffect->EndBreatheImmediate();
    rewardItem->OnRelease();
}

void LotteryWheelV2ShopStage::OnInit(int index, const std::vector<int>& finiteIDs,
                                     const std::vector<int>& unlimitedIDs) {
    stageIndex = index;
    stageText->SetParameterValue("0", std::to_string(index + 1));
    stageBg->SetActive(index == 0);
    std::vector<const LotteryWheelV2SingleGood*> rows;
    for (const auto* ids : {&finiteIDs, &unlimitedIDs})
        for (int id : *ids) rows.push_back(DTLotteryWheelV2::Get().GetSingleGood(id));
    // Missing rows must go before the counting below, which decides both how many goods are
    // created and how tall the shelf is.
    std::erase(rows, nullptr);

    const auto shown =
        GameUtility::FillWithFirstChild<LotteryWheelV2ShopGood>(*goodsRoot, std::ssize(rows));
    goods.assign(shown.begin(), shown.end());
    // A good is unlimited when its id is absent from the finite list, so the finite list wins for
    // an id that stands in both.
    for (std::size_t i = 0; i < rows.size(); ++i)
        goods[i]->OnInit(*rows[i], !Contains(finiteIDs, rows[i]->goodID));
    // Three goods fit one row and give 450; a fourth gives 820.
    GetTransform().SetHeight(std::ssize(rows) > GoodsInRow ? TwoRowsHeight : OneRowHeight);
}

void LotteryWheelV2ShopStage::Refresh() {
    const bool isOpen = LotteryWheelV2Model::Instance().GetShopStage() >= stageIndex;
    lockedMark->SetActive(!isOpen);
    for (auto& good : goods) good->Refresh(isOpen);
}

void LotteryWheelV2ShopStage::OnRelease() {
    // The list is emptied before the goods are released, so a second call finds nothing to
    // release.
    for (auto& good : std::exchange(goods, {})) good->OnRelease();
}
