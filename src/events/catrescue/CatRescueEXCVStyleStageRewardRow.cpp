/*
 * Switches a stage row between its number and its tick, either at once or with a fade, a sound and
 * an effect.
 */
#include "events/catrescue/CatRescueEXCVStyleStageRewardRow.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/sound/SoundExtension.h"

FIELDS_OF_AFTER(CatRescueEXCVStyleStageRewardRow, EXCVStyleStageRewardRow, whiteForeground,
                completedMark, passEffect)

void CatRescueEXCVStyleStageRewardRow::SetWhiteForeground(bool isPassed, bool animate) {
    const float veil = isPassed ? 0.5f : 0;
    completedMark->GetObject().SetActive(isPassed);
    stageText->GetObject().SetActive(!isPassed);
    // Rows passed on an earlier visit take this way, without sound or effect.
    if (!animate) return whiteForeground->SetAlpha(veil);

    Motion::Fade(*whiteForeground, veil, 0.1f);
    if (!isPassed) return;
    SoundExtension::PlayAudio("SFX_ENERGY_Hit");
    passEffect->GetObject().SetActive(true);
    // The effect's object is active just while its clip plays.
    passEffect->PlayClip("active").OnComplete(
        On(this, [this] { passEffect->GetObject().SetActive(false); }));
}
