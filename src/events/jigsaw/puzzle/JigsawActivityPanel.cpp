/*
 * Ties the model, the board, the chest strip and the large picture together. The board reports
 * each placement through onPiecePlaced; if that finishes the stage, a chain of steps starts:
 * picture and effect, reward panel, picture held up, a tap, and then the next puzzle or the end.
 * Play links the animated steps and masks touches during each. isCelebrating holds back the
 * board's hints until ShowPuzzle lays out a puzzle again.
 */
#include "events/jigsaw/puzzle/JigsawActivityPanel.h"

#include "engine/base/Format.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "events/jigsaw/JigsawActivityModel.h"
#include "events/jigsaw/puzzle/JigsawBoard.h"
#include "events/jigsaw/puzzle/JigsawPuzzlePicDisplayer.h"
#include "events/jigsaw/puzzle/JigsawRewardDisplayArea.h"
#include "events/kit/panels/OverBoard.h"
#include "framework/sound/SoundExtension.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/RewardManager.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Dusk.h"
#include "ui/popups/FormChain.h"

FIELDS_OF_AFTER(JigsawActivityPanel, Popup, board, itemNumText, jigsawRewardDisplayArea,
                jigsawPuzzlePicDisplayer, stageFinishEffect, mainSprite, puzzleBgSprite)

namespace {
using Panel = JigsawActivityPanel;

JigsawActivityModel& Model() {
    return JigsawActivityModel::Instance();
}
}  // namespace

// The entrances are there before a run has started; the first look at the puzzle starts it.
bool JigsawActivityPanel::CanOpen() {
    Model().StartActivity();
    return !Model().Ended();
}

void JigsawActivityPanel::OnOpen(const Value&) {
    OverBoard::KeepSquaresOff(Showing());
    // Comes before ShowPuzzle, which lays out whatever the model holds at that moment.
    Model().FixJigsawPuzzleLost();
    ShowPuzzle(false);
    board->onPiecePlaced = On(this, &Panel::OnPiecePlaced);
    jigsawRewardDisplayArea->OnInit();
    jigsawPuzzlePicDisplayer->Reset();
    // The picture stays up until this tap, and the rest of the celebration hangs on it.
    Bind(jigsawPuzzlePicDisplayer->fullscreenClicker, On(this, [this] {
             Play(jigsawPuzzlePicDisplayer->PicLeaveTween(), &Panel::AnimAfterDisplayPic);
         }));
    CountDownTo(Model().GetEndTime());
}

void JigsawActivityPanel::OnPopUpAnimCompleted() {
    TutorialFront::Get().CheckAndShow(MergeGuideType::JigsawActivity_A1_G1_S1,
                                      {.at = board->availablePiecesAreaRect,
                                       .area = board->piecesRoot,
                                       .other = &jigsawRewardDisplayArea->GetTransform(),
                                       .owner = &Showing()});
}

void JigsawActivityPanel::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    Popup::OnUpdate(elapseSeconds, realElapseSeconds);
    // Hints wait while a tutorial or guide step is on screen, so that two pointers never compete.
    // The board is still updated, since a dragged piece must follow the finger.
    const bool isExplaining =
        (tutorial && tutorial->IsActive()) || TutorialFront::Get().HasCurrentStep();
    board->OnUpdate(realElapseSeconds, !isExplaining && !isCelebrating);
}

void JigsawActivityPanel::OnRelease() {
    board->Clear();
    jigsawRewardDisplayArea->OnRelease();
    Popup::OnRelease();
}

void JigsawActivityPanel::OnCloseClicked() {
    // While a piece is under the finger the close button does nothing.
    if (!board->IsDragging()) HideThisForm();
}

// A run with more stages than pictures shows them again.
PicturePtr JigsawActivityPanel::StagePicture(int stage) const {
    // Stages count from 1, hence the shift down and up again: with seven pictures, stage 8 gives 7
    // % 7 + 1 = 1, the first one.
    return Pictures::Find(Format(mainSprite, (stage - 1) % JigsawActivityModel::StagesShown + 1));
}

void JigsawActivityPanel::ShowPuzzle(bool animate) {
    isCelebrating = false;
    stageFinishEffect->GetObject().SetActive(false);
    board->RearrangePiecesOnPuzzle(StagePicture(Model().GetStage()), Pictures::Find(puzzleBgSprite),
                                   animate);
    itemNumText->SetText(std::to_string(Model().GetItemNum()));
}

void JigsawActivityPanel::OnPiecePlaced() {
    // Read before the check below, which moves the model on to the next stage; the celebration
    // needs the one just finished.
    const int stage = Model().GetStage();
    itemNumText->SetText(std::to_string(Model().GetItemNum()));
    if (!Model().CheckStageFinishedAndEnterNextStage()) return;
    if (Model().Ended()) FormChain::ShowAfter(*this, Model().Skinned("JigsawActivityEndPanel"));
    CelebrateStage(stage);
}

void JigsawActivityPanel::Play(Tween motion, void (Panel::*afterwards)()) {
    Showing().Mask(GlobalMaskReason::JigsawActivityAnim);
    // The mask is lifted before `afterwards` runs, because that step may call Play again and set
    // the same mask anew. A null `afterwards` ends the chain here.
    Showing().Own(motion.OnComplete(On(this, [this, afterwards] {
        Showing().Unmask(GlobalMaskReason::JigsawActivityAnim);
        if (afterwards) (this->*afterwards)();
    })));
}

void JigsawActivityPanel::CelebrateStage(int stage) {
    isCelebrating = true;
    const auto cheer = [this, stage] {
        stageFinishEffect->GetObject().SetActive(true);
        stageFinishEffect->PlayClip("active");
        // After the end of the run the strip goes to its last chest, whatever the stage number.
        jigsawRewardDisplayArea->SlideTo(Model().Ended() ? JigsawActivityModel::StagesShown : stage,
                                         true);
    };
    Play(
        jigsawPuzzlePicDisplayer->PicAppearTween(StagePicture(stage)).Call(On(this, cheer)).Wait(1),
        &Panel::PresentChest);
}

void JigsawActivityPanel::PresentChest() {
    // The celebration resumes when the reward panel reports back.
    RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::JigsawActivityRewardPanel,
                                                 On(Showing(), [this] { HoldPictureUp(); }));
}

void JigsawActivityPanel::HoldPictureUp() {
    jigsawRewardDisplayArea->RefreshChestsStatus();
    // The picture still covers the puzzle at this point, so the pieces vanish unseen before it is
    // lifted away.
    board->Clear();
    Play(jigsawPuzzlePicDisplayer->PicFocusTween(), nullptr);
}

void JigsawActivityPanel::AnimAfterDisplayPic() {
    // With no next puzzle to show, the screen closes, and the farewell that OnPiecePlaced queued
    // can follow.
    if (Model().Ended()) {
        Dusk::AwaitAfter(*this);
        return HideThisForm();
    }
    Play(Sequence(*this).Wait(0.2f), &Panel::ShowNextPuzzle);
}

void JigsawActivityPanel::ShowNextPuzzle() {
    // The new pieces are laid out first; PieceAppearTween then covers them at once with the empty
    // puzzle and fades to reveal them.
    ShowPuzzle(true);
    jigsawRewardDisplayArea->SlideTo(Model().GetStage(), true);
    Play(jigsawPuzzlePicDisplayer->PieceAppearTween(Pictures::Find(puzzleBgSprite)), nullptr);
}
