// Text in a rectangle. Sizes and lines can be asked right after the text is set.
//
// Tags: <color=#rrggbb>..</color>, <b>..</b>, <br>, <sprite=0> or <sprite name="coin"> for a picture
// within the line.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/Picture.h"

#define TEXT_ALIGNS(X) X(Left, 0) X(Center, 1) X(Right, 2)
NAMED_ENUM(TextAlign, TEXT_ALIGNS)
#define TEXT_ROWS(X) X(Top, 0) X(Middle, 1) X(Bottom, 2)
NAMED_ENUM(TextRow, TEXT_ROWS)
#define TEXT_WEIGHTS(X) X(Medium, 0) X(SemiBold, 1) X(Bold, 2) X(ExtraBold, 3)
NAMED_ENUM(TextWeight, TEXT_WEIGHTS)

class Text : public Graphic {
public:
    const std::string& GetText() const { return text; }
    void SetText(std::string to);
    float GetFontSize() const { return fontSize; }
    void SetFontSize(float to);

    TextAlign align = TextAlign::Center;
    TextRow row = TextRow::Middle;
    TextWeight weight = TextWeight::Bold;
    bool wraps = true;
    bool fits = false;               // shrinks down to `smallestSize` until the text is inside
    float smallestSize = 18;
    float lineSpacing = 1;
    Colour outline{0, 0, 0, 0};      // a coloured rim, as wide as `outlineWidth`
    float outlineWidth = 0;
    Colour shadow{0, 0, 0, 0};
    Vector2 shadowOffset{0, -4};

    // The pictures that <sprite=0>, <sprite=1> ... stand for.
    void SetSprites(std::vector<PicturePtr> to);

    int GetLineCount() const;
    Vector2 GetPreferredSize() const override;      // on one line each paragraph
    float GetPreferredHeight(float width) const override;    // wrapped at that width
    // How many characters are shown, for typing text out; -1 shows all. Tags do not count.
    int GetCharacterCount() const;
    void SetVisibleCharacters(int count) { visible = count; }
    int GetVisibleCharacters() const { return visible; }
    // Each character's box in the own space, for effects that move letters.
    std::vector<Rect> GetCharacterBoxes() const;
    void SetCharacterOffsets(std::vector<Vector2> offsets);

    void Draw(Painter& painter, const PaintState& state) override;
    void WhenCopied(const Component& sample) override;
    void WhenResized() override;

    FIELDS(Text, align, row, weight, wraps, fits, smallestSize, lineSpacing, outline, outlineWidth,
           shadow, shadowOffset)

private:
    struct Shaped;  // lines and glyphs of the text as it stands
    const Shaped& Shape() const;

    std::string text;
    float fontSize = 40;
    int visible = -1;
    std::vector<PicturePtr> sprites;
    std::vector<Vector2> characterOffsets;
    mutable std::shared_ptr<Shaped> shaped;
};
