#include "events/excavation/ExcavationCollection.h"

#include <algorithm>

#include "events/excavation/ExcavationActivityModel.h"
#include "events/kit/board/EventCountdown.h"
#include "events/kit/collection/CollectionAreaBase.h"
#include "framework/core/GameManager.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF_AFTER(ExcavationActivityCollectionPanel, CollectionPanelBase, countdownTimer)

namespace {
using Entrance = ExcavationCollectionEntrance;
using Book = ExcavationActivityCollectionPanel;
using Slot = ExcavationCollectionSlot;

ExcavationActivityModel& Model() {
    return ExcavationActivityModel::Instance();
}

std::string NameOf(const ExcavationRewardInfo& series) {
    std::string term;
    for (const char letter : series.locale)
        term += letter == '#' ? Model().CurrentSuffix() : std::string(1, letter);
    return term;
}
}  // namespace

// ---- The button

CommonEventType Entrance::RefreshTrigger() const {
    return CommonEventType::ExcavationBoardCollectionStatusChanged;
}

std::string Entrance::CollectionPanelName() const {
    return "ExcavationActivityCollectionPanel" + Model().CurrentSuffix();
}

int Entrance::GetTotalCount() const {
    return static_cast<int>(Model().CollectionPropIDs().size());
}

int Entrance::GetCurrentCount() const {
    return Model().FoundCount();
}

bool Entrance::ShowRedPoint() const {
    return std::ssize(Model().Data.itemRewardTaken) < Model().FoundCount();
}

// ---- The book

void Book::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    EventCountdown::Start(*countdownTimer, Model().EndTime());
    CollectionPanelBase::OnInit(group, ready, userData);
}

void Book::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    CollectionPanelBase::OnUpdate(elapseSeconds, realElapseSeconds);
    countdownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
}

void Book::OnRelease() {
    countdownTimer->OnReset();
    GameManager::Event->Fire(CommonEventType::ExcavationBoardCollectionStatusChanged);
    CollectionPanelBase::OnRelease();
}

std::vector<CollectionInfoPackage> Book::GetAllCollectionInfos() const {
    std::vector<CollectionInfoPackage> areas;
    for (const ExcavationRewardInfo* series : Model().Series())
        areas.push_back({series->Rewards(), series->SeriesContentIDList(), NameOf(*series)});
    return areas;
}

int Book::GetCollectedItemNum() const {
    return static_cast<int>(Model().Data.itemRewardTaken.size());
}

std::optional<MergeItemData> Book::GetFinalRewardIconItemData() const {
    const ExcavationRewardInfo* whole =
        Model().GetRewardInfo(ExcavationRewardInfo::WholeCollection);
    if (!whole || whole->Rewards().empty()) return std::nullopt;
    return whole->Rewards().front();
}

bool Book::TryClaimGroupReward() {
    return Model().TryClaimGroupCollectionReward();
}

bool Book::TryClaimFinalReward() {
    return Model().TryClaimFinalCollectionReward();
}

// ---- Its slots

bool Slot::PropIsCollected(int propID) const {
    return Model().GetPropIsCollected(propID);
}

bool Slot::RewardIsCollected(int propID) const {
    return Model().GetPropRewardCollected(propID);
}

bool Slot::TryClaimPropRewardIsCollected(int propID) {
    return Model().MarkPropRewardAsCollected(propID);
}

MergeItemData Slot::Gift() const {
    for (const ExcavationRewardInfo* series : Model().Series()) {
        const std::vector<int> finds = series->SeriesContentIDList();
        const auto place = std::ranges::find(finds, PropID());
        if (place != finds.end() && (place - finds.begin()) % 2 == 0)
            return MergeItemData::EnergyItemData(1);
    }
    return MergeItemData::AccelerateItemData(1);
}
