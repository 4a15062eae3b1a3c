/*
 * Takes won props from the player's waiting list to the board. A caller lists the kinds, asks
 * FindSquare for a landing place, and hands that square to Place, which takes one prop off the
 * list, generates it on the board and then sets off guides and the task. Nothing is remembered
 * here between calls: the list belongs to the player data and the squares to the board.
 */
#include "merge/orders/units/WaitingProps.h"

#include <algorithm>

#include "framework/sound/SoundExtension.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TaskPassFront.h"
#include "player/fronts/TutorialFront.h"
#include "tables/props/DTMergePropData.h"
#include "ui/UIExtension.h"

namespace {
constexpr int FullBatteryID = 100774;

void Explain(PropType type, int propId, Transform& square) {
    using enum MergeGuideType;
    TutorialFront& guide = TutorialFront::Get();
    if (propId == FullBatteryID) guide.CheckAndShow(MergeGuide_45_0, {.at = &square});
    if (type == PropType::WildCard_30) guide.CheckAndShow(MergeGuide_47_0, {.at = &square});
    if (type == PropType::RestorationPotion_34)
        guide.CheckAndShow(MergeGuide_49_0, {.at = &square});
    // Tried for every prop, after the guides that depend on its id or type.
    guide.CheckAndShow(MergeGuide_56_0);
}

Square* Seek(int propId) {
    Square* near = GameManager::Merge->FindABetterPropGenerateSquare(nullptr, propId);
    return near ? near : GameManager::Merge->GetRandomEmptySquare();
}

// `cover` is larger than a square.
bool Hides(const Transform& cover, const Square& square) {
    // One covered corner is enough. Testing corners alone works because of the cover's size: a
    // smaller one could lie inside a square and touch none of them.
    Vector2 corners[4];
    square.GetTransform().GetWorldCorners(corners);
    return std::ranges::any_of(
        corners, [&](Vector2 corner) { return cover.GetRect().Contains(cover.ToLocal(corner)); });
}

Square* SeekClearOf(const Transform& cover, int propId) {
    std::vector<Square*> hidden = GameManager::Merge->GetSquares().All();
    // The search itself knows nothing of a cover, so the free squares under it are reserved while
    // it runs. Squares that were not free stay out of the list, or the second loop would clear
    // reservations that were not made here.
    std::erase_if(
        hidden, [&](const Square* square) { return !square->IsFree() || !Hides(cover, *square); });
    for (Square* square : hidden) square->SetReserved(true);
    // No return may come between the two loops, or the covered squares would stay reserved.
    Square* found = Seek(propId);
    for (Square* square : hidden) square->SetReserved(false);
    return found;
}
}  // namespace

std::vector<WaitingProps::Kind> WaitingProps::List() {
    std::vector<int> counts;
    const std::vector<int> ids = GameManager::PlayerData->GetSortedWaitingPropList(counts);
    std::vector<Kind> kinds;
    for (std::size_t i = 0; i < ids.size(); ++i) {
        // An id that comes again is added to its first entry and keeps that place: ids 7, 9, 7
        // with counts 2, 1, 3 give five of 7, then one of 9. An id without a count stands for one
        // prop.
        auto kind = std::ranges::find(kinds, ids[i], &Kind::propId);
        if (kind == kinds.end()) kind = kinds.insert(kind, {ids[i]});
        kind->count += i < counts.size() ? counts[i] : 1;
    }
    return kinds;
}

Square* WaitingProps::FindSquare(int propId, Vector2 from, const Transform* cover) {
    Square* square = cover ? SeekClearOf(*cover, propId) : nullptr;
    // A square under the cover is still better than none, so the second search ignores the cover.
    // Only if that fails too is the board reported as full.
    if (!square) square = Seek(propId);
    if (!square) UIExtension::ShowWeakHint("Merge.BoardFull", from + Vector2(0, 0.1f));
    return square;
}

void WaitingProps::Place(int propId, Square& square, Vector2 from, Action<Prop*> shown) {
    SoundExtension::PlayAudio("SFX_ClickGenerator");
    GameManager::PlayerData->RemoveFirstPropWithID(propId);
    const Ref<PropLogic> prop = GameManager::Merge->GenerateProp(
        {.propId = propId,
         .square = &square,
         .position = from,
         .movementState = PropMovementState::NewBouncing,
         .onSpawnPropComplete = Always([=](Prop& view) { shown(&view); })});
    // Without a prop no view will come to report, so the caller is told here, and neither guide
    // nor task hears of it. Otherwise `shown` is left to the spawn callback.
    if (!prop) return shown(nullptr);
    Explain(prop->propData->propType, propId, square.GetTransform());
    TaskPassFront::Get().UpdateTask101(propId);
}

void WaitingProps::ClearSelection() {
    // The board's manager may not exist when this is called, and then there is no selection to
    // clear.
    if (!PropsManager::Instance) return;
    PropsManager::Instance->SetSelectedProp(nullptr);
    PropsManager::Instance->HideSelectedBox();
}
