/*
 * Shows the size of a download and, on confirmation, hands the stored list and success action to
 * the progress menu once this popup has hidden. The close and later buttons merely hide it.
 */
#include "startup/downloads/DownloadConfirmCancelPopup.h"

#include "services/language/LocalizedText.h"
#include "services/language/NumberText.h"
#include "startup/downloads/DownloadProgressMenu.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Dusk.h"

FIELDS_OF_AFTER(DownloadConfirmCancelPopup, PopupMenuForm, closeButton, laterButton, confirmButton,
                contentLocalize)

std::string DownloadConfirmCancelPopup::Megabytes(std::int64_t bytes) {
    // Divided as a double to keep the fraction: 1572864 bytes are 1.5 megabytes.
    return DecimalText(static_cast<double>(bytes) / 1024 / 1024, 2);
}

void DownloadConfirmCancelPopup::SetDownload(std::vector<std::string> assetNames,
                                             Action<> onSuccess) {
    downloadAssetNameList = std::move(assetNames);
    onDownloadSuccess = std::move(onSuccess);
}

void DownloadConfirmCancelPopup::OnInit(UIGroup* group, const Action<>& ready,
                                        const Value& userData) {
    const auto hide = On(this, [this] { HideThisForm(); });
    closeButton->OnInit(hide);
    laterButton->OnInit(hide);
    confirmButton->OnInit(On(this, &DownloadConfirmCancelPopup::Confirm));
    // Without a size in the user data the text is given 0 bytes.
    contentLocalize->SetParameterValue("0", Megabytes(userData.Or(std::int64_t{0})));
    PopupMenuForm::OnInit(group, ready, userData);
}

void DownloadConfirmCancelPopup::Confirm() {
    Dusk::AwaitAfter(*this);
    // List and action are copied into the callback, so it does not depend on the popup's fields
    // after the hiding.
    HideThisForm(Always([assets = downloadAssetNameList, onSuccess = onDownloadSuccess] {
        GameManager::UI->ShowUIFormWithGlobalMask<DownloadProgressMenu>(
            Always([=](DownloadProgressMenu& menu) { menu.RegisterOnDownloadSuccess(onSuccess); }),
            {}, assets);
    }));
}
