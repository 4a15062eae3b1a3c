/*
 * Plays the enemy's side of the battle: entering, taunting, being hit, and leaving when a phase
 * ends. Attack books the damage with the manager at once; the weapon's landing then leads to
 * OnEnemyHit, which asks the manager whether the phase is over. If not, the enemy goes back to
 * idle. If so, it leaves, a gift menu may follow, and the bubble sweep covers the change to the
 * next phase. isBusy keeps attacks and taunts out meanwhile, and masks on the board's form are set
 * and lifted in pairs along the way.
 */
#include "events/battleboard/BattleBoardActivityEnemy.h"

#include <algorithm>

#include "engine/base/Chance.h"
#include "engine/draw/Text.h"
#include "engine/frame/Clock.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "events/battleboard/BBFlyReward.h"
#include "events/battleboard/BattleBoardActivityModel.h"
#include "events/battleboard/BattleBoardFlyWeapon.h"
#include "events/battleboard/BattleBoardScreens.h"
#include "events/battleboard/BattleBoardTables.h"
#include "events/kit/board/LiveBoard.h"
#include "framework/core/GameManager.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "merge/props/Prop.h"
#include "merge/ui/PropIcon.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/fronts/TutorialFront.h"
#include "services/language/LocalizedText.h"
#include "ui/GameUIComponent.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF(FullScreenRefreshEffectController, bubbleEffectMovingTrans, bigOpaqueImg,
          bubbleEffectStartTrans, bubbleEffectEndTrans, bubbleEffectEndTrans2,
          bubbleEffectEndTrans3)
FIELDS_OF_AFTER(BattleBoardActivityEnemy, FlyReceiver, enemySkeleton, droppingGiftImg, HPSliderRoot,
                HPSlider, sliderBar_Green, sliderBar_Yellow, sliderBar_Red, hpText,
                damageTextLocalizeList, hitParticles, normalBubble, normalBubbleLocalize,
                defeatBubble, fullScreenEffectController)

namespace {
using Enemy = BattleBoardActivityEnemy;
using enum GlobalMaskReason;

// In seconds. The shorter wait holds for an enemy that has just come in.
constexpr float SecondsBetweenTaunts = 10, FirstTauntOfPhase = 8;
constexpr const char* Lines = "UI.BBValentines.EnemyBubble.";

BattleBoardActivityManager& Event() {
    return BattleBoardActivityManager::Instance();
}

std::string OneOf(const char* kind, int count) {
    // The upper bound is exclusive, hence the + 1: OneOf("Taunt", 3) gives a term ending in
    // Taunt1, Taunt2 or Taunt3.
    return Format("{0}{1}{2}", Lines, kind, Chance::Range(1, count + 1));
}
}  // namespace

void FullScreenRefreshEffectController::PlayFullScreenBubbleEffect(Action<> covered) {
    Transform& layer = *bubbleEffectMovingTrans;
    layer.GetObject().SetActive(true);
    bigOpaqueImg->SetActive(true);
    layer.SetPosition(bubbleEffectStartTrans->GetPosition());
    // The order matters: `covered` changes the scene while the opaque image still hides it, and
    // only then is the image taken away. The cover comes at 2 s and the whole sweep ends at 3.2 s.
    Sequence(*this)
        .Append(Motion::Move(layer, bubbleEffectEndTrans->GetPosition(), 2))
        .Call(covered)
        .Call(On(this, [this] { bigOpaqueImg->SetActive(false); }))
        .Wait(1)
        .Append(Motion::Move(layer, bubbleEffectEndTrans2->GetPosition(), 0.1f))
        .Append(Motion::Move(layer, bubbleEffectEndTrans3->GetPosition(), 0.1f))
        .OnComplete(On(this, [this] { bubbleEffectMovingTrans->GetObject().SetActive(false); }));
}

void FullScreenRefreshEffectController::Stop() {
    // Killing the sequence also drops a `covered` that has not run yet. OnInit makes up for that
    // by entering a due phase itself.
    Motion::Kill(*this);
    bubbleEffectMovingTrans->GetObject().SetActive(false);
}

// ---- Coming in

void Enemy::OnInit(BattleBoardActivityBoard& board) {
    // Set first, because the rewards and the enter animation below go through the board.
    parentBoardCache = &board;
    for (const auto& bubble : {normalBubble, defeatBubble}) bubble->GetObject().SetActive(false);
    for (const auto& caption : damageTextLocalizeList) caption->GetObject().SetActive(false);
    for (const auto& effect : hitParticles) HideEffect(effect.Get());
    fullScreenEffectController->Stop();
    // What a hit that was broken off still owes.
    Event().TryEnterNextPhase();
    SpawnHitRewards(Event().GetPendingHitRewardList());
    // Follows TryEnterNextPhase, so the bar starts with the values of the phase now in force.
    ApplyInfo(false);
    PlayEnemyEnterAnim();
}

