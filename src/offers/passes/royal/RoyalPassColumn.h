// One level in the list of the royal pass. It shows the level that its row of the table leads to,
// and is reached once the player has left the row's own level behind.
#pragma once

#include "engine/base/Ref.h"
#include "offers/passes/columns/PassLevelColumn.h"

class RoyalPassMainMenu;
struct MergePlayerLevelData;

class RoyalPassColumn : public PassLevelColumn {
public:
    void OnInit(RoyalPassMainMenu& menu, const MergePlayerLevelData& row);
    int GetRowLevel() const;

protected:
    bool IsReached() const override;
    bool IsBought() const override;
    bool IsClaimed(bool premium) const override;
    bool IsMenuBusy() const override;
    void Claim(bool premium) override;
    float ReachSeconds() const override { return 0.7f; }

private:
    Ref<RoyalPassMainMenu> royalPassMainMenu;
    const MergePlayerLevelData* data = nullptr;
};
