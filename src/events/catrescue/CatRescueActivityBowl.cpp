/*
 * Lets token icons fly into the bowl in curved paths. PlayFlyItemAnim builds a timed series whose
 * calls go to FlyOne, and each landing sets off the splash and a click. The flights are bound to
 * the bowl, so Stop can end them together with the series.
 */
#include "events/catrescue/CatRescueActivityBowl.h"

#include "engine/base/Chance.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/LooseIcon.h"
#include "framework/sound/SoundExtension.h"
#include "tables/items/MergeItemData.h"

FIELDS_OF(CatRescueActivityBowl, itemFromRef, itemToRef, itemMidRef, splash)

namespace {
// Flights last longer than the interval, so several tokens are in the air at once.
constexpr float Interval = 0.2f, FlightSeconds = 0.6f;
}

void CatRescueActivityBowl::PlayFlyItemAnim(const MergeItemData& token, float totalSeconds) {
    // Ends the earlier series; tokens already flying have motions of their own and go on.
    rain.Kill();
    Sequence tokens(*this);
    // A remainder shorter than the interval still gets a token: 0.5 seconds gives three, the first
    // after 0.2.
    for (float left = totalSeconds; left > 0; left -= Interval)
        tokens.Wait(Interval).Call(On(this, [this, token] { FlyOne(token); }));
    rain = tokens;
}

void CatRescueActivityBowl::Stop() {
    Motion::Kill(*this);
    splash->Clear();
}

void CatRescueActivityBowl::FlyOne(const MergeItemData& token) {
    const Vector2 from = itemFromRef->GetPosition(), to = itemToRef->GetPosition();
    // With ends at x 0 and 100 and the middle mark at 110, the swing lies between -60 and 60.
    const float swing =
        (itemMidRef->GetPosition().x - (from.x + to.x) / 2) * Chance::Range(-1.0f, 1.0f);
    Transform& icon = LooseIcon::Create(token, GetObject(), from, 0.3f);
    const auto follow = On(&icon, [=, &icon](float time) {
        // Gives 0 at both ends and 0.75 at a quarter of the way, so the curve starts and lands
        // exactly on its marks.
        const float bow = 4 * time * (1 - time);  // 1 in the middle of the way
        icon.SetPosition(from + (to - from) * time + Vector2(swing * bow, 0));
    });
    // The icon grows for 0.4 seconds and shrinks for 0.2, which ends with the 0.6 of the flight.
    LooseIcon::Flight(icon)
        .Append(Motion::Number(icon, 0, 1, FlightSeconds, follow).Ease(Ease::Linear))
        .Join(Motion::Scale(icon, 0.5f, 0.4f))
        .Insert(0.4f, Motion::Scale(icon, 0.35f, 0.2f))
        .Bind(*this)
        .OnComplete(On(this, [this] {
            splash->Play();
            SoundExtension::PlayAudio("SFX_Click");
        }));
}
