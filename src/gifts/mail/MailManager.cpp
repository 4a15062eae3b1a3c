/*
 * Carries letters through their life: delivered to the recent list, marked as read or claimed, and
 * at last moved to the finished list. The table says which letters exist and when they are valid,
 * while MailModel holds the lists of ids and the attachments meant for this player alone. Init
 * tidies those lists and then delivers; later deliveries follow on a new day, on a level change or
 * through TrySendManualMail. The mailbox takes its letters from GetListedMails and pays out
 * through ClaimAttachment, which records the claim before it credits anything.
 */
#include "gifts/mail/MailManager.h"

#include "engine/base/Lists.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "gifts/mail/MailModel.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/items/LazyItems.h"
#include "ui/MaskToken.h"

namespace {
MailModel& Model() {
    return MailModel::Instance();
}

const MailData* RowOf(int mailID) {
    return TableOrEmpty<DTMail>().GetSingleMail(mailID);
}

// A clock that ran ahead lets a dated letter expire too early. Once the clock is right again, what
// was not claimed of it is still owed.
bool HadExpiredTooEarly(const MailData& mail) {
    return mail.ExpireTimeStamp() != MailData::Never && Model().IsFinished(mail.mailID) &&
           !MailManager::Instance().IsMailIDClaimed(mail.mailID);
}

bool IsValid(const MailData& mail) {
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    // Both ends count as valid: a letter can arrive in the very second of its send time and still
    // in the second of its end.
    return !mail.IsSkip() && GameManager::PlayerData->GetAnimLevel() >= mail.levelRestrict &&
           now >= mail.SendTimeStamp() && !mail.IsExpired(now);
}

bool IsDue(const MailData& mail) {
    return IsValid(mail) && !Model().WasDelivered(mail.mailID);
}
}  // namespace

void MailManager::Init() {
    if (std::exchange(isInit, true)) return;
    // Expiry comes first: it moves recent ids without a row to the finished list, where the
    // pruning can drop them.
    CheckMailExpire();
    TryPruneOrphanedMailRecordsOnce();
    CheckNewMail();
    CheckManualSendMail();
    RemoveAllDuplicateInFinishedMailIDList();
    GameManager::Event->Subscribe<CommonEventArgs>(On(this, &MailManager::CommonEventCallBack));
}

void MailManager::OnReset() {
    // A load before the first Init leaves wasReset false, and the normal start does the work.
    // After Init it becomes true, and |= keeps it so if a second load comes before the map is
    // prepared.
    wasReset |= std::exchange(isInit, false);
    GameManager::Event->Subscribe<CommonEventArgs>(On(this, &MailManager::CommonEventCallBack));
}

void MailManager::OnMapPreparation() {
    if (std::exchange(wasReset, false)) Init();
}

void MailManager::CommonEventCallBack(const CommonEventArgs& event) {
    // A higher level can meet the levelRestrict of letters that were held back so far.
    if (event.Type == CommonEventType::PlayerAnimLevelChangeEvent) CheckNewMail();
}

// Finished is for good, so a table that has not arrived must not finish anything.
void MailManager::CheckMailExpire() {
    if (!TableOf<DTMail>()) return;
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    // Collected first, because MoveIDListToFinished erases from the very list that this loop
    // walks.
    std::vector<int> gone;
    for (const int mailID : Model().Data.recentMailIDList) {
        const MailData* mail = RowOf(mailID);
        if (!mail || mail->IsExpired(now) || mail->skip >= 1) gone.push_back(mailID);
    }
    Model().MoveIDListToFinished(gone);
}

void MailManager::TryPruneOrphanedMailRecordsOnce() {
    MailModelData& record = Model().Data;
    // Without the table every id would look orphaned, and the read and claimed records would be
    // wiped.
    if (record.mailRecordPruneVersion >= MailRecordPruneVersion || !TableOf<DTMail>()) return;
    for (std::vector<int>* list :
         {&record.readMailIDList, &record.claimedMailIDLIst, &record.finishedMailIDLIst})
        std::erase_if(*list, [](int mailID) { return !RowOf(mailID); });
    record.mailRecordPruneVersion = MailRecordPruneVersion;
    Model().SaveToLocal();
}

