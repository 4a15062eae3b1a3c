// The guide's portrait and the speech box with a step's tip, sized to the tip's lines.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "ui/MaskToken.h"

class LocalizedText;
class SceneObject;
class Skeleton;

class GuideTipBox : public Component {
public:
    Ref<Transform> portrait, textBox;
    Ref<Skeleton> guideCharacterSkeleton;
    Ref<LocalizedText> tipText;
    Ref<SceneObject> continueMark;  // "tap to continue"
    HAS_FIELDS

    // Pops in at a height above the screen's middle, and returns the seconds until it stands: fewer
    // when the portrait is there already, 0 for an empty term, which shows nothing.
    float Show(const std::string& term, float height, bool isClickToContinue);
    // The pictures that the next tips show for <sprite=0>, <sprite=1> ...
    void SetSprites(const std::vector<std::string>& addresses);
    void Hide();

    void WhenCreated() override;

private:
    void FitToLines(bool isClickToContinue);

    MaskToken openingMask;
    Living opening;
};
