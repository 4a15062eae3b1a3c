// Opening the star boxes, and what the map celebrates after them.
#include "player/PlayerDataComponent.h"
#include "player/fronts/DecorationRecords.h"
#include "rewards/RewardManager.h"
#include "services/remote/FirebaseComponent.h"
#include "ui/GameUIComponent.h"

namespace {
DecorationRecords& Decoration() {
    return DecorationRecords::Get();
}

// Credits and queues what the present box holds, and begins the next one. None when it is not full.
std::optional<DecorationRecords::StarBox> OpenFullStarBox() {
    const int index = Decoration().GetStarTreasureBoxIndex();
    const int progress = Decoration().GetStarTreasureBoxProgress();
    auto box = Decoration().GetStarTreasureBox(index);
    // Progress equal to the price is enough. A missing box also ends here, which stops the loop in
    // the one-click method when no further box is defined.
    if (!box || progress < box->star) return std::nullopt;
    // What exceeds the price counts towards the next box: progress 13 on a box that costs 10 opens
    // it and leaves 3.
    Decoration().SetStarTreasureBoxIndexAndProgress(index + 1, progress - box->star);
    RewardManager::Instance().AddNeedGetReward(box->rewards, "DecorationStarBox");
    GameManager::Firebase->RecordMessageByEvent("StarBox_Get", {{"StarBoxID", index}});
    return box;
}

// Presents whatever is queued, be it one box or several, and goes on to the level menu once the
// rewards are taken.
void ShowStarBox(bool autoGetReward) {
    RewardManager::Instance().ShowNeedGetRewards(
        RewardPanelType::MergeDecorationChestRewardPanel, autoGetReward,
        [] { GameManager::PlayerData->CheckAndPopupRoyalPassMainMenu(); });
}
}  // namespace

void PlayerDataComponent::CheckStarTreasureBoxRewardAndAreaFinished() {
    const auto box = OpenFullStarBox();
    // Without a full box the sequence goes on directly, so the level menu and the area check get
    // their turn either way.
    if (!box) return CheckAndPopupRoyalPassMainMenu();
    // Registered before the showing, since the offer belongs to the next one. The rewards are
    // copied into the action because the box is local and the action can run after this method has
    // ended.
    RewardManager::Instance().RegisterDoubleRewardAction(Always([rewards = box->rewards] {
        RewardManager::Instance().AddNeedGetReward(rewards, "DecorationStarBox_AdsDouble");
        GameManager::Firebase->RecordMessageByEvent("DecorationStarBox_Ad_Double");
    }));
    ShowStarBox(false);
}

// Opens all full boxes before showing anything, so their rewards share one panel that claims by
// itself. With progress 25 and boxes of 10 each, two are opened and 5 remains. No doubling is
// offered here.
void PlayerDataComponent::CheckStarTreasureBoxRewardAndAreaFinished_OneClick() {
    bool hasOpened = false;
    while (OpenFullStarBox()) hasOpened = true;
    if (hasOpened) {
        ShowStarBox(true);
    } else {
        CheckAndPopupRoyalPassMainMenu();
    }
}

void PlayerDataComponent::CheckAndPopupRoyalPassMainMenu() {
    // Once the level shown has caught up with the real one, there is nothing to present and the
    // area check follows at once.
    if (GetAnimLevel() >= GetLevel()) return CheckNeedDecorationAreaFinishedAnim();
    // The menu shows the new level, and sets it.
    const Action<> next = On(this, &PlayerDataComponent::CheckNeedDecorationAreaFinishedAnim);
    // The menu's hide actions are cleared before `next` is added, so that hiding it leads on to
    // the area check and to nothing else.
    GameManager::UI->ShowUIFormWithGlobalMask("RoyalPassMainMenu", Always([next](UIForm& menu) {
                                                  menu.onHideCompleteAction.Clear();
                                                  menu.onHideCompleteAction.Append(next);
                                              }),
                                              next, 0);
}

void PlayerDataComponent::CheckNeedDecorationAreaFinishedAnim() {
    const int area = GetDecorationAreaID();
    // Does nothing while a celebration is marked as running or the area is unfinished.
    if (GetInAreaCompleteAnim() || !CheckTargetAreaIsComplete(area)) return;
    // The last area is celebrated only once.
    if (GetTargetAreaGetReward(area) && Decoration().GetAreaAssetNames(area + 1).empty()) return;
    // Set before the menu is requested, so that another call in the meantime does not ask for it
    // again.
    SetInAreaCompleteAnim(true);
    GameManager::UI->ShowUIFormWithGlobalMask("DecorationAreaCompleteMenu", {},
                                              On(this, [this] { SetInAreaCompleteAnim(false); }));
}