void Enemy::OnRelease() {
    countDownTimeForTaunt = 0;
    enemySkeleton->ClearTracks();
    fullScreenEffectController->Stop();
}

void Enemy::PlayEnemyEnterAnim() {
    droppingGiftImg->GetObject().SetActive(false);
    enemySkeleton->GetObject().SetActive(!Event().IsBeaten());
    // A beaten enemy stays busy for good, which turns away Attack and taunts alike.
    isBusy = Event().IsBeaten();
    if (isBusy) return;
    // No entrance is due, for example when the board is opened again in the middle of a phase, so
    // the enemy just stands there.
    if (!Event().TakeEnterAnim()) {
        Idle();
        RegisterTauntAfterSeconds(SecondsBetweenTaunts);
        return parentBoardCache->After(0, On(this, [this] { parentBoardCache->StartGuide(); }));
    }
    isBusy = true;
    RegisterTauntAfterSeconds(FirstTauntOfPhase);
    // Lifted again in OnEntered, once the clip is over.
    parentBoardCache->Showing().Mask(BattleBoardFirstEnterAnim);
    enemySkeleton->PlayClip("in")
        .OnEvent("heihei", [] { SoundExtension::PlayAudio("SFX_BB_V_hehe"); })
        .OnComplete(On(this, &Enemy::OnEntered));
}

void Enemy::OnEntered() {
    Idle();
    // The first phase has a greeting of its own; all later ones share Enter2.
    Say(Format("{0}Enter{1}", Lines, Event().PhaseID() == 1 ? 1 : 2));
    const bool isGuided = TutorialFront::Get().IsFinished(MergeGuideType::BattleBoard_G1_S1);
    // As long as the first guide step is unfinished, the mask stays for one more second, so the
    // greeting can be seen before the guide starts.
    parentBoardCache->After(isGuided ? 0 : 1, On(this, [this] {
                                parentBoardCache->Showing().Unmask(BattleBoardFirstEnterAnim);
                                parentBoardCache->StartGuide();
                            }));
}

void Enemy::Idle() {
    // Ends the busy state, so a path that sets isBusy has to come back here before the enemy can
    // be attacked again.
    isBusy = false;
    enemySkeleton->PlayClip("idle", true);
}

// ---- Hit points

void Enemy::ApplyInfo(bool withAnim) {
    if (Event().IsBeaten()) return HPSliderRoot->SetActive(false);
    const auto& data = Event().Data();
    hpText->SetText(Format("{0}/{1}", data.recentHP, data.maxHP));
    // The lower bound of 1 keeps a maximum of 0 from dividing by zero.
    const float part =
        static_cast<float>(data.recentHP) / static_cast<float>(std::max(data.maxHP, 1));
    if (!withAnim) return ShowHP(part);
    // The text jumps to the new value at once, while the bar runs there in half a second. Each
    // step goes through ShowHP, so the colour changes on the way.
    parentBoardCache->Showing().Own(
        Motion::Number(*this, HPSlider->GetValue(), part, 0.5f, On(this, &Enemy::ShowHP)));
}

void Enemy::ShowHP(float part) {
    HPSliderRoot->SetActive(part > 0);
    HPSlider->SetValue(part);
    // One colour at a time. Of 30 points, 21 are green, 20 down to 11 yellow and 10 or fewer red;
    // at 0 the whole bar is hidden.
    sliderBar_Green->SetActive(part > 2.0f / 3);
    sliderBar_Yellow->SetActive(part > 1.0f / 3 && part <= 2.0f / 3);
    sliderBar_Red->SetActive(part <= 1.0f / 3);
}

// ---- Hits

bool Enemy::Attack(int damage) {
    if (isBusy) return false;
    isBusy = true;
    // Booked before anything is thrown, so the damage counts even if the board closes during the
    // flight. The bar follows when the weapon lands.
    Event().DealDamage(damage);
    // Stays on past the landing: OnEnemyHit lifts it after a plain hit, OnLeft after the end of a
    // phase.
    parentBoardCache->Showing().Mask(BattleBoardHitRewardAnim);
    BattleBoardFlyWeapon::ShowBBTokenFlyAnim(
        parentBoardCache->newPropGenerator->GetTransform().GetPosition(),
        GetTransform().GetPosition(), On(parentBoardCache->Showing(), [this] { OnEnemyHit(); }));
    return true;
}

