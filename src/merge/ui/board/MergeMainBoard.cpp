/*
 * Runs the main board's screen from opening to release. WhenCreated builds the squares; OnInit
 * then sets up the layout, hands the squares to the shared GameManager::Merge, loads the level and
 * starts the pictures, and CheckInitComplete holds back until these have answered. While the
 * screen is up, OnUpdate keeps the layout fitted and events refresh single parts. OnRelease gives
 * back the board, the pools and the bubble manager, but keeps the layout controller and the
 * background loader for the next opening.
 */
#include "merge/ui/board/MergeMainBoard.h"

#include "engine/base/Guard.h"
#include "engine/draw/Text.h"
#include "engine/frame/Engine.h"
#include "engine/scene/Scene.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/ProcessComponent.h"
#include "merge/board/ChessBoard.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/MergeMainBoardMaskRoot.h"
#include "merge/fronts/MergeMastersFront.h"
#include "merge/inventory/attachments/AttachmentKinds.h"
#include "merge/inventory/storage/DropReceivers.h"
#include "merge/props/PropsManager.h"
#include "merge/props/views/effects/BorrowedEffect.h"
#include "merge/ui/board/MergeBoardBackgroundLoader.h"
#include "merge/ui/board/MergeBoardComposedBackground.h"
#include "merge/ui/board/MergeBoardLayoutController.h"
#include "merge/ui/board/MergeMainBoardBottomPartAnchor.h"
#include "merge/ui/board/MergeMainBoardBubbleIndicatorManager.h"
#include "merge/ui/board/RightEntrances.h"
#include "merge/ui/bottombar/MergeBottomBar.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/MainBoardBehaviours.h"
#include "rewards/RewardManager.h"
#include "ui/bars/CurrencyBars.h"
#include "ui/bars/EnergyBar.h"
#include "ui/bars/PlayerLevelBarManager.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(MergeMainBoard, UIForm, boardLayout, body, gameTopBar, gameChessBoard,
                chessBoardBgImg, boardBottom, propsManager, maskRoot, effectRootWithSimpleUISorting,
                gameBottomBar, shopButton, storageButton, quitButton, shopButtonRedPoint,
                redPointOnStorageButton, redPointOnQuitButton, storageText, dropReceiver,
                playerLevelBar, energyBar, coinBar, daimondBar, accelerateBar,
                diaOrAcceShowingPositionRef, diaOrAcceHidingPositionRef, rightEntranceRoot,
                bubbleIndicatorManager, multiEnergyButton, useValidationComposedBackground,
                normalBGImage)

void RegisterMainBoard() {
    Scene::Register<MergeMainBoard, MergeBoardLayoutBindings, MergeBoardComposedBackground,
                    MergeMainBoardBottomPartAnchor, MergeMainBoardBubbleIndicatorManager>();
    Scene::Register<MergeMainBoardRightEntranceRoot, MainBoardRightEntranceBreathEffect,
                    MainBoardRightEntranceRadialImage>();
}

namespace {
// Made ahead, so that the first merge does not wait for its sparkle.
constexpr std::pair<const char*, int> PreloadedEffects[] = {
    {"PropMergeEffect", 1},
    {"Effect_Attachment_IceBreak", 2},
    {"PropGenerateEffect", 1},
    {"FX_Prop_Merge_Spine", 1},
    {"PropInstrumentSpeedUpEffect", 1},
    {"PropInstrumentCancelEffect", 1},
    {"FX_GiftBox_Disappear", 1},
    {"FX_Delete_Piece", 1},
    {"FX_Click_GiftPack", 1},
    {"FX_PropItemTargetEffect", 10},
    {"HourGlassSpeedUpEffect", 10},
    {"FX_Prop_Ground_FromStorage", 1},
    {"FX_AirDropLanding", 1},
    {"HitAdditionalPropUnit_UIParticle", 1},
    {"FX_Prop_FindTrail", 1},
    {"FX_Prop_FindGround", 1},
};

// OnRelease destroys this pool, so the next opening fills it anew; if it still exists, nothing is
// preloaded twice. The copies are switched off as soon as they are made, so none shows before it
// is borrowed.
void CreateEffectPool() {
    ObjectPoolComponent& pools = *GameManager::ObjectPool;
    if (pools.HasObjectPool(BorrowedEffect::Pool)) return;
    pools.CreateObjectPool(BorrowedEffect::Pool, ObjectPoolManager::Never, 10,
                           ObjectPoolManager::Never);
    for (auto [effect, count] : PreloadedEffects) {
        pools.PreloadObjectPool(BorrowedEffect::Pool, effect, &pools.GetObject(), count,
                                [](SceneObject& made) { made.SetActive(false); });
    }
}

// A corner meets two of the tests but is still one square: on 9 x 7 the edge has 28 squares.
bool IsAtEdge(const Square& square) {
    return square.row == 0 || square.row == MergeMainBoard::Rows - 1 || square.col == 0 ||
           square.col == MergeMainBoard::Columns - 1;
}
}  // namespace

