// What the energy challenge and the pack challenge share. Each is a track of milestones that fills
// while the player plays; the rewards can be claimed once its offer, the paid track, is taken.
// Screens and plug-ins know only this class.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/data/Json.h"
#include "framework/events/CommonEventType.h"
#include "framework/steps/ProcessType.h"
#include "player/saves/BaseModel.h"
#include "player/saves/SeasonDays.h"
#include "tables/items/MergeItemData.h"
#include "ui/GlobalMaskReason.h"

// The members that both saved records have; each record lists them in an order of its own.
struct ChallengeRecord : BaseModelData {
    int scheduleID = 0;  // below 1: no challenge is on record
    bool openMenuEverPoped = false;
    int packID = 0;  // the offer
    int taskGroupID = 0;
    bool isBought = false;
    int claimFlags = 0;         // a bit for each task id
    int continuousBuyTime = 0;  // the streak of taken offers, which chooses the tier
    bool recordOpenMessage = false;
};

struct Milestone {
    int taskID = 0;
    int cardStar = 0;  // of the cards that it counts; 0 in the energy challenge
    int goal = 0;
    int progress = 0;
    int observed = 0;  // the progress that the popup has shown
    MergeItemData reward;
    bool remindsLastChance = false;
    bool isClaimed = false;

    bool IsReached() const { return progress >= goal; }
    bool IsNewlyReached() const { return observed < goal && IsReached(); }
    bool IsClaimable() const { return IsReached() && !isClaimed; }
};

class Challenge {
public:
    struct Traits {
        std::string name;  // begins the names of its forms and reports; the source of its rewards
        int unlockLevel;
        int longestStreak;
        CommonEventType statusEvent;
        GlobalMaskReason claimMask;
    };
    const Traits traits;

    virtual ~Challenge() = default;
    virtual const ChallengeRecord& Record() const = 0;

    // ---- Its time

    // Whether it runs. Asking starts one that is due.
    virtual bool ShowEntrance() = 0;
    virtual std::int64_t EndTime() const = 0;
    virtual bool CheckActivityEnd() const = 0;  // its time is up, and it is not settled
    bool CheckActivityEndLongTimeAgo() const;
    virtual void EndActivity() = 0;
    // Credits what is reached and unclaimed, for the next reward panel, and ends it.
    void PayAndEnd();
    // Goes on with today's challenge where only a wrong date had ended it.
    void ResumeSeason();

    // ---- Its milestones

    virtual std::vector<Milestone> Milestones() const = 0;  // in the table's order
    virtual void ObserveProgress() = 0;
    // What was gained since the entrance last showed it.
    virtual int TakeProgressToFly() = 0;
    virtual int HasRewardToClaim() const;  // how many
    bool AllRewardHasBeenClaimed() const;
    virtual std::vector<MergeItemData> GetRewardNotClaimed() const;  // like items are summed
    // Whether the end is worth a popup: something waits, and it is paid for or worth a reminder.
    bool HasLastWord() const;
    bool GetTaskIDClaimed(int taskID) const;
    // Credits a reached milestone at once. False when it is claimed, or the track is not taken.
    bool Claim(int taskID);

    // ---- Its offer and its popup

    void OnKeyBought(int keyIndex);
    void AddContinuousBuyTimes();
    void DecreaseContinuousBuyTimes();
    void SetOpenMenuEverPoped(bool on = true) { Changed().openMenuEverPoped = on; }
    void ReportFirstShow();
    // Adds the offer and whether it is taken to the parameters.
    void Report(const std::string& what, Json::Object parameters = {}) const;

protected:
    explicit Challenge(Traits traits) : traits(std::move(traits)) {}
    virtual std::int64_t StartTime() const = 0;
    // Ends a challenge that began while the clock ran ahead, and would block the next one. One that
    // is paid for waits for its time.
    void EndIfFromAhead();
    virtual ChallengeRecord& Changed() = 0;  // the record, marked for saving
    virtual SavedModel& Model() const = 0;
    virtual void ClearCache() = 0;
    bool IsUnlocked() const;
    // From 0: players who have never taken an offer, then by their streak.
    int ChooseTier() const;
    SeasonDays DaysOnRecord() const;
    void BeginRecord(int scheduleID, int packID, int taskGroupID);
    void EndRecord();
    void TellStatus() const;
};
