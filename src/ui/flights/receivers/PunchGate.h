// Lets something that is hit by flying icons give way: once for many hits that come close together.
#pragma once

class Particles;
class Transform;

class PunchGate {
public:
    enum class Shape {
        Squash,  // smaller and back
        Swing    // gives way and swings back
    };
    explicit PunchGate(float seconds = 0.15f, Shape shape = Shape::Squash)
        : seconds(seconds), shape(shape) {}

    // False while the last punch still counts. The effect may be none.
    bool Punch(Transform& target, Particles* effect);
    // What waits behind a gate of its own, such as a sound.
    bool Pass();

    float seconds;  // game time during which further hits do nothing

private:
    Shape shape;
    double nextTime = 0;
};

// Shrinks a little and swings back to scale 1. Stops the icon's other tweens.
void SwingIcon(Transform& icon, float seconds);
// From the beginning, when there is one.
void PlayEffect(Particles* effect);
void HideEffect(Particles* effect);
