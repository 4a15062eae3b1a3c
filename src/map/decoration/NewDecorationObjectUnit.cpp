/*
 * Shows in the order bar how many steps the coins pay for, and takes the player from the board to
 * the map on a click. One count, AffordableSteps, decides both the number and whether the unit is
 * seen. The behaviour spawns the unit and refreshes it after each successful layout, while coin
 * changes in between update the number and ask for a new layout when the unit must appear or go.
 */
#include "map/decoration/NewDecorationObjectUnit.h"

#include "engine/draw/Text.h"
#include "engine/ui/Button.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/sound/SoundExtension.h"
#include "map/MapTopPanelManager.h"
#include "map/decoration/DecorationModel.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/orderbar/GeneralMergeBarUnitBehaviour.h"
#include "ui/GameUIComponent.h"
#include "ui/popups/Dusk.h"

namespace Merge {

FIELDS_OF_AFTER(NewDecorationObjectUnit, MergeBarUnit, m_Button, canDecoNumText)

namespace {
int AffordableSteps() {
    return DecorationRecords::Get().GetCanDecorateObjectNumSequencely();
}

// The unit is always there, and out of sight while the coins pay for nothing.
class NewDecorationBehaviour : public GeneralMergeBarUnitBehaviour {
public:
    NewDecorationBehaviour()
        : GeneralMergeBarUnitBehaviour(BarUnits::NewDecoration, false,
                                       {[] { return AffordableSteps() > 0; }}) {}

    IOrderBarUnit* TryInitMergeBarUnit(IOrderBar& bar) override { return Spawn(bar); }

    // The refresh follows the base layout, and the guide check comes last, once the unit has its
    // number. A unit without a view still counts as laid out.
    bool OnRefreshLayout(IOrderBar& bar, float spacing, float& offset, float& length) override {
        if (!GeneralMergeBarUnitBehaviour::OnRefreshLayout(bar, spacing, offset, length))
            return false;
        auto* unit = dynamic_cast<MergeBarUnitLogic*>(GetUnit());
        if (!unit || !unit->GetView()) return true;
        unit->OnRefresh();
        MergeTopBar::Find()->DelayCheckGuide(*unit->GetView());
        return true;
    }
};
}  // namespace

void NewDecorationObjectUnit::GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    content.Add<NewDecorationBehaviour>();
}

void NewDecorationObjectUnit::OnSpawn(const Value&) {
    // A click switches the button off, so each spawn has to switch it on again.
    m_Button->interactable = true;
    m_Button->Bind(On(Spawned(), [this] { OnButtonClick(); }));
    GameManager::Event->Subscribe<CoinNumChangeEventArgs>(On(Spawned(), [this] {
        // A layout is needed only when the count passes between zero and more. From 0 to 2 the
        // hidden unit must appear, so the bar is laid out; from 2 to 3 only the number changes.
        if (GetObject().IsActiveSelf() != (AffordableSteps() > 0))
            GetGameTopBar()->DeferRefreshLayout();
        canDecoNumText->SetText(std::to_string(AffordableSteps()));
    }));
    OnRefresh();
}

void NewDecorationObjectUnit::OnRefresh() {
    const int count = AffordableSteps();
    GetObject().SetActive(count > 0);
    canDecoNumText->SetText(std::to_string(count));
}

void NewDecorationObjectUnit::OnButtonClick() {
    using enum MergeGuideType;
    // Keeps a second click from starting the same way out while the board is closing.
    m_Button->interactable = false;
    Dusk::Hold(0.6f);  // until the village's buttons stand, and the next step's question comes up
    for (const auto step :
         {MergeGuide_9_1, MergeGuide_9_3, MergeGuide_12_0_1, MergeGuide_6_1, MergeGuide_5_2})
        TutorialFront::Get().Finish(step);

    // The map is used only after the board has gone. The music starts even if no map is found.
    GameManager::UI->HideUIForm<MergeMainBoard>([] {
        SoundExtension::PlayAreaMusic();
        MapTopPanelManager* map = MapTopPanelManager::Find();
        if (!map) return;
        map->ExternalClickHelpBtn();
        map->ResetProcessPopTimes();
    });
}

}  // namespace Merge
