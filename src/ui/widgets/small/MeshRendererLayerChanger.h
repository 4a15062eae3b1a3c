// Gives what a layout draws its place among the layers, from the moment when it is created.
#pragma once

#include "engine/draw/DrawOrder.h"
#include "engine/scene/SceneObject.h"

class MeshRendererLayerChanger : public Component {
public:
    int sortingOrder = 0;
    FIELDS(MeshRendererLayerChanger, sortingOrder)

    void WhenCreated() override { GetObject().FindOrAdd<DrawOrder>().order = sortingOrder; }
};
