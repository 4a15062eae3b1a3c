// Letters, the calendar and presents: each pays the same whatever happens on the way.
#include "Life.h"
#include "gifts/bubblesale/DTBubbleSale.h"
#include "gifts/mail/MailManager.h"
#include "merge/fronts/BubbleSale.h"
#include "player/PlayerDataComponent.h"

namespace {
// A popup that failed to load comes again at the next visit to the map.
void VisitMap(Visitor& visitor) {
    // The popups come on entering the map, so a player who is there already has to leave it first.
    visitor.GoToBoard();
    visitor.GoToMap();
}

void OpenMailbox(Visitor& visitor) {
    visitor.GoToMap();
    visitor.Open("mailBoxBtn", "MailBoxPanel");
}

void TakeWelcomeLetter(Visitor& visitor) {
    VisitMap(visitor);
    // The letter pays once. When the station is played again, a claimed letter ends it here.
    if (MailManager::Instance().IsMailIDClaimed(100001)) return;
    OpenMailbox(visitor);
    // The claim is tried only if a letter could be tapped.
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
    // The visit may have shown the menu and had it answered already; then nothing is due.
    // Otherwise, as when the popup failed to load, the button on the map leads to the same menu.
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
                                                 // The clock is moved forward only. A player who
                                                 // comes from 1 May is taken to 10 May at noon; one
                                                 // who is there on 11 May keeps his time.
                                                 if (visitor.Now() < DayOfReturn)
                                                     visitor.ComeBackAt(DayOfReturn);
                                                 VisitMap(visitor);
                                             }}},
                               .sources = {"ReturningPlayer"}});

// The visit itself is the whole station: the popup is answered by its confirm button, and its gift
// is looked for under the source named here.
const Life::Row christmas({.feature = "DatedGifts",
                           .begin = DateTime::Of(2026, 12, 26, 12),
                           .answers = {{"Christmas2026PopUp", "confirmButton"}},
                           .mustShow = {"Christmas2026PopUp"},
                           .stations = {{"claimed", VisitMap}},
                           .sources = {"Christmas2026Gift"}});

void OpenSale(Visitor& visitor) {
    visitor.GoToMap();
    // Stops with a plain message if the sale does not run, before the entrance is looked for.
    Require(BubbleSale::Get().IsRunning(), "bubbles do not cost less");
    visitor.Open("BubbleSaleEntrance", "BubbleSalePanel");
}

// The sale pays nothing; what must last is that the player is booked for its rows.
Life::Amounts IsBookedForTheSale(const Life::Amounts&) {
    // The amounts handed in are not used. A skipped first schedule gives an empty result, any
    // other gives one "booked", so a lost booking shows up like a lost prize.
    if (DTBubbleSale::SkipSchedule(0)) return {};
    return {{"booked", 1}};
}

// Runs for 28 hours, from noon to 16:00 on the next day. It names no sources, since nothing is
// paid, and is measured by the booking instead.
const Life::Row bubbleSale({.feature = "BubbleSale",
                            .begin = DateTime::Of(2027, 1, 17, 12),
                            .end = DateTime::Of(2027, 1, 18, 16),
                            .mustShow = {"BubbleSalePanel"},
                            .stations = {{"announced", OpenSale}},
                            .openScreen = OpenSale,
                            .isOver = [] { return !BubbleSale::Get().IsRunning(); },
                            .measure = IsBookedForTheSale,
                            .schedule = {"DTBubbleSale", "bubbleSaleSchedules"}});
}  // namespace
