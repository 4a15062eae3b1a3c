/*
 * Prepares the chest scene before the shared claim panel plays it. For a stage, the number of
 * completed stages picks the clips, and the stage bar lends its chest picture and position, so the
 * chest seems to leave the bar. For a boost the clips are fixed, and an event tells where the
 * chest starts.
 */
#include "events/kit/screens/EventChestScreens.h"

#include <array>

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/run/StagedEventModel.h"
#include "events/kit/scene/StageBar.h"
#include "framework/core/GameManager.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/forms/UIForm.h"

namespace {
constexpr ChestScene BoostScene{"open",  "idle", 0.6f, -1, ChestTitle::AfterRewards,
                                "idle2", 0.375f};
}

int EventStageChestPanel::ChestNumber(int stage) const {
    // Indexed by completed stages: 2 gives chest 7 and 3 gives chest 2. Beyond the table the
    // number is one less than the stage, so 8 gives 7 and 10 gives 9. A negative stage turns into
    // a huge index and takes that branch too.
    constexpr std::array Numbers{0, 1, 7, 2, 3, 4, 6, 5};
    return static_cast<std::size_t>(stage) < Numbers.size()
               ? Numbers[static_cast<std::size_t>(stage)]
               : stage - 1;
}

void EventStageChestPanel::Enter() {
    const int number = ChestNumber(Event().GetStage());
    // The names are kept in members because ownScene holds only pointers into them; changing a
    // string later would leave its pointer stale. With 2 stages completed the clips are "idle7"
    // and "open7".
    arrival = Format("idle{0}", number);
    open = Format("open{0}", number);
    rest = RestClip(number);
    ownScene = {open.c_str(),
                rest.empty() ? nullptr : rest.c_str(),
                0.45f,
                -1,
                ChestTitle::AfterRewards,
                arrival.c_str(),
                0.4f};
    const UIForm* board = GameManager::UI->GetUIForm(Event().AssetName("MainBoard"));
    // The board, its bar and the bar's chest may each be absent; the chest then keeps its skin and
    // does not jump out of the bar.
    const StageBar* bar = board ? board->GetObject().FindBeneath<StageBar>() : nullptr;
    if (Image* picture = bar ? bar->CompletedChest() : nullptr) {
        if (picture->GetPicture()) chest->SetSkin(picture->GetPicture()->address);
        JumpOutOf(picture->GetObject());
        // The number leaves with the chest. StageBar::ShowStage turns it on again when the bar
        // refreshes after the claim.
        if (bar->stageNumText) bar->stageNumText->GetObject().SetActive(false);
    }
    // Comes last, so that the scene, skin and starting place are set before the base class enters.
    ClaimChestPanel::Enter();
}

EventBoostChestPanel::EventBoostChestPanel() : ClaimChestPanel(BoostScene) {}

void EventBoostChestPanel::OnInit(bool automatic) {
    ClaimChestPanel::OnInit(automatic);
    GameManager::Event->Subscribe<CommonEventArgs>(On(this, &EventBoostChestPanel::OnCommonEvent));
}

void EventBoostChestPanel::OnCommonEvent(const CommonEventArgs& event) {
    // The empty check guards front() below. A first value that is not a Vector2 is ignored, and
    // the start stays where it was.
    if (event.Type != Event().Traits().events.boostBoxPlaced || event.UserDatas.empty()) return;
    if (const auto* box = event.UserDatas.front().As<Vector2>())
        chestStartTransRef->SetPosition(*box);
}
