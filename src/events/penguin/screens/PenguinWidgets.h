// The small parts of the penguin contest's screens.
#pragma once

#include "events/kit/contest/ContestWidgets.h"
#include "ui/forms/FormShowing.h"

class Image;
class SimpleSlider;

// One side of a duel: its penguin, its face and name, and its hit points.
class PenguinFighter : public RacerBadge {
public:
    Ref<Skeleton> figure;
    Ref<SimpleSlider> hpSlider;
    Ref<Transform> hitRef;  // where apples land
    Ref<SceneObject> hitEffect;
    Ref<Text> hitFloatText;
    HAS_FIELDS

    void ShowOpponent();  // of the running round
    void ShowHp(int hp, int maxHp);
    Tween SlideHp(int hp, float seconds);
    // Takes back the traces of a hit, and loops that clip.
    void Stand(const std::string& clip);
    // The apple flies from where it is, in an arc `height` layout units high, and bursts.
    Tween CatchApple(Transform& apple, float seconds, float height, float endScale = 1);
    void ShowDamageFloat(int amount);
};

// A part of the main menu. What it begins ends with the menu's showing.
class PenguinPage : public Component {
protected:
    FormShowing& Showing() const;
    // In real time.
    Tween After(float seconds, Action<> step) const;
};

// Keeps its active children in one centred row, also while they grow and shrink.
class PenguinContestImageRow : public Component {
public:
    float spacing = 12;
    FIELDS(PenguinContestImageRow, spacing)

    void LateInFrame() override;
};

// What <sprite=0> and <sprite=1> show in the lessons' tips: an apple and a fish.
std::vector<std::string> PenguinTipSprites();

// Switches on the one of these that belongs to a multiplier (from 1), and the others off.
void ShowOnlyMultiplier(const std::vector<Ref<SceneObject>>& marks, int multiplier);
