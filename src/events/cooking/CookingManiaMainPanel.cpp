/*
 * Fills the popup from the model once, each time it opens: the end of the shift, the progress bar,
 * and the stove clips and sound that belong to the stage.
 */
#include "events/cooking/CookingManiaMainPanel.h"

#include "engine/base/Format.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/Transform.h"
#include "events/cooking/CookingManiaActivityModel.h"
#include "events/cooking/CookingManiaProgressBar.h"
#include "framework/sound/SoundExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/skeletons/PlayThenLoop.h"

FIELDS_OF_AFTER(CookingManiaMainPanel, Popup, okButton, tolveSkeleton, boxEffect, progressBar)

bool CookingManiaMainPanel::CanOpen() {
    // The entrance makes the same check, but here it holds for every way of opening the popup.
    return CookingManiaActivityModel::Instance().AcivityStarted();
}

void CookingManiaMainPanel::OnOpen(const Value&) {
    const auto& model = CookingManiaActivityModel::Instance();
    Bind(okButton, &CookingManiaMainPanel::OnCloseClicked);
    CountDownTo(model.GetEndTime());
    progressBar->Refresh();

    const int stage = model.GetCurrentStage();
    // Stage 0 has clips without a prefix, "in" and "idle"; stage 2 plays "stage2_in" and then
    // "stage2_idle".
    const std::string clips = stage == 0 ? "" : Format("stage{0}_", stage);
    PlayThenLoop(*tolveSkeleton, clips + "in", clips + "idle");
    SoundExtension::PlayAudio(Format("SE_CookingMania_Open_{0}", stage));
    boxEffect->SetScale(0.5f);
    Showing().Own(Motion::Scale(*boxEffect, 1, 0.5f));
}
