// One stage of an event: its number and its rewards. Layout style: "stage-row".
#pragma once

#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "tables/items/MergeItemData.h"

class Text;
class UISingleItem;

class EXCVStyleStageRewardRow : public Component {
public:
    Ref<Text> stageText;
    std::vector<Ref<UISingleItem>> rewards;  // rewards beyond these slots are not shown
    HAS_FIELDS

    // A long row draws its rewards smaller, unless it is the grand prize.
    virtual void OnInit(int stage, const std::vector<MergeItemData>& items, bool grandPrize);
    void OnInit(int stage, std::string_view rewardText, bool grandPrize);
    void OnRelease();

protected:
    // Energy and diamonds stand out by `scale`; for other rewards it is 1.
    virtual void Emphasise(UISingleItem& slot, float scale);
};
