/*
 * Plays the trip's progress first and books it afterwards. OnOpen draws the stage the model still
 * stands at with the score last shown. If there is news, PlaySettling builds one sequence of bar
 * runs and departures, and its last step, Settle, moves the model on and credits the rewards. The
 * boats keep their order in boatUnits while they take turns on the river, so the steps find them
 * through Boat() and the number of departures before them.
 */
#include "events/jungle/JungleActivityMainMenu.h"

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "events/jungle/JungleActivityBoatUnit.h"
#include "events/jungle/JungleActivityModel.h"
#include "events/wheelv2/screens/WheelTokenPrompt.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/ReplacePopup.h"
#include "ui/widgets/items/UISingleItem.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF_AFTER(JungleActivityMainMenu, Popup, scoreIcon, rewardItem, finalRewardItem,
                rewardInfoButton, finalRewardInfoButton, tokenPrompt, slider, scoreText,
                boatUnitSamples, boatUnits, movingSkeleton | MayBeMissing, linearAnim, guideBtn,
                guideBg, guideUI, invitation)

namespace {
constexpr int RockingBoats = 3;  // those further back stand still
constexpr float OpeningPause = 0.1f, BarSeconds = 0.8f, GuideSeconds = 0.25f;

JungleActivityModel& Model() {
    return JungleActivityModel::Instance();
}
}  // namespace

bool JungleActivityMainMenu::CanOpen() {
    return Model().IsHeld();
}

void JungleActivityMainMenu::OnOpen(const Value&) {
    // A mismatch is only logged; BoatCount then uses the shorter of the two lists.
    if (boatUnits.size() != boatUnitSamples.size())
        Log::Error("JungleActivityMainMenu Init Error : boatUnits.Count != boatUnitSamples.Count");
    tokenPrompt->OnOpen(Showing());
    LineUpBoats();
    scoreIcon->InitWithNoPlusNorx(Model().Tokens(1));
    const MergeItemData finalReward = Model().GetLadder().Last().Reward();
    finalRewardItem->InitWithNoPlusNorx(finalReward);
    tokenPrompt->Offer(*finalRewardInfoButton, finalReward);
    ShowStage(Model().CurrInfo(), Model().GetLastShowedScore());
    invitation->SetActive(true);
    CountDownTo(Model().GetEndTime());

    // At zero scale the hiding below takes no time, so the guide doesn't flash up when the menu
    // opens.
    guideUI->SetScale(0);
    ShowGuide(false);
    Bind(guideBtn, On(this, [this] { ShowGuide(true); }));
    Bind(guideBg, On(this, [this] { ShowGuide(false); }));

    if (Model().GetLastShowedScore() != Model().GetScore() || Model().NewStageReached())
        PlaySettling();
}

void JungleActivityMainMenu::OnRelease() {
    for (const auto& item : {scoreIcon, rewardItem, finalRewardItem}) item->OnRelease();
    for (const auto& boat : boatUnits) boat->OnRelease();
    Popup::OnRelease();
}

int JungleActivityMainMenu::BoatCount() const {
    return static_cast<int>(std::min(boatUnits.size(), boatUnitSamples.size()));
}

JungleActivityBoatUnit& JungleActivityMainMenu::Boat(int place, int departures) const {
    // With 5 boats and 2 departures, place 0 is boatUnits[2] and place 4 wraps round to
    // boatUnits[1]. The row needs at least one boat, as the count is the divisor.
    return *boatUnits[(place + departures) % BoatCount()];
}

