// Props come to a board and leave it; what a player gets for the first time is presented.
#include "engine/scene/Transform.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/ActivityBoards.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/fronts/FrozenProps.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/props/TaughtProps.h"
#include "merge/props/input/BoardFinger.h"
#include "merge/ui/routes/MergeNewGeneratorMenu.h"
#include "player/fronts/TutorialFront.h"
#include "tables/props/DTMergePropData.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"
#include "ui/forms/UIGroup.h"

// Brings props onto the live board and takes them off again. The generating methods share one
// path: Create builds the prop, Place initializes it on its square and adds it to the live list,
// and Announce saves the board and fires the event. Whatever marks a prop as bubbled or frozen is
// set between Create and Place, so that it is there when the prop is initialized and saved.
// GenerateProp also leads to CheckFirstAppearance, which presents a prop the player has not had
// before with a menu, a guide step or a hint. ReleaseProp is the way back.
PropLogic* MergeComponent::Create(const NewProp& from) const {
    if (!from.square) {
        Log::Error("The prop {0} has no square to be on", from.propId);
        return nullptr;
    }
    PropLogic* prop = PropLogic::Create(from.propId, from.attachmentId, from.levelRestrict);
    if (prop) prop->spawnPropComplete.Add(from.onSpawnPropComplete);
    return prop;
}

// The list is made on demand here, because WriteBoard skips a board that has none. The square must
// not be null, which Create has already checked.
void MergeComponent::Place(PropLogic& prop, const NewProp& from) {
    prop.Initialize(from.position, *from.square, from.movementState, from.savedData);
    if (!Live().props) Live().props.emplace();
    Live().props->Add(prop);
}

// The save comes before the event, so listeners find the new prop already covered by it.
void MergeComponent::Announce(PropLogic& prop) {
    SavePropDistributedMap();
    GameManager::Event->FireNow(PropChangeEventArgs{PropChangeType::Generate, prop.propId, &prop});
}

// With saveData off the prop is placed without a save or an event, which is how loading puts down
// a whole board. The first appearance is still checked then. The prop is tested again after
// Announce, because listeners have been called in between.
Ref<PropLogic> MergeComponent::GenerateProp(const NewProp& from) {
    const Ref<PropLogic> prop = Create(from);
    if (!prop) return prop;
    Place(*prop, from);
    if (from.saveData) Announce(*prop);
    // Under a box, a web or a cloud, in a bubble or in ice it is not the player's yet.
    if (prop && from.attachmentId == 0 && from.levelRestrict <= 0 && !prop->isSmallBoardBubble &&
        !prop->isInBubble && !prop->IsFrozenProp())
        CheckFirstAppearance(*prop, from);
    return prop;
}

// Saves and announces whatever from.saveData says, and leaves out the first appearance check. A
// cheaper-bubble value of 0 or less keeps what the prop already has.
Ref<PropLogic> MergeComponent::GenerateBubbleProp(const NewProp& from, bool isGuideBubble,
                                                  int isCheaperBubble) {
    const Ref<PropLogic> prop = Create(from);
    if (!prop) return prop;
    prop->SetIsInBubble();
    prop->isGuideBubble = isGuideBubble;
    if (isCheaperBubble > 0) prop->isCheaperBubble = isCheaperBubble;
    Place(*prop, from);
    Announce(*prop);
    return prop;
}

Ref<PropLogic> MergeComponent::GenerateSmallBoardBubbleProp(const NewProp& from,
                                                            const MergeItemData& content) {
    const Ref<PropLogic> prop = Create(from);
    if (!prop) return prop;
    prop->SetIsInSmallBoardBubble(content);
    Place(*prop, from);
    Announce(*prop);
    return prop;
}

Ref<PropLogic> MergeComponent::GenerateFrozenProp(const NewProp& from) {
    const Ref<PropLogic> prop = Create(from);
    if (!prop) return prop;
    FrozenProps& frozenProps = FrozenProps::Get();
    // The moment of breaking is absolute: a prop made at second 1000 with 60 seconds to go gets
    // 1060. It must be set before Announce, which saves the board.
    prop->frozenPropBreakTimestamp =
        TimeUtil::GetRecentTimeStampInSeconds() + frozenProps.GetBreakSeconds(from.propId);
    Place(*prop, from);
    frozenProps.Record("Ice_Generate", from.propId);
    Announce(*prop);
    SoundExtension::PlayAudio("SFX_Frozen_Prop");
    return prop;
}

// The order matters. The extra uses step is tried at each appearance until it is finished, and
// scissors leave before they are recorded as generated or reported to the event's board.
void MergeComponent::CheckFirstAppearance(PropLogic& prop, const NewProp& from) {
    constexpr int ExtraUses = 102201;
    constexpr auto ExtraUsesStep = MergeGuideType::MergeGuide_32_1;
    const PropType type = prop.propData->propType;
    if (from.propId == ExtraUses && type == PropType::AddTimesProp_15 &&
        !TutorialFront::Get().IsFinished(ExtraUsesStep)) {
        GameManager::Task->AddDelayTriggerTask(
            0.5f, [] { TutorialFront::Get().CheckAndShow(ExtraUsesStep); });
    }
    if (type == PropType::Scissors_16) return;
    if (MergeModel::Instance().SetPropHasGenerated(from.propId)) PresentNewProp(prop, from);
    // Outside the test for a first time on purpose of the flow: the event's board hears of
    // repeated appearances too, if it has a handler.
    const ActivityBoardKind* event = FindActivityBoard(RecentType);
    if (event && event->propAppeared) event->propAppeared(from.propId);
}

