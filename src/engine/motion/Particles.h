// A small fountain of pictures with a place in the drawing order. Switching its object off and on
// starts it anew; a stop lets the living ones finish.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/Picture.h"

class Particles : public Graphic {
public:
    Particles() { takesTouches = false; }
    void Play();  // from the beginning; those that live go on
    void Stop();  // no new ones; the living ones finish
    void Clear();
    // While new ones come or old ones live.
    bool IsPlaying() const { return playing || !grains.empty(); }
    int GetCount() const { return static_cast<int>(grains.size()); }

    std::string picture = "GeneralAtlas[spark]";  // in layouts: of="GeneralAtlas[spark]"
    float rate = 20;                              // new ones a second
    int burst = 0;                                // at once at the start, and again with each loop
    float duration = 1;                           // how long new ones come
    bool loops = false;
    bool staysBehind = false;  // a trail: those that live do not follow when this moves
    bool playsAtStart = true;
    float life = 0.8f;  // seconds of one
    float speed = 200;  // layout units a second, outward
    float gravity = 0;  // layout units a second squared, downward
    float startSize = 40, endSize = 0;
    float spread = 360, direction = 90;  // degrees
    float radius = 0;                    // where they begin
    Vector2 shape{1, 1};                 // stretches that place
    float spin = 0;                      // degrees a second
    Colour from, to{1, 1, 1, 0};
    FIELDS(Particles, picture, rate, burst, duration, loops, staysBehind, playsAtStart, life, speed,
           gravity, startSize, endSize, spread, direction, radius, shape, spin, from, to)

    void WhenEnabled() override;
    void LateInFrame() override;
    void Draw(Painter& painter, const PaintState& state) override;

private:
    struct Grain {
        Vector2 place, way;  // layout units, a second
        float age = 0, life = 1, angle = 0, spin = 0;
    };
    void Emit(int count, Vector2 moved);
    std::vector<Grain> grains;
    PicturePtr shown;
    Vector2 lastPosition;  // world units
    float age = 0, owed = 0;
    bool playing = false;
};
