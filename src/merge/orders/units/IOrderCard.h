// What the order bar asks of the card of an order, beyond what it asks of any unit.
#pragma once

class Transform;

class IOrderCard {
public:
    virtual ~IOrderCard() = default;
    // The kind of card that is shown. Neither it nor its place changes while the order is served.
    virtual bool IsTimeLimitedShown() const = 0;
    virtual bool IsStackedPackShown() const = 0;
    virtual void ResetBG(bool forceTimeLimited) = 0;
    // Moves the customer down, out of sight, while `cover` stands over their head.
    virtual void MakeWayFor(const Transform& cover) = 0;
    // Targets for the tutorial and for hints.
    virtual Transform* GetClaimButtonTrans() const = 0;
    virtual Transform* GetFirstTargetTrans() const = 0;
};
