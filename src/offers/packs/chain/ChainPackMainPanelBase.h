// Three packages side by side that are taken one after another; after the third the chain begins again.
// A theme derives from it and has a layout of its own.
#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "tables/ProductNameType.h"
#include "ui/popups/Popup.h"

class DelayButton;
class ItemRow;
class SceneObject;
class Skeleton;
class Text;

class ChainPackStage : public Component {
public:
    Ref<ItemRow> items;
    Ref<DelayButton> purchaseButton;
    Ref<Text> priceText;
    Ref<Text> discountText;  // optional
    Ref<Skeleton> lock;
    Ref<SceneObject> over;
    Ref<SceneObject> green;  // optional: the link from the stage before, lit when this one is open
    HAS_FIELDS
};

class ChainPackMainPanelBase : public Popup {
public:
    Ref<Skeleton> background;
    std::vector<Ref<ChainPackStage>> stages;
    HAS_FIELDS

protected:
    virtual std::vector<ProductNameType> Products() const;
    virtual std::string DiscountValueStringLv2() const { return "50%"; }
    virtual std::string DiscountValueStringLv3() const { return "50%"; }
    virtual std::int64_t PackEndTime() const;
    // For a theme that comes in periods, each of which may end before the pack.
    virtual std::int64_t CurrentPeriodEndTime() const {
        return std::numeric_limits<std::int64_t>::max();
    }
    virtual int GetChainPackStatus() const;  // how many stages were taken
    virtual void AdvanceChainPackStatus();
    virtual void ResetChainPackStatus();

    void OnOpen(const Value& userData) override;
    void OnTimeOver() override;

private:
    void InitStatus(bool skipAnim);
    void Take(int stage);
};
