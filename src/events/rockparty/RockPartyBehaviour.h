// Plugs the barn dance into the map.
#pragma once

#include <cstdint>
#include <string>

#include "plugins/entrances/GeneralMapTopEntrance.h"

class CustomContentBehaviourCollection;
class SceneObject;

namespace RockPartyBehaviour {

void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
// The name with the skin of the player's period.
std::string GetSkinAssetName(const std::string& baseName);

}  // namespace RockPartyBehaviour

// Shows an alert while a draw waits.
class RockPartyEntrance : public GeneralMapTopEntrance {
public:
    Ref<SceneObject> alertObj;
    HAS_FIELDS

    std::string PopupPanelName() const override;
    std::int64_t EndTime() const override;
    void OnButtonClicked() override;
    void UpdateObj() override;
};
