// What the order bar asks of the card of an order, beyond what it asks of any unit.
#pragma once

class Transform;

class IOrderCard {
public:
    virtual ~IOrderCard() = default;
    // What it looks like now; it keeps its looks, and so its place, while it is being served.
    virtual bool IsTimeLimitedShown() const = 0;
    virtual bool IsStackedPackShown() const = 0;
    virtual void ResetBG(bool forceTimeLimited) = 0;
    // What of it stands under this shall not be seen half.
    virtual void MakeWayFor(const Transform& cover) = 0;
    // For those who point at it.
    virtual Transform* GetClaimButtonTrans() const = 0;
    virtual Transform* GetFirstTargetTrans() const = 0;
};
