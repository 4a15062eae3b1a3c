// The enemy above the battle board. It comes in, taunts and takes hits; the hit that ends a phase sends
// it off, and behind a sweep of bubbles the next one enters. It only shows what the manager has decided.
#pragma once

#include <vector>

#include "engine/motion/Skeleton.h"
#include "ui/flights/receivers/FlyReceiver.h"

class BattleBoardActivityBoard;
class LocalizedText;
class PropIcon;
class RectMaskSlider;
class Text;

class FullScreenRefreshEffectController : public Component {
public:
    Ref<Transform> bubbleEffectMovingTrans;
    Ref<SceneObject> bigOpaqueImg;
    Ref<Transform> bubbleEffectStartTrans, bubbleEffectEndTrans, bubbleEffectEndTrans2,
        bubbleEffectEndTrans3;
    HAS_FIELDS

    // `covered` runs after 2 s, while nothing can be seen.
    void PlayFullScreenBubbleEffect(Action<> covered);
    void Stop();
};

class BattleBoardActivityEnemy : public FlyReceiver {
public:
    Ref<Skeleton> enemySkeleton;  // clips: in, idle, joke, hit, out; events: heihei, hit
    Ref<PropIcon> droppingGiftImg;
    Ref<SceneObject> HPSliderRoot, sliderBar_Green, sliderBar_Yellow, sliderBar_Red;
    Ref<RectMaskSlider> HPSlider;
    Ref<Text> hpText;
    // One of each for every blow of a hit.
    std::vector<Ref<LocalizedText>> damageTextLocalizeList;
    std::vector<Ref<Particles>> hitParticles;
    Ref<Transform> normalBubble, defeatBubble;
    Ref<LocalizedText> normalBubbleLocalize;
    Ref<FullScreenRefreshEffectController> fullScreenEffectController;
    HAS_FIELDS

    void OnInit(BattleBoardActivityBoard& board);
    void OnRelease();
    // Deals the damage and throws something at it. False while it is busy or gone.
    bool Attack(int damage);
    // It drops these one after the other, on the board or, where that is full, into the generator.
    void SpawnHitRewards(const std::vector<int>& placeHolderIDList);
    void SpawnHitRewards(const std::vector<MergeItemData>& rewardMIDList);
    void OnFlyHit(const MergeItemData&) override { OnEnemyHit(); }
    void RegisterTauntAfterSeconds(float seconds) { countDownTimeForTaunt = seconds; }
    void EachFrame() override;

private:
    void PlayEnemyEnterAnim();
    void OnEntered();
    void Idle();
    void ApplyInfo(bool withAnim);
    void ShowHP(float part);

    void OnEnemyHit();
    void OnBlow(bool endsPhase);
    void ShowHitDamageInfo(LocalizedText& caption);
    void DropReward(int propID);
    void OnLeft(int gift);
    void ShowFullScreenEffect();

    void Pop(Transform& bubble, float seconds, Action<> gone = {});
    void Say(const std::string& term);
    void ShowNormalBubbleForRandomTaunt();

    Ref<BattleBoardActivityBoard> parentBoardCache;
    float countDownTimeForTaunt = 0;
    int hitTimes = 0;
    bool isBusy = false;
};
