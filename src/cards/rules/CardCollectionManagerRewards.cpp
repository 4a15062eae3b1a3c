// What full sets and a full album pay, and the album's upgrades.
#include <algorithm>

#include "cards/CardCollectionManager.h"
#include "cards/album/CardCollectionMainMenu.h"
#include "engine/base/Lists.h"
#include "framework/steps/TaskComponent.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/AlbumAchievements.h"
#include "player/fronts/ItemLooks.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/RewardManager.h"
#include "services/remote/FirebaseComponent.h"
#include "ui/GameUIComponent.h"

namespace {
constexpr float PauseBetweenPanels = 0.4f;
constexpr int FirstSeasonWithUpgrades = 3;

void Show(RewardPanelType panel, Action<> closed) {
    RewardManager::Instance().ShowNeedGetRewards(panel, false, std::move(closed));
}

// Seasons with upgrades have a panel of their own for the full album.
RewardPanelType AlbumPanel(const CardCollectionManager& album) {
    return album.SupportAlbumUpgrade() ? RewardPanelType::CardAllFinishRewardPanelv2
                                       : RewardPanelType::CardAllFinishRewardPanel;
}
}  // namespace

const char* CardCollectionManager::ForLevel(const char* first, const char* second,
                                            const char* third) const {
    if (IsAlbumThirdLayer()) return third;
    return AlbumUpgraded() ? second : first;
}

// ---- Paying

bool CardCollectionManager::GetGroupRewardIsClaimed(int groupID) const {
    return Contains(Album().groupRewardIsClaimedList, groupID);
}

// Walks the sets in the order of the pools and passes over those already claimed, so repeated
// calls after each claim reach every full set.
int CardCollectionManager::GetFirstFinishedNotClaimedGroup() const {
    for (const auto& [groupID, cards] : pools.GetSets())
        if (!GetGroupRewardIsClaimed(groupID) && GetGroupProgress(groupID).Missing() == 0)
            return groupID;
    return -1;
}

// Pays at most one set per call and tells whether it did. The reward is only queued here; showing
// it is up to the caller.
bool CardCollectionManager::PayFinishedSet() {
    const int groupID = GetFirstFinishedNotClaimedGroup();
    if (groupID == -1) return false;
    pendingFinishGroupID = groupID;
    // The claim is noted and saved before the reward is queued, and even when the set has no table
    // row. Without it the same set would be found again, and the loop in PayWhatIsDue would not
    // end.
    Album().groupRewardIsClaimedList.push_back(groupID);
    Save();
    if (const CardCollectionGroupData* set = GetGroupData(groupID))
        RewardManager::Instance().AddNeedGetReward(set->GetGroupReward(AlbumUpgradeLevel()),
                                                   "CardSetFinish");
    GameManager::Firebase->RecordMessageByEvent(
        ForLevel("Group_Completed", "Group_Completed_Twice", "Group_Completed_Triple"),
        {{"Group_ID", groupID}, {"TierID", TierID()}});
    return true;
}

bool CardCollectionManager::PayAlbum() {
    const CardProgress sets = GetTotalCardSetProgress();
    // The check for a total of 0 is needed because an album without sets lacks nothing and would
    // otherwise count as full.
    if (!season || sets.total == 0 || sets.Missing() > 0 || GetFinalRewardIsClaimed()) return false;
    // Claimed and saved first, so a second call returns false instead of queuing the final reward
    // twice.
    Album().finalRewardIsClaimed = true;
    Save();
    AlbumAchievements::Get().OnCardCollectionFinished();

    Json::Object parameters{{"TierID", TierID()}};
    if (AlbumUpgraded())
        parameters.emplace_back("PlayerLevel", GameManager::PlayerData->GetAnimLevel());
    GameManager::Firebase->RecordMessageByEvent(
        ForLevel("All_Group_Completed", "All_Gruop_Completed_Twice", "All_Gruop_Completed_Triple"),
        parameters);
    RewardManager::Instance().AddNeedGetReward(season->GetFinalReward(AlbumUpgradeLevel()),
                                               "CardAllFinish");
    return true;
}

// Pays without opening a panel, for the end of the season. Every full set goes before the album.
void CardCollectionManager::PayWhatIsDue() {
    while (PayFinishedSet()) continue;
    PayAlbum();
}

// ---- Showing

void CardCollectionManager::CheckFinishRewards() {
    // Nothing is claimed during a tutorial step, so the rewards stay due and a later call finds
    // them.
    if (TutorialFront::Get().HasCurrentStep()) return;
    if (!CheckAllFinishReward()) CheckGroupFinishReward();
}

