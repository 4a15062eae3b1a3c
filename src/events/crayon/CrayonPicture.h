// The picture in the crayon menu: one path for each stage, and the crayon that draws the next one.
#pragma once

#include <vector>

#include "engine/base/Action.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

class Particles;
class UICrayonPathReveal;

class CrayonPicture : public Component {
public:
    std::vector<Ref<UICrayonPathReveal>> pathRevealItems;  // by stage
    Ref<Transform> crayonStick;                            // its pivot is its tip
    Ref<Particles> pathRevealFinishParticle;
    HAS_FIELDS

    // The first `count` paths are whole and the others unseen; a drawing under way stops.
    void ShowPaths(int count);
    // Draws one path and lets it sparkle; then `drawn` runs, at once when there is no such path.
    void Draw(int index, Action<> drawn);

private:
    void Sparkle(const Transform& path);
};
