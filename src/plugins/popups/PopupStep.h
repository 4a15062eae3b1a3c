// Popups that come up by themselves, each as a step of the queue.
#pragma once

#include "framework/steps/ProcessType.h"
#include "framework/steps/StepLease.h"
#include "plugins/popups/PopupRow.h"
#include "ui/forms/UIForm.h"

namespace PopupStep {
// The running step of that kind. It ends when the lease is dropped, unless Show takes it over.
StepLease Begin(ProcessType type);
// Plays a row: asks its filters, and shows its form. False when the popup does not come up; its
// step has ended then.
bool Play(const PopupRow& row);
// Shows a form, and ends the step when that has hidden, cannot be shown or is given up.
// `afterwards` runs behind the end of the step, only after a form that was shown.
void Show(StepLease step, const std::string& formName, ShowAction shown = {},
          Action<> afterwards = {}, const Value& userData = {});
}  // namespace PopupStep

// Whether something can be shown now. If not, and it may come from the network, its download
// begins, so that it is there the next time.
bool IsReadyOrOnItsWay(const std::string& address, bool remote);
