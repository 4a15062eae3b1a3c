/*
 * Keeps one set of form names and a flag that says whether a hit uses its name up.
 */
#include "ui/forms/FormFaults.h"

namespace {
std::set<std::string> failing;
bool failsOnce = false;
}  // namespace

void FormFaults::FailOnce(std::set<std::string> formNames) {
    failing = std::move(formNames);
    failsOnce = true;
}

void FormFaults::FailAlways(std::set<std::string> formNames) {
    failing = std::move(formNames);
    failsOnce = false;
}

bool FormFaults::TakeFault(const std::string& formName) {
    auto found = failing.find(formName);
    // "ShopMenu_Gold" is also looked up as "ShopMenu". A name without an underscore is simply
    // looked up twice.
    if (found == failing.end()) found = failing.find(formName.substr(0, formName.rfind('_')));
    if (found == failing.end()) return false;
    if (failsOnce) failing.erase(found);
    return true;
}
