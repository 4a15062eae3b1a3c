/*
 * Fills a strip on a host's board with up to two entrances, loads them asynchronously and decides
 * which one is in focus. OnInit tries to start both offers and requests their assets; each answer
 * adds an entrance with a priority, and the last one triggers the sorting. Sorting moves the first
 * shown entrance to the focused root and the others to the folded root, then folds the strip.
 * Events about entrances and rewards later repeat the sorting or only the red point. OnRelease
 * undoes the subscriptions and drops what was loaded.
 */
#include "events/boardpass/SmallBoardActivityExtraEntranceHolder.h"

#include "engine/scene/SceneObject.h"
#include "events/boardpass/EndlessTreasureBesideBoards.h"
#include "events/boardpass/SmallBoardPassBehaviours.h"
#include "events/boardpass/SmallBoardPassMapTopEntrance.h"
#include "events/boardpass/SmallBoardPassModel.h"
#include "framework/assets/AssetAddressUtils.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "plugins/popups/PopupStep.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(SmallBoardActivityExtraEntranceHolder, UIForm, unfoldBtn, foldBtn,
                unfoldBtnRedPoint, focusedEntranceRoot, foldedRoot, overridePackEntranceName)

namespace {
using Holder = SmallBoardActivityExtraEntranceHolder;

// The treasure's 5 lies between the two values of the pass: a pass with rewards (10) goes before
// it, one without (0) behind it.
constexpr int TreasurePriority = 5;
constexpr int PassWithRewardsPriority = 10;
}  // namespace

// Asks for the object's own active flag, so an entrance inside the folded root still counts as
// shown while that root is off.
bool Holder::Entrance::IsShown() const {
    return control && control->GetObject().IsActiveSelf();
}

bool Holder::Entrance::IsAlerting() const {
    // The control is dereferenced unchecked here, so callers must ask IsShown first.
    if (kind == Kind::Treasure) return EndlessTreasureBesideBoards::Get().IsAlerting(*control);
    const auto* pass = dynamic_cast<const SmallBoardPassMapTopEntrance*>(control.Get());
    return pass && pass->redPointObj->IsActiveSelf();
}

void Holder::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    // Starts from empty lists, so that a repeated OnInit does not add entrances to those of the
    // last one.
    ReleaseEntrances();
    foldBtn->OnInit(On(this, &Holder::Fold));
    unfoldBtn->OnInit(On(this, &Holder::Unfold));
    TryInitEndlessTreasure();
    TryInitSmallBoardPass();
    GameManager::Event->Subscribe<MapTopEntranceNumberChangeEventArgs>(
        On(this, &Holder::OnEntranceChange));
    GameManager::Event->Subscribe<CommonEventArgs>(On(this, &Holder::OnCommonEvent));
    // Needed when no load was started, as no answer would then set up the buttons. With loads
    // under way it works on the entrances that have arrived, and the last answer sorts again.
    RefreshEntrances();
    UIForm::OnInit(group, ready, userData);
}

void Holder::TryInitEndlessTreasure() {
    EndlessTreasureBesideBoards& treasure = EndlessTreasureBesideBoards::Get();
    // A host that names "ignore" gets no treasure entrance, and its board does not start a run of
    // the treasure either.
    if (overridePackEntranceName == NoPackEntrance) return;
    treasure.TryStartInActivityBoard();
    if (!treasure.AvailableInActivityBoard()) return;
    // A look that is named but absent from the catalog falls back to the treasure's own entrance.
    const bool hasOwnLook = !overridePackEntranceName.empty() &&
                            AssetAddressUtils::ExistsInCatalog(overridePackEntranceName);
    const auto arrived = [=, this](GeneralMapTopEntrance& entrance) {
        // The host's own asset is given the treasure's current panel name here, so that a tap
        // opens the panel of the right theme.
        if (hasOwnLook)
            entrance.popUpPanelName = EndlessTreasureBesideBoards::Get().MainPanelName();
        entrances.push_back({Kind::Treasure, &entrance, TreasurePriority});
    };
    Load(hasOwnLook ? overridePackEntranceName : treasure.EntranceName(), On(this, arrived));
}

void Holder::TryInitSmallBoardPass() {
    if (!SmallBoardPassBehaviours::IsInGame()) return;
    // Must come before the question whether a pass runs, so that a pass that can start now gets
    // its entrance on this same opening.
    SmallBoardPassModel::Instance().TryStartInActivityBoard();
    if (!SmallBoardPassModel::Instance().IsRunning()) return;
    const auto arrived = [this](GeneralMapTopEntrance& entrance) {
        // Taken once, when the entrance arrives: rewards won later can light the red point but do
        // not change the order.
        const bool hasRewards = !SmallBoardPassModel::Instance().GetUnclaimedRewards().empty();
        entrances.push_back({Kind::Pass, &entrance, hasRewards ? PassWithRewardsPriority : 0});
    };
    Load(SmallBoardPassBehaviours::AssetNamePredictor("SmallBoardPassMapTopEntrance"),
         On(this, arrived));
}

