// The whole village as a list of cards, the first area at the foot. It opens at the area that the
// player has reached.
#pragma once

#include "framework/util/LoadGate.h"
#include "ui/forms/CenterForm.h"

class DecorationPanel;
class DelayButton;
class ScrollView;

class DecorationViewPanel : public CenterForm, public ICustomOnEscapeBtnClicked {
public:
    Ref<ScrollView> scrollRect;
    Ref<SceneObject> cardRoot;  // its first child is the card that all are copied from
    Ref<DelayButton> closeBtn;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    bool CheckInitComplete() override { return pictures.IsOpen(); }
    void OnShowInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnEscapeBtnClicked() override;

    void SetScrollRectInteract(bool interactable);
    DecorationPanel* FindCard(int areaId) const;
    // The button for the first area's stories, which the tutorial points at.
    DelayButton* FindStoryReview_41_2_Target() const;

private:
    void ScrollTo(int areaId);
    void TeachStoryReview();
    void OnViewButtonClick(int areaId);
    void OnHelpButtonClick(int areaId);
    void WaitForMap(bool toView);

    LoadGate pictures;
    int framesSinceView = -1;  // while the map loads an area that the player wants to see
    bool isViewing = false;    // otherwise the player wants to work there
};

// A finished area without the map's buttons, and one to come back.
class DecorationViewFinishedAreaPanel : public CenterForm, public ICustomOnEscapeBtnClicked {
public:
    Ref<DelayButton> closeBtn;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    bool IsFullScreen() const override { return false; }
    void OnEscapeBtnClicked() override;
};
