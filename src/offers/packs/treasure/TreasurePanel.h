// The next steps of an endless treasure. The first slot is claimed; then the others move up along the
// places that the layout gave them, and it comes back at the end with a further step.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "ui/popups/Popup.h"

class DelayButton;
class ItemRow;
class LocalizedText;
class Particles;
class SceneObject;
class Skeleton;
class TreasureChain;
struct EndlessTreasureStep;

class TreasureSlot : public Component {
public:
    Ref<ItemRow> items;
    Ref<DelayButton> purchaseBtn;
    Ref<LocalizedText> label;
    Ref<Skeleton> lockIcon;
    Ref<SceneObject> productBackground;
    Ref<Particles> claimEffect;
    HAS_FIELDS

    // `isPaid`: free, or its key is held.
    void Show(const EndlessTreasureStep& step, bool isPaid);
};

class TreasurePanel : public Popup {
public:
    std::vector<Ref<TreasureSlot>> slots;  // the present step first
    HAS_FIELDS

protected:
    virtual TreasureChain& Chain() = 0;
    virtual std::string Source() const = 0;
    virtual std::string LockedHint() const = 0;

    bool CanOpen() override;
    void OnOpen(const Value& userData) override;

private:
    void Fill(bool skipAnim);
    void OnSlotClicked(TreasureSlot& slot);
    void TakeReward();
    void MoveForward();

    std::vector<Vector2> places;
};
