// The prop book: where each prop stands in it, and what the player gets for having had it.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/reading/LazyIndex.h"

struct LevelGoodsIllustrated {
    int goodsID = 0;              // the prop
    int label = 0;                // its tab, from 1 on
    int CustomClassifyID = 0;     // the series under which it is shown; 0 for its own
    int groupOrderID = 0;         // the area of the tab, and its place; 0: as CustomClassifyID
    int CustomClassifyOrder = 0;  // place within the area
    std::string reward;           // "1|1003|1"
    int skip = 0;                 // above 0: it is not in the book
    FIELDS(LevelGoodsIllustrated, goodsID, label, CustomClassifyID, groupOrderID,
           CustomClassifyOrder, reward, skip)
};

struct DTLevelGoodsIllustrated {
    static constexpr int DishesLabel = 4;

    std::vector<LevelGoodsIllustrated> levelGoodsIllustratedData;
    FIELDS(DTLevelGoodsIllustrated, levelGoodsIllustratedData)

    // None for props that the book does not know.
    const LevelGoodsIllustrated* GetLevelGoodsIllustratedData(int goodsID) const {
        return index.Find(levelGoodsIllustratedData, goodsID,
                          [](const LevelGoodsIllustrated& row) { return row.goodsID; });
    }
    // The rows of a tab by their area, with what they leave open taken from their props. None,
    // with a line in the log, for a tab without rows.
    using Areas = std::map<int, std::vector<LevelGoodsIllustrated>>;
    const Areas* GetInfoInTargetLabel(int targetLabel) const;

private:
    void PrepareInfo() const;
    mutable std::map<int, Areas> areasOfLabel;
    mutable LazyIndex<int> index;
};
