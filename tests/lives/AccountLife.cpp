// The save is bound to an account, meets another device's in the cloud, and is let go again. Only
// the first binding is rewarded.
#include "Life.h"
#include "account/SyncAccountScreens.h"
#include "account/cloud/CloudDocument.h"
#include "engine/services/Services.h"
#include "engine/services/Stores.h"
#include "framework/core/TimeUtil.h"
#include "player/PlayerDataComponent.h"
#include "services/account/PlayerLoginModel.h"
#include "ui/buttons/DelayButton.h"

namespace {
// The stations walk through the settings menu and look at the login state before each step, so
// that one can follow another without knowing where it stopped. Each begins on the map, by way of
// OpenSettings. Signing in comes first in each of them but the last, which signs out before it,
// because the cloud document is filed under the user's ID.
bool IsBound() {
    return PlayerLoginModel::Instance().IsBound();
}

void OpenSettings(Visitor& visitor) {
    visitor.GoToMap();
    visitor.Open("Setting_Btn", "MapSettingMenuPanel");
}

// For a bound account this opens the settings and does no more, so the other stations can call it
// freely. A button that does not open its panel ends the attempt.
void SignIn(Visitor& visitor) {
    OpenSettings(visitor);
    if (!IsBound() && visitor.Open("SaveData_Btn", "SignInPanel") && visitor.Tap("Google_Btn"))
        visitor.Tap("Continue as Murmel");
    visitor.Settle();
}

void SyncWithAnotherDevice(Visitor& visitor) {
    SignIn(visitor);
    // The stamp lies 5000 seconds ahead of the present, so this document is dated later than what
    // the device has just saved.
    Services::Get().documents->Write(
        "AllUsers/" + PlayerLoginModel::Instance().GetUserID(),
        CloudDocument::Make(TimeUtil::GetRecentTimeStampInSeconds() + 5000), {});
    OpenSettings(visitor);
    if (visitor.Open("GoogleSignOut_Btn", "ConnectAccountPanel") &&
        visitor.Open("GameSync_Btn", "SyncAccountDataPanel")) {
        const auto* choice = Visitor::FindShown<SyncAccountDataPanel>();
        visitor.Tap(*choice->localDataItem->useThisDataButton);
        visitor.game.Pass(4);  // the question wants to be thought over
    }
    visitor.Settle();
}

void SignOutAndInAgain(Visitor& visitor) {
    OpenSettings(visitor);
    // Once "Yes_Btn" has signed the player out, SignIn finds no bound account and goes the whole
    // way again.
    if (IsBound() && visitor.Open("GoogleSignOut_Btn", "ConnectAccountPanel") &&
        visitor.Open("Quit_Btn", "SaveYourDataPanel"))
        visitor.Tap("Yes_Btn");
    SignIn(visitor);
}

// The cloud has not heard of it yet.
void EarnDiamonds(Visitor& visitor) {
    SignIn(visitor);
    visitor.Credit(MergeItemData::DiamondItemData(500));
}

// EndingRun plays "earned" after the three stations; tests that walk only through the stations do
// not meet it.
const Life::Row account({.feature = "Services",
                         .answers = {{"SuccessSaveDataPanel", "Continue_Btn"},
                                     {"SyncAccountConfirmPanel", "useThisDataButton"}},
                         .mustShow = {"SignInPanel", "SuccessSaveDataPanel", "ConnectAccountPanel",
                                      "SyncAccountDataPanel", "SyncAccountConfirmPanel",
                                      "SaveYourDataPanel"},
                         .stations = {{"signed in", SignIn},
                                      {"synced", SyncWithAnotherDevice},
                                      {"signed in again", SignOutAndInAgain}},
                         .later = {{"earned", EarnDiamonds}},
                         .sources = {"BindAccount"}});
}  // namespace
