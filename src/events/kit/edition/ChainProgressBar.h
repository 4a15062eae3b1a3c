// The bar above an edition's board, with a node for each level of the chain. A node lights up once
// its prop was made; a new prop's picture flies from the board into its node while the bar fills.
// Layout style: "chain-bar".
#pragma once

#include <span>
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Slider.h"

class EditionManager;
class Particles;
class PropIcon;
class ScrollView;
class Slider;

class ChainProgressBarNode : public Component {
public:
    Ref<PropIcon> backImage, frontImage;  // the silhouette, and the prop
    Ref<SceneObject> lockSkeleton;
    Ref<SceneObject> flyer;  // the new prop's picture on its way here
    HAS_FIELDS

    void SetProp(int propID);
    void SetToOn() { Show(true, true); }
    void SetToOff() { Show(true, false); }
    void SetToLocked() { Show(false, false); }

private:
    void Show(bool isReachable, bool isReached);
};

class ChainProgressBar : public Component {
public:
    Ref<ScrollView> scrollRect;
    Ref<Slider> progressSlider;
    Ref<ChainProgressBarNode> nodeSample;  // its copies stand along the slider
    Ref<PropIcon> flyImage;
    Ref<Particles> reachEffect;
    HAS_FIELDS

    void OnInit();
    virtual void Refresh(bool withAnim);
    virtual void OnRelease();
    const std::vector<Ref<ChainProgressBarNode>>& GetNodes() const { return progressNodes; }

protected:
    virtual EditionManager& Event() const = 0;
    // How full the bar is with no level, with the first one, and so on; there is a node for each.
    virtual std::span<const float> SliderValues() const = 0;
    // Where the view stands, 0 to 1, while this node is the highest one reached.
    virtual float ScrollPosition(int highestIndex) const = 0;
    virtual float FlySeconds() const = 0;
    virtual bool IsLocked(int /*index*/) const { return false; }
    // The bar shows the present state, after an animation or without one.
    virtual void OnRefreshed(bool /*wasAnimated*/) {}

private:
    void BuildNodes();
    int ShowNodes();
    void FlyIn(int index);
    void Reach(int index);

    std::vector<Ref<ChainProgressBarNode>> progressNodes;
    Tween filling;
};
