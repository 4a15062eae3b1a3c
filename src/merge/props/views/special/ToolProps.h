// Tools that are figures, with a skin for each of their levels.
#pragma once

#include "merge/props/Prop.h"
#include "tables/items/MergeItemData.h"
#include "ui/MaskToken.h"

class Skeleton;

class ToolFigure : public Prop {
public:
    Ref<Skeleton> skeleton;
    HAS_FIELDS

    void SetGray(float) override {}

protected:
    // The skin's name ends with the level.
    void Dress(const char* skin, const char* clip);
    // For those that a tap uses up: touches wait while its last clip plays, then `effect` runs and
    // it leaves the board.
    void Spend(const MergeItemData& item, GlobalMaskReason reason, Action<> effect);

    MaskToken mask;
};

class CameraProp : public ToolFigure {
public:
    void Initialize(PropLogic& propLogic) override;
};

// A tap lets time pass for the whole board.
class HourglassProp : public ToolFigure {
public:
    void Initialize(PropLogic& propLogic) override;
    bool OnClick() override;
};

// A tap spreads extra uses over the board's generators.
class MagicWandProp : public ToolFigure {
public:
    void Initialize(PropLogic& propLogic) override;
    bool OnClick() override;
};
