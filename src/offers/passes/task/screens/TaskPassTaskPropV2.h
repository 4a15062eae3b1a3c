// The card of one quest.
#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "ui/widgets/ImageSlot.h"

class Image;
class LocalizedText;
class SceneObject;
class SimpleSlider;
class Text;

class TaskPassTaskPropV2 : public Component {
public:
    Ref<Image> taskPassTaskTypeImage;
    Ref<LocalizedText> taskDescriptionLocalize;
    Ref<SimpleSlider> progressSlider;
    Ref<Text> pointText, bonusPointText;
    Ref<SceneObject> bonusRoot;
    Ref<SceneObject> MergeStyle;  // marks a quest that pays again and again
    Ref<SceneObject> finishedMask;
    HAS_FIELDS

    // A card for each quest, in copies of the parent's first child.
    static void FillCards(SceneObject& parent, const std::vector<int>& taskIDs);
    void ApplyInfo(int taskID);

private:
    ImageSlot icon;
};
