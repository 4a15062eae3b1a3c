#include "events/teamrank/screens/WC26RankProp.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "events/teamrank/WC26RankModel.h"
#include "events/teamrank/screens/TeamLook.h"
#include "services/language/LocalizedText.h"

FIELDS_OF(WC26RankProp, myGroupBG, otherGroupBG, flagIcon, countryNameLocale, rankText,
          populationText, scoreText)

void WC26RankProp::OnInit(int rank, int team) {
    const WC26RankModel& model = WC26RankModel::Instance();
    const bool isMine = team == model.MySupportGroupID();
    myGroupBG->SetActive(isMine);
    otherGroupBG->SetActive(!isMine);
    ShowTeam(team, *flagIcon, *countryNameLocale);
    rankText->SetText(std::to_string(rank));
    populationText->SetText(std::to_string(model.GetPopulation(team)));
    scoreText->SetText(std::to_string(model.GetGroupScore(team)));
}
