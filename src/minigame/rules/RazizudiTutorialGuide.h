// The eight steps of the guide level, and what the player may do in each. Between two steps nothing
// is allowed until CommitPendingStep; a guide that is not active allows everything.
#pragma once

#include <string>
#include <vector>

class RazizudiGame;

class RazizudiTutorialGuide {
public:
    enum class StepMode { None = 0, PlaceCat = 1, MarkCells = 2, FreePlay = 3, Confirm = 4 };
    enum class FingerHintMode { None = 0, DoubleTap = 1, Swipe = 2 };
    struct Step {
        StepMode Mode = StepMode::None;
        std::string MessageKey{}, SubMessageKey{}, ConfirmButtonKey{};
        std::vector<int> AllowedCells{};  // a mark step ends when all of them are marked
        std::vector<int> MirrorCells{};   // lifted out of the mask too, without a frame
        bool UseMaskOverlay = true;
        FingerHintMode FingerHint = FingerHintMode::None;
        std::vector<int> FingerPathCells{};
        float TransitionDelay = 0.4f;  // until the next step
    };

    explicit RazizudiTutorialGuide(const RazizudiGame& game) : game(game) {}

    // Throws when the game's level is not the one that the steps were written for.
    void Begin();
    void End() { isActive = false; }
    bool IsActive() const { return isActive; }
    const Step& CurrentStep() const;  // while an entry is pending: the one that comes
    StepMode CurrentMode() const;
    bool CanPlaceCat(int cell) const;
    bool CanMark(int cell) const;

    // After a move: completes the step if the board now shows what it asks for.
    bool TryAdvance();
    // The confirm button; the last step ends the guide.
    bool TryNotifyConfirm();
    float PendingStepTransitionDelay() const;
    void CommitPendingStep() { isPending = false; }

private:
    bool IsAllowed(int cell) const;
    void AdvanceStep();

    const RazizudiGame& game;
    bool isActive = false, isPending = false;
    std::size_t stepIndex = 0;
};
