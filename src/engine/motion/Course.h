// Ways from a start to an end value that are not straight. Only src/engine/motion/ includes this.
#pragma once

#include <span>
#include <vector>

#include "engine/base/Geometry.h"

class Course {
public:
    virtual ~Course() = default;
    // `relative`: the end, and all points on the way, were given as seen from the start.
    virtual void Begin(const Vector4& from, bool relative) {}
    virtual Vector4 At(const Vector4& from, const Vector4& to, float part) const = 0;
};

// Hops along x, with y upward.
class Hops : public Course {
public:
    Hops(float height, int count) : height(height), count(std::max(count, 1)) {}
    Vector4 At(const Vector4& from, const Vector4& to, float part) const override;

private:
    float height;
    int count;
};

// Cubic Bezier pieces, each an end and two control points, passed at an even pace.
class CurvedPath : public Course {
public:
    explicit CurvedPath(std::span<const Vector2> points) : given(points.begin(), points.end()) {}
    void Begin(const Vector4& from, bool relative) override;
    Vector4 At(const Vector4& from, const Vector4& to, float part) const override;

private:
    std::vector<Vector2> given;
    struct Sample {
        Vector2 place;
        float way;  // from the start up to here
    };
    std::vector<Sample> samples;
};

// Swings around the start and comes to rest there.
class Punch : public Course {
public:
    Punch(Vector4 strength, float seconds, int vibrato, float elasticity);
    Vector4 At(const Vector4& from, const Vector4& to, float part) const override;

private:
    Vector4 strength;
    int swings;  // half ones: out and back
    float elasticity;
};

// Jolts around the start in ever new directions.
class Shake : public Course {
public:
    Shake(Vector2 strength, float seconds, int vibrato, bool fades);
    Vector4 At(const Vector4& from, const Vector4& to, float part) const override;

private:
    std::vector<Vector2> jolts;  // ends at rest
};
