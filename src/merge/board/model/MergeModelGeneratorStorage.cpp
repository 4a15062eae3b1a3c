// The generator storage. Each material that is used up counts 1, 2 or 4 points, by its level;
// 8 points make a prop of level 4.
#include "framework/events/EventComponent.h"
#include "merge/board/model/MergeModelDerived.h"
#include "merge/inventory/Production.h"
#include "player/PlayerDataComponent.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"

namespace {
// The level after this one is the goal, the prop that the points add up to.
constexpr int HighestMaterial = 3;

// How many materials of a level are held.
int& CountOf(MergeGeneratorStorageData& entry, int level) {
    // Every level other than 1 and 2 ends at lv3Num, so callers check the range first.
    return level == 1 ? entry.lv1Num : level == 2 ? entry.lv2Num : entry.lv3Num;
}

// Gives 1, 2 and 4 for levels 1, 2 and 3. CanCraftGeneratorStorageProp writes the same weights out
// by hand, so the two must change together.
int PointsOf(int level) {
    return 1 << (level - 1);
}
}  // namespace

const std::map<int, MergeModel::Derived::GeneratorSeries>&
MergeModel::Derived::GetGeneratorSeries() {
    // Built at the first question and kept. An empty map counts as built too, so a missing table
    // is not asked for again until the derived data is dropped.
    if (generatorSeries) return *generatorSeries;
    generatorSeries.emplace();
    auto* routes = TableOf<DTMergePropMergeData>();
    if (!routes) return *generatorSeries;
    for (auto& route : routes->GetAllRoutes()) {
        if (route.IndexForGenerator < 1 && route.IndexForInstrument < 1) continue;
        GeneratorSeries& series = (*generatorSeries)[route.ID];
        series.indexForGenerator = route.IndexForGenerator;
        series.indexForInstrument = route.IndexForInstrument;
        for (const int propId : route.MergeRoute()) {
            // A prop is taken only if its own row names this series and a level that fits the
            // array; level 3 goes to index 2. A level for which no prop is found stays 0, which
            // HasGoal and GetGeneratorStoragePropId treat as none.
            const MergePropData* prop = Production::FindProp(propId);
            if (prop && prop->Series == route.ID && prop->Level >= 1 &&
                prop->Level <= std::ssize(series.propIds))
                series.propIds[static_cast<std::size_t>(prop->Level - 1)] = propId;
        }
    }
    return *generatorSeries;
}

// ---- Its record

void MergeModel::CheckGeneratorStorageAtMap() {
    if (!IsGeneratorStorageEnabled()) {
        if (Data.orderSingleWaveRewardIndex < GeneratorStorageUnlockSingleWave) return;
        // Set before the entries are made, because marking a series as discovered does nothing
        // while the storage is off.
        Data.useNewGeneratorStorageData = true;
        SaveToLocal();
    }
    EnsureGeneratorStorageData();
}

// Every series has an entry, which knows whether the player has met the series.
void MergeModel::EnsureGeneratorStorageData() {
    // The flag is raised before the work, not after it: MarkGeneratorStorageSeriesDiscovered calls
    // this method again, and that inner call must return at once instead of recursing without end.
    if (std::exchange(GetDerived().isGeneratorStorageReady, true)) return;
    bool isChanged = false;
    for (auto& [seriesId, series] : GetDerived().GetGeneratorSeries()) {
        // An entry that was loaded keeps its counts; only a series that has none yet gets an empty
        // one.
        if (FindGeneratorStorage(seriesId)) continue;
        Data.generatorStorageDataList.emplace_back().seriesID = seriesId;
        isChanged = true;
    }
    // The compound assignment does not short-circuit, so each prop is still marked after the first
    // change has been seen.
    for (const auto* known :
         {&Data.propHasGeneratedIDList, &Data.propHasClaimedIllustrationRewardList})
        for (const int propId : *known) isChanged |= MarkGeneratorStorageSeriesDiscovered(propId);
    if (isChanged) SaveToLocal();
}

