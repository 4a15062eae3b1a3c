// Boxes: one prop a tap, until they are empty. What a dynamic box gives depends on what the player
// knows and on what the orders need.
#include "engine/base/SlotSet.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "merge/board/BoardHooks.h"
#include "merge/board/MergeComponent.h"
#include "merge/inventory/PropsIngrediantManager.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/views/effects/BoardEffects.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/RewardManager.h"
#include "services/device/GameHapticManager.h"
#include "tables/DataTableComponent.h"
#include "tables/GameConfig.h"
#include "tables/generators/DTDynamicBoxGoods.h"
#include "tables/generators/DTMergePropGenerateData.h"
#include "tables/props/DTMergePropData.h"
#include "tables/reading/WeightedPick.h"

namespace {
using Goods = std::vector<const DynamicBoxGoods*>;

// Those that help with the orders, or all when none does.
Goods DynamicBoxGoodsFilter(const Goods& goods) {
    SlotSet<int> ids;
    // The set asks about each id once, but the rows are filtered one by one. With rows for 5, 7
    // and 7 and only 7 usable, both rows of 7 stay with their own weights. With nothing usable all
    // three stay.
    for (const DynamicBoxGoods* row : goods) ids.insert(row->goodsID);
    const SlotSet<int> usable = PropsIngrediantManager::Instance().GetUsableProps(ids);
    Goods kept;
    for (const DynamicBoxGoods* row : goods)
        if (usable.contains(row->goodsID)) kept.push_back(row);
    return kept.empty() ? goods : kept;
}

// The drop type of the next tap.
int NextDropType(const PropLogic& box) {
    const std::vector<int> sequence = box.propGenerateData->GeneratePropSequenceList();
    // Counts the taps already spent. With a maximum of 5 and 3 left, 2 are spent and sequence[2],
    // the third entry, comes next. A box holding more than its maximum gives a negative count and,
    // like one past the end of the sequence, gets the fallback type.
    const int taps = box.propGenerateData->MaxCapacity() - box.curManualCapacity;
    const bool isKnown = taps >= 0 && taps < static_cast<int>(sequence.size());
    return isKnown ? sequence[static_cast<std::size_t>(taps)]
                   : DTDynamicBoxGoods::FALLBACK_DROP_TYPE;
}
}  // namespace

// ---- What comes next

int PropLogic::GetNextBoxPropID() {
    const std::vector<int> ids = GetGeneratePropsId(false);
    // The -1 is below 1, which GiveNextOfBox takes as nothing to give.
    if (ids.empty()) return -1;
    // The index is drawn from the ratios and used on the ids, so both lists must have the same
    // length and order.
    return ids[static_cast<std::size_t>(WeightedPick::Fair(GetGeneratePropsRatio(false)))];
}

// A forced id wins over the table, the sequence and the orders. Otherwise the drop type picks the
// rows, the fallback type steps in when it has none, and the orders narrow them down before the
// weighted draw.
int PropLogic::GetNextDynamicBoxID() {
    const int forced = GameManager::PlayerData->GetForceGenerateID(propData->Series);
    if (forced > 0) return forced;
    const auto* table = TableOf<DTDynamicBoxGoods>();
    if (!table || !propGenerateData) return -1;
    Goods goods = table->GetRowFromDropType(NextDropType(*this));
    if (goods.empty()) goods = table->GetRowFromDropType(DTDynamicBoxGoods::FALLBACK_DROP_TYPE);
    if (goods.empty()) return -1;
    goods = DynamicBoxGoodsFilter(goods);
    std::vector<int> weights;
    // Built from the filtered rows, so the drawn index fits goods as it is now.
    for (const DynamicBoxGoods* row : goods) weights.push_back(row->weight);
    return goods[static_cast<std::size_t>(WeightedPick::Fair(weights))]->goodsID;
}

// ---- A tap

bool PropLogic::InternalGenerateNextBoxProp() {
    return GiveNextOfBox(&PropLogic::GetNextBoxPropID, false);
}

bool PropLogic::InternalGenerateNextDynamicBoxProp() {
    // Later in the game what finds no room waits beside the board.
    const bool canWait =
        GameManager::PlayerData->GetAnimLevel() >= GameConfig::OpenChestFlyToAdditionalAreaLevel;
    return GiveNextOfBox(&PropLogic::GetNextDynamicBoxID, canWait);
}

// Serves both kinds of box, which differ in how they draw and in whether the output may wait when
// no square is empty. True means that something was given and a tap was used up.
bool PropLogic::GiveNextOfBox(int (PropLogic::*draw)(), bool canWait) {
    Square* free = GameManager::Merge->GetNearestEmptySquare(GetSquare());
    if (!free && !canWait) {
        ShowHint("Merge.BoardFull");
        return false;
    }
    TutorialFront::Get().FinishWeakHint_1_1();
    const int output = (this->*draw)();
    if (output < 1) {
        Log::Error("The box {0} has nothing to give", propId);
        // Leaves before the capacity is touched, so a draw that fails costs no tap.
        return false;
    }
    GameHapticManager::PlayPreset(GameHapticPreset::MediumImpact);
    if (free) {
        GiveOut(output, FindRoom(output, *free));
    } else {
        LetWait(output);
    }
    RunHooks(PropMadeHandlers(), output);
    // Lowered only after the draw, since NextDropType works out the position in the sequence from
    // this number. Doing it earlier would skip the first entry.
    curManualCapacity = std::max(curManualCapacity - 1, 0);
    if (curManualCapacity == 0) OnOutOfCapacity();
    return true;
}

void PropLogic::LetWait(int output) const {
    GameManager::PlayerData->AddExtraAdditionalPropID(output);
    // Starts from the square when the prop has no view, so one of the two must exist.
    const Vector2 here = (view ? view->GetTransform() : square->GetTransform()).GetPosition();
    RewardManager::Instance().SimpleFlyMergePropToAdditionalPropUnit(output, here, "MainBoard");
    GameManager::Merge->SavePropDistributedMap();
}

// ---- Effects

void PropLogic::CreateClickGiftBoxEffect() {
    // The effect takes its place from the view, so a prop that is not shown gets none. The two
    // below follow the same rule.
    if (view) BoardEffects::Show("FX_Click_GiftPack", view->GetTransform().GetPosition());
}
void PropLogic::CreateGiftBoxDisappearEffect() {
    if (view) BoardEffects::Show("FX_GiftBox_Disappear", view->GetTransform().GetPosition());
}
void PropLogic::CreateDeletePieceEffect() {
    if (view) BoardEffects::Show("FX_Delete_Piece", view->GetTransform().GetPosition());
}
