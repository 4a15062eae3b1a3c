// The puzzle screen. JigsawBoard plays the pieces; when the last one is placed this screen leads
// through the celebration: the whole picture, the stage's chest, the picture held up, and then the
// next puzzle or the farewell.
#pragma once

#include <string>

#include "engine/draw/Picture.h"
#include "ui/popups/Popup.h"
#include "ui/tutorials/ActivityTutorialBase.h"

class JigsawBoard;
class JigsawPuzzlePicDisplayer;
class JigsawRewardDisplayArea;
class Skeleton;
class Text;

class JigsawActivityTutorial : public ActivityTutorialBase {};

class JigsawActivityPanel : public Popup {
public:
    Ref<JigsawBoard> board;
    Ref<Text> itemNumText;
    Ref<JigsawRewardDisplayArea> jigsawRewardDisplayArea;
    Ref<JigsawPuzzlePicDisplayer> jigsawPuzzlePicDisplayer;
    Ref<Skeleton> stageFinishEffect;
    // Picture addresses: of a stage, which {0} stands for, and of the empty puzzle.
    std::string mainSprite, puzzleBgSprite;
    HAS_FIELDS

    void OnPopUpAnimCompleted() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

private:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void OnTimeOver() override {}

    PicturePtr StagePicture(int stage) const;
    void ShowPuzzle(bool animate);
    void OnPiecePlaced();

    // Blocks touches while `motion` plays.
    void Play(Tween motion, void (JigsawActivityPanel::*afterwards)());
    void CelebrateStage(int stage);
    void PresentChest();
    void HoldPictureUp();
    void AnimAfterDisplayPic();
    void ShowNextPuzzle();

    bool isCelebrating = false;
};
