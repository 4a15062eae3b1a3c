/*
 * Holds the saved state of the card album: the season, copies of cards, claimed rewards, pity
 * counters and jokers. StartActivity and EndActivity both go through Reset, which clears what
 * belongs to a season and saves. Before that, EndActivity hands the album to EndedSeason, from
 * which ResumeSeason can bring it back. The repair methods bring a save in line with the card
 * tables, and AlbumUpgrade empties the album without leaving the season.
 */
#include "cards/CardCollectionModel.h"

#include "cards/tables/CardTables.h"
#include "cards/tables/DTCardCollectionSchedule.h"
#include "engine/base/Lists.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "player/WrongClock.h"
#include "player/saves/EndedSeason.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"

namespace {
constexpr int HighestAlbumLevel = 2;
constexpr int MostCopies = 100'000;  // of one card in a damaged save; the stars of all still add up

// Null without the table or without such a season; the callers here treat both alike.
const CardCollectionScheduleData* SeasonOf(int scheduleID) {
    const auto* seasons = TableOf<DTCardCollectionSchedule>();
    return seasons ? seasons->GetScheduleData(scheduleID) : nullptr;
}

bool IsFromAWrongClock(const CardCollectionScheduleData* season) {
    return season && WrongClock::HasOpened(season->PreviewStartMomentTimeStamp());
}
}  // namespace

void CardCollectionModel::Repair(CardCollectionModelData& data) const {
    // The list needs one entry per star. With another length the counts cannot be matched to
    // stars, so all start again at 0.
    if (data.starPityProgress.size() != CardCollectionModelData::Stars)
        data.starPityProgress.assign(CardCollectionModelData::Stars, 0);
    for (int& draws : data.starPityProgress) draws = std::clamp(draws, 0, MostCopies);
    // Here x is the number of copies: -4 becomes 0 and 250,000 becomes 100,000.
    for (auto& [cardID, held] : data.cardIDToInfoDictionary)
        held.x = std::clamp(held.x, 0, MostCopies);
}

// ---- Seasons

void CardCollectionModel::StartActivity(int scheduleID, int infoID) {
    // Must come before the cards are entered, because it empties the dictionary.
    Reset(scheduleID, infoID);
    Data.jokerCardEverPoped = false;
    if (const auto* cards = TableOf<DTCardConfig>())
        for (const auto* card : cards->GetAllCardInfoOfTargetInfoID(infoID))
            Data.cardIDToInfoDictionary[card->ID] = {};
}

void CardCollectionModel::EndActivity() {
    // The season is looked up and the album kept while Data still names them; Reset then sets both
    // IDs to -1.
    const auto* season = SeasonOf(Data.scheduleID);
    const bool comesAgain = IsFromAWrongClock(season);
    EndedSeason::Keep(*this, SeasonDays::Of(season));
    // A season that a wrong clock opened is not listed as finished, so that it can still be played
    // at its proper time. The search keeps an ID from being listed twice.
    if (!comesAgain && !IsScheduleIDEverFinished(Data.scheduleID))
        Data.everFinishedScheduleIDList.push_back(Data.scheduleID);
    Reset(-1, -1);
}

void CardCollectionModel::TakeOverEndedSeason() {
    EndedSeason::TakeOver<CardCollectionModelData>(
        "EndedSeason.Album", TypeName(), [](const CardCollectionModelData& album) {
            // The days follow from the schedule ID in the album handed in, because Data may be in
            // another season.
            return SeasonDays::Of(SeasonOf(album.scheduleID));
        });
}

bool CardCollectionModel::ResumeSeason() {
    const SeasonDays days = SeasonDays::Of(SeasonOf(Data.scheduleID));
    if (days.HoldNow()) return false;
    // A full copy, taken before GiveBack can replace Data. The fields that outlive a season are
    // put back from it below.
    const CardCollectionModelData now = Data;
    if (!EndedSeason::GiveBack(*this, days)) return false;
    // What outlives a season stays as it is by now.
    Data.waitingCardPackIDList = now.waitingCardPackIDList;
    Data.taskID2StarNumDic = now.taskID2StarNumDic;
    Data.pendingGuaranteeCardPackToken = now.pendingGuaranteeCardPackToken;
    Data.everFinishedScheduleIDList = now.everFinishedScheduleIDList;
    // Data.scheduleID is by now that of the season given back. Left in the list, it would still be
    // reported as finished.
    std::erase(Data.everFinishedScheduleIDList, Data.scheduleID);
    return true;
}

