// Letters, the calendar and presents: each pays the same whatever happens on the way.
#include "engine/draw/Text.h"
#include "engine/services/Platform.h"
#include "engine/services/Services.h"
#include "framework/core/TimeUtil.h"
#include "gifts/bubblesale/DTBubbleSale.h"
#include "gifts/mail/MailManager.h"
#include "gifts/stagereward/LimitedStageReward.h"
#include "gifts/twoversustwo/TwoVTwoContestMatchRoot.h"
#include "gifts/twoversustwo/TwoVTwoContestScreens.h"
#include "merge/fronts/BubbleSale.h"
#include "player/PlayerDataComponent.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "tests/lives/offers/OfferLives.h"

namespace {
// A popup that failed to load comes again at the next visit to the map.
void VisitMap(Visitor& visitor) {
    // The board comes first, so that the map is entered anew even if the visitor is standing on
    // it.
    visitor.GoToBoard();
    visitor.GoToMap();
}

void OpenMailbox(Visitor& visitor) {
    visitor.GoToMap();
    visitor.Open("mailBoxBtn", "MailBoxPanel");
}

void TakeWelcomeLetter(Visitor& visitor) {
    VisitMap(visitor);
    // A claimed letter ends the station, so that repeating it after an interruption does not look
    // for the letter again.
    if (MailManager::Instance().IsMailIDClaimed(100001)) return;
    OpenMailbox(visitor);
    if (visitor.Tap("MailBoxSingleMailEntry")) visitor.Tap("claimButton");
    visitor.Settle();
}

const Life::Row mail({.feature = "Mail",
                      .level = 12,
                      .answers = {{"StorageExpansionMailPopUp", "confirmButton"}},
                      .mustShow = {"MailBoxPanel", "StorageExpansionMailPopUp"},
                      .stations = {{"announced", VisitMap}, {"claimed", TakeWelcomeLetter}},
                      .openScreen = OpenMailbox,
                      .sources = {"MailAttachment"}});

void SignToday(Visitor& visitor) {
    VisitMap(visitor);
    // The calendar usually comes up by itself. It is opened by hand only if today's sign-in is
    // still missing after that, and the claim is then made by the answer in the row below.
    if (GameManager::PlayerData->NeedPopLogin()) visitor.Open("signInBtn", "DailySignInMenu");
    visitor.Settle();
}

const Life::Row signIn({.feature = "SignIn",
                        .answers = {{"DailySignInMenu", "claimButton"}},
                        .mustShow = {"DailySignInMenu"},
                        .stations = {{"claimed", SignToday}},
                        .sources = {"DailyReward"}});

const DateTime DayOfReturn = DateTime::Of(2026, 5, 10, 12);

const Life::Row returningGift({.feature = "ReturningGift",
                               .answers = {{"ReturningPlayerPanel", "claimBtn"}},
                               .mustShow = {"ReturningPlayerPanel"},
                               .stations = {{"claimed",
                                             [](Visitor& visitor) {
                                                 // The clock is moved only if the day is still ahead.
                                                 // When the station is repeated after an interruption
                                                 // the player is back already, and a second absence
                                                 // would change what is tested.
                                                 if (visitor.Now() < DayOfReturn)
                                                     visitor.ComeBackAt(DayOfReturn);
                                                 VisitMap(visitor);
                                             }}},
                               .sources = {"ReturningPlayer"}});

const Life::Row christmas({.feature = "DatedGifts",
                           .begin = DateTime::Of(2026, 12, 26, 12),
                           .answers = {{"Christmas2026PopUp", "confirmButton"}},
                           .mustShow = {"Christmas2026PopUp"},
                           .stations = {{"claimed", VisitMap}},
                           .sources = {"Christmas2026Gift"}});

void OpenSale(Visitor& visitor) {
    visitor.GoToMap();
    // Checked before the panel is opened, so that a sale that does not run fails with its own
    // reason and not with a missing entrance.
    Require(BubbleSale::Get().IsRunning(), "bubbles do not cost less");
    visitor.Open("BubbleSaleEntrance", "BubbleSalePanel");
}

// The sale pays nothing; what must last is that the player is booked for its rows.
Life::Amounts IsBookedForTheSale(const Life::Amounts&) {
    // A booking that was lost gives an empty list, which then differs from the one booked before.
    if (DTBubbleSale::SkipSchedule(0)) return {};
    return {{"booked", 1}};
}

const Life::Row bubbleSale({.feature = "BubbleSale",
                            .atlases = {"WashingAtlas"},
                            .begin = DateTime::Of(2027, 1, 17, 12),
                            .end = DateTime::Of(2027, 1, 18, 16),
                            .mustShow = {"BubbleSalePanel"},
                            .stations = {{"announced", OpenSale}},
                            .openScreen = OpenSale,
                            .isOver = [] { return !BubbleSale::Get().IsRunning(); },
                            .measure = IsBookedForTheSale,
                            .schedule = {"DTBubbleSale", "bubbleSaleSchedules"}});

// ---- Achievements pay nothing: what must last is what the platform was told.

int completedAchievements = 0;

// The level is raised on the board and half a second is left for the report to go out. Only then
// is the platform asked, and another half second is left for its answer, as the list comes through
// a callback.
void ReachLevelFifteen(Visitor& visitor) {
    visitor.GoToBoard();
    GameManager::PlayerData->SetAnimLevel(15);
    visitor.game.Pass(0.5);
    Services::Get().games->ListAchievements(
        Always([](const std::optional<GamesClient::Achievements>& all) {
            // A failed request has no value and throws here, so it cannot pass for a player
            // without achievements. Only entries marked as completed are counted.
            completedAchievements = static_cast<int>(std::ranges::count_if(
                all.value(), [](const auto& achievement) { return achievement.second; }));
        }));
    visitor.game.Pass(0.5);
}

const Life::Row achievements({.feature = "Achievements",
                              .level = 5,
                              .stations = {{"earned", ReachLevelFifteen}},
                              .measure = [](const Life::Amounts&) -> Life::Amounts {
                                  // Returns the last answer of the platform, which
                                  // ReachLevelFifteen left behind. Nothing is asked anew here.
                                  return {{"completed", completedAchievements}};
                              }});

// ---- Dormant ones

// The game does not plug its popups in, and nothing starts such an event yet.
void PlugInStageReward() {
    auto& content = CustomContentBehaviourCollection::Instance();
    // The popup is looked for by its type first, so that arranging the life again does not plug it
    // in twice.
    for (const auto* popup : content.GetBehaviourSet<GeneralMainBoardPopupBehaviour>())
        if (popup->Type() == ProcessType::LimitedStageRewardStartPopup) return;
    LimitedStageRewardBehaviours::GetCustomContentBehaviour(content);
}

LimitedStageRewardModelData& StageReward() {
    return LimitedStageRewardModel::Instance().Data;
}

// Writes the event straight into the model as one that starts now and lasts 24 hours, or 86400
// seconds. It is saved so that a restart finds it, and one frame lets the game notice it.
void RunStageRewardForADay(Visitor& visitor) {
    visitor.GoToBoard();
    StageReward().currentID = 1;
    StageReward().StartTimeStamp = TimeUtil::GetRecentTimeStampInSeconds();
    StageReward().ActivityDuration = 24 * 3600;
    LimitedStageRewardModel::Instance().SaveToLocal();
    visitor.game.Frame();
}

// The settlement panel is due when the day is over, so the life has to reach beyond the end of the
// event that its second station starts.
const Life::Row stageReward(
    {.feature = "StageReward",
     .end = DateTime::Of(2026, 5, 5, 13),
     .level = 30,
     .wave = 40,
     .arrange = PlugInStageReward,
     .mustShow = {"LimitedStageRewardStartPanel", "LimitedStageRewardSettlementPanel"},
     .stations = {{"announced", [](Visitor& visitor) { visitor.GoToBoard(); }},
                  {"started", RunStageRewardForADay}},
     .measure = [](const Life::Amounts&) -> Life::Amounts {
         // There is no reward to count, so what has to last is the number of the event.
         return {{"event", StageReward().currentID}};
     }});

int matchedPlayers = 0;

void FindATeam(Visitor& visitor) {
    // Set back at the start, or the result of an earlier run would end the loop before the first
    // attempt.
    matchedPlayers = 0;
    visitor.GoToMap();
    // Tries three times at most and stops as soon as one name was found.
    for (int attempt = 0; attempt < 3 && matchedPlayers == 0; ++attempt) {
        if (OfferLives::Show(visitor, "TwoVTwoContestOpenMenu") &&
            visitor.Open("confirmButton", "TwoVTwoContestMainMenu")) {
            // The reels need time to stop. Read too early, they would still show their
            // placeholders.
            visitor.game.Pass(2.5);
            // The menu may be used without asking for null, since the condition above has just
            // seen it open.
            const auto& match = *Visitor::FindShown<TwoVTwoContestMainMenu>()->matchRoot;
            for (const auto& reel : {match.playerSlot, match.teamerSlot})
                matchedPlayers += reel->nameText->GetText() != reel->PlaceholderName;
        }
        visitor.Settle();
    }
}

const Life::Row twoVersusTwo({.feature = "TwoVersusTwo",
                              .mustShow = {"TwoVTwoContestOpenMenu", "TwoVTwoContestMainMenu"},
                              .stations = {{"matched", FindATeam}},
                              .measure = [](const Life::Amounts&) -> Life::Amounts {
                                  // Passes on what FindATeam counted last, since the names can
                                  // only be read while the menu is open.
                                  return {{"matched players", matchedPlayers}};
                              }});
}  // namespace
