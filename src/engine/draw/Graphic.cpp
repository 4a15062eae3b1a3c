/*
 * By default a graphic covers its whole rectangle; copying takes colour, touches and grey but
 * leaves the tint alone.
 */
#include "engine/draw/Graphic.h"

#include "engine/scene/Transform.h"

bool Graphic::Covers(Vector2 local) const {
    return GetTransform().GetRect().Contains(local);
}

void Graphic::WhenCopied(const Component& sample) {
    auto& from = static_cast<const Graphic&>(sample);
    colour = from.colour;
    takesTouches = from.takesTouches;
    grey = from.grey;
}