void Enemy::OnEnemyHit() {
    // Comes before the next phase is entered, so the bar runs down on the phase that was hit and
    // does not jump to the new one.
    ApplyInfo(true);
    normalBubble->GetObject().SetActive(false);
    RegisterTauntAfterSeconds(SecondsBetweenTaunts);
    hitTimes = 0;
    // Three cases: empty means the phase goes on, 0 means it ended without a gift, and a positive
    // number is the gift's prop.
    const std::optional<int> gift = Event().TryEnterNextPhase();
    Skeleton::Play play = enemySkeleton->PlayClip(gift ? "out" : "hit");
    // One clip can raise "hit" several times; OnBlow counts them from the 0 set above.
    play.OnEvent("hit", On(this, [=, this] { OnBlow(gift.has_value()); }));
    if (!gift) {
        play.OnComplete(On(this, [this] {
            Idle();
            parentBoardCache->Showing().Unmask(BattleBoardHitRewardAnim);
        }));
        return;
    }
    droppingGiftImg->GetObject().SetActive(*gift > 0);
    if (*gift > 0) droppingGiftImg->Show(*gift);
    // The enemy stays busy and the mask stays on until the defeat bubble has gone, which takes 1.4
    // s with its growing and shrinking.
    play.OnComplete(
        On(this, [=, this] { Pop(*defeatBubble, 1, On(this, [=, this] { OnLeft(*gift); })); }));
}

void Enemy::OnBlow(bool endsPhase) {
    const int blow = hitTimes++;
    // Blows beyond the end of a list go without its effect or caption, so clips and lists may
    // differ in length.
    if (blow < std::ssize(hitParticles)) PlayEffect(hitParticles[blow].Get());
    if (blow < std::ssize(damageTextLocalizeList)) ShowHitDamageInfo(*damageTextLocalizeList[blow]);
    // The rewards belong to the hit as a whole, so only the first blow lets them go.
    if (blow == 0) SpawnHitRewards(Event().GetPendingHitRewardList());
    SoundExtension::PlayAudio("SFX_BB_V_hit");
    if (endsPhase && blow == 2) SoundExtension::PlayAudio("SFX_BB_V_out");
}

// The caption rises from its parent's middle.
void Enemy::ShowHitDamageInfo(LocalizedText& caption) {
    Transform& place = caption.GetTransform();
    Text& words = *caption.GetObject().Find<Text>();
    // The last run left the caption faded out and 80 higher, so alpha, scale and place are all set
    // back first.
    caption.GetObject().SetActive(true);
    caption.SetTerm(OneOf("Hit", 6));
    words.SetAlpha(1);
    place.SetScale(1.3f);
    place.SetLocalPosition({});
    // Shrinks until 0.2 s, rises until 1 s and fades over the last 0.2 s of the rise.
    parentBoardCache->Showing().Own(Sequence(*this)
                                        .Append(Motion::Scale(place, 1, 0.2f))
                                        .Append(Motion::MoveLocalY(place, 80, 0.8f))
                                        .Insert(0.8f, Motion::Fade(words, 0, 0.2f)));
}

void Enemy::SpawnHitRewards(const std::vector<int>& placeHolderIDList) {
    const BattleBoardScheduleInfo* edition = Event().RecentScheduleInfo();
    std::vector<MergeItemData> rewards;
    // Placeholders get their real props from the running edition; without one there is nothing to
    // translate and nothing drops.
    for (int placeholder : edition ? placeHolderIDList : std::vector<int>())
        rewards.push_back(MergeItemData::FromSinglePropID(
            edition->TranslatePlaceHolderIDToRealMergePropDataID(placeholder)));
    SpawnHitRewards(rewards);
}

// All wait in the generator's queue until they drop, so closing the board loses none.
void Enemy::SpawnHitRewards(const std::vector<MergeItemData>& rewardMIDList) {
    float delay = 0;
    for (const MergeItemData& reward : rewardMIDList) {
        Event().AddActivityBoardNewPropToListFront(reward.itemID);
        // The exchange hands out the old delay and stores the next, so three rewards drop after 0,
        // 0.1 and 0.2 s.
        parentBoardCache->After(std::exchange(delay, delay + 0.1f),
                                On(this, [this, id = reward.itemID] { DropReward(id); }));
    }
}

void Enemy::DropReward(int propID) {
    // The prop is in the queue already, so leaving here does not lose it.
    if (!parentBoardCache->IsLive()) return;
    Square* square = GameManager::Merge->GetRandomEmptySquare();
    // On a full board only a picture flies and the prop keeps its place in the queue. The queue's
    // display is told once the picture has landed.
    if (!square) {
        BBFlyReward::Launch(
            MergeItemData::FromSinglePropID(propID), GetObject(),
            parentBoardCache->newPropGenerator->GetObject().FindBeneath<FlyReceiver>(),
            [] { GameManager::Event->Fire(Event().Traits().queueChanged); });
    } else if (Event().TakeWaiting(propID)) {
        // Reached only if the prop could be taken out of the queue, so one that has left it by
        // another way is not placed twice.
        GameManager::Merge->GenerateProp(
            {.propId = propID,
             .square = square,
             .position = GetTransform().GetPosition(),
             .movementState = PropMovementState::NewBouncingWithNoScale,
             .onSpawnPropComplete = [](Prop& view) { view.ShowPropTrailEffect(); }});
    }
}

