// The screen of the main board. Each opening makes the main board the live one and has its props
// loaded onto the squares; each hide lets them go. Around the board stand the counters, the orders,
// and the ways to the shop, the storage and the map.
//
// Sources by chapter: MergeMainBoard.cpp (opening and release), ...Buttons.cpp (what stands around
// the board, and leaving it), ...Steps.cpp (popups and the tutorial).
#pragma once

#include <memory>
#include <vector>

#include "ui/GameUIComponent.h"
#include "ui/forms/UIForm.h"

class AccelerateCardBarManager;
class CoinBarManager;
class DelayButton;
class DiamondBarManager;
class EnergyBar;
class Image;
class MergeBoardBackgroundLoader;
class MergeBoardLayoutBindings;
class MergeBoardLayoutController;
class MergeBottomBar;
class MergeChessBoard;
class MergeMainBoardBubbleIndicatorManager;
class MergeMainBoardMaskRoot;
class MergeMainBoardRightEntranceRoot;
class MergeTopBar;
class PlayerLevelBarManager;
class PropsManager;
class StorageButtonDropReceiver;
class Text;
struct CommonEventArgs;

class MergeMainBoard : public UIForm, public ICustomOnEscapeBtnClicked, public IMainBoardForm {
public:
    static constexpr int Rows = 9, Columns = 7;

    Ref<MergeBoardLayoutBindings> boardLayout;
    Ref<SceneObject> body;  // out of sight while the screen is covered

    Ref<MergeTopBar> gameTopBar;
    Ref<MergeChessBoard> gameChessBoard;
    Ref<Image> chessBoardBgImg;  // the frame
    Ref<Transform> boardBottom;  // a mark on its lower edge
    Ref<PropsManager> propsManager;
    Ref<MergeMainBoardMaskRoot> maskRoot;
    Ref<MergeMainBoardBubbleIndicatorManager> bubbleIndicatorManager;
    Ref<Transform> effectRootWithSimpleUISorting;  // above the props

    Ref<MergeBottomBar> gameBottomBar;
    Ref<DelayButton> shopButton, storageButton, quitButton;
    Ref<SceneObject> shopButtonRedPoint, redPointOnStorageButton, redPointOnQuitButton;
    Ref<Text> storageText;
    Ref<StorageButtonDropReceiver> dropReceiver;  // holds the storage button

    Ref<PlayerLevelBarManager> playerLevelBar;
    Ref<EnergyBar> energyBar;
    Ref<CoinBarManager> coinBar;
    // These two share one place; the other one waits above the screen.
    Ref<DiamondBarManager> daimondBar;
    Ref<AccelerateCardBarManager> accelerateBar;
    Ref<Transform> diaOrAcceShowingPositionRef, diaOrAcceHidingPositionRef;

    Ref<MergeMainBoardRightEntranceRoot> rightEntranceRoot;
    Ref<SceneObject> multiEnergyButton;  // its place; the feature puts it there
    // False: one picture fills the screen in place of the composed background, and the merge
    // masters bring a picture, a frame and squares of their own.
    bool useValidationComposedBackground = true;
    Ref<Image> normalBGImage;
    HAS_FIELDS

    MergeMainBoard();
    ~MergeMainBoard() override;

    void WhenCreated() override;
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    // Once props and pictures have come, or have failed to.
    bool CheckInitComplete() override;
    void OnReveal() override;
    void OnShow(const ShowAction& shown, const Value& userData) override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnCover() override;
    void OnClose() override;
    void OnRelease() override;
    void OnHide(const Action<>& hidden, const Value& userData) override;
    void OnEscapeBtnClicked() override { ExternalQuit(); }

    // Back to the map, as soon as the props are at rest. Not while one is held.
    void ExternalQuit() { OnQuitButtonClick(0); }
    // An event's board has closed: this one is live again.
    void OnActivityBoardHide();
    // Breaks what waited for the player's level. False when that was done before.
    bool ExternalCheckObservedBoxBreakLv();
    void RefreshShopBtnAndRedpointState();
    void OnStorageButtonClicked();
    void MarkBoardLayoutDirty();

    // The storage screen puts its own lower part where this one's is.
    Transform& GetBottomLayoutRoot() const;
    Transform& GetStorageLayoutRoot() const;
    Transform& GetQuitLayoutRoot() const;
    bool IsBottomLayoutReady() const;
    void RefreshBottomLayoutForStorage();

private:
    void InitLayout();
    void MakeBoardLive();
    void LoadThemePictures();
    void RefreshMergeMastersBG();
    bool WearsMastersLook() const;
    void LoadPicture(const std::string& address, Action<const AssetRequest&> use);
    void PrepareBoardLayoutForDisplay();
    void ShowBodyAndBars(bool shown);
    void OnCommonEvent(const CommonEventArgs& event);

    void InitButtons();
    void RefreshStorageButton();
    void RefreshQuitButton();
    void OnShopButtonClicked();
    void OnQuitButtonClick(int retryTimes);
    void CheckNeedToKickPlayerToMainMenu();
    void SwitchBars(bool toDiamonds);

    static void StartPopupSteps();
    void StartMainBoardFinishTaskProcess();
    static void StartPopupsAfterOrder();
    static void CheckGuidesOnShow();
    static void CheckGuidesAfterPopup();

    std::unique_ptr<MergeBoardLayoutController> boardLayoutController;
    std::unique_ptr<MergeBoardBackgroundLoader> composedBackgroundLoader;
    Living popupsAfterOrder;
    int loadingCount = 0;  // pictures of the frame and the squares
    bool hasMastersPictures = false;
    bool isShowingDiamondBar = true;
};

// The screen and its parts, as layouts may name them.
void RegisterMainBoard();
