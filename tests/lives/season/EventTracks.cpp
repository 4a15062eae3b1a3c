#include "tests/lives/season/EventTracks.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Format.h"
#include "events/bingo/WC26ActivityModel.h"
#include "events/cake/CakeActivityModel.h"
#include "events/catrescue/CatRescueActivityModel.h"
#include "events/colossal/ColossalActivityModel.h"
#include "events/cooking/CookingManiaActivityModel.h"
#include "events/crayon/CrayonActivityModel.h"
#include "events/excavation/ExcavationActivityModel.h"
#include "events/farm/FarmActivityModel.h"
#include "events/gateboard/GateboardActivityManager.h"
#include "events/gateboard/GateboardActivityModel.h"
#include "events/jigsaw/JigsawActivityModel.h"
#include "events/jungle/JungleActivityModel.h"
#include "events/park/AmusementParkManager.h"
#include "events/parrot/ParrotActivityModel.h"
#include "events/penguin/PenguinContestModel.h"
#include "events/race/RaceActivityV2Model.h"
#include "events/rebate/RebateActivityModel.h"
#include "events/smallboard/SmallBoardActivityManager.h"
#include "events/smallboard/SmallBoardActivityModel.h"
#include "events/streak/StreakContestModel.h"
#include "events/wheel/LotteryWheelModel.h"
#include "events/wish/WishActivityModel.h"

namespace {
struct Progress {
    int run = 0;  // 0 or less: none has begun
    double done = 0, whole = 0;
};

template <class Model>
Progress OnLadder() {
    const auto& data = Model::Instance().Data;
    double whole = 0;
    if (data.scheduleID > 0 && data.infoGroupID > 0)
        for (int stage = 0; stage < Model::Instance().GetLadder().Length(); ++stage)
            whole += Model::Instance().GetLadder().At(stage).target;
    return {data.scheduleID, static_cast<double>(data.totalScore), whole};
}

template <class Model>
Progress InStages() {
    const Model& model = Model::Instance();
    if (model.Ended()) return {};
    return {model.ScheduleID(), static_cast<double>(model.GetStage()),
            static_cast<double>(model.StageCount())};
}

template <class Model>
Progress OnChain() {
    const Model& model = Model::Instance();
    if (model.Ended()) return {};
    return {model.ScheduleID(), static_cast<double>(model.GetHighestMainSeriesLevel()),
            static_cast<double>(model.MainSeries().size())};
}

template <class Manager>
Progress OfEdition(int edition) {
    return {edition, edition > 0 ? Manager::Instance().GetActivityProgress() : 0.0, 1};
}

struct Track {
    const char* feature;
    Progress (*look)();
};

// A stage that is -1 tells that the run is over; what was reached before then stands.
constexpr Track Tracks[] = {
    {"Jungle", OnLadder<JungleActivityModel>},
    {"CatRescue", OnLadder<CatRescueActivityModel>},
    {"Farm", InStages<FarmActivityModel>},
    {"Cake", InStages<CakeActivityModel>},
    {"Wish", InStages<WishActivityModel>},
    {"Colossal", OnChain<ColossalActivityModel>},
    {"Rebate", OnChain<RebateActivityModel>},
    {"SmallBoard",
     [] {
         return OfEdition<SmallBoardActivityManager>(
             SmallBoardActivityModel::Instance().Data.activityID);
     }},
    {"GateBoard",
     [] {
         return OfEdition<GateboardActivityManager>(
             GateboardActivityModel::Instance().Data.activityID);
     }},
    {"Excavation",
     [] {
         const auto& model = ExcavationActivityModel::Instance();
         int stages = 0;
         while (!model.Ended() && model.GetRewardInfo(stages)) ++stages;
         return Progress{model.Data.recentScheduleID, 1.0 * model.Data.stage, 1.0 * stages};
     }},
    {"Crayon",
     [] {
         const auto& data = CrayonActivityModel::Instance().Data;
         return Progress{data.scheduleID, 1.0 * data.stage, CrayonActivityModel::FinalStageIndex};
     }},
    {"Parrot",
     [] {
         const auto& data = ParrotActivityModel::Instance().Data;
         return Progress{data.scheduleID, data.stage - 1.0, ParrotActivityModel::LastStage};
     }},
    {"Jigsaw",
     [] {
         const auto& data = JigsawActivityModel::Instance().Data;
         return Progress{data.recentScheduleID, 1.0 * data.stage, JigsawActivityModel::StagesShown};
     }},
    {"Penguin",
     [] {
         const auto& model = PenguinContestModel::Instance();
         if (!model.HasActiveSchedule()) return Progress();
         return Progress{model.Data.scheduleID, model.Data.claimedRewardIndex + 1.0,
                         1.0 * model.GetRewardConfigs().size()};
     }},
    {"Streak",
     [] {
         const auto& model = StreakContestModel::Instance();
         if (!model.HasActiveSchedule()) return Progress();
         return Progress{model.Data.scheduleID, 1.0 * model.Data.rewardStage,
                         1.0 * model.GetRewardConfigs().size()};
     }},
    {"Race",
     [] {
         const auto& data = RaceActivityV2Model::Instance().Data;
         return Progress{data.scheduleID, data.round - 1.0, 12};
     }},
    {"Park",
     [] {
         const auto& park = AmusementParkManager::Instance();
         if (park.Data().scheduleID < 1 || park.Data().difficultyID < 1) return Progress();
         return Progress{park.Data().scheduleID, park.Data().stageID - 1.0,
                         1.0 * park.StageCount()};
     }},
    {"Wheel",
     [] {
         const auto& data = LotteryWheelModel::Instance().Data;
         return Progress{data.recentScheduleID, 1.0 * data.level, LotteryWheelModel::LevelCount};
     }},
    {"Bingo",
     [] {
         const auto& model = WC26ActivityModel::Instance();
         const int cards = model.Data.stage + (model.Data.fullClearRewardClaimed ? 1 : 0);
         return Progress{model.Data.scheduleID, 1.0 * cards, 1.0 * model.FlipBingoStageCount()};
     }},
    {"Cooking", [] {
         const auto& data = CookingManiaActivityModel::Instance().Data;
         return Progress{data.configID, 1.0 * data.currentStage,
                         CookingManiaActivityModel::LastStage};
     }}};
}  // namespace

void EventTracks::Look() {
    for (const Track& track : Tracks) {
        const Progress now = track.look();
        if (now.run < 1 || now.whole <= 0) continue;
        double& best = reached[track.feature][now.run];
        best = std::max(best, std::clamp(now.done / now.whole, 0.0, 1.0));
    }
}

std::string EventTracks::Of(const std::string& feature) const {
    std::string text;
    const auto runs = reached.find(feature);
    if (runs == reached.end()) return text;
    for (const auto& [run, part] : runs->second)
        text += Format("{0}{1}%", text.empty() ? "" : " ", std::lround(100 * part));
    return text;
}

bool EventTracks::HasFinished(const std::string& feature) const {
    const auto runs = reached.find(feature);
    return runs != reached.end() &&
           std::ranges::any_of(runs->second, [](const auto& run) { return run.second >= 1; });
}

double EventTracks::GetMean() const {
    double sum = 0, runs = 0;
    for (const auto& [feature, parts] : reached)
        for (const auto& [run, part] : parts) {
            sum += part;
            ++runs;
        }
    return runs == 0 ? 0 : sum / runs;
}