// Both stand here and not in the header, because the unique_ptr members need the complete
// controller and loader types, which the header only declares.
MergeMainBoard::MergeMainBoard() = default;
MergeMainBoard::~MergeMainBoard() = default;

// Builds the squares, and introduces those parts to each other that the layout keeps apart.
void MergeMainBoard::WhenCreated() {
    UIForm::WhenCreated();
    // Regaining focus only marks the layout; OnUpdate measures and applies it later. The
    // controller may not exist yet at that time, which MarkBoardLayoutDirty allows for.
    App::focused.Add(On(this, [this](bool hasFocus) {
        if (hasFocus) MarkBoardLayoutDirty();
    }));
    auto* generator = gameChessBoard->GetObject().Find<ChestBoardGenerator>();
    if (!generator) return;
    generator->chessBoard = gameChessBoard;
    generator->Generate();
    for (auto& square : gameChessBoard->squares) {
        square->TheBoxCollider2D();
        if (IsAtEdge(*square)) gameChessBoard->border->allBoarderSquares.push_back(square);
    }
    maskRoot->formerSquareRoot = generator->root;
    maskRoot->formerPropRoot = propsManager->normalPropRoot;
    boardLayout->bottomAnchor->boardBottomInMiddleTransRef = boardBottom;
}

// ---- Opening

void MergeMainBoard::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    // Comes first because it throws on invalid bindings, before anything is subscribed or handed
    // to the shared merge component.
    InitLayout();
    GameManager::Event->Subscribe<CommonEventArgs>(
        On(Showing(), [this](const CommonEventArgs& event) { OnCommonEvent(event); }));
    GameManager::Event->Subscribe<CoinNumChangeEventArgs>(
        On(Showing(), [this](const CoinNumChangeEventArgs&) { RefreshQuitButton(); }));
    MakeBoardLive();
    // The level is loaded onto the squares that MakeBoardLive has just handed over, and the
    // behaviours below work on the result, so these three steps keep their order.
    GameManager::Merge->LoadLevel();
    auto& content = CustomContentBehaviourCollection::Instance();
    for (auto* each : content.GetActiveBehaviours<MainBoardPostProcessBehaviour>())
        Safely("work on the loaded board", [each] { each->OnInit(); });
    CreateEffectPool();
    // Has to precede LoadThemePictures, which counts up from here. A count left from an earlier
    // opening would keep CheckInitComplete false.
    loadingCount = 0;
    LoadThemePictures();
    InitButtons();
    SoundExtension::PlayMusic(PlayerDataComponent::BGMBoard);
    UIForm::OnInit(group, ready, userData);
}

void MergeMainBoard::InitLayout() {
    // A second controller would take the parts' present, already scaled places for their original
    // ones, and the scaling would add up with each opening. The first one is therefore kept and
    // only marked.
    if (boardLayoutController) return MarkBoardLayoutDirty();
    if (!boardLayout || !boardLayout->Validate())
        throw std::logic_error("MergeMainBoard: missing or invalid board layout bindings.");
    boardLayoutController = std::make_unique<MergeBoardLayoutController>(*boardLayout);
    // The size of the background is among the measures of the layout, so the loader reports back
    // and the layout is worked out again.
    composedBackgroundLoader = std::make_unique<MergeBoardBackgroundLoader>(
        boardLayout->background, On(this, &MergeMainBoard::MarkBoardLayoutDirty));
}

