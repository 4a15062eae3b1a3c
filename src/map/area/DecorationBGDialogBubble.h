// A speech bubble over an area, which goes again by itself.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class LocalizedText;

class DecorationBGDialogBubble : public Component {
public:
    Ref<Transform> scaleRoot, bg;
    Ref<LocalizedText> talkText;
    Ref<SceneObject> edge, triangleEdge;
    HAS_FIELDS

    void ShowTalk(const std::string& term, const Transform& dialogPosRef, bool dialogFaceLeft,
                  bool useTriangleEdge);
    void Hide();
};
