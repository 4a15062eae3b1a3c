/*
 * Builds the park's path from the manager's data and animates the faces on it. Refresh lays out
 * the platforms first, then stands the player and rivals on their spots, and the animations work
 * on the lists it leaves behind, so it has to run before them. Each face has a root that travels
 * along the path and a body that hops, falls or fades on its own. The win and lose animations aim
 * at the platform after the current stage, so they need the data to still name the stage just
 * played.
 */
#include "events/park/screens/AmusementParkPath.h"

#include "engine/base/Chance.h"
#include "engine/base/Format.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/frame/Screen.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/ScrollView.h"
#include "events/park/AmusementParkManager.h"
#include "framework/util/Children.h"
#include "player/profile/DTUserPortrait.h"
#include "ui/bars/HeadPortrait.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/UISingleItem.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF(AmusementParkHeadPortrait, portrait, body, sleepMark)
FIELDS_OF(AmusementParkMainMenuStageProp, stageIDText, rides, passedRoot, progressRoot, numberRoot,
          finishRoot, progressSlider, progressText, stagePropInfoButton, rewardCanvasGroup,
          rewardItems, playerSpot, rivalSpots)
FIELDS_OF(AmusementParkPath, scrollRect, stageRoot, rivalRoot, player)

namespace {
// FootRoom is the height of the first platform, and each further one stands StageDistance higher:
// stage 3 is at 620 + 2 * 440 = 1500. HeadRoom is what stays free above the finish.
constexpr float FootRoom = 620, StageDistance = 440, HeadRoom = 1000, Swing = 170;
constexpr float StageAboveBottom = 620;  // of the view, after a scroll
constexpr float RewardHeight = 120, RewardRise = 100;
// With six rivals the last jump lands at 0.7 + 0.4 = 1.1 s and a fall ends at 1 + 0.55 = 1.55 s.
// Both fit into ResultSeconds, which must grow if these do.
constexpr float Stagger = 0.1f, JumpSeconds = 0.4f, FallDelay = 1;

AmusementParkManager& Park() {
    return AmusementParkManager::Instance();
}

int CurrentStage() {
    return Park().Data().stageID;
}
}  // namespace

void ShowParkRewards(const std::vector<Ref<UISingleItem>>& slots,
                     const std::vector<MergeItemData>& rewards) {
    for (std::size_t i = 0; i < slots.size(); ++i) {
        slots[i]->GetObject().SetActive(i < rewards.size());
        if (i < rewards.size()) slots[i]->InitWithNoPlusNorx(rewards[i], true);
    }
}

// ---- A face

void AmusementParkHeadPortrait::Stand(Vector2 place, bool isAsleep) {
    // Running motions are stopped before anything is set, or they would carry the face away from
    // its new place. Root and body are stopped separately because JumpTo moves both. The body's
    // values then undo whatever Appear, JumpTo or Fall left behind.
    Motion::Kill(GetObject());
    GetTransform().SetLocalPosition(place);
    Transform& figure = body->GetTransform();
    Motion::Kill(body->GetObject());
    figure.SetLocalPosition({0, 0});
    figure.SetScale(1);
    figure.SetRotation(0);
    body->alpha = 1;
    sleepMark->SetActive(isAsleep);
}

void AmusementParkHeadPortrait::Appear(float delay) {
    // The scale drops to 0 at once and not after the delay, so a face that waits for its turn is
    // not seen.
    body->GetTransform().SetScale(0);
    Motion::Scale(*body, 1, 0.35f).Ease(Ease::OutBack).Delay(delay);
}

void AmusementParkHeadPortrait::JumpTo(Vector2 place, float delay) {
    // The root slides evenly to the new place while the body rises 200 and sinks back in two
    // halves of 0.2 s, which together make an arc. Both wait for the same delay and so land
    // together.
    Motion::MoveLocal(*this, place, JumpSeconds).Ease(Ease::Linear).Delay(delay);
    Sequence hop(*body);
    hop.Wait(delay).Append(Motion::MoveLocal(*body, {0, 200}, JumpSeconds / 2).Ease(Ease::OutQuad));
    hop.Append(Motion::MoveLocal(*body, {0, 0}, JumpSeconds / 2).Ease(Ease::InQuad));
}

void AmusementParkHeadPortrait::Fall(bool toTheRight, float delay) {
    const float side = toTheRight ? 1 : -1;
    Motion::MoveLocal(*body, {side * 160, -420}, 0.55f).Ease(Ease::InBack).Delay(delay);
    Motion::Rotate(*body, side * -120, 0.55f).Ease(Ease::InQuad).Delay(delay);
    // The fade runs from 0.43 to 0.53 s of a fall that takes 0.55 s, so the body is gone just
    // before it stops. The root does not move, and Stand brings the body back.
    Motion::Fade(*body, 0, 0.1f).Delay(delay + 0.43f);
}

