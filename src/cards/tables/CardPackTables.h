// Packs of cards, what orders earn toward them, and the rules that keep luck within bounds.
#pragma once

#include "engine/data/Fields.h"

struct CardPackData {
    int cardPackID = 0;  // 1 to 5: of an order with so many stars; 12 to 14: with a promised card
    int cardCount = 0;
    std::string guaranteeCardString;  // stars and how many of each: "3|1;1|2"
    std::string randomCardsString;    // stars and weights for the rest: "1|60;2|30"
    int starCount = 0;
    std::vector<int> guaranteeCardStarList, randomStarNumList, randomWeightList;  // of the texts
    FIELDS(CardPackData, cardPackID, cardCount, guaranteeCardString, randomCardsString, starCount,
           guaranteeCardStarList, randomStarNumList, randomWeightList)

    // The stars of the cards: promised ones first, then drawn ones.
    std::vector<int> OpenPack() const { return Draw(cardCount); }
    // One fewer, for packs to which a promised card is added.
    std::vector<int> OpenPack_RandomOnly() const { return Draw(cardCount - 1); }

private:
    std::vector<int> Draw(int count) const;
};

struct DTCardPackConfig {
    std::vector<CardPackData> cardPackData;
    FIELDS(DTCardPackConfig, cardPackData)
    const CardPackData* GetCardPackData(int cardPackID) const;
};

// How much of a pack each order earns.
struct CardPackProgressData {
    int infoID = 0;  // where rows overlap, that of the latest album counts
    int startTaskID = 0, endTaskID = 0;
    float star1ProgressEachNormalTask = 0;
    float star2ProgressEachStar1 = 0;
    float star4ProgressEachHardTask = 0;
    float star5ProgressEachStar4 = 0;
    FIELDS(CardPackProgressData, infoID, startTaskID, endTaskID, star1ProgressEachNormalTask,
           star2ProgressEachStar1, star4ProgressEachHardTask, star5ProgressEachStar4)
};

struct DTCardPackProgress {
    std::vector<CardPackProgressData> cardPackProgressData;
    FIELDS(DTCardPackProgress, cardPackProgressData)
    const CardPackProgressData* GetProgressData(int taskID) const;
};

// While the stars of all copies received lie in a range, the album holds at most so many different
// cards.
struct CardGuarantedNegativeData {
    int Info = 0;                                      // the album
    int TotalCardNums_min = 0, TotalCardNums_max = 0;  // the end is not included
    int NewCardMax = 0;
    FIELDS(CardGuarantedNegativeData, Info, TotalCardNums_min, TotalCardNums_max, NewCardMax)
};

// After so many cards of a star that were none of them new, the next one is.
struct CardGuarantedPositiveData {
    int Info = 0;
    int Star = 0;
    int Insure = 0;
    FIELDS(CardGuarantedPositiveData, Info, Star, Insure)
};

struct DTCardGuarantedConfig {
    std::vector<CardGuarantedNegativeData> DTCardGuarantedConfig_Negative;
    std::vector<CardGuarantedPositiveData> DTCardGuarantedConfig_Positive;
    FIELDS(DTCardGuarantedConfig, DTCardGuarantedConfig_Negative, DTCardGuarantedConfig_Positive)
    // None: no bound.
    const CardGuarantedNegativeData* GetNegativeData(int info, int totalCardNums) const;
    const CardGuarantedPositiveData* GetPositiveData(int info, int star) const;
};
