/*
 * Puts the pass's model behind the button: the panel name goes through the asset name modifier,
 * the end time comes from the model, and UpdateObj recounts the unclaimed rewards to set the red
 * dot and its number.
 */
#include "events/boardpass/SmallBoardPassMapTopEntrance.h"

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "events/boardpass/SmallBoardPassBehaviours.h"
#include "events/boardpass/SmallBoardPassModel.h"
#include "framework/events/EventComponent.h"

FIELDS_OF_AFTER(SmallBoardPassMapTopEntrance, GeneralMapTopEntrance, redPointObj, redPointNumText)

std::string SmallBoardPassMapTopEntrance::PopupPanelName() const {
    return SmallBoardPassBehaviours::AssetNameModifier(popUpPanelName);
}

std::int64_t SmallBoardPassMapTopEntrance::EndTime() const {
    return SmallBoardPassModel::Instance().GetEndTime();
}

void SmallBoardPassMapTopEntrance::UpdateObj() {
    const std::size_t count = SmallBoardPassModel::Instance().GetUnclaimedRewards().size();
    // Fires only when the dot is about to turn on or off; going from 2 rewards to 3 changes the
    // number alone.
    if (redPointObj->IsActiveSelf() != (count > 0))
        GameManager::Event->Fire(
            CommonEventType::SmallBoardActivityExtraEntranceHolderStatusChange);
    redPointObj->SetActive(count > 0);
    redPointNumText->SetText(std::to_string(count));
}
