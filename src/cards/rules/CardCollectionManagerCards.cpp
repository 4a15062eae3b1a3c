// The cards that the player owns: progress, draws, crediting, and the exchange of spare copies.
#include <algorithm>
#include <limits>

#include "cards/CardCollectionManager.h"
#include "cards/tables/CardPackTables.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "player/PlayerHooks.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"

namespace {
// These packs end with a new card of star 3, 4 and 5.
constexpr int FirstPromisingPack = 12, LastPromisingPack = 14, FirstPromisedStar = 3;
constexpr int AnyCardJoker = 6;

const CardInfoData* FindCard(int cardID) {
    const auto* table = TableOf<DTCardConfig>();
    return table ? table->GetCardInfoData(cardID) : nullptr;
}

void CountForQuests(int star) {
    using enum TaskPassTaskType;
    RunHooks(QuestCounters(), CollectCardNum_13, 1);
    if (star == 3) RunHooks(QuestCounters(), CollectStar3CardNum_14, 1);
    if (star == 4) RunHooks(QuestCounters(), CollectStar4CardNum_15, 1);
    if (star == 5) RunHooks(QuestCounters(), CollectStar5CardNum_16, 1);
}

// A pack that a new version of the game has dropped opens as the one before it.
const CardPackData* FindPack(int packID) {
    const CardPackData* found = nullptr;
    for (const CardPackData& pack : TableOrEmpty<DTCardPackConfig>().cardPackData)
        if (pack.cardPackID <= packID && (!found || found->cardPackID < pack.cardPackID))
            found = &pack;
    return found;
}
}  // namespace

// ---- What the player owns

const CardCollectionGroupData* CardCollectionManager::GetGroupData(int groupID) const {
    const auto* table = TableOf<DTCardCollectionGroupConfig>();
    return table && season ? table->GetCardGroup(Album().infoID, groupID) : nullptr;
}

int CardCollectionManager::GetCardNum(int cardID) const {
    return CardCollectionModel::Instance().GetCardNumInDictionary(cardID);
}

bool CardCollectionManager::GetCardIsNew(int cardID) const {
    const Vector2Int* held = Album().cardIDToInfoDictionary.Find(cardID);
    return held && held->y > 0;
}

void CardCollectionManager::SetCardIsNew(int cardID, bool isNew) {
    Vector2Int* held = Album().cardIDToInfoDictionary.Find(cardID);
    if (!IsAvailable() || !held) return;
    held->y = isNew;
    Save();
}

void CardCollectionManager::SetTargetGroupCardsNotNew(int groupID) {
    for (const CardInfoData* card : pools.GetSet(groupID))
        if (GetCardNum(card->ID) > 0) SetCardIsNew(card->ID, false);
}

bool CardCollectionManager::AnyCardIsNew() const {
    return std::ranges::any_of(Album().cardIDToInfoDictionary,
                               [](const auto& card) { return card.second.y > 0; });
}

CardProgress CardCollectionManager::GetGroupProgress(int groupID) const {
    CardProgress progress;
    for (const CardInfoData* card : pools.GetSet(groupID)) {
        ++progress.total;
        if (GetCardNum(card->ID) > 0) ++progress.owned;
    }
    return progress;
}

CardProgress CardCollectionManager::GetTotalCardCollectProgress() const {
    CardProgress progress{.total = static_cast<int>(pools.GetCards().size())};
    for (const CardInfoData* card : pools.GetCards())
        if (GetCardNum(card->ID) > 0) ++progress.owned;
    return progress;
}

CardProgress CardCollectionManager::GetTotalCardSetProgress() const {
    CardProgress progress{.total = static_cast<int>(pools.GetSets().size())};
    for (const auto& [groupID, cards] : pools.GetSets())
        if (GetGroupRewardIsClaimed(groupID)) ++progress.owned;
    return progress;
}

bool CardCollectionManager::IsAllCardsCollected() const {
    const CardProgress progress = GetTotalCardCollectProgress();
    return IsAvailable() && progress.total > 0 && progress.Missing() == 0;
}

