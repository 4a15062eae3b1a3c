/*
 * Keeps at most one hint at a time, described by state and tracked, and shows it with a finger or
 * an arrow on a layer above the screens. Update runs each frame: it ends hints that no longer hold
 * and otherwise passes the time on to the idle check. Trigger puts up a hint at once if it
 * outranks the present one. The order of WeakHintState carries meaning here, as ranges of it
 * decide what a touch ends and what replaces what.
 */
#include "guide/hints/MergeWeakHintManager.h"

#include "engine/ui/ScrollView.h"
#include "framework/util/InputExtension.h"
#include "guide/steps/MainSteps.h"
#include "map/MapTopPanelManager.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/MergeGuideType.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "ui/GameUIComponent.h"
#include "ui/bars/PlayerLevelBarManager.h"
#include "ui/forms/UIFormType.h"
#include "ui/forms/UIGroup.h"

FIELDS_OF(WeakHintLayer, weakHintFinger, guideArrowRoot)

using enum WeakHintState;
using MainSteps::FindBoard;

namespace {
constexpr float GraceSeconds = 0.5f, ArrowAbove = 200;

bool IsOnMap() {
    return dynamic_cast<const MapTopPanelManager*>(UIGroup::ShownForm(UIFormType::CenterUI)) !=
           nullptr;
}

// The order bar scrolls sideways. Its cards' buttons hang below it, so their height says nothing.
bool IsScrolledAway(const Transform& target) {
    // A target outside a scroll view cannot be scrolled away.
    const auto* row = target.GetObject().FindAbove<ScrollView>();
    if (!row) return false;
    const Rect view = row->GetTransform().GetRect();
    // Measured in the view's own space, and a target exactly on either edge still counts as in
    // view.
    const float x = row->GetTransform().ToLocal(target.GetPosition()).x;
    return x < view.x || x > view.Right();
}

bool IsInSight(const Transform& target) {
    return target.GetObject().IsActive() && !IsScrolledAway(target);
}

// Whoever did what this hint shows would only hear that the board is full.
bool LacksRoom(WeakHintState hint) {
    // The other hints need no empty square, so a full board does not stop them.
    return (hint == GiftBox || hint == TWH_PointAdditionalProp ||
            hint == TWH_PointTakeOutFromInstrument) &&
           !GameManager::Merge->GetRandomEmptySquare();
}
}  // namespace

bool MergeWeakHintManager::AreHintsOff() {
    return GameManager::PlayerData->GetIsHintDisabled();
}

const Transform* MergeWeakHintManager::ViewOf(const PropLogic* prop) {
    return prop && prop->GetProp() ? &prop->GetProp()->GetTransform() : nullptr;
}

WeakHintLayer& MergeWeakHintManager::Layer() {
    if (!layer) {
        SceneObject& object =
            *Assets::InstantiateNow("WeakHintLayer", &GameManager::UI->GetObject()).GetObject();
        GameManager::UI->AddAboveScreens(object);
        layer = object.Find<WeakHintLayer>();
        // A tap whose target vanishes would otherwise leave state set, and no idle hint could
        // follow.
        layer->weakHintFinger->onTargetLost = On(this, &MergeWeakHintManager::EndWeakHint);
    }
    return *layer;
}

// ---- Showing and ending

void MergeWeakHintManager::Begin(WeakHintState hint, const Transform* target) {
    // Must come before the new state is stored, because it reads the old one to know whether a
    // pair animation has to be stopped. The grace time is left to the caller.
    EndWeakHint();
    state = hint;
    tracked = target;
    pairSeconds = 0;
}

// True means that the target is worth pointing at, not that a finger appeared. Callers go down a
// list of candidates and stop at the first true, even if hints are off or another one stands.
bool MergeWeakHintManager::Point(const Transform* target, bool doubleTap, float delay) {
    if (!target || IsScrolledAway(*target)) return false;
    if (state == None && !AreHintsOff()) {
        Begin(Pointing, target);
        Layer().weakHintFinger->ShowFinger(doubleTap, *target, delay);
    }
    return true;
}

