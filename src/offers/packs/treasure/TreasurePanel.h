// The next steps of an endless treasure. The first slot is claimed; then the others move up along the
// places that the layout gave them, and it comes back at the end with a further step.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "tables/items/MergeItemData.h"
#include "ui/popups/Popup.h"

class DelayButton;
class ItemRow;
class LocalizedText;
class Particles;
class SceneObject;
class Skeleton;
class Transform;
class TreasureChain;
struct EndlessTreasureStep;

class TreasureSlot : public Component {
public:
    Ref<ItemRow> items;
    Ref<DelayButton> purchaseBtn;
    Ref<LocalizedText> label;
    Ref<Skeleton> lockIcon;
    Ref<SceneObject> productBackground, background_free2;
    Ref<Transform> purchasedMarkTrans;  // optional
    Ref<SceneObject> arrow;             // optional: leads here from the slot before
    Ref<Particles> claimEffect;
    HAS_FIELDS

    // `isPaid`: free, or its key is held.
    void Show(const EndlessTreasureStep& step, bool isPaid);
    void ShowClaimed();
};

class TreasurePanel : public Popup {
public:
    std::vector<Ref<TreasureSlot>> slots;  // the present step first
    HAS_FIELDS

protected:
    virtual TreasureChain& Chain() = 0;
    virtual std::string Source() const = 0;
    virtual std::string LockedHint() const = 0;
    // Whether the free step of that level has the second background.
    virtual bool HasSecondBackground(int /*level*/) const { return false; }
    // Whether an offer is locked until it is taken, also when its turn has come.
    virtual bool LocksOffers() const { return false; }
    virtual void FlyRewards(const std::vector<MergeItemData>& rewards,
                            const std::vector<Vector2>& from);

    bool CanOpen() override;
    void OnOpen(const Value& userData) override;

private:
    void Fill(bool skipAnim);
    void OnSlotClicked(TreasureSlot& slot);
    // The player owns the rewards at once; the slot shows it once its lock is off, if it has one.
    void TakeReward(bool isLocked);
    void ShowClaim(const std::vector<MergeItemData>& rewards);
    void MoveForward();

    std::vector<Vector2> places;
};
