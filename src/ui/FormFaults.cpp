/*
 * Keeps a set of form names, each of which yields one fault and is then forgotten.
 */
#include "ui/FormFaults.h"

namespace {
std::set<std::string> failing;
}

void FormFaults::FailOnce(std::set<std::string> formNames) {
    failing = std::move(formNames);
}

bool FormFaults::TakeFault(const std::string& formName) {
    // "Shop_2" uses up its own entry, or else one for "Shop".
    return failing.erase(formName) > 0 ||
           failing.erase(formName.substr(0, formName.rfind('_'))) > 0;
}
