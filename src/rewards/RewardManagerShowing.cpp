/*
 * Turns the queue of credited rewards into presentations and drives them frame by frame.
 * ShowNeedGetRewards moves needGetRewardsList into a new RewardPresentation at the back of the
 * list, and the back one, unless it is over, is the current one that the other methods ask about.
 * Earlier ones may still be finishing in front of it. EachFrame updates them all, removes those
 * that are over, and also drives the resource bar and the flying icons.
 */
#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "framework/sound/SoundExtension.h"
#include "rewards/RewardArea.h"
#include "rewards/RewardManager.h"
#include "rewards/RewardPanel.h"
#include "rewards/RewardPresentation.h"
#include "rewards/SimpleTopResourceBar.h"
#include "ui/GameUIComponent.h"

namespace {
// None for panels that have a sound of their own.
const char* SoundOf(RewardPanelType panel) {
    switch (panel) {
        case RewardPanelType::SilverDishRewardPanel:
        case RewardPanelType::GoldDishRewardPanel:
        case RewardPanelType::ChristmasOptionalGiftPackRewardPanel:
            return nullptr;
        case RewardPanelType::MergeDecorationChestRewardPanel:
        case RewardPanelType::MergeAreaChestRewardPanel:
        case RewardPanelType::OpenShellActivityFinalChestRewardPanel:
            return "SFX_magic_pop_open_02";
        default:
            return "SFX_shopBuySuccess";
    }
}
}  // namespace

RewardManager::RewardManager() = default;
RewardManager::~RewardManager() = default;

void RewardManager::WhenCreated() {
    ComponentSingleton::WhenCreated();
    GetTransform().FillParent();
    if (GameManager::UI) GameManager::UI->AddAboveScreens(GetObject());
}

void RewardManager::EachFrame() {
    const float elapsed = Clock::Delta();
    // Walks by index and reads the size anew each time, because an update may run callbacks that
    // show further rewards and so grow the vector. Removal waits until the loop is done.
    for (std::size_t i = 0; i < presentations.size(); ++i)
        if (!presentations[i]->IsOver()) presentations[i]->Update(elapsed);
    std::erase_if(presentations, [](const auto& each) { return each->IsOver(); });
    if (simpleTopResourceBar)
        simpleTopResourceBar->OnUpdate(elapsed, static_cast<float>(Clock::UnscaledDelta()));
    UpdateFlyRewards(elapsed);
}

// A presentation that is over stays in the list until the next sweep in EachFrame, so being last
// is not enough to be current.
RewardPresentation* RewardManager::Current() const {
    return presentations.empty() || presentations.back()->IsOver() ? nullptr
                                                                   : presentations.back().get();
}

bool RewardManager::ShowNeedGetRewards(RewardPanelType panelType, bool autoGetReward,
                                       Action<> onGetRewardComplete, Action<> onStartGetReward,
                                       Action<> onCreatePanelSuccess, bool mute) {
    // Taken out first, so it serves this call only and does not linger for a later one, even if
    // there turns out to be nothing to show.
    Action<> doubleReward = std::exchange(doubleRewardAction, {});
    if (RewardPresentation* earlier = Current()) {
        Log::Warning("Getting reward anim not finish");
        if (!earlier->IsSeen()) {
            // The player has not seen the earlier rewards yet, so they join this showing, ahead of
            // the new ones. Earlier 5 coins and a queue of 3 coins and 1 diamond become 8 coins
            // and 1 diamond. Rewards already seen are not shown twice.
            const auto queued = std::exchange(needGetRewardsList, earlier->GetRewards());
            for (auto& reward : queued) AddAlreadyGrantedRewardPresentation(reward);
        }
        earlier->MakeWay();
    }
    // Nothing to show still counts as complete, so a caller waiting for the callback goes on. The
    // start and panel callbacks are not called.
    if (needGetRewardsList.empty()) {
        onGetRewardComplete();
        return false;
    }
    if (const char* sound = SoundOf(panelType); sound && !mute) SoundExtension::PlayAudio(sound);
    RewardPresentation::Wishes wishes{panelType,
                                      autoGetReward,
                                      std::move(onGetRewardComplete),
                                      std::move(onStartGetReward),
                                      std::move(onCreatePanelSuccess),
                                      std::move(doubleReward)};
    // Stored before Begin, so that Current() already finds it if Begin leads back into this class.
    // The exchange leaves an empty queue for the next rewards.
    presentations.push_back(std::make_unique<RewardPresentation>(
        *this, std::move(wishes), std::exchange(needGetRewardsList, {})));
    presentations.back()->Begin();
    return true;
}

RewardPanel* RewardManager::CurrentRewardPanel() const {
    const RewardPresentation* current = Current();
    return current ? current->GetPanel() : nullptr;
}

int RewardManager::GettingRewardCount() const {
    const RewardPresentation* current = Current();
    return current ? static_cast<int>(current->GetRewards().size()) : 0;
}

bool RewardManager::CheckLoadComplete() const {
    const RewardPresentation* current = Current();
    return !current || current->IsLoaded();
}

// Until the rewards are claimed a panel blocks the board in any case; afterwards the panel itself
// decides. While no panel exists, the board stays free.
bool RewardManager::BlocksBoard() const {
    const RewardPanel* panel = CurrentRewardPanel();
    return panel && (!Current()->IsClaimed() || panel->BlockBoardInteraction());
}

void RewardManager::DoubleReward() {
    if (RewardPresentation* current = Current()) current->Double();
}

// Drops only what was waiting to be shown, and puts the delay for automatic claiming back to its
// default.
void RewardManager::ForgetQueue() {
    needGetRewardsList.clear();
    onRewardPanelStartShow.Clear();
    AutoGetRewardDelayTime = DefaultAutoGetRewardDelayTime;
}

void RewardManager::OnReset() {
    for (auto& presentation : presentations) presentation->Drop();
    ForgetQueue();
}
