/*
 * Turns selections, drags, sales and taps on generators into bubbles over props. OnInit subscribes
 * to the board's events under opening and starts two of the bubbles; OnRelease undoes this in the
 * opposite order. A selection goes through OnSelectPropLogic to either the material or the
 * instrument branch, and each branch puts away bubbles that belong to the other. Material bubbles
 * are copies of a template kept in a list and used again once they are no longer alive, while the
 * other three kinds have one bubble each.
 */
#include "merge/ui/board/MergeMainBoardBubbleIndicatorManager.h"

#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/ui/bubbles/GeneratorCooldownBubbleIndicator.h"
#include "player/PlayerDataComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"

FIELDS_OF(MergeMainBoardBubbleIndicatorManager, materialBubbleTemplate, instrumentBubble,
          fastCookingBubble, generatorCooldownBubble)

namespace {
using Manager = MergeMainBoardBubbleIndicatorManager;

bool IsConversionProp(const PropLogic& prop) {
    return prop.propData->propType == PropType::ChangeToOtherProp_3;
}

bool IsAboutToCook(const PropLogic& prop) {
    return prop.propData->IsCookingInstrument() && prop.recentEffectiveRecipe &&
           !prop.IsCookingOrCookingFinished();
}

// The one that stands for a series; 0 when it has none.
int IconicInstrumentOf(int series) {
    const PropMergeData* route = TableOf<DTMergePropMergeData>()->GetDataRow(series);
    if (!route) return 0;
    // A value below 1 means that no prop is set for the series, so the merge route is searched for
    // its first cooking instrument.
    if (route->iconicPropID >= 1) return route->iconicPropID;
    for (int propId : route->MergeRoute()) {
        const MergePropData* row = TableOf<DTMergePropData>()->GetDataRow(propId);
        // The find is stored in the row itself, so the next call for this series returns before
        // the search.
        if (row && row->IsCookingInstrument()) return route->iconicPropID = propId;
    }
    return 0;
}
}  // namespace

void Manager::OnInit() {
    EventManager& events = *GameManager::Event;
    events.Subscribe<PropChangeEventArgs>(On(opening, [this](const PropChangeEventArgs& event) {
        if (event.propChangeType == PropChangeType::Sell) HideMaterialAndInstrumentBubbles();
    }));
    events.Subscribe<SelectedPropChangeEventArgs>(
        On(opening, [this](const SelectedPropChangeEventArgs&) {
            // Acts only when the main board is the live one and nothing is selected any more.
            // Material and instrument bubbles are left standing here.
            const bool isLive = GameManager::Merge->RecentType == MergeComponentType::MainBoard_1;
            if (!isLive || PropsManager::Instance->GetSelectedProp()) return;
            fastCookingBubble->InstantHideBubble();
            generatorCooldownBubble->InstantHideBubble();
        }));
    events.Subscribe<DragStartEventArgs>(
        On(opening, [this](const DragStartEventArgs&) { HideAll(); }));
    fastCookingBubble->OnInit();
    generatorCooldownBubble->OnInit();
}

void Manager::OnRelease() {
    // The subscriptions end first, so no board event can reach a bubble that is being released
    // below.
    opening.Retire();
    HideAll();
    // The list is emptied as it is walked, so the next opening starts without references to
    // destroyed copies.
    for (auto& bubble : std::exchange(allMaterialBubblesList, {})) {
        bubble->OnRelease();
        bubble->GetObject().Destroy();
    }
    instrumentBubble->OnRelease();
    fastCookingBubble->OnRelease();
    generatorCooldownBubble->OnRelease();
}

// The fast-cooking bubble stays until something hides it.
void Manager::EachFrame() {
    const float elapsed = Clock::Delta();
    for (auto& bubble : allMaterialBubblesList) bubble->OnUpdate(elapsed);
    instrumentBubble->OnUpdate(elapsed);
    generatorCooldownBubble->TickHideOnOutsideInput(elapsed);
}

void Manager::OnSelectPropLogic(PropLogic& prop) {
    // Index 13 still returns here and 14 is the first to go on. Bubbles that are already showing
    // are not touched by this return.
    if (GameManager::PlayerData->GetOrderSingleWaveRewardIndex() < FirstWave) return;
    // This test comes first, so a prop that passes it is treated as a material even if it is also
    // an instrument ready to cook.
    if (PropsManager::Instance->GetTargetPropIDTaskMatchingState_CanBe3(prop.propId)) {
        OnSelectMaterialProp(prop);
        fastCookingBubble->InstantHideBubble();
    } else if (IsAboutToCook(prop)) {
        OnSelectAboutToCookInstrument(prop);
        HideMaterialAndInstrumentBubbles();
    } else {
        HideAll();
    }
}

