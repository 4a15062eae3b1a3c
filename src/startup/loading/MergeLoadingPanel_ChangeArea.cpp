/*
 * Covers a change of area with three clips of a car: driving in, idling and driving out. The end
 * of each clip starts the next step, so readiness is asked for only when an idle clip ends, not at
 * a timed interval. The sound ids are kept in fields so that a later step, or OnRelease if the
 * drive is cut short, can stop them.
 */
#include "startup/loading/MergeLoadingPanel_ChangeArea.h"

#include "engine/motion/Skeleton.h"
#include "engine/scene/Transform.h"
#include "framework/sound/SoundComponent.h"
#include "framework/sound/SoundExtension.h"
#include "plugins/IMapTopPanel.h"
#include "ui/GameUIComponent.h"

FIELDS_OF_AFTER(MergeLoadingPanel_ChangeArea, UIForm, clippingRectTrans, carSpine)

namespace {
void Stop(int& sound, float fadeOutSeconds = 0) {
    // An id of 0 means that nothing is to be stopped. The field is zeroed first, so a second call
    // does nothing.
    if (const int id = std::exchange(sound, 0)) GameManager::Sound->StopSound(id, fadeOutSeconds);
}
}  // namespace

// The area's own music goes on beneath that of the drive.
void MergeLoadingPanel_ChangeArea::Close() {
    carInSoundID = SoundExtension::PlayAudio("car_in");
    changeAreaBGMID =
        GameManager::Sound->PlaySound("ChangeAreaBGM", "Music", {.loop = true, .priority = 64});
    carSpine->PlayClip("car_in").OnComplete(On(Showing(), [this] {
        Stop(carInSoundID);
        Idle();
        OnClosed();
    }));
}

void MergeLoadingPanel_ChangeArea::Idle() {
    carSpine->PlayClip("car_idle").OnComplete(On(Showing(), [this] {
        // The base class's time limit or an outside call may have begun the opening during the
        // clip; another idle clip would then replace the drive out.
        if (!IsWaiting()) return;
        // Without a check the car idles on until StartToReveal comes from elsewhere.
        if (!HasCheck() || !RevealIfReady()) Idle();
    }));
}

void MergeLoadingPanel_ChangeArea::Open() {
    Stop(changeAreaBGMID, 1);
    carOutSoundID = SoundExtension::PlayAudio("car_out", {});
    carSpine->PlayClip("car_out").OnComplete(On(Showing(), [this] { Leave(); }));
}

void MergeLoadingPanel_ChangeArea::Leave() {
    GameManager::UI->HideUIForm(this);
    SoundExtension::PlayAreaMusic();
    if (auto* map = dynamic_cast<IMapTopPanel*>(GameManager::UI->GetUIForm("MapTopPanelManager")))
        map->CheckGuideAfterChangeArea();
}

void MergeLoadingPanel_ChangeArea::OnRelease() {
    // A release can come in the middle of the drive, with the looped music still playing.
    Stop(carInSoundID);
    Stop(carOutSoundID);
    Stop(changeAreaBGMID);
    LoadingCover::OnRelease();
}
