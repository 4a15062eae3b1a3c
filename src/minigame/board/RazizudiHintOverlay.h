// Dims the screen, lifts out the cells that a hint is about and explains it. The only way on is a
// tap, which asks for the hint to be carried out.
#pragma once

#include "engine/data/Fields.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "minigame/board/DelayedCall.h"

class DelayButton;
class LocalizedText;
class RazizudiBoardView;
class RazizudiCellCopies;
class RazizudiGame;
struct RazizudiHintResult;

class RazizudiHintOverlay : public Component {
public:
    static constexpr float DimTargetAlpha = 0.75f, FadeDuration = 0.3f;

    Ref<Image> dimImage;
    Ref<RazizudiCellCopies> cellRoot;
    Ref<LocalizedText> descLocalize;
    Ref<Transform> tapToContinueRoot;
    Ref<DelayButton> tapToApplyButton;
    HAS_FIELDS

    // `apply` runs once at most, and not for a tap during the fade-in.
    void Show(const RazizudiHintResult& hint, const RazizudiBoardView& board,
              const RazizudiGame& game, Action<> apply);
    void Hide();
    void HideImmediate();
    bool IsVisible() const { return isVisible; }

private:
    void BuildHighlights(const RazizudiHintResult& hint, const RazizudiBoardView& board,
                         const RazizudiGame& game);
    GroupAlpha& Group() const;

    bool isVisible = false;
    DelayedCall arming;
    Action<> applyRequested;  // empty while a tap does nothing
};