void JungleActivityMainMenu::LineUpBoats() {
    for (const auto& boat : boatUnits) {
        boat->GetObject().SetActive(false);
        boat->GetObject().SetFirstSibling();  // so the front boat is drawn last
    }
    // Near the end of the ladder fewer boats are shown: with a length of 8 and the model at stage
    // 6, only two appear, for stages 6 and 7. The rest stay hidden.
    const int shown = std::min(Model().GetLadder().Length() - Model().GetStage(), BoatCount());
    for (int place = 0; place < shown; ++place) {
        JungleActivityBoatUnit& boat = Boat(place);
        boat.AlignWith(*boatUnitSamples[place]);
        LoadBoat(boat, Model().GetStage() + place);
        boat.ShowIdleEffect(place == 0);
        if (place < RockingBoats) {
            boat.PlayAnimation(true);
        } else {
            boat.StopAnimation();
        }
        boat.Appear();
        // The last boat shown has no planks, as no boat follows it.
        boat.ShowWood(place < shown - 1);
    }
    if (movingSkeleton) movingSkeleton->Freeze(true);
}

void JungleActivityMainMenu::LoadBoat(JungleActivityBoatUnit& boat, int stage) {
    const LadderStage& load = Model().GetLadder().At(stage);
    boat.ApplyInfo(load);
    tokenPrompt->Offer(*boat.rewardInfoButton, load.Reward());
}

void JungleActivityMainMenu::ShowStage(const LadderStage& stage, int score) {
    const MergeItemData reward = stage.Reward();
    rewardItem->InitWithNoPlusNorx(reward);
    rewardItem->GetTransform().SetScale(reward.IsDiamond() || reward.IsEnergy() ? 1.8f : 1.25f);
    tokenPrompt->Offer(*rewardInfoButton, reward);
    slider->SetValue(stage.Fill(score));
    ShowScore(score, stage.target);
}

void JungleActivityMainMenu::ShowScore(int score, int target) {
    scoreText->SetText(Format("{0}/{1}", score, target));
}

void JungleActivityMainMenu::ShowGuide(bool isShown) {
    const float scale = isShown ? 1 : 0;
    Motion::Kill(*guideUI);
    Motion::Scale(*guideUI, scale, std::fabs(scale - guideUI->GetScale().x) * GuideSeconds);
    guideBg->GetObject().SetActive(isShown);
}

// The model changes only at the end, so a showing that is cut short is played again the next time.
void JungleActivityMainMenu::PlaySettling() {
    const StageLadder& ladder = Model().GetLadder();
    // With the model at stage 2 and a goal of stage 4 with score 30, the bars of stages 2 and 3
    // run to their targets and two boats leave, with 0 and 1 departures before them. Then the bar
    // of stage 4 runs to 30.
    const LadderStatus goal = Model().GetStatusAfterAnim();
    const int first = Model().GetStage();
    // Stays on until Settle, the last step of the sequence, takes it off.
    Showing().Mask(GlobalMaskReason::JungleActivityBoatAnim);

    Sequence settling(*this);
    settling.Wait(OpeningPause);
    for (int stage = first; stage < goal.stage; ++stage) {
        AppendBarRun(settling, ladder.At(stage), ladder.At(stage).target);
        // The next stage is copied into the callback, which runs long after this loop is over.
        settling.Call(On(this, [this, next = ladder.At(stage + 1)] { ShowStage(next, 0); }));
        AppendDeparture(settling, stage, stage - first);
    }
    AppendBarRun(settling, ladder.At(goal.stage), goal.score);
    // On a complete trip the loop stops short of goal.stage, so the boat of that stage still has
    // to leave here.
    if (goal.isComplete) AppendDeparture(settling, goal.stage, goal.stage - first);
    settling.Call(On(this, &JungleActivityMainMenu::Settle));
    Showing().Own(settling);
}

