// What the player holds, and the orders that it is held against.
#include "merge/inventory/PropsIngrediantManager.h"

#include "engine/base/Lists.h"
#include "framework/core/Log.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/PropKeys.h"
#include "merge/board/model/MergeModel.h"
#include "merge/fronts/CurrentOrders.h"
#include "merge/inventory/Production.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/OrderBehaviours.h"
#include "services/language/LocalizationComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"

namespace {
constexpr int Water = 100020;
// Props that turn into others use by use, and that orders need for that.
constexpr int TrackedProps[] = {200056, 200421, 200427, 200766, 200892, 201312};

using Recipe = DTMergeLevelGoodsCookingData;

// Gathers the holdings from board and storage. Uses are kept only for the tracked props, one entry
// for each piece, while the counts cover all props added.
struct Count : PropsIngrediantManager::Holdings {
    void Add(int propID, int uses) {
        ++counts[propID];
        if (Contains(TrackedProps, propID)) usesLeft[propID].push_back(uses);
    }
    // What instruments hold or make is as good as new unless they say otherwise.
    void AddContent(int propID, int uses = 0) {
        // Without a positive number of uses the table's full capacity is taken, or 0 for a prop
        // that does not convert.
        Add(propID, uses > 0 ? uses : Production::MaxCapacity(propID));
    }
};

// Props that are stuck, frozen or in a bubble do not count as held. A one-time instrument is spent
// as soon as it cooks, even while it still stands on the board.
bool IsUsable(const PropLogic& prop) {
    const bool isUsedUp = prop.propData->propType == PropType::OneTimeCookingInstrument_13 &&
                          prop.IsCookingOrCookingFinished();
    return !prop.IsPetrified() && !prop.IsImmovable() && !prop.isInBubble && !prop.IsFrozenProp() &&
           !isUsedUp;
}

void CountContents(const PropLogic& instrument, Count& count) {
    // Once cooking has begun, the materials have become the dish, so only the dish is counted;
    // counting both would cover the orders twice.
    if (instrument.IsCookingOrCookingFinished()) {
        if (const Recipe* recipe = instrument.recentEffectiveRecipe)
            count.AddContent(recipe->goodsID);
        return;
    }
    const auto& usesLeft = instrument.containingMaterialExtraDataStringList;
    // The uses belong to the materials by position. Where their list is shorter or the text is no
    // number, 0 is passed on and the piece counts as full.
    for (std::size_t i = 0; i < instrument.containingMaterialList.size(); ++i)
        count.AddContent(instrument.containingMaterialList[i],
                         i < usesLeft.size() ? std::atoi(usesLeft[i].c_str()) : 0);
}

void CountBoard(Count& count) {
    for (const Square* square : GameManager::Merge->GetSquares().All()) {
        const PropLogic* prop = square->GetFilledProp();
        if (!prop) continue;
        if (IsUsable(*prop)) count.Add(prop->propId, prop->curManualCapacity);
        // Asked apart from IsUsable: a one-time instrument that cooks is not counted itself, but
        // its dish is.
        if (prop->propData->IsCookingInstrument()) CountContents(*prop, count);
    }
    // Sorts the board's uses, fewest first. PreparePropDic counts the storage afterwards, so
    // stored pieces follow behind in the order in which they are found.
    for (auto& [propID, uses] : count.usesLeft) std::ranges::sort(uses);
}

// A stored instrument that cooks: any recipe of its series whose materials it holds.
const Recipe* FindRecipeOf(const PropSavedData& stored, const MergePropData& instrument) {
    const auto* recipes = TableOf<DTMergeLevelGoodsCooking>();
    if (!recipes) return nullptr;
    const auto held = stored.ContainingMaterials();
    // Compares ids only, not how many of each are held.
    const auto isHeld = [&](int material) {
        return std::ranges::find(held, material, &PropSavedData::Material::propID) != held.end();
    };
    // The first fitting recipe in table order is taken, and further materials in the instrument do
    // not rule it out.
    for (const Recipe* recipe : recipes->GetDataRowFromInstrumentType(instrument.Series))
        if (std::ranges::all_of(recipe->MaterialIDList(), isHeld)) return recipe;
    Log::Error("No recipe fits the stored instrument {0}", stored.Save());
    return nullptr;
}

struct Stored {
    std::vector<PropSavedData::Material> materials;  // of instruments that do not cook
    std::vector<const Recipe*> recipes;              // of those that do
};

template <class Use>
void ForEachStored(Use use) {
    // Slots without a positive id, and those whose prop has no row in the table, are passed over,
    // so `use` can rely on a valid prop.
    for (auto& slot : MergeModel::Instance().GetPropsInBoxList()) {
        int id = 0;
        slot.Read(PropKeys::PropId, id);
        if (const MergePropData* prop = id > 0 ? Production::FindProp(id) : nullptr)
            use(slot, *prop);
    }
}

Stored FindStoredContents() {
    Stored found;
    ForEachStored([&](const PropSavedData& slot, const MergePropData& prop) {
        // An instrument without materials is left out before its state is asked, so FindRecipeOf
        // is not called with an empty list, which could not tell recipes apart.
        const auto materials = slot.ContainingMaterials();
        if (materials.empty()) return;
        if (!slot.IsCookingOrCookingFinished()) {
            AddAll(found.materials, materials);
        } else if (const Recipe* recipe = FindRecipeOf(slot, prop)) {
            found.recipes.push_back(recipe);
        }
    });
    return found;
}

void CountStorage(Count& count) {
    ForEachStored([&](const PropSavedData& slot, const MergePropData& prop) {
        // Leaves out only the spent instrument; its dish is still added from the stored contents
        // below.
        if (prop.propType == PropType::OneTimeCookingInstrument_13 &&
            slot.IsCookingOrCookingFinished())
            return;
        int uses = 0;
        slot.Read(PropKeys::TapUses, uses);
        // The uses are passed on as read, even 0; only contents fall back to the full capacity.
        count.Add(prop.ID, uses);
    });
    // A second pass over the same slots, this time for what the instruments hold.
    const Stored contents = FindStoredContents();
    for (auto& material : contents.materials) count.AddContent(material.propID, material.usesLeft);
    for (const Recipe* recipe : contents.recipes) count.AddContent(recipe->goodsID);
}

// What orders need of a merge route. Dishes that are there already are used up on the way.
struct RouteNeed {
    int targetPropID;
    const std::vector<int>& route;
    SlotMap<int, int>& held;
    std::vector<int> path;

