/*
 * Plays the claim of one milestone with a single mounted helicopter that stands in for the one in
 * the menu. StartClaimPresentation builds the arrival and arms the full-screen button; the tap
 * leads to PlayExitAnimationAndClose, which flies the helicopter off, fades the mask, closes and
 * then runs the completion. `arrival` holds the entrance first and the fade-out later, so Close
 * can stop either.
 */
#include "events/airdrop/screens/AirDropActivityMainMenuHeliRoot.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/airdrop/screens/Helicopter.h"
#include "framework/sound/SoundExtension.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF(AirDropActivityMainMenuHeliRoot, maskCanvasGroup, mountedHelicopter, stepObjects,
          fullScreenCloseButton)

void AirDropActivityMainMenuHeliRoot::StartClaimPresentation(Skeleton& helicopter, int tier,
                                                             Action<> completion) {
    GetObject().SetActive(true);
    helicopter.GetObject().SetActive(false);
    ShowHelicopter(*mountedHelicopter, tier);
    SoundExtension::PlayAudio("SFX_HeliAppear");
    Transform& place = mountedHelicopter->GetTransform();
    place.SetPosition(helicopter.GetTransform().GetPosition());
    // Matches the size of the hidden helicopter: a width of 100 against 250 gives a scale of 0.4,
    // which then grows to 1.
    place.SetScale(helicopter.GetTransform().GetWidth() / place.GetWidth());
    maskCanvasGroup->alpha = 0;

    Sequence show(*this);
    show.Append(Motion::MoveLocal(place, {}, 0.35f))
        .Join(Motion::Scale(place, 1, 0.35f))
        .Append(Motion::Fade(*maskCanvasGroup, 1, 0.25f));
    // The steps begin after the move and the fade, at 0.6 seconds, and follow at 0.8 and 1.0; each
    // takes 0.5, so they overlap.
    float start = show.Duration();
    for (auto& step : stepObjects) {
        step->SetScale(0);
        show.Insert(start, Motion::Scale(*step, 1.1f, 0.25f))
            .Insert(start + 0.25f, Motion::Scale(*step, 1, 0.25f));
        start += 0.2f;
    }
    arrival = show;
    // Armed at once, so a tap can cut the entrance short.
    fullScreenCloseButton->OnInit(On(this, [=, this] { PlayExitAnimationAndClose(completion); }));
}

void AirDropActivityMainMenuHeliRoot::PlayExitAnimationAndClose(const Action<>& completion) {
    // Completes the entrance instead of freezing it. The steps are hidden afterwards, as
    // completing leaves them at full size.
    arrival.Kill(true);
    for (auto& step : stepObjects) step->SetScale(0);
    mountedHelicopter->PlayClip("move2").OnComplete(On(this, [=, this] {
        arrival = Motion::Fade(*maskCanvasGroup, 0, 0.2f).OnComplete(On(this, [=, this] {
            // Closing comes first because the completion can lead to the next claim on this same
            // object, which a later Close would stop.
            Close();
            completion();
        }));
    }));
    // Disarmed as soon as the exit starts, so a second tap does not start it again.
    fullScreenCloseButton->OnReset();
}

void AirDropActivityMainMenuHeliRoot::Close() {
    arrival.Kill();
    mountedHelicopter->ClearTracks();
    GetObject().SetActive(false);
}
