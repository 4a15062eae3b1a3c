// The rules that the small, the gate and the battle board share: which edition is current, how it
// shows itself to the player, the props that wait for its board, and its end. An event's manager
// derives from this class and works on the event's saved record.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "events/kit/edition/EditionData.h"
#include "events/kit/edition/EditionTables.h"
#include "framework/events/CommonEventType.h"
#include "framework/steps/ProcessType.h"
#include "plugins/Question.h"
#include "tables/items/MergeItemData.h"
#include "ui/MaskToken.h"

// The faces of an event's open/end menu; the first three also tell how its entrance shows.
enum class OpenEndMenuState {
    Hidden = -1,
    None = 0,
    Open_Level6to8_TimeEnough = 1,  // open, but the player's level is too low
    Open_Level8_TimeNotEnough = 2,  // announced
    Open_Level8_TimeEnough_FirstOpen = 3,
    End_Success = 11,
    End_Failed = 12,
    End_FinishHighestLevel = 13  // the chain is complete, and the event goes on
};

// All that is only a name or a number.
struct EditionTraits {
    MergeComponentType board{};
    const char* boardForm = "";
    const char* openEndMenu = "";
    const char* rewardMenu = "";
    const char* tutorial = "";
    const char* rewardSource = "";  // of what is paid at the end
    CommonEventType queueChanged{};
    CommonEventType packChanged{};
    void (*setSkin)(std::string_view suffix) = nullptr;
    const char* defaultSuffix = "";  // without an edition
    int defaultSeriesID = 0;
    // At the end, a player who has something to get sees only the list of it.
    bool endsWithRewardMenu = false;
};

class EditionManager {
public:
    static constexpr int UnlockLevel = 7, PreviewLevel = 5, PreviewWave = 3;
    // Far more than an edition gives; bounds what a damaged reward could queue.
    static constexpr int MostPropsAtOnce = 10'000;
    using Rewards = std::vector<MergeItemData>;

    EditionManager(const EditionTraits& traits, EditionData& record, SavedModel& saved)
        : traits(traits), record(record), saved(saved) {}
    virtual ~EditionManager() = default;
    const EditionTraits& Traits() const { return traits; }

    // ---- The current edition
    // Looks which one is current. A new one starts, and pays what the last one still owes.
    void PrepareRecentActivityInfo();
    // As last found; null when there is none.
    const EditionRow* RecentActivityInfo() const { return recent; }
    // That one, or else the one that the record names.
    const EditionRow* RecentOrRecordedInfo() const;
    std::int64_t EndTime() const;  // 0 without an edition
    // These look first.
    OpenEndMenuState ShowEntrance();
    bool ShowEntranceTimeAndLevelAllLegal();
    bool ActivityIsNowOpen();
    bool ActivityIsNowInPreview();
    bool ShowPackEntrance();
    // With the suffix of the edition's skin.
    std::string Themed(const std::string& assetName) const;
    bool CheckHaveAssetAndAddDownload() const;
    // Marks the notice of an opening face as shown; true the first time in an edition.
    bool TakeNotice(OpenEndMenuState face);

    // ---- The board, and the props that wait for it
    // For Feature::Board; the event adds its first cells.
    template <class Manager>
    static ActivityBoardKind BoardOf(MergeComponentType type);
    const std::string& GetActivityBoardInfoString() const { return record.activityBoardInfoString; }
    void SetActivityBoardInfoString(const std::string& text);
    virtual int GetNewPropNum() = 0;
    virtual std::optional<MergeItemData> GetFirstNewProp() = 0;
    virtual void RemoveFirstNewProp() = 0;

    // ---- Progress
    const std::vector<int>& MainChain() const;
    bool PropEverGet(int propID) const;
    int CountChainPropsGot() const;
    virtual float GetActivityProgress() const;  // 0 to 1

    // ---- The end
    // Whether the recorded edition is over and waits for its menus. One that was withdrawn, or has
    // lost its row, ends right here without them.
    bool CheckActivityEndAndEndActivitySilentlyIfTooLate();
    bool CheckActivityEnd() const;
    virtual Rewards GetActivityNotClaimedRewardList() = 0;
    // Credits these and ends the edition, in one go.
    void PayAndEnd(const Rewards& rewards);
    void EndActivity();

    // ---- The event's pack
    int GetPackEverBought() const { return record.packEverBought; }
    void SetPackEverBought(int offer);
    std::int64_t GetLastTimePopPackTimeStamp() const { return record.lastTimePopPackTimeStamp; }
    void SetLastTimePopPackTimeStamp(std::int64_t time);
    void SetNeedToPopUp();

    void OnNewDay();
    // The record was replaced.
    void ClearCache() { recent = nullptr; }
    // The player has heard the edition's story.
    virtual void OnStoryTold() {}

protected:
    virtual const EditionRow* FindRow(int activityID) const = 0;
    virtual const EditionRow* FindCurrentRow() const = 0;
    // The members of EditionData are set for it; these set the event's own.
    virtual void OnStart(const EditionRow& edition) = 0;
    virtual void OnEnd() = 0;
    // An edition that is over stays the current one until it was paid, and keeps the next waiting.
    virtual bool WaitsForItsEnd() const { return false; }

    // Counts energy toward the next prop. When one is earned, `earnProp` runs before the next
    // cost is drawn; what was spent beyond its cost counts toward the next one.
    bool SpendEnergy(int amount, const Question<int()>& drawCost, const Action<>& earnProp);
    // False when it was known already.
    bool RecordPropEverGet(int propID);
    // Holds touches for a moment, and then congratulates.
    void AnnounceHighestLevel(GlobalMaskReason reason);
    void Save() { saved.SaveToLocal(); }

private:
    bool IsOpenAt(std::int64_t now) const;
    void UpdateSkin();
    void Pay(const Rewards& rewards) const;

    const EditionTraits& traits;
    EditionData& record;
    SavedModel& saved;
    const EditionRow* recent = nullptr;
    std::optional<std::string> appliedSuffix;
    MaskToken highestLevelMask;
    Living life;
};

template <class Manager>
ActivityBoardKind EditionManager::BoardOf(MergeComponentType type) {
    ActivityBoardKind kind;
    kind.type = type;
    kind.read = [] { return Manager::Instance().GetActivityBoardInfoString(); };
    kind.write = [](const std::string& text) {
        Manager::Instance().SetActivityBoardInfoString(text);
    };
    kind.firstCells = [](const SquareGrid&) { return Manager::Instance().FirstCells(); };
    return kind;
}

// Gives one of the kit's screens or widgets its event:
//
//   class SmallBoardActivityRewardMenu : public OfEdition<EditionRewardMenu, SmallBoardActivityManager> {};
template <class Base, class Manager>
class OfEdition : public Base {
public:
    Manager& Event() const override { return Manager::Instance(); }
};