void MergeWeakHintManager::ShowArrow(Vector2 offset, float degrees) {
    Transform& arrow = *Layer().guideArrowRoot;
    arrow.GetObject().SetActive(true);
    // First onto the target in world space, then moved by the offset in the layer's local units.
    arrow.SetPosition(tracked->GetPosition());
    arrow.SetLocalPosition(arrow.GetLocalPosition() + offset);
    arrow.SetRotation(degrees);
}

void MergeWeakHintManager::EndWeakHint() {
    // The state is cleared first, and the pair animation is stopped just when it was this manager
    // that started it.
    if (std::exchange(state, None) == PairAnimation && PropsManager::Instance)
        PropsManager::Instance->StopRecentHintAnim();
    // Ending a hint does not create the layer merely to hide it.
    if (!layer) return;
    layer->weakHintFinger->HideFinger();
    layer->guideArrowRoot->GetObject().SetActive(false);
}

void MergeWeakHintManager::End(WeakHintState only) {
    if (state == only) EndWeakHint();
}

// Asked again every frame for hints that a touch does not end, so whatever turns false here takes
// such a hint away once the grace time is over.
bool MergeWeakHintManager::IsLegal(WeakHintState hint, const Transform* target) const {
    if (!target || !IsInSight(*target) || MainSteps::IsPopupShown() || LacksRoom(hint))
        return false;
    if (hint == TWH_PointShopButton) {  // the storage has one, too
        const UIForm* screen = UIGroup::ShownForm(UIFormType::CenterUI);
        // The button has to belong to the screen that is shown now.
        return screen && screen->GetObject().IsAbove(target->GetObject());
    }
    // Hints from TWH_PointPlayerLevel on are legal on the map as well; the earlier ones need the
    // board.
    return FindBoard() || (hint >= TWH_PointPlayerLevel && IsOnMap());
}

void MergeWeakHintManager::Update(float elapseSeconds) {
    if (AreHintsOff() || TutorialFront::Get().HasCurrentStep()) return EndWeakHint();
    grace -= elapseSeconds;
    // Touches are ignored for these, and the return keeps idle time from being counted while one
    // stands.
    if (state >= GiftBox) {
        if (grace <= 0 && !IsLegal(state, tracked.Get())) EndWeakHint();
        return;
    }
    if (InputExtension::AnyInput() || MainSteps::IsPopupShown()) {
        // Both counts restart, so hints come after an unbroken pause.
        sinceSimpleCheck = sinceFullCheck = 0;
        if (grace <= 0) EndWeakHint();
        return;
    }
    if (state == Pointing && tracked && !IsInSight(*tracked)) EndWeakHint();
    CountIdleTime(elapseSeconds);
}

// ---- Triggered hints

bool MergeWeakHintManager::Trigger(WeakHintState wanted, const Transform* target) {
    if (!target || AreHintsOff() || TutorialFront::Get().HasCurrentStep()) return false;
    // While TWH_PointAdditionalProp stands, TWH_PointGenerator is refused and
    // TWH_PointFinishTaskUnit takes over. The shop button is the last value, so its exception lets
    // it replace itself, for instance when another screen's button is meant.
    if (LacksRoom(wanted) || (state >= wanted && wanted != TWH_PointShopButton)) return false;
    Begin(wanted, target);
    // Such a target may still be out of sight, and without the grace time the next Update would
    // find the hint illegal and end it.
    const bool mayStillComeIn = wanted == TWH_PointTakeOutFromInstrument ||
                                wanted >= TWH_PointPlayerLevel || IsScrolledAway(*target);
    grace = mayStillComeIn ? GraceSeconds : 0;
    // The finger hides at once from an inactive target, so it comes 0.2 seconds later for one that
    // is not active yet.
    Layer().weakHintFinger->ShowFinger(false, *target, target->GetObject().IsActive() ? 0 : 0.2f);
    return true;
}

// Any value other than the two named ones leads to the first claim button.
void MergeWeakHintManager::TriggerInOrderBar(WeakHintState wanted) {
    if (!FindBoard()) return;
    const MergeTopBar& bar = *FindBoard()->gameTopBar;
    Trigger(wanted, wanted == TWH_PointNewDecorateBtn   ? bar.GetNewDecorationUnitTrans()
                    : wanted == TWH_PointAdditionalProp ? bar.GetAdditionalPropUnitOffsetTrans()
                                                        : bar.GetFirstTaskUnitClaimBtnTrans());
}

