// Keeps an event's unit in the order bar while the event runs, and leads its tokens there:
//
//   auto& unit = content.Add<TokenBarUnitBehaviour>(TokenBarUnitRow{
//       .assetName = "JungleActivityMergeBarUnit",
//       .statusEvent = CommonEventType::JungleActivityStatusChange,
//       .isToken = &MergeItemData::IsJungleActivityToken,
//       .filters = {IsRunning}});
#pragma once

#include <functional>
#include <string>

#include "framework/events/CommonEventType.h"
#include "plugins/orderbar/GeneralMergeBarUnitBehaviour.h"
#include "tables/items/MergeItemData.h"

struct TokenBarUnitRow {
    std::string assetName;  // its class is a ProgressBarUnit
    bool remote = true;     // it may have to be downloaded first
    // After this event the unit is brought in; with None the event's own code calls EnsureUnit.
    CommonEventType statusEvent = CommonEventType::None;
    std::function<bool(const MergeItemData&)> isToken{};  // which rewards fly to it
    Filters filters{};                                    // whether it is there
    AssetNameModifiers assetNameModifiers{};
};

class TokenBarUnitBehaviour : public GeneralMergeBarUnitBehaviour {
public:
    explicit TokenBarUnitBehaviour(const TokenBarUnitRow& row);

    // Puts the unit into the open bar if it is due and missing, or wears an old skin.
    void EnsureUnit();

    RewardRoute TryGetTopBarRewardRoute(const MergeItemData& reward) override;
    void OnGetRewardFromTopBar(const MergeItemData& reward, Transform& source) override;
    void OnGetRewardFromMainBoard(const MergeItemData& reward, Transform& source) override;

private:
    bool IsToken(const MergeItemData& reward) const { return isToken && isToken(reward); }

    const std::function<bool(const MergeItemData&)> isToken;
};
