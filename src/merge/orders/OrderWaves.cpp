/*
 * Counts served orders towards the current wave, pays the wave when it is full and leads the
 * player through what follows. CheckOrderSingleWaveReward books the reward and moves the index in
 * MergeModel before anything is shown; then come the silver dish, a possible competition
 * animation, and the gold dish or whatever the new wave brings. Each step starts the next from a
 * callback. The flag fromFinishTask travels along the whole chain, because it decides in EndChecks
 * which of two waiting processes is told to go on.
 */
#include "merge/orders/OrderWaves.h"

#include "account/EvaluationScreens.h"
#include "engine/draw/Image.h"
#include "engine/frame/Device.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/ProcessComponent.h"
#include "framework/steps/TaskComponent.h"
#include "framework/util/TypeNames.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/fronts/FeverMode.h"
#include "merge/fronts/StageCompetition.h"
#include "merge/orders/OrderHooks.h"
#include "merge/orders/OrderWaveTables.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TaskPassFront.h"
#include "player/fronts/TutorialFront.h"
#include "player/items/PendingItemPool.h"
#include "rewards/RewardManager.h"
#include "rewards/panels/DishScreens.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "ui/BlackBgManager.h"
#include "ui/GameUIComponent.h"
#include "ui/popups/FormChain.h"

namespace {
constexpr int OrdersBeforeWaves = 21;

MergeModel& Model() {
    return MergeModel::Instance();
}
// Fired after the model has been changed, so that listeners read the new numbers.
void TellProgress() {
    GameManager::Event->Fire(CommonEventType::OrderSingleWaveRewardProgressChanged);
}
void Record(const std::string& event, const Json::Object& parameters = {}) {
    if (GameManager::Firebase) GameManager::Firebase->RecordMessageByEvent(event, parameters);
}

// Takes the wave just completed, so it is called with the index from before the move.
void ReportWave(int wave) {
    Record("SingleWave_Completed", {{"SingleWaveNum", wave}});
    Record(Format("SingleWave{0}_Reached", wave));
    GameManager::Merge->RecordHighestGeneratorLevel();
    const Json::Object stage{{"singlewave", wave},
                             {"playerlevel", GameManager::PlayerData->GetLevel()}};
    const FeverModeEnum fever = FeverMode::Get().RecentFeverMode();
    if (fever == FeverModeEnum::InFeverMode) Record("CompleteSinglewave_InFeverMode", stage);
    if (fever == FeverModeEnum::InFeverRelayMode)
        Record("CompletedSinglewave_InFeverRelayMode", stage);
}

// Runs `answered` at once when there is nothing to ask.
void AskForRatingOnce(Action<> answered) {
    TutorialFront& guide = TutorialFront::Get();
    const bool wasAsked = guide.IsFinished(MergeGuideType::Evaluation);
    // Marked before the network is looked at, so an offline player has used up the one time too.
    guide.MarkFinished(MergeGuideType::Evaluation);
    if (wasAsked || !Device::NetworkReachable()) return answered();
    FormChain::ShowThen(GameUtility::GetTypeName<EvaluationMenu>(), std::move(answered));
}

// What follows waits until the player has seen it.
void OpenWhatComesWith(int wave, Action<> seen) {
    // The wave here is the one that has just begun, since the index has already moved: 3 means
    // that two waves are paid. Only wave 5 can hold back `seen`; the others start their part and
    // go straight on.
    if (wave == 3 && TaskPassFront::Get().CheckTaskPassShouldOpen())
        GameManager::Event->Fire(CommonEventType::OnTaskPassOpen);
    if (wave == 4) TutorialFront::Get().CheckAndShow(MergeGuideType::MergeGuide_37_0);
    if (wave == 5) return AskForRatingOnce(std::move(seen));
    seen();
}

// The two paths end differently: after a served order an event starts the board's next process,
// while a reissue has to close the process it runs in.
void EndChecks(bool fromFinishTask) {
    if (fromFinishTask) {
        GameManager::Event->Fire(CommonEventType::StartMainBoardFinishTaskProcess);
    } else {
        GameManager::Process->EndProcess(ProcessType::Mainboard_SingleWave_Reissue);
    }
}

// Only a panel that hides the board lets the next wave's cards take their places unseen.
void PrepareBarUnderPanel(bool fromFinishTask) {
    MergeTopBar* bar = MergeTopBar::Find();
    // The cast gives null for any other kind of panel and for none at all, and the bar is then
    // left alone.
    const auto* panel =
        dynamic_cast<SilverDishRewardPanel*>(RewardManager::Instance().CurrentRewardPanel());
    if (!bar || !panel || !panel->blackBg->IsActive()) return;
    if (panel->blackBg->GetObject().Find<Image>()->GetAlpha() < 0.999f) return;
    bar->SetSilverDishRewardInProgress(true);
    if (fromFinishTask) bar->PrepareNewDayShowcaseUnderCover();
}
}  // namespace

