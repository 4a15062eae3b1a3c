/*
 * Collects the lives that Row objects hand in as they are constructed, and looks them up by name.
 * The list is a static inside a function, so it exists whichever source file's Row comes first.
 */
#include "tests/lives/Life.h"

#include <stdexcept>

namespace {
std::vector<Life>& Lives() {
    static std::vector<Life> lives;
    return lives;
}
}  // namespace

Life::Row::Row(Life life) {
    Lives().push_back(std::move(life));
}

const std::vector<Life>& Life::All() {
    return Lives();
}

std::vector<std::string> Life::Names() {
    std::vector<std::string> names;
    for (const Life& life : All()) names.push_back(life.Name());
    return names;
}

const Life* Life::Find(const std::string& name) {
    for (const Life& life : All())
        if (life.Name() == name) return &life;
    return nullptr;
}

void Require(bool condition, const std::string& otherwise) {
    if (!condition) throw std::runtime_error(otherwise);
}
