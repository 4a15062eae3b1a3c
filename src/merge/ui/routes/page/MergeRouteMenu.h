// The page that explains a prop: its chain, what it gives, where it comes from, or its recipe. A
// tap on another prop shows that one, and the close button goes back. Who comes from an order can
// also have the prop's source pointed out, and buy what the shop has today.
//
// It is opened with PropRouteArguments.
#pragma once

#include <vector>

#include "merge/ui/routes/GrowingPopup.h"
#include "merge/ui/routes/page/FindTargets.h"
#include "merge/ui/routes/page/RouteHistory.h"
#include "ui/tutorials/ActivityTutorialBase.h"
#include "ui/widgets/items/PropRouteArguments.h"

class Button;
class LocalizedText;
class MergeRouteSlot;
class MergeRouteType18Area;
class PropDescArea;
class PropIcon;
class PropShelf;
class RecipeArea;
class Text;
struct MergePropData;

// How cooking works, behind the page's question mark.
class MergeCookingTutorial : public ActivityTutorialBase {};

class MergeRouteMenu : public GrowingPopup, public ICustomOnEscapeBtnClicked {
public:
    Ref<LocalizedText> titleText, levelText, propDescriptionLocalize;
    Ref<SceneObject> taskTitleRoot;  // what the order's card shows
    Ref<PropIcon> taskPropImage;
    Ref<Text> tastPropCountText;

    Ref<Transform> mergeRouteRoot;  // the chain
    Ref<MergeRouteSlot> slotTemplate;
    Ref<PropShelf> canProduceRoot, useItToProduceRoot, obtainedFromRoot, mayContainRoot;
    Ref<RecipeArea> productionMethodRoot;
    Ref<PropDescArea> propDescArea;
    Ref<MergeRouteType18Area> type18Area;

    Ref<SceneObject> buttonRoot;
    Ref<DelayButton> findButton, goToStoreBtn, questionMarkButton, closeButton;
    bool ShowFind = true;  // false: the page never has its find button
    HAS_FIELDS

    int GetPropId() const { return history.GetPropId(); }
    // How many the player has of how many, as the order's card shows it.
    void SetTaskPropCountText(const std::string& count);

    // For the tutorial: the first line of the chain, whose arrows light up, and the order's part.
    std::vector<Ref<SceneObject>> GetGuide_4_5_TargetRouteGOList();
    std::vector<Ref<SceneObject>> GetGuide_4_5_TargetImageGOList() const;

    void WhenCreated() override;
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnShowInit() override;
    void OnRelease() override;
    void OnEscapeBtnClicked() override;

private:
    void Fill();
    void FillHeader(const MergePropData& prop);
    void FillChain(const MergePropData& prop);
    void FillRecipe(const MergePropData& prop);
    void Adopt(MergeRouteSlot& slot, bool maySell);
    void RefreshOffers();

    void OnSlotClicked(int propId, bool hasInfoBadge);
    void OnFinishedCookingInstrumentClicked();
    void OnFindButtonClicked();
    void OnQuestionMarkButtonClicked();
    void OnCloseButtonClick();
    void HideFormAndNotify(const Action<>& hidden = {});

    RouteHistory history;
    std::vector<Ref<MergeRouteSlot>> sellingSlots;
    std::vector<FindTargetInfo> findTargets;
    Ref<MergeCookingTutorial> tutorial;  // made when it is first asked for
};
