// Decides which of the small bubbles over the main board show: where a selected material could go,
// that an instrument is ready to cook, what would help an empty generator.
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "merge/board/BubbleIndicators.h"

class BubbleIndicatorBase;
class FastCookingBubbleIndicator;
class GeneratorCooldownBubbleIndicator;
class InstrumentBubbleIndicator;

class MergeMainBoardBubbleIndicatorManager : public BubbleIndicators {
public:
    // Before this wave of orders a selection shows no bubbles.
    static constexpr int FirstWave = 14;

    Ref<BubbleIndicatorBase> materialBubbleTemplate;
    Ref<InstrumentBubbleIndicator> instrumentBubble;
    Ref<FastCookingBubbleIndicator> fastCookingBubble;
    Ref<GeneratorCooldownBubbleIndicator> generatorCooldownBubble;
    HAS_FIELDS

    // With each opening and hiding of the board's screen.
    void OnInit();
    void OnRelease();

    void OnSelectPropLogic(PropLogic& prop) override;
    bool OnClickGeneratorInCooldown(PropLogic& generator) override;
    void EachFrame() override;

private:
    void OnSelectMaterialProp(PropLogic& material);
    void OnSelectAboutToCookInstrument(PropLogic& instrument);
    BubbleIndicatorBase& TakeMaterialBubble();

    void HideMaterialBubbles();
    void HideMaterialAndInstrumentBubbles();
    void HideAll();

    std::vector<Ref<BubbleIndicatorBase>> allMaterialBubblesList;
    Living opening;  // owns the subscriptions
};