const OrderSingleWaveReward* OrderWaves::FindWave(int index) {
    const auto* table = TableOf<DTOrderSingleWaveReward>();
    return table ? table->GetOrderSingleWaveReward(index) : nullptr;
}

// Wave 1 starts at 21. If waves 1 and 2 have 5 and 6 orders, wave 3 starts at 21 + 5 + 6 = 32. An
// earlier wave without a row adds nothing.
int OrderWaves::FirstListIndexOf(int index) {
    int first = OrdersBeforeWaves;
    for (int earlier = 1; earlier < index; ++earlier)
        if (const OrderSingleWaveReward* wave = FindWave(earlier)) first += wave->orderNum;
    return first;
}

void OrderWaves::InitOrderSingleWaveRewardProgress() {
    Model().InitOrderSingleWaveRewardProgress();
    TellProgress();
}

// The count is not capped at the length of the wave; the surplus is carried over when the wave is
// paid.
void OrderWaves::AddOrderSingleWaveRewardProgress() {
    Model().SetOrderSingleWaveRewardIndexAndProgress(
        Model().GetOrderSingleWaveRewardIndex(), Model().GetOrderSingleWaveRewardProgress() + 1);
    TellProgress();
}

// Changes nothing, so it may be asked at any time. An index of 0 or a wave without a row is never
// due.
bool OrderWaves::PredictOrderSingleWaveReward() const {
    const int index = Model().GetOrderSingleWaveRewardIndex();
    const OrderSingleWaveReward* wave = index > 0 ? FindWave(index) : nullptr;
    return wave && Model().GetOrderSingleWaveRewardProgress() >= wave->orderNum;
}

bool OrderWaves::CheckOrderSingleWaveReward(bool fromFinishTask) {
    if (!PredictOrderSingleWaveReward()) {
        // On a reissue nothing is ended here; the caller learns from the false result that no
        // chain was started.
        if (fromFinishTask) EndChecks(true);
        return false;
    }
    MergeModel& model = Model();
    const int index = model.GetOrderSingleWaveRewardIndex();
    // May be dereferenced unchecked, because PredictOrderSingleWaveReward has just found this row
    // under the same index.
    const OrderSingleWaveReward& wave = *FindWave(index);
    ReportWave(index);
    RewardManager::Instance().AddNeedGetReward(wave.RewardItemDataList(), "SingleWaveReward");
    // A save that never had this count derives it from the index, so it is asked before that moves.
    model.GetOrderMultiWaveRewardProgress();
    // Only the length of the wave is taken off: with 6 orders served in a wave of 5, the next wave
    // starts at 1.
    model.SetOrderSingleWaveRewardIndexAndProgress(
        index + 1, model.GetOrderSingleWaveRewardProgress() - wave.orderNum);
    model.AddOrderMultiWaveRewardProgress();
    // Handlers get the wave that was paid, while the model already stands at the next one.
    RunHooks(WavePaidHandlers(), index);
    TellProgress();
    BeginSilverDish(fromFinishTask, wave);
    return true;
}

void OrderWaves::BeginSilverDish(bool fromFinishTask, const OrderSingleWaveReward& wave) {
    // Off the board the rewards, which are credited, wait for whatever panel comes next.
    if (!GameManager::UI->GetUIForm<MergeMainBoard>()) return;
    // The counters catch up with the served order before the dish is there.
    const PendingItemPool::Unseen unseen =
        PendingItemPool::Instance().Withhold(wave.RewardItemDataList());
    // The body does not use `unseen`; capturing it keeps it alive for as long as a copy of this
    // action exists, and so until the dish is shown.
    const Action<> show =
        On(this, [this, fromFinishTask, unseen] { ShowSilverDish(fromFinishTask); });
    if (fromFinishTask) {
        mask.Raise(GlobalMaskReason::CheckSingleWaveReward);
        GameManager::Task->AddDelayTriggerTask(0, show, true);
    } else if (MergeTopBar* bar = MergeTopBar::Find()) {
        bar->ScrollToSingleWaveRewardUnit(show);
    } else {
        show();
    }
}

