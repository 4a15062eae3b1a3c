// How far the player has decorated the map, and the box that fills with stars meanwhile. Without a
// map: the first area, nothing done.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "framework/core/Front.h"
#include "tables/items/MergeItemData.h"

class DecorationRecords : public Front<DecorationRecords> {
public:
    virtual int DecorationAreaID() const { return 1; }
    virtual int GetDecorationOperatingAreaID() const { return 1; }  // the one that is worked on
    virtual int GetOperatingAreaCanDecorateObjectNum() const { return 0; }  // steps within reach
    virtual int GetCanDecorateObjectNumSequencely() const { return 0; }     // taken in their order
    // What an area is loaded from.
    virtual std::vector<std::string> GetAreaAssetNames(int) const { return {}; }
    virtual bool CheckTargetAreaIsComplete(int) const { return false; }
    virtual bool GetTargetAreaGetReward(int) const { return false; }
    virtual int GetTargetAreaMaxDecorationCount(int) const { return 0; }
    // The last step of all that is done: the area's number, then three digits. 0: none yet.
    virtual int GetHighestDecoratedDecorateItemID() const { return 0; }
    // A step of the decoration: whether it is done, and the title of its story; empty for none.
    virtual bool IsDecorated(int /*step*/) const { return false; }
    virtual std::string GetStoryTitleTerm(int /*step*/) const { return ""; }
    virtual std::vector<std::string> GetNeedDownNameList(bool, int) const { return {}; }
    virtual std::vector<std::string> GetNeedDownloadByMenu() const { return {}; }
    virtual bool GetInAreaCompleteAnim() const { return false; }
    virtual void SetInAreaCompleteAnim(bool) {}

    struct StarBox {
        int star = 0;  // so many fill it
        std::vector<MergeItemData> rewards;
    };
    // None behind the last one.
    virtual std::optional<StarBox> GetStarTreasureBox(int /*index*/) const { return std::nullopt; }
    virtual int GetStarTreasureBoxIndex() const { return 1; }
    virtual int GetStarTreasureBoxProgress() const { return 0; }
    virtual void SetStarTreasureBoxIndexAndProgress(int, int) {}
};
