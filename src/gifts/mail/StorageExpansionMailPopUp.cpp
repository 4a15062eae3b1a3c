/*
 * Offers one fixed mail as a popup on the map and hands over its attachment through MailManager.
 * The popup row's filters decide whether it is offered, while the overrides supply the rewards,
 * the texts and the claim. Each of them looks the table row up afresh and does without it when it
 * is absent.
 */
#include "gifts/mail/StorageExpansionMailPopUp.h"

#include "gifts/mail/MailManager.h"
#include "gifts/mail/MailModel.h"
#include "player/PlayerDataComponent.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"

FIELDS_OF_AFTER(StorageExpansionMailPopUp, GiftPopup, titleLocalize, contentLocalize)

namespace {
constexpr int MailID = MailManager::StorageExpansionMailID;

const MailData* Letter() {
    return TableOrEmpty<DTMail>().GetSingleMail(MailID);
}
}  // namespace

std::vector<MergeItemData> StorageExpansionMailPopUp::Rewards() const {
    if (!Letter()) return {};
    return MailManager::Instance().GetAttachment(*Letter());
}

void StorageExpansionMailPopUp::WriteGreeting() {
    if (!Letter()) return;
    titleLocalize->SetTerm(Letter()->mailTitleTerm);
    contentLocalize->SetTerm(Letter()->mailContentTerm);
}

void StorageExpansionMailPopUp::Claim(const std::vector<MergeItemData>&, Action<> presented) {
    // With no row nothing is claimed, but `presented` still runs so that whoever waits for it can
    // go on.
    if (!Letter()) return presented();
    MailManager::Instance().ClaimAttachment(*Letter(), std::move(presented));
}

bool StorageExpansionMailBehaviours::ShouldOfferPopup() {
    // A letter in the mailbox, finished or claimed is ruled out here, so its attachment isn't
    // offered a second time.
    if (MailModel::Instance().WasDelivered(MailID) ||
        MailManager::Instance().IsMailIDClaimed(MailID))
        return false;
    const MailData* letter = Letter();
    // The null test must come first, as the other two conditions read the row.
    return letter && !letter->IsSkip() &&
           GameManager::PlayerData->GetAnimLevel() >= letter->levelRestrict;
}

void StorageExpansionMailBehaviours::GetCustomContentBehaviour(
    CustomContentBehaviourCollection& content) {
    content.Add<GeneralMapTopPopupBehaviour>(
        PopupRow{.type = ProcessType::StorageExpansionMailPopUp,
                 .priority = 1820,
                 .panelName = "StorageExpansionMailPopUp",
                 .remote = true,
                 .filters = {ShouldOfferPopup,
                             [] { return !GameManager::PlayerData->GetReturnPlayerFlag(); }}});
}
