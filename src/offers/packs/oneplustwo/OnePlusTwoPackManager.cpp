/*
 * Finds the model that belongs to a schedule row or to a key item, and credits keys to it.
 * FEAST_MODELS is the single list of feasts: it is expanded once to declare the classes, once to
 * build the lookup table and once to hand the models to the feature, so the three cannot drift
 * apart. A row reaches its model through the class name built from its prefix. The general model
 * stands outside the list, so no row leads to it.
 */
#include "offers/packs/oneplustwo/OnePlusTwoPackManager.h"

#include "engine/base/Names.h"
#include "framework/core/Log.h"
#include "offers/kit/OfferBasics.h"
#include "offers/packs/oneplustwo/OnePlusTwoPackModel.h"
#include "player/saves/BaseModel.h"
#include "plugins/Feature.h"
#include "tables/DataTableComponent.h"

// clang-format off
#define FEAST_MODELS(X) \
    X(IndependenceDayPackModel) X(MidsummerFesPackModel) X(Anniversary2Model) \
    X(Antique2026PackModel) X(ChildrensDay2026PackModel) X(DreamLandPackModel) X(ElkPack2Model) \
    X(FarmPackModel) X(Flower2026PackModel) X(Gardening2026PackModel) X(GingerPackModel) \
    X(GoldenApplePackModel) X(Halloween2025FormalPackModel) X(MoonCakeTeaPackModel) \
    X(NewYear2026PackModel) X(Rabbit2026PackModel) X(SnowmanPackModel) X(StarLightPackModel) \
    X(Sunflower2026PackModel) X(TeaTimeModel) X(Thanksgiving2025PackModel) \
    X(WC2026FinalPackModel) X(WorldCup2026PackModel)
// clang-format on

namespace {
template <class Feast>
class FeastModel : public BaseModel<Feast, OnePlusTwoPackModelData, OnePlusTwoPackModel> {
public:
    // The save name comes from the class name, so renaming a feast's class would make its stored
    // progress unreachable under the new name.
    std::string PrefName() const override { return ShortTypeName<Feast>(); }
    std::string MemoryPackPrefName() const override { return "MP." + ShortTypeName<Feast>(); }
};

#define DECLARE(Name) \
    class Name : public FeastModel<Name> {};
FEAST_MODELS(DECLARE)

class GeneralOnePlusTwoPackModel
    : public BaseModel<GeneralOnePlusTwoPackModel, OnePlusTwoPackModelData, OnePlusTwoPackModel> {};

struct FeastEntry {
    // Views the string literal made by the ENTRY macro, which lives as long as the program.
    std::string_view className;
    // A function rather than a reference, so building the table does not itself ask for the
    // instances.
    OnePlusTwoPackModel& (*instance)();
};

#define ENTRY(Name) {#Name, []() -> OnePlusTwoPackModel& { return Name::Instance(); }},
const FeastEntry Feasts[] = {FEAST_MODELS(ENTRY)};

// Finds the row whose own range holds the key, whether or not that feast still runs. The range is
// half open: from a start of 1000, keys 1000 to 1004 match and 1005 does not.
const OnePlusTwoPackScheduleData* RowOfOwnKey(int id) {
    constexpr int KeysOfAFeast = 5;
    const auto* table = TableOf<DTOnePlusTwoPackSchedule>();
    if (!table) return nullptr;
    return Offers::FirstRow(table->onePlusTwoPackScheduleData, [&](auto& row) {
        return row.outOfBuild <= 0 && row.unlockKeyIDStartFrom <= id &&
               id < row.unlockKeyIDStartFrom + KeysOfAFeast;
    });
}
}  // namespace

OnePlusTwoPackModel* OnePlusTwoPackManager::RelatedOnePlusTwoPackModel(
    const OnePlusTwoPackScheduleData& row) {
    // A prefix of "TeaTime" gives "TeaTimeModel". The match is exact, so a row's prefix must be
    // spelled like the class in the list.
    const std::string name = row.panelPrefix + "Model";
    for (const FeastEntry& feast : Feasts)
        if (feast.className == name) return &feast.instance();
    Log::Error("Class {0} not found", name);
    return nullptr;
}

OnePlusTwoPackModel* OnePlusTwoPackManager::GetRecentOnePlusTwoPackModel() {
    const OnePlusTwoPackScheduleData* row =
        TableOf<DTOnePlusTwoPackSchedule>()->GetRecentSchedule();
    // Null has two causes: no row runs now, or the running row's prefix is not in the list.
    return row ? RelatedOnePlusTwoPackModel(*row) : nullptr;
}

OnePlusTwoPackModel& OnePlusTwoPackManager::GeneralModel() {
    return GeneralOnePlusTwoPackModel::Instance();
}

bool OnePlusTwoPackManager::IsOnePlusTwoPackKey(const MergeItemData& item) {
    return item.IsIAPKey() && (item.IsGeneralOnePlusTwoPackKey() > 0 || RowOfOwnKey(item.itemID));
}

void OnePlusTwoPackManager::CreditKey(const MergeItemData& key) {
    // The result serves as both test and value: above 0 it is the level that was bought.
    if (const int level = key.IsGeneralOnePlusTwoPackKey(); level > 0) {
        if (auto* model = GetRecentOnePlusTwoPackModel()) model->PackPaid(level);
    } else if (const auto* row = RowOfOwnKey(key.itemID)) {
        // The position in the range gives the level: with a start of 1000, key 1002 credits level
        // 3.
        if (auto* model = RelatedOnePlusTwoPackModel(*row))
            model->PackPaid(key.itemID - row->unlockKeyIDStartFrom + 1);
    }
}

void OnePlusTwoPackManager::AddModels(Feature& pack) {
#define HAND_IN(Name) pack.Model<Name>();
    FEAST_MODELS(HAND_IN)
}
