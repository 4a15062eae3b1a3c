// The view of an attachment: a picture over or beneath the prop.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Image;

class PropAttachment : public Component {
public:
    Ref<Image> image;
    HAS_FIELDS
};
