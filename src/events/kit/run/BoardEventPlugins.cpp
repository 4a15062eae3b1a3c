/*
 * Registers what an event adds to the rest of the game: its popups, a unit in the merge bar, order
 * rewards, side events, a range of side board props and its atlas. The callbacks hold a pointer to
 * the model and ask it when they are called, so an event that opens or closes later needs no
 * second registration. Staged events get this shared set first, then the behaviours for energy and
 * reward panels.
 */
#include "events/kit/run/BoardEventPlugins.h"

#include "engine/scene/Transform.h"
#include "events/kit/orderbar/TokenOrderHook.h"
#include "events/kit/run/BoardEventTraits.h"
#include "events/kit/run/EventOnMap.h"
#include "events/kit/run/SideEvents.h"
#include "events/kit/run/StagedEventModel.h"
#include "merge/board/Square.h"
#include "player/RewardPanelType.h"
#include "plugins/BoardBehaviours.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/OrderBehaviours.h"
#include "plugins/RewardBehaviours.h"
#include "plugins/orderbar/GeneralMergeBarUnitBehaviour.h"
#include "plugins/orderbar/MergeTopBarActivityRewardRoute.h"
#include "tables/items/MergeItemData.h"

namespace {
class UnitBehaviour : public GeneralMergeBarUnitBehaviour {
public:
    explicit UnitBehaviour(BoardEventModel* event)
        : GeneralMergeBarUnitBehaviour(event->Traits().Named("MergeBarUnit"), true,
                                       {[event] { return event->ActivityIsNowOpen(); }},
                                       {EventOnMap::InAnnouncedSkin(*event)}),
          event(*event) {}

    // IsStock() is virtual, so an event can decide for itself which rewards fly to this unit.
    RewardRoute TryGetTopBarRewardRoute(const MergeItemData& reward) override {
        return TryCreateTopBarRewardRoute(reward, event.IsStock(reward));
    }
    void OnGetRewardFromTopBar(const MergeItemData& reward, Transform& source) override {
        TryStartTopBarRewardRouteCollection(reward, source);
    }

private:
    BoardEventModel& event;
};
}  // namespace

// Models live as long as the behaviours do.
void BoardEventPlugins::Add(CustomContentBehaviourCollection& content, BoardEventModel& model) {
    BoardEventModel* event = &model;
    const BoardEventTraits& traits = model.Traits();
    EventOnMap{.name = traits.Named(),
               .preview = traits.previewPopup,
               .start = traits.startPopup,
               .end = traits.endPopup}
        .AddTo(content, model);
    content.Add<UnitBehaviour>(event);
    content.Add<TokenOrderHook>(
        [event] { return event->ActivityIsNowOpen(); },
        [event](const MergeTaskData& order) { return event->OrderReward(order.Score2); });
    SideEvents::Add(content, model);
    content.Add<IsSmallBoardPropBehaviour>(traits.sideBoardProps.first, traits.sideBoardProps.last);
    // The name is fetched at each call, because its suffix follows the current skin.
    content.Add<DynamicAtlasBehaviour>(traits.atlas,
                                       [event] { return event->GetDynamicAtlasName(); });
}

void BoardEventPlugins::Add(CustomContentBehaviourCollection& content, StagedEventModel& model) {
    StagedEventModel* event = &model;
    // The cast picks the overload for the base class. Without it the call would choose this same
    // function and recurse without end.
    Add(content, static_cast<BoardEventModel&>(model));
    content.Add<EnergyConsumeBehaviour>(
        [event] { return event->ActivityIsNowOpen(); },
        Always([event](int energy, Transform& source) { event->OnEnergyConsume(energy, source); }));
    for (const RewardPanelType panel : {model.Traits().chestPanel, model.Traits().boostPanel})
        content.Add<RewardPanelDistinctionBehaviour>(EventOnMap::InRunSkin(model), panel);
}
