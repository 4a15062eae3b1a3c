/*
 * Fills one row of the standings from the model's figures for a team, choosing between two sets of
 * texts by whether the team is the player's own.
 */
#include "events/teamrank/screens/WC26RankProp.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "events/teamrank/WC26RankModel.h"
#include "events/teamrank/screens/TeamLook.h"
#include "services/language/LocalizedText.h"

FIELDS_OF(WC26RankProp, myGroupBG, otherGroupBG, flagIcon, rankText, rankColor, rankColor_mine,
          countryNameLocale, countryNameLocale_mine, populationText, populationText_mine, scoreText,
          scoreText_mine)

void WC26RankProp::OnInit(int rank, int team) {
    const WC26RankModel& model = WC26RankModel::Instance();
    const bool isMine = team == model.MySupportGroupID();
    // Both backgrounds are set on each call, because a row is reused for another team when the
    // ranking changes. Only the chosen set of texts is written; the other keeps its old values
    // under the hidden background.
    myGroupBG->SetActive(isMine);
    otherGroupBG->SetActive(!isMine);
    ShowTeam(team, *flagIcon, isMine ? *countryNameLocale_mine : *countryNameLocale);
    rankText->SetText(std::to_string(rank));
    rankText->SetColour(isMine ? rankColor_mine : rankColor);
    (isMine ? populationText_mine : populationText)
        ->SetText(std::to_string(model.GetPopulation(team)));
    (isMine ? scoreText_mine : scoreText)->SetText(std::to_string(model.GetGroupScore(team)));
}
