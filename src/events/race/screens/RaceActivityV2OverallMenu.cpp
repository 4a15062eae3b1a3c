/*
 * Shows the road of rounds and moves the player along it. OnOpen draws the road as the player last
 * saw it, from ObservedRound. If Round is ahead, OnShowInit plays the jump, uncovers the new spot
 * and pays a chest that stands there, and input stays masked until OfferNextRound. Only then is
 * the start button offered, or the end menu if the activity has finished. The start button spins
 * first and then leaves the form, and StartRound opens the race popup.
 */
#include "events/race/screens/RaceActivityV2OverallMenu.h"

#include "engine/draw/Image.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/ScrollView.h"
#include "events/kit/contest/ContestWidgets.h"
#include "events/race/RaceActivityV2Manager.h"
#include "events/race/screens/RaceChestScreens.h"
#include "framework/steps/HandOver.h"
#include "framework/util/GameUtility.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"
#include "tables/GameConfig.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/FormChain.h"
#include "ui/popups/ReplacePopup.h"

FIELDS_OF(RaceActivityV2OverallSpot, playerMarkParent, imageGray, chestImg | MayBeMissing,
          extraChestEffect | MayBeMissing)
FIELDS_OF_AFTER(RaceActivityV2OverallMenu, ContestPopup, titleLocalize, startButton, spinner,
                scrollRect, spots, playerMark, playerMarkFigure, chestButton_4th, chestButton_8th,
                chestButton_12th, eventStartInfo, newRoundStartInfo, overRoot, overButton)

namespace {
// The last round that can be ridden. Round() goes one beyond it once that round is won, which
// PayChest takes as the end of the race.
constexpr int LastRound = GameConfig::RaceActivityMaxRound - 1;
// An observed round of 8 still opens the road at the bottom, 9 opens it at the top.
constexpr int FirstRoundAtTheTop = 9;
constexpr float JumpSpeed = 2;

RaceActivityV2Manager& Race() {
    return RaceActivityV2Manager::Instance();
}

void StartRound(const HandOver& rest) {
    // The race may have closed while the spinner turned, so it is asked again. If it is closed or
    // the round can't start, the rest of the chain must still run, or whatever waits behind this
    // form would never get its turn.
    if (!Race().ActivityIsNowOpen() || !Race().StartRound()) return rest.Run();
    FormChain::ShowNext(rest, "RaceActivityV2PopUp");
}
}  // namespace

void RaceActivityV2OverallSpot::SetReached(bool isReached) {
    imageGray->GetObject().SetActive(!isReached);
    // The fade of an earlier showing leaves the cover at alpha 0, so it is made opaque again even
    // if it is hidden now.
    imageGray->SetAlpha(1);
    if (!chestImg) return;
    // Remembered on the first call, before any animation has moved the chest. PlayGetChestAnim
    // lifts it by a relative 30, so without this return to its home it would climb further with
    // each showing.
    if (!chestHome) chestHome = chestImg->GetTransform().GetLocalPosition();
    chestImg->GetTransform().SetLocalPosition(*chestHome);
    chestImg->SetAlpha(1);
    chestImg->GetObject().SetActive(!isReached);
    // Used without a check of its own: a spot with a chest needs the effect as well.
    extraChestEffect->SetActive(!isReached);
}

void RaceActivityV2OverallSpot::AnimateFutureToRecent(FormShowing& showing) {
    showing.Own(Motion::Fade(*imageGray, 0, 0.25f));
}

void RaceActivityV2OverallSpot::PlayGetChestAnim(FormShowing& showing) {
    // Lift and fade both take half a second, the same time that CheckCanClaimChestReward waits
    // before it pays.
    showing.Own(Motion::MoveLocalY(*chestImg, 30, 0.5f).Relative());
    showing.Own(Motion::Fade(*chestImg, 0, 0.5f));
    extraChestEffect->SetActive(false);
}

RaceActivityV2OverallSpot& RaceActivityV2OverallMenu::SpotOfRound(int round) const {
    // Round 1 stands on spot 0, as nothing is won yet. The clamp keeps rounds below 1 on the first
    // spot and rounds past the end on spot LastRound, so spots needs LastRound + 1 entries, or
    // at() throws.
    return *spots.at(std::clamp(round - 1, 0, LastRound));
}

void RaceActivityV2OverallMenu::OnOpen(const Value&) {
    // What is drawn follows observed, what is true follows round. After a win in round 4, round is
    // 5 and observed is 4: spots 0 to 3 are uncovered and the marker waits on spot 3 for its jump
    // to spot 4.
    const int round = Race().Round(), observed = Race().ObservedRound();
    // Capped because round is one past the last when all rounds are won.
    titleLocalize->SetParameterValue("0", std::to_string(std::min(round, LastRound)));
    if (const auto* schedule = Race().RecentScheduleData())
        CountDownTo(schedule->EndMomentTimeStamp());
    eventStartInfo->SetActive(round == 1);
    newRoundStartInfo->SetActive(round != 1);

    for (int i = 0; i < std::ssize(spots); ++i) spots[i]->SetReached(i < observed);
    playerMark->ShowPlayer();
    playerMark->GetObject().SetParent(&SpotOfRound(observed).playerMarkParent->GetObject());
    playerMark->GetTransform().SetLocalPosition({0, 0});
    scrollRect->SetNormalized({0, observed < FirstRoundAtTheTop ? 0.0f : 1.0f});

    BindChest(chestButton_4th, 4);
    BindChest(chestButton_8th, 8);
    BindChest(chestButton_12th, LastRound);
    Bind(startButton, &RaceActivityV2OverallMenu::OnStartBtnClicked);
    // Hidden while a win is still to be shown. OfferNextRound brings it back after the animation.
    startButton->GetObject().SetActive(observed >= round);
    Bind(overButton, &RaceActivityV2OverallMenu::OnCloseClicked);
    overRoot->SetActive(false);
    spinner->Reset();
}