// Counts a load from request to answer, failed or not. With two under way the first answer brings
// the count from 2 to 1 and sorts nothing; the second brings it to 0 and sorts both entrances at
// once.
void Holder::Load(const std::string& assetName, Action<GeneralMapTopEntrance&> arrived) {
    // An asset that is not at hand is given up for this opening, before the count is touched, so
    // IsLoading does not wait for it.
    if (!IsReadyOrOnItsWay(assetName, true)) return;
    ++loadingCount;
    const auto answered = [=, this](const AssetRequest& answer) {
        --loadingCount;
        SceneObject* object = answer.GetObject();
        if (auto* entrance = object ? object->Find<GeneralMapTopEntrance>() : nullptr) {
            entrance->OnInit();
            arrived(*entrance);
        }
        TryRefreshEntrances();
    };
    assetHandlesToRelease.push_back(
        Assets::Instantiate(assetName, foldedRoot.Get(), On(this, answered)));
}

void Holder::TryRefreshEntrances() {
    if (!IsLoading()) RefreshEntrances();
}

void Holder::RefreshEntrances() {
    // Highest priority first: a pass at 10 takes the focused place and the treasure at 5 goes to
    // the folded root.
    std::ranges::stable_sort(entrances, std::greater(), &Entrance::priority);
    int shown = 0;
    for (const Entrance& entrance : entrances) {
        if (!entrance.IsShown()) continue;
        SceneObject& object = entrance.control->GetObject();
        object.SetParent(shown++ == 0 ? focusedEntranceRoot.Get() : foldedRoot.Get());
        object.GetTransform().SetLocalPosition({});
    }
    Fold();
    // Must follow Fold, which switches the button on regardless. With one entrance or none there
    // is nothing to unfold, so it goes off again.
    unfoldBtn->GetObject().SetActive(shown > 1);
}

// Also runs at the end of each refresh, so the listener may hear true when the strip was folded
// already.
void Holder::Fold() {
    foldedRoot->SetActive(false);
    unfoldBtn->GetObject().SetActive(true);
    RefreshRedPoint();
    onFoldStatusChange(true);
}

void Holder::Unfold() {
    foldedRoot->SetActive(true);
    unfoldBtn->GetObject().SetActive(false);
    onFoldStatusChange(false);
}

void Holder::RefreshRedPoint() {
    // The button speaks only for entrances hidden behind it; the focused one shows its own state.
    // The order of the conditions matters, as IsShown guards the uses of the control that follow.
    unfoldBtnRedPoint->SetActive(std::ranges::any_of(entrances, [this](const Entrance& entrance) {
        return entrance.IsShown() &&
               entrance.control->GetObject().GetParent() == foldedRoot.Get() &&
               entrance.IsAlerting();
    }));
}

GeneralMapTopEntrance* Holder::FindShown(Kind kind) const {
    for (const Entrance& entrance : entrances)
        if (entrance.kind == kind && entrance.IsShown()) return entrance.control.Get();
    return nullptr;
}

void Holder::TryPopupEndlessTreasure() {
    if (auto* entrance = FindShown(Kind::Treasure)) entrance->OnButtonClicked();
}

void Holder::TryPopupSmallBoardPass() {
    SmallBoardPassBehaviours::TryPopupOverBoard();
}

void Holder::OnEntranceChange(const MapTopEntranceNumberChangeEventArgs& event) {
    const auto isSender = [&](auto& entrance) {
        return entrance.control.Get() == event.Sender.Get();
    };
    // Entrances outside the strip can send this event too. They are ignored, because a refresh
    // would fold a strip that the player has just opened.
    if (std::ranges::any_of(entrances, isSender)) RefreshEntrances();
}

void Holder::OnCommonEvent(const CommonEventArgs& event) {
    if (event.Type == CommonEventType::SmallBoardActivityExtraEntranceHolderStatusChange)
        RefreshRedPoint();
    // The last reward was taken.
    if (event.Type == CommonEventType::SmallBoardPassEnd)
        if (auto* pass = FindShown(Kind::Pass)) pass->OnCountdownOver();
}

void Holder::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    for (const Entrance& entrance : entrances)
        if (entrance.control) entrance.control->OnUpdate(elapseSeconds, realElapseSeconds);
    UIForm::OnUpdate(elapseSeconds, realElapseSeconds);
}

void Holder::ReleaseEntrances() {
    // The list is emptied before the entrances are told, and they are told before their asset
    // requests are released.
    for (const Entrance& entrance : std::exchange(entrances, {}))
        if (entrance.control) entrance.control->OnRelease();
    for (AssetRequest& request : std::exchange(assetHandlesToRelease, {})) request.Release();
    // Loads still unanswered no longer count, so the next OnInit begins at 0.
    loadingCount = 0;
}

void Holder::OnRelease() {
    foldBtn->OnReset();
    unfoldBtn->OnReset();
    ReleaseEntrances();
    GameManager::Event->Unsubscribe<MapTopEntranceNumberChangeEventArgs>(
        On(this, &Holder::OnEntranceChange));
    GameManager::Event->Unsubscribe<CommonEventArgs>(On(this, &Holder::OnCommonEvent));
    UIForm::OnRelease();
}
