// What a prop keeps: its line in a board's text and in the storage.
#include <variant>

#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/util/Split.h"
#include "framework/util/WholeNumber.h"
#include "merge/board/PropKeys.h"
#include "merge/props/PropLogic.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"

namespace {
using Ids = std::vector<int>;
using Texts = std::vector<std::string>;
using Items = std::vector<MergeItemData>;

// Members whose text is not that of their type.
struct Start {  // the moment at which something began
    std::int64_t PropState::*time;
};
// A flag written as 1 or 0, whereas a plain bool member is written as True or False. The wrapper
// gives it a type of its own, by which std::visit finds the right overload.
struct OneOrZero {
    bool PropState::*flag;
};
using Member = std::variant<int PropState::*, std::int64_t PropState::*, bool PropState::*,
                            std::string PropState::*, Ids PropState::*, Texts PropState::*,
                            MergeItemData PropState::*, Items PropState::*, Start, OneOrZero>;

// ---- Which props have a member

bool Every(const PropLogic&) {
    return true;
}
// Ordinary props have no uses to count, so their lines stay short.
bool HasUses(const PropLogic& prop) {
    return prop.propData->propType != PropType::DefaultProp_1;
}
// A refill time of 0 means that the taps do not come back, so there is no start to remember.
bool RefillsTaps(const PropLogic& prop) {
    return prop.GetRestoreManualPropSeconds() > 0;
}
bool RefillsItself(const PropLogic& prop) {
    return prop.GetRestoreAutoPropSeconds() > 0;
}
bool IsInBubble(const PropLogic& prop) {
    return prop.isInBubble;
}
// Despite its name, isCheaperBubble is used as a number here. At 0 both the price and the ordered
// flag are left out.
bool HasBubblePrice(const PropLogic& prop) {
    return prop.isInBubble && prop.isCheaperBubble > 0;
}
// Asked when saving and once more in Load, where it drops an unlocking that no longer applies.
bool MustBeUnlocked(const PropLogic& prop) {
    return prop.unlockSeconds > 0;
}
bool IsInstrument(const PropLogic& prop) {
    return prop.propData->IsCookingInstrument();
}
bool HoldsMaterials(const PropLogic& prop) {
    return IsInstrument(prop) && !prop.containingMaterialList.empty();
}
bool IsRewardBubble(const PropLogic& prop) {
    return prop.isSmallBoardBubble;
}

// ---- The table, in the order of the text. PropKeys.h tells what each key means.

struct Row {
    // One member under one key. The kind of pointer in `member` picks how Writer and Reader treat
    // it.
    PropKeys::Key key;
    Member member;
    // Asked when saving only. Loading goes by whether the text has the key.
    bool (*isKept)(const PropLogic& prop);
};
// Saving and loading walk through this same table, so a new member needs one row and cannot be
// written without being read. The order of the rows is also the order in which Load reads them.
constexpr Row Rows[] = {
    {PropKeys::Birthday, &PropState::birthday, Every},
    {PropKeys::RandomSeed, &PropState::randomSeed,
     [](const PropLogic& prop) { return !prop.randomSeed.empty(); }},
    {PropKeys::IceBreaks, &PropState::frozenPropBreakTimestamp,
     [](const PropLogic& prop) { return prop.IsFrozenProp(); }},

    {PropKeys::TapUses, &PropState::curManualCapacity, HasUses},
    {PropKeys::TapRefillStart, Start{&PropState::startRestoreManualPropTimeStamp}, RefillsTaps},
    {PropKeys::ExtraUses, &PropState::extraManualCapacity, HasUses},
    {PropKeys::AutoUses, &PropState::curAutoCapacity, HasUses},
    {PropKeys::AutoRefillStart, Start{&PropState::startRestoreAutoPropTimeStamp}, RefillsItself},

    {PropKeys::IsInBubble, &PropState::isInBubble, IsInBubble},
    {PropKeys::BubbleBreaks, &PropState::bubbleBreakTimeStampInSeconds, IsInBubble},
    {PropKeys::IsGuideBubble, &PropState::isGuideBubble,
     [](const PropLogic& prop) { return prop.isInBubble && prop.isGuideBubble; }},
    {PropKeys::IsBubbleBought, &PropState::isBubbleBought,
     [](const PropLogic& prop) { return prop.isInBubble && prop.isBubbleBought; }},
    {PropKeys::BubblePrice, &PropState::isCheaperBubble, HasBubblePrice},
    {PropKeys::IsBubbleOrdered, &PropState::isForceDiscountBubble, HasBubblePrice},

    {PropKeys::IsUnlocking, OneOrZero{&PropState::startUnlock}, MustBeUnlocked},
    {PropKeys::UnlockStart, Start{&PropState::startUnlockTimeStamp},
     [](const PropLogic& prop) { return MustBeUnlocked(prop) && prop.startUnlock; }},

    {PropKeys::Materials, &PropState::containingMaterialList, HoldsMaterials},
    {PropKeys::MaterialUses, &PropState::containingMaterialExtraDataStringList,
     [](const PropLogic& prop) {
         // A list of nothing but empty texts is left out. For three materials without uses no key
         // is written, and DropUnknownMaterials makes three empty entries again after loading.
         return HoldsMaterials(prop) &&
                std::ranges::any_of(prop.containingMaterialExtraDataStringList,
                                    [](auto& uses) { return !uses.empty(); });
     }},
    {PropKeys::MaterialBirthdays, &PropState::containingMaterialBirthdayStringList,
     [](const PropLogic& prop) {
         // When this list is missing, loading gives the materials today's date.
         return HoldsMaterials(prop) && !prop.containingMaterialBirthdayStringList.empty();
     }},
    {PropKeys::CookingStart, Start{&PropState::startCookingTimeStampInSeconds}, IsInstrument},

    {PropKeys::IsRewardBubble, &PropState::isSmallBoardBubble, IsRewardBubble},
    {PropKeys::BubbleReward, &PropState::smallBoardBubbleContentMID, IsRewardBubble},
    {PropKeys::HeldRewards, &PropState::notYetGetRewardList,
     [](const PropLogic& prop) { return !prop.notYetGetRewardList.empty(); }}};

// ---- Members as text

std::string TextOf(int number) {
    return std::to_string(number);
}
std::string TextOf(std::int64_t number) {
    return std::to_string(number);
}
std::string TextOf(bool flag) {
    return flag ? "True" : "False";
}
std::string TextOf(const std::string& text) {
    return text;
}
std::string TextOf(const MergeItemData& item) {
    return item.ToSaveDataString();
}
template <class T>
std::string TextOf(const std::vector<T>& entries) {
    // These must be the separators that Reader splits at: items by two semicolons, ids and texts
    // by one. The ids 7, 8 and 9 become "7;8;9", and an empty list becomes an empty text.
    const char* separator = std::is_same_v<T, MergeItemData> ? ";;" : ";";
    std::string text;
    for (std::size_t i = 0; i < entries.size(); ++i)
        text += (i == 0 ? "" : separator) + TextOf(entries[i]);
    return text;
}

// Visits the member of a row and gives its text. Plain members go through the template to the
// TextOf of their type; the two wrappers have overloads of their own.
struct Writer {
    const PropLogic& prop;

