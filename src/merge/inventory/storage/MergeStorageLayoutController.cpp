/*
 * Scales and places the top, middle and bottom parts for the present canvas size. Refresh does
 * nothing until the size changes or dirty is set; then it sizes the top, aligns the bottom and
 * last fits the middle into the gap between them. AlignBottom copies positions from the main
 * board, and dirty stays set while that board's layout is not ready.
 */
#include "merge/inventory/storage/MergeStorageLayoutController.h"

#include "engine/scene/SceneObject.h"
#include "merge/ui/board/MergeBoardLayoutProfile.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "ui/widgets/screen/SafeArea.h"

FIELDS_OF(MergeStorageLayoutController, layoutTop, layoutMiddle, layoutBottomContent,
          layoutBottomInfo, layoutLeftButton, layoutRightButton, adaptBottomLayout)

void MergeStorageLayoutController::WhenCreated() {
    // Taken before any alignment has moved the parts; AlignBottom puts them back by the same
    // index, so the order in BottomParts matters to both.
    std::ranges::transform(BottomParts(), bottomHomes.begin(), &Transform::GetAnchoredPosition);
}

void MergeStorageLayoutController::SetBottomAlignment(bool on) {
    dirty |= std::exchange(adaptBottomLayout, on) != on;
}

std::array<Transform*, 3> MergeStorageLayoutController::BottomParts() const {
    return {layoutBottomContent.Get(), layoutLeftButton.Get(), layoutRightButton.Get()};
}

void MergeStorageLayoutController::RefreshBeforeShow() {
    if (auto* area = GetObject().FindAbove<SafeArea>()) area->Refresh();
    dirty = true;
    Refresh();
}

void MergeStorageLayoutController::Refresh() {
    const Vector2 canvas = GetTransform().GetSize();
    if (!dirty && canvas == appliedCanvasSize) return;
    appliedCanvasSize = canvas;
    const auto profile = MergeBoardLayoutProfile::Calculate(canvas);
    layoutTop->SetScale(profile.TopScale);
    // The width is divided by the scale so that the top still spans the canvas: at 1200 wide and
    // scale 1.2 it is set to 1000.
    layoutTop->SetWidth(canvas.x / profile.TopScale);
    layoutBottomInfo->SetScale(adaptBottomLayout ? profile.BottomInfoScale : 1);
    for (const auto& button : {layoutLeftButton, layoutRightButton})
        button->SetScale(adaptBottomLayout ? profile.BottomButtonScale : 1);
    dirty = !AlignBottom();
    FitMiddle();
}

bool MergeStorageLayoutController::AlignBottom() {
    if (!adaptBottomLayout) {
        for (std::size_t i = 0; i < bottomHomes.size(); ++i)
            BottomParts()[i]->SetAnchoredPosition(bottomHomes[i]);
        return true;
    }
    auto* board = GameManager::UI->GetUIForm<MergeMainBoard>();
    // Without a main board there is nothing to follow, and true ends the retrying.
    if (!board) return true;
    board->RefreshBottomLayoutForStorage();
    if (!board->IsBottomLayoutReady()) return false;
    layoutBottomContent->SetPosition(board->GetBottomLayoutRoot().GetPosition());
    layoutLeftButton->SetPosition(board->GetStorageLayoutRoot().GetPosition());
    layoutRightButton->SetPosition(board->GetQuitLayoutRoot().GetPosition());
    return true;
}

void MergeStorageLayoutController::FitMiddle() {
    const Transform& canvas = GetTransform();
    const float high = layoutTop->ToSpaceOf(canvas, {0, -layoutTop->GetHeight()}).y;
    const float low =
        layoutBottomContent->ToSpaceOf(canvas, {0, layoutBottomContent->GetHeight() / 2}).y;
    const float height = layoutMiddle->GetHeight();
    const float scale = std::clamp((high - low) / height, 0.5f, 1.0f);
    // On a tall display most of what is left over is sky, and the squares stay near the thumb.
    const float spare = high - low - height * scale;
    layoutMiddle->SetScale(scale);
    // Say high is 700, low -500 and height 1000: the scale stops at 1, 200 are spare, 40 go below,
    // and the centre lands at 40.
    layoutMiddle->SetLocalPosition({0, low + spare / 5 + height * scale / 2});
}
