// The darkened screen of a tutorial step. It has two focus holes, which are drawn, and apart from
// them two input holes, which alone let touches through. A transparent mask still blocks.
//
// It is drawn as a grid of vertices that is dense only along the holes' edges, so a moving hole
// costs a few hundred distances a frame and no texture.
#pragma once

#include <array>

#include "engine/draw/Graphic.h"
#include "engine/draw/Painter.h"
#include "engine/motion/Tween.h"
#include "guide/layer/GuideTargetArea.h"

class MergeGuideBg : public Graphic {
public:
    enum class Effect {
        None,
        Focus,  // shrinks in from far outside
        Move    // glides from where the hole is
    };
    static constexpr float EffectSeconds = 0.5f;

    MergeGuideBg() { colour = Colour::Hex(0x2a170c, 0); }

    // Setting a first hole closes the second one of its kind, unless it glides.
    void SetLogicTargetArea(GuideTargetArea area);
    void SetSecondLogicTargetArea(GuideTargetArea area);
    // False when the area cannot be placed; the hole is closed then.
    bool SetVisualTargetArea(GuideTargetArea area, Effect effect, float cornerRadius);
    bool SetSecondVisualTargetArea(GuideTargetArea area, Effect effect);
    void ResetSecondVisualFocusTarget() { SetSecondVisualTargetArea({}, Effect::None); }
    void VisualFocusScaleOut() { ScaleOut(focus[0]); }
    void SecondVisualFocusScaleOut() { ScaleOut(focus[1]); }
    void SetEdge(float softness) { edge = softness; }
    // Closes the input holes. The focus holes stay where they are drawn, for the next step to glide
    // from.
    void ClearTargetAreaBindings();

    // True outside both input holes; their borders count as inside.
    bool IsRaycastLocationIgnoredByGuide(Vector2 screenPoint) const;
    // In the mask's own space, as of now; index 0 or 1.
    std::optional<Rect> GetInputHole(int index) const;
    Rect GetFocusHole(int index) const;
    // For the console: the input holes, and the focus holes.
    std::string GetDebugString() const;
    std::string GetDebugString2() const;

    bool Covers(Vector2 local) const override;
    void Draw(Painter& painter, const PaintState& state) override;

private:
    struct FocusHole {
        GuideTargetArea area;
        Rect start;  // at progress 0, and all there is without an area
        float progress = 1;
        Tween tween;
    };
    // All that the mesh depends on.
    struct Shape {
        Rect screen, first, second;
        float radius = 0, edge = 0;
        Colour colour;
        bool operator==(const Shape&) const = default;
    };

    bool Bind(FocusHole& hole, GuideTargetArea area, Effect effect);
    void Freeze(FocusHole& hole);
    void ScaleOut(FocusHole& hole);
    Rect PlaceOf(const FocusHole& hole) const;
    bool IsInInputHole(Vector2 local) const;
    void BuildMesh();

    std::array<GuideTargetArea, 2> input;
    std::array<FocusHole, 2> focus;
    float radius = 0, edge = 0;
    Shape meshShape;
    std::vector<Vertex> vertices;
    std::vector<int> indices;
};
