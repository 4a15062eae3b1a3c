// Some props turn into one of another series when they are tapped. Who wants a prop of that series
// asks here where it comes from.
#pragma once

#include <vector>

#include "engine/base/SlotMap.h"
#include "framework/core/Singleton.h"
#include "tables/items/MergeItemData.h"

struct MergePropGenerateData;

struct ConversionPropsInfo {
    int propIDBeforeConversion = 0;
    std::vector<MergeItemData> MIDAfterConversionList;
    std::vector<int> seriesIDAfterConversionList;
    int conversionNum = 0;  // how often it gives one
};

class ConversionPropsInfoManager : public Singleton<ConversionPropsInfoManager> {
public:
    // None when no prop turns into that series. Where two do, the first of the table counts.
    const ConversionPropsInfo* GetConversionPropsInfoFromResultID(int resultPropID);

private:
    void PrepareProps();
    void Add(const MergePropGenerateData& row);

    bool isPrepared = false;
    std::vector<ConversionPropsInfo> infos;
    SlotMap<int, std::size_t> infoOfProp;  // by each prop of the series
};
