// Points a beginner at one useful thing on the main board or the map, without darkening or blocking
// anything. Hints come after a pause (idle), with a happening (triggered), or once for a situation.
//
// What is useful now stands in MergeWeakHintManagerIdle.cpp.
#pragma once

#include "framework/core/Singleton.h"
#include "guide/hints/MergeGuideWeakHintFinger.h"

class MergeMainBoard;
class PropLogic;

// What the hints are shown with, above all screens.
class WeakHintLayer : public Component {
public:
    Ref<MergeGuideWeakHintFinger> weakHintFinger;
    Ref<Transform> guideArrowRoot;
    HAS_FIELDS
};

enum class WeakHintState {
    None,
    // A touch ends these.
    Pointing,
    PairAnimation,  // two props lean toward each other
    PointGeneratorStorageMaterial,
    // These stay until the player has done it.
    GiftBox,
    AccelerateJuicer,
    // Triggered ones stay while their target can be seen. Each replaces those that stand before it.
    TWH_PointGenerator,
    TWH_PointTakeOutFromInstrument,
    TWH_PointNewDecorateBtn,
    TWH_PointAdditionalProp,
    TWH_PointFinishTaskUnit,
    TWH_PointPlayerLevel,
    TWH_PointShopButton,
};

class MergeWeakHintManager : public Singleton<MergeWeakHintManager> {
public:
    WeakHintState GetState() const { return state; }
    WeakHintLayer& Layer();  // made when it is first needed
    void Update(float elapseSeconds);
    void EndWeakHint();
    void End(WeakHintState only);
    void SetSkipCheck(bool on) { skipCheck = on; }  // of the idle hints

    // ---- Triggered hints
    bool Trigger(WeakHintState wanted, const Transform* target);
    void TriggerInOrderBar(WeakHintState wanted);
    void TriggerPointGenerator(const PropLogic* generator);
    void TriggerPointTakeOutFromInstrument(const PropLogic* instrument);  // null: any with a dish
    void TriggerPointPlayerLevel();
    bool TriggerPointShopButton(const Transform& button);

    // ---- For one situation
    // A gift box is pointed at until one was opened, the tulip bucket until it has given something.
    void OnPropMade(int propId);
    void FinishGiftBoxHint();
    void PointAtInfoButton();
    void ShowWeakHintForStartCooking(const Transform& button, float delay);
    void ShowWeakHintForAccelerateJuicer(const Transform& button);
    void FinishWeakHintForAccelerateJuicer();
    void SetGeneratorStorageHint(const Transform* material);

private:
    static bool AreHintsOff();
    static const Transform* ViewOf(const PropLogic* prop);
    bool IsLegal(WeakHintState hint, const Transform* target) const;
    void Begin(WeakHintState hint, const Transform* target);
    // False without a target in sight. They show nothing while another hint stands.
    bool Point(const Transform* target, bool doubleTap = false, float delay = 0);
    void ShowArrow(Vector2 offset, float degrees);

    void CountIdleTime(float elapseSeconds);
    void CheckWeakHint(bool simpleVersion);
    void HintOnMap();
    bool HintAtRewards(MergeMainBoard& board);
    bool HintAtCooking(MergeMainBoard& board);
    void HintAtProducing(MergeMainBoard& board, bool simpleVersion);
    bool ShowGiftBox();
    bool ShowPair(MergeMainBoard& board, int leastPriority);
    bool Slide(const PropLogic* from, const PropLogic* to);

    WeakHintState state = WeakHintState::None;
    Ref<WeakHintLayer> layer;
    Ref<const Transform> tracked;
    bool skipCheck = true;
    float grace = 0;  // seconds in which no touch and no failed IsLegal ends the hint
    float sinceSimpleCheck = 0, sinceFullCheck = 0, pairSeconds = 0;
};
