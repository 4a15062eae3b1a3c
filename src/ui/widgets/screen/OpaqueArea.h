// Marks a picture that leaves nothing to be seen of the screens beneath it: a background, or a title
// that reaches up to their counters. Those stay active, but are no places to fly to.
//
//   <Image anchor="full" picture="CakeAtlas[sky]" also="OpaqueArea"/>
#pragma once

#include "engine/scene/Component.h"

class OpaqueArea final : public Component {
public:
    // Whether an active one is drawn over the object's position.
    static bool Hides(const SceneObject& object);
};
