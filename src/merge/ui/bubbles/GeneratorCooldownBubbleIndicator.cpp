/*
 * Offers a helpful tool in a bubble over a generator and, at a press of the button, makes the tool
 * jump there. TryShowBubbleOnTargetPropLogic keeps generator and tool as the offer;
 * OnActionButtonClicked copies it, raises helperUse and picks a path by where the tool lies. The
 * paths meet in Jump, which uses the tool on landing and drops helperUse when the tween is killed.
 * A path that gives up earlier has to drop helperUse itself, or no further offer could be shown.
 */
#include "merge/ui/bubbles/GeneratorCooldownBubbleIndicator.h"

#include "engine/frame/Input.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/ui/PropIcon.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(GeneratorCooldownBubbleIndicator, BubbleIndicatorBase, actionButton,
                bubbleBackgroundImage)

namespace {
constexpr float JumpPower = 0.2f;
constexpr float JumpDuration = 0.1f;
constexpr float JumpDelay = 0.08f;
// A player who taps a generator dry taps once too often.
constexpr float BubbleInputProtectDuration = 0.4f;
}  // namespace

void GeneratorCooldownBubbleIndicator::OnInit() {
    actionButton->OnInit(On(this, &GeneratorCooldownBubbleIndicator::OnActionButtonClicked));
}

void GeneratorCooldownBubbleIndicator::OnRelease() {
    // The base calls the virtual InstantHideBubble, so this clears the offer too.
    BubbleIndicatorBase::OnRelease();
    helperUse.Drop();
}

// ---- The offer

bool GeneratorCooldownBubbleIndicator::TryShowBubbleOnTargetPropLogic(PropLogic& generator) {
    // While a tool is on its way the search is skipped, and the answer is the same as for a player
    // without tools.
    const auto tool = helperUse.IsHeld() ? std::nullopt : HelperProp::FindPreferred();
    if (!tool) return false;
    // Stores the new offer and compares it with the old one. The same offer again returns at once,
    // so calling this repeatedly neither restarts the bubble nor renews the protection. Another
    // tool for the same generator counts as new.
    if (std::exchange(offer, {&generator, *tool}) == Offer{&generator, *tool}) return true;
    bubbleInputProtectTime = BubbleInputProtectDuration;
    ShowBubbleOnTargetPropLogic(generator, tool->propId);
    return true;
}

void GeneratorCooldownBubbleIndicator::TickHideOnOutsideInput(float elapseSeconds) {
    // Runs down even when no press comes. With frames of 0.25 seconds it goes from 0.4 to 0.15 and
    // then below zero, so a press in the second frame already counts.
    if (bubbleInputProtectTime > 0) bubbleInputProtectTime -= elapseSeconds;
    if (!IsAlive() || helperUse.IsHeld() || bubbleInputProtectTime > 0 || !Input::PressBegan())
        return;
    if (!bubbleBackgroundImage->ContainsScreenPoint(Input::PointerPosition())) InstantHideBubble();
}

void GeneratorCooldownBubbleIndicator::HideBubble() {
    BubbleIndicatorBase::HideBubble();
    // Without this, TryShowBubbleOnTargetPropLogic would take the same offer for one still on show
    // and not bring the bubble back.
    offer = {};
}

void GeneratorCooldownBubbleIndicator::InstantHideBubble() {
    BubbleIndicatorBase::InstantHideBubble();
    offer = {};
}

// ---- The tool on its way

void GeneratorCooldownBubbleIndicator::OnActionButtonClicked() {
    if (helperUse.IsHeld()) return;
    // A copy, because HideBubble empties the offer.
    const Offer taken = offer;
    HideBubble();
    if (!taken.generator) return;
    helperUse.Raise(GlobalMaskReason::MaterialFlyFromAnyWhere);
    if (taken.tool.source == HelperProp::Source::Board) return JumpFromBoard(taken);
    if (taken.tool.source == HelperProp::Source::Additional) return JumpFromRewardArea(taken);
    const auto& storage = PropsManager::Instance->storageButton;
    JumpFromOffBoard(taken, storage ? storage->GetTransform().GetPosition() : Vector2());
}

void GeneratorCooldownBubbleIndicator::JumpFromBoard(const Offer& taken) {
    const Ref<PropLogic> tool = taken.tool.onBoard;
    Prop* view = tool ? tool->GetProp() : nullptr;
    if (!view) return helperUse.Drop();
    // Ends motions still running on the prop, which would pull against the jump.
    Motion::Kill(view->GetObject());
    view->SetMovementState(PropMovementState::ForcedMoving);
    view->GetObject().SetLastSibling();
    // A tool that was used may be gone by now, hence both checks. One that the generator refused
    // is still there and becomes static again.
    Jump(view->GetTransform(), taken).OnKilled(Always([tool] {
        if (tool && tool->GetProp()) tool->GetProp()->SetMovementState(PropMovementState::Static);
    }));
}

void GeneratorCooldownBubbleIndicator::JumpFromRewardArea(const Offer& taken) {
    const Ref<MergeTopBar> bar = MergeTopBar::Find();
    if (!bar) {
        Log::Error("MergeTopBar is null");
        return helperUse.Drop();
    }
    // Runs after the scroll, so it holds copies. The position is read only here because scrolling
    // moves the props; an interrupted scroll gives up and lets go of helperUse.
    const auto jump = [=, this](bool isInterrupted) {
        if (isInterrupted || !bar) return helperUse.Drop();
        const Transform* area = bar->GetAdditionalPropUnitOffsetTrans();
        JumpFromOffBoard(taken, area ? area->GetPosition() : Vector2());
    };
    bar->ScrollToLeftMost(On(this, jump), 0.1f);
}

void GeneratorCooldownBubbleIndicator::JumpFromOffBoard(const Offer& taken, Vector2 start) {
    // Asked again since the scroll took time, and Jump dereferences the generator.
    if (!taken.generator || !PropsManager::Instance) return helperUse.Drop();
    SceneObject& flyer = SceneObject::Create("helperFlyImage", PropsManager::EffectLayer());
    auto& picture = flyer.Add<Image>();
    picture.SetPicture(imageOnBubble->GetPicture());
    picture.SetNativeSize();
    picture.takesTouches = false;
    Transform& place = flyer.GetTransform();
    place.SetPosition(start);
    constexpr float PunchSeconds = 0.05f;
    Motion::PunchScale(place, {-0.4f, -0.4f}, PunchSeconds, 6);
    Jump(place, taken).Delay(PunchSeconds + JumpDelay).OnKilled(On(flyer, [&flyer] {
        flyer.Destroy();
    }));
}

Tween GeneratorCooldownBubbleIndicator::Jump(Transform& tool, const Offer& taken) {
    // The landing place is read once, when the jump is set up. The generator must exist here; on
    // landing it is checked anew.
    return Motion::Jump(tool, PlaceOf(*taken.generator), JumpPower, 1, JumpDuration)
        .Delay(JumpDelay)
        .OnComplete(Always([taken] {
            if (taken.generator) taken.tool.UseOn(*taken.generator);
        }))
        .OnKilled(On(this, [this] { helperUse.Drop(); }));
}
