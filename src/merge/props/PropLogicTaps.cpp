// What a tap on a prop does. The first one selects it; only those on the selected prop use it.
#include "engine/base/Lists.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/BoardHooks.h"
#include "merge/board/BubbleIndicators.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/TellNow.h"
#include "merge/board/model/MergeModel.h"
#include "merge/inventory/BubbleManager.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/props/tools/ToolMenus.h"
#include "merge/ui/tools/BatteryActivatePanel.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/MultiEnergyFront.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "rewards/RewardManager.h"
#include "services/device/SystemInfoManager.h"
#include "services/remote/FirebaseExtension.h"
#include "tables/generators/DTMergePropGenerateData.h"
#include "tables/props/DTMergePropData.h"
#include "ui/GameUIComponent.h"

namespace {
// How long after a tap the next one counts as the second half of a double tap. OnClick sets the
// timer to this.
constexpr float DoubleTapSeconds = 0.3f;

// Checks without taking anything, but opens the menu for missing energy when it answers false.
// Callers take the energy with Charge once something was really given.
bool HasEnergyFor(int cost) {
    if (cost < 1 || GameManager::PlayerData->GetEnergy() >= cost) return true;
    GameManager::UI->ShowNoEnergyMenu(false, true);
    return false;
}

void Charge(int energy, const char* source, const Square& place) {
    // Nothing is recorded and no hook runs when there is nothing to pay or the payment fails. A
    // cost that was returned in full ends here too.
    if (energy < 1 || !GameManager::PlayerData->UseEnergy(energy)) return;
    if (!SystemInfoManager::IsNeedLessAnalyticsDevice())
        FirebaseExtension::RecordEnergySpend(source, energy);
    RunHooks(BoardEnergyHandlers(), place.GetTransform().GetPosition(), energy);
    CustomContentBehaviourCollection::InvokeActiveEnergyConsumeBehaviours(energy,
                                                                          place.GetTransform());
}

// Extra uses keep a generator from being empty. Otherwise the type decides which count matters:
// automatic uses for AutoGenerator_5, tap uses for Generator_2 and ChangeToOtherProp_3. Other
// types are not empty generators, whatever their counts are.
bool IsEmptyGenerator(const PropLogic& prop) {
    if (prop.extraManualCapacity != 0) return false;
    const PropType type = prop.propData->propType;
    return type == PropType::AutoGenerator_5
               ? prop.curAutoCapacity == 0
               : (type == PropType::Generator_2 || type == PropType::ChangeToOtherProp_3) &&
                     prop.curManualCapacity == 0;
}
}  // namespace

void PropLogic::OnSelected() {
    if (view) view->OnSelected();
    // The view may react although the prop is not the selected one, so the box is shown only after
    // asking.
    if (IsSelected() && square)
        PropsManager::Instance->ShowSelectedBox(square->GetTransform().GetPosition());
    // The bubbles belong to the main board, and materials of the generator storage get none.
    const Ref<BubbleIndicators> bubbles = GameManager::Merge->bubbleIndicatorManager;
    if (!bubbles || isGeneratorStorageMaterial ||
        GameManager::Merge->RecentType != MergeComponentType::MainBoard_1)
        return;
    if (IsUsable()) bubbles->OnSelectPropLogic(*this);
    if (IsEmptyGenerator(*this)) bubbles->OnClickGeneratorInCooldown(*this);
}

void PropLogic::OnClick() {
    // Such a material is collected by the first tap, without being selected or used.
    if (isGeneratorStorageMaterial) return CollectIntoGeneratorStorage();
    const PropType type = propData->propType;
    // Gates and minerals leave the tap to their view. They return before the timer, so they have
    // no double tap.
    if (type == PropType::Gate_26 || type == PropType::Mineral_27) {
        if (view) view->OnClick();
        return;
    }
    // On a selected prop whose unlocking has not begun, one tap does what a double tap would do.
    if (isLocked && !startUnlock && IsSelected()) return OnDoubleClick();

    const Ref<PropLogic> self = this;  // a tap may use it up
    // A held prop is not used, but its taps still count towards a double tap.
    const bool isHeld = isLocked || isPetrified || isImmovable;
    // The order matters: UseByTap runs first and may release the prop, and only then is `self`
    // asked whether it is still there.
    if ((!isHeld && !UseByTap()) || !self) return;
    // Both taps of a double tap have used the prop by now; the second one comes here in addition.
    // It does not start the timer again.
    if (doubleClickTimer > 0) return OnDoubleClick();
    doubleClickTimer = DoubleTapSeconds;
}