namespace {
void ShowNewGenerator(int propId) {
    const Action<> closed = [] { TutorialFront::Get().SetMergeNewGeneratorMenuIsOpening(false); };
    GameManager::UI->ShowUIFormWithGlobalMask<MergeNewGeneratorMenu>(Always([closed] { closed(); }),
                                                                     closed, propId);
}

// An empty square holds nothing hidden, so ShowNewPropHint does not wait for it.
bool HoldsHiddenProp(const Square& square) {
    const PropLogic* prop = square.GetFilledProp();
    return prop && prop->GetMovementState() == PropMovementState::Hidden;
}

// Waits for popups to close: a generator that is presented may have given its first props already.
// It also waits for a gift that is still on its way.
void ShowNewPropHint(const Square& square) {
    // The function schedules itself again until nothing is in the way: a popup open for one second
    // costs about five looks. Leaving the main board ends the chain without a hint.
    constexpr float SecondsBetweenLooks = 0.2f;
    if (!GameManager::UI->IsInMainBoard()) return;
    if (UIGroup::ShownForm(UIFormType::PopupUI) || HoldsHiddenProp(square)) {
        GameManager::Task->AddDelayTriggerTask(SecondsBetweenLooks,
                                               On(square, [&square] { ShowNewPropHint(square); }));
        return;
    }
    const Vector2 above(0, 0.05f);
    UIExtension::ShowWeakHint("new_items", square.GetTransform().GetPosition() + above);
}

// Once a player knows the game, a few words are enough for what is no generator.
void HintAtNewProp(const MergeComponent::NewProp& from) {
    constexpr int LastGuidedOrder = 10303;
    const PropsManager* input = PropsManager::Instance.Get();
    if (!input || !input->isMainBoardPropsManager ||
        !BoardRecords::Get().IsOrderFinished(LastGuidedOrder))
        return;
    // A prop that bounces in gets its hint a little over half a second later, others with no
    // delay.
    const bool flies = from.movementState == PropMovementState::NewBouncing ||
                       from.movementState == PropMovementState::NewBouncingWithNoScale;
    GameManager::Task->AddDelayTriggerTask(
        flies ? 0.56666666f : 0,
        On(from.square, [square = from.square] { ShowNewPropHint(*square); }));
}
}  // namespace

// Only called when SetPropHasGenerated says so. The first four types count as generators only if
// they can give props, by hand or by themselves; otherwise they get the hint. Cooking instruments
// open the menu without these tests.
void MergeComponent::PresentNewProp(PropLogic& prop, const NewProp& from) {
    TutorialFront& guide = TutorialFront::Get();
    const bool gives = prop.CanManualGenerateProps() || prop.CanAutoGenerateProps();
    switch (prop.propData->propType) {
        case PropType::DefaultProp_1:
        case PropType::Generator_2:
        case PropType::ChangeToOtherProp_3:
        case PropType::AutoGenerator_5:
            if (!gives) return HintAtNewProp(from);
            if (guide.IsIn(MergeGuideType::MergeGuide_11_4)) return;
            // The basket's own guide step takes the place of the menu, but only if it really was
            // shown; otherwise the basket goes on like other generators.
            if (from.propId == TaughtProps::BreadBasket &&
                guide.CheckAndShow(MergeGuideType::MergeGuide_2_4_1))
                return;
            if (GameManager::UI->GlobalMaskPanelIsShown()) return;
            // Set after the early returns, since it is the closing of the menu that clears it. Set
            // any earlier, it would stay on when no menu opens.
            guide.SetMergeNewGeneratorMenuIsOpening(true);
            return ShowNewGenerator(from.propId);
        case PropType::CookingInstrument_8:
        case PropType::OneTimeCookingInstrument_13:
            return ShowNewGenerator(from.propId);
        default:
            return HintAtNewProp(from);
    }
}

// A prop missing from the live list is logged but still released. With a PropsManager present the
// release and its event are left to it.
void MergeComponent::ReleaseProp(PropLogic* prop, bool sendPropEvent) {
    if (!prop) return Log::Error("ReleaseProp Fail - PropLogic is null");
    if (!Live().props || !Live().props->Remove(*prop))
        Log::Error("Not RemoveSuccess Triggered TellMe");
    if (PropsManager* input = PropsManager::Instance.Get())
        return input->ReleaseProp(*prop, sendPropEvent);
    // Built before Release because it reads the prop's id. It carries a null pointer, so listeners
    // learn which prop went but cannot reach it.
    const PropChangeEventArgs gone{PropChangeType::Release, prop->propId, nullptr};
    prop->Release();
    if (sendPropEvent) GameManager::Event->FireNow(gone);
}