// The pointer leads into the vector and is good only until an entry is added or the list is
// replaced. Null means that the series has no entry.
MergeGeneratorStorageData* MergeModel::FindGeneratorStorage(int seriesId) {
    auto& entries = Data.generatorStorageDataList;
    const auto found = std::ranges::find(entries, seriesId, &MergeGeneratorStorageData::seriesID);
    return found == entries.end() ? nullptr : &*found;
}

// The caller saves.
bool MergeModel::MarkGeneratorStorageSeriesDiscovered(int propId) {
    if (!IsGeneratorStorageEnabled()) return false;
    EnsureGeneratorStorageData();
    const MergePropData* prop = Production::FindProp(propId);
    MergeGeneratorStorageData* entry = prop ? FindGeneratorStorage(prop->Series) : nullptr;
    // True only for the call that turns the mark on, which tells the caller whether there is
    // something new to save.
    return entry && !std::exchange(entry->appear, true);
}

bool MergeModel::IsGeneratorStorageSeriesHidden(int seriesId) const {
    return std::ranges::any_of(Data.generatorStorageDataList, [seriesId](auto& entry) {
        return entry.seriesID == seriesId && entry.hidden;
    });
}

// What is left in it is lost. The caller saves.
void MergeModel::HideRecycledGeneratorStorageSeries(int seriesId) {
    MergeGeneratorStorageData* entry = FindGeneratorStorage(seriesId);
    // Nothing here makes sure that the entries exist, so a missing one is added just to carry the
    // hidden mark.
    if (!entry) entry = &Data.generatorStorageDataList.emplace_back();
    // Put aside because the entry is then reset as a whole, which clears the three counts and the
    // points but would also forget that the player has met the series.
    const bool appear = entry->appear;
    *entry = {};
    entry->seriesID = seriesId;
    entry->appear = appear;
    entry->hidden = true;
}

void MergeModel::RecordGeneratorStorageEvent(const std::string& eventName, int propId) const {
    if (!GameManager::Firebase) return;
    GameManager::Firebase->RecordMessageByEvent(
        eventName, {{"SingleWave", Data.orderSingleWaveRewardIndex},
                    {"PlayerLevel", GameManager::PlayerData->GetAnimLevel()},
                    {"PropID", propId}});
}

// ---- Materials

bool MergeModel::IsGeneratorStorageMaterial(int propId) const {
    return IsGeneratorStorageEnabled() && IsGeneratorStorageMaterial(Production::FindProp(propId));
}

bool MergeModel::IsGeneratorStorageMaterial(const MergePropData* row) const {
    if (!IsGeneratorStorageEnabled() || !row || row->Level < 1 || row->Level > HighestMaterial)
        return false;
    // A series without a prop of level 4 takes no materials, since their points could never become
    // anything. A hidden series takes none either.
    const auto& all = GetDerived().GetGeneratorSeries();
    const auto series = all.find(row->Series);
    return series != all.end() && series->second.HasGoal() &&
           !IsGeneratorStorageSeriesHidden(row->Series);
}

bool MergeModel::TryAddGeneratorStorageMaterial(int propId, int count, bool playerInitiated) {
    // All refusals come before the first change, so false means that the record was left as it
    // was.
    if (count <= 0 || !IsGeneratorStorageMaterial(propId)) return false;
    EnsureGeneratorStorageData();
    const MergePropData* prop = Production::FindProp(propId);
    // The pointer needs no check: the material test has found the series in the derived map, and
    // EnsureGeneratorStorageData gives each series of that map an entry.
    CountOf(*FindGeneratorStorage(prop->Series), prop->Level) += count;
    SetPropHasGenerated(propId);
    SaveToLocal();
    // The event for Firebase is kept to what the player did, while the change event below fires
    // for every addition.
    if (playerInitiated) RecordGeneratorStorageEvent("GeneratorStorage_Putin", propId);
    GameManager::Event->Fire(CommonEventType::MergeGeneratorStorageChanged);
    return true;
}

int MergeModel::GetGeneratorStoragePropId(int seriesId, int level) const {
    const auto& all = GetDerived().GetGeneratorSeries();
    const auto series = all.find(seriesId);
    if (series == all.end() || level < 1 || level > std::ssize(series->second.propIds)) return 0;
    return series->second.propIds[static_cast<std::size_t>(level - 1)];
}

