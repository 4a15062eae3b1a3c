// What the player's stages build beside the farm's board. It keeps the props that a stage pays and
// lets them hop out, one after another, whenever squares are free. Skins add what is seen.
#pragma once

#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "events/kit/scene/BoardPiece.h"

class Transform;
struct CommonEventArgs;

class FarmActivityStatueBase : public BoardPiece {
public:
    Ref<Transform> propOutPositionRef;
    HAS_FIELDS

    // The store stays shut, until the statue has celebrated or the board is opened again.
    bool BanAutoPopStoredItems = false;

    // Seconds that the celebration and the release will take.
    virtual float PredictAutoPopStoredItemsTime() const;
    // The player has seen the board's story and rules.
    virtual void TryShowFirstStartBuilding() {}

    void OnInit() override { BanAutoPopStoredItems = false; }
    void OnCommonEvent(const CommonEventArgs& event) override;
    void OnChessboardLayoutChange() override;

protected:
    // A stage is completed; it ends in OpenStore.
    virtual void StatueUpgradeAnim1() { OpenStore(); }
    // The next building begins.
    virtual void StatueUpgradeAnim2() {}
    // An icon of score has landed.
    virtual void ClickStatue() {}

    void OpenStore();
};

// The second skin: nothing of it is seen.
class FarmActivityStatueV2 : public FarmActivityStatueBase {};
