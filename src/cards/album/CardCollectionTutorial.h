// The album's rules on three pages to swipe: sets, packs and jokers. It is no form of its own, and
// lies within the screen that shows it.
#pragma once

#include "engine/scene/SceneObject.h"
#include "merge/ui/routes/MergeItemInfoMenu.h"
#include "ui/tutorials/ActivityTutorialBase.h"

class LocalizedText;
class PageDotsIndicator;
class PageScroller;
class ScrollView;

class CardCollectionTutorial : public ActivityTutorialBase, public IJokerExplanation {
public:
    Ref<PageScroller> pageScroller;
    Ref<ScrollView> pageView;
    Ref<PageDotsIndicator> pageDots;
    std::vector<Ref<DelayButton>> packButtonOnPage2;
    std::vector<Ref<Transform>> packRatioBubbles;  // one for each of those buttons
    Ref<DelayButton> closePackRatioBubbleButton, probabilityDisclosureBtn;
    Ref<LocalizedText> tip;
    HAS_FIELDS

    void ShowAllPages();
    void ShowJokerPageAlone() override;

    void WhenCreated() override;

protected:
    float StepTime() const override { return 0.06f; }
    void OnShow() override;

private:
    void ShowFrom(int page, bool canSwipe);
    void ShowBubble(int index);  // -1 for none
};

// A screen's way to those pages: made at the first need of a showing, and released with it.
class AlbumHelp {
public:
    void Show(UIForm& form) { Get(form).ShowAllPages(); }
    void ShowJokerPage(UIForm& form) { Get(form).ShowJokerPageAlone(); }
    // For the back key. False when the pages are not open.
    bool Close();

private:
    CardCollectionTutorial& Get(UIForm& form);
    Ref<CardCollectionTutorial> pages;
};
