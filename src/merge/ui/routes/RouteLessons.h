// Where the tutorial meets the pages that explain props.
#pragma once

class Transform;
class UIForm;

namespace RouteLessons {
// ---- The popup that presents a new generator

void OnGeneratorPresented(int propId);
bool MayPointAtConfirm();
void PointAtConfirm(int propId, Transform& button);
void HideConfirmFinger();
void AfterPresentation(int propId);

// ---- The route page

void OnPageShown(UIForm& page, int propId, bool isOrdered, Transform& questionMark);
void OnCookingExplained();
void AfterPage(int propId);
}  // namespace RouteLessons
