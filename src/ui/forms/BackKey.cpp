/*
 * Decides what the back key does, from the most urgent to the least: end typing, respect the
 * tutorial, close the quit question, then close the top popup or screen. One press does at most
 * one of these. While the game or the rewards are busy, the press is swallowed.
 */
#include "engine/scene/SceneObject.h"
#include "engine/ui/TextField.h"
#include "player/fronts/TutorialFront.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/UIGroup.h"
#include "ui/fronts/RewardFront.h"

namespace {
constexpr const char* QuitQuestion = "TopSureQuitPanel";
// While one of these is on the screen the game is busy.
constexpr const char* Covers[] = {"LoadingMenu", "MergeLoadingPanel", "MergeLoadingPanel_Murmel"};

bool IsBusy() {
    if (GameManager::UI->GlobalMaskPanelIsShown()) return true;
    if (DelayButton::GetAnyDelayButtonIsPressed()) return true;
    return std::any_of(std::begin(Covers), std::end(Covers),
                       [](const char* cover) { return GameManager::UI->IsShown(cover); });
}

// Such as fire that flies over the board. A popup that is about to open is none.
bool IsOnlySeen(const UIForm& form) {
    return !form.IsAvailable() && !form.IsInitialising();
}

void Escape(UIForm& form) {
    if (auto* custom = dynamic_cast<ICustomOnEscapeBtnClicked*>(&form)) {
        custom->OnEscapeBtnClicked();
    } else {
        GameManager::UI->HideUIForm(&form);
    }
}

void AskToQuit() {
    GameManager::UI->ShowUIFormWithGlobalMask(QuitQuestion);
}

void Close() {
    if (IsBusy()) return;
    // Comes before the check of the rewards, so the question can be dismissed even while they are
    // busy.
    if (GameManager::UI->IsShown(QuitQuestion)) return GameManager::UI->HideUIForm(QuitQuestion);
    if (RewardFront::Get().IsBusy()) return;
    // Popups go first. The first top form that is more than decoration uses up the key, even a
    // guide, which stays open; the layers below are then not asked.
    for (UIFormType layer : {UIFormType::PopupUI, UIFormType::CenterAboveUI}) {
        UIForm* top = UIGroup::ShownForm(layer);
        if (!top || IsOnlySeen(*top)) continue;
        if (!top->IsGuide) Escape(*top);
        return;
    }
    UIForm* screen = UIGroup::TopForm(UIFormType::CenterUI);
    if (!screen || screen->IsGuide) return AskToQuit();
    if (screen->GetObject().IsActive()) Escape(*screen);
}
}  // namespace

void HandleBackKey() {
    if (TextField::EndTyping()) return;
    if (!GameManager::UI || TutorialFront::Get().BlocksBackKey()) return;
    // If closing fails, the player still gets the quit question as a way out.
    if (!Safely("back key", Close)) AskToQuit();
}