void CardCollectionManager::SyncGuaranteedCountersFromDictionary() {
    std::int64_t stars = 0;
    int unique = 0;
    for (const auto& [cardID, held] : Album().cardIDToInfoDictionary) {
        if (held.x < 1) continue;
        ++unique;
        if (const CardInfoData* card = FindCard(cardID))
            stars += std::int64_t{held.x} * card->cardType;
    }
    Album().totalCardNums =
        static_cast<int>(std::min<std::int64_t>(stars, std::numeric_limits<int>::max()));
    Album().uniqueCardNums = unique;
}

// ---- Drawing and crediting

CardList CardCollectionManager::OpenPack(int packID) {
    const CardPackData* pack = FindPack(packID);
    if (!IsAvailable() || !pack) return {};
    const int promisedStar = GetPromisedStar(packID);
    if (promisedStar == 0) {
        Save();  // the pity counters move
        return pools.DrawPack(pack->OpenPack(), Album());
    }

    CardList cards;
    for (const int star : pack->OpenPack_RandomOnly())
        cards.push_back(pools.DrawCardOfThisCardType(star, Album()));
    const CardInfoData* promised = GetCurStarAndLower(promisedStar);
    cards.push_back(promised ? promised : pools.DrawCardOfThisCardType(promisedStar, Album()));
    std::erase(cards, nullptr);
    return cards;
}

int CardCollectionManager::GetPromisedStar(int packID) {
    const bool promises = packID >= FirstPromisingPack && packID <= LastPromisingPack;
    return promises ? FirstPromisedStar + packID - FirstPromisingPack : 0;
}

const CardInfoData* CardCollectionManager::GetCurStarAndLower(int star) const {
    for (; star >= 1; --star)
        if (const CardInfoData* card = pools.TryDrawRandomNewCardOfStar(star, Album())) return card;
    return nullptr;
}

void CardCollectionManager::AddCopy(const CardInfoData& card) {
    Vector2Int& held = Album().cardIDToInfoDictionary[card.ID];
    if (held.x < 1) {
        held = {0, 1};
        ++Album().uniqueCardNums;
    }
    ++held.x;
    Album().totalCardNums += card.cardType;
    Save();
}

void CardCollectionManager::AddCardToCollection(int cardID) {
    const CardInfoData* card = FindCard(cardID);
    if (!IsAvailable() || !card) return;
    const bool isFirst = GetCardNum(cardID) < 1;
    AddCopy(*card);

    FirebaseComponent& analytics = *GameManager::Firebase;
    analytics.RecordMessageByEvent("Card_Get", {{"Card_ID", cardID}, {"TierID", TierID()}});
    if (isFirst) {
        analytics.RecordMessageByEvent(
            ForLevel("CardCollect_Progress", "CardCollect_Progress_Twice",
                     "CardCollect_Progress_Triple"),
            {{"CollectedNum", GetTotalCardCollectProgress().owned}, {"TierID", TierID()}});
        GameManager::Event->Fire(CommonEventType::CardCollectionNewStateChange);
    }
    GameManager::Event->Fire(CardNumChangeEventArgs{cardID});
    CountForQuests(card->cardType);
}

ReceivedCards CardCollectionManager::AddCardsToCollection(const CardList& cards) {
    ReceivedCards received;
    for (const CardInfoData* card : cards) {
        const bool isNew = GetCardNum(card->ID) < 1;
        const CardProgress before = GetGroupProgress(card->cardGroup);
        AddCardToCollection(card->ID);
        received.push_back(
            {card, isNew, before.owned, GetGroupProgress(card->cardGroup).owned, before.total});
    }
    return received;
}

void CardCollectionManager::CountSetsAfterPack(ReceivedCards& received) const {
    for (CardBatchOpenResultEntry& entry : received)
        entry.after = GetGroupProgress(entry.cardInfo->cardGroup).owned;
}