// Packs that wait, those that orders show, and the one with promised cards outlive a season.
void CardCollectionModel::Reset(int scheduleID, int infoID) {
    // The pity counters and claims go with the season, but the list of finished seasons stays.
    // This saves at the end, so what must be in that save has to be set before.
    Data.scheduleID = scheduleID;
    Data.infoID = infoID;
    Data.star1Progress = Data.star2Progress = Data.star4Progress = Data.star5Progress = 0;
    for (auto* jokers :
         {&Data.star3JokerCardList, &Data.star4JokerCardList, &Data.star5JokerCardList,
          &Data.star5JokerCardListV2, &Data.emergentJokerCards})
        jokers->clear();
    Data.cardIDToInfoDictionary = {};
    Data.everPopFlag = 0;
    Data.albumUpgraded = false;
    Data.albumUpgradeLevel = 0;
    ForgetClaims();
    ResetGuaranteedPityCounters();
    SaveToLocal();
}

// Does not save; both callers do so after their other changes.
void CardCollectionModel::ForgetClaims() {
    Data.groupRewardIsClaimedList.clear();
    Data.finalRewardIsClaimed = false;
}

void CardCollectionModel::ResetGuaranteedPityCounters() {
    Data.totalCardNums = Data.uniqueCardNums = 0;
    // Refilled rather than cleared, to keep the length that Repair demands.
    Data.starPityProgress.assign(CardCollectionModelData::Stars, 0);
}

// A season that the table no longer has is over.
bool CardCollectionModel::CheckActivityEnd() const {
    // Without a season there is nothing to end, so the answer is false and not true.
    if (Data.scheduleID <= 0) return false;
    const auto* season = SeasonOf(Data.scheduleID);
    // The end moment itself still belongs to the season: with an end at 5000 it is over from 5001.
    return !season || season->EndMomentTimeStamp() < TimeUtil::GetRecentTimeStampInSeconds() ||
           IsFromAWrongClock(season);
}

bool CardCollectionModel::IsScheduleIDEverFinished(int scheduleID) const {
    return Contains(Data.everFinishedScheduleIDList, scheduleID);
}

std::string CardCollectionModel::GetRecentSuffix() const {
    const auto* season = SeasonOf(Data.scheduleID);
    return season ? season->prefabSuffix : "";
}

void CardCollectionModel::RepairCurrentActivityCardDictionary() {
    const auto* table = TableOf<DTCardConfig>();
    if (Data.scheduleID < 1 || Data.infoID < 1 || !table) return;
    const auto album = table->GetAllCardInfoOfTargetInfoID(Data.infoID);
    // Without this, a table that has no cards for this album would make each held card count as
    // gone and wipe the collection.
    if (album.empty()) return;

    auto& held = Data.cardIDToInfoDictionary;
    bool isChanged = false;
    for (const auto* card : album) {
        if (held.contains(card->ID)) continue;
        // A card added to the table during the season starts with no copies; counts already held
        // are not touched.
        held[card->ID] = {};
        isChanged = true;
    }
    // Collected first and erased afterwards, so that the dictionary does not change while the loop
    // walks through it.
    std::vector<int> gone;
    for (const auto& [cardID, copies] : held) {
        const auto* card = table->GetCardInfoData(cardID);
        if (!card || card->infoID != Data.infoID) gone.push_back(cardID);
    }
    for (const int cardID : gone) held.erase(cardID);
    if (isChanged || !gone.empty()) SaveToLocal(true);
    // Comes last because it judges sets by the copies in the dictionary just repaired.
    TryRepairGroupRewardClaimState();
}

// Once a save: sets were marked as claimed that are not complete.
void CardCollectionModel::TryRepairGroupRewardClaimState() {
    if (Data.groupRewardClaimStateRepaired) return;
    const auto* cards = TableOf<DTCardConfig>();
    const auto* groups = TableOf<DTCardCollectionGroupConfig>();
    // Returns without setting the flag, so the repair is tried again once the tables are there.
    if (!cards || !groups) return;
    for (const auto* group : groups->GetAllActiveGroupData(Data.infoID)) {
        const auto members = cards->GetAllCardInfoOfGroup(Data.infoID, group->groupID);
        const bool isComplete =
            !members.empty() && std::ranges::all_of(members, [this](const CardInfoData* card) {
                return GetCardNumInDictionary(card->ID) > 0;
            });
        // Marks are only taken away here. A complete set without a mark stays unclaimed, so its
        // reward is not lost.
        if (!isComplete) std::erase(Data.groupRewardIsClaimedList, group->groupID);
    }
    Data.groupRewardClaimStateRepaired = true;
    SaveToLocal(true);
}

// ---- Album

