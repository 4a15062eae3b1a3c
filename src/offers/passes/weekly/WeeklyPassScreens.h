// The weekly passes as the player sees them: a block for each, in a menu and in the board's shop.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "ui/popups/Popup.h"

class DelayButton;
class GroupAlpha;
class ItemRow;
class LocalizedText;
class SceneObject;
class Text;
class Transform;

class WeeklyPassBlock : public Component {
public:
    int identifier = 0;
    Ref<DelayButton> purchaseButton;
    Ref<DelayButton> infoButton;  // optional
    Ref<Text> priceText, discountString;
    Ref<SceneObject> renewRoot;  // in place of the price while the pass runs
    Ref<Text> renewPriceText;
    Ref<SceneObject> activatedRootObj;
    Ref<LocalizedText> restDaysLocalize;
    std::vector<Ref<LocalizedText>> perks;
    HAS_FIELDS

    // Follows the model for as long as `owner` lives.
    void OnInit(const Living& owner);

private:
    void RefreshPassStatus();
    void OnPurchase();
};

class WeeklyPassDetailMenu : public Popup {
public:
    Ref<Transform> transformTitle;
    std::vector<Ref<WeeklyPassBlock>> blocks;
    HAS_FIELDS

    void TryHideThisForm();  // unless a pass runs

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;

private:
    // To where its parent stands.
    Tween SlideIn(const Component& part, Vector2 from, float delay, float seconds);
};

class WeeklyPassShopMenuUnit : public Component {
public:
    std::vector<Ref<WeeklyPassBlock>> blocks;
    HAS_FIELDS

    void OnInit();
    void OnRelease() { shown.Retire(); }

private:
    Living shown;
};

// Presents a pass that was just taken, perk by perk. Its user data is the identifier.
class WeeklyPassRewardPanel : public Popup {
public:
    std::vector<Ref<SceneObject>> passImages;  // by identifier
    Ref<Transform> part1Pass, part2EnergyStorageLimit, part3EnergyRestoreSpeed;
    Ref<LocalizedText> validityTimeLocalize, energyStorageLimitBoostLocalize,
        energyRestoreSpeedLocalize;
    Ref<Text> energyStorageLimitText, energyRestoreSpeedText;
    Ref<DelayButton> nextButton, backgroundButton;  // both go on
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;  // today's rewards take its place, if there are any

private:
    void ShowNextReward();
    void ShowPart(int part, float maskSeconds);
    void CreateTextAnimTween(Text& label, std::string (*write)(int), int from, int to);

    int identifier = 0;
    int currPart = 1;
};

// Pays the day's rewards, one pass at a time.
class WeeklyPassDailyRewardPanel : public Popup {
public:
    std::vector<Ref<SceneObject>> passTitleBgs, passImages;  // by identifier
    Ref<ItemRow> items;
    Ref<LocalizedText> restDaysLocalize;
    Ref<DelayButton> claimButton, backgroundButton;  // both claim
    HAS_FIELDS

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;  // claims

private:
    void ShowNextReward();
    GroupAlpha& Panel();
};
