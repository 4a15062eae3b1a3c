// What a prop keeps: its line in a board's text and in the storage.
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/util/Split.h"
#include "framework/util/WholeNumber.h"
#include "merge/props/PropLogic.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"

namespace {
std::int64_t Today() {
    return TimeUtil::GetRecentTimeStampInSeconds() / TimeUtil::SECONDS_PER_DAY;
}

// Lists whose entries may be empty.
std::vector<std::string> Entries(const std::string& text) {
    std::vector<std::string> entries;
    for (const std::string_view piece : Split(text, ';')) entries.emplace_back(piece);
    return entries;
}
template <class T>
std::string Join(const std::vector<T>& entries) {
    std::string text;
    for (std::size_t i = 0; i < entries.size(); ++i) {
        if (i) text += ';';
        if constexpr (std::is_same_v<T, std::string>) {
            text += entries[i];
        } else {
            text += std::to_string(entries[i]);
        }
    }
    return text;
}

// What began cannot have begun in the future: the wait would never end.
void ReadStart(const PropSavedData& saved, std::string_view key, std::int64_t& start) {
    // A generator that was merged in the storage has a date here: its refill begins anew.
    if (saved.GetData(key).find('-') != std::string::npos) return;
    saved.Read(key, start);
    start = std::min(start, TimeUtil::GetRecentTimeStampInSeconds());
}

bool IsKnownProp(const std::string& text, int& id) {
    try {
        id = ReadWholeNumber(text);
    } catch (const std::exception&) {
        return false;
    }
    const auto* props = TableOf<DTMergePropData>();
    return props && props->GetDataRow(id, true);
}
}  // namespace

PropSavedData PropLogic::Save() const {
    PropSavedData saved;
    const auto set = [&saved](std::string_view key, std::int64_t value) {
        saved.SetData(key, value);
    };
    const bool hasUses = propData->propType != PropType::DefaultProp_1;
    set("ID", propId);
    set("BTH", birthday);
    if (!randomSeed.empty()) saved.SetData("RAND", randomSeed);
    if (IsFrozenProp()) set("FPBT", frozenPropBreakTimestamp);
    if (hasUses) set("CMC", curManualCapacity);
    if (GetRestoreManualPropSeconds() > 0) set("LMRT", startRestoreManualPropTimeStamp);
    if (hasUses) {
        set("EMC", extraManualCapacity);
        set("CAC", curAutoCapacity);
    }
    if (GetRestoreAutoPropSeconds() > 0) set("LART", startRestoreAutoPropTimeStamp);
    if (isInBubble) {
        saved.SetData("IIB", "True");
        set("BBT", bubbleBreakTimeStampInSeconds);
        if (isGuideBubble) saved.SetData("IGB", "True");
        if (isBubbleBought) saved.SetData("IBB", "True");
        if (isCheaperBubble > 0) {
            set("ICB", isCheaperBubble);
            set("IFDB", isForceDiscountBubble);
        }
    }
    if (unlockSeconds > 0) {
        set("SU", startUnlock);
        if (startUnlock) set("SUT", startUnlockTimeStamp);
    }
    if (propData->IsCookingInstrument()) SaveCooking(saved);
    if (isSmallBoardBubble) {
        saved.SetData("ISBB", "True");
        saved.SetData("CMID", smallBoardBubbleContentMID.ToSaveDataString());
    }
    if (!notYetGetRewardList.empty()) {
        std::string rewards;
        for (auto& item : notYetGetRewardList)
            rewards += (rewards.empty() ? "" : ";;") + item.ToSaveDataString();
        saved.SetData("NYGRL", rewards);
    }
    return saved;
}

void PropLogic::SaveCooking(PropSavedData& saved) const {
    if (!containingMaterialList.empty()) {
        saved.SetData("CML", Join(containingMaterialList));
        const auto& extras = containingMaterialExtraDataStringList;
        if (std::ranges::any_of(extras, [](auto& extra) { return !extra.empty(); }))
            saved.SetData("CMLE", Join(extras));
        if (!containingMaterialBirthdayStringList.empty())
            saved.SetData("CMLB", Join(containingMaterialBirthdayStringList));
    }
    saved.SetData("SCTS", startCookingTimeStampInSeconds);
}

void PropLogic::Load(const PropSavedData& saved) {
    saved.Read("BTH", birthday);
    if (birthday == 0) birthday = Today();
    saved.Read("FPBT", frozenPropBreakTimestamp);
    saved.Read("CMC", curManualCapacity);
    ReadStart(saved, "LMRT", startRestoreManualPropTimeStamp);
    saved.Read("EMC", extraManualCapacity);
    if (saved.HasData("RAND")) randomSeed = saved.GetData("RAND");
    saved.Read("CAC", curAutoCapacity);
    saved.Read("IIB", isInBubble);
    saved.Read("BBT", bubbleBreakTimeStampInSeconds);
    saved.Read("IGB", isGuideBubble);
    saved.Read("IBB", isBubbleBought);
    saved.Read("ICB", isCheaperBubble);
    saved.Read("IFDB", isForceDiscountBubble);
    ReadStart(saved, "LART", startRestoreAutoPropTimeStamp);
    if (unlockSeconds > 0) {
        if (saved.HasData("SU")) startUnlock = saved.GetData("SU") == "1";
        if (startUnlock) ReadStart(saved, "SUT", startUnlockTimeStamp);
    }
    if (saved.HasData("CML")) LoadMaterials(saved);
    ReadStart(saved, "SCTS", startCookingTimeStampInSeconds);
    // What no recipe makes any more would never be ready, and its materials never come out.
    if (!recentEffectiveRecipe) startCookingTimeStampInSeconds = 0;
    saved.Read("ISBB", isSmallBoardBubble);
    if (saved.HasData("CMID"))
        smallBoardBubbleContentMID = MergeItemData::FromSaveDataString(saved.GetData("CMID"));
    if (saved.HasData("NYGRL")) LoadRewards(saved.GetData("NYGRL"));
}

void PropLogic::LoadMaterials(const PropSavedData& saved) {
    const auto ids = Entries(saved.GetData("CML"));
    auto extras = Entries(saved.GetData("CMLE"));
    auto birthdays = Entries(saved.GetData("CMLB"));
    if (extras.size() != ids.size()) extras.assign(ids.size(), "");
    if (birthdays.size() != ids.size()) birthdays.assign(ids.size(), std::to_string(Today()));

    containingMaterialList.clear();
    containingMaterialExtraDataStringList.clear();
    containingMaterialBirthdayStringList.clear();
    for (std::size_t i = 0; i < ids.size(); ++i) {
        int id = 0;
        if (!IsKnownProp(ids[i], id)) {
            Log::Error("The instrument {0} loses a material that does not exist: \"{1}\"", propId,
                       ids[i]);
            continue;
        }
        containingMaterialList.push_back(id);
        containingMaterialExtraDataStringList.push_back(extras[i]);
        containingMaterialBirthdayStringList.push_back(birthdays[i]);
    }
    CalculateAvailableMaterialListAndRecentEffectiveRecipe();
}

void PropLogic::LoadRewards(std::string_view text) {
    notYetGetRewardList.clear();
    while (!text.empty()) {
        const auto end = text.find(";;");
        const MergeItemData item = MergeItemData::FromSaveDataString(text.substr(0, end));
        if (item.itemNum > 0) notYetGetRewardList.push_back(item);
        text = end == text.npos ? std::string_view() : text.substr(end + 2);
    }
}