int CardCollectionModel::GetCardNumInDictionary(int cardID) const {
    const Vector2Int* card = Data.cardIDToInfoDictionary.Find(cardID);
    return card ? card->x : 0;
}

// Older saves only know whether the album was upgraded.
int CardCollectionModel::AlbumUpgradeLevel() {
    // An old save with the flag set and level 0 is read as level 1. AlbumUpgrade asks through this
    // method, so such a player has one upgrade left, not two.
    if (Data.albumUpgraded && Data.albumUpgradeLevel <= 0) Data.albumUpgradeLevel = 1;
    return Data.albumUpgradeLevel;
}

bool CardCollectionModel::AlbumUpgrade() {
    if (AlbumUpgradeLevel() >= HighestAlbumLevel) return false;
    // The entries stay and only their contents are cleared, since the season and its cards are the
    // same. Jokers and waiting packs are kept as well.
    for (auto& [cardID, copies] : Data.cardIDToInfoDictionary) copies = {};
    ForgetClaims();
    Data.albumUpgraded = true;
    ++Data.albumUpgradeLevel;
    ResetGuaranteedPityCounters();
    SaveToLocal();
    return true;
}

// ---- Jokers

std::vector<std::int64_t>& CardCollectionModel::JokersOf(int star) {
    // The number 6 selects the V2 list, which GetJokerCardNum does not count. An unknown number is
    // logged and then served from the star 3 list, so the reference is valid in each case.
    if (star == 4) return Data.star4JokerCardList;
    if (star == 5) return Data.star5JokerCardList;
    if (star == 6) return Data.star5JokerCardListV2;
    if (star != 3) Log::Error("invaild JokerCard Start Num");
    return Data.star3JokerCardList;
}

void CardCollectionModel::AddJokerCard(int star) {
    AddJokerCard(star, TimeUtil::GetRecentTimeStampInSeconds());
}

void CardCollectionModel::AddJokerCard(int star, std::int64_t now) {
    auto& jokers = JokersOf(star);
    const std::int64_t moment = now + TimeUtil::SECONDS_PER_DAY;
    // Stores the moment one day after now and keeps the list ascending, even when jokers are not
    // added in order of time.
    jokers.insert(std::ranges::lower_bound(jokers, moment), moment);
    SaveToLocal();
}

bool CardCollectionModel::UseJokerCard(int star) {
    auto& jokers = JokersOf(star);
    if (jokers.empty()) return false;
    // The list is ascending, so this spends the joker with the earliest moment.
    jokers.erase(jokers.begin());
    SaveToLocal();
    return true;
}

// The order is star 3, 4, 5. HaveJokerCard and CanExchangeNewCard rely on these three places.
std::vector<int> CardCollectionModel::GetJokerCardNum() const {
    std::vector<int> counts;
    for (auto* jokers :
         {&Data.star3JokerCardList, &Data.star4JokerCardList, &Data.star5JokerCardList})
        counts.push_back(static_cast<int>(jokers->size()));
    return counts;
}

bool CardCollectionModel::HaveJokerCard() const {
    return GetJokerCardNum() != std::vector<int>{0, 0, 0};
}

bool CardCollectionModel::CanExchangeNewCard() const {
    const auto* table = TableOf<DTCardConfig>();
    const auto jokers = GetJokerCardNum();
    // Only the highest joker matters, as it also serves for cards of fewer stars. With jokers of
    // star 3 and 4, best is 4: a missing card of star 4 gives true, one of star 5 does not.
    const int best = jokers[2] > 0 ? 5 : jokers[1] > 0 ? 4 : jokers[0] > 0 ? 3 : 0;
    for (const auto& [cardID, copies] : Data.cardIDToInfoDictionary) {
        const auto* card = table ? table->GetCardInfoData(cardID) : nullptr;
        // Cards that the table does not know are passed over, so leftover entries cannot raise a
        // false hope.
        if (card && copies.x == 0 && card->cardType <= best) return true;
    }
    return false;
}

bool CardCollectionModel::CanExchangeNewCardV2() const {
    // Unlike the method above, this compares no stars: with such a joker, one entry without copies
    // is enough.
    return HaveJokerCardV2() && std::ranges::any_of(Data.cardIDToInfoDictionary,
                                                    [](auto& card) { return card.second.x < 1; });
}

void CardCollectionModel::RecordJokerCardEverPoped() {
    // StartActivity clears this flag but Reset does not, so it outlasts the end of a season and
    // falls when the next one starts.
    Data.jokerCardEverPoped = true;
    SaveToLocal();
    GameManager::Firebase->RecordMessageByEvent("JokerCard_Reminder");
}
