// The popups that begin and end a pass, and the day's quests. The map's queue step travels from each
// to the next; every way through the ending closes the pass.
#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Value.h"
#include "ui/popups/Popup.h"

class DelayButton;
class ItemRow;
class SceneObject;
class Text;

// User data: true when the pass begins.
class TaskPassOpenEndMenuV2 : public Popup {
public:
    Ref<DelayButton> confirmButton;
    Ref<SceneObject> seasonOpenImage, seasonCloseImage;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;

private:
    bool isOpenVersionCache = false;
};

class TaskPassFinishTaskMenuV2 : public Popup {
public:
    Ref<DelayButton> confirmButton;
    Ref<SceneObject> cards;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
};

// What the ended pass still holds. User data true: the premium rewards, for a last chance to take
// the pass; false: what was reached and not claimed.
class TaskPassRewardMenuV2 : public Popup {
public:
    Ref<DelayButton> confirmButton, buyButton;
    Ref<Text> priceText;
    Ref<SceneObject> infoForRemindPurchase, infoForClaimRestReward;
    Ref<ItemRow> items;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;

private:
    void ClaimRest();
    void Buy();

    bool isRemindPurchaseBPVersion = false;
};

// Asks whether the premium rewards shall really be left behind.
class TaskPassConfirmMenuV2 : public Popup {
public:
    Ref<DelayButton> giveUpButton, confirmButton;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
};

// A long list of rewards that are credited already; they are its user data.
class TaskPassRewardPanel : public Popup {
public:
    Ref<ItemRow> items;
    Ref<DelayButton> confirmButton;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
};
