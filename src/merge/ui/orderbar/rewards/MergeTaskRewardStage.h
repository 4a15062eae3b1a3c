// One reward of a served order while it is shown: it pops out of the card, and takes one of several
// ways to whoever receives it. It reports twice, when its last way begins and when it has arrived.
// A stage that ends early gives the reports that it still owes.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "plugins/orderbar/MergeTopBarActivityRewardRoute.h"
#include "tables/items/MergeItemData.h"
#include "ui/flights/IItemFlyReceiver.h"
#include "ui/widgets/ImageSlot.h"

class GroupAlpha;
class Particles;
class Text;

class MergeTaskRewardStage final : public Component {
public:
    Ref<Image> image;
    Ref<Text> countText;
    HAS_FIELDS

    Action<> collectStarted, completed;  // the reports; only the first call of each counts
    ReceiverRef propReceiver;            // is told once, however the stage ends
    RewardRoute route;                   // into a unit of the bar, or an entrance

    void Show(const MergeItemData& reward);
    const MergeItemData& GetItem() const { return item; }
    void Reveal();
    void End();

    // ---- The ways. Each ends the stage.

    // Shrinks on a low hop to a point of the world.
    void JumpTo(Vector2 worldPosition, Action<> arrived = {});
    // A swarm of small icons has taken over.
    void FadeBehindFlyer();
    // Along its route: in an arc to a point of its layer, where it hovers until the route collects
    // it, so many seconds from now.
    void FlyTwoLegs(Vector2 hoverPlace, float finalCollectDelay, const Particles& hoverEffect);
    // The route collects it where it is.
    void CollectDirectly();

    void WhenDestroyed() override { picture.Release(); }

private:
    bool HasUsableRoute(const char* complaint);
    bool TryCollect(const char* complaint);
    void Invalidate();
    void FinalCollect();
    void Broadcast();
    GroupAlpha& GetAlpha() const;

    MergeItemData item;
    ImageSlot picture;
};
