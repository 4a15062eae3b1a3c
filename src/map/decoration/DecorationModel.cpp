/*
 * Answers what is decorated, which area is reached, which is shown and what the player can afford,
 * by setting the saved numbers against the tables. Tables may not be loaded yet and saves may hold
 * numbers that no row has, so lookups return null or an empty list, and area numbers are limited
 * when read. The area reached and the area shown are kept apart, and a temporary area can cover
 * the shown one without being saved. Decorate is the one place here that takes coins; it only
 * queues the step's rewards, which are shown later.
 */
#include "map/decoration/DecorationModel.h"

#include <algorithm>

#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "map/MapFronts.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "services/device/SystemInfoManager.h"
#include "services/remote/FirebaseComponent.h"
#include "services/remote/FirebaseExtension.h"
#include "tables/DataTableComponent.h"
#include "tables/GameConfig.h"

namespace {
constexpr int MostStars = 1'000'000;
}

// Buys in the given order and stops at the first price that is too high. With 100 coins, {50, 80,
// 20} gives 1, although 20 would still fit; sorted as {20, 50, 80} it gives 2.
int CountAffordable(const std::vector<int>& prices, int coins) {
    int count = 0;
    for (const int price : prices) {
        if (price > coins) break;
        coins -= price;
        ++count;
    }
    return count;
}

void DecorationModel::Repair(DecorationModelData& data) const {
    // Held against the configured maximum, not LastArea, so that a save beyond the loaded tables
    // keeps its number. DecorationOperatingAreaID is left alone here; its getter limits it.
    data.DecorationAreaID = std::clamp(data.DecorationAreaID, 1, GameConfig::MaxDecorationArea);
    data.starTreasureBoxIndex = std::clamp(data.starTreasureBoxIndex, 1, MostStars);
    data.starTreasureBoxProgress = std::clamp(data.starTreasureBoxProgress, 0, MostStars);
}

void DecorationModel::ClearCache() {
    inAreaCompleteAnim = false;
    tempDecoratingOperatingAreaID = 0;
}

// ---- The tables

int DecorationModel::LastArea() {
    // Counts rows up to the first gap: areas 1, 2 and 4 give 2. Without the table the answer is 1.
    int last = 1;
    while (last < GameConfig::MaxDecorationArea && FindArea(last + 1)) ++last;
    return last;
}

const DecorateArea* DecorationModel::FindArea(int areaId) {
    const auto* table = TableOf<DTDecorateArea>();
    return table ? table->GetDecorateArea(areaId) : nullptr;
}

DecorationModel::Steps DecorationModel::StepsOf(int areaId) {
    const auto* table = TableOf<DTDecorateItem>();
    return table ? table->GetDecorateItems(areaId) : Steps();
}

const DecorateItem* DecorationModel::GetTargetDecorationItem(int areaId, int position) {
    const Steps steps = StepsOf(areaId);
    // Positions count from 0; one outside the list, or an area without steps, gives null.
    return position >= 0 && position < std::ssize(steps) ? steps[position] : nullptr;
}

const DecorateItem* DecorationModel::GetTargetDecorationItem(int decorateItemID) {
    const auto* table = TableOf<DTDecorateItem>();
    return table ? table->GetDecorateItem(decorateItemID) : nullptr;
}

// ---- Areas

// A save from a game with more areas keeps its number, and shows the last one here.
int DecorationModel::DecorationAreaID() const {
    // Finding area 1 shows that the table is there. Before that LastArea is 1 and would make every
    // save look like area 1.
    return FindArea(1) ? std::min(Data.DecorationAreaID, LastArea()) : Data.DecorationAreaID;
}

void DecorationModel::SetDecorationAreaID(int id) {
    // Needs the table for the same reason: without it any id is stored as 1.
    Change(Data.DecorationAreaID, std::clamp(id, 1, LastArea()));
}

int DecorationModel::GetDecorationOperatingAreaID() const {
    // The temporary area wins over the saved one, and without either the area reached is shown. A
    // choice beyond that is cut: 5 chosen with 3 reached gives 3.
    const int chosen = tempDecoratingOperatingAreaID > 0 ? tempDecoratingOperatingAreaID
                                                         : Data.DecorationOperatingAreaID;
    return chosen > 0 ? std::min(chosen, DecorationAreaID()) : DecorationAreaID();
}

void DecorationModel::SetDecorationOperatingAreaID(int id) {
    id = std::min(id, LastArea());
    // Stores the id and compares the former one in one go; the same id again neither saves nor
    // fires the event.
    if (std::exchange(Data.DecorationOperatingAreaID, id) == id) return;
    SaveToLocal();
    AnnounceArea();
}

void DecorationModel::SetTempDecoratingOperatingAreaID(int id) {
    id = std::min(id, LastArea());
    if (std::exchange(tempDecoratingOperatingAreaID, id) != id) AnnounceArea();
}

