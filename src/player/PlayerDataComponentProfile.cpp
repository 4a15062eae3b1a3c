// Settings, name and portraits.
#include "engine/base/Chance.h"
#include "engine/base/Format.h"
#include "framework/events/EventComponent.h"
#include "player/PlayerDataComponent.h"
#include "player/PlayerHooks.h"
#include "player/items/ItemModel.h"
#include "player/profile/CommonModel.h"
#include "player/profile/DTUserPortrait.h"
#include "player/profile/DateModel.h"

namespace {
constexpr int FirstPortrait = 100000;  // lower ids are none
// Has to be at least FirstPortrait, or the default would itself count as none.
constexpr int DefaultPortrait = 100001;

CommonModel& Common() {
    return CommonModel::Instance();
}
// Derived from the list of unseen portraits rather than stored as a flag, so it turns false by
// itself once the list is empty. The settings and head portrait red points both build on it.
bool HasNewPortrait() {
    return !ItemModel::Instance().Data.portraitRedPointIDList.empty();
}
}  // namespace

DateTime PlayerDataComponent::GetFirstDateTime() const {
    return DateModel::Instance().Data.FirstLoginDate;
}

// Not const, because the first read may write. An empty name is replaced by a made-up one and
// stored, so that later reads give the same name instead of drawing again. D3 pads the number to
// three digits: a drawn 7 becomes "User007". RecordPlayerNameInput is not called for it, as the
// player has typed nothing.
std::string PlayerDataComponent::GetPlayerName() {
    if (Common().Data.PlayerName.empty())
        Common().SetPlayerName(Format("User{0:D3}", Chance::Range(0, 1000)));
    return Common().Data.PlayerName;
}
// Stores the name only. That the player has entered one is recorded by the separate
// RecordSetPlayerName, which the caller has to add where it applies.
void PlayerDataComponent::SetPlayerName(const std::string& name) {
    Common().SetPlayerName(name);
}
bool PlayerDataComponent::GetRecordSetPlayerName() const {
    return Common().Data.IsSetPlayerName;
}
void PlayerDataComponent::RecordSetPlayerName() {
    Common().RecordPlayerNameInput();
}
// The flag is tested before anything is written, so a name that is already on record as set is not
// replaced by the display name of a login. Otherwise the display name is stored and recorded in
// the same way as one the player entered.
void PlayerDataComponent::SetPlayerNameByLogin(const std::string& displayName) {
    if (Common().Data.IsSetPlayerName) return;
    Common().SetPlayerName(displayName);
    Common().RecordPlayerNameInput();
}

// A read can also write here. An id below 100000, such as 0, is replaced by 100001 through
// SetHeadPortrait, so listeners hear ChangeHeadPortrait from a mere getter.
int PlayerDataComponent::GetHeadPortrait() {
    if (Common().Data.HeadPortrait < FirstPortrait) SetHeadPortrait(DefaultPortrait);
    return Common().Data.HeadPortrait;
}
void PlayerDataComponent::SetHeadPortrait(int id) {
    // Setting the present id again neither stores nor fires, which spares listeners a needless
    // refresh.
    if (id == Common().Data.HeadPortrait) return;
    Common().SetHeadPortrait(id);
    // Comes after the store, so a listener that reads the portrait back gets the new id. Without
    // an event component the change is kept but not announced.
    if (GameManager::Event) GameManager::Event->Fire(CommonEventType::ChangeHeadPortrait);
}
// Only 0 counts as none for a frame; there is no lower bound as there is for portraits. The
// default is stored by way of the setter and is therefore announced, too.
int PlayerDataComponent::GetHeadPortraitFrame() {
    if (Common().Data.HeadPortraitFrame == 0)
        SetHeadPortraitFrame(DTUserPortrait::defaultPortriatFrame);
    return Common().Data.HeadPortraitFrame;
}
void PlayerDataComponent::SetHeadPortraitFrame(int id) {
    if (id == Common().Data.HeadPortraitFrame) return;
    Common().SetHeadPortraitFrame(id);
    // Frame and portrait share one event without any detail, so a listener can't tell which of
    // them changed and has to read both.
    if (GameManager::Event) GameManager::Event->Fire(CommonEventType::ChangeHeadPortrait);
}

