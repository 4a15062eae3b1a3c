// Tools that are dropped onto a prop, or come to it from the storage or from rewards.
#include "engine/draw/Image.h"
#include "engine/scene/SceneObject.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/BoardHooks.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/MergeMainBoardMaskRoot.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/tools/ToolMenus.h"
#include "merge/props/tools/ToolUse.h"
#include "merge/props/views/effects/BoardEffects.h"
#include "merge/props/views/marks/GeneratorMark.h"
#include "merge/ui/tools/ToolConfirmScreens.h"
#include "player/PlayerHooks.h"
#include "player/fronts/TutorialFront.h"
#include "services/device/GameHapticManager.h"
#include "tables/DataTableComponent.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/generators/DTMergePropGenerateData.h"
#include "tables/props/DTLevelItemEffect.h"
#include "tables/props/DTMergeLevelGoodsCollect.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"
#include "ui/GameUIComponent.h"
#include "ui/popups/Dusk.h"

namespace {
// Null means that the tool has no row, and callers then leave both the tool and the target as they
// are.
const LevelGoodsCollectData* StrengthOf(int toolPropId) {
    const auto* table = TableOf<DTMergeLevelGoodsCollect>();
    return table ? table->GetDataRow(toolPropId) : nullptr;
}

// What an add-times card gives to this generator; none when it is for others.
const LevelGoodsCollectData* UsesFor(const PropLogic& generator, int cardPropId) {
    if (!generator.propData || !generator.propData->IsGenerator()) return nullptr;
    const LevelGoodsCollectData* card = StrengthOf(cardPropId);
    // An itemId of 0 fits every generator; any other must equal the series of this one.
    const bool fits = card && (card->itemId == 0 || card->itemId == generator.propData->Series);
    return fits ? card : nullptr;
}

// The card is empty when it comes from off the board, and then there is nothing to release. For a
// card on the board, the uses are added and the card released before the one save at the end, so a
// save cannot hold both or neither.
void GiveUses(PropLogic& generator, const LevelGoodsCollectData& card, Ref<PropLogic> used) {
    ToolUse::Report(card.goodsID);
    SoundExtension::PlayAudio("SFX_PlusTimes");
    generator.AddExtraManualCapacity(card.amount);
    if (used) GameManager::Merge->ReleaseProp(used.Get(), true);
    generator.Select();
    if (Prop* view = generator.GetProp()) {
        view->ShowAdd8TimesAnim();
        // Only 16 and 32 have effects of their own; any other amount shows the one for 8.
        const char* effect = card.amount == 16   ? "FX_Add16Times"
                             : card.amount == 32 ? "FX_Add32Times"
                                                 : "FX_Add8Times";
        if (GeneratorMark* mark = view->GetGeneratorMark())
            mark->PlayAdd8TimesEffect(view->GetTransform(), effect);
    }
    TutorialFront::Get().Finish(MergeGuideType::MergeGuide_32_1);
    generator.RefreshGeneratorMark();
    RunHooks(QuestCounters(), TaskPassTaskType::UseAddTimesCard_8, 1);
    GameManager::Merge->SavePropDistributedMap();
}

// TryUse and Apply share this test, so an accelerator is refused in the same cases wherever it
// comes from.
bool CanBeSpedUp(const PropLogic& generator) {
    return generator.IsUsable() && generator.propData->IsGenerator() && !generator.CanGenerate();
}

void SpeedUp(PropLogic& generator, const LevelGoodsCollectData& accelerator, Ref<PropLogic> used) {
    ToolUse::Report(accelerator.goodsID);
    SoundExtension::PlayAudio("SFX_UseAccelerator");
    generator.SpeedUpGeneratorTimer(static_cast<float>(accelerator.amount));
    generator.ShowTimeAcceleratedAnim(0, false);
    // Released after the timer has been changed and before BoardChanged saves, so both go into one
    // save.
    if (used) GameManager::Merge->ReleaseProp(used.Get(), true);
    ToolUse::BoardChanged();
    RunHooks(QuestCounters(), TaskPassTaskType::GeneratorSpeedUp_10, 1);
}

// The tool has been dropped, and the shade over the board goes in this frame.
void KeepDarkForQuestion() {
    const MergeMainBoardMaskRoot* mask = GameManager::Merge->GetMaskRoot();
    // Without an active mask there is no shade, and nothing is left dark.
    const Image* shade =
        mask && mask->IsActive() ? mask->GetObject().FindBeneath<Image>() : nullptr;
    if (shade) Dusk::Leave(Dusk::DarknessOf(*shade), 0.1f);
}
}  // namespace

// ---- More uses

bool PropLogic::TryAddGeneratorTimes(PropLogic& tool) {
    if (tool.propData->propType != PropType::AddTimesProp_15) return false;
    const LevelGoodsCollectData* card = UsesFor(*this, tool.propId);
    // Passing the tool makes GiveUses release it. If the card does not fit, the tool stays on the
    // board.
    if (card) GiveUses(*this, *card, &tool);
    return card;
}