void DecorationModel::ClearTempDecoratingOperatingAreaID() {
    tempDecoratingOperatingAreaID = 0;
    AnnounceArea();
}

void DecorationModel::AnnounceArea() const {
    GameManager::Event->Fire(ChangeDecorationAreaEventArgs{GetDecorationOperatingAreaID()});
}

void DecorationModel::AdvanceToNextArea() {
    inAreaCompleteAnim = false;
    // Read once, as the next line changes the answer. The area reached must rise first: the event
    // from the second setter carries the shown area, which is cut to the area reached and would
    // otherwise still be the old one. In the last area both setters limit `next` to that area.
    const int next = DecorationAreaID() + 1;
    SetDecorationAreaID(next);
    SetDecorationOperatingAreaID(next);
    AchievementsOnMap::Get().OnEnterNewDecorationArea();
}

void DecorationModel::CompleteNowAreaAndClaimReward(Action<> onGetRewardComplete) {
    const Action<> finish = On(this, [this, onGetRewardComplete] {
        inAreaCompleteAnim = false;
        onGetRewardComplete();
    });
    const int areaId = DecorationAreaID();
    if (GetTargetAreaGetReward(areaId)) return finish();

    // Marked before the rewards are queued, so that a second call ends at the check above and pays
    // nothing twice. The early returns run `finish` as well, so the caller goes on without a
    // reward panel.
    SetTargetAreaGetReward(areaId, true);
    GameManager::Firebase->RecordMessageByEvent(Format("DecorateArea{0}_Completed", areaId));
    const DecorateArea* area = FindArea(areaId);
    if (!area || area->RewardList().empty()) return finish();

    RewardManager& rewards = RewardManager::Instance();
    rewards.AddNeedGetReward(area->RewardList(), "DecorationAreaReward");
    rewards.ShowNeedGetRewards(RewardPanelType::MergeAreaChestRewardPanel, false, finish);
}

bool DecorationModel::GetTargetAreaGetReward(int areaID) const {
    // An area without an entry counts as not paid.
    const bool* isPaid = Data.areaGetRewardDic.Find(areaID);
    return isPaid && *isPaid;
}

void DecorationModel::SetTargetAreaGetReward(int areaID, bool isPaid) {
    Change(Data.areaGetRewardDic[areaID], isPaid);
}

// ---- Steps

int DecorationModel::GetTargetDecorationType(int decorateItemID) const {
    const int* state = Data.decorateIDTypeDic.Find(decorateItemID);
    // A step without an entry is Shabby; a stored number outside the known states is pulled to the
    // nearest one.
    return state ? std::clamp(*state, DecorationState::Shabby, DecorationState::ChangedAgain)
                 : DecorationState::Shabby;
}

int DecorationModel::GetTargetDecorationType(int areaId, int index) const {
    const DecorateItem* step = GetTargetDecorationItem(areaId, index);
    // The -1 tells a missing step from a Shabby one.
    return step ? GetTargetDecorationType(step->ID) : -1;
}

void DecorationModel::SetDecorationType(int decorateItemID, int state) {
    Change(Data.decorateIDTypeDic[decorateItemID], state);
}

bool DecorationModel::Decorate(const DecorateItem& step) {
    // A finished step is refused before the payment, so it is not charged twice. No state changes
    // until the coins are taken, and a free step skips UseCoin.
    if (IsDecorated(step.ID)) return false;
    const int price = step.Price();
    if (price > 0 && !GameManager::PlayerData->UseCoin(price)) return false;
    FirebaseExtension::RecordCoinSpend("Decorate", price);

    // The linked step gets this state whatever it had before, and its own price is not asked for.
    if (step.extraChangeDecorateItem > 0)
        SetDecorationType(step.extraChangeDecorateItem, DecorationState::ChangedAgain);
    SetDecorationType(step.ID, DecorationState::Decorated);
    GameManager::Firebase->RecordMessageByEvent("DecorateItem_Completed",
                                                {{"DecorateItemID", step.ID}});
    // Queued only; Decorating shows it after the closing story.
    RewardManager::Instance().AddNeedGetReward(step.RewardItemDataList(), "DecorationStep");
    return true;
}

bool DecorationModel::GetTargetDecorationItemIsUnlocked(const DecorateItem& step) const {
    // A step that requires nothing is open from the start.
    return !IsDecorated(step.ID) &&
           std::ranges::all_of(step.Require(), [this](int id) { return IsDecorated(id); });
}

const DecorateItem* DecorationModel::FindNextStep() const {
    for (const DecorateItem* step : StepsOf(GetDecorationOperatingAreaID()))
        if (GetTargetDecorationItemIsUnlocked(*step)) return step;
    return nullptr;
}