// ---- A stage

void AmusementParkMainMenuStageProp::Show(int stageID) {
    const AmusementParkModelData& data = Park().Data();
    const bool isFinish = stageID > Park().StageCount(), isLeft = stageID % 2 == 1;
    // Odd stages swing left and even ones right: stage 1 stands at (-170, 620) and stage 2 at
    // (170, 1060). The finish, whose id is one more than the stage count, stands in the middle.
    GetTransform().SetLocalPosition({isFinish ? 0
                                     : isLeft ? -Swing
                                              : Swing,
                                     FootRoom + StageDistance * static_cast<float>(stageID - 1)});
    stageIDText->SetText(std::to_string(stageID));
    numberRoot->SetActive(!isFinish);
    finishRoot->SetActive(isFinish);
    for (int i = 0; i < std::ssize(rides); ++i) {
        // The rides repeat in turn: with three of them, stage 4 shows the first again. The ride
        // stands on the side the platform leaves free.
        rides[i]->GetObject().SetActive(!isFinish && i == (stageID - 1) % std::ssize(rides));
        rides[i]->SetLocalPosition({isLeft ? 510.0f : -510.0f, rides[i]->GetLocalPosition().y});
    }
    // The marks are hidden by scale and not switched off, because ShowPassedRoot and
    // ShowProgressBar later grow them from 0.
    passedRoot->SetScale(stageID < data.stageID ? 1 : 0);

    progressRoot->SetScale(stageID == data.stageID && Park().HasUnsettledStage() ? 1 : 0);
    // At least 1, so that the division below holds when the cache is 0. The slider stops at full,
    // but the text shows the real count, such as 12/10.
    const int needed = std::max(data.tokenNumNeededCache, 1);
    progressSlider->SetValue(
        std::min(static_cast<float>(data.tokenNum) / static_cast<float>(needed), 1.0f));
    progressText->SetText(Format("{0}/{1}", data.tokenNum, needed));

    // The rewards shown here belong to the stage before, since reaching this platform is what
    // earns them. They stay hidden without such a row, and on platforms already reached.
    const AmusementParkOverallData* before = Park().StageRow(stageID - 1);
    rewardCanvasGroup->GetObject().SetActive(before && stageID > data.stageID);
    // PlayRewardDisappearAnim leaves the group faded and raised, so both are put back.
    rewardCanvasGroup->alpha = 1;
    rewardCanvasGroup->GetTransform().SetLocalPosition({0, RewardHeight});
    if (before) ShowParkRewards(rewardItems, before->RewardList());
}

Vector2 AmusementParkMainMenuStageProp::PlaceOf(const Transform& spot) const {
    // The sum is right only while the spot is a direct child of a platform that is neither scaled
    // nor turned.
    return GetTransform().GetLocalPosition() + spot.GetLocalPosition();
}

void AmusementParkMainMenuStageProp::ShowProgressBar(float delay) {
    // Refresh may already show the bar in full, so it is hidden first and then grows.
    progressRoot->SetScale(0);
    Motion::Scale(*progressRoot, 1, 0.2f).Ease(Ease::OutBack).Delay(delay);
}

void AmusementParkMainMenuStageProp::ShowPassedRoot(float delay) {
    progressRoot->SetScale(0);
    Motion::Scale(*passedRoot, 1, 0.35f).Ease(Ease::OutBack).Delay(delay);
}

void AmusementParkMainMenuStageProp::PlayRewardDisappearAnim() {
    Motion::Fade(*rewardCanvasGroup, 0, 0.5f).Ease(Ease::InOutSine);
    Motion::MoveLocal(*rewardCanvasGroup, {0, RewardHeight + RewardRise}, 0.5f)
        .Ease(Ease::InOutSine);
}

// ---- The path

AmusementParkMainMenuStageProp& AmusementParkPath::Stage(int stageID) const {
    // An id below 1 gives the first platform, one past the end the finish. The list must not be
    // empty, which Refresh ensures by adding the finish even when there are no stages.
    return *stages[std::clamp(stageID, 1, static_cast<int>(stages.size())) - 1];
}

