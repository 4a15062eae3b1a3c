/*
 * Scrolls a strip of portrait cells at an even pace, then slower, and at last swaps it for one
 * standing portrait. The few cells are reused: one that leaves at the top returns at the bottom
 * with the next entry of two pools, portraits and frames. Play fills the pools and lays out the
 * cells, ApplyScroll moves them, AimAt places the result between the fast and the slow part, and
 * Finish shows it.
 */
#include "gifts/twoversustwo/HeadPortraitSlotMachine.h"

#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "player/profile/DTUserPortrait.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "ui/bars/HeadPortrait.h"

FIELDS_OF(HeadPortraitSlotMachine, displayPortrait, nameText, slotReelRoot, content, cells,
          cellHeight, spinDuration, decelerateDuration, spinSpeed, decelerateExtraCells, punchScale,
          punchDuration)

namespace {
float HeightOf(const Ref<HeadPortrait>& cell) {
    return cell->GetTransform().GetLocalPosition().y;
}

void EndWith(std::vector<int>& pool, int id) {
    if (!pool.empty()) pool.pop_back();
    pool.push_back(id);
}
}  // namespace

void HeadPortraitSlotMachine::Play(const MatchedPlayer& result, Action<> stopped) {
    Kill();
    SetName(PlaceholderName);
    displayPortrait->GetObject().SetActive(false);
    slotReelRoot->SetActive(true);
    LayOutCells(result);

    scrolled = 0;
    // The tweens give the whole distance so far, so the step is the difference from the last
    // value: 100 and then 130 moves the strip by 30.
    const auto scrollTo = On(this, [this](float distance) {
        ApplyScroll(distance - std::exchange(scrolled, distance));
    });
    const float fast = std::max(spinSpeed, 1.0f) * std::max(spinDuration, 0.05f);
    // A whole number of cells, which AimAt relies on: 8 of 160 make 1280 units.
    const float slow = cellHeight * static_cast<float>(std::max(decelerateExtraCells, 1));
    playSeq = Sequence(*this)
                  .Append(Motion::Number(*this, 0, fast, spinDuration, scrollTo).Ease(Ease::Linear))
                  .Call(On(this, [=, this] { AimAt(result); }))
                  .Append(Motion::Number(*this, fast, fast + slow, decelerateDuration, scrollTo)
                              .Ease(Ease::OutCubic))
                  .OnComplete(On(this, [=, this] { Finish(result); }))
                  .OnComplete(std::move(stopped))
                  .Unscaled();
}

void HeadPortraitSlotMachine::LayOutCells(const MatchedPlayer& result) {
    BuildPools(result);
    content->SetLocalPosition({0, 0});
    // Five cells stand at rows -2 to 2, four at -2 to 1; row 0 is the window.
    int row = -static_cast<int>(cells.size()) / 2;
    for (const Ref<HeadPortrait>& cell : cells) {
        cell->GetTransform().SetLocalPosition({0, cellHeight * static_cast<float>(row++)});
        cell->GetObject().SetActive(true);
        ApplyPoolItemToCell(*cell);
    }
}

void HeadPortraitSlotMachine::BuildPools(const MatchedPlayer& result) {
    const int count = static_cast<int>(cells.size());
    const int wanted = std::max(count + decelerateExtraCells + 4, 4 * count);
    const DTUserPortrait* table = TableOf<DTUserPortrait>();
    poolPortraits = table ? table->GetRandomDistinctPortraitIDs(wanted) : std::vector<int>{};
    poolFrames = table ? table->GetRandomFrameIDsWithSpecialWeight(wanted) : std::vector<int>{};
    // The result takes the last place, so neither pool is empty and the modulo in
    // ApplyPoolItemToCell has a divisor, even without a table.
    EndWith(poolPortraits, result.portraitID);
    EndWith(poolFrames, result.frameID < 1 ? DTUserPortrait::defaultPortriatFrame : result.frameID);
    poolIndex = 0;
}

