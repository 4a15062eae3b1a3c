/*
 * Keeps the player's saved state current while the game runs. Init refreshes the daily records and
 * then opens the gate that the frame work, the saves and the sync on leaving wait for. Each frame
 * first tests for a new day, then looks for a day that passed in sleep, then advances the cloud
 * sync timer. The rest reads and writes preferences as text.
 */
#include "player/PlayerDataComponent.h"

#include "engine/base/Guard.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Engine.h"
#include "engine/services/Preferences.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "player/PlayerHooks.h"
#include "player/fronts/BehaviourRecords.h"
#include "player/fronts/CloudSaveFront.h"
#include "player/profile/CommonModel.h"
#include "player/profile/DateModel.h"
#include "player/saves/SaveDataUtil.h"

namespace {
constexpr double AutoSaveInterval = 600;
// Frames as long as these were no frames: the device slept.
constexpr double LongFrame = 60;
constexpr double VeryLongFrame = 3600;
}  // namespace

void PlayerDataComponent::WhenCreated() {
    GameFrameworkComponent::WhenCreated();
    App::SetLastWork(On(this, &PlayerDataComponent::Save));
    App::paused.Add(On(this, [this](bool isAway) {
        if (isAway) OnLeaving();
    }));
    App::quitting.Add(On(this, &PlayerDataComponent::OnLeaving));
}

void PlayerDataComponent::Init() {
    Safely("refreshing the player's records", [&] { RefreshPlayerBehavior(); });
    Safely("the day test", [&] {
        DateModel::Instance().RefreshDate(On(this, &PlayerDataComponent::NewDayEvent), true);
    });
    // Set after both refreshes, so that on the first call no save runs before the records were
    // brought up to date.
    isInit = true;
    RunHooks(VibrationHandlers(), GetShakeMuted());
    SoundExtension::MuteMusic(GetMusicMuted());  // a save from the cloud brings its own choice
    SoundExtension::MuteAudio(GetAudioMuted());
}

void PlayerDataComponent::NewDayEvent() {
    RunHooks(NewDayHandlers());
}

void PlayerDataComponent::RefreshPlayerBehavior() {
    BehaviourRecords::Get().Refresh();
}

void PlayerDataComponent::EachFrame() {
    if (!isInit) return;
    const double seconds = Clock::UnscaledDelta();
    // Screens that count down to the end of the day fill themselves anew a frame after it.
    const bool isDayOver = TimeUtil::UtcNow() >= DateModel::Instance().Data.TodayEndTime;
    DateModel::Instance().RefreshDate(On(this, &PlayerDataComponent::NewDayEvent),
                                      isDayOver || seconds > LongFrame);
    CheckHeartBeat(seconds);
    CheckAutoSave(seconds);
}

void PlayerDataComponent::Save() {
    if (isInit) SaveDataUtil::SaveAll();
}

void PlayerDataComponent::OnLeaving() {
    if (isInit) CloudSaveFront::Get().SyncBeforeLeaving();
}

// Tells those who wait on an open screen that a day passed while the device slept.
void PlayerDataComponent::CheckHeartBeat(double seconds) {
    if (seconds <= VeryLongFrame || !GameManager::Event) return;
    // TodayEndTime less one day is when the present day began. Asleep from 15:00 to 17:00, with
    // the day now ending at 16:00 tomorrow, the player fell asleep before today's 16:00, so the
    // event fires.
    const DateTime fellAsleep = TimeUtil::UtcNow().AddSeconds(-std::floor(seconds));
    if (fellAsleep < DateModel::Instance().Data.TodayEndTime.AddDays(-1))
        GameManager::Event->Fire(CommonEventType::HeartBeatFailedAndPassDay);
}

void PlayerDataComponent::CheckAutoSave(double seconds) {
    if (!CloudSaveFront::Get().IsSignedIn()) return;
    // A long absence asks for its own sync and starts the interval anew, so the time slept does
    // not count toward it.
    if (seconds > LongFrame) {
        accumulatedTimeForAutoSave = 0;
        return CloudSaveFront::Get().SyncAfterAbsence();
    }
    accumulatedTimeForAutoSave += seconds;
    // The sync comes once more than 600 seconds have added up; the timer is then cleared for the
    // next interval.
    if (accumulatedTimeForAutoSave <= AutoSaveInterval) return;
    accumulatedTimeForAutoSave = 0;
    CloudSaveFront::Get().SyncInBackground();
}

std::string PlayerDataComponent::Debug_Get_accumulatedTimeForAutoSave() const {
    // The cast drops the fraction: half a second into the interval, 599.5 becomes 599.
    return TimeUtil::TranslateDeltaTimeToString(
        static_cast<std::int64_t>(AutoSaveInterval - accumulatedTimeForAutoSave));
}

std::string PlayerDataComponent::GetString(const std::string& key,
                                           const std::string& fallback) const {
    return Preferences::GetText(key, fallback);
}
void PlayerDataComponent::SetString(const std::string& key, const std::string& text) {
    Preferences::SetText(key, text);
}

// Dates are kept as "2026-05-04 12:00:00".
bool PlayerDataComponent::GetDateTime(const std::string& key, DateTime& date) const {
    std::string text = Preferences::GetText(key);
    std::ranges::replace(text, ' ', 'T');
    // Text that is no valid date gives Never, and the caller then gets false.
    date = DateTime::FromIso(text).value_or(DateModelData::Never);
    return date != DateModelData::Never;
}
void PlayerDataComponent::SetDateTime(const std::string& key, DateTime date) {
    // A date before Never is stored as Never and so reads back as none. The cut to 19 characters
    // keeps 2026-05-04T12:00:00 and drops whatever follows the seconds.
    std::string text = std::max(date, DateModelData::Never).ToIso().substr(0, 19);
    std::ranges::replace(text, 'T', ' ');
    Preferences::SetText(key, text);
}
