// The screens that both challenges have. OfChallenge ties one of them to its challenge.
#pragma once

#include <vector>

#include "events/challenges/Challenge.h"
#include "plugins/IMapTopSortHelper.h"
#include "plugins/entrances/GeneralMapTopEntrance.h"
#include "ui/effects/entrance/EntranceFlyObject.h"
#include "ui/popups/Popup.h"

class ChallengeProp;
class LocalizedText;
class Particles;
class ScrollView;
class SimpleItemSlot;
class Text;

template <class Manager, class Screen>
class OfChallenge : public Screen {
protected:
    Manager& Rules() const final { return Manager::Instance(); }
};

// The button on the map: how many rewards wait, and what was gained on the board flies into it.
class ChallengeEntrance : public GeneralMapTopEntrance, public IMapTopSortHelper {
public:
    Ref<SceneObject> alertObj;
    Ref<Text> alertNumText;
    Ref<Transform> scaleBody;
    Ref<NormalEntranceFlyObject> flyObject;
    Ref<Particles> punchParticle;
    HAS_FIELDS

    std::int64_t EndTime() const override { return Rules().EndTime(); }
    void OnButtonClicked() override;
    void UpdateObj() override;
    bool OnFlyObject() override;

protected:
    virtual Challenge& Rules() const = 0;
    virtual NormalEntranceFlyObject& ChooseFlyObject() const { return *flyObject; }
    virtual bool HidesWhenAllIsClaimed() const { return true; }
};

// A popup with a button that takes the challenge's offer.
class ChallengeOfferPopup : public Popup {
public:
    Ref<DelayButton> buyButton;
    Ref<Text> priceText;
    HAS_FIELDS

protected:
    virtual Challenge& Rules() const = 0;
    bool CanOpen() override { return Rules().Record().scheduleID >= 1; }
    void OfferTrack(Action<> taken);
};

// The challenge itself: its offer, and the milestones that are not claimed yet.
class ChallengePopUpMenu : public ChallengeOfferPopup {
public:
    Ref<LocalizedText> totalAmountLocalize;
    Ref<SceneObject> notBoughtRoot, alreadyBoughtRoot;
    Ref<SceneObject> allClaimedRoot;  // in place of the list
    Ref<ScrollView> scrollRect;
    Ref<ChallengeProp> propTemplate;
    HAS_FIELDS

    // Where the list stands when that row is in that slot of the view, counted from 1.
    static float CalculateTargetY(int index, int rowCount, int slot);
    void OnPackBought();
    void OnShowInit() override;
    void OnRelease() override;

protected:
    struct Pace {
        float stagger;  // seconds by which each bar takes longer than the one above it
        int slot;       // where a row that is reached is brought to
    };
    virtual Pace GetPace(const Milestone& firstRow) const = 0;
    virtual void SortRows(std::vector<Milestone>&) const {}
    // The headline; empty for that of the layout.
    virtual std::string HeadlineTerm() const { return ""; }
    virtual Json::Member DescribeProgress() const = 0;  // for the report of a purchase

private:
    void OnOpen(const Value& userData) override;
    void ReportNews(const std::vector<Milestone>& milestones);
    void AddRow(const Milestone& milestone);
    void ShowOffer();
    void OnClaimButtonClicked(ChallengeProp& row);

    std::vector<Ref<ChallengeProp>> propList;
};

// Asks for the paid track when the player tries to claim without it.
class ChallengeBuyMenu : public ChallengeOfferPopup {
    void OnOpen(const Value& userData) override;
};

// The challenge is over: pays what was reached, or offers the paid track once more.
class ChallengeRewardUnclaimedMenu : public ChallengeOfferPopup {
public:
    std::vector<Ref<SimpleItemSlot>> itemSlotList;
    Ref<SceneObject> buyNowRoot, claimRewardRoot;
    Ref<DelayButton> claimButton;
    HAS_FIELDS

    void OnRelease() override;

private:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void Claim();
};

// Asks again before the rewards are given up.
class ChallengeLastChanceMenu : public Popup {
public:
    Ref<DelayButton> giveUpButton, confirmButton;
    HAS_FIELDS

    void OnEscapeBtnClicked() override {}

protected:
    virtual Challenge& Rules() const = 0;

private:
    bool CanOpen() override { return Rules().CheckActivityEnd(); }
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
};