    template <class T>
    std::string operator()(T PropState::*member) const {
        return TextOf(prop.*member);
    }
    std::string operator()(Start start) const { return TextOf(prop.*start.time); }
    std::string operator()(OneOrZero member) const { return prop.*member.flag ? "1" : "0"; }
};

// Reads a member that the text has. A damaged number or flag is logged, and the member stays.
struct Reader {
    PropLogic& prop;
    const PropSavedData& saved;
    PropKeys::Key key;

    // Serves the 64-bit numbers and plain bools. The other member types have a non-template
    // overload below, which is preferred when both match.
    template <class T>
    void operator()(T PropState::*member) const {
        saved.Read(key, prop.*member);
    }
    // Uses and prices. Far below 0, a generator would not refill within years.
    void operator()(int PropState::*member) const {
        saved.Read(key, prop.*member);
        // A saved -5 becomes 0, which counts as empty, so that the refill can begin.
        prop.*member = std::max(prop.*member, 0);
    }
    void operator()(std::string PropState::*member) const { prop.*member = saved.GetData(key); }
    void operator()(MergeItemData PropState::*member) const {
        prop.*member = MergeItemData::FromSaveDataString(saved.GetData(key));
    }
    // Whatever is not exactly "1" reads as false, so damaged text turns the flag off.
    void operator()(OneOrZero member) const { prop.*member.flag = saved.GetData(key) == "1"; }
    // What began cannot have begun in the future: the wait would never end.
    void operator()(Start start) const {
        // A generator that was merged in the storage has a date here: its refill begins anew.
        if (saved.GetData(key).find('-') != std::string::npos) return;
        saved.Read(key, prop.*start.time);
        // With the clock at 1000, a saved 1600 becomes 1000 and a saved 400 stays. A device clock
        // that was set back thus cannot stretch the wait.
        prop.*start.time = std::min(prop.*start.time, TimeUtil::GetRecentTimeStampInSeconds());
    }

