/*
 * Keeps the lists of letter ids and saves them; a letter leaves the recent list as it enters the
 * finished one.
 */
#include "gifts/mail/MailModel.h"

#include "engine/base/Lists.h"

void MailModel::MoveIDListToFinished(const std::vector<int>& mailIDs) {
    for (const int mailID : mailIDs) {
        std::erase(Data.recentMailIDList, mailID);
        AddOnce(Data.finishedMailIDLIst, mailID);
    }
    // Saved once for the whole batch, not per id.
    SaveToLocal();
}

bool MailModel::IsFinished(int mailID) const {
    return Contains(Data.finishedMailIDLIst, mailID);
}

// A finished letter counts as delivered, which keeps it from being sent again.
bool MailModel::WasDelivered(int mailID) const {
    return Contains(Data.recentMailIDList, mailID) || IsFinished(mailID);
}

void MailModel::Append(std::vector<int>& list, int mailID) {
    if (Contains(list, mailID)) return;
    list.push_back(mailID);
    SaveToLocal();
}