    // In pieces of the route's first prop, except for the target itself.
    int Of(int propID, int count) {
        // Asked first, so a target that is itself a dish is neither taken from `held` nor broken
        // down into materials.
        if (propID == targetPropID) return count;
        const MergePropData* prop = Production::FindProp(propID);
        if (!prop) return 0;
        if (!Production::IsCooked(*prop))
            return Contains(route, propID) ? count << std::max(prop->Level - 1, 0) : 0;
        // Ready dishes are taken off first, so that only the rest asks for materials: of 3 wanted
        // with 2 held, 1 is still to be cooked.
        const int missing = count - TakeHeld(propID, count);
        // The step needs a name to last through the loop below; a temporary would take its id off
        // the path at once, and circles would go unseen.
        const Descent step(path, propID);
        const Recipe* recipe = missing > 0 && step ? Production::FindRecipe(propID) : nullptr;
        int need = 0;
        if (recipe)
            for (int material : recipe->MaterialIDList()) need += Of(material, missing);
        return need;
    }
    int TakeHeld(int propID, int count) {
        int* const found = held.Find(propID);
        if (!found) return 0;
        const int taken = std::min(*found, count);
        *found -= taken;
        // The entry goes only when it could not cover the whole count. The number is reduced
        // first, as `found` must not be used after the erase.
        if (taken < count) held.erase(propID);
        return taken;
    }
};

template <class Entries, class Write>
std::string Joined(const Entries& entries, const char* separator, Write write) {
    std::string text;
    for (auto& entry : entries) {
        if (!text.empty()) text += separator;
        text += write(entry);
    }
    return text;
}
}  // namespace

// Counts afresh on each call. The board goes first, because CountBoard sorts the uses gathered up
// to then. Count adds no fields to Holdings, so returning the base part loses nothing.
PropsIngrediantManager::Holdings PropsIngrediantManager::PreparePropDic() const {
    Count count;
    CountBoard(count);
    CountStorage(count);
    return count;
}

// Counts each filled square, also props that are frozen or in a bubble, and does not look into
// instruments. PreparePropDic is stricter there and also includes the storage.
PropsIngrediantManager::PropCounts PropsIngrediantManager::GetAllPropNumOnBoard() const {
    PropCounts counts;
    for (const Square* square : GameManager::Merge->GetSquares().All())
        if (const PropLogic* prop = square->GetFilledProp()) ++counts[prop->propId];
    return counts;
}

