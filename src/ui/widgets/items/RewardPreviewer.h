// A bubble with the rewards of a chest or step, opened by a tap on it and closed by the next touch.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "tables/items/MergeItemData.h"

class DelayButton;
class UISingleItem;

class RewardPreviewer : public Component {
public:
    Ref<DelayButton> trigger;
    Ref<DelayButton> fullBoardClicker;
    Ref<Transform> scaleRoot;  // the bubble
    std::vector<Ref<UISingleItem>> items;
    HAS_FIELDS

    void OnInit();
    // Items beyond the places of the bubble are not shown.
    void SetRewards(const std::vector<MergeItemData>& rewards);
    void Show();
    // Comes by itself and leaves all touches alone. It stays once the player asks for it.
    void ShowFor(float seconds);
    void Hide();
    void OnRelease();

    void EachFrame() override;

private:
    void Grow();
};
