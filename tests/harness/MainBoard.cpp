/*
 * Arranges and reads the main board of a running game, mostly by calling the game's own
 * components; only opening the board and the trial drag use the finger. Opening, clearing, setting
 * a level and placing a prop end with a frame, so that the next call meets a game that has taken
 * the change in. The two descriptions of the board only read, and let no time pass.
 */
#include "tests/harness/MainBoard.h"

#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "player/PlayerDataComponent.h"
#include "player/level/DTMergePlayerLevel.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "tests/harness/GameRun.h"

namespace {
bool IsFree() {
    return !GameManager::UI->GlobalMaskPanelIsShown();
}
bool IsOpen() {
    return GameManager::UI->IsShown<MergeMainBoard>();
}
void Empty(const Square& square) {
    if (PropLogic* prop = square.GetFilledProp()) GameManager::Merge->ReleaseProp(prop, true);
    GameManager::Merge->SavePropDistributedMap();
}

// A generator or instrument that the player knows brings no popup.
void SkipPresentation(int propId) {
    using enum PropType;
    const MergePropData* row = TableOf<DTMergePropData>()->GetDataRow(propId, true);
    if (row && (row->IsCookingInstrument() || row->propType == Generator_2 ||
                row->propType == ChangeToOtherProp_3 || row->propType == AutoGenerator_5))
        GameManager::PlayerData->SetPropHasGenerated(propId);
}

std::string LookOf(const PropLogic* prop) {
    if (!prop) return ".";
    // The first match decides: a cloud or a box hides the name, and a prop both in a web and in a
    // bubble shows as "#".
    if (prop->IsLevelRestricted()) return "cloud";
    if (prop->attachmentId == MainBoard::Box) return "box";
    const std::string& name = prop->propData->AssetName;
    if (prop->attachmentId == MainBoard::Web) return "#" + name;
    return prop->isInBubble ? "(" + name + ")" : name;
}
}  // namespace

void MainBoard::Open(GameRun& game) {
    // One try waits up to half a second of game time, and taps only while the board is not shown;
    // twenty tries make about ten seconds. A missing button ends it at once, since TapOn throws.
    const auto opened = [&] {
        if (!IsOpen() && IsFree()) game.TapOn("playButton");  // a cover may still be leaving
        return game.Until([] { return IsOpen() && IsFree(); }, 0.5);
    };
    for (int tries = 0; tries < 20; ++tries)
        if (opened()) return game.Frame();
    throw std::runtime_error("the board does not open");
}

Square& MainBoard::At(int row, int column) {
    Square* square = GameManager::Merge->GetSquare(row, column);
    if (!square) throw std::runtime_error("there is no such square, or no board is open");
    return *square;
}

Vector2 MainBoard::PointOf(int row, int column) {
    return GameRun::PointOf(At(row, column).GetObject());
}

Ref<PropLogic> MainBoard::Put(GameRun& game, int propId, int row, int column, int attachmentId) {
    Square& square = At(row, column);
    Empty(square);
    // Id 0 only clears the square, and runs no frame.
    if (propId == 0) return nullptr;
    // Marked before the prop is made, so that its making already finds it known.
    SkipPresentation(propId);
    MergeComponent::NewProp from;
    from.propId = propId;
    from.square = &square;
    from.position = square.GetTransform().GetPosition();
    from.attachmentId = attachmentId;
    const Ref<PropLogic> prop = GameManager::Merge->GenerateProp(from);
    game.Until([] { return GameManager::Merge->CheckAllPropLogicIsLoadedFinished(); });
    game.Frame();
    return prop;
}

void MainBoard::Clear(GameRun& game) {
    for (const Square* square : GameManager::Merge->GetSquares().All()) Empty(*square);
    game.Frame();
}

bool MainBoard::TakesDrags(GameRun& game) {
    constexpr int Bread = 101581;
    Put(game, Bread, 4, 3);
    Put(game, 0, 4, 4);
    game.Drag(PointOf(4, 3), PointOf(4, 4));
    game.Pass(0.5);
    const PropLogic* moved = At(4, 4).GetFilledProp();
    return moved && moved->propId == Bread;
}

int MainBoard::ExpOfLevel(int level) {
    return TableOf<DTMergePlayerLevel>()->GetExpOfLevel(level);
}

void MainBoard::SetLevel(GameRun& game, int level) {
    PlayerDataComponent& player = *GameManager::PlayerData;
    // For level 3 this claims levels 1 and 2, and leaves 3 itself unclaimed.
    for (int passed = 1; passed < level; ++passed) player.SetTargetLevelRewardIsClaimed(passed);
    player.SetExp(ExpOfLevel(level));
    player.SetAnimLevel(level);
    GameManager::Event->Fire(ExpNumRefreshEventArgs{});
    if (IsOpen()) GameManager::UI->GetUIForm<MergeMainBoard>()->ExternalCheckObservedBoxBreakLv();
    game.Frame();
}

std::string MainBoard::Text() {
    std::string text;
    for (const Square* square : GameManager::Merge->GetSquares().All()) {
        if (!square->GetFilledProp()) continue;
        // The first prop goes without the separator; an empty board gives an empty text.
        text += Format(text.empty() ? "{0} at {1},{2}" : "; {0} at {1},{2}",
                       square->GetFilledProp()->propId, square->row, square->col);
    }
    return text;
}

// Walks the squares twice: first to find the widest look of each column, then to pad the others to
// it.
std::string MainBoard::Picture() {
    const std::vector<Square*> squares = GameManager::Merge->GetSquares().All();
    std::array<std::size_t, MergeMainBoard::Columns> widths{};
    for (const Square* square : squares)
        widths[square->col] = std::max(widths[square->col], LookOf(square->GetFilledProp()).size());
    std::string picture;
    for (const Square* square : squares) {
        std::string look = LookOf(square->GetFilledProp());
        // With "box" as the widest look, a column takes four characters, so "." gets three spaces.
        // The last column needs no padding, as nothing follows it.
        if (square->col + 1 < MergeMainBoard::Columns) look.resize(widths[square->col] + 1, ' ');
        // Relies on the squares coming row by row: column 0 opens a new line, for the first row
        // too.
        picture += square->col == 0 ? "\n" + look : look;
    }
    return picture + "\n";
}
