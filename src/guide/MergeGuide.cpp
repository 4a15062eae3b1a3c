/*
 * Carries a tutorial step from its offer to its end. CheckAndShow tests an offer and
 * EnterMergeGuide makes its row the running one; Update then watches it each frame. Finish stores
 * what the row asks for and leads on to the next step, at once or over a bridge that blocks
 * touches, while Leave and GiveUp end the step without that. A null row means that no step runs,
 * and LeaveMergeGuide clears it together with the targets, so whatever is needed later must be
 * copied first.
 */
#include "guide/MergeGuide.h"

#include "engine/assets/Assets.h"
#include "engine/base/Lists.h"
#include "engine/frame/Input.h"
#include "engine/frame/Screen.h"
#include "engine/ui/Button.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/Square.h"
#include "merge/props/PropLogic.h"
#include "player/MergeGuideType.h"
#include "player/behaviour/GuideModel.h"
#include "player/fronts/TutorialFront.h"
#include "ui/GameUIComponent.h"
#include "ui/forms/UIFormType.h"
#include "ui/forms/UIGroup.h"
#include "ui/fronts/RewardFront.h"

using namespace Guide;

namespace {
constexpr float LongestBridge = 3;
// A target may be out of sight for a moment: its screen is still opening, or its finish is near.
constexpr float LongestLoss = 1.5f;
// So often the player may try what a step asks before it gives way.
constexpr int MostFruitlessPresses = 12;

// Whether all that the player must touch is there.
bool HasInputTargets(const GuideStep& row, const GuideTargets& targets) {
    // A click needs the button on At, and a drag starts there, even if the row opens no hole for
    // it.
    const bool needsAt = row.ends == Ends::OnClick || row.finger == Finger::Drag;
    const Spot spots[] = {row.input.on, row.secondInput.on, row.lift, needsAt ? At : Nowhere};
    return std::ranges::all_of(
        spots, [&](Spot spot) { return spot == Nowhere || TargetOf(spot, targets); });
}

// Whether something hides the target. A shown reward panel always does; a target in the GeneralUI
// group is otherwise never covered. For the rest, the first layer with a shown form decides alone:
// if PopupUI shows one, CenterAboveUI is not asked.
bool IsCovered(const Transform& target) {
    if (RewardFront::Get().IsPanelShown()) return true;
    const UIGroup* own = target.GetObject().FindAbove<UIGroup>();
    if (own && own->Layer() == UIFormType::GeneralUI) return false;
    for (const UIFormType layer : {UIFormType::PopupUI, UIFormType::CenterAboveUI})
        if (const UIForm* top = UIGroup::ShownForm(layer))
            return !top->GetObject().IsAbove(target.GetObject());
    return false;
}
}  // namespace

Transform* Guide::TargetOf(Spot spot, const GuideTargets& targets) {
    if (spot == At) return targets.at.Get();
    if (spot == Area) return targets.area.Get();
    if (spot == AreaEnd) return targets.areaEnd.Get();
    return spot == Other ? targets.other.Get() : nullptr;
}

bool Guide::IsOnScreen(const Transform& target, float margin) {
    const Vector2 point = Screen::FromWorld(target.GetPosition()) / Screen::PixelsPerUnit();
    // The margin counts for the sides only: with a width of 1000 and a margin of 50, x must lie in
    // 50 to 950, but y may reach either edge.
    return point.x >= margin && point.x <= Screen::Size().x - margin && point.y >= 0 &&
           point.y <= Screen::Size().y;
}

// ---- Finished steps

// A step that only later ones store is done with any of these: a damaged save may have lost its id,
// and it would come again and again.
bool MergeGuide::GetTargetGuideIsFinished(int guideID) const {
    if (GuideModel::Instance().GetTargetGuideIsFinished(guideID)) return true;
    const auto id = static_cast<MergeGuideType>(guideID);
    const GuideStep* asked = GuideSteps::Find(id);
    if (!asked || asked->stored != Stored::Never) return false;
    const auto isPassed = [&](const GuideStep* later) {
        const bool isLater = later->id == asked->next || Contains(later->alsoStores, id);
        return isLater && IsFinished(later->id);
    };
    return std::ranges::any_of(GuideSteps::All(), isPassed);
}

void MergeGuide::SetTargetGuideFinished(int guideID) {
    GuideModel::Instance().SetTargetGuideFinished(guideID);
}

void MergeGuide::RestartTargetGuide(int guideID) {
    GuideModel::Instance().RestartTargetGuide(guideID);
}

// ---- Begin

