/*
 * Shows the player's letters as a list, and one opened letter in the list's place. Opening the
 * panel copies a template entry for each listed letter; a click on an entry marks its letter as
 * read and fills the detail view. Which view is visible follows from mailDataCache, which
 * SetOpenMail sets and the button handlers read. MailManager knows what is read, claimed or
 * attached, so the entries have to be refreshed on the way back to the list.
 */
#include "gifts/mail/MailBoxPanel.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/frame/Device.h"
#include "gifts/mail/MailBoxSingleMailEntry.h"
#include "gifts/mail/MailManager.h"
#include "services/language/LocalizedText.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/FillSlots.h"
#include "ui/widgets/items/ItemSlot.h"

FIELDS_OF_AFTER(MailBoxPanel, Popup, mailListRoot, boxIsEmptyMark, boxIsNotEmptyRoot,
                mailEntryParent, mailEntryTemplate, mailDetailRoot, claimedButton, titleLocalize,
                contentLocalize, rectTransOnScrollRect, illustrationImg, attachmentItemSlots,
                claimButton, jumpToButton)

namespace {
// Above an attachment the text area is 974 - 824 = 150 lower, which leaves room for the item
// slots.
constexpr Vector2 TextAreaAlone{836, 974}, TextAreaAboveAttachment{836, 824};
}

void MailBoxPanel::OnOpen(const Value&) {
    Bind(claimButton, &MailBoxPanel::OnClaimButtonClicked);
    Bind(jumpToButton, &MailBoxPanel::OnViewButtonClicked);
    InitMailEntries();
    SetOpenMail(nullptr);
}

void MailBoxPanel::InitMailEntries() {
    const std::vector<const MailData*> mails = MailManager::Instance().GetListedMails();
    boxIsEmptyMark->SetActive(mails.empty());
    boxIsNotEmptyRoot->SetActive(!mails.empty());

    mailEntryTemplate->GetObject().SetActive(false);
    for (const MailData* mail : mails) {
        SceneObject& copy = mailEntryTemplate->GetObject().Copy(mailEntryParent.Get());
        copy.SetActive(true);
        auto* entry = copy.Find<MailBoxSingleMailEntry>();
        // The handler keeps the pointer to the letter, so the letter must live as long as the
        // entry.
        entry->ApplyInfo(*mail, On(Showing(), [this, mail] { OnSingleMailEntryClicked(*mail); }));
        mailEntryList.emplace_back(entry);
    }
}

void MailBoxPanel::SetOpenMail(const MailData* mail) {
    mailDataCache = mail;
    mailListRoot->SetActive(!mail);
    mailDetailRoot->SetActive(mail);
}

void MailBoxPanel::OnSingleMailEntryClicked(const MailData& mail) {
    SetOpenMail(&mail);
    MailManager::Instance().ReadMailID(mail.mailID);
    ApplyInfoForSingleMail(mail);
}

void MailBoxPanel::ApplyInfoForSingleMail(const MailData& mail) {
    titleLocalize->SetTerm(mail.mailTitleTerm);
    contentLocalize->SetTerm(mail.mailContentTerm);
    // The previous letter's picture goes first, since this letter may have none to replace it.
    illustration.Release();
    illustrationImg->GetObject().SetActive(!mail.illustration.empty());
    if (!mail.illustration.empty())
        illustration.Load(*illustrationImg, mail.illustration, {}, false);

    const std::vector<MergeItemData> attachment = MailManager::Instance().GetAttachment(mail);
    const bool isClaimed = MailManager::Instance().IsMailIDClaimed(mail.mailID);
    const bool isPlain = attachment.empty();
    FillSlots(attachmentItemSlots, attachment);
    // Unclaimed items bring the claim button, claimed ones the claimed mark, and a letter without
    // items the link button if it has a command. At most one of the three shows.
    claimButton->GetObject().SetActive(!isPlain && !isClaimed);
    claimedButton->SetActive(!isPlain && isClaimed);
    jumpToButton->GetObject().SetActive(isPlain && !mail.extraCommandWhenConfirm.empty());
    rectTransOnScrollRect->SetSize(isPlain ? TextAreaAlone : TextAreaAboveAttachment);
    // Must follow SetTerm, because the height is measured on the text that is now set.
    FitBodyToText();
}

void MailBoxPanel::FitBodyToText() {
    Transform& body = contentLocalize->GetTransform();
    body.SetHeight(contentLocalize->Target().GetPreferredHeight(body.GetWidth()));
}

void MailBoxPanel::OnClaimButtonClicked() {
    if (mailDataCache) MailManager::Instance().ClaimAttachment(*mailDataCache);
    // ClaimAttachment records the claim before it shows the rewards, so the buttons change without
    // waiting for the icons to land.
    claimButton->GetObject().SetActive(false);
    claimedButton->SetActive(true);
}

void MailBoxPanel::OnViewButtonClicked() {
    if (mailDataCache && !mailDataCache->Link().empty()) Device::OpenUrl(mailDataCache->Link());
}

void MailBoxPanel::OnCloseClicked() {
    // From an open letter the close button leads back to the list; from the list it hides the
    // panel.
    if (!IsInMailDetail()) return HideThisForm();
    SetOpenMail(nullptr);
    for (const auto& entry : mailEntryList) entry->Refresh();
}

void MailBoxPanel::OnRelease() {
    // The member list is emptied before the loop, so a second release finds no entry to destroy
    // again.
    for (const auto& entry : std::exchange(mailEntryList, {})) {
        entry->OnRelease();
        entry->GetObject().Destroy();
    }
    illustration.Release();
    for (const auto& slot : attachmentItemSlots) slot->OnRelease();
    Popup::OnRelease();
}
