/*
 * Covers the grid with the complete picture, then plays fade, shine and flight as one sequence of
 * 1.7 seconds (0.2 + 1 + 0.5). The grid disappears underneath on the way. Both effects stay on
 * until HideImmediate resets the view for another show.
 */
#include "events/bingo/card/WC26FlipBingoFullClearPictureView.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "framework/sound/SoundExtension.h"

FIELDS_OF(WC26FlipBingoFullClearPictureView, pictureRoot, pictureCanvasGroup, pictureImage,
          pictureShiny, floatUpEffect, floatUpPosRef)

namespace {
constexpr float FadeInDuration = 0.2f, ShinyDuration = 1, FloatUpDuration = 0.5f;

Action<> Starting(SceneObject& effect, const char* sound) {
    return On(effect, [&effect, sound] {
        effect.SetActive(true);
        SoundExtension::PlayAudio(sound);
    });
}
}  // namespace

Tween WC26FlipBingoFullClearPictureView::PlayRevealAndFloatUp(const PicturePtr& picture,
                                                              const Transform& grid) {
    pictureImage->SetPicture(picture);
    // The last flight left its own scale and turn on the root, so both are reset before it is
    // fitted to the grid.
    pictureRoot->SetScale(1);
    pictureRoot->SetRotation(0);
    pictureRoot->SetSize(grid.GetSize());
    pictureRoot->SetPosition(grid.GetPosition());
    // Transparent before it is activated, so the picture does not flash up ahead of the fade.
    pictureCanvasGroup->alpha = 0;
    GetObject().SetActive(true);

    Sequence show(*this);
    // The grid goes once the picture is opaque, so no gap shows between them. It is held by
    // reference and must outlive this step.
    show.Append(Motion::Fade(*pictureCanvasGroup, 1, FadeInDuration))
        .Call(On(grid.GetObject(), [&grid] { grid.GetObject().SetActive(false); }))
        .Call(Starting(*pictureShiny, "SFX_Jigsaw_Win"))
        .Wait(ShinyDuration)
        .Call(Starting(*floatUpEffect, "SFX_Jigsaw_Display"))
        .Append(Motion::MoveLocal(*pictureRoot, floatUpPosRef->GetLocalPosition(), FloatUpDuration))
        .Join(Motion::Rotate(*pictureRoot, floatUpPosRef->GetAngles().z, FloatUpDuration))
        .Join(Motion::Scale(*pictureRoot, floatUpPosRef->GetScale(), FloatUpDuration));
    return show;
}

void WC26FlipBingoFullClearPictureView::HideImmediate() {
    // Stops the sequence first; otherwise a later step could switch an effect on again after it
    // was hidden.
    Motion::Kill(*this);
    pictureShiny->SetActive(false);
    floatUpEffect->SetActive(false);
    pictureImage->SetPicture(nullptr);
    GetObject().SetActive(false);
}