void MergeMainBoard::MakeBoardLive() {
    for (auto& square : gameChessBoard->squares) square->Initialize();
    propsManager->OnInit();
    // The merge component is shared with event boards and outlives this screen. What it is given
    // here is let go in OnRelease; the bubble manager has to be cleared there by hand.
    MergeComponent& board = *GameManager::Merge;
    board.RecentType = MergeComponentType::MainBoard_1;
    board.SetSquares(SquareGrid(Rows, Columns, gameChessBoard->squares));
    board.SetBoarderArea(gameChessBoard->border);
    board.SetMaskRoot(maskRoot);
    board.bubbleIndicatorManager = bubbleIndicatorManager;
    bubbleIndicatorManager->OnInit();
}

void MergeMainBoard::LoadThemePictures() {
    using Themes = MergeBoardBackgroundLoader;
    // One reading of the clock serves both the composed background and the board, so they cannot
    // fall on different sides of a change of theme.
    const DateTime now = TimeUtil::Now();
    composedBackgroundLoader->Refresh(now);
    const std::string theme = Themes::GetTheme(now);
    // Themes other than these two have no board pictures of their own and use those of the day.
    // The masters' atlas, chosen below, goes before any theme.
    const bool hasOwnBoard = theme == Themes::Night || theme == Themes::Christmas;
    const std::string look = hasOwnBoard ? theme : Themes::Day;
    // Noted before the loads start: RefreshMergeMastersBG compares against it to tell whether the
    // pictures have to change.
    hasMastersPictures = WearsMastersLook();
    const std::string atlas = "UIMainBoardAA_" + (hasMastersPictures ? "Masters" : look);

    // The composed background is loaded in any case: the screen is laid out by it.
    boardLayout->background->GetObject().SetActive(useValidationComposedBackground);
    normalBGImage->GetObject().SetActive(!useValidationComposedBackground);
    if (!useValidationComposedBackground) {
        LoadPicture(hasMastersPictures ? "MergeMasterMainBoardBackground" : "MergeBg_" + look,
                    On(this, [this](const AssetRequest& answer) {
                        normalBGImage->SetPicture(answer.GetPicture());
                    }));
    }
    LoadPicture(atlas + "[Board]", On(this, [this](const AssetRequest& frame) {
                    chessBoardBgImg->SetPicture(frame.GetPicture());
                }));
    // Answers keep their order, so the squares change all at once.
    const auto odd = std::make_shared<PicturePtr>();
    // This answer only stores the odd picture in a holder that both callbacks share; the even one
    // then dresses all squares. If either load fails, the squares keep what they have. Row 0,
    // column 0 is even, its neighbour in column 1 is odd.
    LoadPicture(atlas + "[Odd]",
                Always([odd](const AssetRequest& answer) { *odd = answer.GetPicture(); }));
    LoadPicture(
        atlas + "[Even]", On(this, [this, odd](const AssetRequest& even) {
            if (!*odd) return;
            for (auto& square : gameChessBoard->squares)
                square->SetSquareBgImg((square->row + square->col) % 2 ? *odd : even.GetPicture());
        }));
}

bool MergeMainBoard::WearsMastersLook() const {
    const MergeMastersFront& masters = MergeMastersFront::Get();
    return !useValidationComposedBackground &&
           (masters.MergeMastersRound() || masters.MergeMastersRoundShouldEnd());
}

void MergeMainBoard::RefreshMergeMastersBG() {
    // Called on each reveal and each change of the masters' status, so it loads only if the look
    // has really flipped.
    if (hasMastersPictures != WearsMastersLook()) LoadThemePictures();
}

