/*
 * Connects the target search to the live board and shows its results with flying stars. TargetsOf
 * runs the search of FindTargets with PlayersProps, which answers from the board, the storage and
 * the order bar's reward area. PointAt then takes those targets and sends a trail to each, which
 * ends in Arrive. Screen positions come from the open main board, so without it nothing that is
 * put away can be found.
 */
#include "merge/ui/routes/page/FindOnBoard.h"

#include "engine/scene/SceneObject.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/board/queries/BoardQueries.h"
#include "merge/orders/cards/MergeTaskUnit.h"
#include "merge/orders/units/MergeBarUnitLogic.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/props/views/effects/BoardEffects.h"
#include "merge/props/views/effects/BorrowedEffect.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/PlayerDataComponent.h"
#include "ui/buttons/DelayButton.h"

using Where = FindTargetInfo::Where;

namespace {
MergeMainBoard* OpenBoard() {
    return GameManager::UI->IsShown<MergeMainBoard>() ? GameManager::UI->GetUIForm<MergeMainBoard>()
                                                      : nullptr;
}

// Null when the board is not shown as well as when the bar has no such area, so a non-null result
// also means that OpenBoard gives a board.
Transform* RewardArea() {
    const MergeMainBoard* board = OpenBoard();
    return board ? board->gameTopBar->GetAdditionalPropUnitTrans() : nullptr;
}

struct PlayersProps : PropWhereabouts {
    std::vector<FindTargetInfo> OnBoard(int propId) const override {
        std::vector<FindTargetInfo> found;
        for (const auto& prop :
             GameManager::Merge->GetPropsOfBoard(MergeComponentType::MainBoard_1, propId)) {
            // Props without a view have no position to point at, and those that are not free are
            // left out too.
            if (!prop || !prop->GetProp() || !BoardQueries::IsFree(*prop)) continue;
            found.push_back(
                {Where::Board, propId, prop->GetProp()->GetTransform().GetPosition(), prop});
        }
        return found;
    }

    std::optional<FindTargetInfo> PutAway(int propId) const override {
        const PlayerDataComponent& player = *GameManager::PlayerData;
        const auto isIn = [=](const std::vector<int>& ids) {
            return std::ranges::count(ids, propId);
        };
        const bool isStored = isIn(player.GetStorageIDList()) ||
                              MergeModel::Instance().IsOnStorageSpecialPage(propId);
        // Storage is asked before the reward area, so a prop that is in both is pointed out at the
        // storage button.
        if (const MergeMainBoard* board = OpenBoard(); board && isStored)
            return {{Where::Storage, propId, board->storageButton->GetTransform().GetPosition()}};
        if (const Transform* area = RewardArea(); area && isIn(player.GetAllAdditionalPropIds()))
            return {{Where::RewardArea, propId, area->GetPosition()}};
        return {};
    }
};

void Arrive(const FindTargetInfo& target) {
    // The prop may have lost its view during the flight; the ground effect still plays at the
    // position noted earlier.
    if (target.propLogic && target.propLogic->GetProp())
        target.propLogic->GetProp()->ShowFindAnim();
    BoardEffects::Show("FX_Prop_FindGround", target.worldPos);
}

void Fly(Vector2 start, const FindTargetInfo& target) {
    constexpr float Flight = 0.4f, Afterglow = 0.5f;
    SceneObject* layer = PropsManager::EffectLayer();
    if (!layer) return;
    // The target is captured by value, since the trail outlives this call and the caller's list.
    const auto fly = [target](SceneObject& trail) {
        trail.GetTransform().SetScale(1);
        Motion::Move(trail.GetTransform(), target.worldPos, Flight)
            .Ease(Ease::Linear)
            .OnComplete(Always([target] { Arrive(target); }));
    };
    // The trail is borrowed for 0.4 + 0.5 = 0.9 seconds: it arrives after 0.4 and has the rest to
    // fade before it goes back to the pool.
    GameManager::ObjectPool->SpawnWithRecycle("FX_Prop_FindTrail", BorrowedEffect::Pool,
                                              Flight + Afterglow, start, layer, Always(fly));
}
}  // namespace

std::vector<FindTargetInfo> FindOnBoard::TargetsOf(const std::vector<int>& sources) {
    return CollectFindTargets(sources, PlayersProps());
}

std::optional<Vector2> FindOnBoard::PlaceOnOrder(int propId) {
    const MergeMainBoard* board = OpenBoard();
    if (!board) return {};
    // The first card that shows the prop wins; units of the bar that are not order cards are
    // passed over.
    for (const auto& unit : board->gameTopBar->GetGameBarUnits(BarUnits::Order)) {
        const auto* card = unit->As<MergeTaskUnit>();
        if (!card) continue;
        if (const auto place = card->TryGetRecipeItemImageWorldPos(propId)) return place;
    }
    return {};
}

void FindOnBoard::PointAt(const std::vector<FindTargetInfo>& targets, Vector2 start) {
    constexpr Vector2 Middle{0, 0};
    for (const FindTargetInfo& target : targets) {
        if (target.where != Where::RewardArea || !RewardArea()) {
            Fly(target.where == Where::Board ? start : Middle, target);
            continue;
        }
        // The reward area moves when the bar scrolls, so its position is read again once the
        // scrolling is done. If the area is gone by then, the star flies to the position found by
        // the search.
        OpenBoard()->gameTopBar->ScrollToLeftMost(Always([=](bool) {
            FindTargetInfo moved = target;
            if (const Transform* area = RewardArea()) moved.worldPos = area->GetPosition();
            Fly(Middle, moved);
        }));
    }
}
