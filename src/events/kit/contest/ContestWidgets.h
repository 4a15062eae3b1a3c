// The small parts that the screens of all contests are made of.
#pragma once

#include <string>

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class CountdownTimer;
class HeadPortrait;
class LocalizedText;
class SceneObject;
class Skeleton;
class Text;
class Transform;
enum class ContestPhase;

// A racer's face, with its name or, for the player, a mark that says "You".
class RacerBadge : public Component {
public:
    Ref<HeadPortrait> headPortrait;
    Ref<SceneObject> youMark;
    Ref<Text> competitorNameText;
    HAS_FIELDS

    template <class R>
    void Apply(const R& racer) {
        if (racer.isPlayer) return ShowPlayer();
        ShowRival(racer.playerName, racer.portraitID, racer.portraitFrameID);
    }
    void ShowPlayer();
    void ShowRival(const std::string& name, int portraitID, int frameID);
    void Release();
};

// A racer's points; the player's bubble has a colour of its own.
class PointsBubble : public Component {
public:
    Ref<SceneObject> myBubbleRoot, competitorBubbleRoot;
    Ref<Text> myTokenNumText, competitorTokenNumText;
    HAS_FIELDS

    void Show(bool isPlayer, int points);
    void Hide();
};

// On a start button: its label gives way to a mark that spins while rivals are looked for.
class MatchingSpinner : public Component {
public:
    Ref<SceneObject> textOnStartButton;
    Ref<Transform> waitingMarkOnStartButton;
    HAS_FIELDS

    void Reset();
    void PlayRotatingAnim(float seconds, Action<> found);
};

// On an end menu: how far the player came. Who has won everything before the time is up is
// congratulated, and is not told that the contest is over.
class ContestFarewell : public Component {
public:
    Ref<SceneObject> wonAllText, overText;
    Ref<SceneObject> reachedRoot;    // hidden from who has reached nothing
    Ref<LocalizedText> reachedText;  // "{0} of {1}"
    HAS_FIELDS

    void Show(int reached, int all);
};

// The countdown, or "Last chance!" in its place. Over, the countdown says "Finished" by itself.
void ShowPhase(ContestPhase phase, CountdownTimer& countdown, SceneObject& lastChance);

// Starts a looping figure at a random moment, so that its twins do not move in step.
class RandomSkeletonOffset : public Component {
public:
    void WhenStarted() override;
};

// Switches an effect off and on, which plays it from its beginning.
void Restart(SceneObject& effect);
