// What the order bar asks of the card of an order, beyond what it asks of any unit.
#pragma once

class Transform;

class IOrderCard {
public:
    virtual ~IOrderCard() = default;
    // What the card shows now. While its order is being served it keeps this look, which decides its
    // place in the row, although the feature has let go of the order.
    virtual bool IsTimeLimitedShown() const = 0;
    virtual bool IsStackedPackShown() const = 0;
    virtual void ResetBG(bool forceTimeLimited) = 0;
    // Moves the customer down, out of sight, while `cover` stands over their head.
    virtual void MakeWayFor(const Transform& cover) = 0;
    // What the tutorial points at.
    virtual Transform* GetClaimButtonTrans() const = 0;
    virtual Transform* GetFirstTargetTrans() const = 0;
};
