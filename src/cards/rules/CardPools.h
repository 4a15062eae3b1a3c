// The cards of one album by set and by star, and the draws from them. Each star has two pools: the
// cards of pool 1, and, once the player owns all of those, all cards of that star.
//
// Two rules keep luck within bounds. After so many cards of a star that were not new, the next one
// is (pity); and an album holds only so many different cards for the stars it has received (cap).
// Pity goes before the cap.
#pragma once

#include <array>
#include <map>
#include <vector>

struct CardCollectionModelData;
struct CardInfoData;

using CardList = std::vector<const CardInfoData*>;

class CardPools {
public:
    static constexpr int Stars = 5;

    CardPools() = default;
    explicit CardPools(int infoID);

    const CardList& GetCards() const { return cards; }  // in the table's order
    const std::map<int, CardList>& GetSets() const { return sets; }
    const CardList& GetSet(int groupID) const;  // empty for an unknown one

    // The cards of a pack with these stars. Moves the album's pity counters, and credits nothing.
    // A star without cards gives none.
    CardList DrawPack(const std::vector<int>& stars, CardCollectionModelData& album) const;
    // By weight alone; null for a star without cards.
    const CardInfoData* DrawCardOfThisCardType(int star,
                                               const CardCollectionModelData& album) const;
    // Evenly among those that the player lacks; null when there is none.
    const CardInfoData* TryDrawRandomNewCardOfStar(int star,
                                                   const CardCollectionModelData& album) const;

    int GetInsure(int star) const;
    int GetNewCardMax(int totalCardNums) const;
    // 0: no cards of that star; 1: the first pool is drawn from; 2: the second.
    int GetPoolPhase(int star, const CardCollectionModelData& album) const;

private:
    struct CardTypePoolInfo {
        CardList firstCardPool, secondCardPool;
    };
    struct Pack;
    const CardInfoData* DrawCardWithNewVision(int star, Pack& pack) const;
    const CardList& GetOpenPool(int star, const CardCollectionModelData& album) const;

    int infoID = 0;
    CardList cards;
    std::map<int, CardList> sets;
    std::array<CardTypePoolInfo, Stars> pools;
};
