// What the route page says about special props.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "ui/widgets/ImageSlot.h"

class LocalizedText;
struct MergePropData;

// How a tool is used, in words and a picture. Hidden for other props.
class PropDescArea : public Component {
public:
    Ref<LocalizedText> tyepDescriptionLocalize;
    Ref<Image> descImage;
    HAS_FIELDS

    void ApplyInfo(const MergePropData& prop);
    void OnRelease() { picture.Release(); }

private:
    void ResizeArea();
    ImageSlot picture;
};

// A line for batteries and for gifts of choice. Hidden for other props.
class MergeRouteType18Area : public Component {
public:
    Ref<LocalizedText> itemDescLocalize;
    HAS_FIELDS

    void ApplyInfo(const MergePropData& prop);
};
