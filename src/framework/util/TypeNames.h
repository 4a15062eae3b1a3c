// The names under which forms and other class-named assets are loaded: the class's plain name, or
// that name with a seasonal skin's suffix while a feature has put one on.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/Names.h"

namespace GameUtility {
// "DailySignInMenu", or "DailySignInMenu_Valentines" while that skin is on.
const std::string& GetTypeName(const std::string& className);
template <class T>
const std::string& GetTypeName() {
    return GetTypeName(ShortTypeName<T>());
}
// Replaces an earlier suffix of the class; an empty one takes the skin off. Forms of the old skin
// that wait for reuse must be released: GameManager::UI->ReleaseAllRecycledUIForm().
void SetTypeNameSuffix(const std::string& className, std::string_view suffix);
}  // namespace GameUtility