void OrderWaves::ShowSilverDish(bool fromFinishTask) {
    RewardManager& rewards = RewardManager::Instance();
    const Action<> prepare = On(this, [=] { PrepareBarUnderPanel(fromFinishTask); });
    // Registered before the panel is asked for, so that it is in place when the panel starts to
    // show.
    rewards.onRewardPanelStartShow.Append(prepare);
    const bool isShown =
        rewards.ShowNeedGetRewards(RewardPanelType::SilverDishRewardPanel, false,
                                   On(this, [=, this] { AfterSilverDish(fromFinishTask); }), {},
                                   On(this, [this] { mask.Drop(); }));
    // Left in the list, it would run when some later panel starts to show.
    if (!isShown) rewards.onRewardPanelStartShow.Remove(prepare);
}

void OrderWaves::AfterSilverDish(bool fromFinishTask) {
    // On a reissue this takes back the flag that PrepareBarUnderPanel set. After a served order
    // the bar is not touched here.
    if (MergeTopBar* bar = MergeTopBar::Find(); bar && !fromFinishTask) {
        bar->SetSilverDishRewardInProgress(false);
        bar->BringOrdersIntoSight();
    }
    // Covers the 0.1 seconds between the dish and the next step, so that the player cannot act in
    // the gap. It is dropped first thing in the delayed action, before the next step may raise its
    // own.
    mask.Raise(GlobalMaskReason::CheckSingleWaveReward);
    GameManager::Task->AddDelayTriggerTask(
        0.1f,
        On(this,
           [=, this] {
               mask.Drop();
               // When the competition has an animation to play, the gold dish check is not made
               // from here.
               if (!StageCompetition::Get().CheckNeedToPlayStageCompAnim(fromFinishTask))
                   CheckOrderMultiWaveRewardAndTaskPassOpen(fromFinishTask);
           }),
        true);
}

// True means that a gold dish was due. Otherwise the chain goes on to its end, perhaps only after
// the player has answered the rating question.
bool OrderWaves::CheckOrderMultiWaveRewardAndTaskPassOpen(bool fromFinishTask) {
    if (Model().GetOrderMultiWaveRewardProgress() >= WavesOfAGoldDish) {
        PayGoldDish(fromFinishTask);
        return true;
    }
    OpenWhatComesWith(Model().GetOrderSingleWaveRewardIndex(),
                      On(this, [=] { EndChecks(fromFinishTask); }));
    return false;
}

void OrderWaves::PayGoldDish(bool fromFinishTask) {
    // Reset before the panel is asked for, so that a second check meanwhile does not pay the same
    // five waves again.
    Model().ResetOrderMultiWaveRewardProgress();
    TellProgress();
    // The index has already moved past the paid wave: after wave 5 it is 6, and 6 / 5 gives 1;
    // after wave 10 it is 11, which gives 2.
    const int number = Model().GetOrderSingleWaveRewardIndex() / WavesOfAGoldDish;
    Record("MutiWave_Completed", {{"MutiWaveNum", number}});
    RewardManager& rewards = RewardManager::Instance();
    const auto* table = TableOf<DTOrderMultiWaveReward>();
    // If the table or the row is missing, no reward is added, but the count has still been reset.
    if (const auto* row = table ? table->GetOrderMultiWaveReward(number) : nullptr)
        rewards.AddNeedGetReward(row->RewardItemDataList(), "MultiWaveReward");
    mask.Raise(GlobalMaskReason::CheckMultiWaveReward);
    const bool isShown = rewards.ShowNeedGetRewards(RewardPanelType::GoldDishRewardPanel, false,
                                                    On(this, [=] { EndChecks(fromFinishTask); }),
                                                    {}, On(this, [this] { mask.Drop(); }));
    if (!isShown) mask.Drop();
}

void OrderWaves::UpdatePlayerRealPoint() {
    StageCompetition::Get().UpdatePlayerRealPoint();
}

bool OrderWaves::CheckNeedToPlayStageCompAnimFromReissue() {
    return StageCompetition::Get().CheckNeedToPlayStageCompAnimFromReissue();
}
