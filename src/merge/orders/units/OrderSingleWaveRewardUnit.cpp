/*
 * Draws the wave progress in one unit of the order bar and keeps it current through events.
 * OnSpawn wires the button, subscribes within the spawned scope and refreshes once; a matching
 * event then refreshes again and may ask the bar for a new layout. GoldDishSlider and
 * ShowWaveProgress also serve the panels of the waves, so unit and panels draw their progress by
 * the same rules.
 */
#include "merge/orders/units/OrderSingleWaveRewardUnit.h"

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "merge/fronts/MergeMastersFront.h"
#include "merge/fronts/StageCompetition.h"
#include "merge/orders/OrderWaveTables.h"
#include "merge/orders/OrderWaves.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF(GoldDishSlider, fillImage)
FIELDS_OF_AFTER(OrderSingleWaveRewardUnit, MergeBarUnit, button, progressSlider, progressText,
                goldDishSlider, normalObj, comingSoonObj, silverDishTrans, goldDishTrans,
                stageCompFlagSpine)

namespace {
// A round that exists but should end no longer counts as played, so the unit goes back to its
// normal look before the round is gone.
bool AreMergeMastersPlaying() {
    return MergeMastersFront::Get().MergeMastersRound() &&
           !MergeMastersFront::Get().MergeMastersRoundShouldEnd();
}
}  // namespace

void GoldDishSlider::SetProgress(int waves) {
    constexpr float Fills[] = {0, 0.216f, 0.406f, 0.589f, 0.786f, 1};
    // The steps are uneven: three waves fill 0.589, not 0.6. The test keeps the index within the
    // table.
    if (waves >= 0 && waves < std::ssize(Fills)) fillImage->SetFill(Fills[waves]);
}

bool ShowWaveProgress(RectMaskSlider& slider, Text& text) {
    const PlayerDataComponent& player = *GameManager::PlayerData;
    const auto* wave = OrderWaves::FindWave(player.GetOrderSingleWaveRewardIndex());
    // Asking for at least one order also keeps the division below from a zero. On false, slider
    // and text keep their old content, so a caller that can come here should hide them.
    if (!wave || wave->orderNum < 1) return false;
    const int served = player.GetOrderSingleWaveRewardProgress();
    // Only the bar is capped: 9 served of 7 fill it to 1, while the text reads 9/7.
    slider.SetValue(
        std::min(1.0f, static_cast<float>(served) / static_cast<float>(wave->orderNum)));
    text.SetText(Format("{0}/{1}", served, wave->orderNum));
    return true;
}

void OrderSingleWaveRewardUnit::OnSpawn(const Value&) {
    button->OnInit(On(this, &OrderSingleWaveRewardUnit::OnButtonClick));
    GameManager::Event->Subscribe<CommonEventArgs>(
        On(Spawned(), [this](const CommonEventArgs& event) {
            if (event.Type != CommonEventType::OrderSingleWaveRewardProgressChanged &&
                event.Type != CommonEventType::MergeMastersStatusChange)
                return;
            OnRefresh();
            // OnRefresh may just have switched the object on or off. The row is laid out again
            // only if that differs from what the unit's record counts as shown, so a mere change
            // of numbers does not move the neighbours.
            if (GetObject().IsActiveSelf() != GetLogic()->IsShown())
                GetGameTopBar()->DeferRefreshLayout();
        }));
    OnRefresh();
}

void OrderSingleWaveRewardUnit::OnUnspawn() {
    button->OnReset();
}

void OrderSingleWaveRewardUnit::OnRefresh() {
    // Without a wave to show, the whole unit goes inactive, not just its slider.
    GetObject().SetActive(ShowWaveProgress(*progressSlider, *progressText));
    goldDishSlider->SetProgress(GameManager::PlayerData->GetOrderMultiWaveRewardProgress());
    normalObj->SetActive(!AreMergeMastersPlaying());
    comingSoonObj->SetActive(AreMergeMastersPlaying());
    stageCompFlagSpine->SetActive(StageCompetition::Get().IsRoundRunning());
}

void OrderSingleWaveRewardUnit::OnButtonClick() {
    if (AreMergeMastersPlaying()) return;
    TutorialFront::Get().Finish(MergeGuideType::StageComp_S1);
    const StageCompetition& competition = StageCompetition::Get();
    // A round can still be running after its time is over, and then the tap leads to its end menu.
    // With time left, or with no round at all, it opens the panel.
    const bool isOver = competition.IsRoundRunning() && competition.TimeIsOver();
    GameManager::UI->ShowUIFormWithGlobalMask(isOver ? "StageCompActivityEndMenu"
                                                     : "OrderSingleWaveV2Panel");
}