void MergeMainBoard::LoadPicture(const std::string& address, Action<const AssetRequest&> use) {
    // Counted before the request is made, so that even an answer arriving during the call finds
    // its count.
    ++loadingCount;
    Showing().Own(
        Assets::Load(AssetKind::Picture, address, On(Showing(), [this, use](AssetRequest answer) {
                         // Failures count down too. Otherwise one missing picture would keep the
                         // screen from ever being complete; as it is, the old picture stays.
                         --loadingCount;
                         if (answer.Succeeded()) use(answer);
                     })));
}

// The composed background is waited for even where it is hidden, since its size enters the layout.
// It has its own loading state and is not part of loadingCount.
bool MergeMainBoard::CheckInitComplete() {
    return GameManager::Merge->CheckAllPropLogicIsLoadedFinished() && loadingCount < 1 &&
           gameTopBar->CheckInitComplete() &&
           !(composedBackgroundLoader && composedBackgroundLoader->IsLoading());
}

// ---- On the screen

void MergeMainBoard::OnReveal() {
    ShowBodyAndBars(true);
    PrepareBoardLayoutForDisplay();
    UIForm::OnReveal();
    gameTopBar->RefreshLayout();
    RefreshMergeMastersBG();
    // True only if boxes were newly broken by this call, so the guide is not offered on every
    // reveal.
    if (ExternalCheckObservedBoxBreakLv())
        TutorialFront::Get().CheckAndShow(MergeGuideType::MergeGuide_12_2);
    RefreshShopBtnAndRedpointState();
    TutorialFront::Get().TriggerPointShopButton(shopButton->GetTransform());
    // Popups start only when no other process is queued; a reveal in the middle of one leaves it
    // alone.
    if (GameManager::Process->Count() == 0) StartPopupSteps();
}

void MergeMainBoard::OnShow(const ShowAction& shown, const Value& userData) {
    // Has to come before the layout is prepared: on an inactive object
    // PrepareBoardLayoutForDisplay just marks it, and the screen would appear unfitted.
    GetObject().SetActive(true);
    PrepareBoardLayoutForDisplay();
    UIForm::OnShow(shown, userData);
    CheckGuidesOnShow();
}

void MergeMainBoard::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    UIForm::OnUpdate(elapseSeconds, realElapseSeconds);
    // Its red dot marks the free gift of a new day. Asking for that also renews the market as soon as
    // it is due, and cards and pages that show its goods are told.
    RefreshShopBtnAndRedpointState();
    // While the screen is covered the body is inactive and the layout rests; OnReveal catches up
    // at once.
    if (!boardLayoutController || !body->IsActive()) return;
    if (boardLayoutController->Refresh()) gameTopBar->DeferRefreshLayout();
    // Runs each frame, not only after a new layout, and follows Refresh so that it sees the places
    // just applied.
    gameTopBar->KeepClearOf(*rightEntranceRoot->entranceRootTrans);
}

void MergeMainBoard::OnCover() {
    UIForm::OnCover();
    ShowBodyAndBars(false);
}

void MergeMainBoard::ShowBodyAndBars(bool shown) {
    body->SetActive(shown);
    const Component* const bars[] = {coinBar.Get(), playerLevelBar.Get(), energyBar.Get(),
                                     daimondBar.Get(), accelerateBar.Get()};
    for (const Component* bar : bars) bar->GetObject().SetActive(shown);
}

void MergeMainBoard::OnCommonEvent(const CommonEventArgs& event) {
    using enum CommonEventType;
    switch (event.Type) {
        case PlayerAnimLevelChangeEvent:
        case StorageNumChangeEvent:
        case ExpandStorageEvent:
            return RefreshStorageButton();
        case OnPopUpPanelClose:
            return CheckGuidesAfterPopup();
        case SwitchToShowDiamondBar:
            return SwitchBars(true);
        case SwitchToShowAccelerateCardBar:
            return SwitchBars(false);
        case MergeMastersStatusChange:
            return RefreshMergeMastersBG();
        case HeartBeatFailedAndPassDay:
            return CheckNeedToKickPlayerToMainMenu();
        case CommonEventType::StartMainBoardFinishTaskProcess:
            gameTopBar->SpawnMergeTasks(false, true);
            // The using enum above brings in an enumerator of the same name, which hides the
            // method; hence the class name in front.
            return MergeMainBoard::StartMainBoardFinishTaskProcess();
        default:
            return;
    }
}

