// A prop that belongs in the storage of generators floats between two marks, until it is moved.
#pragma once

#include "engine/assets/Assets.h"
#include "engine/motion/Tween.h"

class GeneratorStorageMaterialEffect {
public:
    GeneratorStorageMaterialEffect(Component& view, SceneObject& body);
    ~GeneratorStorageMaterialEffect();
    GeneratorStorageMaterialEffect(const GeneratorStorageMaterialEffect&) = delete;
    GeneratorStorageMaterialEffect& operator=(const GeneratorStorageMaterialEffect&) = delete;

    // Back to where it began.
    void StopFloating();

private:
    Tween floating;
    AssetRequest backgroundMark, foregroundMark;
};
