/*
 * Keeps a bubble on the map in step with the next decoration step and the player's coins. Refresh
 * looks up the step and decides whether the bubble is seen; coin changes only redraw the one
 * already found. A tap hides the bubble, moves the map's buttons out and opens the step's menu, or
 * turns to the next area when no step is left.
 */
#include "map/menus/MergeDecorationNextStepBubble.h"

#include "engine/draw/Text.h"
#include "framework/assets/AssetAddressUtils.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "map/decoration/Decorating.h"
#include "map/decoration/DecorationModel.h"
#include "map/menus/DecorationConfirmMenu.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF(MergeDecorationNextStepBubble, decorateIconArray, effectGO, redPointGO, button, costText)

namespace {
// Indexed by IconType minus 1, like the icons.
constexpr Vector2 PlacesByKind[] = {{0, -475}, {-67, -74}, {48, 241}, {37, 385}};

std::vector<std::string> AssetsOfNextArea() {
    const DecorationModel& model = DecorationModel::Instance();
    return model.GetAreaAssetNames(model.GetDecorationOperatingAreaID() + 1);
}
}  // namespace

void MergeDecorationNextStepBubble::OnInit(const Living& showing, SceneObject& redPoint) {
    helpRedPoint = &redPoint;
    button->OnInit(On(showing, [this] { OnButtonClicked(); }));
    GameManager::Event->Subscribe<CoinNumChangeEventArgs>(On(showing, [this] {
        // RefreshInfo dereferences the step unchecked. An active bubble has one, as Refresh shows
        // it only after finding a step; a hidden one may have none.
        if (GetObject().IsActiveSelf()) RefreshInfo();
    }));
    Hide();
}

void MergeDecorationNextStepBubble::Hide() {
    GetObject().SetActive(false);
}

void MergeDecorationNextStepBubble::Refresh() {
    const bool isTaught = TutorialFront::Get().IsFinished(MergeGuideType::MergeGuide_2_0);
    decorateItemCache = isTaught ? DecorationModel::Instance().FindNextStep() : nullptr;
    if (!decorateItemCache) {
        // With no step left, the help button's point is lit only if the tutorial is done and the
        // next area's assets still have to be loaded.
        helpRedPoint->SetActive(isTaught &&
                                !AssetAddressUtils::AreAllReadyToLoad(AssetsOfNextArea()));
        return Hide();
    }
    RefreshInfo();
    // A bubble already in sight only gets new figures and does not pop up again.
    if (GetObject().IsActiveSelf()) return;
    GetObject().SetActive(true);
    Motion::Kill(*this);
    GetTransform().SetScale(0);
    Motion::Scale(*this, 1, 0.5f).Ease(Ease::OutBack);
}

void MergeDecorationNextStepBubble::RefreshInfo() {
    // IconType 3 gives index 2: the third icon is shown and the bubble sits at (48, 241). A kind
    // outside the table leaves it where it was.
    const int kind = decorateItemCache->IconType - 1;
    for (int i = 0; i < std::ssize(decorateIconArray); ++i)
        decorateIconArray[i]->SetActive(i == kind);
    if (kind >= 0 && kind < std::ssize(PlacesByKind))
        GetTransform().SetLocalPosition(PlacesByKind[kind]);

    const int price = decorateItemCache->Price();
    const int coins = GameManager::PlayerData->GetCoinNum();
    // The coins are capped at the price: 700 coins against 500 read 500/500, and 120 read 120/500.
    costText->SetText(Format("{0}/{1}", std::min(coins, price), price));
    for (auto& sign : {effectGO, redPointGO, helpRedPoint}) sign->SetActive(coins >= price);
}

// The bubble comes back with the map's buttons.
void MergeDecorationNextStepBubble::OnButtonClicked() {
    if (!decorateItemCache) return OfferNextArea();
    Hide();
    GameManager::Event->Fire(CommonEventType::MapTopPanelMoveOut);
    GameManager::UI->ShowUIFormWithGlobalMask<DecorationConfirmMenu>(
        {}, [] { Decorating::GiveUp(); }, decorateItemCache);
}

void MergeDecorationNextStepBubble::OfferNextArea() {
    // No asset names for the following area means that there is none to go on to.
    if (AssetsOfNextArea().empty()) return UIExtension::ShowWeakHint("UI.Decoration.AllDone");
    if (!GameManager::UI->CheckAndDownloadNextDecorationArea())
        GameManager::PlayerData->CheckNeedDecorationAreaFinishedAnim();
}
