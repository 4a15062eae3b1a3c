// A battery, which charges like a generator. Its bar shows how often it can still be tapped.
#pragma once

#include "merge/props/Prop.h"

class Skeleton;

class BatteryProp : public Prop {
public:
    Ref<Skeleton> skeleton;
    Ref<Transform> chargeBarMask, chargeBar;
    Ref<Transform> charge2Line, charge1Line;  // where the bar ends with two charges, and with one
    HAS_FIELDS

    void Initialize(PropLogic& propLogic) override;
    void SetGray(float) override { SetCharging(true); }
    void SetNormal() override { SetCharging(false); }

private:
    void SetCharging(bool on);
    bool charging = true;
};
