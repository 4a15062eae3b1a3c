// The prop book: every prop of the game on its tab, with a gift on each one that is new to the
// player. It scrolls to the next gift by itself.
#pragma once

#include <vector>

#include "engine/ui/Toggle.h"
#include "merge/ui/book/PropBook.h"
#include "ui/popups/PopupMenuForm.h"

class DelayButton;
class MergePropIllustrationSeriesArea;
class ScrollArea;
class Toggle;
struct CommonEventArgs;

class MergePropIllustrationMenu : public PopupMenuForm, public ICustomOnEscapeBtnClicked {
public:
    // For developers: every prop counts as known.
    static inline bool ShowFullIllustration = false;

    std::vector<Ref<Toggle>> allToggles;
    std::vector<Ref<SceneObject>> tabRedPoints;
    Ref<ScrollArea> scrollArea;
    Ref<MergePropIllustrationSeriesArea> areaTemplate;
    Ref<DelayButton> closeButton;
    HAS_FIELDS

    int GetTab() const { return curBtnIndex; }

    void WhenCreated() override;
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void LateInFrame() override { ShowVisibleAreas(); }
    void OnRelease() override;
    void OnEscapeBtnClicked() override { HideThisForm(); }

private:
    class Column;

    // Returns the first tab that has a gift, else the first one.
    int RefreshRedPoints();
    void ShowTab(int tab);
    void ShowVisibleAreas();
    void ScrollToFirstUnClaimedReward(bool skipAnim);
    void OnCommonEvent(const CommonEventArgs& event);

    int curBtnIndex = 0;
    std::vector<PropBook::Area> areas;                             // of that tab
    std::vector<Ref<MergePropIllustrationSeriesArea>> spareAreas;  // scrolled out of sight
};
