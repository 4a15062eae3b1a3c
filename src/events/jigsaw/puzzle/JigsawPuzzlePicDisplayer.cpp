/*
 * Moves one picture card between three reference places and builds the motions for it. The usual
 * order is PicAppearTween, PicFocusTween, PicLeaveTween and, for a next puzzle, PieceAppearTween;
 * the card keeps its state between them, so focusing relies on the picture that appearing has set.
 * Reset returns everything to the hidden start.
 */
#include "events/jigsaw/puzzle/JigsawPuzzlePicDisplayer.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "framework/sound/SoundExtension.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF(JigsawPuzzlePicDisplayer, puzzlePicRect, puzzlePic, shine, defaultPosRef, displayPosRef,
          exitPosRef, fullscreenClicker, clickerGroup, effect)

void JigsawPuzzlePicDisplayer::Reset() {
    Transform& card = puzzlePicRect->GetTransform();
    card.SetPosition(defaultPosRef->GetPosition());
    card.SetAngles(defaultPosRef->GetAngles());
    card.SetScale(defaultPosRef->GetScale());
    puzzlePicRect->alpha = clickerGroup->alpha = 0;
    shine->SetAlpha(0);
    // An invisible clicker would still lie over the whole screen; PicFocusTween switches it on
    // again.
    fullscreenClicker->GetObject().SetActive(false);
}

Sequence JigsawPuzzlePicDisplayer::PicAppearTween(PicturePtr picture) {
    Reset();
    puzzlePic->SetPicture(std::move(picture));
    // Only the shine fades out again; the card stays opaque when the motion ends.
    return Sequence(*this)
        .Append(Motion::Fade(*puzzlePicRect, 1, 0.2f))
        .Call([] { SoundExtension::PlayAudio("SFX_Jigsaw_Win"); })
        .Append(Motion::Fade(*shine, 0.7f, 0.2f))
        .Append(Motion::Fade(*shine, 0, 0.8f));
}

Sequence JigsawPuzzlePicDisplayer::PicFocusTween() {
    constexpr float Pause = 0.1f, Seconds = 0.5f;
    const auto celebrate = [this] {
        fullscreenClicker->GetObject().SetActive(true);
        SoundExtension::PlayAudio("SFX_Jigsaw_Display");
        effect->Play();
    };
    // The card travels from 0.1 s to 0.6 s and the clicker group fades in from 0.5 s to 0.8 s,
    // which is when the whole motion ends.
    return Sequence(*this)
        .Wait(Pause)
        .Call(On(this, celebrate))
        .Append(Motion::Move(*puzzlePicRect, displayPosRef->GetPosition(), Seconds))
        .Join(Motion::Rotate(*puzzlePicRect, displayPosRef->GetAngles(), Seconds))
        .Join(Motion::Scale(*puzzlePicRect, displayPosRef->GetScale(), Seconds))
        .Insert(Pause + 0.4f, Motion::Fade(*clickerGroup, 1, 0.3f));
}

Sequence JigsawPuzzlePicDisplayer::PicLeaveTween() {
    return Sequence(*this)
        .Append(Motion::Move(*puzzlePicRect, exitPosRef->GetPosition(), 0.8f).Ease(Ease::InBack))
        .Insert(0.5f, Motion::Fade(*clickerGroup, 0, 0.2f))
        .Call(On(this, &JigsawPuzzlePicDisplayer::Reset));
}

Tween JigsawPuzzlePicDisplayer::PieceAppearTween(PicturePtr background) {
    Reset();
    puzzlePic->SetPicture(std::move(background));
    // Set at once and not by the tween, so the new puzzle doesn't flash up before the cover.
    puzzlePicRect->alpha = 1;
    return Motion::Fade(*puzzlePicRect, 0, 0.2f);
}
