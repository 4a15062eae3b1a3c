/*
 * Picks flag and name by one code so that the two agree: a code without a flag turns both into
 * "Default", even if a name for it exists.
 */
#include "events/teamrank/screens/TeamLook.h"

#include "engine/draw/Image.h"
#include "engine/draw/Pictures.h"
#include "events/teamrank/WC26RankModel.h"
#include "services/language/LocalizedText.h"

namespace {
std::string FlagOf(const std::string& code) {
    return "TeamFlagAtlas[" + code + "]";
}
}  // namespace

void ShowTeam(int team, Image& flag, LocalizedText& name) {
    std::string code = WC26RankModel::Instance().GetCountryCode(team);
    if (code.empty() || !Pictures::Has(FlagOf(code))) code = "Default";
    flag.SetPicture(Pictures::Find(FlagOf(code)));
    name.SetTerm("UI.WC26Rank.CountryName." + code);
}
