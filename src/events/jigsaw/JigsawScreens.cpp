/*
 * The announcement refuses to open once the run has ended; its button replaces it with the form in
 * mainPanelName. The farewell has no such check, and its button takes the ordinary way of closing.
 */
#include "events/jigsaw/JigsawScreens.h"

#include "events/jigsaw/JigsawActivityModel.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/ReplacePopup.h"

FIELDS_OF_AFTER(JigsawActivityOpenPanel, Popup, goBtn, mainPanelName)
FIELDS_OF_AFTER(JigsawActivityEndPanel, Popup, seeUBtn)

bool JigsawActivityOpenPanel::CanOpen() {
    return !JigsawActivityModel::Instance().Ended();
}

void JigsawActivityOpenPanel::OnOpen(const Value&) {
    Bind(goBtn, On(this, [this] { ReplacePopup(*this, mainPanelName); }));
    CountDownTo(JigsawActivityModel::Instance().GetEndTime());
}

void JigsawActivityEndPanel::OnOpen(const Value&) {
    Bind(seeUBtn, &JigsawActivityEndPanel::OnCloseClicked);
}
