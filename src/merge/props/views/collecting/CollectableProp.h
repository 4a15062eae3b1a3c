// A prop that holds an item: coins, energy, points of an event. A tap on the selected one collects
// it. The table of collectables says what it holds.
#pragma once

#include <optional>

#include "merge/props/views/DefaultProp.h"
#include "tables/items/MergeItemData.h"

class CollectableProp : public DefaultProp {
public:
    void Initialize(PropLogic& propLogic) override;
    bool OnClick() override;
    static std::optional<MergeItemData> ItemOf(int propId);

    // Props of these series bring more when they are merged first: before one is collected too
    // early, the player is asked.
    static bool IsPreCollectSeries(int series) { return series >= 3107 && series <= 3110; }
    static bool IsPreCollectSeries(const PropLogic* prop);
    bool ShouldShowPreCollectConfirm() const;
    // The player wants it all the same.
    void ConfirmCollectFromPreCollectMenu();

private:
    bool IsTakenByConverter();
    void Collect();

    std::optional<MergeItemData> itemToCollect;
    bool skipPreCollectConfirm = false;  // for the next tap
};
