// Speech bubbles that pop up over props and say what could be done next. The board's indicator
// manager decides which of them show.
#pragma once

#include "engine/base/Geometry.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class DelayButton;
class PropIcon;
class PropLogic;

// Shows a prop: over an instrument, the material that would go into it.
class BubbleIndicatorBase : public Component {
public:
    static constexpr float TOTAL_LIFE_TIME = 2;  // seconds

    Ref<PropIcon> imageOnBubble;
    HAS_FIELDS

    // It stays where the target stands now.
    virtual void ShowBubbleOnTargetPropLogic(PropLogic& target, int propId);
    virtual void HideBubble();  // shrinks away
    virtual void InstantHideBubble();
    // Lets its life run out. One that nobody updates stays until it is hidden.
    void OnUpdate(float elapseSeconds);
    bool IsAlive() const { return lifeTime > 0; }

    virtual void OnInit() {}
    virtual void OnRelease() { InstantHideBubble(); }

protected:
    virtual float DelayTime() const { return 0.33f; }
    static Vector2 PlaceOf(const PropLogic& prop);  // in the world

    float lifeTime = 0;
};

// Over a material that no instrument on the board takes: the instrument that it needs.
class InstrumentBubbleIndicator : public BubbleIndicatorBase {
public:
    Ref<SceneObject> exclamationMark;
    HAS_FIELDS

    void ShowBubbleOnTargetPropLogic(PropLogic& target, int propId) override;
    void ShowExclamationMark();  // it is there, and busy
    void SetImageHalfTrans();    // it is not on the board
};

// Over an instrument that is ready: its dish, and a button that starts it.
class FastCookingBubbleIndicator : public BubbleIndicatorBase {
public:
    Ref<DelayButton> fastCookButton;
    HAS_FIELDS

    void ShowBubbleOnTargetPropLogic(PropLogic& instrument, int dishId) override;
    void HideBubble() override;
    void InstantHideBubble() override;
    void OnInit() override;

private:
    float DelayTime() const override { return 0.13f; }
    void OnFastCookButtonClicked();

    Ref<PropLogic> targetPropLogicCache;
};
