/*
 * Runs the prop book's window: tabs, red points and a long list that opens on the first unclaimed
 * gift. ShowTab turns a tab's areas into columns, scrolls and then lets the scroll area decide
 * which columns need a view. Columns borrow their views from spareAreas and return them there, so
 * the pool is shared by all tabs. When a reward is claimed, the red points are refreshed at once
 * and the list moves on to the next gift a little later.
 */
#include "merge/ui/book/MergePropIllustrationMenu.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/ScrollView.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "merge/ui/book/BookWidgets.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/lists/ScrollArea.h"
#include "ui/widgets/lists/ScrollColumn.h"

FIELDS_OF_AFTER(MergePropIllustrationMenu, PopupMenuForm, allToggles, tabRedPoints, scrollArea,
                areaTemplate, closeButton)

// An area of the list, which has a view only while it is near the window.
class MergePropIllustrationMenu::Column : public ScrollColumn {
public:
    // The height comes from the number of props alone, so the list can be measured before any view
    // exists.
    Column(MergePropIllustrationMenu& book, const PropBook::Area& area)
        : ScrollColumn(*book.scrollArea, PropBook::ColumnHeight(std::ssize(area.propIds))),
          book(&book),
          area(area) {}

    std::string ColumnName() const override { return "MergePropIllustrationSeriesArea"; }
    float Refresh(bool) override { return 0; }
    void Release() override { Unspawn(); }

    void Spawn(Action<bool> done) override {
        // A column that has its view reports false and keeps it, so a repeated call does not take
        // a second one.
        if (instance) return done(false);
        if (book->spareAreas.empty()) {
            instance = &book->areaTemplate->GetObject().Copy(&scrollArea->content->GetObject());
        } else {
            // A spare view still holds another area's content, which Init below replaces.
            instance = &book->spareAreas.back()->GetObject();
            book->spareAreas.pop_back();
        }
        instance->Find<MergePropIllustrationSeriesArea>()->Init(area);
        done(true);
    }

    void Unspawn() override {
        // Release comes here as well, perhaps after the view has been returned, so a column
        // without one does nothing. Otherwise a view could enter the pool twice.
        if (!instance) return;
        instance->SetActive(false);
        book->spareAreas.push_back(instance->Find<MergePropIllustrationSeriesArea>());
        instance = nullptr;
    }

private:
    Ref<MergePropIllustrationMenu> book;
    // A copy, since ShowTab replaces the menu's areas while the old columns still exist.
    PropBook::Area area;
};

void MergePropIllustrationMenu::WhenCreated() {
    PopupMenuForm::WhenCreated();
    for (int tab = 0; tab < std::ssize(allToggles); ++tab) {
        allToggles[tab]->onChange.Add(On(this, [this, tab](bool isOn) {
            // A toggle reports going off too; only the one that goes on opens its tab.
            if (!isOn) return;
            SoundExtension::PlayAudio("SFX_Click");
            ShowTab(tab);
        }));
    }
}

void MergePropIllustrationMenu::OnInit(UIGroup* group, const Action<>& ready,
                                       const Value& userData) {
    closeButton->OnInit(On(this, [this] { HideThisForm(); }));
    // Tied to this showing, so that a later opening does not add a second listener to this one.
    GameManager::Event->Subscribe<CommonEventArgs>(
        On(Showing(), [this](const CommonEventArgs& event) { OnCommonEvent(event); }));
    // Opens the first tab with a gift, or tab 0. The toggle is set quietly to avoid the click
    // sound, which is why ShowTab is called directly.
    const int tab = RefreshRedPoints();
    if (tab < std::ssize(allToggles)) allToggles[tab]->SetOnQuietly(true);
    ShowTab(tab);
    PopupMenuForm::OnInit(group, ready, userData);
}

void MergePropIllustrationMenu::OnRelease() {
    // The columns refer to this menu and its pool, so they are cleared before the base class
    // releases the form.
    scrollArea->OnReset();
    PopupMenuForm::OnRelease();
}

// Returns the first tab with a gift: with gifts on tabs 2 and 4 it is 2, with none it is 0.
int MergePropIllustrationMenu::RefreshRedPoints() {
    std::optional<int> first;
    for (int tab = 0; tab < std::ssize(tabRedPoints); ++tab) {
        const bool hasGift = PropBook::HasWaiting(tab);
        tabRedPoints[tab]->SetActive(hasGift);
        if (hasGift && !first) first = tab;
    }
    // Runs only when no tab has a gift to show.
    if (!first) PropBook::ForgetHiddenGifts();
    return first.value_or(0);
}

void MergePropIllustrationMenu::ShowTab(int tab) {
    curBtnIndex = tab;
    areas = PropBook::AreasOf(tab);
    scrollArea->OnReset();
    for (const PropBook::Area& area : areas)
        scrollArea->AddColumnLast(std::make_unique<Column>(*this, area));
    scrollArea->InitForVariableHeightColumns();
    // The scroll position is set before the visible columns are chosen from it, so views are made
    // where the list lands and not at its old place.
    ScrollToFirstUnClaimedReward(true);
    ShowVisibleAreas();
}

void MergePropIllustrationMenu::ShowVisibleAreas() {
    // Areas up to this far outside the window get a view as well, so they are ready before they
    // scroll in.
    constexpr float ScrollVisibleBuffer = 300;
    scrollArea->RefreshVisibleColumnsByScrollOffset(ScrollVisibleBuffer);
}

// A tab without gifts begins at its top; after the last gift the list stays where it is.
void MergePropIllustrationMenu::ScrollToFirstUnClaimedReward(bool skipAnim) {
    const auto distance = PropBook::DistanceToFirstGift(areas, curBtnIndex < PropBook::DishesTab);
    if (!distance && !skipAnim) return;
    const float hidden = scrollArea->content->GetHeight() - scrollArea->viewport->GetHeight();
    // The position runs from 1 at the top to 0 at the bottom. With content 2400 and a window of
    // 900, 1500 is hidden: a gift at 600 gives 0.6, and one at 1800 is capped to 0. Content that
    // fits the window stays at 1, which also avoids dividing by zero.
    const Vector2 to(0, hidden > 0 ? 1 - std::min(distance.value_or(0) / hidden, 1.0f) : 1);

    ScrollView& list = *scrollArea->scrollRect;
    // The old scroll has to end before the list is disabled below, because its OnKilled enables
    // the list again.
    Motion::Kill(list);
    list.LetGo();
    if (skipAnim) return list.SetNormalized(to);
    // The list is handed back when the motion is killed, so an interrupted scroll does not leave
    // it disabled.
    Motion::Scroll(list, to, 0.5f).OnKilled(On(list, [&list] { list.SetEnabled(true); }));
    list.SetEnabled(false);
}

void MergePropIllustrationMenu::OnCommonEvent(const CommonEventArgs& event) {
    if (event.Type != CommonEventType::OnIllustrationRewardClaimed) return;
    RefreshRedPoints();
    // The wait keeps the claimed slot in place for a moment before the list moves. If the menu
    // closes meanwhile, the scroll is dropped with this showing.
    GameManager::Task->AddDelayTriggerTask(
        0.7f, On(Showing(), [this] { ScrollToFirstUnClaimedReward(false); }));
}
