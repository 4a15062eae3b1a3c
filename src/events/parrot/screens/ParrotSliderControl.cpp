/*
 * Turns the model's stage and score into the widths of the bars. SliderAnim first sets both long
 * bars to the stages already claimed, then returns a motion that runs yellow up to the score and
 * lets blue follow. CheckPoint gives the positions for this, read from the splitters in the scene.
 */
#include "events/parrot/screens/ParrotSliderControl.h"

#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/parrot/ParrotActivityModel.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF(ParrotSliderControl, topSliderRectMask, blueRectMask, yellowRectMask, splitterRoot)

float ParrotSliderControl::CheckPoint(int stage) const {
    // Child 0 ends the first stage, so stage 1 begins there. With nine splitters, stage 10 is
    // beyond them and gets the full width.
    const SceneObject& splitters = splitterRoot->GetObject();
    if (stage <= 0) return 0;
    if (stage > splitters.ChildCount()) return splitterRoot->GetWidth();
    return splitters.GetChild(stage - 1).GetTransform().GetAnchoredPosition().x;
}

void ParrotSliderControl::RefreshTopSlider() {
    const auto& model = ParrotActivityModel::Instance();
    // Without a current stage the bar keeps its last value.
    if (const LadderStage* stage = model.GetCurrentStage())
        topSliderRectMask->SetValue(stage->Fill(model.GetScore()));
}

Sequence ParrotSliderControl::SliderAnim() {
    constexpr float Pause = 0.35f, SecondsPerStage = 0.1f;
    const auto& model = ParrotActivityModel::Instance();
    const int from = model.GetStage() - 1;
    const LadderStatus to = model.GetRewards();
    // A complete ladder has no stage left to be partly filled, so At is not asked for one.
    const float fill = to.isComplete ? 0 : model.GetLadder().At(to.stage).Fill(to.score);
    const float passing = SecondsPerStage * static_cast<float>(to.stage - from);
    const auto grow = [](Transform& bar, float width, float seconds) {
        return Motion::Resize(bar, {width, bar.GetHeight()}, seconds);
    };

    RefreshTopSlider();
    blueRectMask->SetWidth(CheckPoint(from));
    yellowRectMask->SetWidth(CheckPoint(from));
    Sequence motion(*this);
    // The part of the stage under way is measured by the width of the first, so the stages must be
    // equally wide. From index 2 to 4, yellow takes 0.4 seconds and blue then 0.3.
    motion.Wait(Pause).Append(
        grow(*yellowRectMask, CheckPoint(to.stage) + CheckPoint(1) * fill, passing + 0.2f));
    if (to.stage > from) motion.Append(grow(*blueRectMask, CheckPoint(to.stage), passing + 0.1f));
    return motion;
}
