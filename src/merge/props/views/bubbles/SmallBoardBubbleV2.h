// A bubble of an event's board. It holds a reward that is no prop of that board, and a tap pays it.
#pragma once

#include "merge/props/views/DefaultProp.h"

class SmallBoardBubbleV2 : public DefaultProp {
public:
    Ref<Text> numText;
    HAS_FIELDS

    void Initialize(PropLogic& propLogic) override;
    void StartIdle() override;
    bool OnClick() override;

private:
    std::string GetPictureAddress() const override;
};
