/*
 * Brings props in ice to the main board after merges. TryAdvanceFrozenProp makes sure that there
 * is a target, through SelectTarget if need be, and HandOutNext then walks the target's chain for
 * the next prop worth giving. Target, chain position, cooldown and energy threshold live in
 * MergeModel; the manager itself holds just its logging switch. OnMerged ends a target that is
 * complete and CheckTarget one that is no longer needed, both with a cooldown. The console methods
 * at the end use the same helpers, so they show what the real path would see.
 */
#include "events/frozenprops/FrozenPropManager.h"

#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/base/SlotSet.h"
#include "events/frozenprops/DTFrozenProp.h"
#include "events/kit/ProgressReport.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/Square.h"
#include "merge/board/model/MergeModel.h"
#include "merge/inventory/Production.h"
#include "merge/inventory/PropsIngrediantManager.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "player/PlayerDataComponent.h"
#include "services/experiments/PlayerActivityLevelModel.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"

namespace {
// Both bounds are inclusive: wave 87 qualifies, and so does an energy of 50, but not 51.
constexpr int FirstWave = 87, MostEnergy = 50;
// A target that was dropped costs a wait of five minutes, a completed one just five seconds.
constexpr int CooldownAfterDrop = 300, CooldownAfterCompletion = 5;  // seconds

const DTFrozenProp& Table() {
    return *TableOf<DTFrozenProp>();
}
MergeModel& Model() {
    return MergeModel::Instance();
}
PropsIngrediantManager& Ingredients() {
    return PropsIngrediantManager::Instance();
}
int Wave() {
    return GameManager::PlayerData->GetOrderSingleWaveRewardIndex();
}
int EnergySpentToday() {
    return PlayerActivityLevelModel::Instance().GetTodayEnergyConsumption();
}
// How much energy that takes is settled once a day, when the main board is open.
bool HasSpentEnough() {
    // A threshold that is out of date is replaced only while both the props manager and the merge
    // component stand on the main board. Anywhere else the stored one stays in use, even if it is
    // old.
    const PropsManager* input = PropsManager::Instance.Get();
    if (Model().IsFrozenPropEnergyThresholdOutOfDate() && input && input->isMainBoardPropsManager &&
        GameManager::Merge->RecentType == MergeComponentType::MainBoard_1)
        Model().SetFrozenPropEnergyThreshold(Ingredients().GetFrozenPropEnergyThreshold());
    return EnergySpentToday() >= Model().GetFrozenPropEnergyThreshold();
}
bool IsLowOnEnergy() {
    return GameManager::PlayerData->GetEnergy() <= MostEnergy;
}

// Counts what the player holds, plus the result of the current merge, which the board does not
// list yet. Without it the potential would be judged as if the merge had used up two props for
// nothing. An id of 0 or less adds nothing.
PropsIngrediantManager::PropCounts GetPropDicWithPendingProp(int pendingPropID) {
    PropsIngrediantManager::PropCounts counts = Ingredients().GetPropDicForFrozenProp();
    if (pendingPropID > 0) ++counts[pendingPropID];
    return counts;
}

// One that is being merged or broken does not count.
const PropLogic* FindLivingFrozenProp() {
    for (const auto& prop : GameManager::Merge->GetAllPropOnChessboard(false))
        if (prop->IsFrozenProp() && !prop->IsPetrified()) return &*prop;
    return nullptr;
}

void Print(const std::string& text) {
    Log::Write(GameFrameworkLogLevel::Info, text);
}
}  // namespace

// Two sources must agree, the merge component's current type and the props manager's own flag;
// with no props manager the answer is no.
bool FrozenPropManager::IsOnMainBoard() {
    return GameManager::Merge->RecentType == MergeComponentType::MainBoard_1 &&
           PropsManager::Instance && PropsManager::Instance->isMainBoardPropsManager;
}

// The tests stop at the first that fails, so HasSpentEnough, which may store a new threshold, runs
// only once schedule, cooldown and wave have passed.
bool FrozenPropManager::CanSelectNewTarget() const {
    return Table().IsInFrozenPropSchedule() && Model().CanSelectNewFrozenPropTarget() &&
           Wave() >= FirstWave && HasSpentEnough() && IsLowOnEnergy();
}

