// Draws text in a rectangle. Sizes and line counts are valid right after SetText.
//
// Tags: <color=#rrggbb>..</color>, <b>..</b>, <size=120%>..</size>, <voffset=0.1em>..</voffset>,
// <br>, <sprite=0> or <sprite name="coin"> for a picture within the line.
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
    bool fits = false;  // shrinks down to `smallestSize` until the text is inside
    float smallestSize = 18;
    float lineSpacing = 1;
    Colour outline{0, 0, 0, 0};  // a coloured rim, as wide as `outlineWidth`
    float outlineWidth = 0;
    Colour shadow{0, 0, 0, 0};
    Vector2 shadowOffset{0, -4};

    // Sets the pictures for <sprite=0>, <sprite=1> ... A sprite named in a tag is looked up here
    // first, then in GeneralAtlas.
    void SetSprites(std::vector<PicturePtr> to);

    int GetLineCount() const;
    Vector2 GetPreferredSize() const override;             // without wrapping
    float GetPreferredHeight(float width) const override;  // wrapped at that width
    // How many characters are shown, for typing text out; -1 shows all. Tags do not count.
    int GetCharacterCount() const;
    void SetVisibleCharacters(int count) { visible = count; }
    int GetVisibleCharacters() const { return visible; }
    // Returns the font size actually used, which is smaller where `fits` has shrunk the text.
    float GetShownSize() const;
    // Returns each character's box in local space, for effects that move letters.
    std::vector<Rect> GetCharacterBoxes() const;
    // Applies a matrix to each character, in local space.
    void SetCharacterShapes(std::vector<Matrix> shapes) { characterShapes = std::move(shapes); }

    void Draw(Painter& painter, const PaintState& state) override;
    void WhenCopied(const Component& sample) override;

    FIELDS(Text, align, row, weight, wraps, fits, smallestSize, lineSpacing, outline, outlineWidth,
           shadow, shadowOffset)

private:
    struct Reading;  // letters and glyphs of the text, for every size
    struct Setting;  // where they stand in the rectangle
    const Reading& Read() const;
    const Setting& Set() const;
    float HeightOf(std::size_t lines, float size) const;
    void DrawLetters(Painter& painter, const PaintState& state, const struct Stroke& stroke) const;

    std::string text;
    float fontSize = 40;
    int visible = -1;
    std::vector<PicturePtr> sprites;
    std::vector<Matrix> characterShapes;
    mutable std::shared_ptr<const Reading> reading;
    mutable std::shared_ptr<const Setting> setting;
    float wantedPixels = 0;  // size of the letters on the screen in the last frame
    float drawnPixels = 0;   // the size that their pictures were made for
};