// Shows one panel per set. After it closes and the pause has passed, the check starts over with
// the album first. Two full sets in an unfinished album thus give a panel, 0.4 seconds, the second
// panel, 0.4 seconds, and a last check that finds nothing.
bool CardCollectionManager::CheckGroupFinishReward() {
    if (!PayFinishedSet()) return false;
    const Action<> checkAgain = On(this, [this] {
        if (!CheckAllFinishReward()) CheckGroupFinishReward();
    });
    Show(RewardPanelType::CardSetFinishRewardPanel,
         On(this, [this, checkAgain] { AfterRewardPause(checkAgain); }));
    return true;
}

bool CardCollectionManager::CheckAllFinishReward() {
    if (!PayAlbum()) return false;
    // Already paid at this point, so the callback only decides where the player goes next.
    Show(AlbumPanel(*this), On(this, [this] {
             // There the player can upgrade it, unless it has just closed.
             if (SupportAlbumUpgrade() && CanOpenPacks())
                 GameManager::UI->ShowUIFormWithGlobalMask<CardCollectionMainMenu>();
         }));
    return true;
}

// Calls completed on each path: at once when no set is due, after the pause when the album is not
// due, and otherwise when the album's panel closes. Unlike CheckGroupFinishReward it handles a
// single set and does not look for further ones.
void CardCollectionManager::CheckGroupFinishRewardOnJokerCardUsed(Action<> completed) {
    if (!PayFinishedSet()) return completed();
    const Action<> checkAlbum = On(this, [this, completed] {
        if (!PayAlbum()) return completed();
        Show(AlbumPanel(*this), completed);
    });
    Show(RewardPanelType::CardSetFinishRewardPanel,
         On(this, [this, checkAlbum] { AfterRewardPause(checkAlbum); }));
}

// Keeps the mask up between two panels. It is dropped before the action runs, because the action
// may open the next panel, whose closing raises the mask again.
void CardCollectionManager::AfterRewardPause(Action<> action) {
    rewardPause.Raise(GlobalMaskReason::RewardPanel);
    GameManager::Task->AddDelayTriggerTask(PauseBetweenPanels, On(this, [this, action] {
                                               rewardPause.Drop();
                                               action();
                                           }));
}

// ---- Upgrades

int CardCollectionManager::AlbumUpgradeLevel() const {
    return CardCollectionModel::Instance().AlbumUpgradeLevel();
}

bool CardCollectionManager::SupportAlbumUpgrade() const {
    return season && season->scheduleID >= FirstSeasonWithUpgrades;
}

// The third layer exists only if the season's row holds both texts: the reward for the second
// upgrade and the rewards after it.
bool CardCollectionManager::SupportThirdAlbumLayer() const {
    return SupportAlbumUpgrade() && !season->rewardStringWhenSecondUpgrading.empty() &&
           !season->rewardStringUpgraded2.empty();
}

bool CardCollectionManager::HasNextAlbumUpgrade() const {
    const int level = AlbumUpgradeLevel();
    // Level 0 asks for upgrade support, level 1 for the third layer, and from level 2 on there is
    // nothing more.
    return level == 0 ? SupportAlbumUpgrade() : level == 1 && SupportThirdAlbumLayer();
}

bool CardCollectionManager::AlbumUpgrade() {
    // The model is asked to upgrade only if a next level exists.
    return HasNextAlbumUpgrade() && CardCollectionModel::Instance().AlbumUpgrade();
}

// ---- Jokers as rewards

MergeItemData CardCollectionManager::RemapStar34JokerToGuaranteePack(const MergeItemData& item) {
    // For a joker, itemID tells the stars. Two jokers with itemID 4 become two packs with id 13;
    // other items, including jokers with other stars, come back unchanged.
    constexpr int PackOfStar3 = 12, PackOfStar4 = 13;
    if (!item.IsJokerCard() || (item.itemID != 3 && item.itemID != 4)) return item;
    return {MergeItemDataType::CardPack_20, item.itemID == 3 ? PackOfStar3 : PackOfStar4,
            item.itemNum};
}

void CardCollectionManager::RemapStar34JokerToGuaranteePackInPlace(
    std::vector<MergeItemData>& items) {
    for (MergeItemData& item : items) item = RemapStar34JokerToGuaranteePack(item);
}

int CardCollectionManager::ResolveJokerCardStar(int star) {
    return ItemLooks::ResolveJokerCardStar(star);
}
