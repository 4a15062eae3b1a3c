/*
 * Shows how a prop opens a step of the farm's lock. Deliver waits a moment, gives way to a stage
 * bar that is busy, and otherwise sends a copy of the prop through the strip and on to the lock. A
 * skin with a panel can show the prop there first, and the tap that closes the panel starts the
 * same flight.
 */
#include "events/farm/FarmActivityBoardLock.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/farm/FarmActivityModel.h"
#include "events/kit/board/CopyFlight.h"
#include "events/kit/board/LiveBoard.h"
#include "events/kit/scene/EventMainBoard.h"
#include "events/kit/scene/MainSeriesStrip.h"
#include "events/kit/scene/NewPropGenerator.h"
#include "events/kit/scene/StageBar.h"
#include "events/kit/scene/StagedMainBoard.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "player/items/ItemIcons.h"
#include "ui/buttons/DelayButton.h"

// Only level4Panel is tested before use, so a skin that has it needs the other four as well.
FIELDS_OF_AFTER(FarmActivityBoardLock, BoardLock, level4Panel | MayBeMissing,
                lv4PanelRoot | MayBeMissing, lv4PanelPropImg | MayBeMissing,
                lv4PanelBlackBg | MayBeMissing, lv4Clicker | MayBeMissing)

void FarmActivityBoardLock::OnInit() {
    BoardLock::OnInit();
    if (level4Panel) level4Panel->SetActive(false);
}

// The same merge may complete a stage or a boost, which is presented first.
void FarmActivityBoardLock::Deliver(PropLogic& prop) {
    // Everything about the prop is read now, because the delayed step must not rely on the prop
    // still being there.
    const int propID = prop.propId;
    const Vector2 square = LiveBoard::PositionOf(prop);
    // With level 6 shown, a prop of level 5 flies from its square at once. One of level 7 gets no
    // start, so that FarmActivityUnlockDisplayer can wait for the score first.
    const bool isInStrip = Event().LevelOf(propID) <= Board().unlockDisplayer->DisplayedLevel();
    After(0.05f, On(this, [=, this] {
              const StageBar& bar = *static_cast<StagedMainBoard&>(Board()).stageProgressBar;
              if (bar.IsPlaying() || bar.delayForClaim) return CancelUnlock();
              FlyThroughStrip(propID, isInStrip ? std::optional(square) : std::nullopt,
                              {.rest = 0.25f});
          }));
}

void FarmActivityBoardLock::FlyThroughStrip(int propID, std::optional<Vector2> start,
                                            const CopyFlight& toLock) {
    const float seconds = Board().unlockDisplayer->OnNewMainSeriesPropGot(propID, start);
    // The strip tells how long its own flight takes; the copy rests there a quarter of a second
    // more.
    After(seconds + 0.25f, On(this, [=, this] {
              // Asked for after the wait, since the strip may have moved in the meantime.
              FlyToLock(propID, Board().unlockDisplayer->GetPropImagePos(propID), toLock);
          }));
}

void FarmActivityBoardLock::OnStepOpened(int step) {
    Event().Report("Unlock", {{"TargetID", step}, FarmActivityModel::Instance().CircleNum()});
}

void FarmActivityBoardLock::ShowLv4Panel(int propID) {
    // A second call while an unlock is playing is ignored.
    if (!level4Panel || IsPlaying()) return;
    SetUnlocking(true);
    level4Panel->SetActive(true);
    lv4Picture.Load(*lv4PanelPropImg, GameUtility::GetPropIcon(propID));
    lv4Clicker->OnInit(On(Showing(), [=, this] { HideLv4Panel(propID); }));
    lv4PanelRoot->SetScale(0.4f);
    lv4PanelBlackBg->SetAlpha(0.4f);
    // Input is given back only after the panel has grown, so that the tap can reach lv4Clicker.
    NewSequence()
        .Append(Motion::Scale(*lv4PanelRoot, 1, 0.2f))
        .Join(Motion::Fade(*lv4PanelBlackBg, 1, 0.1f))
        .Call(On(this, [this] { Showing().Unmask(UnlockMask()); }));
}

void FarmActivityBoardLock::HideLv4Panel(int propID) {
    // Set again, because ShowLv4Panel lifted the mask for the tap.
    SetUnlocking(true);
    NewSequence().Append(Motion::Scale(*lv4PanelRoot, 0.4f, 0.2f)).Call(On(this, [this] {
        level4Panel->SetActive(false);
    }));
    FlyThroughStrip(propID, lv4PanelPropImg->GetTransform().GetPosition(),
                    {.startScale = 0.75f, .endScale = 0.6f, .bursts = false});
}
