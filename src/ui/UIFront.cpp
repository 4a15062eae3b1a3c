/*
 * Holds the run's one UIFront: the defaults, until Install destroys them for its own, which ends
 * earlier references from Get.
 */
#include "ui/UIFront.h"

#include "framework/core/Singleton.h"

namespace {
struct Installed : Singleton<Installed> {
    std::unique_ptr<UIFront> front = std::make_unique<UIFront>();
};
}  // namespace

UIFront& UIFront::Get() { return *Installed::Instance().front; }

void UIFront::Install(std::unique_ptr<UIFront> front) {
    Installed::Instance().front = std::move(front);
}