bool PropLogic::ApplyAddTimesFromOffBoard(int toolPropId) {
    const LevelGoodsCollectData* card = UsesFor(*this, toolPropId);
    // No prop is passed, so whoever calls this must take the card from where it was, and only when
    // the answer is true.
    if (card) GiveUses(*this, *card, {});
    return card;
}

void PropLogic::MagicWandAddExtraManualCapacity(int amount) {
    // Adds the uses and shows the effect, but unlike GiveUses it does not save or report.
    AddExtraManualCapacity(amount);
    GeneratorMark* mark = view ? view->GetGeneratorMark() : nullptr;
    if (mark) mark->PlayMagicWandPropEffect(view->GetTransform(), amount);
}

// ---- Scissors: a prop becomes two of the level below. Further cuts are their extra uses.

bool PropLogic::TryMergeScissorProp(PropLogic& tool) {
    if (&tool == this || propData->propType != PropType::Scissors_16 ||
        tool.propData->propType != PropType::Scissors_16)
        return false;
    // Scissors have one cut more than their extra uses, and the added 1 keeps that cut of the pair
    // which goes. With 2 extras here and 1 on the tool, 3 cuts and 2 cuts, the result is 2 + 1 + 1
    // = 4 extras, which are 5 cuts.
    AddExtraManualCapacity(tool.extraManualCapacity + 1);
    GameManager::Merge->ReleaseProp(&tool, true);
    ReleaseAttachment();  // as with any merge: a web must not keep both
    Select();
    if (view) view->ShowAdd8TimesAnim();
    ToolUse::BoardChanged();
    return true;
}

bool PropLogic::TryUseScissorProp(PropLogic& tool) {
    // The same conditions as in OnScissorPropDragStart, so a prop that showed the cut effect is
    // not refused for another reason than lack of room.
    if (tool.propData->propType != PropType::Scissors_16 || !IsUsable() || propData->banSplit != 0)
        return false;
    const int newPropId = GetNeighbourOnRoute(-1);
    if (newPropId == 0) return false;
    // The last cut makes room, since the scissors go.
    if (tool.extraManualCapacity > 0 && !GameManager::Merge->GetNearestEmptySquare(GetSquare())) {
        ShowHint("Merge.BoardFull");
        return false;
    }
    KeepDarkForQuestion();
    // Only the question is opened here. True means that the drop was accepted, while the cut and
    // its cost come later through ToolUse::Cut.
    GameManager::UI->ShowUIFormWithGlobalMask<ScissorsConfirmMenu>(
        On(&tool,
           [scissors = &tool, newPropId](ScissorsConfirmMenu& menu) {
               menu.SetScissorPropLogic(*scissors, newPropId);
           }),
        {}, Ref<PropLogic>(this));
    return true;
}

void PropLogic::ConsumeScissorTimes() {
    // Stays at 0, where one cut is still left. SpendCut removes the scissors at that point and
    // does not call this.
    if (extraManualCapacity > 0) --extraManualCapacity;
}

// ---- Wild card: a prop becomes the next one of its route

void PropLogic::InitIsWildCardTarget() {
    // These are compared with the series, so each rules out all levels of its line.
    constexpr int Hourglass = 1183, MagicWand = 1286;
    const PropType type = propData->propType;
    const PropMergeData* route = GameManager::Merge->GetMergeRouteData(propId);
    // A target needs one of four types, a route that is not for generators, and a next level on
    // it. The top prop of a route is therefore no target.
    wildCardTarget =
        (type == PropType::DefaultProp_1 || type == PropType::ChangeToOtherProp_3 ||
         type == PropType::CollectaleProp_9 || type == PropType::OneTimeCookingInstrument_13) &&
        propData->Series != Hourglass && propData->Series != MagicWand && route &&
        !route->IsGeneratorRoute && route->GetNeighbour(propId, 1) != 0;
}

bool PropLogic::TryUseWildCard(PropLogic& tool) {
    // It also works through ice.
    if (tool.propData->propType != PropType::WildCard_30 || !wildCardTarget || isImmovable ||
        isPetrified || IsLevelRestricted() || isInBubble)
        return false;
    KeepDarkForQuestion();
    // The next prop is settled now and goes along with the question, while both props stay on the
    // board until the answer.
    GameManager::UI->ShowUIFormWithGlobalMask<WildCardConfirmMenu>(
        {}, {}, WildCardConfirmMenuParam{this, &tool, GetNeighbourOnRoute(1)});
    return true;
}

// ---- Restoration potion: a product becomes what it was made from

