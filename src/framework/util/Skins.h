// Seasonal skins of whole features: forms and other assets of the feature are loaded with the
// suffix while it is on. Each call replaces the suffix before; an empty one takes the skin off.
// Afterwards the forms of the old skin must go: GameManager::UI->ReleaseAllRecycledUIForm().
#pragma once

#include <string_view>

namespace GameUtility {
void SetTaskPassTaskpassNameDic(std::string_view suffix);  // also the picture of the pass's points
void SetSmallboardActivityNameDic(std::string_view suffix);
void SetGateboardActivityNameDic(std::string_view suffix);
void SetBattleboardActivityNameDic(std::string_view suffix);
void SetCardCollectActivityNameDic(std::string_view suffix);
void SetDailySigninNameDic(std::string_view suffix);
}  // namespace GameUtility
