// One shelf of the ticket shop, and the goods on it.
#pragma once

#include <vector>

#include "engine/scene/Component.h"

class DelayButton;
class LocalizedText;
class RockPartyItemSlot;
class SceneObject;
class Text;
class UIBreatheEffect;
struct LotteryWheelV2SingleGood;

class LotteryWheelV2ShopGood : public Component {
public:
    Ref<DelayButton> exchangeButton;
    Ref<RockPartyItemSlot> rewardItem;
    Ref<Text> costText;
    Ref<SceneObject> costRoot, costBgAffordable, affordableHighlight;
    Ref<SceneObject> lockedMark, claimedMark, infiniteMark;
    Ref<UIBreatheEffect> uIBreatheEffect;
    HAS_FIELDS

    void OnInit(const LotteryWheelV2SingleGood& good, bool unlimited);
    void Refresh(bool isStageOpen);
    void OnRelease();

private:
    void OnExchangeButtonClicked();

    int goodID = 0, ticketCost = 0;
    bool infinite = false, isUnlocked = false;
};

class LotteryWheelV2ShopStage : public Component {
public:
    Ref<LocalizedText> stageText;
    Ref<SceneObject> stageBg;  // of the first shelf
    Ref<SceneObject> lockedMark;
    Ref<SceneObject> goodsRoot;  // its first child is the template
    HAS_FIELDS

    // Ids without a row are left out.
    void OnInit(int index, const std::vector<int>& finiteIDs, const std::vector<int>& unlimitedIDs);
    void Refresh();
    void OnRelease();

private:
    int stageIndex = 0;
    std::vector<Ref<LotteryWheelV2ShopGood>> goods;
};
