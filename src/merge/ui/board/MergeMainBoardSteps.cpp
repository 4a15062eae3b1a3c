#include "framework/events/EventComponent.h"
#include "framework/steps/ProcessComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/BoardHooks.h"
#include "merge/board/LostGenerators.h"
#include "merge/board/MergeComponent.h"
#include "merge/fronts/FeverMode.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/MainBoardBehaviours.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "services/experiments/ABTestManager.h"
#include "tables/GameConfig.h"
#include "ui/buttons/DelayButton.h"

using enum MergeGuideType;

namespace {
// The first for which the player is ready begins.
void Check(std::initializer_list<MergeGuideType> steps) {
    for (MergeGuideType step : steps) TutorialFront::Get().CheckAndShow(step);
}

bool IsFinished(MergeGuideType step) {
    return TutorialFront::Get().IsFinished(step);
}

void CheckFeverGuide() {
    if (FeverMode::Get().RecentFeverMode() == FeverModeEnum::ChallengingFeverMode)
        Check({MergeGuide_51_0});
}

void GuideAfterOrder() {
    CheckFeverGuide();
    // The shop comes with an order, whose popups would take the finger away again.
    auto* board = GameManager::UI->GetUIForm<MergeMainBoard>();
    if (board && board->shopButton->IsActive())
        TutorialFront::Get().TriggerPointShopButton(board->shopButton->GetTransform());
}

void GuideAfterAllProcess() {
    Check({MergeGuide_44_1, MergeGuide_42_0, MergeGuide_43_0, StageComp_S1});
    CheckFeverGuide();
    // The popup that leads to 52_0 comes only once, and the game may end while it is open.
    Check({MergeGuide_52_0, MergeGuide_54_0, MergeGuide_56_0});
}

// True when the board has a prop for that step to point at.
bool CheckGuide_40_1() {
    if (IsFinished(MergeGuide_40_1) || !IsFinished(MergeGuide_40_1_EverTriggered)) return false;
    for (int propId = 100750; propId <= 100754; ++propId) {
        PropLogic* prop = GameManager::Merge->FindFirstPropByPropID(propId);
        if (!prop) continue;
        TutorialFront::Get().CheckAndShow(MergeGuide_40_1, {.prop = prop});
        return true;
    }
    return false;
}

// The tutorial speaks when the popups are through.
void RunStepsAndThen(void (*checkGuides)()) {
    GameManager::Process->Register(
        ProcessType::MergeMainBoardGuide, 0, Always([checkGuides] {
            const StepLease step = GameManager::Process->Lease(ProcessType::MergeMainBoardGuide);
            checkGuides();
        }));
    GameManager::Process->ExecuteProcess();
}
}  // namespace

void MergeMainBoard::StartPopupSteps() {
    RunHooks(MainBoardEventSteps());
    auto& content = CustomContentBehaviourCollection::Instance();
    for (auto* popup : content.GetActiveBehaviours<MainBoardPopupBehaviour>()) {
        GameManager::Process->Register(popup->Type(), popup->Priority(),
                                       Always([popup] { popup->MainBoardPopup(); }));
    }
    RunStepsAndThen(&GuideAfterAllProcess);
}

// The player sees the next orders arrive before anything opens over them.
void MergeMainBoard::StartMainBoardFinishTaskProcess() {
    GameManager::Event->Fire(MergeTaskChangeEventArgs{});
    popupsAfterOrder.Retire();
    gameTopBar->RunAfterTaskOrderLayoutSettles(On(popupsAfterOrder, &StartPopupsAfterOrder));
}

void MergeMainBoard::StartPopupsAfterOrder() {
    // Not before: the order and its wave may just have paid the parts of a generator.
    ReplaceGeneratorsOfOrders();
    auto& content = CustomContentBehaviourCollection::Instance();
    for (auto* popup : content.GetActiveBehaviours<AfterTaskFinishPopupBehaviour>()) {
        GameManager::Process->Register(popup->Type(), popup->Priority(),
                                       Always([popup] { popup->AfterTaskFinishPopup(); }));
    }
    RunStepsAndThen(&GuideAfterOrder);
}

void MergeMainBoard::CheckGuidesOnShow() {
    const bool hasOtherOrders = ABTestManager::UseMergeTaskOverrider();
    Check({MergeGuide_2_2, MergeGuide_2_3, MergeGuide_2_4, MergeGuide_3_1});
    if (!hasOtherOrders || !IsFinished(MergeGuide_4_2)) Check({MergeGuide_3_2, MergeGuide_3_3});
    if (hasOtherOrders && IsFinished(MergeGuide_5_3_1)) Check({MergeGuide_5_3_2});
    if (!hasOtherOrders || IsFinished(MergeGuide_5_3_2)) Check({MergeGuide_5_4});
    Check({MergeGuide_5_6, MergeGuide_8_0_6, MergeGuide_8_0_7, MergeGuide_8_0_8, MergeGuide_11_2,
           MergeGuide_11_4, MergeGuide_11_6, MergeGuide_11_7, MergeGuide_11_8, MergeGuide_12_2,
           MergeGuide_12_4, MergeGuide_32_1, MergeGuide_37_2});
    if (CheckGuide_40_1()) return;
    if (GameManager::PlayerData->GetAnimLevel() < GameConfig::WeakHintLevelCap)
        TutorialFront::Get().TriggerPointTakeOutFromInstrument(nullptr);
}

void MergeMainBoard::CheckGuidesAfterPopup() {
    Check({MergeGuide_11_2, MergeGuide_11_4, MergeGuide_11_1, MergeGuide_11_5, MergeGuide_11_6});
}
