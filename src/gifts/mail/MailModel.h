// Which letters the player has, has read and is done with.
#pragma once

#include <string>
#include <vector>

#include "engine/base/SlotMap.h"
#include "player/saves/BaseModel.h"

struct MailModelData : BaseModelData {
    std::vector<int> recentMailIDList;  // the mailbox, in the order of delivery
    std::vector<int> readMailIDList;
    std::vector<int> claimedMailIDLIst;
    std::vector<int> finishedMailIDLIst;               // not delivered again
    SlotMap<int, std::string> mailID2RewardStringDic;  // in place of the row's attachment
    int mailRecordPruneVersion = 0;
    FIELDS(MailModelData, recentMailIDList, readMailIDList, claimedMailIDLIst, finishedMailIDLIst,
           mailID2RewardStringDic, mailRecordPruneVersion)
};

class MailModel : public BaseModel<MailModel, MailModelData> {
public:
    void AddMailIDToRecentList(int mailID) { Append(Data.recentMailIDList, mailID); }
    void AddMailIDToReadList(int mailID) { Append(Data.readMailIDList, mailID); }
    void AddMailIDToClaimedList(int mailID) { Append(Data.claimedMailIDLIst, mailID); }
    void MoveIDListToFinished(const std::vector<int>& mailIDs);

    bool IsFinished(int mailID) const;
    // In the mailbox, or finished.
    bool WasDelivered(int mailID) const;

private:
    void Append(std::vector<int>& list, int mailID);
};