// Answers whether the tap may still count towards a double tap, not whether something was given.
// An empty generator answers true, while a tap that the view took for itself answers false.
bool PropLogic::UseByTap() {
    if (view && view->OnClick()) return false;
    switch (propData->propType) {
        case PropType::CookingInstrument_8:
        case PropType::OneTimeCookingInstrument_13:
            if (CookingIsFinished()) TakeOutFinishedCookingFood();
            return true;
        case PropType::Generator_2:
        case PropType::ChangeToOtherProp_3:
            return TapGenerator();
        case PropType::AutoGenerator_5:
            TapAutoGenerator();
            return true;
        case PropType::Box_10:
            // Both kinds of box share TapBox and differ in the method that gives the next prop.
            TapBox(&PropLogic::InternalGenerateNextBoxProp);
            return true;
        case PropType::DynamicBox_14:
            TapBox(&PropLogic::InternalGenerateNextDynamicBoxProp);
            return true;
        case PropType::ChooseOnFromThreePack_18:
            GameManager::UI->ShowUIFormWithGlobalMask(propId == BubbleManager::ADSBOX_BUBBLE_PROPID
                                                          ? "ChooseOneFromFivePackMenu"
                                                          : "ChooseOneFromThreePackMenu",
                                                      {}, {}, Ref<PropLogic>(this));
            return true;
        case PropType::Battery_25:
            TapBattery();
            return true;
        case PropType::Key_29:
        case PropType::MultiUseKey_36:
            return TapKey();
        case PropType::Clover_31:
            GameManager::Event->Fire(CommonEventType::CloverPropClicked, {Ref<PropLogic>(this)});
            return true;
        default:
            // Chests and other props without a case of their own give a held reward here. The
            // method itself turns away props on the main board and those that give by themselves.
            if (!notYetGetRewardList.empty()) InternalSpawnSmallBoardPropRewardManual();
            return true;
    }
}

// ---- Generators

bool PropLogic::TapGenerator() {
    // The tutorial is about something else now.
    using enum MergeGuideType;
    constexpr MergeGuideType StepsWithoutTaps[] = {MergeGuide_5_4, MergeGuide_32_1,
                                                   MergeGuide_39_1};
    constexpr MergeGuideType FreeStep = MergeGuide_11_2, FreeStepForCosts = MergeGuide_11_4;
    const MergeGuideType step = TutorialFront::Get().CurrentStep();
    // Ends the tap altogether, so that it cannot become a double tap either.
    if (Contains(StepsWithoutTaps, step)) return false;

    // Ordinary uses need a row that tells what to make. Extra uses and the fever target count even
    // without one.
    const bool gives = (propGenerateData && curManualCapacity >= 1) || extraManualCapacity >= 1 ||
                       isFeverModeTarget;
    if (!gives) {
        if (propGenerateData && curManualCapacity == 0) ShowThatItIsEmpty();
        return true;
    }
    int cost = GetEnergyConsumedForGeneration();
    // The player's multiplier applies to Generator_2 alone: a cost of 1 with a multiplier of 4
    // becomes 4.
    if (propData->propType == PropType::Generator_2)
        cost *= MergeModel::Instance().GetEnergyMultiplier();
    // In these steps a player who cannot pay gets the prop for nothing instead of the energy menu,
    // so that the tutorial goes on. One who has enough still pays.
    if (step == FreeStep || (step == FreeStepForCosts && cost > 0)) {
        if (GameManager::PlayerData->GetEnergy() < cost) cost = 0;
    } else if (!HasEnergyFor(cost)) {
        return true;
    }
    // Kept because the last use may take the generator off the board, and Charge needs the place.
    const Ref<Square> place = square;
    MultiEnergyGenerateOffset offset;
    // Paid only after a prop was made, and less what came back: a cost of 4 with 1 returned takes
    // 3.
    if (InternalGenerateProp(false, offset) && place)
        Charge(cost - offset.energyReturn, "ClickGenerator", *place);
    return true;
}

void PropLogic::ShowThatItIsEmpty() {
    GameManager::Event->Fire(CommonEventType::OnGeneratorClickButEmpty);
    SoundExtension::PlayAudio("SFX_ClickGeneratorInCD");
    // Offer and bubble are both tried before the hint is decided on. The hint is the fallback for
    // when neither of them appears.
    const bool hasOffer = GameManager::Merge->CheckIfNeedToTriggerTurboPack(*this);
    const Ref<BubbleIndicators> bubbles = GameManager::Merge->bubbleIndicatorManager;
    const bool hasBubble = bubbles && bubbles->OnClickGeneratorInCooldown(*this);
    if (!hasOffer && !hasBubble) ShowHint("WeakHint.GeneratorInCooldown");
}

