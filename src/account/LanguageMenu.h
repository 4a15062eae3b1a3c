// The player chooses a language from those that the game has texts for.
#pragma once

#include "services/language/Language.h"
#include "ui/popups/PopupMenuForm.h"

class DelayButton;
class LanguageMenu;
class ScrollView;

class LanguageItem : public Component {
public:
    Language language = Language::Unspecified;
    Ref<Transform> toggleOnGroup, toggleOffGroup;  // the looks of the chosen row and of the others
    Ref<DelayButton> button;
    HAS_FIELDS
    void OnInit(LanguageMenu& menu);
    void OnRefresh();

private:
    void OnButtonClick(LanguageMenu& menu) const;
};

class LanguageMenu : public PopupMenuForm {
public:
    std::vector<Ref<LanguageItem>> LanguageItems;
    Ref<DelayButton> CloseButton;
    Ref<ScrollView> ScrollRect;
    HAS_FIELDS
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnShow(const ShowAction& shown, const Value& userData) override;
    void OnLanguageItemClicked();

private:
    void ScrollToCurrent();
};
