// The album: the season's time, the progress toward its reward, a tile for each set, and the ways to
// the jokers, the exchange and the rules. It is built anew from the model at every show.
#pragma once

#include "cards/album/CardCollectionTutorial.h"
#include "cards/widgets/AlbumWidgets.h"
#include "engine/motion/Sequence.h"
#include "framework/util/LoadGate.h"
#include "ui/forms/CenterForm.h"

class CountdownTimer;
class GroupAlpha;
class ScrollView;

// The tile of a set.
class CardCollectionAlbumProp : public Component {
public:
    Ref<DelayButton> button;
    Ref<CardSetHeader> header;
    Ref<GroupAlpha> canvaseGroup;  // also what rises into place
    Ref<Transform> isNewMark;
    HAS_FIELDS

    void Refresh();
    void InitForEnterAnimStartState();
    void PlayEnterAnim(int index, float delay);  // row by row of three
};

// How the screen's parts come in.
class CardCollectionMainMenuAnim : public Component {
public:
    Ref<Transform> topBtnAnimRoot, bottomBtnAnimRoot;  // both rest at their parents' origins
    Ref<Info5TitleController> bookTitle;
    Ref<Transform> infoRoot, finalRewardRoot, progressScaleRoot;
    HAS_FIELDS

    Sequence EnterAnim();
    void ShowAtRest();
};

class CardCollectionMainMenu : public CenterForm, public ICustomOnEscapeBtnClicked {
public:
    Ref<DelayButton> infoButton, closeButton, jokerButton, exchangeButton, albumUpgradeBtn;
    Ref<CountdownTimer> countDownTimer;
    Ref<SceneObject> notCompletedRoot, completedRoot, waitForUpgradeRoot;
    std::vector<Ref<SimpleItemSlot>> finalRewardItemSlots;
    Ref<CardProgressBar> totalCardProgress;
    Ref<ScrollView> albumScroll;
    Ref<Transform> albumPropParent;  // its first child is the sample
    Ref<SceneObject> redPointOnExchangeButton, redPointOnJokerButton;
    Ref<CardCollectionMainMenuAnim> enterAnim;
    HAS_FIELDS

    // Brings all that cards, jokers and claims change up to date, if the album is open.
    static void RefreshIfOpen();

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    bool CheckInitComplete() override { return loads.IsOpen(); }
    void OnShowInit() override;
    void OnReveal() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;
    void OnEscapeBtnClicked() override;

private:
    void BindButtons();
    void ShowFinalReward();
    void CreateAllAlbumProp();
    void Refresh();
    void OfferLessons();
    void PlayEntrance();

    void OnSetClicked(int groupID);
    void OnInfoButtonClicked();
    void OnJokerButtonClicked();
    void OnAlbumUpgradeBtnClicked();
    void OnAlbumUpgradeMenuConfirm();
    void ShowUpgraded();
    void Close();

    std::vector<Ref<CardCollectionAlbumProp>> albumPropList;
    LoadGate loads;
    AlbumHelp help;
};
