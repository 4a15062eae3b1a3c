// Half an hour in which marked orders bring an egg full of energy. Nothing starts it.
#pragma once

#include <cstdint>

#include "engine/scene/Component.h"
#include "merge/orders/cards/MergeTaskUnit.h"
#include "ui/popups/Popup.h"

class CountdownTimer;
class DelayButton;
class GroupAlpha;
class Particles;
class Skeleton;
class Transform;

namespace TLTaskExtraRewardManager {
constexpr int DurationSeconds = 1800;

inline bool CheckStart() {
    return false;
}
void SetLastTimeStartTimeStamp(std::int64_t start);
std::int64_t GetTLEnd();
bool IsInEvent();
bool IsInEvent(int orderID);
int EggSize(int orderScore);  // 1 to 3
int DrawEnergy(int orderScore);
}  // namespace TLTaskExtraRewardManager

// The egg on an order's card.
class MergeTaskUnitTLTERRoot : public Component, public IOrderCardPart {
public:
    Ref<Transform> contentOffset, upperRef_forOffset, lowerRef_ForOffset;
    Ref<Transform> boxRoot;
    Ref<Skeleton> eggSkeleton;  // skins egg1 to egg3; clips idle, active, open
    Ref<Particles> appearEffect;
    Ref<CountdownTimer> TLTER_countdownTimer;
    HAS_FIELDS

    void OnCardSpawn(MergeTaskUnit& card) override;
    void OnOrderServed() override;
    void OnCardUnspawn() override;
    void EachFrame() override;
    void AnimateShowTLTER_root();
    // Hangs the egg higher or lower on its card.
    void UpdateOffset(bool toUpperVersion);

private:
    void Show();

    int orderID = 0;
};

// Whichever way it is closed, its machine hatches an egg, and trails carry eggs to the cards.
class TLTERStartMenu : public Popup {
public:
    Ref<DelayButton> goButton;
    Ref<Skeleton> machineSkeleton;  // clips idle, click
    Ref<Transform> eggTrans;
    Ref<GroupAlpha> windowRoot;
    std::vector<Ref<Transform>> trailGOList;  // each rests at its parent's origin
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void OnTimeOver() override;

private:
    void SendTrails();

    bool isHatching = false;
};
