/*
 * Board tools drawn as skeleton figures, two of which a tap uses up. Dress picks the skin for the
 * prop's level and starts the idle clip. A tap first checks that the tool has something to do, and
 * then Spend raises the mask, plays the click clip, runs the tool's effect, releases the prop and
 * saves the board. The hourglass also starts its effect from a timer, and its square tells whether
 * that has happened already.
 */
#include "merge/props/views/special/ToolProps.h"

#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/props/tools/ToolUse.h"
#include "merge/props/views/collecting/CollectableProp.h"
#include "merge/props/views/effects/BoardEffects.h"
#include "player/PlayerHooks.h"
#include "tables/props/DTMergePropData.h"
#include "ui/UIExtension.h"

FIELDS_OF_AFTER(ToolFigure, Prop, skeleton)

void ToolFigure::Dress(const char* skin, const char* clip) {
    // At level 2 the prefix "sl" gives the skin "sl2", so the art needs one skin under such a name
    // for each level in the table.
    skeleton->SetSkin(skin + std::to_string(propLogic->propData->Level));
    skeleton->PlayClip(clip, true);
    skeleton->UpdateNow();
}

// Call it after the checks have passed, since the use is reported at once and nothing here takes
// it back.
void ToolFigure::Spend(const MergeItemData& item, GlobalMaskReason reason, Action<> effect) {
    ToolUse::Report(item.itemID);
    mask.Raise(reason);
    propLogic->SetImmovable(true);
    if (PropsManager* input = PropsManager::Instance.Get()) {
        input->SetSelectedProp(nullptr);
        input->HideSelectedBox();
    }
    GetObject().SetLastSibling();
    skeleton->PlayClip("click").OnComplete(On(this, [=, this] {
        // The effect runs first, while the prop still exists and propLogic can be read. The save
        // comes last, so it holds the effect and no longer the tool.
        effect();
        GameManager::Merge->ReleaseProp(propLogic.Get(), true);
        GameManager::Merge->SavePropDistributedMap();
    }));
}

void CameraProp::Initialize(PropLogic& logic) {
    Prop::Initialize(logic);
    Dress("camera", "idle2");
}

// ---- Hourglass

void HourglassProp::Initialize(PropLogic& logic) {
    Prop::Initialize(logic);
    Dress("sl", "idle");
}

bool HourglassProp::OnClick() {
    constexpr float WaveAfter = 0.8f;
    const auto item = CollectableProp::ItemOf(GetId());
    // A hourglass whose wave has run has no square any more, so further taps during its last clip
    // end here.
    if (!item || !item->IsFullBoardAccelerateItem() || !propLogic->GetSquare()) return true;
    const auto waits = [](const Ref<PropLogic>& prop) { return prop->FindGeneratorWait(); };
    // When no generator is waiting, the tap is refused before Spend and the hourglass is kept.
    if (std::ranges::none_of(GameManager::Merge->GetAllProps(), waits)) {
        UIExtension::ShowWeakHint("WeakHint.NoGeneratorRests", GetTransform().GetPosition());
        return false;
    }
    SoundExtension::PlayAudio("SFX_UseAccelerator");
    // The prop leaves its square when the time is given: no save has both, or neither. A clip that
    // ends early brings the wave forward.
    const Action<> wave = On(this, [this, seconds = item->itemNum] {
        const Square* square = propLogic ? propLogic->GetSquare() : nullptr;
        if (!square) return;
        propLogic->ClearFilledSquare();
        mask.Drop();  // the wave raises it anew
        GameManager::Merge->FullBoardAccelerate(*square, seconds);
        RunHooks(QuestCounters(), TaskPassTaskType::GeneratorSpeedUp_10, 1);
    });
    Spend(*item, GlobalMaskReason::GlobalAccelerate, wave);
    GameManager::Task->AddDelayTriggerTask(WaveAfter, wave);
    return true;
}

// ---- Magic wand

void MagicWandProp::Initialize(PropLogic& logic) {
    Prop::Initialize(logic);
    Dress("MagicWand", "idle");
}

bool MagicWandProp::OnClick() {
    constexpr int MiddleRow = 4, MiddleColumn = 3;
    constexpr float BurstAfter = 23.0f / 30;
    const auto item = CollectableProp::ItemOf(GetId());
    if (!item || !item->IsMagicWandItem()) return true;
    if (!GameManager::Merge->MagicWandPreCheck()) {
        UIExtension::ShowWeakHint("prop_use_hint", GetTransform().GetPosition());
        return false;
    }
    SoundExtension::PlayAudio("SFX_UseMagicWand");
    Spend(*item, GlobalMaskReason::MagicWandAnim, On(this, [this, uses = item->itemNum] {
        mask.Drop();
        GameManager::Merge->MagicWandAddTimes(uses);
    }));
    const Square* middle = GameManager::Merge->GetSquare(MiddleRow, MiddleColumn);
    // On a board without that square the target is the wand's own position, so it plays where it
    // stands.
    const Vector2 stage = (middle ? middle->GetTransform() : GetTransform()).GetPosition();
    ClearAnim();
    Motion::Move(body->GetTransform(), stage, 0.5f);
    BoardEffects::Show("FX_MagicWand", stage, BurstAfter);
    return true;
}