bool MergeGuide::CheckAndShow(MergeGuideType id, const GuideTargets& offered) {
    if (id == MergeGuideType::None) return false;
    // Even if the awaited step cannot begin below, the player gets the touches back.
    if (id == bridgeTo) DropBridge();
    const GuideStep* found = GuideSteps::Find(id);
    if (!found || IsFinished(id) || (row && !CanStepAsideFor(id, offered))) return false;
    // A copy, since needs may fill in targets.
    GuideTargets known = offered;
    if (found->needs && !found->needs(known)) return false;
    if (!known.at && known.prop && known.prop->GetSquare())
        known.at = &known.prop->GetSquare()->GetTransform();
    // A row with UntilPresented is let through, because its onEnter may still find the targets
    // before it presents.
    if (found->delay != GuideStep::UntilPresented && !HasInputTargets(*found, known)) return false;
    if (row) {
        // Must come before Leave, which clears both row and targets.
        postponed = {row->id, targets};
        Leave(row->id);
    }
    EnterMergeGuide(*found, std::move(known));
    return true;
}

// A step that waits under a popup lets that popup's own steps go first.
bool MergeGuide::CanStepAsideFor(MergeGuideType id, const GuideTargets& offered) const {
    // Reads row unchecked, so call it only while a step runs.
    return id != row->id && row->delay != GuideStep::UntilPresented && layer &&
           layer->IsSuspended() && offered.at && !IsCovered(*offered.at);
}

void MergeGuide::ResumePostponed() {
    const Ref<Transform> at = postponed->second.at;
    // Still hidden: keep it and ask again next frame.
    if (at && (IsCovered(*at) || GameManager::UI->GlobalMaskPanelIsShown())) return;
    // Taken out before the offer, so there is one attempt only; a step whose target is gone or
    // inactive is dropped.
    const auto [id, former] = *std::exchange(postponed, std::nullopt);
    if (at && at->GetObject().IsActive()) CheckAndShow(id, former);
}

void MergeGuide::EnterMergeGuide(const GuideStep& entered, GuideTargets found) {
    row = &entered;
    targets = std::move(found);
    anchor = targets.at ? targets.at : targets.area;
    // Remembered apart from the references, so that Update can tell a target that vanished from
    // one that was never given.
    hasAnchor = static_cast<bool>(anchor);
    hasOwner = static_cast<bool>(targets.owner);
    buttonToPress = nullptr;
    lostSeconds = 0;
    fruitlessPresses = 0;
    GameManager::Event->Fire(CommonEventType::EnterGuide);
    if (entered.stored == Stored::WhenShown) MarkFinished(entered.id);

    Layer().ShowSelf();
    if (entered.delay != 0) {
        layer->tipBox->Hide();
        layer->SetBgColorToTotalTransparentVersion();
    }
    if (entered.onEnter && !Safely("tutorial step", [&] { entered.onEnter(*this, targets); }))
        return Leave(entered.id);
    // The hook may have finished this step or begun another, and the rest would then act on the
    // wrong row.
    if (row != &entered) return;
    // After onEnter, which may change the targets.
    RememberPropsToTouch();
    // A delay of 0 presents now, 2 presents after two seconds, and UntilPresented (-1) matches
    // neither line.
    if (entered.delay == 0) Present();
    if (entered.delay > 0) After(entered.delay, On(this, &MergeGuide::Present));
}

MergeGuideBase& MergeGuide::Layer() {
    if (!layer) {
        SceneObject& object =
            *Assets::InstantiateNow("MergeGuideBase", &GameManager::UI->GetObject()).GetObject();
        GameManager::UI->AddAboveScreens(object);
        layer = object.Find<MergeGuideBase>();
        layer->Clear(false);
    }
    return *layer;
}

void MergeGuide::After(float seconds, Action<> action) {
    // Bound to the step, so an action that is still pending does not reach the step that follows.
    GameManager::Task->AddDelayTriggerTask(seconds, On(step, [action] { action(); }));
}

// ---- End

void MergeGuide::Finish(MergeGuideType id) {
    // A late or repeated call for a step that is not running does nothing.
    if (!row || row->id != id) return;
    const GuideStep& finished = *row;
    // LeaveMergeGuide empties the targets, but onFinish and the next step still need them.
    const GuideTargets used = targets;
    LeaveMergeGuide();
    if (finished.stored == Stored::AtFinish) MarkFinished(id);
    for (const MergeGuideType earlier : finished.alsoStores)
        if (earlier != MergeGuideType::None) MarkFinished(earlier);
    Safely("tutorial step", [&] {
        if (finished.onFinish) finished.onFinish(used);
        if (finished.bridge.reason == GlobalMaskReason::None) return GoOn(finished, used);
        // Offered without targets, so this succeeds only if next can find its own or needs none.
        if (finished.bridge.isSkippable && CheckAndShow(finished.next)) return;
        RaiseBridge(finished, used);
    });
    // A row here means that the next step has begun and is using the layer.
    if (!finished.fadesOut || row) return HideLayerIfIdle();
    Layer().ShowFullScreenInputBreaker();
    layer->BgFadeOut(On(this, [this] {
        // A step may have begun during the fade; clearing would wipe it.
        if (!row) layer->Clear(false);
    }));
}

