// Other events may pay the carousel's tokens. A tap on such a reward opens this box, which says what
// they are good for.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class DelayButton;
class FormShowing;
class LocalizedText;
class PromptBox;
struct MergeItemData;

class WheelTokenPrompt : public Component {
public:
    Ref<PromptBox> box;
    Ref<LocalizedText> title, info;
    HAS_FIELDS

    void OnOpen(FormShowing& showing);
    // Shows the button if the reward is such a token, and hides it otherwise.
    void Offer(DelayButton& button, const MergeItemData& reward);
    void ShowAt(Vector2 worldPosition);

private:
    bool hasPicture = false;
};
