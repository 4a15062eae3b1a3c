// The main menu's throw page. One press starts the wheel and a second one stops it; the damage is
// applied at once, and then the hand throws the apple to show it.
#pragma once

#include "events/penguin/PenguinContestModel.h"
#include "events/penguin/screens/PenguinWidgets.h"

class DelayButton;
class PenguinContestWheel;

class PenguinContestConsumeMenu : public PenguinPage {
public:
    Ref<DelayButton> backButton, throwButton;
    Ref<PenguinContestWheel> wheel;
    Ref<Transform> throwGuideRangeRef;
    Ref<PenguinFighter> opponent;
    Ref<Skeleton> playerSkeleton, handSkeleton;
    Ref<Transform> appleRoot;
    std::vector<Ref<Skeleton>> pointerSkeletons;  // by segment of the wheel
    std::vector<Ref<Transform>> segmentNums;
    Ref<Text> throwScoreText;
    HAS_FIELDS

    // `onReturn` runs when the round is decided or the score is spent.
    void Open(Action<> onReturn);
    void BeginThrowGuide();
    // Fades it in or out. While it does so, the button takes no touches.
    void SetBackButtonActive(bool isActive);
    bool IsThrowing() const { return attackResolved; }
    bool CanShowInfo() const;  // not while the pointer swings

    void LateInFrame() override;

private:
    void PrepareThrow();
    void ShowScore();
    void OnThrowButtonClicked();
    void ResolveThrow();
    void HighlightSegment(int segment, Action<> done);
    void PlayHandAndApple(Action<> landed);
    void PlayOpponentHit(int damage, DuelResult result);
    void FinishThrow(DuelResult result);
    float HandHeight() const;

    Action<> returnToMain;
    bool attackResolved = false;
    bool isBackButtonActive = true;
    // While the hand winds up, the apple goes down with it.
    bool appleDipping = false;
    float handDipOriginY = 0;
    double swingBegan = 0;
    std::optional<Vector2> appleHome;
};
