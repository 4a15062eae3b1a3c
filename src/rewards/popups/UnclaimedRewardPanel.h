// What the player won in an event and did not collect. However it is closed, the rewards are
// theirs.
//
//   GameManager::UI->ShowUIFormWithGlobalMask<UnclaimedRewardPanel>(
//       On(this, [=](UnclaimedRewardPanel& panel) { panel.SetUnclaimedRewards(rewards, "Parrot");
//       }));
//
// With `true` as user data it only shows them.
#pragma once

#include "plugins/popups/UnclaimedRewards.h"
#include "ui/popups/PopupMenuForm.h"

class DelayButton;
class SimpleItemSlot;

class UnclaimedRewardPanel : public PopupMenuForm,
                             public IUnclaimedRewardForm,
                             public ICustomOnEscapeBtnClicked {
public:
    Ref<DelayButton> closeButton, confirmButton;
    Ref<SimpleItemSlot> itemSlotTemplate;
    Ref<SceneObject> itemSlotRoot;
    HAS_FIELDS

    void SetUnclaimedRewards(const std::vector<MergeItemData>& rewards,
                             const std::string& source) override;
    void OnEscapeBtnClicked() override { Claim(); }

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnRelease() override;

private:
    void Claim();
    void ApplyRewards();
    std::vector<MergeItemData> rewardItemDataListCache;
    std::string source;
    bool skipApplyReward = false;
};
