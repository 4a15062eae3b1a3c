// The gate board's collection book, its button on the board, and the page of one prop.
#pragma once

#include "events/gateboard/GateboardActivityManager.h"
#include "events/kit/screens/EventCollectionScreens.h"
#include "events/kit/screens/OfEvent.h"
#include "ui/popups/Popup.h"

class LocalizedText;
class PropIcon;

class GateboardCollectionEntrance
    : public OfEvent<GateboardActivityManager, EventCollectionEntrance> {};

// The reward of the whole book waits for claim-all.
class GateBoardCollectionPanel : public OfEvent<GateboardActivityManager, EventCollectionPanel> {
    bool TryClaimFinalReward() override { return false; }
};

class GateBoardCollectionSlot : public OfEvent<GateboardActivityManager, PagedCollectionSlot> {
    void ShowPage() override;
};

// Its user data is the prop's id.
class GateboardCollectionDetailPanel : public Popup {
public:
    Ref<LocalizedText> propNameLocale, propDescLocale;
    Ref<PropIcon> propImg;
    HAS_FIELDS

private:
    void OnOpen(const Value& userData) override;
};

// Presents a newly reached prop, whose id is its user data, until the player taps.
class GateboardNewPropMenu : public Popup {
public:
    Ref<PropIcon> rewardImage;
    HAS_FIELDS

private:
    void OnOpen(const Value& userData) override;
};