// Each available instrument, for each recipe that uses the material, gets a bubble of its own.
// Only when there is none at all does the single instrument bubble appear over the material, to
// show which instrument is wanted.
void Manager::OnSelectMaterialProp(PropLogic& material) {
    const PropsManager& input = *PropsManager::Instance;
    // This very tap turns it into something else.
    if (input.GetLastSelectedProp() == &material && IsConversionProp(material))
        return HideMaterialAndInstrumentBubbles();
    const auto recipes = input.GetMaterialPropRelatedCookingDataList(material.propId);
    if (recipes.empty()) return;

    HideMaterialBubbles();
    std::vector<MergeComponent::InstrumentChoice> choices;
    bool hasTaker = false;
    for (const auto* recipe : recipes) {
        choices.push_back(
            GameManager::Merge->GetCookingInstrumentsOfTargetType(*recipe, material.propId));
        // Two recipes with two and one available instruments ask for three bubbles.
        for (auto& instrument : choices.back().available) {
            TakeMaterialBubble().ShowBubbleOnTargetPropLogic(*instrument, material.propId);
            hasTaker = true;
        }
    }
    if (hasTaker) return;

    // There is one choice for each recipe and recipes is not empty, so front() exists. With no
    // taker only the first recipe counts, as there is just one bubble to show it.
    const MergeComponent::InstrumentChoice& first = choices.front();
    // An instrument that exists but is not available comes before one in storage, and that before
    // the iconic one of the series.
    if (first.notAvailableHighestLevel) {
        instrumentBubble->ShowBubbleOnTargetPropLogic(material,
                                                      first.notAvailableHighestLevel->propId);
        return instrumentBubble->ShowExclamationMark();
    }
    // With 0 in storage the iconic instrument is looked up; if that is 0 too, no bubble is shown.
    const int wanted = first.inStorageHighestLevel >= 1
                           ? first.inStorageHighestLevel
                           : IconicInstrumentOf(recipes.front()->instrumentType);
    if (wanted < 1) return;
    instrumentBubble->ShowBubbleOnTargetPropLogic(material, wanted);
    instrumentBubble->SetImageHalfTrans();
}

// Copies the template only when every bubble in the list is alive, so the list grows no further
// than the demand. The result refers to the bubble and not to its place in the list, so later
// growth does not invalidate it.
BubbleIndicatorBase& Manager::TakeMaterialBubble() {
    for (auto& bubble : allMaterialBubblesList)
        if (!bubble->IsAlive()) return *bubble;
    const SceneObject& sample = materialBubbleTemplate->GetObject();
    return *allMaterialBubblesList.emplace_back(
        sample.Copy(sample.GetParent()).Find<BubbleIndicatorBase>());
}

// Shows the bubble only if the dish is among those of the related cooking data. The caller has
// checked through IsAboutToCook that recentEffectiveRecipe is set.
void Manager::OnSelectAboutToCookInstrument(PropLogic& instrument) {
    const int dish = instrument.recentEffectiveRecipe->goodsID;
    for (const auto* ordered : PropsManager::Instance->GetAllRelatedCookingDataList())
        if (ordered->goodsID == dish)
            return fastCookingBubble->ShowBubbleOnTargetPropLogic(instrument, dish);
    fastCookingBubble->HideBubble();
}

// A conversion prop is refused before any bubble is touched. Otherwise the other bubbles give way
// first, and the result is whatever the cooldown bubble reports.
bool Manager::OnClickGeneratorInCooldown(PropLogic& generator) {
    if (IsConversionProp(generator)) return false;
    HideMaterialAndInstrumentBubbles();
    fastCookingBubble->InstantHideBubble();
    return generatorCooldownBubble->TryShowBubbleOnTargetPropLogic(generator);
}

void Manager::HideMaterialBubbles() {
    for (auto& bubble : allMaterialBubblesList) bubble->InstantHideBubble();
}

void Manager::HideMaterialAndInstrumentBubbles() {
    HideMaterialBubbles();
    instrumentBubble->InstantHideBubble();
}

void Manager::HideAll() {
    HideMaterialAndInstrumentBubbles();
    fastCookingBubble->InstantHideBubble();
    generatorCooldownBubble->InstantHideBubble();
}
