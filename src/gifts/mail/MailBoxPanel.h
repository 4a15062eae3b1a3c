// The mailbox: the list of letters, and in its place the one that the player has opened.
#pragma once

#include <vector>

#include "ui/popups/Popup.h"
#include "ui/widgets/ImageSlot.h"

class LocalizedText;
class MailBoxSingleMailEntry;
class SimpleItemSlot;
struct MailData;

class MailBoxPanel : public Popup {
public:
    Ref<SceneObject> mailListRoot, boxIsEmptyMark, boxIsNotEmptyRoot, mailEntryParent;
    // Serves as a pattern: it is hidden and copied once per letter, and only the copies are
    // filled.
    Ref<MailBoxSingleMailEntry> mailEntryTemplate;

    Ref<SceneObject> mailDetailRoot, claimedButton;
    Ref<LocalizedText> titleLocalize, contentLocalize;
    Ref<Transform> rectTransOnScrollRect;
    Ref<Image> illustrationImg;
    std::vector<Ref<SimpleItemSlot>> attachmentItemSlots;
    Ref<DelayButton> claimButton, jumpToButton;
    HAS_FIELDS

    bool IsInMailDetail() const { return mailDataCache; }
    void OnSingleMailEntryClicked(const MailData& mail);
    // Escape leaves the whole mailbox even from an open letter, whereas the close button first
    // goes back to the list.
    void OnEscapeBtnClicked() override { HideThisForm(); }
    void OnRelease() override;

private:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void InitMailEntries();
    // Null shows the list.
    void SetOpenMail(const MailData* mail);
    void ApplyInfoForSingleMail(const MailData& mail);
    void FitBodyToText();
    void OnClaimButtonClicked();
    void OnViewButtonClicked();

    // Filled by InitMailEntries; OnRelease releases and destroys these copies.
    std::vector<Ref<MailBoxSingleMailEntry>> mailEntryList;
    // Points to the open letter, which the panel does not own; null while the list is shown.
    const MailData* mailDataCache = nullptr;
    // Picture of the open letter, released before the next letter is filled in and when the panel
    // is released.
    ImageSlot illustration;
};