bool FrozenPropManager::TryAdvanceFrozenProp(const Merge& merge, bool ignoreSelectionConditions) {
    // The square is needed later as the centre of the search for an empty one and as the place
    // where the frozen prop starts.
    if (!IsOnMainBoard() || !merge.square)
        return Refuse("无法推进：当前不在主棋盘，或合成棋子/格子无效。");
    // The conditions guard just the choice of a new target. One that is already set goes on being
    // served after the schedule ends or the energy is refilled.
    if (!Model().HasFrozenPropTarget()) {
        if (!ignoreSelectionConditions && !CanSelectNewTarget())
            return Refuse("无法选择新链路：触发条件或目标冷却未满足。");
        if (!SelectTarget(merge)) return Refuse("没有可选择的目标冰块链路。");
    }
    // From here on a refusal keeps the target and its chain position, so a later merge takes up
    // the chain at the same point.
    if (const PropLogic* living = FindLivingFrozenProp())
        return Refuse(Format("停止推进：棋盘上已有 FrozenProp {0}。", living->propId));
    Square* square = GameManager::Merge->GetNearestEmptySquare(merge.square);
    if (!square) return Refuse("停止推进：棋盘上没有空格。");
    return HandOutNext(merge, *square);
}

// Stores the choice in the model, where HandOutNext reads it back; if there is no candidate the
// model stays as it was.
bool FrozenPropManager::SelectTarget(const Merge& merge) {
    const auto target = TrySelectTarget(Ingredients().GetBestTargets(
        merge.propID, GetPropDicWithPendingProp(merge.pendingPropID), isLogging));
    if (!target) return false;
    Model().SetFrozenPropTarget(target->propID);
    FrozenPropDebugLog(Format("选择目标冰块链路：targetPropID={0}, potential={1}", target->propID,
                              target->potential));
    return true;
}

// Gives the first chain prop after the saved position that is above the player's level and has a
// valid duration. If there is none, or the target has lost its data, the target is dropped so that
// a later merge can choose another.
bool FrozenPropManager::HandOutNext(const Merge& merge, Square& square) {
    const int targetID = Model().GetFrozenPropTargetPropID();
    const std::vector<int>* chain = Table().GetFrozenPropChain(targetID);
    const MergePropData* target = chain ? Production::FindProp(targetID) : nullptr;
    if (!target)
        return DropTarget(Format("重置链路：目标 {0} 缺少有效链路或 Prop 数据。", targetID));
    const float potential =
        Ingredients().GetPropPotential(targetID, GetPropDicWithPendingProp(merge.pendingPropID));
    // Written as a negated range so that NaN, which fails both comparisons, is dropped too. A
    // potential of 1 or more means that the player can already make the target.
    if (!(potential >= 0 && potential < 1))
        return DropTarget(
            Format("重置链路：targetPropID={0}, potential={1}。", targetID, potential));

    // Each halving of the potential counts as one level below the target: 0.25 for a target of
    // level 8 gives log2 = -2, so a held level of 6, and the next prop must be of level 7 or more.
    // A potential of 0 gives minus infinity, which lets a prop of any level pass.
    const float heldLevel = std::log2(potential) + static_cast<float>(GetFrozenPropLevel(*target));
    const int position = Model().GetFrozenPropChainPosition();
    // Starts one past the last position handed out; a negative position starts at 0. The sum is
    // made in 64 bits so that the largest int cannot overflow.
    for (auto index = std::max<std::int64_t>(position + 1LL, 0); index < std::ssize(*chain);
         ++index) {
        const int id = (*chain)[index];
        const MergePropData* prop = Production::FindProp(id);
        if (!prop) FrozenPropDebugLog(Format("跳过链路位置 {0}：找不到 Prop {1}。", index, id));
        if (!prop || heldLevel >= static_cast<float>(GetFrozenPropLevel(*prop))) continue;
        if (GetBreakSeconds(id) < 1) {
            FrozenPropDebugLog(Format("跳过链路位置 {0}：Prop {1} 没有有效持续时间。", index, id));
            continue;
        }
        // The position moves past the skipped entries as well, so they are not looked at again for
        // this target.
        Model().SetFrozenPropChainPosition(static_cast<int>(index));
        MergeComponent::NewProp frozen;
        frozen.propId = id;
        frozen.square = &square;
        // The prop belongs to the empty square but starts at the square of the merge, and bounces
        // from there.
        frozen.position = merge.square->GetTransform().GetPosition();
        frozen.movementState = PropMovementState::Bouncing;
        GameManager::Merge->GenerateFrozenProp(frozen);
        FrozenPropDebugLog(
            Format("生成 FrozenProp：targetPropID={0}, potential={1}, position={2}, propID={3}",
                   targetID, potential, index, id));
        return true;
    }
    return DropTarget(Format("重置链路：position={0} 之后没有等级大于 {1} 的有效 FrozenProp。",
                             position, heldLevel));
}

