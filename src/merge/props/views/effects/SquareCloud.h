// The cloud over a prop that the player's level does not reach yet.
#pragma once

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Image;
class Skeleton;

class SquareCloud : public Component {
public:
    Ref<Image> staticImage;
    Ref<Image> cornerImage;  // leaves the round corner of the board's frame free
    Ref<Skeleton> figure;
    HAS_FIELDS

    void SetToStaticImage(bool isInCorner);
    void BreakCloud(Action<> broken);
};
