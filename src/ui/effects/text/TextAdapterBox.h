// A speech bubble or hint that is as large as its text needs, within limits.
#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Text;
class Transform;

class TextAdapterBox : public Component {
public:
    Ref<Transform> box;
    Ref<Text> text;
    float textMaxWidth = 600, textMaxHeight = 1000;
    float boxMinWidth = 600, boxMinHeight = 190;
    float boxMaxWidth = 600, boxMaxHeight = 1000;
    float boxLeftPadding = 10, boxRightPadding = 10;
    float boxTopPadding = 50, boxBottomPadding = 50;
    HAS_FIELDS

    // A term of the language tables; the box follows in the next frame.
    void SetText(const std::string& content);
    void Refresh();
    void EachFrame() override;

private:
    bool deferredRefresh = false;
};
