// A foldable strip on an event's board with the entrances of the endless treasure and of the board
// pass: the more urgent one is seen, the other waits behind a button. It is a form within the
// board's form, which drives it; the board's layout only names it.
#pragma once

#include <string>
#include <vector>

#include "engine/assets/Assets.h"
#include "ui/forms/UIForm.h"

class DelayButton;
class GeneralMapTopEntrance;
struct CommonEventArgs;
struct MapTopEntranceNumberChangeEventArgs;

class SmallBoardActivityExtraEntranceHolder : public UIForm {
public:
    static constexpr const char* NoPackEntrance = "ignore";

    Ref<DelayButton> unfoldBtn, foldBtn;
    Ref<SceneObject> unfoldBtnRedPoint;
    Ref<SceneObject> focusedEntranceRoot, foldedRoot;
    // The host's own look of the treasure's entrance, used if the game has such an asset.
    std::string overridePackEntranceName;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

    bool EndlessTreasurePackAvailable() const { return FindShown(Kind::Treasure) != nullptr; }
    // As if its entrance were tapped.
    void TryPopupEndlessTreasure();
    void TryPopupSmallBoardPass();

    void Fold();
    void Unfold();
    // Hears true when the strip folds.
    void SetOnFoldStatusChange(Action<bool> told) { onFoldStatusChange = std::move(told); }
    bool IsLoading() const { return loadingCount > 0; }
    void TryRefreshEntrances();

private:
    enum class Kind { Treasure, Pass };
    struct Entrance {
        Kind kind;
        Ref<GeneralMapTopEntrance> control;
        int priority = 0;

        bool IsShown() const;
        bool IsAlerting() const;
    };

    void TryInitEndlessTreasure();
    void TryInitSmallBoardPass();
    // `arrived` is skipped when the load fails.
    void Load(const std::string& assetName, Action<GeneralMapTopEntrance&> arrived);
    void ReleaseEntrances();
    GeneralMapTopEntrance* FindShown(Kind kind) const;
    void RefreshEntrances();
    void RefreshRedPoint();
    void OnEntranceChange(const MapTopEntranceNumberChangeEventArgs& event);
    void OnCommonEvent(const CommonEventArgs& event);

    int loadingCount = 0;
    std::vector<Entrance> entrances;
    std::vector<AssetRequest> assetHandlesToRelease;
    Action<bool> onFoldStatusChange;
};