bool PlayerDataComponent::UnlockPortraitIDContains(int id) const {
    return ItemModel::Instance().UnlockPortraitIDContains(id);
}
bool PlayerDataComponent::PortraitRedPointIDContains(int id) const {
    return ItemModel::Instance().PortraitRedPointIDContains(id);
}
void PlayerDataComponent::AddUnlockedPortraitID(int id) {
    ItemModel::Instance().AddUnlockedPortraitID(id);
}
void PlayerDataComponent::RemoveAllPortraitRedPointIDOfType(int type) {
    ItemModel::Instance().RemoveAllPortraitRedPointIDOfType(type);
}

// Setting the flag to false does not put the point out while unseen portraits remain. Those have
// to leave the list as well, for which RemoveAllPortraitRedPointIDOfType is the way.
bool PlayerDataComponent::GetIsShowSettingRedPoint() const {
    return HasNewPortrait() || Common().Data.IsShowSettingRedPoint;
}
void PlayerDataComponent::SetIsShowSettingRedPoint(bool on) {
    Common().SetIsShowSettingRedPoint(on);
}
bool PlayerDataComponent::GetIsShowHeadPortraitRedPoint() const {
    return HasNewPortrait() || Common().Data.IsShowHeadPortraitRedPoint;
}
void PlayerDataComponent::SetIsShowHeadPortraitRedPoint(bool on) {
    Common().SetIsShowHeadPortraitRedPoint(on);
}
// Depends on its own flag alone; unseen portraits do not light it, unlike the two points above.
bool PlayerDataComponent::GetIsShowChangeImageRedPoint() const {
    return Common().Data.IsShowChangeImageRedPoint;
}
void PlayerDataComponent::SetIsShowChangeImageRedPoint(bool on) {
    Common().SetIsShowChangeImageRedPoint(on);
}
bool PlayerDataComponent::GetIsShowChangeImageToggleRedPoint() const {
    return Common().Data.IsShowChangeImageToggleRedPoint;
}
void PlayerDataComponent::SetIsShowChangeImageToggleRedPoint(bool on) {
    Common().SetIsShowChangeImageToggleRedPoint(on);
}

std::string PlayerDataComponent::GetLanguage() const {
    return Common().Data.Language;
}
void PlayerDataComponent::SetLanguage(const std::string& language) {
    Common().SetLanguage(language);
}
bool PlayerDataComponent::GetNewPlayer() const {
    return Common().Data.NewPlayer;
}
void PlayerDataComponent::SetNewPlayer(bool on) {
    Common().SetNewPlayer(on);
}
bool PlayerDataComponent::GetHasOpenDebug() const {
    return Common().Data.HasOpenDebug;
}
void PlayerDataComponent::SetHasOpenDebug(bool on) {
    Common().SetOpenDebug(on);
}
bool PlayerDataComponent::GetMusicMuted() const {
    return Common().Data.IsMusicMuted;
}
void PlayerDataComponent::SetMusicMuted(bool on) {
    Common().SetMusicMuted(on);
}
bool PlayerDataComponent::GetAudioMuted() const {
    return Common().Data.IsAudioMuted;
}
void PlayerDataComponent::SetAudioMuted(bool on) {
    Common().SetAudioMuted(on);
}
bool PlayerDataComponent::GetShakeMuted() const {
    return Common().Data.IsShakeMuted;
}
// The setting is stored before the handlers run, so one that reads GetShakeMuted agrees with the
// value it was handed. They run on each call, even when the value is the same as before.
void PlayerDataComponent::SetShakeMuted(bool on) {
    Common().SetShakeMuted(on);
    RunHooks(VibrationHandlers(), on);
}
bool PlayerDataComponent::GetIsHintDisabled() const {
    return Common().Data.IsHintDisabled;
}
void PlayerDataComponent::SetIsHintDisabled(bool on) {
    Common().SetHintDisabled(on);
}
bool PlayerDataComponent::GetKidMode() const {
    return Common().Data.IsKidMode;
}
// The value is handed on as it is, not inverted, although the setter speaks of muting.
void PlayerDataComponent::SetKidMode(bool on) {
    Common().SetKidMuted(on);
}
int PlayerDataComponent::GetMusic() const {
    return Common().Data.Music;
}
void PlayerDataComponent::SetMusic(int index) {
    Common().SetMusicIndex(index);
}
