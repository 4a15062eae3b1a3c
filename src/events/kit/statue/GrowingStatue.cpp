/*
 * Picks the statue's clips from the highest main series level, which is read from the event each
 * time and not stored. Upgrade plays the growth clip, then loops the matching idle one and runs
 * the waiting actions.
 */
#include "events/kit/statue/GrowingStatue.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "events/kit/StatueFocusHelper.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/CommonEventType.h"
#include "ui/effects/skeletons/PlayThenLoop.h"

FIELDS_OF(GrowingStatue, statueSpine, upgradeParticle, statueFocusHelper | MayBeMissing)

int GrowingStatue::Growth() const {
    constexpr int LastPlainLevel = 4;
    // Level 4 and below give 0, level 5 gives 1 and level 6 gives 2; the result is the number in
    // the clip names.
    return std::max(Event().GetHighestMainSeriesLevel() - LastPlainLevel, 0);
}

void GrowingStatue::OnInit() {
    // Actions left from an earlier use must not run after the next upgrade.
    waiting.Clear();
    upgradeParticle->GetObject().SetActive(false);
    if (statueFocusHelper) statueFocusHelper->OnInit();
    statueSpine->PlayClip(Growth() > 0 ? Format("idle{0}", Growth()) : "idle", true);
}

void GrowingStatue::OnCommonEvent(const CommonEventArgs& event) {
    // Only the end of an upgrade brings it back.
    if (event.Type == CommonEventType::TryStatueFocusAnim && statueFocusHelper && Growth() > 0)
        statueFocusHelper->OnStatueAnim(Event().GetHighestMainSeriesLevel());
}

void GrowingStatue::OnRelease() {
    if (statueFocusHelper) statueFocusHelper->OnRelease();
}

void GrowingStatue::Shine() {
    Play(*upgradeParticle);
    PlaySound("Upgrade");
}

bool GrowingStatue::Upgrade(Action<> grown) {
    if (Growth() < 1) return false;
    // Appended rather than assigned: if an upgrade starts while another still plays, the earlier
    // action stays in the list and runs as well.
    waiting.Append(std::move(grown));
    Shine();
    PlayThenLoop(*statueSpine, Format("active{0}", Growth()), Format("idle{0}", Growth()),
                 On(Showing(), [this] {
                     // The focus is brought back before the waiting actions run, so they find that
                     // step already begun.
                     if (statueFocusHelper) statueFocusHelper->OnStatueAnimBack();
                     waiting.Run();
                 }));
    return true;
}
