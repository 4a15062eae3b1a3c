/*
 * Chooses the props the rag cart asks for. PrepareRecycleTargets collects candidates from board
 * and storage, RemoveAllPropRelativeToNext14Tasks takes out those that near orders may need, and
 * GetCurrGroup picks the group whose value comes closest to Target. The functions keep no state of
 * their own and read the game's live data, so the same call can give another result later. An
 * empty list means throughout that there is nothing to offer.
 */
#include "events/recycle/ragcart/RecycleTaskTargetUtil.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdint>
#include <limits>
#include <optional>
#include <set>
#include <sstream>
#include <string>

#include "engine/base/EngineLog.h"
#include "engine/base/Lists.h"
#include "events/kit/draws/TableRows.h"
#include "framework/core/TimeUtil.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/PropKeys.h"
#include "merge/board/SavedData.h"
#include "merge/board/Square.h"
#include "merge/inventory/Production.h"
#include "merge/orders/DTMergeTaskData.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/orders/MergeTaskDataManager.h"
#include "merge/props/PropLogic.h"
#include "player/PlayerDataComponent.h"
#include "services/language/LocalizationComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/PropType.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/items/MergeItemData.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"

namespace RecycleTaskTargetUtil {
namespace {
using Props = std::vector<int>;

constexpr int Target = 100;

const RecycleTaskConfig* RowOf(int propID) {
    return RowWithId(TableOrEmpty<DTRecycleTask>().recycleTaskConfigs, &RecycleTaskConfig::propID,
                     propID);
}

// The birthday is a day number, not a timestamp. A prop of day 100 is old once day 102 has begun,
// that is after second 8,812,800.
bool IsOld(std::int64_t birthday) {
    return TimeUtil::GetRecentTimeStampInSeconds() > (birthday + 2) * TimeUtil::SECONDS_PER_DAY;
}

// Reads the number at the start of the text and ignores what follows, so "12;3" gives 12. Empty
// text, a leading space or a number too large for int gives nothing.
std::optional<int> NumberIn(std::string_view text) {
    int number = 0;
    return std::from_chars(text.data(), text.data() + text.size(), number).ec == std::errc()
               ? std::optional(number)
               : std::nullopt;
}

// What lies in an instrument is asked for while it is young.
void AddFromBoard(const PropLogic& prop, Props& props) {
    if (!prop.propData || !prop.propData->IsCookingInstrument()) {
        if (IsOld(prop.birthday) && prop.attachmentId == 0 && !prop.isInBubble &&
            !prop.IsLevelRestricted())
            props.push_back(prop.propId);
        return;
    }
    // An instrument on the board is not offered itself, only what lies in it, and nothing while it
    // is cooking or holds a finished dish.
    if (prop.IsCookingOrCookingFinished()) return;
    const auto& birthdays = prop.containingMaterialBirthdayStringList;
    for (std::size_t i = 0; i < std::min(birthdays.size(), prop.containingMaterialList.size()); ++i)
        if (const auto born = NumberIn(birthdays[i]); born && !IsOld(*born))
            props.push_back(prop.containingMaterialList[i]);
}

void AddFromStorage(const PropSavedData& saved, Props& props) {
    const auto isOld = [](std::string_view birthday) {
        // A missing or unreadable birthday becomes day 0 and so counts as old.
        return IsOld(NumberIn(birthday).value_or(0));
    };
    if (saved.IsCookingOrCookingFinished() || !isOld(saved.GetData(PropKeys::Birthday))) return;
    props.push_back(NumberIn(saved.GetData(PropKeys::PropId)).value_or(0));
    const auto materials = saved.ContainingMaterials();
    std::istringstream birthdays(saved.GetData(PropKeys::MaterialBirthdays));
    std::string birthday;
    // Materials and birthdays are matched by position, and the walk stops when either runs out:
    // with three materials and "100;103" only the first two are looked at.
    for (std::size_t i = 0; i < materials.size() && std::getline(birthdays, birthday, ';'); ++i)
        if (isOld(birthday)) props.push_back(materials[i].propID);
}

// The prop and all that it is made from.
void Gather(int propID, std::set<const MergePropData*>& needed) {
    const MergePropData* prop = Production::FindProp(propID);
    // A prop already gathered ends the descent. This saves repeated work and keeps recipes that
    // lead back to themselves from recursing forever.
    if (!prop || !needed.insert(prop).second) return;
    if (Production::IsCooked(*prop)) {
        for (int material : Production::MaterialsOf(propID)) Gather(material, needed);
    } else if (const MergePropData* source = Production::FindFirstSource(*prop);
               source && source->propType == PropType::ChangeToOtherProp_3) {
        Gather(source->ID, needed);
    }
}

// None when the line of orders ends too soon to tell.
Props NearOrders() {
    Props orders = GameManager::MergeTask->GetCurrentMergeTaskIds();
    if (orders.empty()) return {};
    // Adds two steps of successors and follows the first order of each. With current orders 5 and
    // 6, successors 7 and 8 of order 5, and 9 after 7, the result covers 5 to 9.
    for (int step = 0, order = orders.front(); step < 2; ++step) {
        const Props& next = MergeTaskDataManager::Instance().Data().GetSuccessorTaskIds(order);
        if (next.empty()) return {};
        AddAll(orders, next);
        order = next.front();
    }
    return orders;
}

// By series.
std::map<int, int> HighestLevelsFor(const Props& orders) {
    std::set<const MergePropData*> needed;
    for (int id : orders) {
        if (const MergeTaskData* order = GameManager::MergeTask->GetRow(id))
            for (const MergeItemData& item : order->RecipeItemDataList())
                Gather(item.itemID, needed);
    }
    std::map<int, int> levels;
    // Only the highest level of a series is kept, since a lower prop can be merged up to it and is
    // therefore needed too.
    for (const MergePropData* prop : needed)
        levels[prop->Series] = std::max(levels[prop->Series], prop->Level);
    return levels;
}

std::string NameOf(int propID) {
    const MergePropData* prop = Production::FindProp(propID);
    return prop ? GameManager::Localization->GetString(prop->PropName) : std::to_string(propID);
}
}  // namespace

int GetRecycleType(int propID) {
    const MergePropData* prop = Production::FindProp(propID);
    const PropMergeData* route =
        prop ? TableOf<DTMergePropMergeData>()->GetDataRow(prop->Series) : nullptr;
    // This also covers an unknown prop, whose route is null, so the level can be read freely
    // below.
    if (!route || (route->SeriesType != 1 && route->SeriesType != 2)) return 0;
    const auto within = [level = prop->Level](int from, int to) {
        return from <= level && level <= to;
    };
    // The ranges overlap, so one prop can fill several roles. In a series of type 1, level 6 sets
    // all three bits; in one of type 2, level 5 sets BitLow and BitMid. Levels 1 and 2 set none
    // and are never asked for.
    const bool isLong = route->SeriesType == 1;
    return (within(3, isLong ? 6 : 5) ? BitLow : 0) |
           ((isLong ? within(5, 8) : within(4, 5)) ? BitMid : 0) | (prop->Level >= 6 ? BitHigh : 0);
}

std::vector<int> PrepareRecycleTargets() {
    Props props;
    for (const auto& prop : GameManager::Merge->GetAllProps()) AddFromBoard(*prop, props);
    for (const std::string& slot : GameManager::PlayerData->GetStorageSaveDataList())
        if (!slot.empty()) AddFromStorage(PropSavedData(slot), props);
    // Props without a row have no recycle value. Repeated IDs stay in the list, one for each copy,
    // because the model uses copies up one at a time.
    std::erase_if(props, [](int id) { return !RowOf(id); });
    return props;
}

std::vector<int> RemoveAllPropRelativeToNext14Tasks(std::vector<int> candidates) {
    const Props orders = NearOrders();
    // When the coming orders are not known well enough, nothing is offered, as a needed prop could
    // be among the candidates.
    if (orders.empty()) return {};
    const std::map<int, int> needed = HighestLevelsFor(orders);
    std::erase_if(candidates, [&](int id) {
        const MergePropData* prop = Production::FindProp(id);
        const auto highest = prop ? needed.find(prop->Series) : needed.end();
        // If the orders need level 6 of a series, its props up to level 6 are kept back and level
        // 7 stays a candidate. A series that no near order needs is not limited.
        return !prop || (highest != needed.end() && highest->second >= prop->Level);
    });
    return candidates;
}

void Debug_PrinSeriesToMaxLevelDic() {
    std::string text = "Debug_PrinSeriesToMaxLevelDic:\nSeriesID\t\tRange\t\t\tLevel\n";
    for (const auto& [series, level] : HighestLevelsFor(NearOrders())) {
        const PropMergeData* row = TableOf<DTMergePropMergeData>()->GetDataRow(series);
        if (!row || row->MergeRoute().empty()) continue;
        const Props& route = row->MergeRoute();
        // Keeps the index inside the route: in a route of 7, level 9 gives index 6 and level 0
        // gives index 0.
        const int last = std::clamp(level, 1, static_cast<int>(route.size())) - 1;
        text += Format("{0}\t\t{1} ~ {2}\t{3}\n", series, NameOf(route.front()),
                       NameOf(route[last]), level);
    }
    EngineLog::Info("{0}", text);
}

std::vector<int> GetCurrGroup(const std::vector<int>& candidates) {
    const auto ofType = [&](int bit) {
        Props props;
        // Each ID enters once, so copies of one prop neither lengthen the search nor form a pair
        // with each other.
        for (int id : candidates)
            if (GetRecycleType(id) & bit) AddOnce(props, id);
        return props;
    };
    Props best;
    int bestMiss = std::numeric_limits<int>::max();
    const auto consider = [&](const Props& group) {
        const int miss = std::abs(GetEnergyRewardNumFromIds(group) - Target);
        // An equal miss does not replace the best, so the group found first wins. The count is
        // needed because one prop can be in two of the lists and would be asked for twice.
        if (miss >= bestMiss || std::ranges::count(group, group.front()) > 1) return;
        best = group;
        bestMiss = miss;
    };
    const Props high = ofType(BitHigh), middle = ofType(BitMid), low = ofType(BitLow);
    // Every group has one high prop, joined by one middle or two low ones. Pairs are tried first
    // and win a tie: a pair worth 90 loses to a trio worth 105, but a pair worth 95 holds against
    // it.
    for (int first : high)
        for (int second : middle) consider({first, second});
    for (int first : high)
        for (std::size_t i = 0; i < low.size(); ++i)
            for (std::size_t j = i + 1; j < low.size(); ++j) consider({first, low[i], low[j]});
    return best;
}

int GetEnergyRewardNumFromIds(const std::vector<int>& propIDs) {
    int sum = 0;
    // An ID without a row adds nothing, so the sum can be taken for any list, and an empty one
    // gives 0.
    for (int id : propIDs)
        if (const RecycleTaskConfig* row = RowOf(id)) sum += row->recycleValue;
    return sum;
}

}  // namespace RecycleTaskTargetUtil
