// Tutorial, stories and decoration.
#include "player/PlayerDataComponent.h"
#include "player/behaviour/GuideModel.h"
#include "player/fronts/DecorationRecords.h"
#include "player/fronts/TutorialFront.h"
#include "player/rewards/RewardManager.h"
#include "services/remote/FirebaseComponent.h"
#include "ui/GameUIComponent.h"

namespace {
TutorialFront& Guide() {
    return TutorialFront::Get();
}
DecorationRecords& Decoration() {
    return DecorationRecords::Get();
}

// Credits and queues what the present box holds, and begins the next one. None when it is not full.
std::optional<DecorationRecords::StarBox> OpenFullStarBox() {
    // Index and progress are copied first, since both are overwritten below while the old index is
    // still needed for the report.
    const int index = Decoration().GetStarTreasureBoxIndex();
    const int progress = Decoration().GetStarTreasureBoxProgress();
    auto box = Decoration().GetStarTreasureBox(index);
    // There may be no box for the index, which ends the row of boxes. Progress equal to the price
    // is enough to open one.
    if (!box || progress < box->star) return std::nullopt;
    // What is left over counts towards the next box: with 13 stars and a price of 10 the next
    // index starts at 3. Moving the index on is also what lets the loop in the one-click method
    // come to an end.
    Decoration().SetStarTreasureBoxIndexAndProgress(index + 1, progress - box->star);
    RewardManager::Instance().AddNeedGetReward(box->rewards, "DecorationStarBox");
    // Reports the box just opened, as index still holds the old value.
    GameManager::Firebase->RecordMessageByEvent("StarBox_Get", {{"StarBoxID", index}});
    return box;
}

// Presents what was queued before, so it has to follow OpenFullStarBox. Its callback leads to
// CheckAndPopupRoyalPassMainMenu, the same step the callers take when no box was full, and so the
// chain goes on either way.
void ShowStarBox(bool autoGetReward) {
    RewardManager::Instance().ShowNeedGetRewards(
        RewardPanelType::MergeDecorationChestRewardPanel, autoGetReward,
        [] { GameManager::PlayerData->CheckAndPopupRoyalPassMainMenu(); });
}
}  // namespace

bool PlayerDataComponent::GetTargetGuideIsFinished(int guideID) const {
    return Guide().GetTargetGuideIsFinished(guideID);
}
void PlayerDataComponent::SetTargetGuideFinished(int guideID) {
    Guide().SetTargetGuideFinished(guideID);
}
void PlayerDataComponent::RestartTargetGuide(int guideID) {
    Guide().RestartTargetGuide(guideID);
}
// Stories are kept by GuideModel itself, not by the TutorialFront that answers for guides.
bool PlayerDataComponent::GetTargetStoryIsFinished(int storyID) const {
    return GuideModel::Instance().GetTargetStoryIsFinished(storyID);
}
void PlayerDataComponent::SetTargetStoryIDFinished(int storyID) {
    GuideModel::Instance().SetTargetStoryIDFinished(storyID);
}

int PlayerDataComponent::GetDecorationAreaID() const {
    return Decoration().DecorationAreaID();
}
bool PlayerDataComponent::CheckTargetAreaIsComplete(int areaID) const {
    return Decoration().CheckTargetAreaIsComplete(areaID);
}
bool PlayerDataComponent::GetTargetAreaGetReward(int areaID) const {
    return Decoration().GetTargetAreaGetReward(areaID);
}
std::vector<std::string> PlayerDataComponent::GetNeedDownNameList(bool isContainNext,
                                                                  int addIndex) const {
    return Decoration().GetNeedDownNameList(isContainNext, addIndex);
}
std::vector<std::string> PlayerDataComponent::GetNeedDownloadByMenu() const {
    return Decoration().GetNeedDownloadByMenu();
}
bool PlayerDataComponent::GetInAreaCompleteAnim() const {
    return Decoration().GetInAreaCompleteAnim();
}
void PlayerDataComponent::SetInAreaCompleteAnim(bool on) {
    Decoration().SetInAreaCompleteAnim(on);
}

// Only counts the star. A box that becomes full by it stays closed until one of the two
// CheckStarTreasureBoxRewardAndAreaFinished methods runs.
void PlayerDataComponent::AddStarTreasureBoxProgress() {
    Decoration().SetStarTreasureBoxIndexAndProgress(Decoration().GetStarTreasureBoxIndex(),
                                                    Decoration().GetStarTreasureBoxProgress() + 1);
}

// First link of a chain: star box, then level menu, then area celebration. At most one box is
// opened for each call, even if the progress would pay for two; the rest waits for the next call.
void PlayerDataComponent::CheckStarTreasureBoxRewardAndAreaFinished() {
    const auto box = OpenFullStarBox();
    if (!box) return CheckAndPopupRoyalPassMainMenu();
    // Registered before the panel is shown, so that the offer to double is in place by then.
    // Doubling queues the same rewards a second time under another source name. The action holds
    // its own copy of them, because box is gone once this method has returned.
    RewardManager::Instance().RegisterDoubleRewardAction(Always([rewards = box->rewards] {
        RewardManager::Instance().AddNeedGetReward(rewards, "DecorationStarBox_AdsDouble");
        GameManager::Firebase->RecordMessageByEvent("DecorationStarBox_Ad_Double");
    }));
    ShowStarBox(false);
}

// Opens all full boxes in one go and shows their rewards together. With prices of 10 and 10, a
// progress of 25 opens two and leaves 5. The panel is told to collect by itself, and no doubling
// is registered.
void PlayerDataComponent::CheckStarTreasureBoxRewardAndAreaFinished_OneClick() {
    bool hasOpened = false;
    while (OpenFullStarBox()) hasOpened = true;
    hasOpened ? ShowStarBox(true) : CheckAndPopupRoyalPassMainMenu();
}

void PlayerDataComponent::CheckAndPopupRoyalPassMainMenu() {
    // The shown level lags behind the real one after a level-up that was not presented yet. When
    // it has caught up there is nothing to show, and the chain goes straight to the area.
    if (GetAnimLevel() >= GetLevel()) return CheckNeedDecorationAreaFinishedAnim();
    // The menu shows the new level, and sets it.
    const Action<> next = On(this, &PlayerDataComponent::CheckNeedDecorationAreaFinishedAnim);
    // The next step is handed over twice, to the menu's hide action and to the call itself, so the
    // chain does not hang on the menu alone. The hide action is cleared first, so that entries
    // left from an earlier use do not run along with it.
    GameManager::UI->ShowUIFormWithGlobalMask("RoyalPassMainMenu", Always([next](UIForm& menu) {
                                                  menu.onHideCompleteAction.Clear();
                                                  menu.onHideCompleteAction.Append(next);
                                              }),
                                              next, 0);
}

void PlayerDataComponent::CheckNeedDecorationAreaFinishedAnim() {
    const int area = GetDecorationAreaID();
    // The flag keeps a second celebration from starting while one is under way; an area that is
    // not complete has nothing to celebrate.
    if (GetInAreaCompleteAnim() || !CheckTargetAreaIsComplete(area)) return;
    // The last area is celebrated only once.
    if (GetTargetAreaGetReward(area) && Decoration().GetAreaAssetNames(area + 1).empty()) return;
    // Set before the menu is asked for, so that a call arriving in the meantime stops at the check
    // above. The callback handed to the call takes the flag back; without that, it would block
    // later celebrations.
    SetInAreaCompleteAnim(true);
    GameManager::UI->ShowUIFormWithGlobalMask("DecorationAreaCompleteMenu", {},
                                              On(this, [this] { SetInAreaCompleteAnim(false); }));
}
