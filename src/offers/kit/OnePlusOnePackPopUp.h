// The base of popups that offer a package and the same again for free. The subclass keeps the cycle's
// value: 0 nothing taken, 1 the sale package, 2 the normal one; the free claim sets it back to 0.
#pragma once

#include <cstdint>

#include "offers/kit/PackPopup.h"
#include "tables/ProductNameType.h"

class DelayButton;
class ItemRow;
class ShineEffect;
class Skeleton;
class Transform;

class OnePlusOnePackPopUp : public PackPopup {
public:
    Ref<ItemRow> freeItems;
    Ref<DelayButton> claimFreeRewardButton;
    Ref<Skeleton> lockSpineOnFreeRewardButton;
    Ref<Transform> FreeMarkRoot;    // optional
    Ref<ShineEffect> shinnyEffect;  // on that mark
    HAS_FIELDS

    void OnPopUpAnimCompleted() override;

protected:
    virtual int GetPackEverBought() = 0;
    virtual void SetPackEverBought(int value) = 0;
    virtual ProductNameType GetSalePack() = 0;  // for who has never taken an offer
    virtual ProductNameType GetNormalPack() = 0;
    virtual ProductNameType GetPackAccordingToID(int value) = 0;  // the free one
    virtual std::int64_t GetPackEndTime() = 0;

    ProductNameType Product() final;
    std::int64_t EndTime() final { return GetPackEndTime(); }
    void OnOpen(const Value& userData) override;
    void OnTaken() override;
    void PresentRewards() override;

private:
    void ClaimFree();
};
