/*
 * Carries out the uses of scissors, wild cards and restoration potions on the live board. Each use
 * first checks that tool and target are still at hand, since either may have gone in the meantime.
 * It then keeps the target's square, removes what is spent, and puts the results on that square,
 * on free ones near it, or beside the board. BoardChanged comes last, so that the save and the
 * layout event see the finished board.
 */
#include "merge/props/tools/ToolUse.h"

#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/BoardHooks.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/TellNow.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropMerge.h"
#include "merge/props/PropsManager.h"
#include "merge/props/views/effects/BoardEffects.h"
#include "player/PlayerDataComponent.h"
#include "player/PlayerHooks.h"
#include "rewards/RewardManager.h"
#include "services/device/GameHapticManager.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/props/DTMergePropData.h"

namespace {
MergeComponent& Board() {
    return *GameManager::Merge;
}

// On a square of the live board, and not on its way out.
bool IsAtHand(const Ref<PropLogic>& prop) {
    // Looking the square up again by row and column shows whether it belongs to the board that is
    // live now. A prop from a board that has been left has a square too, but not this one.
    const Square* square = prop ? prop->GetSquare() : nullptr;
    return square && Board().GetSquare(square->row, square->col) == square && !prop->IsPetrified();
}

void Remove(std::initializer_list<Ref<PropLogic>> props) {
    for (auto& prop : props) Board().ReleaseProp(prop.Get(), true);
}
void TellLeaving(std::initializer_list<Ref<PropLogic>> props) {
    // Must run before Remove, as it reads the ID from the prop.
    for (auto& prop : props) TellNow(PropChangeEventArgs{PropChangeType::Release, prop->propId});
}

Ref<PropLogic> AppearOn(Square& square, int propId) {
    return Board().GenerateProp(
        {.propId = propId,
         .square = &square,
         .position = square.GetTransform().GetPosition(),
         .onSpawnPropComplete = [](Prop& view) { view.OnGeneratedByMerge(); }});
}

void JumpTo(Square& square, int propId, Vector2 from) {
    Board().GenerateProp({.propId = propId,
                          .square = &square,
                          .position = from,
                          .movementState = PropMovementState::NewBouncing});
}

// What finds no room waits beside the board.
void LetWait(int propId, Vector2 from, float delay) {
    // The prop belongs to the player at once. Only the flight is delayed, so leaving the board
    // before it starts does not lose the prop.
    GameManager::PlayerData->AddExtraAdditionalPropID(propId);
    const auto fly = [=] {
        RewardManager::Instance().SimpleFlyMergePropToAdditionalPropUnit(propId, from, "MainBoard");
    };
    GameManager::Task->AddDelayTriggerTask(delay, Always(fly));
}

// In one go with the cut itself, so that no save holds only one of the two.
void SpendCut(PropLogic& scissors) {
    ToolUse::Report(scissors.propId);
    // With 2 extra uses, the first cut leaves 1, the second leaves 0, and the third removes the
    // scissors.
    if (scissors.extraManualCapacity < 1) return Remove({&scissors});
    scissors.ConsumeScissorTimes();
    // The scissors stay on the board with fewer uses, so whatever shows the selected prop is told
    // to refresh.
    GameManager::Event->Fire(SelectedPropChangeEventArgs{});
}

void Split(PropLogic& target, int newPropId) {
    // Square and position are taken while the target still stands there; both are needed after it
    // is gone.
    Square& square = *target.GetSquare();
    const Vector2 here = square.GetTransform().GetPosition();
    GameHapticManager::PlayPreset(GameHapticPreset::RigidImpact);
    // Searched while the target still fills its own square, which is kept for the second half. A
    // better square is tried first, then the nearest empty one, and without either this half waits
    // beside the board.
    Square* beside = Board().FindABetterPropGenerateSquare(&square, newPropId);
    if (!beside) beside = Board().GetNearestEmptySquare(&square);
    if (beside) {
        JumpTo(*beside, newPropId, here);
    } else {
        LetWait(newPropId, here, 0);
    }
    Remove({&target});
    AppearOn(square, newPropId);
    // One cut makes two props, so the handlers are told once for each, wherever the first one
    // went.
    for (int half = 0; half < 2; ++half) RunHooks(PropMadeHandlers(), newPropId);
    ToolUse::BoardChanged();
}
}  // namespace

