// What features plug into the showing of rewards.
#pragma once

#include <string>

#include "engine/motion/Ease.h"
#include "framework/assets/DynamicAtlasKey.h"
#include "player/ReceiverType.h"
#include "player/RewardPanelType.h"
#include "plugins/CustomContentBehaviour.h"
#include "plugins/Question.h"

class CustomBottomRightReceiver;
struct MergeItemData;

// How a receiver comes and goes, in seconds.
struct ReceiverSlide {
    float in = 0.8f, out = 1;
    Ease leaving = Ease::InOutSine;
    float staysAfterLastHit = 0;
};

// Sets up the receiver that slides in at the lower right to catch flying items of one type.
class CustomBottomRightReceiverBehaviour : public CustomContentBehaviour {
public:
    virtual ::ReceiverType ReceiverType() const = 0;
    virtual std::string AddressableAddress() const = 0;  // of what is seen in it
    // The end of a flight is one more hit, and OnFlyEnd is not called.
    virtual bool UseFlyEndAsFlyHit() const = 0;
    virtual ReceiverSlide Slide() const { return {}; }
    // Places in the manager's list of reference points; -1: the usual one.
    virtual int BottomRightNotShownRefIndex() const { return -1; }
    virtual int BottomRightShownRefIndex() const { return -1; }
    virtual int FlyTargetTransRefIndex() const { return -1; }

    virtual void OnInit(CustomBottomRightReceiver&) {}
    virtual void OnShow(CustomBottomRightReceiver&) {}
    virtual void OnHide(CustomBottomRightReceiver&) {}
    virtual void OnFlyHit(CustomBottomRightReceiver&, const MergeItemData&) {}
    // The prop that arrived now waits for a place on the board.
    virtual void OnFlyEnd(CustomBottomRightReceiver&, const MergeItemData& item);
    virtual void OnRelease(CustomBottomRightReceiver&) {}
};

// The two receivers that are always there: the merge button, and the storage of generators.
class CommonBottomRightReceiverBehaviour : public CustomBottomRightReceiverBehaviour {
public:
    bool Active() const override { return true; }
    ::ReceiverType ReceiverType() const override { return ::ReceiverType::Common; }
    std::string AddressableAddress() const override { return ""; }
    bool UseFlyEndAsFlyHit() const override { return false; }
};
class GeneratorStorageBottomRightReceiverBehaviour : public CustomBottomRightReceiverBehaviour {
public:
    bool Active() const override { return true; }
    ::ReceiverType ReceiverType() const override { return ::ReceiverType::GeneratorStorageItem; }
    std::string AddressableAddress() const override { return ""; }
    bool UseFlyEndAsFlyHit() const override { return true; }
    int BottomRightNotShownRefIndex() const override { return 0; }
    int BottomRightShownRefIndex() const override { return 1; }
    int FlyTargetTransRefIndex() const override { return 2; }
};

// Shows a kind of reward panel in another dress. Several work one after the other.
class RewardPanelDistinctionBehaviour : public CustomContentBehaviour {
public:
    RewardPanelDistinctionBehaviour(AssetNameModifier nameModifier, RewardPanelType targetPanelType)
        : nameModifier(std::move(nameModifier)), targetPanelType(targetPanelType) {}
    bool Active() const override { return true; }
    bool IsTargetPanelType(RewardPanelType type) const { return type == targetPanelType; }
    std::string GetRewardPanelName(const std::string& name) const { return nameModifier(name); }

private:
    AssetNameModifier nameModifier;
    RewardPanelType targetPanelType;
};

// Says which atlas stands for a placeholder now. Each key has one behaviour.
class DynamicAtlasBehaviour : public CustomContentBehaviour {
public:
    DynamicAtlasBehaviour(DynamicAtlasKey key, Question<std::string()> dynamicAtlasGetter)
        : key(key), dynamicAtlasGetter(std::move(dynamicAtlasGetter)) {}
    bool Active() const override { return true; }

    const DynamicAtlasKey key;
    const Question<std::string()> dynamicAtlasGetter;
};
