/*
 * Shows a list of rewards as slots that grow in one by one, and fits the panel to their number.
 * WhenCreated() keeps the laid-out size before OnOpen() can replace it. The slots have to exist
 * before the size is chosen, since GetFittingSize() counts them; OnRelease() clears them for the
 * next opening.
 */
#include "events/kit/panels/EXCVStyleUnclaimedRewardPanel.h"

#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/util/Children.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/ItemSlot.h"

FIELDS_OF_AFTER(EXCVStyleUnclaimedRewardPanel, Popup, confirmButton, itemSlotTemplate, itemSlotRoot,
                oneRowRef | MayBeMissing)

namespace {
constexpr std::size_t SlotsInARow = 4;
constexpr float FirstSlotDelay = 0.15f;
constexpr float SlotInterval = 0.05f;
constexpr float SlotSeconds = 0.25f;
}  // namespace

void EXCVStyleUnclaimedRewardPanel::WhenCreated() {
    Popup::WhenCreated();
    fullSize = cachedTransform->GetSize();
}

void EXCVStyleUnclaimedRewardPanel::OnOpen(const Value& userData) {
    Bind(confirmButton, &EXCVStyleUnclaimedRewardPanel::OnCloseClicked);
    // User data that holds no reward list gives an empty one, and the panel then opens without
    // slots.
    ShowRewardList(userData.Or(std::vector<MergeItemData>()));
    if (oneRowRef) cachedTransform->SetSize(GetFittingSize());
}

Vector2 EXCVStyleUnclaimedRewardPanel::GetFittingSize() const {
    // Up to 4 slots take the one-row size, 5 or more the full size, which also undoes the shrink
    // of an earlier opening.
    return oneRowRef && itemSlotList.size() <= SlotsInARow ? oneRowRef->GetSize() : fullSize;
}

void EXCVStyleUnclaimedRewardPanel::ShowRewardList(const std::vector<MergeItemData>& rewards) {
    const int count = static_cast<int>(rewards.size());
    for (int i = 0; auto* slot : GameUtility::AddChild(*itemSlotRoot, *itemSlotTemplate, count)) {
        itemSlotList.push_back(slot);
        slot->OnInit(rewards[i]);
        slot->GetTransform().SetScale(0);
        // The first slot waits 0.15, the fourth 0.15 + 3 * 0.05 = 0.30. The index moves on here,
        // after its last use for this slot.
        Motion::Scale(*slot, 1, SlotSeconds)
            .Delay(FirstSlotDelay + SlotInterval * i++)
            .Ease(Ease::OutBack);
    }
}

void EXCVStyleUnclaimedRewardPanel::OnRelease() {
    for (auto& slot : std::exchange(itemSlotList, {})) {
        slot->OnRelease();
        slot->GetObject().Destroy();
    }
    Popup::OnRelease();
}