bool CardCollectionManager::UseJokerCard(int cardID) {
    if (!IsAvailable() || !CardCollectionModel::Instance().UseJokerCard(AnyCardJoker)) return false;
    AddCardToCollection(cardID);
    return true;
}

// ---- Spare copies

int CardCollectionManager::GetTotalDuplicateCardStarNum() const {
    int stars = 0;
    for (const CardInfoData* card : pools.GetCards())
        stars += card->cardType * std::max(GetCardNum(card->ID) - 1, 0);
    return stars;
}

std::optional<CardList> CardCollectionManager::GetCardListForExchange(int starCost) const {
    CardList copies;
    for (const CardInfoData* card : pools.GetCards()) {
        // No exchange can use more copies of one card than it costs.
        const int spare = std::clamp(GetCardNum(card->ID) - 1, 0, std::max(starCost, 0));
        copies.insert(copies.end(), spare, card);
    }
    return FindSubsetSum(std::move(copies), starCost);
}

// One greedy walk from the best copies down; without an exact sum, its smallest overshoot.
std::optional<CardList> CardCollectionManager::FindSubsetSum(CardList copies, int target) {
    if (target == 0) return CardList();
    std::ranges::sort(copies, std::greater(),
                      [](const CardInfoData* card) { return std::pair(card->cardType, card->ID); });
    CardList chosen;
    int sum = 0;
    std::optional<CardList> best;
    int bestSum = std::numeric_limits<int>::max();
    for (const CardInfoData* copy : copies) {
        const int reached = sum + copy->cardType;
        if (reached < target) {
            chosen.push_back(copy);
            sum = reached;
        } else if (reached < bestSum) {
            best = chosen;
            best->push_back(copy);
            bestSum = reached;
            if (reached == target) break;
        }
    }
    return best;
}

bool CardCollectionManager::RemoveCardList(const CardList& copies) {
    for (const CardInfoData* card : copies) {
        if (GetCardNum(card->ID) > std::ranges::count(copies, card)) continue;
        Log::Error("Error cardID {0} not enough", card->ID);
        return false;
    }
    for (const CardInfoData* card : copies) --Album().cardIDToInfoDictionary[card->ID].x;
    Save();
    return true;
}

// ---- For the console

void CardCollectionManager::DEBUG_AddAllCard() {
    for (const CardInfoData* card : pools.GetCards()) AddCopy(*card);
}

void CardCollectionManager::DEBUG_CLEAR_ALL_PROGRESS() {
    CardCollectionModelData& album = Album();
    album.waitingCardPackIDList.clear();
    for (auto& [cardID, held] : album.cardIDToInfoDictionary) held = {};
    album.groupRewardIsClaimedList.clear();
    album.finalRewardIsClaimed = false;
    CardCollectionModel::Instance().ResetGuaranteedPityCounters();
    Save();
}

GuaranteedPityDebugSnapshot CardCollectionManager::GetGuaranteedPityDebugSnapshot() const {
    const CardCollectionModelData& album = Album();
    const auto* table = TableOf<DTCardGuarantedConfig>();
    const auto* cap = table ? table->GetNegativeData(album.infoID, album.totalCardNums) : nullptr;
    GuaranteedPityDebugSnapshot snapshot{
        .infoID = album.infoID,
        .totalCardNums = album.totalCardNums,
        .uniqueCardNums = album.uniqueCardNums,
        .cachedNewCardMax = pools.GetNewCardMax(album.totalCardNums),
        .negativeMin = cap ? cap->TotalCardNums_min : album.totalCardNums,
        .negativeMax = cap ? cap->TotalCardNums_max : std::numeric_limits<int>::max(),
        .starPity = album.starPityProgress};
    for (int star = 1; star <= CardPools::Stars; ++star) {
        snapshot.insure.push_back(pools.GetInsure(star));
        snapshot.poolPhase.push_back(pools.GetPoolPhase(star, album));
    }
    return snapshot;
}
