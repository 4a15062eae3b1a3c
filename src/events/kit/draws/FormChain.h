// Lets one form lead to the next while a queue step waits for the last of them.
#pragma once

#include <string>

class UIForm;

namespace FormChain {

// Shows a form and runs `then` once it has hidden, or at once when it cannot be shown.
void ShowThen(const std::string& formName, Action<> then, const Value& userData = {});
// Takes what waits for the end of `form`, as one action.
Action<> TakeWaiting(UIForm& form);

}  // namespace FormChain
