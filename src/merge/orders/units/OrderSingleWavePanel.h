// The plainer form of OrderSingleWaveV2Panel: it lists the wave's rewards instead of showing them in
// a bubble. Nothing opens it today.
#pragma once

#include <vector>

#include "ui/popups/Popup.h"

class GoldDishSlider;
class ItemPromptBox;
class RectMaskSlider;
class ScrollView;
class Text;
class UISingleItem;

class OrderSingleWavePanel : public Popup {
public:
    Ref<RectMaskSlider> progressSlider;
    Ref<Text> progressText, goldDishProgressText;
    Ref<ScrollView> scrollRect;
    std::vector<Ref<UISingleItem>> singleItemsList;
    Ref<DelayButton> goldDishPrompBoxButton;
    Ref<GoldDishSlider> goldDishSlider;
    Ref<ItemPromptBox> itemPromptBox;
    HAS_FIELDS

    void OnRelease() override;

private:
    void OnOpen(const Value& userData) override;
    void OnGoldDishClicked();
};