void AmusementParkPath::Refresh() {
    const int count = Park().StageCount();
    stages = GameUtility::FillWithFirstChild<AmusementParkMainMenuStageProp>(*stageRoot, count + 1);
    for (int i = 0; i <= count; ++i) stages[i]->Show(i + 1);
    // The part of the screen above the safe area is added to the content, so that the top of the
    // path can be scrolled clear of it.
    const float notch = Screen::Size().y - Screen::SafeArea().Top() / Screen::PixelsPerUnit();
    scrollRect->content->SetHeight(FootRoom + StageDistance * static_cast<float>(count) + HeadRoom +
                                   notch);

    // The platforms have their positions by now, and the faces take their places from them.
    const AmusementParkMainMenuStageProp& stage = Stage(CurrentStage());
    const bool isRunning = Park().HasUnsettledStage();
    player->portrait->Refresh();
    player->Stand(stage.PlaceOf(*stage.playerSpot), !isRunning);

    const std::vector<int>& faces = Park().Data().NPCHeadPortraitIDList;
    // Rivals stand here only while a stage is unsettled, and no more of them than there are both
    // portraits and spots, so that both indexes below stay in range.
    const std::size_t shown = isRunning ? std::min(faces.size(), stage.rivalSpots.size()) : 0;
    rivals = GameUtility::FillWithFirstChild<AmusementParkHeadPortrait>(*rivalRoot,
                                                                        static_cast<int>(shown));
    for (std::size_t i = 0; i < shown; ++i) {
        rivals[i]->portrait->Refresh(faces[i], DTUserPortrait::defaultPortriatFrame);
        rivals[i]->Stand(stage.PlaceOf(*stage.rivalSpots[i]));
    }
}

void AmusementParkPath::ScrollToStage(int stageID, float seconds) {
    const float room =
        scrollRect->content->GetRect().height - scrollRect->GetTransform().GetRect().height;
    const float offset = Stage(stageID).GetTransform().GetLocalPosition().y - StageAboveBottom;
    // Turns a height into a share of the scrollable room. With a content of 6020 and a view of
    // 1920 the room is 4100, so stage 3 gives (1500 - 620) / 4100, about 0.21. Content that fits
    // into the view stays at 0.
    const float target = room > 0 ? std::clamp(offset / room, 0.0f, 1.0f) : 0;
    const auto place = [this](float y) { scrollRect->SetNormalized({0, y}); };
    // A view still gliding from the player's swipe would work against the new position.
    scrollRect->StopMovement();
    if (seconds == 0) return place(target);
    Motion::Number(*this, scrollRect->GetNormalized().y, target, seconds, On(this, place));
}

void AmusementParkPath::PlayStartStagePortraitAnim() {
    player->Appear(0);
    // These are the rivals of the last Refresh, so it must have run after the stage got them.
    for (std::size_t i = 0; i < rivals.size(); ++i)
        rivals[i]->Appear(Stagger * static_cast<float>(i));
    Stage(CurrentStage()).ShowProgressBar(0.7f);
}

std::vector<int> AmusementParkPath::PlayPlayerWinAnim(int passingRivals) {
    AmusementParkMainMenuStageProp& next = Stage(CurrentStage() + 1);
    player->JumpTo(next.PlaceOf(*next.playerSpot), Stagger);
    next.PlayRewardDisappearAnim();
    Stage(CurrentStage()).ShowPassedRoot(FallDelay);

    // Each rival has the same chance to be among those who pass.
    std::vector<bool> passes;
    std::vector<int> faces;
    for (int i = 0, count = static_cast<int>(rivals.size()); i < count; ++i) {
        // The chance is places left over rivals left. For 2 places and 5 rivals the first passes
        // with 2 in 5, and if so the second with 1 in 4. Once as many places as rivals are left,
        // all the rest pass, so the number comes out exactly.
        passes.push_back(Chance::Range(0, count - i) < passingRivals - std::ssize(faces));
        // Refresh gave rival i the portrait at index i of this list, so the list must not have
        // changed since.
        if (passes.back()) faces.push_back(Park().Data().NPCHeadPortraitIDList[i]);
    }
    PlayRivals(passes);
    return faces;
}

void AmusementParkPath::PlayPlayerLoseAnim() {
    player->Fall(false, FallDelay);
    std::vector<bool> passes;
    // The first rival gets through in any case, so the next platform is never empty when there are
    // rivals. The others have an even chance.
    for (std::size_t i = 0; i < rivals.size(); ++i)
        passes.push_back(i == 0 || Chance::Range(0, 2) == 0);
    PlayRivals(passes);
}

void AmusementParkPath::PlayRivals(const std::vector<bool>& passes) {
    // Takes one entry in passes for each rival. The next platform needs a spot for everyone who
    // passes.
    const AmusementParkMainMenuStageProp& next = Stage(CurrentStage() + 1);
    int arrived = 0;
    for (std::size_t i = 0; i < rivals.size(); ++i) {
        if (passes[i]) {
            // Counting arrivals instead of rivals fills the spots without gaps. The first to pass
            // leaves at 0.2 s and the next at 0.3 s, after a winning player, who leaves at 0.1 s.
            rivals[i]->JumpTo(next.PlaceOf(*next.rivalSpots[arrived]),
                              Stagger * static_cast<float>(arrived + 2));
            ++arrived;
        } else {
            rivals[i]->Fall(i % 2 == 1, FallDelay);
        }
    }
}
