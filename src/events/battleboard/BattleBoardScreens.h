// The battle board's screens and widgets: those of the kit, with what is its own.
#pragma once

#include "engine/ui/Slider.h"
#include "events/battleboard/BattleBoardActivityManager.h"
#include "events/kit/board/EventTutorial.h"
#include "events/kit/edition/EditionBoardScreen.h"
#include "events/kit/edition/EditionEntrances.h"
#include "events/kit/edition/EditionPacks.h"
#include "events/kit/edition/EditionPropGenerator.h"
#include "events/kit/edition/EditionScreens.h"

class BattleBoardActivityEnemy;
class Particles;
class PropIcon;
class Slider;

template <class Base>
using OfBattleBoard = OfEdition<Base, BattleBoardActivityManager>;

class BattleBoardActivityOpenEndMenu : public OfBattleBoard<EditionOpenEndMenu> {};
class BattleBoardActivityRewardMenu : public OfBattleBoard<EditionRewardMenu> {};
class BattleBoardActivityEntrance : public OfBattleBoard<EditionMapEntrance> {};
class BattleBoardActivityTutorial : public EventTutorial {};

class BattleBoardActivityPackEntrance : public OfBattleBoard<EditionPackEntrance> {};

// Its first normal offer is the low one, all later ones the high one.
class BattleBoardActivityPackPopUp : public OfBattleBoard<EditionPackPopUp> {
    void SetPackEverBought(int value) override { Event().NotePack(value); }
    ProductNameType GetNormalPack() override {
        return GetPackAccordingToID(Event().NormalPackCode());
    }
    ProductNameType GetPackAccordingToID(int value) override;
};

class BattleBoardNewPropGenerator : public EditionPropGenerator {
    float SwapSeconds() const override { return 0.5f; }
};

// Silent until the tutorial has begun.
class BattleBoardActivityWeakHintManager : public EditionWeakHintManager {
    void CheckWeakHint() override;
};

// Its bar shows the energy toward the next prop, and its picture that prop.
class BattleBoardActivityMergeBarUnit : public OfBattleBoard<EditionBarUnit> {
public:
    Ref<PropIcon> nextRewardImage;
    // A sample of what flies in: the picture, and the effect when it has come to the middle.
    Ref<SceneObject> flyRewardRoot;
    Ref<Transform> flyRewardFrom;
    HAS_FIELDS

private:
    void UpdateProgressSlider() override;
    void ShowBasePropFlyIn(Vector2 from, int level) override;
    void OnCommonEvent(const CommonEventArgs& event) override;
};

class BattleBoardActivityPhaseBarNode : public Component {
public:
    Ref<SceneObject> notReachedRoot, recentRoot, finishedRoot;
    HAS_FIELDS

    void Show(bool isReached, bool isFinished);
};

class BattleBoardActivityPhaseBar : public Component {
public:
    Ref<Slider> progressSlider;
    Ref<BattleBoardActivityPhaseBarNode> nodeSample;  // its copies stand along the slider
    Ref<Particles> reachEffect;
    HAS_FIELDS

    void Refresh(bool withAnim);

private:
    void ShowNodes(int phaseID, bool hasArrived);

    std::vector<Ref<BattleBoardActivityPhaseBarNode>> progressNodes;
};

// A phase's gift floats to the middle of the screen, and a tap sends it onto the board. Without room
// there it stays in the queue.
class BattleBoardActivityPhaseGiftMenu : public Popup {
public:
    Ref<Transform> rewardRoot;
    Ref<SceneObject> rewardBackParticle, tapToContinueGO;
    Ref<PropIcon> rewardImage;
    Ref<DelayButton> fullScreenButton;
    HAS_FIELDS

    void StartAnim(int propID, Vector2 worldPosition);

private:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void OfferTap(bool isOffered);

    int rewardCache = 0;
};

class BattleBoardActivityBoard : public OfBattleBoard<EditionBoardScreen> {
public:
    Ref<BattleBoardActivityPhaseBar> phaseBar;
    Ref<BattleBoardActivityEnemy> enemy;
    Ref<SceneObject> normalInfo, defeatInfo;
    Ref<DelayButton> packEntrance;           // may be missing
    Ref<CountdownTimer> packCountDownTimer;  // may be missing
    HAS_FIELDS

    static void AddGuideSteps();
    void StartGuide();
    void OnPropAppeared(int propID);
    void OnShowInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;

private:
    void OnBoardOpened() override;
    void OnBoardClosing() override;
    void OnCommonEvent(const CommonEventArgs& event) override;
    void UpdateDisplayInfo();
};
