/*
 * Shows a row for each offered language that has an item in the menu, and switches the game to the
 * one clicked. The localization component holds the current language and the rows compare
 * themselves with it, so after a change the menu only has to refresh them all.
 */
#include "account/LanguageMenu.h"

#include "engine/base/Lists.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/ScrollView.h"
#include "player/PlayerDataComponent.h"
#include "services/language/LocalizationComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF(LanguageItem, language, toggleOnGroup, toggleOffGroup, button)
FIELDS_OF_AFTER(LanguageMenu, PopupMenuForm, LanguageItems, CloseButton, ScrollRect)

namespace {
constexpr float RowHeight = 132, FrameHeight = 190, LargestHeight = 1340;

Language Current() {
    return GameManager::Localization->GetShownLanguage();
}
}  // namespace

void LanguageItem::OnInit(LanguageMenu& menu) {
    button->OnInit(On(menu, [this, &menu] { OnButtonClick(menu); }));
    OnRefresh();
}

void LanguageItem::OnRefresh() {
    toggleOnGroup->GetObject().SetActive(language == Current());
    toggleOffGroup->GetObject().SetActive(language != Current());
}

void LanguageItem::OnButtonClick(LanguageMenu& menu) const {
    // A click on the current language ends here, without setting or storing anything again.
    if (language == Current()) return;
    GameManager::Localization->SetLanguage(language);
    // The first call changes the running game's language, this one puts its name into the player's
    // data.
    GameManager::PlayerData->SetLanguage(EnumName(language));
    menu.OnLanguageItemClicked();
}

void LanguageMenu::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    CloseButton->OnInit(On(this, [this] { HideThisForm(); }));
    const auto offered = GameManager::Localization->OfferedLanguages();
    // Grows with the number of languages up to a limit: 5 give 190 + 132 * 5 = 850, while 9 would
    // give 1378 and are held at 1340.
    cachedTransform->SetHeight(
        std::min(FrameHeight + RowHeight * static_cast<float>(offered.size()), LargestHeight));
    for (auto& item : LanguageItems) {
        item->GetObject().SetActive(Contains(offered, item->language));
        item->OnInit(*this);
    }
    PopupMenuForm::OnInit(group, ready, userData);
}

void LanguageMenu::OnShow(const ShowAction& shown, const Value& userData) {
    PopupMenuForm::OnShow(shown, userData);
    ScrollToCurrent();
}

// Counts visible rows only. With ten rows and the third one current, place is 2 and the position
// (10 - 2) / 10 = 0.8; the first row gives 1. If no visible row is current, place stays 0 and the
// list goes to the first.
void LanguageMenu::ScrollToCurrent() {
    float place = 0, count = 0;
    for (auto& item : LanguageItems) {
        if (!item->GetObject().IsActiveSelf()) continue;
        if (item->language == Current()) place = count;
        ++count;
    }
    if (count > 0) ScrollRect->SetNormalized({0, (count - place) / count});
}

void LanguageMenu::OnLanguageItemClicked() {
    for (auto& item : LanguageItems) item->OnRefresh();
}