bool FrozenPropManager::Refuse(const std::string& reason) const {
    FrozenPropDebugLog(reason);
    return false;
}

// Returns false like Refuse, so that a caller can drop the target and leave in one statement.
bool FrozenPropManager::DropTarget(const std::string& reason) {
    Model().ResetFrozenPropTarget(CooldownAfterDrop);
    return Refuse(reason);
}

// Works on what is held now, with no pending prop. Without a target nothing changes, and no
// cooldown starts.
void FrozenPropManager::CheckTarget() {
    const SlotSet<int> needed =
        Ingredients().GetAllFrozenPropTargets(Ingredients().GetPropDicForFrozenProp());
    if (Model().HasFrozenPropTarget() && !needed.contains(Model().GetFrozenPropTargetPropID()))
        Model().ResetFrozenPropTarget(CooldownAfterDrop);
}

std::optional<FrozenPropManager::Target> FrozenPropManager::TrySelectTarget(
    const SlotMap<int, float>& candidates) {
    std::optional<Target> best;
    for (const auto& [propID, potential] : candidates) {
        // NaN has to go before the comparison: as the first best it would never be beaten, since
        // nothing compares as less than it.
        if (propID < 1 || std::isnan(potential)) continue;
        // Compares potential first and id second: of 12 at 0.5, 9 at 0.25 and 7 at 0.25, it takes
        // 7. The result does not depend on the order of the map.
        if (!best || std::tie(potential, propID) < std::tie(best->potential, best->propID))
            best = Target{propID, potential};
    }
    return best;
}

// Follows the first source back for as long as it is a prop that changes into another. A prop of
// level 3 converted from one of level 5 counts as 3 + (5 - 1) = 7, which makes levels comparable
// across such chains.
int FrozenPropManager::GetFrozenPropLevel(const MergePropData& prop) {
    int level = prop.Level;
    std::vector<int> met{prop.ID};
    for (const MergePropData* row = &prop; !Production::IsCooked(*row);) {
        row = Production::FindFirstSource(*row);
        // The ids already met end the walk if the conversions form a circle; otherwise the loop
        // would not end.
        if (!row || row->propType != PropType::ChangeToOtherProp_3 || Contains(met, row->ID)) break;
        met.push_back(row->ID);
        level += row->Level - 1;
    }
    return level;
}

// ---- What the board asks

std::int64_t FrozenPropManager::GetBreakSeconds(int propId) const {
    // HandOutNext treats the result as a duration and passes over a prop for which it is below 1.
    return Table().GetFrozenPropBreakTimestamp(propId);
}

void FrozenPropManager::Record(const std::string& action, int propId) {
    ReportWithWave(action, "SingleWave",
                   {{"PropID", propId}, {"EnergyConsum", EnergySpentToday()}});
}

// True for any prop that has a chain in the table, whether or not it is the current target.
bool FrozenPropManager::IsFrozenPropTarget(int propId) const {
    return Table().GetFrozenPropChain(propId) != nullptr;
}

