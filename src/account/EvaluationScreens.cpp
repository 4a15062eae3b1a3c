/*
 * Runs the rating popup and the popup that offers contact with support. A pressed star goes
 * through Choose, which keeps the count in starNum and redraws the row; Rate later reads that
 * count to pick the way out. Fewer than five stars lead to the contact popup or simply close the
 * form, while five are recorded and go on to a review request, inside the game or with the store
 * page as fallback.
 */
#include "account/EvaluationScreens.h"

#include "engine/base/EngineLog.h"
#include "engine/frame/Device.h"
#include "engine/scene/SceneObject.h"
#include "engine/services/Platform.h"
#include "engine/services/Services.h"
#include "framework/core/Log.h"
#include "framework/steps/TaskComponent.h"
#include "player/fronts/BehaviourRecords.h"
#include "services/account/SupportMail.h"
#include "services/device/GoogleViewMananger.h"
#include "services/remote/FirebaseComponent.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/ReplacePopup.h"

FIELDS_OF_AFTER(EvaluationMenu, PopupMenuForm, Close_Btn, Star_Btns, Stars, starAnim, rateButton,
                USE_IN_APP_REVIEW)
FIELDS_OF_AFTER(EvaluationContactUsMenu, PopupMenuForm, closeButton, contactUsButton)

namespace {
constexpr int AllStars = 5;
// The rating service may never answer.
constexpr float LongestWait = 8;

void OpenStorePage() {
    Device::OpenUrl("market://details?id=" + Device::AppId());
}
}  // namespace

void EvaluationMenu::WhenCreated() {
    PopupMenuForm::WhenCreated();
    GameManager::Firebase->RecordMessageByEvent("Rate_Menu_Show");
}

void EvaluationMenu::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    // Each button captures its own copy of i, so the button at index 0 chooses 1 star and the one
    // at index 4 chooses 5.
    for (std::size_t i = 0; i < Star_Btns.size(); ++i)
        Star_Btns[i]->OnInit(On(this, [this, i] { Choose(static_cast<int>(i) + 1); }));
    Close_Btn->OnInit(On(this, [this] {
        GameManager::Firebase->RecordMessageByEvent("Rate_Menu_Close");
        HideThisForm();
    }));
    rateButton->OnInit(On(this, &EvaluationMenu::Rate));
    // Starts with no star filled, the invitation shown and the rate button hidden, so Rate cannot
    // be pressed before a star is.
    Choose(0);
    PopupMenuForm::OnInit(group, ready, userData);
}

void EvaluationMenu::Choose(int stars) {
    starNum = stars;
    // With stars = 3 the indices 0, 1 and 2 are filled and 3 and 4 are cleared, so a lower second
    // choice also takes stars back.
    for (std::size_t i = 0; i < Stars.size(); ++i)
        Stars[i]->GetObject().SetActive(static_cast<int>(i) < stars);
    starAnim->GetObject().SetActive(stars == 0);
    rateButton->GetObject().SetActive(stars > 0);
}

void EvaluationMenu::Rate() {
    // Checked before anything is recorded or closed: offline the form stays open with its stars,
    // and the player can press again.
    if (!Device::NetworkReachable()) {
        const Vector2 above = rateButton->GetTransform().GetPosition() + Vector2(0, 0.1f);
        return UIExtension::ShowWeakHint("WeakHint.NetworkInaccessible", above);
    }
    // Returns before the rating is recorded, so a lower choice leaves neither the record nor the
    // event below.
    if (starNum < AllStars) {
        if (!SupportMail::IsOffered()) return HideThisForm();
        return ReplacePopup(*this, "EvaluationContactUsMenu");
    }
    BehaviourRecords::Get().RecordEffectiveRate();
    GameManager::Firebase->RecordMessageByEvent("Rate_Stars", {{"Star", starNum}});
    if (USE_IN_APP_REVIEW) {
        ReviewInApp();
    } else {
        ReviewOrOpenStore();
    }
}

// Touches wait for the rating sheet, though not for ever.
void EvaluationMenu::ReviewInApp() {
    Showing().Mask(GlobalMaskReason::OpenUIForm);
    const Action<> close = On(Showing(), [this] { HideThisForm(); });
    // The timer is not cancelled when an answer comes first, so close can be called a second time;
    // it is bound to this showing of the form.
    GameManager::Task->AddDelayTriggerTask(LongestWait, close);
    Services::Get().reviews->Request(On(Showing(), [close](const ServiceAnswer& asked) {
        if (!asked.IsDone()) {
            Log::Warning("Error requesting review: {0}", asked.error);
            return close();
        }
        // Whether the sheet was shown only changes the log line, as the form closes in both cases.
        Services::Get().reviews->Show(Always([close](const ServiceAnswer& shown) {
            if (shown.IsDone()) {
                EngineLog::Info("Review launched successfully");
            } else {
                Log::Warning("Error launching review: {0}", shown.error);
            }
            close();
        }));
    }));
}

void EvaluationMenu::ReviewOrOpenStore() {
    // The form goes first; the callbacks below capture nothing of it and so do not depend on it
    // still being there.
    HideThisForm();
    GoogleViewMananger::Instance().RequestReview([](bool possible) {
        if (!possible) return OpenStorePage();
        GoogleViewMananger::Instance().LaunchReview([](bool shown) {
            if (!shown) OpenStorePage();
        });
    });
}

void EvaluationContactUsMenu::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    closeButton->OnInit(On(this, [this] { HideThisForm(); }));
    contactUsButton->OnInit([] { SupportMail::Open(); });
    PopupMenuForm::OnInit(group, ready, userData);
}