bool MergeMainBoard::ExternalCheckObservedBoxBreakLv() {
    PlayerDataComponent& player = *GameManager::PlayerData;
    const int level = player.GetAnimLevel();
    const int observed = player.GetObservedBoxBreakLv();
    if (observed >= level) return false;
    // Catches up on each level passed since the last look: observed 3 and level 5 break the boxes
    // of 4 and 5. The level is then stored, so a second call returns false.
    for (int reached = observed + 1; reached <= level; ++reached)
        GameManager::Merge->AnimateAllBoxBrokenEffect(reached);
    player.SetObservedBoxBreakLv(level);
    return true;
}

void MergeMainBoard::OnActivityBoardHide() {
    propsManager->OnInit();
    GameManager::Merge->RecentType = MergeComponentType::MainBoard_1;
    GameManager::Merge->EnableSquareColliders();
}

// ---- Layout

void MergeMainBoard::MarkBoardLayoutDirty() {
    // There is no controller before the first OnInit. Nothing is lost by skipping the mark, as a
    // new controller starts out dirty.
    if (boardLayoutController) boardLayoutController->MarkDirty();
}

void MergeMainBoard::PrepareBoardLayoutForDisplay() {
    if (!GetObject().IsActive()) return MarkBoardLayoutDirty();
    // The top bar is refreshed only if a layout was applied, and here at once, whereas OnUpdate
    // defers it.
    if (boardLayoutController && boardLayoutController->RefreshBeforeShow())
        gameTopBar->RefreshLayout();
}

Transform& MergeMainBoard::GetBottomLayoutRoot() const {
    return boardLayout->bottomAnchor->GetTransform();
}
Transform& MergeMainBoard::GetStorageLayoutRoot() const {
    return *boardLayout->storageScaleRoot;
}
Transform& MergeMainBoard::GetQuitLayoutRoot() const {
    return *boardLayout->quitScaleRoot;
}
bool MergeMainBoard::IsBottomLayoutReady() const {
    return boardLayoutController && boardLayoutController->IsLayoutReady();
}

// Unlike PrepareBoardLayoutForDisplay, this works while the screen itself is inactive, and it
// leaves the top bar as it is.
void MergeMainBoard::RefreshBottomLayoutForStorage() {
    MarkBoardLayoutDirty();
    if (boardLayoutController) boardLayoutController->RefreshBeforeShow();
}

// ---- Leaving

void MergeMainBoard::OnClose() {
    GameManager::UI->HideUIForm(this);
    GameManager::Process->EndProcess("AutoShowMergeStartGuide");
}

// The board and its props let go before the effect pools are destroyed. The base class follows
// once the screen's own parts are released, and the recycled forms go last.
void MergeMainBoard::OnRelease() {
    GameManager::Merge->ReleaseMainBoard();
    propsManager->OnReset();
    GameManager::ObjectPool->DestroyObjectPool(BorrowedEffect::Pool);
    GameManager::ObjectPool->DestroyObjectPool(AttachmentKinds::BoxBreakPool);
    for (auto& button : {shopButton, storageButton, quitButton}) button->OnReset();
    dropReceiver->OnRelease();
    if (composedBackgroundLoader) composedBackgroundLoader->Release();
    RewardManager::Instance().HideSimpleFlyRewardWithTag("MainBoard");
    bubbleIndicatorManager->OnRelease();
    GameManager::Merge->bubbleIndicatorManager = nullptr;
    UIForm::OnRelease();
    GameManager::UI->ReleaseAllRecycledUIForm();
}

void MergeMainBoard::OnHide(const Action<>& hidden, const Value& userData) {
    // From here on, preparing the layout only marks it, until OnShow makes the object active
    // again.
    GetObject().SetActive(false);
    UIForm::OnHide(hidden, userData);
}