// Completion needs both the chain's last id and a position at its end: with four props the
// position must be 3. Merging that same prop before it was handed out in ice therefore leaves the
// target alone.
void FrozenPropManager::OnMerged(int propId) {
    const std::vector<int>* chain = Table().GetFrozenPropChain(Model().GetFrozenPropTargetPropID());
    if (IsOnMainBoard() && chain && propId == chain->back() &&
        Model().GetFrozenPropChainPosition() == std::ssize(*chain) - 1)
        Model().ResetFrozenPropTarget(CooldownAfterCompletion);
}

// ---- For the developer console

void FrozenPropManager::FrozenPropDebugLog(const std::string& message) const {
    // Callers build the text in either case; the switch decides only whether it is written.
    if (isLogging) Print("FrozenProp Debug：" + message);
}

// Really advances the state, with the selection conditions waived. The log is switched on for this
// one call. With nothing selected the empty Merge has no square and is refused.
bool FrozenPropManager::DebugTryAdvanceFrozenProp(const PropLogic* selected) {
    isLogging = true;
    const bool isHandedOut = TryAdvanceFrozenProp(
        selected ? Merge{selected->propId, selected->GetSquare()} : Merge{}, true);
    isLogging = false;
    return isHandedOut;
}

// Changes no target: it prints the current one with its chain or, if there is none, the candidates
// and the one that would win. It writes through Print, so it does not need isLogging.
void FrozenPropManager::DebugPrintSelection(const PropLogic* selected) const {
    if (!selected) return Print("FrozenProp Debug：请先选择一个用于模拟 Merge 的棋子。");
    const auto counts = GetPropDicWithPendingProp(0);
    if (const int target = Model().GetFrozenPropTargetPropID(); target > 0) {
        std::string ids;
        if (const std::vector<int>* chain = Table().GetFrozenPropChain(target))
            for (int id : *chain) ids += (ids.empty() ? "" : ";") + std::to_string(id);
        return Print(Format("当前目标：targetPropID={0}, position={1}, potential={2}\n链路：{3}",
                            target, Model().GetFrozenPropChainPosition(),
                            Ingredients().GetPropPotential(target, counts),
                            ids.empty() ? "<missing>" : ids));
    }
    const SlotMap<int, float> candidates =
        Ingredients().GetBestTargets(selected->propId, counts, true);
    std::string text = Format("FrozenProp 候选链路（Merge Prop {0}）：\n", selected->propId);
    for (const auto& [propID, potential] : candidates)
        text += Format("targetPropID={0}, potential={1}\n", propID, potential);
    const auto best = TrySelectTarget(candidates);
    Print(text +
          (best ? Format("将选择：targetPropID={0}, potential={1}", best->propID, best->potential)
                : "没有可选择的目标。"));
}

// Mirrors the tests of TryAdvanceFrozenProp up to the choice of a target. HasSpentEnough is called
// here too, so printing can settle the day's threshold. The 50 in the text is written out and has
// to follow MostEnergy.
void FrozenPropManager::PrintActiveConditions() const {
    const std::int64_t cooldown =
        Model().GetFrozenPropTargetCooldownEndTimestamp() - TimeUtil::GetRecentTimeStampInSeconds();
    const bool isActive =
        IsOnMainBoard() && (Model().HasFrozenPropTarget() || CanSelectNewTarget());
    Print(Format(
        "FrozenPropGenerateBehaviour Active: {0}\n主棋盘：{1}\n当前目标：{2}\n当前位置：{3}\n"
        "在排期内：{4}\n目标冷却已结束：{5}\n目标冷却剩余秒数：{6}\n满足 SingleWave 限制：{7}\n"
        "今日消耗体力超过体力阈值：{8}\n当前体力不高于 50：{9}",
        isActive, IsOnMainBoard(), Model().GetFrozenPropTargetPropID(),
        Model().GetFrozenPropChainPosition(), Table().IsInFrozenPropSchedule(), cooldown <= 0,
        std::max<std::int64_t>(cooldown, 0), Wave() >= FirstWave, HasSpentEnough(),
        IsLowOnEnergy()));
}