void MergeWeakHintManager::TriggerPointGenerator(const PropLogic* generator) {
    Trigger(TWH_PointGenerator, ViewOf(generator));
}

void MergeWeakHintManager::TriggerPointTakeOutFromInstrument(const PropLogic* instrument) {
    if (!instrument && PropsManager::Instance)
        instrument = PropsManager::Instance->FindPropLogicReadyToTakeOut();
    Trigger(TWH_PointTakeOutFromInstrument, ViewOf(instrument));
}

void MergeWeakHintManager::TriggerPointPlayerLevel() {
    if (MainSteps::IsPopupShown()) return;
    const PlayerLevelBarManager* bar = FindBoard() ? FindBoard()->playerLevelBar.Get() : nullptr;
    // The map's bar goes before the board's when the map is the shown screen.
    if (IsOnMap()) bar = MapTopPanelManager::Find()->playerLevelBarManager.Get();
    if (bar) Trigger(TWH_PointPlayerLevel, &bar->GetTransform());
}

// Until the player has taken the shop's gift once.
bool MergeWeakHintManager::TriggerPointShopButton(const Transform& button) {
    PlayerDataComponent& player = *GameManager::PlayerData;
    if (AreHintsOff() || !player.ShowShopEntrance() || MainSteps::IsFinished(MergeGuideType::TWH_2))
        return false;
    // With no free gift to take, the lesson counts as done, and later calls stop at the test
    // above.
    if (!player.FreeDailyPropAvailable()) {
        MainSteps::MarkFinished(MergeGuideType::TWH_2);
        return false;
    }
    // Tests the button's own switch, so a button whose parents are still inactive passes and gets
    // the delayed finger.
    if (!button.GetObject().IsActiveSelf() || !Trigger(TWH_PointShopButton, &button)) return false;
    // Comes after Trigger, because the flip lasts until the next tap is shown. Trigger has also
    // made the layer.
    layer->weakHintFinger->SetFingerFlipX();
    return true;
}

// ---- For one situation

void MergeWeakHintManager::PointAtInfoButton() {
    if (AreHintsOff() || !FindBoard()) return;
    // Point shows nothing while another hint stands, so that one has to go first.
    EndWeakHint();
    if (Point(MainSteps::FindBottomBar()->infoButtonGuideTargetRef.Get()))
        layer->weakHintFinger->PointFromAbove();  // the words stand below the button
    grace = GraceSeconds;                         // the tap that closed the popup
}

void MergeWeakHintManager::ShowWeakHintForStartCooking(const Transform& button, float delay) {
    Point(&button, false, delay);
}

void MergeWeakHintManager::ShowWeakHintForAccelerateJuicer(const Transform& button) {
    // A repeated call leaves the standing arrow as it is.
    if (AreHintsOff() || state == AccelerateJuicer || !IsLegal(AccelerateJuicer, &button)) return;
    Begin(AccelerateJuicer, &button);
    ShowArrow({0, ArrowAbove}, 0);
}

// The lesson is marked as finished even if the hint was not showing.
void MergeWeakHintManager::FinishWeakHintForAccelerateJuicer() {
    if (AreHintsOff()) return;
    End(AccelerateJuicer);
    MainSteps::MarkFinished(MergeGuideType::WeakHint_3_1);
}

void MergeWeakHintManager::FinishGiftBoxHint() {
    if (state != GiftBox) return;
    EndWeakHint();
    MainSteps::MarkFinished(MergeGuideType::WeakHint_1_1);
}

void MergeWeakHintManager::SetGeneratorStorageHint(const Transform* material) {
    // The old material's hint goes first, so a call with null simply clears it.
    End(PointGeneratorStorageMaterial);
    if (skipCheck || TutorialFront::Get().HasCurrentStep() || state != None) return;
    // Point can return true without showing anything, so the state is checked too. The new state
    // differs from Pointing so that the next call can end this hint and no other.
    if (Point(material) && state == Pointing) state = PointGeneratorStorageMaterial;
}
