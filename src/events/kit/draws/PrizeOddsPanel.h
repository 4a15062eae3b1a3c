// The list of chances behind a draw's question mark. Each event says what is in it.
#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "events/kit/draws/LingeringPopup.h"
#include "events/kit/draws/PrizeOdds.h"

class RockPartyItemSlot;
class SceneObject;
class Text;

class PrizeOddsRow : public Component {
public:
    std::vector<Ref<RockPartyItemSlot>> rewardIcons;
    Ref<Text> probabilityText;
    Ref<SceneObject> alreadyGotMark, critBg;
    HAS_FIELDS

    void ApplyData(const PrizeOdds& odds);
    void OnRelease();
};

class PrizeOddsPanel : public LingeringPopup {
public:
    Ref<SceneObject> contentRoot;  // its first child is the row template
    HAS_FIELDS

    void OnRelease() override;

protected:
    void ShowOdds(const std::vector<PrizeOdds>& list);
};