void MailManager::CheckNewMail() {
    const DTMail* table = TableOf<DTMail>();
    if (!table) return GameManager::Firebase->RecordMessageByEvent("DTMailNull");
    for (const MailData& mail : table->mailData) {
        // Letters that a feature sends, and the one that comes as its own popup, are not delivered
        // from here.
        if (mail.manualSend == 1 || mail.mailID == StorageExpansionMailID || !IsValid(mail))
            continue;
        // Say a letter ends on the 10th, the clock showed the 12th and the letter was finished.
        // Back on the 8th it is valid again, so it leaves the finished list and the next line
        // delivers it anew.
        if (HadExpiredTooEarly(mail)) std::erase(Model().Data.finishedMailIDLIst, mail.mailID);
        if (!Model().WasDelivered(mail.mailID)) Model().AddMailIDToRecentList(mail.mailID);
    }
}

void MailManager::TrySendManualMail(int mailID, const std::string& attachment) {
    const MailData* mail = RowOf(mailID);
    if (!mail || mail->manualSend == 0 || !IsDue(*mail)) return;
    Model().AddMailIDToRecentList(mailID);
    auto& attachments = Model().Data.mailID2RewardStringDic;
    // An attachment already stored for this letter stays. With none stored, GetAttachment falls
    // back on the row's own.
    if (!attachment.empty() && !attachments.contains(mailID)) attachments[mailID] = attachment;
}

void MailManager::RemoveAllDuplicateInFinishedMailIDList() {
    std::vector<int> distinct;
    for (const int mailID : Model().Data.finishedMailIDLIst) AddOnce(distinct, mailID);
    Model().Data.finishedMailIDLIst = distinct;
    Model().SaveToLocal();
}

std::vector<const MailData*> MailManager::GetListedMails() const {
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    std::vector<const MailData*> listed;
    for (const int mailID : Model().Data.recentMailIDList) {
        const MailData* mail = RowOf(mailID);
        if (mail && !mail->IsExpired(now)) listed.push_back(mail);
    }
    return listed;
}

bool MailManager::ShowRedPoint() {
    return std::ranges::any_of(GetListedMails(), [this](const MailData* mail) {
        return !IsMailIDRead(mail->mailID) ||
               (!IsMailIDClaimed(mail->mailID) && !GetAttachment(*mail).empty());
    });
}

void MailManager::ReadMailID(int mailID) {
    Model().AddMailIDToReadList(mailID);
}

bool MailManager::IsMailIDRead(int mailID) const {
    return Contains(Model().Data.readMailIDList, mailID);
}

bool MailManager::IsMailIDClaimed(int mailID) const {
    return Contains(Model().Data.claimedMailIDLIst, mailID);
}

std::vector<MergeItemData> MailManager::GetAttachment(const MailData& mail) const {
    const std::string* personal = Model().Data.mailID2RewardStringDic.Find(mail.mailID);
    return ItemsOf(personal ? *personal : mail.attachmentRewardString);
}

void MailManager::ClaimAttachment(const MailData& mail, Action<> landed) {
    // A repeated claim credits nothing but still calls landed, so a caller waiting for it goes on.
    if (IsMailIDClaimed(mail.mailID)) return landed();
    // Read before ClaimMailID, which may erase the personal attachment; afterwards the row's text
    // would be found instead.
    const std::vector<MergeItemData> attachment = GetAttachment(mail);
    ClaimMailID(mail.mailID);

    RewardManager& rewards = RewardManager::Instance();
    rewards.AddNeedGetReward(attachment, "MailAttachment");
    // Shared with the callback, so that the mask outlives this method and lasts until the callback
    // drops it.
    const auto mask = std::make_shared<MaskToken>(GlobalMaskReason::RewardPanel);
    rewards.ShowNeedGetRewards(RewardPanelType::None, true, Always([mask, landed] {
                                   mask->Drop();
                                   landed();
                               }));
}

void MailManager::ClaimMailID(int mailID) {
    Model().AddMailIDToClaimedList(mailID);
    const MailData* mail = RowOf(mailID);
    // Without finishWhenClaim the letter stays in the mailbox as claimed until it expires.
    if (!mail || mail->finishWhenClaim < 1) return;
    Model().Data.mailID2RewardStringDic.erase(mailID);
    MoveMailIDToFinished(mailID);
}

void MailManager::MoveMailIDToFinished(int mailID) {
    Model().MoveIDListToFinished({mailID});
}
