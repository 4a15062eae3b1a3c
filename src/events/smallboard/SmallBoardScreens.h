// The small board's screens and widgets: those of the kit, with what is its own.
#pragma once

#include "events/kit/board/EventTutorial.h"
#include "events/kit/edition/ChainProgressBar.h"
#include "events/kit/edition/EditionBoardScreen.h"
#include "events/kit/edition/EditionEntrances.h"
#include "events/kit/edition/EditionPacks.h"
#include "events/kit/edition/EditionPropGenerator.h"
#include "events/kit/edition/EditionScreens.h"
#include "events/smallboard/SmallBoardActivityManager.h"

class SmallBoardActivityExtraEntranceHolder;

// Ties a class of the kit to this event's manager, so that most of the classes below need no body
// of their own.
template <class Base>
using OfSmallBoard = OfEdition<Base, SmallBoardActivityManager>;

class SmallBoardActivityOpenEndMenu : public OfSmallBoard<EditionOpenEndMenu> {};
class SmallBoardActivityRewardMenu : public OfSmallBoard<EditionRewardMenu> {};
// AddEntrances passes the same name as a string, so a change of the class name has to take that
// string into account.
class SmallBoardActivityEntranceUnit : public OfSmallBoard<EditionBarUnit> {};
class SmallBoardActivityPackEntrance : public OfSmallBoard<EditionPackEntrance> {};
// This and the next two derive from the kit directly, without the tie to the manager.
class SmallBoardActivityTutorial : public EventTutorial {};
class SmallBoardActivityWeakHintManager : public EditionWeakHintManager {};
class ActivityBoardNewPropGenerator : public EditionPropGenerator {};

class MapTopSmallBoardActivityEntrance : public OfSmallBoard<EditionMapEntrance> {};

// Supplies only the numbers for the kit's bar: where its stops lie, how far it scrolls and how
// long a flight takes.
class SmallBoardActivityProgressBar : public OfSmallBoard<ChainProgressBar> {
    std::span<const float> SliderValues() const override;
    float ScrollPosition(int highestIndex) const override;
    float FlySeconds() const override { return 1; }
};

class SmallboardActivityBoard : public OfSmallBoard<EditionBoardScreen> {
public:
    Ref<SmallBoardActivityProgressBar> progressBar;
    // Both uses test it for null first, and any new use has to do the same.
    Ref<SmallBoardActivityExtraEntranceHolder> packEntranceParent;  // may be missing
    HAS_FIELDS

    void OnShowInit() override;
    void TryPopPack() override;

private:
    void OnBoardOpened() override;
    void OnBoardClosing() override;
    void OnCommonEvent(const CommonEventArgs& event) override;

    // Belongs to this screen object and is not among its listed fields; nothing here sets it back
    // to false.
    bool everPopPack = false;
};

namespace SmallBoardGuide {
// Called from AddSmallBoard; the table of steps itself stays private to the source file.
void AddSteps();
}

// The meadow's editions name no pack, so this popup only shows its layout.
class SmallboardActivityPackPopUp : public Popup {};