void HeadPortraitSlotMachine::ApplyPoolItemToCell(HeadPortrait& cell) {
    cell.Refresh(poolPortraits[poolIndex % poolPortraits.size()],
                 poolFrames[poolIndex % poolFrames.size()]);
    ++poolIndex;
}

// The strip moves up by less than a cell. For each whole one the top cell comes round to the bottom,
// so that the window is never empty.
void HeadPortraitSlotMachine::ApplyScroll(float distance) {
    // A height of zero would keep the loop below from ending.
    if (cells.empty() || cellHeight <= 0.01f) return;
    float y = content->GetLocalPosition().y + distance;
    for (; y >= cellHeight; y -= cellHeight) {
        const auto [bottom, top] = std::ranges::minmax(cells, {}, HeightOf);
        const float freePlace = HeightOf(bottom);
        for (const Ref<HeadPortrait>& cell : cells)
            cell->GetTransform().SetLocalPosition({0, HeightOf(cell) + cellHeight});
        // With five cells of 160, heights -320 to 320 have become -160 to 480, and the one at 480
        // goes to -320. Taking one height off y hides the shift.
        top->GetTransform().SetLocalPosition({0, freePlace});
        ApplyPoolItemToCell(*top);
    }
    content->SetLocalPosition({0, y});
}

// Puts the result on the cell that will stand in the window after the slow cells have passed.
void HeadPortraitSlotMachine::AimAt(const MatchedPlayer& result) {
    // Counts the cells still to enter at the bottom, up to the one that ends on row 0. With 8
    // extra and five cells that is 6: it enters on the sixth turn and rises two rows in the last
    // two.
    const int toCome = std::max(decelerateExtraCells, 1) - static_cast<int>(cells.size()) / 2;
    if (toCome > 0) {
        const std::size_t entry = poolIndex + static_cast<std::size_t>(toCome) - 1;
        poolPortraits[entry % poolPortraits.size()] = result.portraitID;
        poolFrames[entry % poolFrames.size()] = result.frameID;
        return;
    }
    // No new cell would get there in time, so the one already that many rows below the window gets
    // the result.
    const float place = -cellHeight * static_cast<float>(std::max(decelerateExtraCells, 1));
    for (const Ref<HeadPortrait>& cell : cells)
        if (std::abs(HeightOf(cell) - place) < 1) cell->Refresh(result.portraitID, result.frameID);
}

void HeadPortraitSlotMachine::Finish(const MatchedPlayer& result) {
    ShowStanding(result);
    if (punchScale <= 0 || punchDuration <= 0) return;
    Transform& portrait = displayPortrait->GetTransform();
    const Vector2 rest = portrait.GetScale();
    // If Kill cuts the punch short the old scale returns; otherwise the next Finish would take a
    // swollen portrait for its rest.
    Motion::PunchScale(*displayPortrait, rest * punchScale, punchDuration, 6, 0.6f)
        .Unscaled()
        .OnKilled(On(portrait, [&portrait, rest] { portrait.SetScale(rest); }));
}

void HeadPortraitSlotMachine::ResetToPlaceholder() {
    Kill();
    ShowStanding({});
}

void HeadPortraitSlotMachine::ShowStanding(const MatchedPlayer& player) {
    slotReelRoot->SetActive(false);
    displayPortrait->GetObject().SetActive(true);
    displayPortrait->Refresh(player.portraitID, player.frameID);
    SetName(player.name.empty() ? PlaceholderName : player.name);
}

void HeadPortraitSlotMachine::SetName(const std::string& name) {
    if (auto* words = nameText->GetObject().Find<LocalizedText>()) words->SetEnabled(false);
    nameText->SetText(name);
}

void HeadPortraitSlotMachine::Kill() {
    playSeq.Kill();
    // The punch is not part of playSeq and has to be stopped by itself.
    if (displayPortrait) Motion::Kill(*displayPortrait);
}
