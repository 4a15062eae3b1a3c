/*
 * Draws the row of streak stars and their chest on the popup, and plays both the winning and the
 * losing of a star. The picture is built in OnInit from the saved data of SevenDayChallengeModel;
 * after that a flying reward lands on the newest star and LightNewStar settles it. OnInit has to
 * run first, because it stores the popup that the later methods dereference. TakeLostStar returns
 * a position that can serve as the start of ShowStarLost, and the reward panel takes its chest's
 * starting place from the popup's opened chest.
 */
#include "events/sevenday/screens/SevenDayChallengeWinningStreakRoot.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/draws/TableRows.h"
#include "events/sevenday/DTSevenDayChallenge.h"
#include "events/sevenday/SevenDayChallengeManager.h"
#include "events/sevenday/SevenDayChallengeModel.h"
#include "framework/steps/TaskComponent.h"
#include "player/MergeGuideType.h"
#include "player/RewardPanelType.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/RewardManager.h"
#include "tables/items/MergeItemData.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/FormShowing.h"
#include "ui/forms/UIForm.h"
#include "ui/widgets/prompts/PromptBox.h"

FIELDS_OF_AFTER(SevenDayChallengeWinningStreakRoot, FlyReceiver, infoButton, chestInfoBoxButton,
                stars, starGetParticle, starShine, closedChest, openedChest, stepOneRectTransRef,
                stepTwoRectTransRef)
FIELDS_OF(SevenDayChallengeStarLostRoot, rootCanvasGroup, fullScreenButton, blackBg, star,
          infoTrans, tapToContinueTrans, breakParticle)

namespace {
constexpr int Stars = SevenDayChallengeModel::StarsForChest;
constexpr ChestScene StreakChest{.open = "open",
                                 .rewards = 0.65f,
                                 .effect = -1,
                                 .title = ChestTitle::AfterRewards,
                                 .vanishes = true};

SevenDayChallengeManager& Manager() {
    return SevenDayChallengeManager::Instance();
}

const SevenDayChallengeModelData& Data() {
    return SevenDayChallengeModel::Instance().Data;
}
}  // namespace

void SevenDayChallengeWinningStreakRoot::OnInit(SevenDayChallengePopUp& owner) {
    popup = &owner;
    // Without a star reward the object is hidden, but the rest is still set up, so the other
    // methods find a valid popup and a defined picture.
    GetObject().SetActive(Manager().HasStarReward());
    infoButton->OnInit(On(owner.Showing(), [this] {
        popup->ShowTextPrompt(infoButton->GetTransform().GetPosition(), "UI.7DChallenge.Streak");
    }));
    chestInfoBoxButton->OnInit(On(owner.Showing(), [this] {
        popup->ShowItemPrompt(chestInfoBoxButton->GetTransform().GetPosition(),
                              TableOrEmpty<DTSevenDayChallenge>().GetWinningStreakMIDList(),
                              PromptBoxShowDirection::Up);
    }));
    const bool isOpened = Data().claimedWinningStreakChest;
    // A star that is lost but not yet animated is no longer in the saved count, so it is drawn as
    // one extra. With 2 saved stars and the flag set, lit is 3 and the star at index 2 is the one
    // to be lost. A claimed chest lights the whole row whatever the count says.
    const int lit =
        isOpened ? Stars : Data().winningStreakStarNum + (Data().havelostStarNeedToAnim ? 1 : 0);
    // The layout must supply at least as many stars as the constant; at() throws when one is
    // missing.
    for (int i = 0; i < Stars; ++i) stars.at(i)->SetScale(i < lit ? 1 : 0);
    starGetParticle->SetActive(false);
    starShine->GetObject().SetActive(false);
    closedChest->SetActive(!isOpened);
    openedChest->SetActive(isOpened);
}

void SevenDayChallengeWinningStreakRoot::CheckCanClaimWinningStreakOnEnter() {
    // A refused claim leaves the chest as OnInit drew it. After a successful one the opened chest
    // is shown, and the panel asked for below places its own chest over it.
    if (!Manager().ClaimWinningStreakStarBox()) return;
    closedChest->SetActive(false);
    openedChest->SetActive(true);
    RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::SDCWinningStreakBoxRewardPanel);
}

Transform& SevenDayChallengeWinningStreakRoot::NewestStar() const {
    // Turns the count, which starts at 1, into an index: 3 stars give index 2. The clamp makes a
    // count of 0 give the first star and a count that is too high the last.
    return *stars.at(std::clamp(Data().winningStreakStarNum, 1, Stars) - 1);
}

Vector2 SevenDayChallengeWinningStreakRoot::GetItemTargetPos(const MergeItemData&) {
    // OnFlyEnd looks up the same star again, so the saved count must not change during the flight,
    // or the reward would land on one star and light another.
    return NewestStar().GetPosition();
}

void SevenDayChallengeWinningStreakRoot::OnFlyEnd(const MergeItemData&) {
    FormShowing& showing = popup->Showing();
    starGetParticle->GetTransform().SetPosition(NewestStar().GetPosition());
    starGetParticle->SetActive(true);
    GameManager::Task->AddDelayTriggerTask(
        2, On(showing, [this] { starGetParticle->SetActive(false); }));
    // Grows from the scale 0 that OnInit gave to unlit stars. LightNewStar cuts this short if it
    // comes earlier.
    showing.Own(Motion::Scale(NewestStar(), 1, 0.3f).Ease(Ease::OutBack));
}

