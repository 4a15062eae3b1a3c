// What a prop gives when it is tapped: generators, boxes, and props that turn into others.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/reading/LazyIndex.h"

struct MergeItemData;
struct WeightedIds;

struct MergePropGenerateData {
    int ID = 0;                          // the prop
    std::string ConversionPropString;    // what a tap turns it into; empty for generators
    std::string GeneratePropString;      // what it gives: "101580|8;101581|2", id and share
    std::string GeneratePropString_IAP;  // for smaller rewards; empty: the same
    float RestorePropSeconds = 0;        // one refill; 0: it never refills
    float RestorePropSeconds_Alter = 0;  // unused
    int initialCapacity = 0;             // taps of a new one
    int restorePropNum = 0;              // taps that a refill brings
    int maxCapacity = 0;                 // refills stop here
    int initialCapacity_IAP = 0;
    int restorePropNum_IAP = 0;
    int maxCapacity_IAP = 0;
    int acceleratePrice = 0;              // diamonds that skip one whole refill
    int reduceTimeInSeconds = 0;          // what an ad takes off it
    int reduceTimeInSeconds_Alter = 0;    // unused
    int EnergyConsumedForGeneration = 0;  // of one tap
    int UseUpCovertToPropsId = 0;         // what is left of it after the last tap; 0: nothing
    float UnlockTime = 0;                 // seconds for which a new one stays locked
    HAS_FIELDS

    // These follow the experiment with smaller rewards.
    int InitialCapacity() const;
    int RestorePropNum() const;
    int MaxCapacity() const;
    const std::string& PoolText() const;

    bool IsConversionProp() const { return !ConversionPropString.empty(); }
    std::vector<MergeItemData> ConvertionPropList() const;
    WeightedIds GenerateProps() const;
    // Each id as often as its share says. A dynamic box gives them one after the other.
    std::vector<int> GeneratePropSequenceList() const;
};

struct DTMergePropGenerateData {
    std::vector<MergePropGenerateData> mergePropGenerateData;
    FIELDS(DTMergePropGenerateData, mergePropGenerateData)

    // None for props that a tap does not open.
    const MergePropGenerateData* GetDataRow(int propID) const;

private:
    mutable LazyIndex<int> index{"DTMergePropGenerateData"};
};