// Tells whether using up all that is held would finish one more prop. Whole props in the score are
// already made, so only the remainder counts: a score of 13 leaves 5, and one material of level 1
// and one of level 2 bring it to 8.
bool MergeModel::CanCraftGeneratorStorageProp(const MergeGeneratorStorageData& entry) {
    return entry.lv1Num + 2 * entry.lv2Num + 4 * entry.lv3Num +
               entry.lv4Score % GeneratorStorageScorePerProp >=
           GeneratorStorageScorePerProp;
}

bool MergeModel::TryUseGeneratorStorageMaterial(int seriesId, int level) {
    const int goal = GetGeneratorStoragePropId(seriesId, HighestMaterial + 1);
    if (!IsGeneratorStorageEnabled() || level < 1 || level > HighestMaterial || goal == 0)
        return false;
    EnsureGeneratorStorageData();
    MergeGeneratorStorageData* entry = FindGeneratorStorage(seriesId);
    // The range check above has to come before this, since CountOf would take a wrong level for 3.
    if (!entry || !entry->appear || CountOf(*entry, level) <= 0) return false;

    --CountOf(*entry, level);
    // The score is not cut back when a prop is made; whole props stay in it until they are
    // collected. From 6 points, a material of level 2 gives 8 and the quotient goes from 0 to 1;
    // from 8, one of level 3 gives 12 and makes nothing new. One use adds at most 4 points, so it
    // finishes at most one prop.
    const int before = entry->lv4Score / GeneratorStorageScorePerProp;
    entry->lv4Score += PointsOf(level);
    const bool isPropMade = entry->lv4Score / GeneratorStorageScorePerProp > before;
    SaveToLocal();
    RecordGeneratorStorageEvent("GeneratorStorage_Shade",
                                GetGeneratorStoragePropId(seriesId, level));
    if (isPropMade) RecordGeneratorStorageEvent("GeneratorStorage_Gain", goal);
    GameManager::Event->Fire(CommonEventType::MergeGeneratorStorageChanged);
    return true;
}

// Takes the whole props out of each score: 19 points give an item with 2 props and leave 3 points.
// The score is already lowered when this returns, so the caller must hand the items over; a second
// call does not give them again.
std::vector<MergeItemData> MergeModel::CollectGeneratorStorageRewards() {
    std::vector<MergeItemData> rewards;
    if (!IsGeneratorStorageEnabled()) return rewards;
    EnsureGeneratorStorageData();
    for (auto& [seriesId, series] : GetDerived().GetGeneratorSeries()) {
        MergeGeneratorStorageData* entry = FindGeneratorStorage(seriesId);
        if (!series.HasGoal() || !entry || entry->lv4Score < GeneratorStorageScorePerProp) continue;
        rewards.push_back(MergeItemData::FromSinglePropID(series.propIds[3]));
        rewards.back().itemNum = entry->lv4Score / GeneratorStorageScorePerProp;
        entry->lv4Score %= GeneratorStorageScorePerProp;
    }
    if (!rewards.empty()) SaveToLocal();
    return rewards;
}

// Returns copies, so changing them does not touch the record. The series is part of the key
// because two series may share a place: series 10, 20 and 30 at places 2, 2 and 1 come out as 30,
// 10, 20, and neither of the first two is lost.
std::vector<MergeGeneratorStorageData> MergeModel::GetVisibleGeneratorStorage(bool isGenerator) {
    if (!IsGeneratorStorageEnabled()) return {};
    EnsureGeneratorStorageData();
    std::map<std::pair<int, int>, MergeGeneratorStorageData> visible;  // by place, then series
    for (auto& [seriesId, series] : GetDerived().GetGeneratorSeries()) {
        const int place = isGenerator ? series.indexForGenerator : series.indexForInstrument;
        const MergeGeneratorStorageData* entry = FindGeneratorStorage(seriesId);
        if (series.HasGoal() && place > 0 && entry && entry->appear && !entry->hidden)
            visible.emplace(std::pair(place, seriesId), *entry);
    }
    std::vector<MergeGeneratorStorageData> entries;
    for (auto& [place, entry] : visible) entries.push_back(entry);
    return entries;
}
