/*
 * Sorts the cards of one album into sets and star pools and draws from them. The lists hold
 * pointers to the table's rows, so the table must stay in place as long as the pools are used. A
 * pack is drawn star by star through DrawCardWithNewVision, while a Pack carries the new cards so
 * far, because the album is not credited in between. The album's pity counters are the only thing
 * that a draw changes.
 */
#include "cards/rules/CardPools.h"

#include <algorithm>
#include <limits>

#include "cards/CardCollectionModel.h"
#include "cards/tables/CardPackTables.h"
#include "cards/tables/CardTables.h"
#include "engine/base/Chance.h"
#include "framework/core/Log.h"
#include "tables/DataTableComponent.h"
#include "tables/reading/WeightedPick.h"

namespace {
// Stands for a missing row: neither a pity counter nor a count of cards gets that far, so neither
// rule applies.
constexpr int NoBound = std::numeric_limits<int>::max();
// Lets methods that return a reference answer "none" with something that outlives the call.
const CardList NoCards;

bool IsStar(int star) {
    return star >= 1 && star <= CardPools::Stars;
}

bool Owns(const CardCollectionModelData& album, const CardInfoData* card) {
    const Vector2Int* held = album.cardIDToInfoDictionary.Find(card->ID);
    return held && held->x > 0;
}

const CardInfoData* PickByWeight(const CardList& cards) {
    if (cards.empty()) return nullptr;
    std::vector<int> weights;
    for (const CardInfoData* card : cards) weights.push_back(card->cardWeight);
    return cards[WeightedPick::Fair(weights)];
}

const CardInfoData* PickEvenly(const CardList& cards) {
    return cards.empty() ? nullptr : cards[Chance::Range(0, static_cast<int>(cards.size()))];
}
}  // namespace

// What one opening has drawn so far.
struct CardPools::Pack {
    CardCollectionModelData& album;
    int newCardMax;
    CardList newCards{};

    // A card drawn earlier in the same pack is no longer new, although the album does not hold it
    // yet.
    bool IsNew(const CardInfoData* card) const {
        return !Owns(album, card) && std::ranges::count(newCards, card) == 0;
    }
    // With 18 different cards in the album and a cap of 20, two new cards in this pack close it.
    bool IsCapped() const { return album.uniqueCardNums + std::ssize(newCards) >= newCardMax; }
    CardList Those(CardList pool, bool areNew) const {
        std::erase_if(pool, [&](const CardInfoData* card) { return IsNew(card) != areNew; });
        return pool;
    }
};

CardPools::CardPools(int infoID) : infoID(infoID) {
    if (const auto* table = TableOf<DTCardConfig>())
        cards = table->GetAllCardInfoOfTargetInfoID(infoID);
    for (const CardInfoData* card : cards) {
        sets[card->cardGroup].push_back(card);
        // A card that fails this check stays in the list and in its set but enters no pool, so it
        // cannot be drawn. The check also guards the index below.
        if (!IsStar(card->cardType) || (card->cardPoolID != 1 && card->cardPoolID != 2)) {
            Log::Error("Unexpected cardID {0} cardPoolID {1}", card->ID, card->cardPoolID);
            continue;
        }
        CardTypePoolInfo& ofStar = pools[card->cardType - 1];
        if (card->cardPoolID == 1) ofStar.firstCardPool.push_back(card);
        // Cards of pool 1 go into both: with A and B in pool 1 and C in pool 2, the second pool
        // holds A, B and C.
        ofStar.secondCardPool.push_back(card);
    }
}

const CardList& CardPools::GetSet(int groupID) const {
    const auto found = sets.find(groupID);
    return found == sets.end() ? NoCards : found->second;
}

int CardPools::GetPoolPhase(int star, const CardCollectionModelData& album) const {
    if (!IsStar(star) || pools[star - 1].secondCardPool.empty()) return 0;
    const auto isOwned = [&](const CardInfoData* card) { return Owns(album, card); };
    // An empty first pool counts as fully owned, so a star with only cards of pool 2 starts in
    // phase 2.
    return std::ranges::all_of(pools[star - 1].firstCardPool, isOwned) ? 2 : 1;
}

const CardList& CardPools::GetOpenPool(int star, const CardCollectionModelData& album) const {
    const int phase = GetPoolPhase(star, album);
    if (phase == 0) return NoCards;
    return phase == 1 ? pools[star - 1].firstCardPool : pools[star - 1].secondCardPool;
}

int CardPools::GetInsure(int star) const {
    const auto* table = TableOf<DTCardGuarantedConfig>();
    const auto* row = table ? table->GetPositiveData(infoID, star) : nullptr;
    return row ? row->Insure : NoBound;
}

int CardPools::GetNewCardMax(int totalCardNums) const {
    const auto* table = TableOf<DTCardGuarantedConfig>();
    const auto* row = table ? table->GetNegativeData(infoID, totalCardNums) : nullptr;
    return row ? row->NewCardMax : NoBound;
}

const CardInfoData* CardPools::DrawCardOfThisCardType(int star,
                                                      const CardCollectionModelData& album) const {
    return PickByWeight(GetOpenPool(star, album));
}

const CardInfoData* CardPools::TryDrawRandomNewCardOfStar(
    int star, const CardCollectionModelData& album) const {
    CardList lacking = GetOpenPool(star, album);
    std::erase_if(lacking, [&](const CardInfoData* card) { return Owns(album, card); });
    return PickEvenly(lacking);
}

CardList CardPools::DrawPack(const std::vector<int>& stars, CardCollectionModelData& album) const {
    // The cap is looked up once, by the total before this pack, and holds for all its cards.
    Pack pack{album, GetNewCardMax(album.totalCardNums)};
    CardList drawn;
    for (const int star : stars)
        if (const CardInfoData* card = DrawCardWithNewVision(star, pack)) drawn.push_back(card);
    return drawn;
}

const CardInfoData* CardPools::DrawCardWithNewVision(int star, Pack& pack) const {
    // The phase depends on the album alone, so drawing the last missing card of the first pool
    // does not open the second within the same pack.
    const CardList& pool = GetOpenPool(star, pack.album);
    if (pool.empty()) return nullptr;
    int& pity = pack.album.starPityProgress[star - 1];
    // With an Insure of 3, three cards that were not new bring the counter to 3, and the fourth
    // draw is the promised one.
    const bool isPityDue = pity >= GetInsure(star);

    const CardInfoData* card = isPityDue ? PickEvenly(pack.Those(pool, true)) : nullptr;
    if (!card) card = PickByWeight(pool);
    // At the cap a new card is swapped for one already held; if the pool has none, the new card
    // stays. A due pity skips this.
    if (!isPityDue && pack.IsNew(card) && pack.IsCapped())
        if (const CardInfoData* old = PickByWeight(pack.Those(pool, false))) card = old;

    if (pack.IsNew(card)) {
        pity = 0;
        pack.newCards.push_back(card);
    } else if (!isPityDue) {
        ++pity;
    } else if (GetPoolPhase(star, pack.album) == 2) {
        pity = 0;  // nothing is left to promise; in the first pool the rule stays armed
    }
    return card;
}
