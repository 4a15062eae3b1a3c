// Base of everything that is drawn and can be touched.
#pragma once

#include "engine/base/Geometry.h"
#include "engine/scene/Component.h"

class Painter;
struct PaintState;

class Graphic : public Component {
public:
    Colour GetColour() const { return colour; }
    virtual void SetColour(Colour to) { colour = to; }
    float GetAlpha() const { return colour.a; }
    void SetAlpha(float alpha) { SetColour(colour.WithAlpha(alpha)); }
    // A graphic that takes touches stops them, also when it is quite transparent.
    bool takesTouches = true;
    bool grey = false;        // without colour, and all beneath it too
    Colour tint{1, 1, 1, 1};  // multiplied with the colour: what a button's state adds

    // Whether a point of the own rectangle's space is on it.
    virtual bool Covers(Vector2 local) const;
    virtual void Draw(Painter& painter, const PaintState& state) = 0;
    // The size that it would like to have; layouts ask.
    virtual Vector2 GetPreferredSize() const { return {0, 0}; }
    virtual float GetPreferredHeight(float width) const { return GetPreferredSize().y; }

    void WhenCopied(const Component& sample) override;

protected:
    Colour colour;
};
