// Tells that something could not be fetched, and lets the player try again where that helps.
#pragma once

#include <string>

#include "ui/popups/PopupMenuForm.h"

class DelayButton;
class Text;

class DownloadFailedPopup : public PopupMenuForm {
public:
    Ref<DelayButton> closeButton, confirmButton, retryButton;
    Ref<Text> contentText;
    HAS_FIELDS

    // For what the game cannot go on without. `closed` runs however the popup ends, and also when
    // it could not be shown; `retry` follows when the player wants to try again.
    static void AskToTryAgain(const std::string& asset, Action<> closed, Action<> retry = {});

    // Offers to try again in place of the plain confirmation.
    void RegisterOnConfirmBtnClicked(Action<> action);
    // Before the text, for those who are asked about it: the name of what is missing.
    void PrintExtraInfo(const std::string& text);

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;

private:
    void Confirm();
    Action<> onConfirmBtnClickedCache;
};
