// Tweens that change up to four numbers at once. Only src/engine/motion/ includes this.
#pragma once

#include "engine/motion/Course.h"
#include "engine/motion/TweenBody.h"

class Component;

class ValueTween : public Tween::Body {
public:
    Vector4 to;
    double seconds = 0;
    std::unique_ptr<Course> course;  // none: straight from start to end
    bool shortestTurn = false;       // the numbers are angles, and the nearer way round is taken

    double Length() const override { return seconds; }

protected:
    virtual Vector4 Read() = 0;
    virtual void Write(const Vector4& value) = 0;

private:
    void Begin() override;
    void Show(double place, bool tell) override;

    Vector4 from, goal;
    Vector4 last;  // what an additive one has added so far, counted from `from`
};

// How a component's value is read and written; unused numbers stay 0.
struct Property {
    Vector4 (*get)(Component& of);
    void (*set)(Component& of, const Vector4& value);
};

class PropertyTween : public ValueTween {
public:
    PropertyTween(Component& component, const Property& property);
    bool HasTarget() const override { return Body::HasTarget() && life.Alive(); }

private:
    Vector4 Read() override { return property.get(component); }
    void Write(const Vector4& value) override { property.set(component, value); }

    Component& component;
    LifeToken life;
    const Property& property;
};

class NumberTween : public ValueTween {
public:
    float start = 0;
    Action<float&> get;  // asked for the start when there is one
    Action<float> set;

private:
    Vector4 Read() override;
    void Write(const Vector4& value) override { set(value.x); }
};
