// Texts whose letters do not stand in a straight row. Each of these classes shapes the Text of its
// own object.
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Text;

class LetterShaper : public Component {
public:
    void LateInFrame() override;

protected:
    // Where each character goes, as Text::SetCharacterShapes takes it.
    virtual std::vector<Matrix> Shape(const Text& text) const = 0;
};

// Around a circle below the text: a title on a ring.
class CircleTextMesh : public LetterShaper {
public:
    float radius = 300;
    FIELDS(CircleTextMesh, radius)

protected:
    std::vector<Matrix> Shape(const Text& text) const override;
};

// On an arc that is as long as the line, whose middle keeps its place.
class TextOnACircleCurve : public LetterShaper {
public:
    float radius = 50;
    FIELDS(TextOnACircleCurve, radius)

protected:
    std::vector<Matrix> Shape(const Text& text) const override;
};

// Slanted letters, for typefaces that have none.
class CustomItalicText : public LetterShaper {
public:
    float strength = 0.1f;  // how far the upper edge moves, for each unit of the font size
    FIELDS(CustomItalicText, strength)

protected:
    std::vector<Matrix> Shape(const Text& text) const override;
};
