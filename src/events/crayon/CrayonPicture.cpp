/*
 * Shows the picture's finished paths and animates the drawing of one more. A drawing first resets
 * the picture to the paths before it, then moves the reveal and the crayon together, and ends with
 * a burst of stars. All its motion belongs to this component, which is how a later call can stop
 * it.
 */
#include "events/crayon/CrayonPicture.h"

#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/crayon/UICrayonPathReveal.h"
#include "framework/sound/SoundExtension.h"

FIELDS_OF(CrayonPicture, pathRevealItems, crayonStick, pathRevealFinishParticle)

namespace {
constexpr float DrawSeconds = 2, SparkleDelay = 0.05f, SparkleSeconds = 0.85f;
}

void CrayonPicture::ShowPaths(int count) {
    // The old motion has to go first, or it would go on changing the reveal that is set below.
    Motion::Kill(*this);
    crayonStick->GetObject().SetActive(false);
    pathRevealFinishParticle->GetObject().SetActive(false);
    for (int i = 0; const auto& path : pathRevealItems)
        path->SetRevealProgress(i++ < count ? 1 : 0);
}

void CrayonPicture::Draw(int index, Action<> drawn) {
    if (index < 0 || index >= std::ssize(pathRevealItems)) return drawn();
    ShowPaths(index);
    UICrayonPathReveal& path = *pathRevealItems[index];
    const auto drawUpTo = [this, &path](float progress) {
        path.SetRevealProgress(progress);
        crayonStick->SetPosition(path.GetTipPosition(progress));
    };
    SoundExtension::PlayAudio("SFX_CrayonDraw");
    crayonStick->GetObject().SetActive(true);
    // Puts the crayon at the start of the line before the first step of the motion, so it does not
    // appear where the last drawing left it.
    drawUpTo(0);
    // `drawn` runs after 2 + 0.05 + 0.85 = 2.9 seconds, when the stars have had their time.
    Sequence(*this)
        .Append(Motion::Number(*this, 0, 1, DrawSeconds, On(this, drawUpTo)).Ease(Ease::Linear))
        .Call(On(this, [this] { crayonStick->GetObject().SetActive(false); }))
        .Wait(SparkleDelay)
        .Call(On(this, [this, &path] { Sparkle(path.GetTransform()); }))
        .Wait(SparkleSeconds)
        .OnComplete(std::move(drawn));
}

// Over the whole path. Larger ones get more stars, not larger ones.
void CrayonPicture::Sparkle(const Transform& path) {
    const float shorterSide = std::min(path.GetWidth(), path.GetHeight());
    Particles& stars = *pathRevealFinishParticle;
    // A path of 300 by 150 has a shorter side of 150: 10 stars, a radius of 75 and a shape of 2 by
    // 1.
    stars.burst = shorterSide < 100 ? 5 : shorterSide < 200 ? 10 : 20;
    stars.radius = shorterSide / 2;
    stars.shape = path.GetSize() / shorterSide;
    stars.GetTransform().SetPosition(path.GetPosition());
    stars.GetObject().SetActive(true);
    stars.Play();
}
