/*
 * Moves and draws the short-lived grains of one object. Play sets the clock back and emits the
 * burst. LateInFrame then ages and moves what lives, removes what has outlived its time and emits
 * new grains by rate, until the duration is over and it plays again or stops. Draw makes one batch
 * of textured quads from the rest. Places of grains are relative to the object, so they follow it
 * unless staysBehind takes its movement out again.
 */
#include "engine/motion/Particles.h"

#include <numbers>
#include <random>

#include "engine/draw/Painter.h"
#include "engine/draw/Pictures.h"
#include "engine/frame/Clock.h"
#include "engine/scene/Transform.h"

namespace {
constexpr float Degree = std::numbers::pi_v<float> / 180;

// A source of its own: the game's chance is the same with and without pictures.
float Random(float low, float high) {
    // One source for all particles, with the default seed, so its row of numbers is the same in
    // each run of the program.
    static std::minstd_rand source;
    return std::uniform_real_distribution<float>(low, high)(source);
}
}  // namespace

void Particles::Play() {
    playing = true;
    age = owed = 0;
    // Without this, the first frame of a trail would count the way from wherever the object was
    // last seen.
    lastPosition = GetTransform().GetPosition();
    Emit(burst, {});
}

void Particles::Stop() {
    playing = false;
}

void Particles::Clear() {
    playing = false;
    grains.clear();
}

void Particles::WhenEnabled() {
    Clear();
    if (playsAtStart) Play();
}

// `moved`: the way of this object since the last frame, backward; new ones spread along it.
void Particles::Emit(int count, Vector2 moved) {
    for (int i = 0; i < count; ++i) {
        // The angles lie evenly around the direction: direction 90 and spread 60 give 60 to 120
        // degrees.
        const float angle = (direction + Random(-spread / 2, spread / 2)) * Degree;
        const Vector2 outward{std::cos(angle), std::sin(angle)};
        Grain grain;
        const Vector2 start = outward * Random(0, radius);
        grain.place = Vector2(start.x * shape.x, start.y * shape.y) + moved * Random(0, 1);
        grain.way = outward * (speed * Random(0.7f, 1.3f));
        grain.life = life * Random(0.7f, 1.3f);
        grain.angle = spin != 0 ? Random(0, 360) : 0;
        grain.spin = spin * Random(0.5f, 1.5f);
        grains.push_back(grain);
    }
}

void Particles::LateInFrame() {
    const float seconds = Clock::Delta();
    const Vector2 position = GetTransform().GetPosition();
    // The old position seen from the new one is the way of the object, backward. Added to each
    // living grain it cancels the object's own movement.
    const Vector2 moved = staysBehind ? GetTransform().ToLocal(lastPosition) : Vector2();
    lastPosition = position;
    for (Grain& grain : grains) {
        grain.age += seconds;
        grain.way.y -= gravity * seconds;
        grain.place += grain.way * seconds + moved;
        grain.angle += grain.spin * seconds;
    }
    std::erase_if(grains, [](const Grain& grain) { return grain.age >= grain.life; });
    if (!playing) return;

    // Only the part of the frame within the duration counts. At rate 20 with 0.1 seconds left, a
    // frame of 0.25 seconds owes 2 grains, not 5.
    owed += rate * std::min(seconds, std::max(duration - age, 0.0f));
    age += seconds;
    const int due = static_cast<int>(owed);
    // The fraction is kept for later frames: rate 20 at 60 frames a second owes a third of a grain
    // each time, so about every third frame emits one.
    owed -= static_cast<float>(due);
    Emit(due, moved);
    if (age < duration) return;
    if (loops)
        Play();
    else
        Stop();
}

void Particles::Draw(Painter& painter, const PaintState& state) {
    if (grains.empty()) return;
    if (!shown || shown->address != picture) shown = Pictures::Find(picture);
    static std::vector<Vertex> vertices;  // kept for their memory
    static std::vector<int> indices;
    vertices.clear();
    indices.clear();
    const Rect& part = shown->part;
    const float wide = part.height > 0 ? part.width / part.height : 1;
    for (const Grain& grain : grains) {
        const float passed = grain.age / grain.life;
        // Halved, because the corners lie on both sides of the centre.
        const float size = Between(startSize, endSize, passed) / 2;
        const Colour colour = GetColour() * Between(from, to, passed);
        const Vector2 right =
            Vector2(std::cos(grain.angle * Degree), std::sin(grain.angle * Degree)) * size;
        // `right` turned by a quarter, so the quad turns as a whole.
        const Vector2 up{-right.y, right.x};
        const int first = static_cast<int>(vertices.size());
        vertices.push_back({grain.place - right * wide + up, {part.x, part.y}, colour});
        vertices.push_back({grain.place + right * wide + up, {part.Right(), part.y}, colour});
        vertices.push_back({grain.place + right * wide - up, {part.Right(), part.Top()}, colour});
        vertices.push_back({grain.place - right * wide - up, {part.x, part.Top()}, colour});
        for (int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
    }
    // All from the copy that suits a large one: those that vanish would ask for the coarsest.
    const float largest = std::max({startSize, endSize, 1.0f}) * state.PixelsPerUnit();
    painter.Triangles(state, shown->texture, vertices, indices, part.height / largest);
}