    // Entries may be empty; an id that is no number becomes 0.
    void operator()(Texts PropState::*member) const {
        (prop.*member).clear();
        for (const std::string_view entry : Split(saved.GetData(key), ';'))
            (prop.*member).emplace_back(entry);
    }
    void operator()(Ids PropState::*member) const {
        (prop.*member).clear();
        // A damaged id still takes its place, so that the ids stay in step with the uses and
        // birthdays of the same materials. DropUnknownMaterials then removes the three entries
        // together if no row has that id.
        for (const std::string_view entry : Split(saved.GetData(key), ';'))
            (prop.*member).push_back(ReadWholeNumberOr(entry, 0));
    }
    void operator()(Items PropState::*member) const {
        (prop.*member).clear();
        std::string_view text = saved.GetData(key);
        while (!text.empty()) {
            // In "A;;B" the separator is found at 1: "A" is read and the rest begins at 3. For "B"
            // nothing is found, so the whole rest is read and the loop ends.
            const auto end = text.find(";;");
            const MergeItemData item = MergeItemData::FromSaveDataString(text.substr(0, end));
            // An entry without a positive count, such as a damaged one, would be a reward of
            // nothing.
            if (item.itemNum > 0) (prop.*member).push_back(item);
            text = end == text.npos ? std::string_view() : text.substr(end + 2);
        }
    }
};

// Whole days, the unit in which birthdays are kept for props and materials alike.
std::int64_t Today() {
    return TimeUtil::GetRecentTimeStampInSeconds() / TimeUtil::SECONDS_PER_DAY;
}
}  // namespace

PropSavedData PropLogic::Save() const {
    PropSavedData saved;
    // The id stands outside the table: it is written for each prop, but Load does not read it
    // back, since the prop has to exist with its id before it can load.
    saved.SetData(PropKeys::PropId, propId);
    for (const Row& row : Rows)
        if (row.isKept(*this)) saved.SetData(row.key, std::visit(Writer{*this}, row.member));
    return saved;
}

// Members whose key is missing keep what they hold, so this expects a freshly made prop. The
// repairs come after the loop because they look at several members together.
void PropLogic::Load(const PropSavedData& saved) {
    for (const Row& row : Rows)
        if (saved.HasData(row.key)) std::visit(Reader{*this, saved, row.key}, row.member);
    // Covers a text without a birthday as well as one that says 0.
    if (birthday == 0) birthday = Today();
    // unlockSeconds is not in the table of rows, so it must be set before this is called. A prop
    // that needs no unlocking now must not come back as being unlocked.
    startUnlock = startUnlock && MustBeUnlocked(*this);
    // Has to come before the recipe check, because it ends by working out the recipe from the
    // materials that are left.
    if (IsInstrument(*this)) DropUnknownMaterials();
    // What no recipe makes any more would never be ready, and its materials never come out.
    if (!recentEffectiveRecipe) startCookingTimeStampInSeconds = 0;
}

// Keeps three lists in step, where entry i of each belongs to the same material. What is erased
// from one must be erased from the others at the same index.
void PropLogic::DropUnknownMaterials() {
    auto& ids = containingMaterialList;
    auto& uses = containingMaterialExtraDataStringList;
    auto& birthdays = containingMaterialBirthdayStringList;
    // A list of the wrong length cannot be matched to its materials, so it is replaced as a whole:
    // with three ids and two uses, all three uses become empty.
    if (uses.size() != ids.size()) uses.assign(ids.size(), "");
    if (birthdays.size() != ids.size()) birthdays.assign(ids.size(), std::to_string(Today()));

    const auto* props = TableOf<DTMergePropData>();
    // Goes backwards, so that erasing moves only entries that were already looked at. The index is
    // signed, since it must reach -1 to end the loop; an empty list starts there.
    for (std::ptrdiff_t i = std::ssize(ids) - 1; i >= 0; --i) {
        const int id = ids[static_cast<std::size_t>(i)];
        if (props && props->GetDataRow(id, true)) continue;
        Log::Error("The instrument {0} loses a material that does not exist: {1}", propId, id);
        ids.erase(ids.begin() + i);
        uses.erase(uses.begin() + i);
        birthdays.erase(birthdays.begin() + i);
    }
    CalculateAvailableMaterialListAndRecentEffectiveRecipe();
}