bool DecorationModel::CheckTargetAreaIsComplete(int areaID) const {
    const int count = GetTargetAreaMaxDecorationCount(areaID);
    // Without the first condition an area whose steps are unknown would pass, as 0 equals 0.
    return count > 0 && GetTargetAreaFinishedDecorationCount(areaID) == count;
}

int DecorationModel::GetTargetAreaMaxDecorationCount(int areaID) const {
    return static_cast<int>(StepsOf(areaID).size());
}

int DecorationModel::GetTargetAreaFinishedDecorationCount(int areaID) const {
    return static_cast<int>(std::ranges::count_if(
        StepsOf(areaID), [this](const DecorateItem* step) { return IsDecorated(step->ID); }));
}

int DecorationModel::GetHighestDecoratedDecorateItemID() const {
    // Ids hold the area times 1000 plus the position, so 2003 ranks above 1010. With nothing
    // decorated the answer is 0.
    int highest = 0;
    for (const auto& [id, state] : Data.decorateIDTypeDic)
        if (state >= DecorationState::Decorated) highest = std::max(highest, id);
    return highest;
}

int DecorationModel::GetOperatingAreaCanDecorateObjectNum() const {
    std::vector<int> prices;
    for (const DecorateItem* step : StepsOf(GetDecorationOperatingAreaID()))
        if (GetTargetDecorationItemIsUnlocked(*step)) prices.push_back(step->Price());
    // Cheapest first gives the greatest number. Locked steps are left out, even those that these
    // purchases would open.
    std::ranges::sort(prices);
    return CountAffordable(prices, GameManager::PlayerData->GetCoinNum());
}

int DecorationModel::GetCanDecorateObjectNumSequencely() const {
    std::vector<int> prices;
    // Here the table's order stays and locked steps count too, so the first step that is too dear
    // ends the count even if cheaper ones follow.
    for (const DecorateItem* step : StepsOf(GetDecorationOperatingAreaID()))
        if (!IsDecorated(step->ID)) prices.push_back(step->Price());
    return CountAffordable(prices, GameManager::PlayerData->GetCoinNum());
}

std::string DecorationModel::GetStoryTitleTerm(int step) const {
    // The thousands of an id are its area: step 3002 belongs to area 3.
    const DecorateItem* row = GetTargetDecorationItem(step / 1000, DecorateItem::PositionOf(step));
    return row ? row->StoryTitleTerm : "";
}

// ---- Assets

std::string DecorationModel::GetAreaNameById(int id) {
    return Format("DecorationArea_{0}", id);
}

std::string DecorationModel::GetAreaDecorationObjectAssetNameById(int id) {
    return GetAreaNameById(id) +
           (SystemInfoManager::IsLowPerformanceMachine() ? "_LowRes" : "_NormalRes");
}

std::vector<std::string> DecorationModel::AssetsOfAreas(int first, int last) {
    std::vector<std::string> names;
    // Both ends are included, with two names for each area: 2 to 3 gives four. If `first` is
    // beyond `last`, the list is empty.
    for (int id = first; id <= last; ++id) {
        names.push_back(GetAreaNameById(id));
        names.push_back(GetAreaDecorationObjectAssetNameById(id));
    }
    return names;
}

std::vector<std::string> DecorationModel::GetAreaAssetNames(int id) const {
    return FindArea(id) ? AssetsOfAreas(id, id) : std::vector<std::string>();
}

// The start asks before the tables are loaded, when nobody knows yet how many areas there are.
std::vector<std::string> DecorationModel::GetNeedDownloadByMenu() const {
    const int last = FindArea(1) ? LastArea() : GameConfig::MaxDecorationArea;
    // Names the area reached and the next one: with 4 reached of 9 these are 4 and 5, and in the
    // last area only that one.
    return AssetsOfAreas(DecorationAreaID(), std::min(DecorationAreaID() + 1, last));
}

std::vector<std::string> DecorationModel::GetNeedDownNameList(bool isContainNext,
                                                              int addIndex) const {
    // Starts at area 1 whatever is reached. With 3 reached and addIndex 2 it runs to 5, or to 3
    // without isContainNext, and never past the last area.
    return AssetsOfAreas(1,
                         std::min(DecorationAreaID() + (isContainNext ? addIndex : 0), LastArea()));
}

// ---- Star boxes

std::optional<DecorationRecords::StarBox> DecorationModel::GetStarTreasureBox(int index) const {
    const auto* table = TableOf<DTStarTreasureBoxData>();
    const StarTreasureBoxData* box = table ? table->GetStarTreasureBoxData(index) : nullptr;
    // An index without a row has no box, and the answer is the same while the table is not loaded.
    if (!box) return std::nullopt;
    return StarBox{box->star, box->RewardItemDataList()};
}

void DecorationModel::SetStarTreasureBoxIndexAndProgress(int index, int progress) {
    Change(Data.starTreasureBoxIndex, index);
    Change(Data.starTreasureBoxProgress, progress);
}