// It fills the squares around it by itself; taps help only when these are full.
void PropLogic::TapAutoGenerator() {
    if (!propAutoGenerateData) return;
    if (curAutoCapacity >= 1 || extraManualCapacity >= 1) {
        // While a square around it is empty, the tap does nothing and the generator is left to
        // fill it.
        if (!GameManager::Merge->GetSurroundingEmptySquare(GetSquare()))
            InternalManualGenerateAutoGenerator();
    } else if (curAutoCapacity == 0) {
        ShowThatItIsEmpty();
    }
}

// ---- Boxes and batteries

void PropLogic::TapBox(bool (PropLogic::*giveNext)()) {
    const int cost = GetEnergyConsumedForGeneration();
    if (!HasEnergyFor(cost)) return;
    // The last prop uses up the box. The effect then has nothing to play on, while the energy must
    // still be charged at its old place.
    const Ref<PropLogic> self = this;
    const Ref<Square> place = square;
    if (!(this->*giveNext)()) return;
    SoundExtension::PlayAudio("SFX_ClickGenerator");
    if (place) Charge(cost, "ClickChest", *place);
    if (self) CreateClickGiftBoxEffect();
}

void PropLogic::TapBattery() {
    if (!propGenerateData) return;
    if (curManualCapacity < 1 && extraManualCapacity < 1) {
        if (curManualCapacity == 0) ShowHint("WeakHint.GeneratorInCooldown");
        return;
    }
    for (const int battery : {100776, 100775})
        GameManager::PlayerData->SetPropHasGenerated(battery);
    const auto showPanel = [] {
        GameManager::UI->ShowUIFormWithGlobalMask<BatteryActivatePanel>();
    };
    // The source text is made now, since the battery may be gone when the energy is given.
    const auto giveEnergy = [source = Format("Battery {0}", propId)] {
        RewardManager::Instance().AddRewardWithoutAnim(
            MergeItemData::EnergyItemData(EnergyOfABattery), source, true);
    };
    // The energy comes when the battery goes, so that no save holds both.
    const auto turnsInto = propGenerateData->ConvertionPropList();
    // A battery that turns into itself leaves nothing behind: it shrinks away and is released.
    // Other batteries go through the ordinary generating below, and the panel opens only if that
    // worked.
    if (!turnsInto.empty() && turnsInto.front().itemID == propId) {
        showPanel();
        return ShrinkAway(On(this, [=, this] {
            giveEnergy();
            GameManager::Merge->ReleaseProp(this, true);
            GameManager::Merge->SavePropDistributedMap();
        }));
    }
    MultiEnergyGenerateOffset offset;
    if (InternalGenerateProp(false, offset, Always(giveEnergy))) showPanel();
}

// ---- Materials of the generator storage

void PropLogic::CollectIntoGeneratorStorage() {
    const PropsManager* input = PropsManager::Instance.Get();
    // Collecting is for a prop at rest on its own square of the main board, with that board in
    // view. The check against the square's filled prop catches one that has already been replaced
    // there.
    if (isPetrified || IsLevelRestricted() || GetMovementState() != PropMovementState::Static ||
        !square || square->GetFilledProp() != this ||
        GameManager::Merge->RecentType != MergeComponentType::MainBoard_1 || !input ||
        !input->isMainBoardPropsManager || !GameManager::UI->IsInMainBoard())
        return;
    // Nothing has changed up to here, so a refusal by the storage leaves the prop on the board.
    if (!MergeModel::Instance().TryAddGeneratorStorageMaterial(propId, 1, true)) return;
    // Id and place are copied because the release takes them from the prop, and the events and the
    // flight below still need them.
    const int collected = propId;
    const Vector2 place = (view ? view->GetTransform() : square->GetTransform()).GetPosition();
    if (view) view->LeaveAfterimage();
    GameManager::Merge->ReleaseProp(this, false);
    // Saved right after the release, so that the board's text does not hold a material that the
    // storage has already counted.
    GameManager::Merge->SavePropDistributedMap(true);
    TellNow(PropChangeEventArgs{PropChangeType::Release, collected, nullptr});
    GameManager::Event->Fire(ChessboardLayoutChangeEventArgs{});
    RewardManager::Instance().FlyPropToGeneratorStorage(collected, place, 0);
    TutorialFront::Get().Finish(MergeGuideType::MergeGuide_55_0);
}
