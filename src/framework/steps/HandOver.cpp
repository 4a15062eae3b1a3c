/*
 * Keeps the waiting actions in one shared list, so that copies held by different callbacks mean
 * the same actions.
 */
#include "framework/steps/HandOver.h"

HandOver::HandOver(ActionList waiting)
    : waiting(std::make_shared<ActionList>(std::move(waiting))) {}

void HandOver::To(ActionList& next) const {
    next.Append(waiting->Take());
}

void HandOver::Run() const {
    waiting->Run("hand over");
}
