// Marks the background of a screen that leaves nothing to be seen of the screens beneath it. They
// stay active, but their counters are no places to fly to.
//
//   <Image anchor="full" picture="CakeAtlas[sky]" also="OpaqueBackground"/>
#pragma once

#include "engine/scene/Component.h"

class OpaqueBackground final : public Component {
public:
    // Whether an active one is drawn over the object.
    static bool Hides(const SceneObject& object);
};
