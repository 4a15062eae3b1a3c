#include "map/MapTopPanelManager.h"

#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/ProcessComponent.h"
#include "merge/board/model/MergeModel.h"
#include "player/PlayerDataComponent.h"
#include "player/cloud/FirebaseServiceUtil.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(MapTopPanelManager, UIForm, playButton, Setting_Btn, SettingRedPoint_Obj,
                illustrationBtn, illustrationRedPoint)

namespace {
constexpr int SyncDataPriority = 8000;

// With the copy that was fetched on the way here: asks when another device has played meanwhile.
void QueueSyncData() {
    ProcessComponent& steps = *GameManager::Process;
    if (!FirebaseServiceUtil::Instance().IsSignedIn() ||
        steps.GetProcessInfo(ProcessType::SyncData))
        return;
    steps.Register(ProcessType::SyncData, SyncDataPriority, [] {
        FirebaseServiceUtil::Instance().AnalyzeServerSaveData(
            true, [] { GameManager::Process->EndProcess(ProcessType::SyncData); });
    });
    steps.ExecuteProcess();
}
}  // namespace

void MapTopPanelManager::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    GameManager::Event->Subscribe<CommonEventArgs>(
        On(Showing(), [this](const CommonEventArgs& event) {
            if (event.Type == CommonEventType::OnIllustrationRewardClaimed)
                UpdateIllustrationBtnRedpointState();
        }));
    CenterForm::OnInit(group, ready, userData);
}

void MapTopPanelManager::OnShow(const ShowAction& shown, const Value& userData) {
    playButton->OnInit([] { GameManager::UI->ShowUIFormWithGlobalMask("MergeMainBoard"); });
    Setting_Btn->OnInit(On(this, &MapTopPanelManager::OpenSettings));
    RefreshSettingRedPoint();
    MergeModel::Instance().CheckGeneratorStorageAtMap();
    illustrationBtn->OnInit(
        [] { GameManager::UI->ShowUIFormWithGlobalMask("MergePropIllustrationMenu"); });
    UpdateIllustrationBtnRedpointState();
    CenterForm::OnShow(shown, userData);
    QueueSyncData();
}

void MapTopPanelManager::OpenSettings() {
    GameManager::PlayerData->SetIsShowSettingRedPoint(false);
    RefreshSettingRedPoint();
    GameManager::UI->ShowUIFormWithGlobalMask(
        "MapSettingMenuPanel", On(this, [this](UIForm& menu) {
            menu.onHideCompleteAction.Append(On(this, &MapTopPanelManager::RefreshSettingRedPoint));
        }));
}

void MapTopPanelManager::RefreshSettingRedPoint() {
    SettingRedPoint_Obj->SetActive(GameManager::PlayerData->GetIsShowSettingRedPoint());
}

void MapTopPanelManager::OnEscapeBtnClicked() {
    GameManager::UI->ShowUIFormWithGlobalMask("TopSureQuitPanel");
}

void MapTopPanelManager::UpdateIllustrationBtnRedpointState() {
    illustrationRedPoint->SetActive(GameManager::PlayerData->ShowIllustrationRedPoint());
}
