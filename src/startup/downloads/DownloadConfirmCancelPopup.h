// Asks before a download, and says how large it is. Its user data is the size in bytes, an
// std::int64_t.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "ui/popups/FlowForms.h"
#include "ui/popups/PopupMenuForm.h"

class DelayButton;
class LocalizedText;

class DownloadConfirmCancelPopup : public PopupMenuForm, public IDownloadForm {
public:
    Ref<DelayButton> closeButton, laterButton, confirmButton;
    Ref<LocalizedText> contentLocalize;
    HAS_FIELDS

    static std::string Megabytes(std::int64_t bytes);
    void SetDownload(std::vector<std::string> assetNames, Action<> onDownloadSuccess) override;
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;

private:
    void Confirm();
    std::vector<std::string> downloadAssetNameList;
    Action<> onDownloadSuccess;
};