// ---- From one phase to the next

// A gift whose menu cannot be shown stays in the queue.
void Enemy::OnLeft(int gift) {
    FormShowing& showing = parentBoardCache->Showing();
    showing.Unmask(BattleBoardHitRewardAnim);
    // Runs after the gift menu has hidden, at once when there is no gift, or as the fallback when
    // the menu cannot be shown, so the next phase comes in each case.
    const Action<> goOn = On(showing, [this] { ShowFullScreenEffect(); });
    if (gift < 1) return goOn();
    GameManager::UI->ShowUIFormWithGlobalMask<BattleBoardActivityPhaseGiftMenu>(
        On(showing,
           [=, this](BattleBoardActivityPhaseGiftMenu& menu) {
               // The menu takes over the gift from the same position, so the one in the enemy's
               // hands disappears at that moment.
               droppingGiftImg->GetObject().SetActive(false);
               menu.StartAnim(gift, droppingGiftImg->GetTransform().GetPosition());
               menu.onHideCompleteAction.Append(goOn);
           }),
        goOn);
}

void Enemy::ShowFullScreenEffect() {
    GameManager::Event->Fire(Event().Traits().queueChanged);
    FormShowing& showing = parentBoardCache->Showing();
    // Covers the 0.8 s pause and the 2 s until the screen is hidden, 2.8 s in all.
    showing.Mask(BattleBoardHitRewardAnimPart2);
    const Action<> bringNext = On(showing, [this] {
        // Lifted before PlayEnemyEnterAnim, which sets a mask of its own if the next enemy makes
        // an entrance.
        parentBoardCache->Showing().Unmask(BattleBoardHitRewardAnimPart2);
        ApplyInfo(false);
        PlayEnemyEnterAnim();
        GameManager::Event->Fire(CommonEventType::BattleBoardActivityPhaseChange);
        // After the last phase no enemy enters; the end menu opens instead, and the top bar is
        // asked to lay itself out again.
        if (!Event().IsBeaten()) return;
        GameManager::UI->ShowUIFormWithGlobalMask(Event().Traits().openEndMenu, {}, {},
                                                  OpenEndMenuState::End_FinishHighestLevel);
        if (auto* mainBoard = GameManager::UI->GetUIForm<MergeMainBoard>())
            mainBoard->gameTopBar->DeferRefreshLayout();
    });
    parentBoardCache->After(0.8f, On(this, [=, this] {
                                fullScreenEffectController->PlayFullScreenBubbleEffect(bringNext);
                            }));
}

// ---- Words

void Enemy::Pop(Transform& bubble, float seconds, Action<> gone) {
    // A bubble popped again starts over. The `gone` of the run that was broken off is not called.
    Motion::Kill(bubble);
    bubble.GetObject().SetActive(true);
    bubble.SetScale(0);
    parentBoardCache->Showing().Own(
        Sequence(bubble)
            .Append(Motion::Scale(bubble, 1, 0.2f).Ease(Ease::OutBack))
            .Wait(seconds)
            .Append(Motion::Scale(bubble, 0, 0.2f).Ease(Ease::InOutSine))
            .OnComplete(On(&bubble, [&bubble, gone] {
                bubble.GetObject().SetActive(false);
                gone();
            })));
}

void Enemy::Say(const std::string& term) {
    normalBubbleLocalize->SetTerm(term);
    // With growing and shrinking, the words are there for 3.4 s.
    Pop(*normalBubble, 3);
}

void Enemy::EachFrame() {
    // 0 or less means that no taunt is due. The timer fires once, in the frame in which it runs
    // out, and then rests until it is set again.
    if (countDownTimeForTaunt <= 0) return;
    countDownTimeForTaunt -= Clock::Delta();
    if (countDownTimeForTaunt <= 0) ShowNormalBubbleForRandomTaunt();
}

void Enemy::ShowNormalBubbleForRandomTaunt() {
    // A taunt that falls due now is dropped, not put off: the timer is set again by the next hit
    // or entrance.
    if (isBusy || TutorialFront::Get().HasCurrentStep()) return;
    Say(OneOf("Taunt", 3));
    enemySkeleton->PlayClip("joke");
    // isBusy stays false during the joke, so an attack may interrupt it.
    enemySkeleton->Queue("idle", true);
    RegisterTauntAfterSeconds(SecondsBetweenTaunts);
}