void SevenDayChallengeWinningStreakRoot::LightNewStar(Action<> then) {
    if (!Manager().HasStarReward()) return then();
    // The tween from OnFlyEnd may still be running and would overwrite the scale set on the next
    // line, so it is stopped first.
    Motion::Kill(NewestStar());
    NewestStar().SetScale(1);  // also when none has flown
    starShine->GetTransform().SetPosition(NewestStar().GetPosition());
    starShine->GetObject().SetActive(true);
    starShine->PlayClip("idle");
    // Asked before `then` runs, so that nothing `then` changes can alter the answer. When the
    // chest is about to open, the tutorial is left out.
    const bool opensChest = Manager().CheckCanClaimWinninStreakCanClaimChest();
    then();
    if (opensChest) return;
    TutorialFront::Get().CheckAndShow(MergeGuideType::SevenDayChallenge_WinningStreak_S1,
                                      {.at = &infoButton->GetTransform(),
                                       .area = stepOneRectTransRef,
                                       .other = stepTwoRectTransRef,
                                       .owner = &popup->Showing()});
}

Vector2 SevenDayChallengeWinningStreakRoot::TakeLostStar() {
    // The index is the count itself, not the count less one as in NewestStar, because OnInit drew
    // one star more than is saved. With 2 saved stars this is index 2, the third star. The upper
    // clamp keeps a full count within the row.
    Transform& lost = *stars.at(std::clamp(Data().winningStreakStarNum, 0, Stars - 1));
    lost.SetScale(0);
    return lost.GetPosition();
}

// ---- The star that breaks

void SevenDayChallengeStarLostRoot::ShowStarLost(Vector2 start, FormShowing& showing) {
    // Everything that Dismiss shrinks, fades or switches off is put back here, so the scene can be
    // played again on the same object. The star begins small at `start` and travels to the origin
    // of its parent.
    GetObject().SetActive(true);
    rootCanvasGroup->alpha = 1;
    fullScreenButton->OnReset();
    blackBg->SetAlpha(0);
    infoTrans->SetScale(0);
    tapToContinueTrans->SetScale(0);
    breakParticle->SetActive(false);
    star->SetColour({1, 1, 1, 1});
    star->GetTransform().SetScale(0.25f);
    star->GetTransform().SetPosition(start);
    // Captures `showing` by reference and uses it only when the sequence gets there, and again on
    // the tap, so the showing must outlive both.
    const auto waitForTap = [this, &showing] {
        fullScreenButton->OnInit(On(showing, [this, &showing] { Dismiss(showing); }));
    };
    // Append waits for what came before and Join runs beside it. The steps of 0.3, 0.2, 0.3 and
    // 0.6 seconds put the break particle at 1.4 seconds; the tint takes another 0.4, so the tap
    // handler is set at 1.8 seconds and not before.
    showing.Own(Sequence(*this)
                    .Append(Motion::Scale(*star, 1, 0.3f).Ease(Ease::OutBack))
                    .Join(Motion::MoveLocal(*star, {0, 0}, 0.3f).Ease(Ease::InOutSine))
                    .Append(Motion::Fade(*blackBg, 1, 0.2f))
                    .Append(Motion::Scale(*infoTrans, 1, 0.3f).Ease(Ease::OutBack))
                    .Append(Motion::PunchRotation(*star, 14, 0.6f))
                    .Call(On(this, [this] { breakParticle->SetActive(true); }))
                    .Append(Motion::Tint(*star, {0.45f, 0.45f, 0.5f, 1}, 0.4f))
                    .Call(On(this, waitForTap))
                    .Append(Motion::Scale(*tapToContinueTrans, 1, 0.3f).Ease(Ease::OutBack)));
}

void SevenDayChallengeStarLostRoot::Dismiss(FormShowing& showing) {
    fullScreenButton->OnReset();
    // The three parts shrink one shortly after another, and the group fades from 0.2 to 0.4
    // seconds. The object is switched off only on completion, since doing so earlier would hide
    // the fade.
    showing.Own(Sequence(*this)
                    .Insert(0, Motion::Scale(*infoTrans, 0, 0.2f).Ease(Ease::InBack))
                    .Insert(0.05f, Motion::Scale(*star, 0, 0.2f).Ease(Ease::InBack))
                    .Insert(0.1f, Motion::Scale(*tapToContinueTrans, 0, 0.2f).Ease(Ease::InBack))
                    .Insert(0.2f, Motion::Fade(*rootCanvasGroup, 0, 0.2f))
                    .OnComplete(On(this, [this] { GetObject().SetActive(false); })));
}

// ---- The chest

SDCWinningStreakBoxRewardPanel::SDCWinningStreakBoxRewardPanel() : ClaimChestPanel(StreakChest) {}

// The skin and the starting place are set before the base class enters, so that its opening can
// use them. A skinID of 3 selects "week3"; without schedule data the skin stays as it is, and
// without a loaded popup the chest starts where the layout put it.
void SDCWinningStreakBoxRewardPanel::Enter() {
    if (const auto* week = Manager().ScheduleData())
        chest->SetSkin(Format("week{0}", week->skinID));
    for (UIForm* form : GameManager::UI->GetAllLoadedUIForms()) {
        if (auto* popup = dynamic_cast<SevenDayChallengePopUp*>(form))
            chestStartTransRef->SetPosition(
                popup->winningStreakRoot->openedChest->GetTransform().GetPosition());
    }
    ClaimChestPanel::Enter();
}
