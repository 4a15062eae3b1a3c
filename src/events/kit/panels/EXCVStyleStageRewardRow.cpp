/*
 * Fills a row's fixed set of reward slots from a list and switches off those left over. The text
 * overload parses its rewards and goes through the list overload, so both get the same scaling and
 * a derived row's override applies to both.
 */
#include "events/kit/panels/EXCVStyleStageRewardRow.h"

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/LayoutGroups.h"
#include "tables/items/LazyItems.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF(EXCVStyleStageRewardRow, stageText, rewards)

namespace {
constexpr std::size_t RewardsAtFullSize = 4;
constexpr float CrowdedScale = 0.75f;
constexpr float CrowdedSpacing = 15;
constexpr float CurrencyScale = 1.4f;
}  // namespace

void EXCVStyleStageRewardRow::OnInit(int stage, const std::vector<MergeItemData>& items,
                                     bool grandPrize) {
    stageText->SetText(std::to_string(stage));
    // The whole list counts, also the part beyond the slots: 4 rewards keep full scale, 5 shrink
    // to 0.75 with a spacing of 15.
    const bool isCrowded = items.size() > RewardsAtFullSize && !grandPrize;
    for (std::size_t i = 0; i < rewards.size(); ++i) {
        UISingleItem& slot = *rewards[i];
        slot.GetObject().SetActive(i < items.size());
        if (i >= items.size()) continue;
        slot.InitWithxNum(items[i]);
        // Written in both cases, so a slot that was shrunk for an earlier list returns to 1.
        slot.GetTransform().SetScale(isCrowded ? CrowdedScale : 1);
        Emphasise(slot, items[i].IsEnergy() || items[i].IsDiamond() ? CurrencyScale : 1);
    }
    if (!isCrowded || rewards.empty()) return;
    if (auto* line = rewards.front()->GetObject().GetParent()->Find<RowGroup>())
        line->spacing = CrowdedSpacing;
}

void EXCVStyleStageRewardRow::OnInit(int stage, std::string_view rewardText, bool grandPrize) {
    OnInit(stage, ItemsOf(rewardText), grandPrize);
}

void EXCVStyleStageRewardRow::Emphasise(UISingleItem& slot, float scale) {
    slot.itemNumText->GetTransform().SetScale(scale);
}

void EXCVStyleStageRewardRow::OnRelease() {
    for (auto& slot : rewards) slot->OnRelease();
}
