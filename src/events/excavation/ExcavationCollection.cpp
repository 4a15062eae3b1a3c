/*
 * Answers what the shared collection button, book and slot classes ask about the excavation by
 * passing each question to the one excavation model. Nothing is kept here, so a count or a claim
 * shows the model's state at the time of the call. The button and the book are tied together by
 * one event: the book fires it on closing, and the button names it as its refresh trigger. Claims
 * go to the model too, and its result is handed back unchanged.
 */
#include "events/excavation/ExcavationCollection.h"

#include <algorithm>

#include "events/excavation/ExcavationActivityModel.h"
#include "events/kit/collection/CollectionAreaBase.h"
#include "framework/core/GameManager.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"

namespace {
using Entrance = ExcavationCollectionEntrance;
using Book = ExcavationActivityCollectionPanel;
using Slot = ExcavationCollectionSlot;

ExcavationActivityModel& Model() {
    return ExcavationActivityModel::Instance();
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
    // Compares gifts taken with finds made: 5 finds and 3 gifts taken show the badge, 5 and 5 do
    // not.
    return std::ssize(Model().Data.itemRewardTaken) < Model().FoundCount();
}

// ---- The book

void Book::OnRelease() {
    // The same event the button returns from RefreshTrigger, so gifts claimed in the book can
    // reach its badge.
    GameManager::Event->Fire(CommonEventType::ExcavationBoardCollectionStatusChanged);
    CollectionPanelBase::OnRelease();
}

std::int64_t Book::EndTime() const {
    return Model().EndTime();
}

std::vector<CollectionInfoPackage> Book::GetAllCollectionInfos() const {
    std::vector<CollectionInfoPackage> areas;
    for (const ExcavationRewardInfo* series : Model().Series())
        areas.push_back({series->Rewards(), series->SeriesContentIDList(),
                         Model().SkinnedTerm(series->locale)});
    return areas;
}

int Book::GetCollectedItemNum() const {
    return static_cast<int>(Model().Data.itemRewardTaken.size());
}

std::optional<MergeItemData> Book::GetFinalRewardIconItemData() const {
    const ExcavationRewardInfo* whole =
        Model().GetRewardInfo(ExcavationRewardInfo::WholeCollection);
    // A missing row and a row without rewards both give no icon, so front() is not called on an
    // empty list.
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
        // Places count from 0, so the first and third finds of a series give energy and the second
        // a speed-up card. A prop that is in no series gets the card as well.
        if (place != finds.end() && (place - finds.begin()) % 2 == 0)
            return MergeItemData::EnergyItemData(1);
    }
    return MergeItemData::AccelerateItemData(1);
}
