/*
 * Keeps a list of reset functions, one per installed front, so that all can be emptied together.
 */
#include "framework/core/Front.h"

#include <utility>
#include <vector>

namespace {
std::vector<void (*)()> uninstallers;
}

void Fronts::NoteInstalled(void (*uninstall)()) {
    uninstallers.push_back(uninstall);
}

void Fronts::UninstallAll() {
    for (auto uninstall : std::exchange(uninstallers, {})) uninstall();
}
