// The storage's screen, which lies over the main board. It decides which page is shown and which
// slot each square stands for, and runs all that stands around the page. What lies on the squares
// belongs to MergeStoragePropsManager.
//
// Sources by chapter: MergeStorageMenu.cpp (opening, buttons, leaving), ...Pages.cpp (turning,
// filling, saving and sorting them).
#pragma once

#include <vector>

#include "merge/inventory/storage/StoragePages.h"
#include "ui/forms/CenterForm.h"

class CountdownTimer;
class DelayButton;
class FlyReceiver;
class Image;
class LocalizedText;
class MergeGeneratorStoragePage;
class MergeStorageBottomBar;
class MergeStorageChessBoard;
class MergeStorageLayoutController;
class MergeStoragePropsManager;
class Particles;
class StorageMenuBoardButtonDropReceiver;
class Text;
struct CommonEventArgs;

// The tab of one page.
class MergeStorageIndexButton : public Component {
public:
    Ref<DelayButton> button;
    Ref<SceneObject> selectedImage;
    Ref<Text> indexText;  // may be missing
    int targetIndex = 0;
    HAS_FIELDS
};

class MergeStorageMenu : public CenterForm, public ICustomOnEscapeBtnClicked {
public:
    Ref<MergeStorageLayoutController> storageLayout;
    Ref<MergeStorageChessBoard> chessBoard;
    Ref<MergeStoragePropsManager> storageBoard;
    Ref<MergeGeneratorStoragePage> generatorStoragePage;
    Ref<MergeStorageBottomBar> bottomBar;

    Ref<LocalizedText> titleLocale;
    std::vector<Ref<MergeStorageIndexButton>> indexButtonList;  // of all pages there can be
    Ref<SceneObject> generatorStorageTabRedPoint;
    Ref<DelayButton> leftButton, rightButton;

    // The strip under the title; each kind of page has its own.
    Ref<SceneObject> normalPageRoot, specialPageDescRoot, generatorStorageDescRoot;
    Ref<Text> storageNumText, acceleratePropNumText;
    Ref<FlyReceiver> acceleratePropReceiver;
    Ref<DelayButton> acceleratePropInfoButton, sortButton, autoMergeButton;
    Ref<SceneObject> autoMergeOnRoot, autoMergeOffRoot;

    Ref<DelayButton> packButton;
    Ref<Particles> packButtonParticle;
    Ref<CountdownTimer> countDownTimerOnPackButton;
    Ref<DelayButton> topRightShopButton, mainBoardButton, quitButton;
    Ref<SceneObject> redPointOnShopButton, redPointOnQuitButton;
    Ref<StorageMenuBoardButtonDropReceiver> receiver;

    // Sorting
    Ref<Transform> propsSortingTmpRoot, vortex;
    Ref<Image> vortextEffectTransBack;  // darkens the screen
    Ref<Particles> explosionParticle;
    HAS_FIELDS

    bool IsAutoRelease() const override { return false; }
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnShowInit() override;
    void OnShow(const ShowAction& shown, const Value& userData) override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;
    void OnEscapeBtnClicked() override { OnMainBoardButtonClicked(); }

    int GetRecentPage() const { return recentPage; }
    // One that does not exist stands for the nearest one before it.
    void ExternalSetRecentPage(int page);

    // For the popup of the storage pack: its contents have flown into the button; it was bought;
    // its slots are to open.
    void PlayPackButtonAbsorbFeedback();
    void AfterStoragePackBought();
    void AfterStoragePackBoughtPart2();

private:
    void BindButtons();
    void RefreshButtons();
    void RefreshPackButton();
    void RefreshCounts();
    void OnCommonEvent(const CommonEventArgs& event);
    void CheckGuidesOnShow();
    void OnAutoMergeButtonClicked();
    void OnMainBoardButtonClicked();
    void OnQuitButtonClicked();

    void CalculateMaxPageNum();
    void RefreshTabs();
    void ShowPage();
    void ResetSkin();
    void RefreshNormalPageProps();
    void RefreshSpecialPageProps();
    void SaveRecentPage();
    void AnimateAllNeedAnimateStorageSlot();
    void OnSortButtonClicked();
    void Sort();
    void ScatterSortedProps();

    StoragePages pages;
    int recentPage = 0;
};

// The storage's screens and their parts, as layouts may name them.
void RegisterStorage();