void ToolUse::Cut(const Ref<PropLogic>& scissors, const Ref<PropLogic>& target, int newPropId) {
    // A use that comes too late ends here without a cost.
    if (!IsAtHand(scissors) || !IsAtHand(target)) return;
    // The last cut makes room, since the scissors go.
    if (scissors->extraManualCapacity > 0 && !Board().GetNearestEmptySquare(target->GetSquare()))
        return target->ShowHint("Merge.BoardFull");
    SoundExtension::PlayAudio("SFX_UseScissors");
    target->ShrinkAway(On(target.Get(), [=] {
        // Asked again because the scissors can vanish while the target shrinks. The target is then
        // brought back, and no cut is spent.
        if (!IsAtHand(scissors)) {
            target->SetPetrified(false);
            return target->OnCancelSold();
        }
        // Spending comes first, so the square of scissors that are used up is already free when
        // Split looks for room.
        SpendCut(*scissors);
        Split(*target, newPropId);
    }));
}

void ToolUse::Lift(const Ref<PropLogic>& wildCard, const Ref<PropLogic>& target, int newPropId) {
    if (!IsAtHand(wildCard) || !IsAtHand(target)) return;
    // The square outlasts the target, and the new prop appears on it.
    Square& square = *target->GetSquare();
    TellLeaving({wildCard, target});
    // Queued before the removal, while the target can still be read.
    PropMerge::QueueHooks(*target, newPropId);
    Remove({wildCard, target});
    GameHapticManager::PlayPreset(GameHapticPreset::Success);
    SoundExtension::PlayAudio("SFX_UseWildCard");

    const Ref<PropLogic> lifted = AppearOn(square, newPropId);
    // Lifting counts as a merge for the quests and for the handlers of merges, though only one
    // prop of the kind was used.
    RunHooks(QuestCounters(), TaskPassTaskType::Merge_2, 1);
    RunHooks(MainBoardMergeHandlers(), newPropId);
    if (lifted) lifted->Select();
    PropLogic::TriggerMergeOccurAround(square);
    BoardChanged();
}

std::vector<int> ToolUse::PartsOf(const MergePropData& product) {
    const auto* recipes = TableOf<DTMergeLevelGoodsCooking>();
    const auto* recipe = recipes ? recipes->GetDataRowFromProductID(product.ID) : nullptr;
    if (!recipe) {
        std::vector<int> sources = product.SourceIntList();
        // Without a recipe one source is enough, since the prop came out of a single other one.
        // With no source the list stays empty, and Restore then does nothing.
        if (sources.size() > 1) sources.resize(1);
        return sources;
    }
    // An instrument that was used up by cooking comes back, too.
    std::vector<int> parts = recipe->MaterialIDList();
    for (const MergePropData& row : TableOf<DTMergePropData>()->mergePropData)
        if (row.Series == recipe->instrumentType && row.skip <= 0 &&
            row.propType == PropType::OneTimeCookingInstrument_13)
            parts.push_back(row.ID);
    return parts;
}

void ToolUse::Restore(const Ref<PropLogic>& potion, const Ref<PropLogic>& target) {
    constexpr float BetweenFlights = 0.2f;
    if (!IsAtHand(potion) || !IsAtHand(target)) return;
    // Worked out before anything is removed, so a target without parts does not cost the potion.
    const std::vector<int> parts = PartsOf(*target->propData);
    if (parts.empty()) return;
    Square& square = *target->GetSquare();
    const Vector2 here = square.GetTransform().GetPosition();
    TellLeaving({potion, target});
    Remove({potion, target});
    // The square is marked for a material, as the first part lands on it.
    square.SetState(Square::State::Material);
    GameHapticManager::PlayPreset(GameHapticPreset::SoftImpact);
    SoundExtension::PlayAudio("SFX_UsePotion");

    Square* free = &square;
    float waiting = 0;
    // The first part takes the target's square, and each later one the nearest that is then empty.
    // With 4 parts and only 2 squares free, two jump onto the board and two wait beside it, with
    // flights after 0 and 0.2 seconds.
    for (const int part : parts) {
        if (free) {
            JumpTo(*free, part, here);
        } else {
            LetWait(part, here, BetweenFlights * waiting++);
        }
        free = Board().GetNearestEmptySquare(&square);
    }
    if (PropsManager* input = PropsManager::Instance.Get()) {
        // The selection is cleared together with its box, so that neither stays on a prop that was
        // used up.
        input->SetSelectedProp(nullptr);
        input->HideSelectedBox();
    }
    BoardEffects::Show("Effect_RestorationPotion_Prop", here);
    BoardChanged();
}

void ToolUse::Report(int toolId) {
    // Without Firebase the use is simply not recorded; the tool works all the same.
    if (GameManager::Firebase)
        GameManager::Firebase->RecordMessageByEvent("Level_Tools_Spend",
                                                    {{"ID", toolId}, {"Num", 1}});
}

void ToolUse::BoardChanged() {
    // Saved before the event, so that listeners act on a board that is already stored.
    Board().SavePropDistributedMap();
    GameManager::Event->Fire(ChessboardLayoutChangeEventArgs{});
}
