/*
 * Shows progress along an event's chain as nodes on a slider, and animates a new step. OnInit
 * builds the nodes once, and Refresh then sets their states, scrolls the view and moves the bar.
 * With animation, FlyIn sends a picture to the highest node, and Reach lights that node when it
 * arrives.
 */
#include "events/kit/edition/ChainProgressBar.h"

#include "engine/motion/Particles.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "events/kit/board/LiveBoard.h"
#include "events/kit/edition/EditionManager.h"
#include "merge/ui/PropIcon.h"
#include "ui/flights/IconFlight.h"
#include "ui/flights/receivers/PunchGate.h"

FIELDS_OF(ChainProgressBarNode, backImage, frontImage, lockSkeleton)
FIELDS_OF(ChainProgressBar, scrollRect, progressSlider, nodeSample, flyImage, reachEffect)

namespace {
constexpr float ScrollSeconds = 0.5f;
constexpr float ScaleInNode = 0.405f;
}  // namespace

void ChainProgressBarNode::SetProp(int propID) {
    backImage->Show(propID);
    frontImage->Show(propID);
}

void ChainProgressBarNode::Show(bool isReachable, bool isReached) {
    // In each of the three states a node can be set to, exactly one of these objects is active.
    backImage->GetObject().SetActive(isReachable && !isReached);
    frontImage->GetObject().SetActive(isReached);
    lockSkeleton->SetActive(!isReachable);
}

void ChainProgressBar::OnInit() {
    if (progressNodes.empty()) BuildNodes();
    flyImage->GetObject().SetActive(false);
    HideEffect(reachEffect.Get());
    Refresh(false);
}

// Evenly from the first value to the end; the values between are near enough to fill up to a node.
void ChainProgressBar::BuildNodes() {
    // Value 0 is the bar with no level, so node i belongs to value i + 1.
    const float first = SliderValues()[1];
    const std::size_t count = SliderValues().size() - 1;
    for (std::size_t i = 0; i < count; ++i) {
        SceneObject& node = nodeSample->GetObject().Copy(nodeSample->GetObject().GetParent());
        // Four nodes with a first value of 0.1 stand at 0.1, 0.4, 0.7 and 1. There must be at
        // least two nodes, since count - 1 is the divisor.
        const float part = static_cast<float>(i) / static_cast<float>(count - 1);
        node.GetTransform().SetAnchors({first + part * (1 - first), 0.5f});
        progressNodes.push_back(node.Find<ChainProgressBarNode>());
    }
}

// Returns the highest node that is reached; -1 for none.
int ChainProgressBar::ShowNodes() {
    const std::vector<int>& chain = Event().MainChain();
    int highest = -1;
    for (int i = 0; i < std::ssize(progressNodes); ++i) {
        ChainProgressBarNode& node = *progressNodes[i];
        // Nodes beyond the end of a shorter chain are hidden.
        node.GetObject().SetActive(i < std::ssize(chain));
        if (i >= std::ssize(chain)) continue;
        node.SetProp(chain[i]);
        if (Event().PropEverGet(chain[i])) {
            // A node whose picture is still flying stays dark, even if another refresh comes
            // meanwhile.
            node.flyer ? node.SetToOff() : node.SetToOn();
            // The loop goes on past gaps, so a later prop counts even when an earlier one was not
            // made.
            highest = i;
        } else if (IsLocked(i)) {
            node.SetToLocked();
        } else {
            node.SetToOff();
        }
    }
    return highest;
}

void ChainProgressBar::Refresh(bool withAnim) {
    // Stops a running fill, which would otherwise go on changing the slider.
    filling.Kill();
    const int highest = ShowNodes();
    Motion::Kill(*scrollRect);
    Motion::Scroll(*scrollRect, {ScrollPosition(highest), 1}, ScrollSeconds);

    // With no node reached, highest is -1 and this reads the first value.
    const float value = SliderValues()[highest + 1];
    if (!withAnim || highest < 0) {
        progressSlider->SetValue(value);
        return OnRefreshed(false);
    }
    const auto fill = [this](float part) { progressSlider->SetValue(part); };
    // Starts from what the slider shows now, so an interrupted fill goes on from there.
    filling =
        Motion::Number(*this, progressSlider->GetValue(), value, FlySeconds(), On(this, fill));
    // A picture already on its way is kept, and no second one is made for the same node.
    if (!progressNodes[highest]->flyer) FlyIn(highest);
}

// Each prop has a picture of its own: the next one may be made before this one arrives.
void ChainProgressBar::FlyIn(int index) {
    ChainProgressBarNode& node = *progressNodes[index];
    // ShowNodes has just lit this node, so it is darkened until the picture lands.
    node.SetToOff();
    node.flyer = &flyImage->GetObject().Copy(flyImage->GetObject().GetParent());
    const int propID = Event().MainChain()[index];
    Transform& icon = node.flyer->GetTransform();
    // When the prop is not on the board, the copy stays hidden like flyImage, but its flight still
    // runs and ends in Reach.
    if (const PropLogic* prop = GameManager::Merge->FindFirstPropByPropID(propID)) {
        node.flyer->Find<PropIcon>()->Show(propID);
        node.flyer->SetActive(true);
        icon.SetPosition(LiveBoard::PositionOf(*prop));
    }
    const IconFlight flight{
        .seconds = FlySeconds(), .endScale = ScaleInNode, .ease = Ease::OutQuad, .follows = true};
    // The target is read from the node during the flight, because Refresh scrolls the view at the
    // same time.
    const auto aim = [&node](Vector2& target) { target = node.GetTransform().GetPosition(); };
    flight.Start(icon, On(node, aim), {}).OnComplete(On(this, [=, this] { Reach(index); }));
}

void ChainProgressBar::Reach(int index) {
    ChainProgressBarNode& node = *progressNodes[index];
    node.flyer->Destroy();
    node.SetToOn();
    reachEffect->GetTransform().SetPosition(node.GetTransform().GetPosition());
    PlayEffect(reachEffect.Get());
    OnRefreshed(true);
}

// The pictures are copied beside flyImage, not into their nodes, so those still flying are
// destroyed here.
void ChainProgressBar::OnRelease() {
    filling.Kill();
    for (const Ref<ChainProgressBarNode>& node : progressNodes)
        if (node->flyer) node->flyer->Destroy();
}
