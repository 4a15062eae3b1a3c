// The card above a selected prop of the pre-collect series: what it will give, and a button to its
// merge route. There is one card; it belongs to the board that is live.
#pragma once

#include "engine/assets/Assets.h"
#include "framework/core/Singleton.h"

class InfoPromptBox;
class PropLogic;
class PropsManager;
class Transform;
struct LevelGoodsCollectData;

class PreCollectInfoHelper : public Singleton<PreCollectInfoHelper> {
public:
    // The input of a board begins, and ends.
    void OnPropsManagerInit();
    void OnPropsManagerReset(const PropsManager& input);
    void OnUpdate();  // each frame of the live board

private:
    void Refresh();
    void OnDragStart();
    void Show(PropLogic& prop);
    void Fill(PropLogic& prop);
    void Hide();
    void Release();
    void OnLoaded();
    void OnInfoButtonClicked() const;
    bool IsPointerOverDisplayedProp(Vector2 screenPoint) const;
    // None when it is nothing to tell about.
    static PropLogic* SelectedProp();
    static const LevelGoodsCollectData* ContentsOf(const PropLogic& prop);

    AssetRequest boxHandle;
    Ref<InfoPromptBox> box;
    Ref<PropLogic> displayedProp;
    Ref<PropsManager> boundInput;
    bool pendingAfterLand = false;  // shown again once the prop has come to rest
    int propId = 0;                 // of the prop shown last
};
