// The device and the cloud hold different saves: the player looks at both and chooses.
//
//   panel.SetControlls(cloudSave, ownSave, On(...use the cloud's...), On(...upload the own...));
#pragma once

#include <cstdint>
#include <string>

#include "ui/PopupMenuForm.h"

class CountdownTimer;
class DelayButton;
class Image;
class LocalizedText;
class Text;

// What tells one save from another.
struct SyncAccountDataBriefData {
    int playerExp = 0;
    std::int64_t timeStamp = 0;  // Unix seconds
    int coinNum = 0;
    int diamondNum = 0;
    int DecorationAreaID = 0;
    int DecorateItemID = 0;  // the area's number, then three digits for the step within it
    std::string version;
};

// One save, with a button to take it.
class SyncAccountDataItem : public Component {
public:
    Ref<Text> timeText, playerLevelText, coinNumText, diaNumText, decorationProgressText;
    Ref<Image> playerEXPFillImage;
    Ref<LocalizedText> placeText, decorationAreaLocalize;
    Ref<DelayButton> useThisDataButton;
    HAS_FIELDS
    // The own save is as old as this moment.
    void ApplyInfo(const SyncAccountDataBriefData& save, bool isLocal, Action<> chosen);
};

class SyncAccountDataPanel : public PopupMenuForm {
public:
    Ref<DelayButton> closeButton;
    Ref<SyncAccountDataItem> localDataItem, serverDataItem;
    HAS_FIELDS
    // The panel closes by itself when the own save was chosen; whoever brings the cloud's closes
    // it.
    void SetControlls(const SyncAccountDataBriefData& serverData,
                      const SyncAccountDataBriefData& localData, Action<> useServerData,
                      Action<> useLocalData, Action<> closedWithoutChoice = {});
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;

private:
    void AskToConfirm(const SyncAccountDataBriefData& save, bool isLocal);
    void Choose(bool isLocal);
    void OnHidden();
    Action<> useServer, useLocal, closed;
};

// Are you sure? The answer has to wait 3 seconds.
class SyncAccountConfirmPanel : public PopupMenuForm {
public:
    Ref<DelayButton> closeButton, cancelButton;
    Ref<SyncAccountDataItem> dataItem;
    Ref<Transform> grayButton;  // covers the button meanwhile
    Ref<CountdownTimer> countdownTimer;
    HAS_FIELDS
    void SetControlls(const SyncAccountDataBriefData& save, bool isLocal, Action<> confirmed);
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;
};
