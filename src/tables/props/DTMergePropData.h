// Everything that can lie on a merge board: its name, its picture, its place in a chain and what it
// can do.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "framework/assets/DynamicAtlasKey.h"
#include "tables/PropType.h"
#include "tables/reading/LazyIndex.h"

struct MergeItemData;

struct MergePropData {
    int ID = 0;
    std::string PropName;
    std::string PropDescription;  // "null": none is shown
    std::string Atlas;            // empty for the usual one; some names stand for a running event's
    std::string AssetName;
    PropType propType = PropType::None;
    int Series = 0;      // its chain; 0 for none
    int Level = 0;       // within the chain, from 1 on
    std::string Source;  // props that give it, joined by ";"
    int SalePrice = 0;   // below 0 it cannot be sold
    float RecycleValue = 0;
    int ProductionType = 0;    // 0 merged, 1 cooked
    std::string customString;  // read by kind: rewards, what a key opens, an extra picture...
    std::string customString_IAP;
    int unlock = 0;
    std::string bubblePossibilityString;  // by how much the player buys, joined by ";"
    int buy = 0;                          // diamonds, in a bubble; from 10000 on it is never in one
    int sale = 0;                         // the same during a sale of bubbles
    int buy_ABTest = 0;
    int sale_ABTest = 0;
    int adBuy = 0;     // 1: the bubble can be had for an ad
    int banSplit = 0;  // not 0: scissors do not work on it
    int rareItem = 0;
    int mustDropBubble = 0;  // 1 or more: orders can call for a bubble with it
    int canAutoMerge = 0;    // above 0: it merges by itself in the storage
    int canPutBackToRewardArea = 0;
    int useSteamEffect = 0;
    int skip = 0;  // above 0: the row is switched off
    mutable DynamicAtlasKey dynamicAtlasKey = DynamicAtlasKey::Unknown;  // resolved at first use
    HAS_FIELDS

    const std::string& CustomString() const;
    int DiaBuyPropBuy() const;
    int DiaBuyPropSale() const;
    bool IsGenerator() const {
        return propType == PropType::Generator_2 || propType == PropType::AutoGenerator_5;
    }
    bool IsCookingInstrument() const {
        return propType == PropType::CookingInstrument_8 ||
               propType == PropType::OneTimeCookingInstrument_13;
    }
    // What an instrument sounds like while it cooks: that of "Oven_4" is "SFX_Oven_Making".
    std::string SoundOfWork() const;
    bool AllowAdBuy() const { return adBuy == 1; }
    // Its custom text is that prop's id: what a key opens, or what a converter takes.
    bool Names(int propID) const { return CustomString() == std::to_string(propID); }
    // What merging two of them brings besides the next prop.
    std::vector<MergeItemData> RewardWhenMergeList() const;
    std::string GetAtlasName() const;
    std::vector<int> SourceIntList() const;
    std::vector<float> BubblePossibilities() const;
    // Whether this key opens that chest of the colossal board.
    bool MatchesMultiUseKeyChest(int chestID, int boardType) const;
};

struct DTMergePropData {
    std::vector<MergePropData> mergePropData;
    FIELDS(DTMergePropData, mergePropData)

    // Returns null, and logs it, when the prop is unknown or switched off.
    const MergePropData* GetDataRow(int id, bool skipNotFoundError = false) const;
    std::vector<const MergePropData*> GetCanAutoMergePropList() const;
    std::vector<const MergePropData*> GetCanAutoMergePropList_OnlyPart() const;

    // The instrument of a series that stands for it in recipes: the one of level 4, or the highest
    // that the player has.
    template <class Has>
    const MergePropData* GetFirstDataOfInstrmentTypeMeetingCondition(int instrumentType,
                                                                     Has has) const {
        InstrumentSearch search;
        for (auto& row : mergePropData)
            if (row.Series == instrumentType && row.IsCookingInstrument() && row.skip <= 0)
                search.Look(row, has(row.ID));
        return search.End(instrumentType);
    }

private:
    struct InstrumentSearch {
        void Look(const MergePropData& row, bool has);
        const MergePropData* End(int instrumentType) const;
        const MergePropData* chosen = nullptr;
        const MergePropData* fallback = nullptr;
        int highestLevel = -1;
    };
    mutable LazyIndex<int> index;
};
