// The offer and its two bundles, of the feast that runs now. Each feast has a layout of its own.
#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "player/RewardPanelType.h"
#include "tables/ProductNameType.h"
#include "ui/popups/Popup.h"

class DelayButton;
class ItemRow;
class OnePlusTwoPackModel;
class SceneObject;
class Skeleton;
class Text;
class Transform;

class OnePlusTwoBundle : public Component {
public:
    Ref<ItemRow> items;
    Ref<DelayButton> claimFreeRewardButton;
    Ref<Skeleton> lock;
    Ref<SceneObject> takenMark;
    HAS_FIELDS

    void ShowTaken(bool isTaken, bool skipAnim);
};

class OnePlusTwoPackMainPanel : public Popup {
public:
    Ref<Skeleton> bgSpine;
    Ref<Transform> offerRoot;
    Ref<ItemRow> offerItems;
    Ref<DelayButton> purchaseButton;
    Ref<Text> priceText;
    Ref<SceneObject> offerTakenMark;
    std::vector<Ref<OnePlusTwoBundle>> bundles;
    HAS_FIELDS

protected:
    // Without one the panel does not open.
    virtual OnePlusTwoPackModel* Model() const;

    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void OnTimeOver() override {}

private:
    int StepsDone() const;  // 1 with the offer, then one more for each bundle
    void Refresh(bool skipAnim);
    void Take();
    void ClaimFreeReward(int index);
    void Present(RewardPanelType panel, bool automatic);

    OnePlusTwoPackModel* model = nullptr;
    ProductNameType productTypeCache = ProductNameType::None;
};

// Shows the general pack while no feast runs.
class OnePlusTwoPackMainPanel_AutoModel : public OnePlusTwoPackMainPanel {
protected:
    OnePlusTwoPackModel* Model() const override;
};
