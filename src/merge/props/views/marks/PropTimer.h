// The ring that counts down to a refill or an opening, or counts the extra uses.
#pragma once

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Image;
class Skeleton;
class Text;

class PropTimer : public Component {
public:
    Ref<Image> cooldownCover;  // what has passed
    Ref<Text> extraCountText;
    Ref<Text> countDownText;  // only while something is being unlocked
    Ref<Transform> timerRoot;
    HAS_FIELDS

    void Show();  // unless a burst hides it
    void Hide();
    void UpdateCooldownCover(float passTime, float totalTime, bool showCountDownText);
    void ShowExtraCountText(int count);

    // A burst on the ring: it comes back from the middle.
    void StartAccelerateAnim();
    void EndAccelerateAnim();

private:
    bool inAccelerateAnim = false;
    int shownCount = -1;
    int shownSeconds = -1;
};

// The burst of a timer that was sped up.
class PropTimerAccelerateEffect : public Component {
public:
    Ref<Skeleton> figure;
    HAS_FIELDS

    void PlaySpeedUpEffect(Action<> ended, float after = 0);
    // Generators that give by themselves wait for its end.
    bool IsPlayingAnim() const { return isPlayingAnim; }

private:
    bool isPlayingAnim = false;
};
