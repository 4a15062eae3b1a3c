// Covers the air drop's main menu while a milestone is claimed: its helicopter comes forward, waits
// for a tap and flies off.
#pragma once

#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

class DelayButton;
class GroupAlpha;
class Skeleton;
class Transform;

class AirDropActivityMainMenuHeliRoot : public Component {
public:
    Ref<GroupAlpha> maskCanvasGroup;
    Ref<Skeleton> mountedHelicopter;
    std::vector<Ref<Transform>> stepObjects;
    Ref<DelayButton> fullScreenCloseButton;
    HAS_FIELDS

    // Takes the place of `helicopter`, which is hidden meanwhile.
    void StartClaimPresentation(Skeleton& helicopter, int tier, Action<> completion);
    // Ends the presentation without running its `completion`.
    void Close();

private:
    void PlayExitAnimationAndClose(const Action<>& completion);

    Tween arrival;
};
