/*
 * Lists the stored fields of the player's settings and profile; their order is the stored one, so
 * new fields go last.
 */
#include "player/profile/CommonModel.h"

FIELDS_OF(CommonModelData, NewPlayer, HasOpenDebug, IsAudioMuted, IsMusicMuted, IsShakeMuted,
          IsHintDisabled, IsKidMode, Music, HeadPortrait, HeadPortraitFrame,
          Language | NullWhenEmpty, PlayerName | NullWhenEmpty, IsSetPlayerName,
          IsShowSettingRedPoint, IsShowHeadPortraitRedPoint, IsShowChangeImageRedPoint,
          IsShowChangeImageToggleRedPoint, IsCanSaveDataToService)
