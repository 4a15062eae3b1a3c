/*
 * Swaps the map, the dress-up and the merge board while a loading curtain hides the change. Each
 * way in or out hands BehindCurtain a function that exchanges the forms and then calls `done`,
 * which lets the curtain open. ShowMap is also the fallback of ShowDressUp and the first half of
 * the way to the board. ShowButtons needs no curtain and only fires an event.
 */
#include "story/dressup/DressUpScreens.h"

#include "framework/events/GameEvents.h"
#include "framework/sound/SoundExtension.h"
#include "map/MapDecorationBGPanel.h"
#include "map/MapTopPanelManager.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "services/device/SystemInfoManager.h"
#include "story/dressup/MurmelDressUpPanel.h"
#include "story/dressup/MurmelMainPanel.h"
#include "ui/GameUIComponent.h"

namespace {
GameUIComponent& UI() {
    return *GameManager::UI;
}

// `change` is given an action that opens the curtain again. It also runs when no curtain comes.
void BehindCurtain(void (*change)(Action<> done)) {
    const Action<MergeLoadingPanel_Murmel&> closing =
        Always([change](MergeLoadingPanel_Murmel& curtain) {
            // Shared by two callbacks that outlive this call: the curtain reads it to learn
            // whether it may open, and `done` sets it, perhaps after several forms have loaded.
            const auto isDone = std::make_shared<bool>(false);
            curtain.RegisterCheckFinishAction(
                Always([isDone](bool& isReady) { isReady = *isDone; }));
            curtain.RegisterOnCoverComplete(Always([change, isDone] {
                SystemInfoManager::SetToLowFrameRate();
                change(Always([isDone] { *isDone = true; }));
            }));
        });
    UI().ShowUIFormWithGlobalMask<MergeLoadingPanel_Murmel>(closing,
                                                            Always([change] { change({}); }));
}

void ShowMap(Action<> done) {
    if (UI().IsShown<MurmelMainPanel>()) UI().HideUIForm<MurmelMainPanel>();
    if (UI().IsShown<MurmelDressUpPanel>()) UI().HideUIForm<MurmelDressUpPanel>();
    SoundExtension::PlayAreaMusic();
    if (UI().IsShown<MapDecorationBGPanel>()) return done();
    // `done` is handed over for failure too, or a map that does not come would leave the curtain
    // closed.
    UI().ShowUIFormWithGlobalMask<MapDecorationBGPanel>(Always([done] { done(); }), done);
}

void SpareMapPopups() {
    if (auto* map = MapTopPanelManager::Find()) map->DisableProcess();
}

// If one of its two forms fails, the player stands on the map.
void ShowDressUp(Action<> done) {
    if (UI().IsShown<MergeMainBoard>()) {
        SpareMapPopups();
        UI().GetUIForm<MergeMainBoard>()->ExternalQuit();
    }
    const Action<> failed = Always([done] { ShowMap(done); });
    // The map is hidden only here, when both forms stand, so until then there is still something
    // to fall back on.
    const Action<MurmelMainPanel&> framed = Always([done](MurmelMainPanel& frame) {
        UI().HideUIForm<MapDecorationBGPanel>();
        done();
        frame.Begin();
    });
    UI().ShowUIFormWithGlobalMask<MurmelDressUpPanel>(
        Always([=] { UI().ShowUIFormWithGlobalMask<MurmelMainPanel>(framed, failed); }), failed);
}
}  // namespace

void DressUpScreens::Enter() {
    BehindCurtain(ShowDressUp);
}

void DressUpScreens::LeaveToMap() {
    BehindCurtain(ShowMap);
}

void DressUpScreens::LeaveToBoard() {
    BehindCurtain([](Action<> done) {
        SpareMapPopups();
        // The board opens over the map, so if it fails the player is left on the map.
        ShowMap(Always([done] {
            UI().ShowUIFormWithGlobalMask<MergeMainBoard>(Always([done] { done(); }), done);
        }));
    });
}

void DressUpScreens::ShowButtons(bool toShow) {
    GameManager::Event->Fire(MurmelDressUpPanelHideShowEventArgs{toShow});
}
