// The colossal board: it moves on once, and celebrates each chest with fireworks.
#pragma once

#include <span>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "events/colossal/ColossalActivityModel.h"
#include "events/kit/scene/BoardPiece.h"
#include "events/kit/scene/BoardScroll.h"
#include "events/kit/scene/EventMainBoard.h"
#include "events/kit/screens/OfEvent.h"
#include "guide/GuideStep.h"
#include "ui/popups/Popup.h"

class DelayButton;
class Particles;
class SceneObject;
class Skeleton;
class Transform;
class Value;
struct CommonEventArgs;

class ColossalActivityMainBoard : public OfEvent<ColossalActivityModel, EventMainBoard> {
public:
    bool playChestAnimOnChestEmpty = false;  // otherwise when the chest opens
    HAS_FIELDS

    static std::span<const GuideStep> GuideRows();
    bool CheckAndMoveDown();

protected:
    bool CanOpen() override;
    void OnBoardOpened() override;
    bool Proceed() override { return CheckAndMoveDown(); }
    bool CanLeave() const override;
    void OnCommonEvent(const CommonEventArgs& event) override;
    bool BeginGuide(const Action<>& finished) override;
};

class ColossalActivityAnimHelper : public BoardScroll {
protected:
    // The coming rows may have room too.
    bool PredictBoardIsFullAfterMoveDown(int rowDelta) const override;
};

// Fits the tall board between header and footer: it shrinks on screens that are too short for it.
class ColossalActivityMainBoardLayoutConfig : public BoardPiece {
public:
    std::vector<Ref<Transform>> scalingItems;
    float smallestHeight = 0, largestHeight = 1;  // of this node
    float smallestScaleRef = 1, largestScaleRef = 1;
    HAS_FIELDS

    void UpdateLayout();
    void OnInit() override { UpdateLayout(); }
};

// The fireworks, grander with each chest. Its user data is the chest's prop id.
class ColossalActivitySpecialPanel : public Popup {
public:
    Ref<Particles> particles;
    std::vector<Ref<SceneObject>> levelObjs;
    Ref<DelayButton> fullScreenCloseButton;
    Ref<Transform> tapToContinueTextTrans;
    Ref<Skeleton> skeleton;  // its clips: active1 to active5
    bool autoHide = false;
    float skeletonDelay = 0.5f;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;

private:
    void OfferToContinue();
};
