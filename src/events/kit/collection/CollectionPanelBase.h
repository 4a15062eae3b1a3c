// The collection book of a board event: the props that the player has made, in areas. Each brings a
// gift, each complete area a reward, and the whole book a last one. The event's own book knows and
// credits all of that; this one shows it.
#pragma once

#include <optional>

#include "events/kit/collection/CollectionAreaBase.h"
#include "events/kit/collection/CollectionLayout.h"
#include "framework/events/CommonEventArgs.h"
#include "ui/popups/PopupMenuForm.h"
#include "ui/widgets/ImageSlot.h"

class CollectionSlotBase;
class CountdownTimer;
class DelayButton;
class EasyProgressBar;
class Image;
class ScrollView;
class Text;

class CollectionPanelBase : public PopupMenuForm, public ICustomOnEscapeBtnClicked {
public:
    Ref<DelayButton> closeButton;
    Ref<ScrollView> scrollRect;
    Ref<Transform> areaRoot;  // the column of areas
    Ref<CollectionAreaBase> areaTemplate;
    Ref<CollectionSlotBase> illustrationSlotTemplate;
    Ref<DelayButton>
        claimAllButton;  // its first child: there is something to claim; the second: not
    Ref<EasyProgressBar> easyProgressBar;
    Ref<Text> progressText;
    Ref<Image> finalRewardImage;
    Ref<Text> finalRewardAmountText;
    Ref<CountdownTimer> countdownTimer;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnShowInit() override;
    void OnRelease() override;
    void OnEscapeBtnClicked() override { HideThisForm(); }

protected:
    // What the event knows.
    virtual std::int64_t EndTime() const { return 0; }
    virtual std::vector<CollectionInfoPackage> GetAllCollectionInfos() const { return {}; }
    virtual int GetCollectedItemNum() const { return 0; }
    virtual int GetCollectionTotalNum() const { return 0; }
    virtual std::optional<MergeItemData> GetFinalRewardIconItemData() const { return {}; }
    virtual bool IsFinalRewardTaken() const { return false; }
    virtual bool HasAnyClaimableCollectionReward() const { return false; }
    // Claims what is due and has not been claimed: true when it did. The rewards then wait to be
    // shown.
    virtual bool TryClaimGroupReward() { return false; }
    virtual bool TryClaimFinalReward() { return false; }
    // The claim-all button: an event claims everything and calls FinishClaimAll.
    virtual void OnClaimAll() { ShowClaimAllDisabledHint(); }

    struct ClaimedAll {
        std::vector<int> propIDs;   // whose gifts were opened
        bool groupOrFinal = false;  // rewards of areas or of the book were among them
        bool finalNow = false;
        MergeItemData gift = MergeItemData::AccelerateItemData(1);  // paid for each of the props
    };
    void FinishClaimAll(const ClaimedAll& claimed);
    void ShowClaimAllDisabledHint();

private:
    void InitAreas();
    void ShowFinalReward();
    void OnCommonEvent(const CommonEventArgs& event);
    void OnClaimReward(CollectionAreaBase* area);
    void CheckAndClaimFinalReward();
    // `thenDo` runs when the player has taken them.
    void ShowRewards(Action<> thenDo);
    // The icon shrinks away, and the pale one of a taken reward stays in its place.
    void HideFinalRewardIcon();
    void RefreshClaimAllButton();
    void RefreshProgress(bool atOnce);
    void DelayScroll(float seconds);
    void ScrollToFirstUnClaimedReward(bool scrollToTopIfNothingToClaim);

    std::vector<Ref<CollectionAreaBase>> areaList;
    int totalCollectionItemNum = 0;
    bool ignoreAutoScroll = false;  // rewards are being shown
    ImageSlot finalRewardPicture;
};
