// The rebate board. Its tutorial has the player drop a prop and merge it.
#pragma once

#include <span>

#include "engine/base/Action.h"
#include "events/kit/scene/EventMainBoard.h"
#include "events/kit/screens/OfEvent.h"
#include "events/rebate/RebateActivityModel.h"
#include "guide/GuideStep.h"

class RebateActivityMainBoard : public OfEvent<RebateActivityModel, EventMainBoard> {
public:
    static std::span<const GuideStep> GuideRows();

protected:
    bool CanOpen() override;
    void OnBoardOpened() override;
    bool BeginGuide(const Action<>& finished) override;
};
