// The first skin of the farm's statue: a building on a plot that slides aside for the next one, and
// a speech bubble.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "events/farm/statues/FarmActivityStatueBase.h"
#include "ui/GlobalMaskReason.h"

class Graphic;
class GroupAlpha;
class Image;
class LocalizedText;
class Particles;
class SceneObject;
class Skeleton;
class Transform;

class FarmActivityStatue : public FarmActivityStatueBase {
public:
    Ref<Skeleton> statueSpine,
        statueSpine2;  // the current building and the next; clips idle1, idle2 ...
    Ref<Transform> backgroundTrans, background2Trans;
    Ref<Transform> backgroundRef, background2Ref, background3Ref;  // shown, coming, gone
    Ref<Transform> textBubbleTrans;
    Ref<LocalizedText> textBubbleLocale;
    HAS_FIELDS

    void OnInit() override;

protected:
    virtual void StatueInit();
    virtual void ShowTextBubble();
    virtual void HideTextBubble();
    void StatueUpgradeAnim1() override;
    void StatueUpgradeAnim2() override;
    void ClickStatue() override;

    // Shows the bubble with "UI.Farm" + the skin's suffix + `what`.
    void Say(const std::string& what);
    void Pulse(Graphic& picture, const Transform& body);
    // A stage's place within its pass, from 0.
    int PlaceInPass(int stage) const;
    static constexpr GlobalMaskReason BuildingMask =
        GlobalMaskReason::FarmActivityStatueUpgradeAnim;

private:
    void ShowBuilding(Skeleton& building, int stage) const;
};

// The third skin: its bubble fades and slides, and has a festive background for a completed stage.
class FarmActivityStatueV3 : public FarmActivityStatue {
public:
    Ref<SceneObject> normalTextBubbleBg, finalTextBubbleBg;
    Ref<GroupAlpha> textBubbleCanvasGroup;
    Ref<Transform> textBubbleFromRef, textBubbleTargetRef;
    HAS_FIELDS

protected:
    void ShowTextBubble() override;
    void HideTextBubble() override;
    void StatueUpgradeAnim1() override;
    void StatueUpgradeAnim2() override;

    void ShowBubbleBackground(bool isFinal);
};

// The fifth skin: one picture while a stage is built, and one for each completed stage.
class FarmActivityStatueV5 : public FarmActivityStatueV3 {
public:
    std::vector<Ref<Image>> statueImgs;
    Ref<Particles> levelSwitchEffect;
    float levelSwitchEffectDuration = 1.6f;
    HAS_FIELDS

    float PredictAutoPopStoredItemsTime() const override;
    void TryShowFirstStartBuilding() override;

protected:
    void StatueInit() override;
    void StatueUpgradeAnim1() override;
    void StatueUpgradeAnim2() override;
    void ClickStatue() override;

private:
    void ShowStatueImg(int index);
    void AnnounceBuilding(Action<> announced);

    Ref<Image> statueImg;  // the one that is shown
};
