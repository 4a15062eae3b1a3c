/*
 * Presents a guide step in two halves: ShowMessages sets the texts and the confirm button,
 * ShowMaskAndFinger lights the step's cells and starts the gesture. BeginTransitionTo clears the
 * previous step with fades, and HideImmediate drops everything at once. The boxes, the finger and
 * the mask each kill their own earlier tween before they start another, so a call may come in the
 * middle of an animation.
 */
#include "minigame/board/RazizudiTutorialView.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "minigame/board/RazizudiBoardView.h"
#include "minigame/board/RazizudiCellCopies.h"
#include "services/language/LocalizedText.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF(RazizudiTutorialMessageBox, message)
FIELDS_OF(RazizudiTutorialFingerGuide, fingerAnim)
FIELDS_OF(RazizudiTutorialView, tutorialTopMsgBox, tutorialBottomMsgBox, tutorialMaskOverlay,
          maskCells, tutorialFingerGuide, tutorialConfirmButton, confirmLabel)

namespace {
constexpr float MsgFadeDuration = 0.2f, MsgSettleDuration = 2.f / 15;
constexpr float MsgScaleFrom = 0.6f, MsgScalePeak = 1.05f;
constexpr float SwipeStartDelay = 0.15f, SwipeSegmentDuration = 0.3f, SwipeSegmentInterval = 0.1f;
constexpr float SwipeEndPause = 0.15f, SwipeFadeDuration = 0.2f, SwipeLoopInterval = 0.35f;
constexpr float MaskFadeDuration = 0.12f;
}  // namespace

// ---- A message box

void RazizudiTutorialMessageBox::Show(const std::string& term) {
    // Stores the new term and compares it with the old one in one go. A repeated term leaves the
    // running animation alone, and an empty term on a box that is already hidden ends here too.
    if (std::exchange(shownTerm, term) == term) return;
    running.Kill();
    GroupAlpha& group = GetObject().FindOrAdd<GroupAlpha>();
    if (term.empty()) {
        // The object has to stay active while it fades, so it is switched off only when the
        // sequence completes.
        running = Sequence(*this)
                      .Append(Motion::Fade(group, 0, MsgFadeDuration))
                      .Join(Motion::Scale(*this, MsgScaleFrom, MsgFadeDuration).Ease(Ease::InQuad))
                      .OnComplete(On(this, &RazizudiTutorialMessageBox::HideImmediate));
        return;
    }
    GetObject().SetActive(true);
    message->SetTerm(term);
    group.alpha = 0;
    GetTransform().SetScale(MsgScaleFrom);
    // Fades in while growing from 0.6 to 1.05 in 0.2 s, then settles to 1 in a further 2/15 s.
    running = Sequence(*this)
                  .Append(Motion::Fade(group, 1, MsgFadeDuration))
                  .Join(Motion::Scale(*this, MsgScalePeak, MsgFadeDuration))
                  .Append(Motion::Scale(*this, 1, MsgSettleDuration).Ease(Ease::Linear));
}

void RazizudiTutorialMessageBox::HideImmediate() {
    running.Kill();
    shownTerm.clear();
    GetObject().SetActive(false);
}

// ---- The finger

void RazizudiTutorialFingerGuide::ShowAt(Vector2 point) {
    swipe.Kill();
    GetObject().SetActive(true);
    GetTransform().SetPosition(point);
    // A swipe ends with the finger faded out, or may be killed halfway through that fade, so the
    // alpha is restored here for every gesture.
    fingerAnim->SetAlpha(1);
}

void RazizudiTutorialFingerGuide::ShowDoubleTap(Vector2 point) {
    ShowAt(point);
    fingerAnim->PlayClip("appear2");
    fingerAnim->Queue("click2", true);
}

void RazizudiTutorialFingerGuide::ShowSwipe(const std::vector<Vector2>& points) {
    // Needs at least one point. With a single point the loop below adds no move, and the finger
    // just waits, fades and starts again.
    ShowAt(points.front());
    fingerAnim->PlayClip("active1");
    Sequence way(*this);
    for (std::size_t next = 1; next < points.size(); ++next) {
        way.Wait(next == 1 ? SwipeStartDelay : SwipeSegmentInterval);
        way.Append(Motion::Move(*this, points[next], SwipeSegmentDuration));
    }
    // Completion calls ShowSwipe again, which is what makes the gesture loop until Hide kills it.
    // The points are captured by copy because the caller's vector may be gone by then. With three
    // points a round lasts 0.15 + 0.3 + 0.1 + 0.3 + 0.15 + 0.2 + 0.35 = 1.55 s.
    swipe = way.Wait(SwipeEndPause)
                .Call(On(this, [this] { fingerAnim->PlayClip("active2"); }))
                .Append(Motion::Fade(*fingerAnim, 0, SwipeFadeDuration))
                .Wait(SwipeLoopInterval)
                .OnComplete(On(this, [this, points] { ShowSwipe(points); }));
}

void RazizudiTutorialFingerGuide::Hide() {
    swipe.Kill();
    GetObject().SetActive(false);
}

// ---- The whole

void RazizudiTutorialView::ShowMessages(const Step& step) {
    tutorialTopMsgBox->Show(step.MessageKey);
    tutorialBottomMsgBox->Show(step.SubMessageKey);
    tutorialConfirmButton->GetObject().SetActive(!step.ConfirmButtonKey.empty());
    confirmLabel->SetTerm(step.ConfirmButtonKey);
}

void RazizudiTutorialView::ShowMaskAndFinger(const Step& step, const RazizudiBoardView& board,
                                             const RazizudiGame& game) {
    // A step without a mask gets no finger either, whatever its FingerHint says.
    if (!step.UseMaskOverlay) return;
    maskCells->Clear();
    for (const int cell : step.AllowedCells)
        if (auto* copy = maskCells->Add(cell, board, game)) copy->PlayTutorialHint();
    // Mirror cells are lit like the allowed ones but play no hint.
    for (const int cell : step.MirrorCells) maskCells->Add(cell, board, game);
    FadeMask(1);

    std::vector<Vector2> path;
    for (const int cell : step.FingerPathCells)
        path.push_back(board.Cell(cell).GetTransform().GetPosition());
    // Both gestures read the first point, so a step with a finger hint must list at least one path
    // cell.
    if (step.FingerHint == RazizudiTutorialGuide::FingerHintMode::DoubleTap)
        tutorialFingerGuide->ShowDoubleTap(path.front());
    if (step.FingerHint == RazizudiTutorialGuide::FingerHintMode::Swipe)
        tutorialFingerGuide->ShowSwipe(path);
}

void RazizudiTutorialView::BeginTransitionTo(const Step& next) {
    // The copied cells are not cleared here: they stay under the fading mask until the next masked
    // step or HideImmediate removes them.
    if (!next.UseMaskOverlay) FadeMask(0);
    tutorialFingerGuide->Hide();
    ShowMessages({});
}

void RazizudiTutorialView::FadeMask(float alpha) {
    Motion::Kill(*tutorialMaskOverlay);
    Motion::Fade(*tutorialMaskOverlay, alpha, MaskFadeDuration);
}

void RazizudiTutorialView::HideImmediate() {
    tutorialTopMsgBox->HideImmediate();
    tutorialBottomMsgBox->HideImmediate();
    tutorialConfirmButton->GetObject().SetActive(false);
    tutorialFingerGuide->Hide();
    Motion::Kill(*tutorialMaskOverlay);
    tutorialMaskOverlay->alpha = 0;
    maskCells->Clear();
}
