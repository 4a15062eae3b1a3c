// The post office. A letter is delivered, read, claimed if something is attached, and finished. A
// finished one does not come again, unless a wrong clock had let it expire unclaimed.
//
// Sources: MailManager.cpp, and MailManagerAmends.cpp for what is sent to some players only.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Action.h"
#include "framework/core/Singleton.h"
#include "gifts/mail/DTMail.h"
#include "map/MapFronts.h"
#include "tables/items/MergeItemData.h"

struct CommonEventArgs;

class MailManager : public Singleton<MailManager>, public MailOnMap {
public:
    // It comes as a popup of its own, never into the mailbox.
    static constexpr int StorageExpansionMailID = 200002;
    static constexpr int MailRecordPruneVersion = 1;

    // A letter for one player. settings.txt lists them: "mail.personal = 100900:A1B2C3;...".
    struct MailCheckStruct {
        int mailID = 0;
        std::string playerGUIDShort;
    };

    // Tidies the mailbox and delivers what is due. Runs once, and once again after OnReset.
    void Init();
    void OnNewDay() { CheckNewMail(); }
    // Another save was loaded. When that happens after the start, the map is prepared anew.
    void OnReset();
    void OnMapPreparation();

    // ---- The mailbox
    bool IsOn() const override { return true; }
    bool ShowRedPoint() override;
    // What has not expired, in the order of delivery.
    std::vector<const MailData*> GetListedMails() const;
    void ReadMailID(int mailID);
    bool IsMailIDRead(int mailID) const;
    bool IsMailIDClaimed(int mailID) const;
    std::vector<MergeItemData> GetAttachment(const MailData& mail) const;
    // Marks it as claimed, credits the attachment and lets its icons fly.
    void ClaimAttachment(const MailData& mail, Action<> landed = {});
    void ClaimMailID(int mailID);
    void MoveMailIDToFinished(int mailID);

    // ---- Sending. An attachment that is not empty takes the place of the row's.
    void ExternalTrySendManualMail(int mailID, const std::string& attachment) {
        TrySendManualMail(mailID, attachment);
    }
    void TrySendManualMail(int mailID, const std::string& attachment = "");
    // `everyMailID` is the short id of a tester who gets all of them.
    void SendPersonalMails(const std::vector<MailCheckStruct>& list,
                           const std::string& everyMailID);

    // The props of the lowest level that the player lacks for the chain's last prop, as a reward
    // text; empty when nothing is lacking.
    static std::string GetDeltaRewardStringForSpecificSeries(int firstPropID, int lastPropID);
    static int CalculateMergeValue(int propID, int firstPropID, int lastPropID);

private:
    void CommonEventCallBack(const CommonEventArgs& event);
    void CheckMailExpire();
    void TryPruneOrphanedMailRecordsOnce();
    void CheckNewMail();
    void CheckManualSendMail();
    void RemoveAllDuplicateInFinishedMailIDList();

    bool isInit = false;
    bool wasReset = false;  // after the first Init
};
