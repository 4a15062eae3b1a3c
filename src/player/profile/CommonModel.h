// The player's settings and profile. Setters mark the record only when the value differs.
#pragma once

#include "player/saves/BaseModel.h"

// The values here are those of a new player. Most switches are negative, so false leaves sound,
// music, shaking and hints on.
struct CommonModelData : BaseModelData {
    bool NewPlayer = true;  // until the first day test
    bool HasOpenDebug = false;
    bool IsAudioMuted = false;
    bool IsMusicMuted = false;
    bool IsShakeMuted = false;
    bool IsHintDisabled = false;
    bool IsKidMode = false;
    int Music = 1;
    int HeadPortrait = 0;
    int HeadPortraitFrame = 0;
    std::string Language;  // the name of a Language
    std::string PlayerName;
    bool IsSetPlayerName = false;  // by the player or by a sign-in
    bool IsShowSettingRedPoint = true;
    bool IsShowHeadPortraitRedPoint = true;
    bool IsShowChangeImageRedPoint = true;
    bool IsShowChangeImageToggleRedPoint = true;
    bool IsCanSaveDataToService = false;
    HAS_FIELDS
};

// Data is public, but a value written to it directly is not marked for saving; go through a setter
// or call SaveToLocal afterwards.
class CommonModel : public BaseModel<CommonModel, CommonModelData> {
public:
    // DateModel clears this when it begins the first day and stamps FirstLoginDate then. Setting
    // it to true again makes the next begun day overwrite that date.
    void SetNewPlayer(bool isNewPlayer) { Change(Data.NewPlayer, isNewPlayer); }
    void SetOpenDebug(bool isOpenDebug) { Change(Data.HasOpenDebug, isOpenDebug); }
    void SetLanguage(const std::string& language) { Change(Data.Language, language); }
    void SetAudioMuted(bool isMuted) { Change(Data.IsAudioMuted, isMuted); }
    void SetMusicMuted(bool isMuted) { Change(Data.IsMusicMuted, isMuted); }
    void SetShakeMuted(bool isMuted) { Change(Data.IsShakeMuted, isMuted); }
    void SetHintDisabled(bool isDisabled) { Change(Data.IsHintDisabled, isDisabled); }
    // Sets IsKidMode itself: true turns the mode on.
    void SetKidMuted(bool isMuted) { Change(Data.IsKidMode, isMuted); }
    void SetMusicIndex(int musicIndex) { Change(Data.Music, musicIndex); }
    void SetHeadPortrait(int id) { Change(Data.HeadPortrait, id); }
    void SetHeadPortraitFrame(int id) { Change(Data.HeadPortraitFrame, id); }
    // Leaves IsSetPlayerName as it is, so a name can be filled in without counting as chosen;
    // RecordPlayerNameInput is the separate call for that.
    void SetPlayerName(const std::string& playerName) { Change(Data.PlayerName, playerName); }
    void SetIsShowSettingRedPoint(bool on) { Change(Data.IsShowSettingRedPoint, on); }
    void SetIsShowHeadPortraitRedPoint(bool on) { Change(Data.IsShowHeadPortraitRedPoint, on); }
    void SetIsShowChangeImageRedPoint(bool on) { Change(Data.IsShowChangeImageRedPoint, on); }
    void SetIsShowChangeImageToggleRedPoint(bool on) {
        Change(Data.IsShowChangeImageToggleRedPoint, on);
    }
    // Goes one way only: no setter here takes the mark back.
    void RecordPlayerNameInput() { Change(Data.IsSetPlayerName, true); }
};
