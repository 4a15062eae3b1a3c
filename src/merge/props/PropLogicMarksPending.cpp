// Plain answers, as if no prop did anything.
#include "merge/props/PropLogic.h"

// Leaves marks, timers, tint and sale state untouched, so callers such as TakeView can ask for a
// refresh at any point without the view changing.
void PropLogic::RefreshPropMark() {}
void PropLogic::RefreshGeneratorMark() {}
void PropLogic::RefreshPropTimer() {}
void PropLogic::RefreshLockMark() {}
void PropLogic::RefreshMergeTaskMark() {}
void PropLogic::RefreshCookingMark() {}
void PropLogic::RefreshMaxLevelMark() {}
void PropLogic::RefreshFeverModeEffect() {}
void PropLogic::HideFeverModeEffect() {}
void PropLogic::SetGray(float grayValue) {}
void PropLogic::SetNormal() {}
void PropLogic::OnSold(int salePrice) {}
void PropLogic::OnCancelSold() {}