void MergeGuide::Leave(MergeGuideType id) {
    if (!row || row->id != id) return;
    LeaveMergeGuide();
    HideLayerIfIdle();
}

// The mask and the tip stay, so that a step that follows at once does not make the screen flash.
void MergeGuide::LeaveMergeGuide() {
    // Cleared before the event, so that listeners already see no step running.
    row = nullptr;
    targets = {};
    GameManager::Event->Fire(CommonEventType::LeaveGuide);
    step.End();
    if (layer) layer->Clear(true);
}

void MergeGuide::HideLayerIfIdle() {
    if (!row && layer) layer->HideSelf();
}

void MergeGuide::GoOn(const GuideStep& finished, const GuideTargets& used) {
    GuideTargets same = used;
    // The next step keeps the targets but speaks its own text at its own height.
    same.term.clear();
    same.tipHeight.reset();
    // The caller hears of the end only when the chain stops: with next None, CheckAndShow fails at
    // once and onFinished runs.
    if (!CheckAndShow(finished.next, same)) used.onFinished();
}

void MergeGuide::RaiseBridge(const GuideStep& finished, const GuideTargets& used) {
    const bool isOffered = finished.bridge.seconds == 0;
    if (isOffered && IsFinished(finished.next)) return;
    DropBridge();
    bridgeMask.Raise(finished.bridge.reason);
    if (isOffered) bridgeTo = finished.next;
    // Holds the targets by value, as the caller's copy is gone by then; the row may be a reference
    // because rows outlive the game.
    const auto cross = [this, &finished, used, isOffered] {
        DropBridge();
        if (!isOffered) GoOn(finished, used);
    };
    // With seconds 0 the bridge falls after 3 s and offers nothing; with 1.5 it falls after 1.5 s
    // and goes on to next.
    GameManager::Task->AddDelayTriggerTask(isOffered ? LongestBridge : finished.bridge.seconds,
                                           On(bridge, cross));
}

void MergeGuide::DropBridge() {
    bridge.Retire();
    bridgeMask.Drop();
    bridgeTo = MergeGuideType::None;
}

void MergeGuide::Reset() {
    givenUp.clear();
    // Otherwise Update would bring the postponed step back once the running one is left.
    postponed.reset();
    DropBridge();
    Leave(CurrentStep());
}

// ---- While it runs

void MergeGuide::HideFinger(MergeGuideType id) {
    if (row && row->id == id) Layer().finger->Hide();
}

bool MergeGuide::IsOutsideHole(Vector2 screenPoint) const {
    return layer && layer->IsActive() && layer->IsRaycastLocationIgnoredByGuide(screenPoint);
}

void MergeGuide::Update(float elapseSeconds) {
    if (!row && postponed) ResumePostponed();
    if (!row) return;
    if (!layer || (hasOwner && !targets.owner)) return Leave(row->id);
    // Only presses inside a hole count, and none while suspended. Twelve are allowed; the
    // thirteenth gives up.
    if (Input::PressBegan() && !layer->IsSuspended() && !IsOutsideHole(Input::PointerPosition()) &&
        ++fruitlessPresses > MostFruitlessPresses)
        return GiveUp(row->id);
    if (!hasAnchor) return;
    // Set before isLost is worked out, since a covered target is not a lost one.
    layer->SetSuspended(anchor && IsCovered(*anchor));
    const bool isInSight = anchor && anchor->GetObject().IsActive() && IsOnScreen(*anchor);
    const bool isLost = !layer->IsSuspended() && (!isInSight || !CanStillBeDone());
    // The loss must last without a break: after 1 s out of sight, a popup over the target sets the
    // count back to 0.
    lostSeconds = isLost ? lostSeconds + elapseSeconds : 0;
    if (lostSeconds > LongestLoss) GiveUp(row->id);
}

void MergeGuide::RememberPropsToTouch() {
    propsToTouch.clear();
    for (const Spot spot : {row->input.on, row->secondInput.on}) {
        const Transform* target = TargetOf(spot, targets);
        // Targets that are not squares, and empty squares, are not watched.
        Square* square = target ? target->GetObject().Find<Square>() : nullptr;
        if (square && square->GetFilledProp())
            propsToTouch.emplace_back(square, square->GetFilledProp());
    }
}

bool MergeGuide::CanStillBeDone() const {
    const auto isThere = [](const auto& each) {
        const auto& [square, prop] = each;
        return square && prop && square->GetFilledProp() == prop.Get();
    };
    // With nothing to watch and no button, this holds, and only sight of the anchor counts.
    return std::ranges::all_of(propsToTouch, isThere) &&
           (!buttonToPress || (buttonToPress->IsActive() && buttonToPress->IsInteractable()));
}

void MergeGuide::GiveUp(MergeGuideType id) {
    // CheckAndShow does not look at this set, so the step's own screen can offer it again. Reset
    // empties it.
    givenUp.insert(id);
    Leave(id);
}
