// The grand prize of the park, with the faces of all who have won it.
#pragma once

#include <vector>

#include "rewards/panels/ShopRewardPanel.h"

class HeadPortrait;
class LocalizedText;

class AmusementParkFinalRewardPanel : public ShopRewardPanel_IAP {
public:
    Ref<LocalizedText> otherPlayerLocalize;
    Ref<SceneObject> onlyOneWinText;
    std::vector<Ref<HeadPortrait>> headPortraits;  // the player's first
    HAS_FIELDS

    void OnInit(bool automatic) override;
    void OnShow(RewardArea& rewardArea, Action<> onShowComplete) override;
};
