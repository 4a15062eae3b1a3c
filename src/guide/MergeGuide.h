// The tutorial: plays one step at a time from its row (GuideStep.h) on the guide's layer, and stores
// it when the player has done what it asks. Only the finished steps are saved; a step that was
// interrupted begins again when its screen offers it the next time.
//
// Sources: MergeGuide.cpp (a step's life), MergeGuidePresentation.cpp (from a row to the layer),
// MergeGuideHints.cpp. The main game's rows stand in steps/.
#pragma once

#include <set>

#include "framework/core/Singleton.h"
#include "guide/GuideStep.h"
#include "guide/layer/MergeGuideBase.h"
#include "ui/MaskToken.h"
#include "ui/forms/FormShowing.h"
#include "ui/forms/UIForm.h"

class Button;
class Square;

class MergeGuide : public TutorialFront, public Singleton<MergeGuide> {
public:
    bool GetTargetGuideIsFinished(int guideID) const override;
    void SetTargetGuideFinished(int guideID) override;
    void RestartTargetGuide(int guideID) override;

    MergeGuideType CurrentStep() const override { return row ? row->id : MergeGuideType::None; }
    bool CheckAndShow(MergeGuideType id, const GuideTargets& offered = {}) override;
    void Finish(MergeGuideType id) override;
    void Leave(MergeGuideType id) override;
    void HideFinger(MergeGuideType id) override;
    bool IsOutsideHole(Vector2 screenPoint) const override;
    bool BlocksBackKey() const override { return row && layer && !layer->IsSuspended(); }
    void FinishRecentGuide() { Finish(CurrentStep()); }

    void SetMergeNewGeneratorMenuIsOpening(bool on) override {
        mergeNewGeneratorMenuIsOpening = on;
    }
    bool IsNewGeneratorMenuOpening() const { return mergeNewGeneratorMenuIsOpening; }

    // ---- Weak hints
    bool IsWeakHintShown() const override;
    void SkipCheck() override;
    void ResumeCheck() override;
    void TriggerPointAdditionalProp() override;
    void TriggerPointNewDecorationBtn() override;
    void TriggerPointFinishTaskUnit() override;
    void TriggerPointPlayerLevel() override;
    void TriggerPointGenerator(PropLogic* generator) override;
    void TriggerPointShopButton(Transform& button) override;
    void EndPointShopButton() override;
    void TriggerPointTakeOutFromInstrument(PropLogic* instrument) override;
    void EndPointTakeOutFromInstrument() override;
    void ShowWeakHintForStartCooking(Transform& button, float delay) override;
    void ShowWeakHintForAccelerateJuicer(Transform& button) override;
    void FinishWeakHintForAccelerateJuicer() override;
    void FinishWeakHint_1_1() override;
    void PointAtInfoButton() override;
    void SetGeneratorStorageHint(const Transform* material) override;

    // ---- For the hooks of a row
    MergeGuideBase& Layer();  // made when it is first needed
    // The running step as an owner: its delayed actions, masks and undos end with it.
    FormShowing& Step() { return step; }
    void After(float seconds, Action<> action);
    const GuideStep* GetRow() const { return row; }
    GuideTargets& GetTargets() { return targets; }
    // Shows the running step, whose row has the delay UntilPresented.
    void Present();

    // Every frame: leaves a step that has lost its target, and yields to popups.
    void Update(float elapseSeconds);
    // Leaves a step that cannot be done now. Only its own screen offers it again.
    void GiveUp(MergeGuideType id);
    bool HasGivenUp(MergeGuideType id) const { return givenUp.contains(id); }
    // Leaves whatever runs, since the player's save was replaced.
    void Reset();

private:
    void EnterMergeGuide(const GuideStep& entered, GuideTargets found);
    void LeaveMergeGuide();
    bool CanStepAsideFor(MergeGuideType id, const GuideTargets& offered) const;
    void ResumePostponed();
    void GoOn(const GuideStep& finished, const GuideTargets& used);
    void RaiseBridge(const GuideStep& finished, const GuideTargets& used);
    void DropBridge();
    void HideLayerIfIdle();

    void ShowFocus();
    void OpenInput();
    void ShowFinger();

    void RememberPropsToTouch();
    bool CanStillBeDone() const;

    const GuideStep* row = nullptr;
    GuideTargets targets;
    FormShowing step;
    Ref<MergeGuideBase> layer;

    Ref<Transform> anchor;  // the target that tells whether the step's screen is still there
    bool hasAnchor = false, hasOwner = false;
    // Squares outlive what lies on them, and buttons what they are for: while the player is away a
    // prop may melt, or an event end.
    std::vector<std::pair<Ref<Square>, Ref<PropLogic>>> propsToTouch;
    Ref<Button> buttonToPress;
    float lostSeconds = 0;
    int fruitlessPresses = 0;
    std::set<MergeGuideType> givenUp;
    std::optional<std::pair<MergeGuideType, GuideTargets>> postponed;
    bool mergeNewGeneratorMenuIsOpening = false;

    Living bridge;
    MaskToken bridgeMask;
    MergeGuideType bridgeTo = MergeGuideType::None;
};

namespace Guide {
Transform* TargetOf(Spot spot, const GuideTargets& targets);
// Its middle is, and at least so many layout units away from the sides.
bool IsOnScreen(const Transform& target, float margin = 0);
}  // namespace Guide
