#include "events/gateboard/GateboardCollectionScreens.h"

#include "engine/scene/SceneObject.h"
#include "events/gateboard/DTGateBoardActivitySchedule.h"
#include "events/gateboard/GateboardActivityManager.h"
#include "events/gateboard/GateboardCollection.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "merge/ui/PropIcon.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "ui/GameUIComponent.h"
#include "ui/widgets/PopIn.h"

FIELDS_OF_AFTER(GateBoardCollectionSlot, CollectionSlotBase, redPoint | MayBeMissing)
FIELDS_OF_AFTER(GateboardCollectionDetailPanel, Popup, propNameLocale, propDescLocale, propImg)
FIELDS_OF_AFTER(GateboardNewPropMenu, Popup, rewardImage)

namespace {
GateboardActivityManager& Event() {
    return GateboardActivityManager::Instance();
}

const MergePropData* PropRow(int propID) {
    return TableOf<DTMergePropData>()->GetDataRow(propID, true);
}

bool HasPage(int propID) {
    return PropRow(propID) && !PropRow(propID)->PropName.empty();
}

// In the skin with dogs each level of the chain has a voice.
void Bark(const MergePropData& prop) {
    const GateboardActivityInfo* edition = Event().Edition();
    if (edition && edition->perfabSuffix == "_Dog" && prop.Series == edition->mainPropSeriesID)
        SoundExtension::PlayAudio(Format("merge_bark{0}", prop.Level));
}
}  // namespace

// ---- The button

CommonEventType GateboardCollectionEntrance::RefreshTrigger() const {
    return CommonEventType::GateboardCollectionStatusChange;
}

std::string GateboardCollectionEntrance::CollectionPanelName() const {
    return Event().Themed("GateBoardCollectionPanel");
}

int GateboardCollectionEntrance::GetTotalCount() const {
    return static_cast<int>(Event().Collection().Book().AllProps().size());
}

int GateboardCollectionEntrance::GetCurrentCount() const {
    return Event().Collection().Book().FoundCount();
}

bool GateboardCollectionEntrance::ShowRedPoint() const {
    return !Event().Collection().Book().WaitingGifts().empty();
}

// ---- The book

void GateBoardCollectionPanel::OnRelease() {
    GameManager::Event->Fire(CommonEventType::GateboardCollectionStatusChange);
    CollectionPanelBase::OnRelease();
}

std::int64_t GateBoardCollectionPanel::EndTime() const {
    return Event().EndTime();
}

std::vector<CollectionInfoPackage> GateBoardCollectionPanel::GetAllCollectionInfos() const {
    const GateboardCollection collection = Event().Collection();
    std::vector<CollectionInfoPackage> areas;
    for (const auto& group : collection.Book().Groups())
        areas.push_back({group.rewards, group.props, group.nameTerm});
    return areas;
}

int GateBoardCollectionPanel::GetCollectedItemNum() const {
    return Event().Collection().Book().FoundCount();
}

std::optional<MergeItemData> GateBoardCollectionPanel::GetFinalRewardIconItemData() const {
    const GateboardCollection collection = Event().Collection();
    const auto& rewards = collection.Book().FinalRewards();
    return rewards && !rewards->empty() ? rewards->front() : MergeItemData::EnergyItemData(1);
}

bool GateBoardCollectionPanel::HasAnyClaimableCollectionReward() const {
    return Event().Collection().Book().HasAnythingToClaim();
}

bool GateBoardCollectionPanel::TryClaimGroupReward() {
    return Event().Collection().TryClaimGroupReward();
}

void GateBoardCollectionPanel::OnClaimAll() {
    if (!HasAnyClaimableCollectionReward()) return ShowClaimAllDisabledHint();
    const auto claimed = Event().Collection().TryClaimAllCollectionReward();
    FinishClaimAll({claimed.propIDs, claimed.group || claimed.final, claimed.final});
}

// ---- Its slots

void GateBoardCollectionSlot::OnSpawn(int propId, bool isShowArrow, CollectionAreaBase& area) {
    CollectionSlotBase::OnSpawn(propId, isShowArrow, area);
    ShowRedPoint();
}

void GateBoardCollectionSlot::ShowRedPoint() {
    if (redPoint)
        redPoint->SetActive(PropIsCollected(PropID()) && HasPage(PropID()) &&
                            !GateboardCollection::PropDescIsWatched(PropID()));
}

void GateBoardCollectionSlot::OnClick() {
    if (!PropIsCollected(PropID())) return;
    if (!RewardIsCollected(PropID())) return CollectionSlotBase::OnClick();
    if (!HasPage(PropID())) return;
    GateboardCollection::SetPropDescWatched(PropID());
    ShowRedPoint();
    GameManager::UI->ShowUIFormWithGlobalMask<GateboardCollectionDetailPanel>({}, {}, PropID());
}

bool GateBoardCollectionSlot::PropIsCollected(int propID) const {
    return Event().PropEverGet(propID);
}

bool GateBoardCollectionSlot::RewardIsCollected(int propID) const {
    return Event().Collection().RewardIsCollected(propID);
}

bool GateBoardCollectionSlot::TryClaimPropRewardIsCollected(int propID) {
    return Event().Collection().TryClaimPropRewardIsCollected(propID);
}

std::string GateBoardCollectionSlot::RewardSourceString() const {
    return GateboardCollection::GiftSource;
}

// ---- One prop

void GateboardCollectionDetailPanel::OnOpen(const Value& userData) {
    const MergePropData* prop =
        PropRow(userData.Or(Event().Edition() ? Event().Edition()->basePropID : 0));
    if (!prop) return;
    propNameLocale->SetTerm(prop->PropName);
    propDescLocale->SetTerm(prop->PropDescription);
    propImg->Show(prop->ID);
    Bark(*prop);
}

void GateboardNewPropMenu::OnOpen(const Value& userData) {
    const MergePropData* prop =
        PropRow(userData.Or(Event().Edition() ? Event().Edition()->basePropID : 0));
    if (!prop) return;
    rewardImage->Show(prop->ID);
    PopIn(rewardImage->GetTransform());
    Bark(*prop);
}