void RaceActivityV2OverallMenu::BindChest(const Ref<DelayButton>& button, int wonRounds) {
    // The chest after 4 wins can be looked into up to round 4. From round 5 on it has been earned.
    button->interactable = Race().Round() <= wonRounds;
    // The lambda outlives this call, so it takes copies of the button reference and the count. The
    // row is looked up on each click and may be missing.
    Bind(button, On(this, [=, this] {
             const RaceActivityV2OverallData* chests = Race().Model().OverallRow();
             if (!chests) return;
             using enum PromptBoxShowDirection;
             ShowItems(chests->RewardListAfter(wonRounds), wonRounds == LastRound ? Down : Up,
                       button->GetTransform());
         }));
}

void RaceActivityV2OverallMenu::OnShowInit() {
    ContestPopup::OnShowInit();
    if (Race().ObservedRound() >= Race().Round()) return;
    // Stays until OfferNextRound, which both ways through CheckCanClaimChestReward reach.
    Showing().Mask(GlobalMaskReason::RaceActivityV2OverallAnim);
    // The jump starts at 0.5 and lasts about 0.33 seconds, so the marker has landed by 0.83,
    // before the spot is uncovered at 1 and its chest is looked at from 1.2.
    After(0.5f, [this] { JumpToNextSpot(); });
    After(1, [this] { SpotOfRound(Race().Round()).AnimateFutureToRecent(Showing()); });
    After(1.2f, [this] { CheckCanClaimChestReward(); });
}

void RaceActivityV2OverallMenu::OnRelease() {
    playerMark->Release();
    ContestPopup::OnRelease();
}

void RaceActivityV2OverallMenu::JumpToNextSpot() {
    constexpr float crouchSeconds = 1.0f / 6, jumpSeconds = 0.5f, height = 30;
    playerMarkFigure->SetSpeed(JumpSpeed);
    playerMarkFigure->PlayClip("idle");
    // The crouch is 1/6 second of the clip at normal speed. At double speed the marker takes off
    // after 1/12 second and flies for a quarter.
    After(crouchSeconds / JumpSpeed, [=, this] {
        SceneObject& holder = SpotOfRound(Race().Round()).playerMarkParent->GetObject();
        // Keeping the world place makes the marker's local position its distance from the new
        // spot. The curve can then run from there to zero, the middle of the spot, without a
        // visible leap at the change of parent.
        playerMark->GetObject().SetParent(&holder, Keep::WorldPlace);
        const Vector2 from = playerMark->GetTransform().GetLocalPosition();
        const auto move = [=, this](float part) {
            playerMark->GetTransform().SetLocalPosition(
                GameUtility::Parabola(from, {}, height, part));
        };
        Showing().Own(Motion::Number(*playerMark, 0, 1, jumpSeconds / JumpSpeed, On(this, move))
                          .Ease(Ease::InOutSine));
    });
}

void RaceActivityV2OverallMenu::CheckCanClaimChestReward() {
    RaceActivityV2OverallSpot& spot = SpotOfRound(Race().Round());
    if (!spot.chestImg) {
        // Without a chest the win is marked as seen here. With one, ObserveRound in PayChest does
        // it and returns the reward.
        Race().Model().SetObservedRound();
        return OfferNextRound();
    }
    // The reward panel lets the chest start from this place, so it is taken before the animation
    // lifts the chest.
    RaceActivityV2OverallChestRewardPanel::externalChestStartPos =
        spot.chestImg->GetTransform().GetPosition();
    spot.PlayGetChestAnim(Showing());
    After(0.5f, [this] { PayChest(); });
}

void RaceActivityV2OverallMenu::PayChest() {
    RewardManager& rewards = RewardManager::Instance();
    // The reward is fetched before EndActivity, while the race is still running for the manager.
    rewards.AddNeedGetReward(Race().ObserveRound(), RaceActivityV2Manager::ChestSource);
    if (Race().Round() > LastRound) Race().EndActivity();
    rewards.ShowNeedGetRewards(RewardPanelType::RaceActivityV2OverallChestRewardPanel, true,
                               On(Showing(), [this] { OfferNextRound(); }));
}

void RaceActivityV2OverallMenu::OfferNextRound() {
    Showing().Unmask(GlobalMaskReason::RaceActivityV2OverallAnim);
    if (Race().RoundState() == RaceRoundState::ActivityFinished)
        return ReplacePopup(*this, "RaceActivityV2EndMenu");
    // The time may have run out during the animation, so the button returns only if the race is
    // still open.
    startButton->GetObject().SetActive(Race().ActivityIsNowOpen());
}

// Nothing can be started any more; what was won is still shown and paid.
void RaceActivityV2OverallMenu::OnTimeOver() {
    for (SceneObject* call :
         {&startButton->GetObject(), eventStartInfo.Get(), newRoundStartInfo.Get()})
        call->SetActive(false);
    overRoot->SetActive(true);
}

void RaceActivityV2OverallMenu::OnStartBtnClicked() {
    // Closing the form also leads here, by OnCloseClicked. While the race is open that starts the
    // round; once it is over, the form just hides.
    if (!Race().ActivityIsNowOpen()) return HideThisForm();
    Showing().Mask(GlobalMaskReason::RaceActivityV2StartRotateAnim);
    spinner->PlayRotatingAnim(
        2, On(Showing(), [this] { Leave([](const HandOver& rest) { StartRound(rest); }); }));
}