void PropLogic::InitIsRestoraionPotionTarget() {
    const auto* recipes = TableOf<DTMergeLevelGoodsCooking>();
    // A dish that comes from a recipe is a target at once. The steps below are for props that came
    // out of another prop.
    restorationPotionTarget = recipes && recipes->GetDataRowFromProductID(propId);
    const std::vector<int> sources = propData->SourceIntList();
    if (restorationPotionTarget || sources.empty()) return;
    const auto* props = TableOf<DTMergePropData>();
    const auto* gifts = TableOf<DTMergePropGenerateData>();
    // Only the first source is looked at, as in ToolUse::PartsOf, so the test and the result agree
    // on what comes back.
    const MergePropData* source = props ? props->GetDataRow(sources.front(), true) : nullptr;
    if (!source || source->propType != PropType::ChangeToOtherProp_3 || !gifts) return;
    const MergePropGenerateData* gift = gifts->GetDataRow(source->ID);
    const auto turnsInto = gift ? gift->ConvertionPropList() : std::vector<MergeItemData>();
    // The source must turn into this prop and nothing else. If it gives just prop 5, then 5 can go
    // back; if it gives 5 and 6, neither can, as one of them would be turned into the whole.
    restorationPotionTarget = turnsInto.size() == 1 && turnsInto.front().itemID == propId;
}

bool PropLogic::TryUseRestorationPotion(PropLogic& tool) {
    if (tool.propData->propType != PropType::RestorationPotion_34 || !restorationPotionTarget ||
        !IsUsable())
        return false;
    KeepDarkForQuestion();
    // As with the other questions, the potion is not spent yet; ToolUse::Restore does that.
    GameManager::UI->ShowUIFormWithGlobalMask<RestorationPotionConfirmMenu>(
        {}, {}, RestorationPotionConfirmMenuParam{this, &tool});
    return true;
}

// ---- Camera: a second one

bool PropLogic::TryUseDuplicateCameraProp(PropLogic& tool) {
    const auto* effects = TableOf<DTLevelItemEffect>();
    // Unlike scissors and cards, the camera asks no question, so all checks must be passed before
    // anything is spent.
    if (tool.propData->propType != PropType::Duiplicate_23 || !IsUsable() || !effects ||
        !effects->TargetPropCanBeCopy(propId, tool.propData->Level))
        return false;
    ToolUse::Report(tool.propId);
    SoundExtension::PlayAudio("SFX_UseCamera");
    // Remembered before the release, because the camera no longer stands on it afterwards.
    const Ref<Square> squareOfCamera = tool.GetSquare();
    GameManager::Merge->ReleaseProp(&tool, true);
    MergeComponent::NewProp copy;
    copy.propId = propId;
    copy.square = GameManager::Merge->GetNearestEmptySquare(GetSquare());
    // On a full board the copy takes the place of the camera, so there is room without asking for
    // it first.
    if (!copy.square) copy.square = squareOfCamera.Get();
    // It starts from the original and bounces to its own square, so it is seen to come out of it.
    copy.position = GetSquare()->GetTransform().GetPosition();
    copy.movementState = PropMovementState::NewBouncing;
    copy.onSpawnPropComplete = [](Prop& spawned) { spawned.ShowPropMergeEffect(); };
    GameHapticManager::PlayPreset(GameHapticPreset::MediumImpact);
    GameManager::Merge->GenerateProp(copy);
    RunHooks(PropMadeHandlers(), copy.propId);
    // Saves only now, when the camera is gone and the copy is there.
    ToolUse::BoardChanged();
    return true;
}

// ---- Less waiting

bool PropLogic::TryUseSingleAcceleratorProp(PropLogic& tool) {
    if (tool.propData->propType != PropType::SingleAccelerator_24 || !CanBeSpedUp(*this))
        return false;
    const LevelGoodsCollectData* accelerator = StrengthOf(tool.propId);
    // Without a row for its strength the tool is kept, and the answer is false.
    if (accelerator) SpeedUp(*this, *accelerator, &tool);
    return accelerator;
}

bool PropLogic::ApplySingleAcceleratorFromOffBoard(int toolPropId) {
    // propData is tested first because CanBeSpedUp reads it without a test of its own.
    const LevelGoodsCollectData* accelerator =
        propData && CanBeSpedUp(*this) ? StrengthOf(toolPropId) : nullptr;
    if (accelerator) SpeedUp(*this, *accelerator, {});
    return accelerator;
}

bool PropLogic::ApplyHourglassFromOffBoard(int toolPropId) {
    const LevelGoodsCollectData* hourglass = StrengthOf(toolPropId);
    // The square is where the acceleration of the board starts. This is tested before the report,
    // so a refused hourglass is not counted as spent.
    if (!hourglass || !square) return false;
    ToolUse::Report(toolPropId);
    SoundExtension::PlayAudio("SFX_UseAccelerator");
    RunHooks(QuestCounters(), TaskPassTaskType::GeneratorSpeedUp_10, 1);
    GameManager::Merge->FullBoardAccelerate(*square, hourglass->amount);
    return true;
}

void PropLogic::ShowTimeAcceleratedAnim(float delay, bool skipJumpAnim) {
    // A prop that is out of view or not usable shows nothing; the speeding up itself does not
    // depend on this.
    if (!view || !IsUsable()) return;
    if (skipJumpAnim) view->ShowTimeAcceleratedAnim(delay);
    BoardEffects::Show("HourGlassSpeedUpEffect", view->GetTransform().GetPosition(), delay);
}
