// Where the tutorial meets the pages that explain props.
#pragma once

class Transform;

namespace RouteLessons {
// ---- The popup that presents a new generator

void OnGeneratorPresented(int propId);
bool MayPointAtConfirm();
void PointAtConfirm(int propId, Transform& button);
void HideConfirmFinger();
void AfterPresentation(int propId);
}  // namespace RouteLessons