bool PropsIngrediantManager::SkipWater(int propID) const {
    // Other props are never skipped, nor is water while the board has no squares. Otherwise a
    // single piece on the board or in the storage is enough.
    if (propID != Water || GameManager::Merge->GetSquares().Empty()) return false;
    const std::vector<int> stored = MergeModel::Instance().GetStorageIDList();
    return GetAllPropNumOnBoard().contains(Water) || Contains(stored, Water);
}

// The stored contents are worked out anew for this text, while `keyPropNumDic` is printed as it
// stands.
void PropsIngrediantManager::DebugLogIngredientCachesForDebugger() {
    const auto& slots = MergeModel::Instance().GetPropsInBoxList();
    std::string text = "[PropsIngrediant] Debug caches:\n";
    text += Format("GameManager.Merge.propsInBoxList.Count={0}\n", slots.size());
    // Empty slots are listed too, so that the printed places match those in the storage.
    for (std::size_t i = 0; i < slots.size(); ++i)
        text += Format("  propsInBoxList[{0}]={1}\n", i,
                       slots[i].Count() > 0 ? slots[i].Save() : "null");
    const auto add = [&text](const char* name, const std::string& entries, const char* nothing) {
        text += Format("{0}: {1}\n", name, entries.empty() ? nothing : entries);
    };
    const Stored contents = FindStoredContents();
    add("uncookedMaterialsInStorageList",
        Joined(
            contents.materials, ", ",
            [](auto& material) { return Format("({0},{1})", material.propID, material.usesLeft); }),
        "null or empty");
    add("quickStorageReceipeList",
        Joined(contents.recipes, " | ",
               [](const Recipe* recipe) {
                   return Format("goodsID={0},instrumentType={1},materials={2}", recipe->goodsID,
                                 recipe->instrumentType, recipe->materials);
               }),
        "null or empty");
    add("keyPropNumDic",
        Joined(keyPropNumDic, ", ",
               [](auto& entry) { return Format("{0}:{1}", entry.first, entry.second); }),
        "empty");
    Log::Write(GameFrameworkLogLevel::Debug, text);
}

// Calls FindKeyProps before it prints, so unlike DebugLogIngredientCachesForDebugger it does more
// than read. Props without a table row appear under their id.
void PropsIngrediantManager::TestPrintRes() {
    FindKeyProps();
    const auto byName = [](auto& entry) {
        const MergePropData* prop = Production::FindProp(entry.first);
        const std::string name = prop ? GameManager::Localization->GetString(prop->PropName)
                                      : std::to_string(entry.first);
        return Format("{0}: {1}", name, entry.second);
    };
    Log::Write(GameFrameworkLogLevel::Debug,
               "keyPropNumDic: " + Joined(keyPropNumDic, ", ", byName));
    Log::Write(GameFrameworkLogLevel::Debug, "propNumDic: " + Joined(propNumDic, ", ", byName));
}

std::vector<const MergeTaskData*> PropsIngrediantManager::GetAllTasks() const {
    std::vector<const MergeTaskData*> orders = CurrentOrders::Get().GetRows();
    auto& content = CustomContentBehaviourCollection::Instance();
    // Active behaviours that want to affect this manager add a pretended order each, behind the
    // real ones. The list holds plain pointers, so the rows must outlive its use.
    for (auto* pretended : content.GetActiveBehaviours<MergeTaskBehaviour>())
        if (pretended->AffectPropsIngrediantManager())
            orders.push_back(pretended->GetFakeMergeTaskData());
    return orders;
}

// Compares what is held of the prop with what the current orders need of it and its route.
// Pretended orders do not count here, as the rows come straight from CurrentOrders and not from
// GetAllTasks.
bool PropsIngrediantManager::CheckSpecialType3PropTriggerRestorationPotionGuide(int propID) const {
    const std::vector<int> route = GameManager::Merge->GetMergeRouteList(propID);
    PropCounts counts = PreparePropDic().counts;
    const int* const found = counts.Find(propID);
    // Read before the walk, which takes dishes out of the same counts.
    const int held = found ? *found : 0;
    // One walker serves all orders, so that dishes used for one are gone for the next. If orders
    // ask directly for 2 of the prop and 1 is held, the answer is true.
    RouteNeed need{propID, route, counts, {}};
    int total = 0;
    for (const MergeTaskData* order : CurrentOrders::Get().GetRows())
        for (auto& item : order->RecipeItemDataList()) total += need.Of(item.itemID, item.itemNum);
    return held < total;
}
