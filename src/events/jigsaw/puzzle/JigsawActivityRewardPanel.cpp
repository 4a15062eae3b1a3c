/*
 * Dresses the general chest panel for the puzzle that was just finished. Enter works out the stage
 * from the model, picks the chest's skin and starting place by it, hides the same chest in the
 * strip and then lets ClaimChestPanel play.
 */
#include "events/jigsaw/puzzle/JigsawActivityRewardPanel.h"

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/Transform.h"
#include "events/jigsaw/JigsawActivityModel.h"
#include "events/jigsaw/puzzle/JigsawActivityPanel.h"
#include "events/jigsaw/puzzle/JigsawRewardDisplayArea.h"
#include "ui/GameUIComponent.h"

FIELDS_OF_AFTER(JigsawActivityRewardPanel, ClaimChestPanel, chestStartTransRefs)

namespace {
constexpr ChestScene Opening{.open = "open",
                             .rest = "idle2",
                             .rewards = 0.45f,
                             .effect = -1,
                             .title = ChestTitle::AfterRewards,
                             .arrival = "idle",
                             .startScale = 0.4f};
constexpr int LookOfStage[JigsawActivityModel::StagesShown] = {1, 7, 2, 3, 4, 6, 5};
}  // namespace

JigsawActivityRewardPanel::JigsawActivityRewardPanel() : ClaimChestPanel(Opening) {}

void JigsawActivityRewardPanel::Enter() {
    constexpr int LastChest = JigsawActivityModel::StagesShown;
    const auto& model = JigsawActivityModel::Instance();
    // The model has already moved on, so stage 4 means that puzzle 3 was finished. The clamp keeps
    // the number usable as an index after subtracting 1.
    const int finished = model.Ended() ? LastChest : std::clamp(model.GetStage() - 1, 1, LastChest);
    // Puzzle 2, for example, takes LookOfStage[1], which is 7, and so the skin "look7".
    chest->SetSkin(Format("look{0}", LookOfStage[finished - 1]));
    // Hidden so that the chest isn't seen twice; the puzzle screen may not be open.
    if (const auto* panel = GameManager::UI->GetUIForm<JigsawActivityPanel>())
        panel->jigsawRewardDisplayArea->chests.at(finished - 1)
            ->chestImg->GetObject()
            .SetActive(false);
    chestStartTransRef->SetPosition(chestStartTransRefs.at(finished - 1)->GetPosition());
    ClaimChestPanel::Enter();
}
