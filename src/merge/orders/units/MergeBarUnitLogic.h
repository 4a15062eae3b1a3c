// The order bar's record of one unit: its place in the row, and the view that stands there once it
// is loaded. References to the record end when the unit is unspawned.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/base/Value.h"
#include "engine/motion/Tween.h"
#include "plugins/orderbar/IOrderBar.h"

class MergeBarUnit;
class MergeTopBar;

// What the bar is asked for.
struct NewBarUnit {
    std::string name;  // of its layout too
    int id = 0;        // an order's
    Value data;        // for OnSpawn
    bool skipAnim = false;
    bool startHidden = false;  // without the animation: at scale 0, until the bar shows it
    Action<> onAnimFinished;   // it stands there, or could not be loaded
};

class MergeBarUnitLogic final : public IOrderBarUnit,
                                public std::enable_shared_from_this<MergeBarUnitLogic> {
public:
    static constexpr const char* PoolName = "MergeBarUnitObjectPool";

    MergeBarUnitLogic(MergeTopBar& bar, SceneObject& container, NewBarUnit wish);

    const std::string& GetName() const { return wish.name; }
    int GetId() const { return wish.id; }
    MergeTopBar* GetGameTopBar() const;
    SceneObject* GetContainer() const override;
    Transform& GetContainerRectTrans() const;
    SceneObject* GetView() const override;
    MergeBarUnit* GetInstance() const;  // none while it loads
    template <class Unit>
    Unit* As() const {
        return dynamic_cast<Unit*>(GetInstance());
    }
    bool InSpawnAnim() const { return inSpawnAnim; }
    bool IsShown() const;  // it has a view, and takes room in the row

    float GetSortValue() const;
    void OnRefresh();
    void Update(float deltaTime, float realElapseSeconds);
    Transform* TopBarActivityRewardTarget() const override;
    void StartTopBarActivityRewardCollection(const MergeItemData& reward, Transform& source,
                                             Action<> completed) override;

    // A view that would show at a wrong place keeps its room, but is neither seen nor touched until
    // the row is rebuilt; with the second, until it was also marked as sorted.
    void HoldUntilLayout();
    void HoldUntilSortedLayout();
    bool MarkSortedForLayout();  // whether it was waiting for that
    void RevealAfterLayout();
    // A unit that was there unseen grows in its place, and pushes its neighbours aside.
    void GrowAfterLayout();
    bool IsJoining() const { return wish.skipAnim && instance && inSpawnAnim && !lookBeforeHold; }

    // For the bar.
    void Spawn();
    void Unspawn();

private:
    void Bind(SceneObject& view);
    void Appear();
    void Grow();
    void EndSpawnAnim();
    void GiveUp();

    struct Look {
        float alpha;
        bool interactable, blocksTouches;
    };

    Ref<MergeTopBar> bar;
    Ref<SceneObject> container;
    Ref<MergeBarUnit> instance;
    NewBarUnit wish;
    bool inSpawnAnim = true;
    std::optional<Look> lookBeforeHold;
    bool awaitingSortedLayout = false;
};
