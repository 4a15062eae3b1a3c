// A speech bubble beside a tapped icon. It points at its target, and its panel moves aside where it
// would leave the screen.
//
//   promptBox->SetText("Task.Locked");
//   promptBox->ShowPromptBox(PromptBoxShowDirection::Up, button->GetTransform().GetPosition());
//   promptBox->SetTriangleOffsetToMakeBoxInsideScreen(40);
//
// Any touch closes it, but for one of a button that it holds. It belongs to its form, which hides it
// when it closes and calls its OnRelease in its own.
#pragma once

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/base/Names.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class DelayButton;
class LocalizedText;

// On which side of its target a box stands.
#define PROMPT_BOX_DIRECTIONS(X) X(Up, 0) X(Down, 1) X(Left, 2) X(Right, 3)
NAMED_ENUM(PromptBoxShowDirection, PROMPT_BOX_DIRECTIONS)

class PromptBox : public Component {
public:
    Ref<Transform> body;  // stands `centerOffset` away from the target
    Ref<Transform> box;   // the panel
    Ref<Transform> triangleUp, triangleDown;
    PromptBoxShowDirection showDirection = PromptBoxShowDirection::Up;
    bool forbidShow = false;
    float centerOffset = 220;
    float triangelOffset = 0;  // of the panel from its pointer, along its edge, where it has room
    float boxMinWidth = 600, boxMinHeight = 190;
    float boxMaxWidth = 600, boxMaxHeight = 1000;
    float boxHorizontalPadding = 10, boxVerticalPadding = 50;
    HAS_FIELDS

    // `target` is in world units. A box that is shown starts anew.
    virtual void ShowPromptBox(PromptBoxShowDirection direction, Vector2 target);
    virtual void HidePromptBox();
    virtual void Refresh();
    virtual void OnRelease() {}
    void EachFrame() override;
    void WhenDisabled() override;
    // How far a box above or below its target keeps from the sides of the screen.
    void SetTriangleOffsetToMakeBoxInsideScreen(int padding);

protected:
    // Places the box at its target, still invisible; false when it must not be shown.
    bool BeginShow(PromptBoxShowDirection direction, Vector2 target);

private:
    float OffsetInsideScreen() const;
    int screenPadding = 10;
};

// With a sentence; the panel is as large as that needs.
class TextPromptBox : public PromptBox {
public:
    Ref<LocalizedText> promptText;
    float textMaxWidth = 600, textMaxHeight = 1000;
    HAS_FIELDS

    void SetText(const std::string& term);
    void SetParamValue(const std::string& value);  // its parameter "0"
    void Refresh() override;
};

class ButtonPromptBox : public PromptBox {
public:
    Ref<DelayButton> kickButton;
    HAS_FIELDS

    void Init(Action<> action);  // makes no sound of its own
};
