// The device and the cloud hold different saves: the player looks at both and chooses.
//
//   panel.SetControlls(cloudSave, ownSave, On(...use the cloud's...), On(...upload the own...));
#pragma once

#include "account/cloud/SyncAccountDataBriefData.h"
#include "ui/popups/PopupMenuForm.h"

class CountdownTimer;
class DelayButton;
class Image;
class LocalizedText;
class Text;

// One save, with a button to take it.
class SyncAccountDataItem : public Component {
public:
    Ref<Text> timeText, playerLevelText, coinNumText, diaNumText, decorationProgressText;
    Ref<Image> playerEXPFillImage;
    Ref<LocalizedText> placeText, decorationAreaLocalize;
    Ref<DelayButton> useThisDataButton;
    HAS_FIELDS
    // The own save's time is the moment until which it was played.
    void ApplyInfo(const SyncAccountDataBriefData& save, bool isLocal, Action<> chosen);
};

class SyncAccountDataPanel : public PopupMenuForm {
public:
    Ref<DelayButton> closeButton;
    Ref<SyncAccountDataItem> localDataItem, serverDataItem;
    HAS_FIELDS
    // The panel closes by itself when the own save was chosen; whoever brings the cloud's closes
    // it. `closed` runs at the end, with and without a choice.
    void SetControlls(const SyncAccountDataBriefData& serverData,
                      const SyncAccountDataBriefData& localData, Action<> useServerData,
                      Action<> useLocalData, Action<> closedAction = {});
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
