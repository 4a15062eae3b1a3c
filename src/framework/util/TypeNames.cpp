/*
 * Remembers a skinned asset name for each class that has one; any other class goes by its own
 * name.
 */
#include "framework/util/TypeNames.h"

#include "framework/core/Singleton.h"

namespace {
struct Skins : Singleton<Skins> {
    std::unordered_map<std::string, std::string> names;  // class to asset, where they differ
};
}  // namespace

const std::string& GameUtility::GetTypeName(const std::string& className) {
    const auto& names = Skins::Instance().names;
    const auto found = names.find(className);
    // Without a skin this is the caller's own string, so the reference lasts no longer than the
    // argument.
    return found == names.end() ? className : found->second;
}

void GameUtility::SetTypeNameSuffix(const std::string& className, std::string_view suffix) {
    auto& names = Skins::Instance().names;
    if (suffix.empty()) {
        names.erase(className);
    } else {
        names[className] = className + std::string(suffix);
    }
}
