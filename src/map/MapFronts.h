// Features that the map calls by name. Most features need none of these: their entrances and popups
// are plug-ins (plugins/MapBehaviours.h).
//
// An operation that takes a StepLease is a step of the enter-map queue. It hands the lease to
// PopupStep::Show and returns true, which counts as a popup; or it returns false, and the step ends
// with the dropped lease.
#pragma once

#include "framework/core/Front.h"
#include "framework/steps/StepLease.h"

class MapTopPanelManager;

// For a feature whose button and steps the map runs by itself: `Implements<WelcomePackOnMap,
// SwitchedOn<WelcomePackOnMap>>()`.
template <class FrontClass>
class SwitchedOn : public FrontClass {
public:
    static SwitchedOn& Instance() {
        static SwitchedOn instance;
        return instance;
    }
    bool IsOn() const override { return true; }
};

// Implemented by the welcome packs. The map has their two buttons and four steps, and opens
// WelcomePackPopupMenu and WelcomePackPart2PopupMenu.
class WelcomePackOnMap : public Front<WelcomePackOnMap> {
public:
    virtual bool IsOn() const { return false; }
};

// Implemented by the daily sign-in. The map has its button and its step, and opens DailySignInMenu.
class SignInOnMap : public Front<SignInOnMap> {
public:
    virtual bool IsOn() const { return false; }
};

// Implemented by the mail. The map has its button, and opens MailBoxPanel.
class MailOnMap : public Front<MailOnMap> {
public:
    virtual bool IsOn() const { return false; }
    virtual bool ShowRedPoint() { return false; }
};

// Implemented by the task pass.
class TaskPassOnMap : public Front<TaskPassOnMap> {
public:
    virtual bool ShowEndMenuIfDue(StepLease) { return false; }
    // Opens a pass that is due, and shows its open menu or the day's quests, once each.
    virtual bool ShowOpenMenuIfDue(StepLease) { return false; }
};

// Implemented by the small board.
class SmallBoardOnMap : public Front<SmallBoardOnMap> {
public:
    virtual bool ShowEndMenuIfDue(StepLease) { return false; }
    virtual bool ShowOpenMenuIfDue(StepLease) { return false; }
};

// Implemented by the race. Its end menu for a round without a row is shown without counting.
class RaceOnMap : public Front<RaceOnMap> {
public:
    virtual bool ShowEndMenuIfDue(StepLease) { return false; }
};

// Implemented by the ad pass. Asked only while the visit has room for another pack.
class AdPassOnMap : public Front<AdPassOnMap> {
public:
    virtual bool ShowPopupIfDue(StepLease) { return false; }
};

// Implemented by the seasonal pack. Asked only in the purchase scheme and while the visit has room
// for another pack; with `lowOnDiamonds` only when the player has nine or fewer.
class SeasonalPackOnMap : public Front<SeasonalPackOnMap> {
public:
    virtual bool ShowPopupIfDue(StepLease, bool /*lowOnDiamonds*/) { return false; }
};

// Implemented by the seven-day challenge.
class SevenDayOnMap : public Front<SevenDayOnMap> {
public:
    virtual void TryUpdateLoginTask() {}
};

// Implemented by the achievements.
class AchievementsOnMap : public Front<AchievementsOnMap> {
public:
    virtual void OnEnterNewDecorationArea() {}
};

// Implemented by the number puzzle.
class PuzzleOnMap : public Front<PuzzleOnMap> {
public:
    virtual bool ShowEntrance() { return false; }
    virtual bool ShouldShowEntranceNewLevelBubble() { return false; }
    virtual void AcknowledgeNewLevelBubble() {}
    virtual void OpenLevelSelection() {}
    // Its tutorial comes before the map's popups, and ends with TryRegisterDeferredEnterMapProcess.
    virtual bool IsTutorialDue() { return false; }
    virtual void TryContinueInTutorial(MapTopPanelManager&) {}
    virtual bool IsEnterMergeGuideDue() { return false; }
};
