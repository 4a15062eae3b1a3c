/*
 * Fills a popup when it opens, from the player's wave index and two progress counters. The index
 * finds the wave whose rewards go into a fixed set of item slots, and the same index, grouped by
 * the size of a gold dish, later finds the dish whose content a tap shows in the prompt box. The
 * numbers are read at opening only, so a change while the popup is up does not reach it.
 */
#include "merge/orders/units/OrderSingleWavePanel.h"

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/ScrollView.h"
#include "merge/orders/OrderWaveTables.h"
#include "merge/orders/OrderWaves.h"
#include "merge/orders/units/OrderSingleWaveRewardUnit.h"
#include "player/PlayerDataComponent.h"
#include "tables/DataTableComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/UISingleItem.h"
#include "ui/widgets/prompts/ItemPromptBox.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF_AFTER(OrderSingleWavePanel, Popup, progressSlider, progressText, goldDishProgressText,
                scrollRect, singleItemsList, goldDishPrompBoxButton, goldDishSlider, itemPromptBox)

namespace {
constexpr std::size_t RewardsInARow = 4;

int Wave() {
    return GameManager::PlayerData->GetOrderSingleWaveRewardIndex();
}
}  // namespace

void OrderSingleWavePanel::OnOpen(const Value&) {
    Bind(goldDishPrompBoxButton, &OrderSingleWavePanel::OnGoldDishClicked);
    const int waves = GameManager::PlayerData->GetOrderMultiWaveRewardProgress();
    goldDishSlider->SetProgress(waves);
    goldDishProgressText->SetText(Format("{0}/{1}", waves, OrderWaves::WavesOfAGoldDish));
    ShowWaveProgress(*progressSlider, *progressText);

    // An unknown wave gives an empty list, which switches all slots off. The loop runs over the
    // slots, so rewards beyond them are not shown.
    const OrderSingleWaveReward* wave = OrderWaves::FindWave(Wave());
    const auto rewards = wave ? wave->RewardItemDataList() : std::vector<MergeItemData>();
    for (std::size_t i = 0; i < singleItemsList.size(); ++i) {
        singleItemsList[i]->GetObject().SetActive(i < rewards.size());
        if (i < rewards.size()) singleItemsList[i]->InitWithxNum(rewards[i]);
    }
    scrollRect->content->SetAnchoredPosition({});
    // Four rewards fit one row: the list is 170 high and stands still. A fifth makes it 380 high
    // and lets it scroll.
    scrollRect->vertical = rewards.size() > RewardsInARow;
    scrollRect->GetTransform().SetSize({600, scrollRect->vertical ? 380.0f : 170.0f});
}

void OrderSingleWavePanel::OnGoldDishClicked() {
    // Without the subtraction the last wave of a group would fall to the next dish. With five
    // waves to a dish, wave 5 gives 4 / 5 + 1 = 1 and wave 6 gives 5 / 5 + 1 = 2.
    const int number = (Wave() - 1) / OrderWaves::WavesOfAGoldDish + 1;
    const OrderMultiWaveReward* dish =
        TableOf<DTOrderMultiWaveReward>()->GetOrderMultiWaveReward(number);
    if (!dish) return;
    itemPromptBox->Init(dish->RewardItemDataList());
    itemPromptBox->ShowPromptBox(PromptBoxShowDirection::Down,
                                 goldDishPrompBoxButton->GetTransform().GetPosition());
}

void OrderSingleWavePanel::OnRelease() {
    itemPromptBox->HidePromptBox();
    itemPromptBox->OnRelease();
    for (auto& item : singleItemsList) item->OnRelease();
    Popup::OnRelease();
}
