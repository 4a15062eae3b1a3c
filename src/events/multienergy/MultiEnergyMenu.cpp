/*
 * Lets the player pick an energy multiplier on a slider and keeps the pictures in step with it.
 * Position i in the button and picture lists stands for the multiplier 1 << i. A tap goes through
 * Choose, which hands the value to the manager and moves both sliders; the pictures follow when a
 * MultiEnergyChangeEventArgs arrives. OnOpen must run before OnShowInit, which reads the period
 * flag cached there to pick the slider to show.
 */
#include "events/multienergy/MultiEnergyMenu.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/multienergy/MultiEnergyManager.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "merge/board/BoardEvents.h"
#include "player/fronts/TutorialFront.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF(MultiEnergyMenuChooseMode, modeButtons, sliderRoot, sliderImages, colorForActive,
          colorForDeactive)
FIELDS_OF_AFTER(MultiEnergyMenu, Popup, multiplierCGs, lightningMarks, chooseMode,
                chooseModeBeforeMultiplier4, tempMultiEnergyRoot)

namespace {
constexpr float ChangeSeconds = 0.5f;

MultiEnergyManager& Manager() {
    return MultiEnergyManager::Instance();
}
}  // namespace

void MultiEnergyMenuChooseMode::OnInit(int multiplier, const Action<int>& choose) {
    for (std::size_t i = 0; i < modeButtons.size(); ++i)
        modeButtons[i]->OnInit(Always([choose, mode = 1 << i] { choose(mode); }));
    SlideTo(multiplier, 0);
}

void MultiEnergyMenuChooseMode::SlideTo(int multiplier, float seconds) {
    // Motions still bound to this slider are stopped first, or a quick second tap would leave two
    // of them pulling the slider to different stops.
    Motion::Kill(*this);
    for (std::size_t i = 0; i < std::min(modeButtons.size(), sliderImages.size()); ++i) {
        // The shift binds before the comparison, so multiplier 4 matches i = 2. A value without a
        // button, such as 8 on a slider with three stops, tints every picture inactive and leaves
        // the slider where it is.
        const bool isChosen = 1 << i == multiplier;
        Motion::Tint(*sliderImages[i], isChosen ? colorForActive : colorForDeactive, seconds)
            .Bind(*this);
        if (isChosen)
            Motion::MoveLocal(*sliderRoot, modeButtons[i]->GetTransform().GetLocalPosition(),
                              seconds)
                .Bind(*this);
    }
}

void MultiEnergyMenu::OnOpen(const Value&) {
    // Both sliders are prepared and kept in step, although OnShowInit shows just one of them.
    for (const auto& slider : {chooseMode, chooseModeBeforeMultiplier4})
        slider->OnInit(Manager().GetEnergyMultiplier(), On(this, &MultiEnergyMenu::Choose));
    tempMultiEnergyEnabledCache = Manager().TempMultiEnergyEnabled();
    tempMultiEnergyRoot->SetActive(tempMultiEnergyEnabledCache);
    if (tempMultiEnergyEnabledCache) CountDownTo(Manager().GetTempMultiEnergyEndTimestamp());
    Refresh(false);
    GameManager::Event->Subscribe<MultiEnergyChangeEventArgs>(
        On(Showing(), [this] { Refresh(true); }));
}

void MultiEnergyMenu::OnShowInit() {
    Popup::OnShowInit();
    TutorialFront::Get().Finish(MergeGuideType::MergeGuide_43_0);
    TutorialFront::Get().Finish(MergeGuideType::MergeGuide_42_0);
    const bool offersFour =
        tempMultiEnergyEnabledCache || Manager().GetHighestUnlockedMultiplier() >= 4;
    chooseMode->GetObject().SetActive(offersFour);
    chooseModeBeforeMultiplier4->GetObject().SetActive(!offersFour);
}

// True for the last second of a lent period and after its end: with 2 seconds left a choice still
// counts, with 1 it is ignored. A popup opened outside a period never gets here, as the cached
// flag is false.
bool MultiEnergyMenu::IsPeriodRunningOut() const {
    return tempMultiEnergyEnabledCache &&
           Manager().GetTempMultiEnergyEndTimestamp() - TimeUtil::GetRecentTimeStampInSeconds() < 2;
}

void MultiEnergyMenu::Choose(int multiplier) {
    if (IsPeriodRunningOut()) return;
    Manager().SetEnergyMultiplier(multiplier);
    for (const auto& slider : {chooseMode, chooseModeBeforeMultiplier4})
        slider->SlideTo(multiplier, ChangeSeconds);
}

void MultiEnergyMenu::Refresh(bool isAnimated) {
    if (IsPeriodRunningOut()) return;
    const int current = Manager().GetEnergyMultiplier();
    for (std::size_t i = 0; i < multiplierCGs.size(); ++i) {
        if (isAnimated) {
            Showing().Own(
                Motion::Fade(*multiplierCGs[i], 1 << i <= current ? 1 : 0, ChangeSeconds));
        } else {
            multiplierCGs[i]->alpha = 1 << i == current ? 1 : 0;
        }
    }
    // The marks pop up from a tenth of their size on each refresh, the first one included; OutBack
    // carries them a little past full size before they settle.
    for (const auto& mark : lightningMarks) {
        mark->SetScale(0.1f);
        Showing().Own(Motion::Scale(*mark, 1, ChangeSeconds).Ease(Ease::OutBack));
    }
}
