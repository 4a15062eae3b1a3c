/*
 * Works the settings menu by touch and checks the outcome in the player's data, in the scripted
 * device services and, where it has to last, after a restart. The fixture starts the game on the
 * map, and OpenSettings then hands out the menu. A reference to the menu belongs to the running
 * game, so tests that restart open it again. The last test needs no game, as it calls a static
 * helper of the menu.
 */
#include <fstream>

#include "account/LanguageMenu.h"
#include "account/NotificationScreens.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Text.h"
#include "engine/frame/Engine.h"
#include "engine/ui/TextField.h"
#include "guide/hints/WeakHintMenu.h"
#include "services/account/PlayerLoginModel.h"
#include "services/language/LocalizationComponent.h"
#include "services/notifications/NotificationModel.h"
#include "tests/harness/ScriptedServices.h"
#include "tests/map/MapTest.h"
#include "ui/buttons/SwitchButton.h"

namespace {
using Menu = MapSettingMenuPanel;

struct SettingsMenu : MapTest {
    SettingsMenu() { Start(); }
    static std::string LabelOf(const Component& button) {
        return button.GetObject().FindBeneath<Text>()->GetText();
    }
};

TEST_F(SettingsMenu, EachSwitchActsAtOnceAndIsKept) {
    // Pairs a button with the stored state it changes. Member pointers are used because the second
    // round works on a new menu after the restart.
    const struct {
        Ref<SwitchButton> Menu::*button;
        bool (*isOff)();
    } switches[] = {
        {&Menu::Music_Btn, [] { return Player().GetMusicMuted(); }},
        {&Menu::Audio_Btn, [] { return Player().GetAudioMuted(); }},
        {&Menu::Shake_Btn, [] { return Player().GetShakeMuted(); }},
        {&Menu::Hint_Btn, [] { return Player().GetIsHintDisabled(); }},
        {&Menu::Notification_Btn, [] { return NotificationModel::Instance().IsMuted(); }}};
    // The first round finds all switches on and turns them off. The second begins after a restart,
    // so finding them off proves that they were saved, and turns them on again.
    for (const bool wasOn : {true, false}) {
        Menu& menu = OpenSettings();
        for (const auto& [button, isOff] : switches) {
            SCOPED_TRACE((menu.*button)->GetObject().GetName());
            EXPECT_EQ((menu.*button)->IsOn(), wasOn);
            Tap(menu.*button);
            EXPECT_EQ(isOff(), wasOn);
            EXPECT_EQ((menu.*button)->IsOn(), !wasOn);
        }
        // Reminders are scheduled only while their switch is on: none are left after the first
        // round, some are there after the second.
        EXPECT_EQ(game->GetServices().notifications->scheduled.empty(), wasOn);
        game->Restart();
        game->Pass(1.5);
    }
}

TEST_F(SettingsMenu, WithoutThePermissionRemindersLeadToTheDevicesSettings) {
    ScriptedNotifications& device = *game->GetServices().notifications;
    device.permission = NotificationClient::Permission::Denied;
    Menu& menu = OpenSettings();
    EXPECT_FALSE(menu.Notification_Btn->IsOn());
    Tap(menu.Notification_Btn);
    Tap(Shown<JumpToAndroidSettingMenu>().closeButton);
    EXPECT_FALSE(menu.Notification_Btn->IsOn());

    Tap(menu.Notification_Btn);
    Tap(Shown<JumpToAndroidSettingMenu>().confirmButton);
    // Opening the device's settings does not turn the switch on by itself. It waits for the
    // permission.
    EXPECT_EQ(device.settingsOpened, 1);
    EXPECT_FALSE(menu.Notification_Btn->IsOn());
    // Losing and regaining the focus stands for the player's trip to the device's settings. The
    // permission changes in between, and the menu reads it when the game comes back.
    App::focused(false);
    device.permission = NotificationClient::Permission::Allowed;
    App::focused(true);
    EXPECT_TRUE(menu.Notification_Btn->IsOn());
}

TEST_F(SettingsMenu, PermissionGivenWhileTheQuestionClosesSwitchesRemindersOn) {
    ScriptedNotifications& device = *game->GetServices().notifications;
    device.permission = NotificationClient::Permission::Denied;
    Menu& menu = OpenSettings();
    Tap(menu.Notification_Btn);
    // Here the focus does not change, so closing the question must be enough to read the
    // permission again.
    device.permission = NotificationClient::Permission::Allowed;
    Tap(Shown<JumpToAndroidSettingMenu>().closeButton);
    EXPECT_TRUE(menu.Notification_Btn->IsOn());
}

TEST_F(SettingsMenu, ANewPortraitHasBeenSeenHoweverItsPanelIsClosed) {
    Player().AddUnlockedPortraitID(100005);
    Menu& menu = OpenSettings();
    EXPECT_TRUE(menu.HeadPortraitRedPoint_Obj->IsActiveSelf());
    Tap(menu.ChangeHeadPortrait_Btn);
    game->Back();
    game->Pass(1);
    EXPECT_FALSE(menu.HeadPortraitRedPoint_Obj->IsActiveSelf());
}

TEST_F(SettingsMenu, ANameHasOneToTwelveLetters) {
    Menu& menu = OpenSettings();
    const std::string first = Player().GetPlayerName();
    const auto rename = [&](const char* name) {
        Tap(menu.ChangeName_Btn);
        menu.PlayerName_Input->SetText("");
        Input::FeedText(name);
        game->Frame();
        EXPECT_EQ(Player().GetPlayerName(), first) << "not before the end";
        // A tap elsewhere ends the typing. This button also copies the player's ID and shows a
        // hint, which the end of the test makes use of.
        Tap(menu.copyIDButton);
    };
    // An empty name is refused: the field shows the old one again and no naming is recorded.
    rename("");
    EXPECT_EQ(menu.PlayerName_Input->GetText(), first);
    EXPECT_FALSE(Player().GetRecordSetPlayerName());
    rename("Käthe Krümelmann");
    // Letters are counted, not bytes: five, a space and six make twelve, although the two umlauts
    // take two bytes each in UTF-8.
    EXPECT_EQ(Player().GetPlayerName(), "Käthe Krümel");
    EXPECT_TRUE(Player().GetRecordSetPlayerName());
    EXPECT_EQ(Device::GetClipboard(), PlayerLoginModel::Instance().GetGUIDShort());
    const SceneObject& hint = Shown<WeakHintMenu>().root->GetObject();
    EXPECT_NEAR(GameRun::PointOf(hint).x, 540, 1) << "a hint without a place stands in the middle";
}

TEST_F(SettingsMenu, LinksAreShownWhereTheyLeadSomewhereSafe) {
    const auto links = [&](const char* settings) {
        // The stream is a temporary and closes at the end of this line, so the file is complete
        // before Start begins a new game.
        std::ofstream(folder / "settings.txt") << settings;
        Start();
        Menu& menu = OpenSettings();
        std::string shown;
        for (auto& link :
             {menu.Email_Btn, menu.Service_Btn, menu.Policy_Btn, menu.PrivacyOptionsBtn})
            shown += link->GetObject().IsActive() ? '+' : '-';
        return shown;
    };
    // A plain http address shows no link at all. With https and a mail address the first three
    // appear, and the privacy options stay hidden in both cases.
    EXPECT_EQ(links("web.site = http://example.org"), "----");
    EXPECT_EQ(links("web.site = https://example.org\nsupport.mail = help@example.org"), "+++-");
}

TEST_F(SettingsMenu, ClosesWithATapBesideIt) {
    OpenSettings();
    // Still on the menu, which stays open. The second tap, 240 further along, falls beside it.
    game->Tap({540, 1640});
    game->Pass(1);
    EXPECT_TRUE(IsShown<Menu>());
    game->Tap({540, 1880});
    game->Pass(1);
    EXPECT_FALSE(IsShown<Menu>());
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(SettingsMenu, ADoubleTapOnTheGearOpensThem) {
    game->TapOn("Setting_Btn");
    game->Pass(0.12);
    // Comes 0.12 seconds after the first tap, and must neither close the menu nor keep it from
    // opening.
    game->TapOn("Setting_Btn");
    game->Pass(1);
    EXPECT_TRUE(IsShown<Menu>());
}

TEST_F(SettingsMenu, TheChosenLanguageIsReadAtOnceAndAfterARestart) {
    Menu& menu = OpenSettings();
    Tap(menu.Language_Btn);
    Tap(Shown<LanguageMenu>().LanguageItems[1]);
    Back();
    EXPECT_EQ(LabelOf(*menu.Language_Btn), "Sprache");
    game->Restart();
    game->Pass(1.5);
    EXPECT_EQ(LabelOf(*OpenSettings().Language_Btn), "Sprache");
}

// Such a name comes with a save from elsewhere, or from the device's own language.
TEST_F(SettingsMenu, ALanguageWithoutTextsReadsAsEnglish) {
    for (const char* language : {"Russian", "Japanese", "Arabic", "Klingon"}) {
        SCOPED_TRACE(language);
        Player().SetLanguage(language);
        game->Restart();
        game->Pass(1.5);
        Menu& menu = OpenSettings();
        EXPECT_EQ(LabelOf(*menu.Language_Btn), "Language");
        Tap(menu.Language_Btn);
        // The first item carries the mark, so the list agrees with the English texts on the
        // screen.
        EXPECT_TRUE(Shown<LanguageMenu>().LanguageItems[0]->toggleOnGroup->GetObject().IsActive());
    }
}

TEST(SettingsRules, AReversedTextKeepsItsLettersWhole) {
    // The ü takes two bytes in UTF-8. Turning the bytes around one by one would tear it apart.
    EXPECT_EQ(Menu::Reverse("Grün 1"), "1 nürG");
    EXPECT_EQ(Menu::Reverse(""), "");
}
}  // namespace