void JungleActivityMainMenu::AppendBarRun(Sequence& settling, const LadderStage& stage,
                                          int toScore) {
    const int target = stage.target;
    // The start is read through a callback, since the slider still stands at the first stage's
    // fill while the sequence is being built.
    const auto readBar = On(this, [this](float& fill) { fill = slider->GetValue(); });
    const auto moveBar = On(this, [this, target](float fill) {
        slider->SetValue(fill);
        // The number is worked back from the bar: a fill of 0.52 with a target of 40 gives 20.8,
        // shown as 21.
        ShowScore(ToInt(std::ceil(fill * static_cast<float>(target))), target);
    });
    settling.Append(Motion::NumberFrom(*this, readBar, stage.Fill(toScore), BarSeconds, moveBar)
                        .Ease(Ease::OutCubic));
    // Writes the exact score at the end, because the rounded-up fill can differ from it.
    settling.Call(On(this, [=, this] { ShowScore(toScore, target); }));
    if (toScore < target) return;
    // Only a full bar makes the reward pulse. The pulse is a sequence of its own, so the settling
    // doesn't wait for it.
    settling.Call(On(this, [this] {
        Sequence(*rewardItem)
            .Append(Motion::Scale(*rewardItem->itemImage, 1.15f, 0.15f))
            .Append(Motion::Scale(*rewardItem->itemImage, 1, 0.2f).Ease(Ease::OutCubic));
    }));
}

// The boat of `stage` sails off, and returns at the back if a stage still waits beyond the row.
void JungleActivityMainMenu::AppendDeparture(Sequence& settling, int stage, int departures) {
    settling.Call(On(this, [=, this] { Boat(0, departures).Disappear(BoatAnimTime); }));
    settling.Wait(BoatAnimTime);
    settling.Call(On(this, [=, this] { MoveBoatsUp(departures); }));

    // With 4 boats and stage 2 leaving, the row holds stages 2 to 5, so stage 6 is the one
    // waiting. The second wait lets the others finish moving up and free the last anchor. If no
    // stage waits, the next step starts while they are still moving.
    if (const int waiting = stage + BoatCount(); Model().GetLadder().Has(waiting)) {
        settling.Wait(BoatAnimTime);
        settling.Call(On(this, [=, this] {
            JungleActivityBoatUnit& boat = Boat(0, departures);
            // The boat that was last now has one behind it again, so its planks are shown.
            Boat(BoatCount() - 1, departures).ShowWood(true);
            boat.AlignWith(*boatUnitSamples[BoatCount() - 1]);
            LoadBoat(boat, waiting);
            boat.Appear();
            // Puts the returning boat behind all the others in drawing order, as LineUpBoats does
            // for the back of the row.
            boat.GetObject().SetFirstSibling();
        }));
    }
    // Places are still counted from before this departure: the boat at 1 is now in front, and the
    // one at 3 has moved into the third place, the last that rocks.
    settling.Call(On(this, [=, this] {
        Boat(1, departures).ShowIdleEffect(true);
        Boat(RockingBoats, departures).PlayAnimation(false);
    }));
}

void JungleActivityMainMenu::MoveBoatsUp(int departures) {
    // Starts at 1, since the boat at place 0 has just sailed off. Each of the others heads for the
    // anchor in front of its own.
    for (int place = 1; place < BoatCount(); ++place)
        Boat(place, departures).MoveTowards(*boatUnitSamples[place - 1], BoatAnimTime, linearAnim);
    if (!movingSkeleton) return;
    movingSkeleton->Freeze(false);
    Showing().Own(Sequence(*this).Wait(BoatAnimTime).Call(On(this, [this] {
        movingSkeleton->Freeze(true);
    })));
}

void JungleActivityMainMenu::Settle() {
    Showing().Unmask(GlobalMaskReason::JungleActivityBoatAnim);
    // The model passes the stages here and hands back their rewards. They are added before the
    // sync and the event, so that both find the items in place.
    const LadderStatus status = Model().PassReachedStages();
    if (!status.rewards.empty()) {
        RewardManager::Instance().AddRewardsWithoutAnim(status.rewards, "Jungle Activity Reward");
        GameManager::PlayerData->SyncAllItemData();
        GameManager::Event->Fire(AdditionalPropAddEventArgs{});
    }
    if (!status.isComplete) return;
    // Must be appended before ReplacePopup, which starts to take this menu away.
    onHideCompleteAction.Append(
        [] { GameManager::Event->Fire(CommonEventType::ForceRefreshMergeTask); });
    ReplacePopup(*this, Model().Skinned("JungleActivityFinishMenu"));
}
