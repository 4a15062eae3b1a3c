// Props of event boards that must be opened before they give what they hold.
#pragma once

#include <vector>

#include "merge/props/views/DefaultProp.h"
#include "ui/MaskToken.h"

class LockedChestPropGuide;
class MineralPropProgressBar;
class Square;

class RewardHolder : public DefaultProp {
public:
    void Initialize(PropLogic& propLogic) override;
    void OnRelease() override;

protected:
    bool HoldsRewards() const;
    // The mark of a generator, which says that there is something to come.
    void ShowRewardsMark();
    // Puts an asset in the middle of `under`, for as long as this view lives.
    void Attach(const std::string& asset, SceneObject& under, Action<SceneObject&> made);

private:
    std::vector<AssetRequest> attached;
    bool hasRewardsMark = false;
};

// A locked chest, or a converter. A tap fetches what it waits for from the board; when that is not
// there, a bubble shows what it is.
class LockedChestProp : public RewardHolder {
public:
    void Initialize(PropLogic& propLogic) override;
    void OnDragStart() override;
    bool OnClick() override;
    void OnChestOpen() override;
    void ShowBubble() override;

private:
    void TakeGuide(SceneObject& made);
    bool FetchKey();
    bool FetchConvertable();

    Ref<LockedChestPropGuide> lockedChestPropGuide;
};

// A rock of the excavation. Each pickaxe takes a level off it, and that level's finds jump out.
class MineralProp : public RewardHolder {
public:
    void Initialize(PropLogic& propLogic) override;
    void OnSelected() override { ClearAnim(); }
    bool OnClick() override;
    // Says that it could be broken.
    void SetMineralPropHintActive(bool show);

private:
    void TakeProgressBar(SceneObject& made);
    const char* GetRefusal() const;
    void NoteNextTap();
    void Break();

    Ref<MineralPropProgressBar> progressBar;
    Ref<SceneObject> mineralPropHintObj;
    Ref<Square> next;  // tapped while the pickaxe strikes this rock
    MaskToken mask;
};
