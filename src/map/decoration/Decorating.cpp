/*
 * Runs a step from its price to its rewards as a chain of actions, each stage started by the end
 * of the one before. Begin takes the top panel away, and both ways out, GiveUp and ShowRewards,
 * bring it back. Decorate pays and records the step before anything is animated, so a missing map
 * only skips the animation.
 */
#include "map/decoration/Decorating.h"

#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/steps/TaskComponent.h"
#include "map/MapDecorationBGPanel.h"
#include "map/decoration/DecorationModel.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/RewardManager.h"
#include "story/MergeStoryPanel.h"
#include "ui/MaskToken.h"

namespace {
constexpr float PauseBeforeStarBox = 0.4f;

void BringButtonsBack() {
    GameManager::Event->Fire(CommonEventType::MapTopPanelMoveIn);
    GameManager::Event->Fire(CommonEventType::MergeDecorateItemAnimFinished);
}

void Conclude(const DecorateItem& step) {
    MergeStoryPanel::Tell(step.afterDecorationDialogueID, [] {
        Decorating::ShowRewards(
            [] { GameManager::PlayerData->CheckStarTreasureBoxRewardAndAreaFinished(); });
    });
}

void ShowChange(const DecorateItem& step) {
    MapDecorationBGPanel* map = MapDecorationBGPanel::Find();
    if (!map) return Conclude(step);
    TutorialFront::Get().SkipCheck();
    GameManager::Event->Fire(StarNumRefreshEventArgs{});

    // Shared by the copies of the action, and dropped before the closing story, so that the mask
    // covers just the change.
    const auto mask = std::make_shared<MaskToken>(GlobalMaskReason::DecorationAreaZooming);
    const Action<> changed = Always([mask, &step] {
        mask->Drop();
        Conclude(step);
    });
    const Action<> changeOwnObject = On(map, [map, changed, &step] {
        map->FirstTimeDecorate(DecorateItem::PositionOf(step.ID), changed);
    });
    // Below 1 means that no other step is linked to this one.
    if (step.extraChangeDecorateItem < 1) return changeOwnObject();

    const int linked = DecorateItem::PositionOf(step.extraChangeDecorateItem);
    // Either the linked object changes first and this step's own follows, or both start together.
    // In the second case only the own change is waited for.
    if (step.hideSimultaneously < 1) return map->PlayExtraDecorateAnim(linked, changeOwnObject);
    map->PlayExtraDecorateAnim(linked, {});
    changeOwnObject();
}
}  // namespace

// Rows of a table outlive every callback.
void Decorating::Begin(const DecorateItem& step) {
    // Checked before the panel leaves and the story starts. Decorate takes the coins later and can
    // still refuse, which leads to GiveUp as well.
    if (GameManager::PlayerData->GetCoinNum() < step.Price()) return GiveUp();
    GameManager::Event->Fire(CommonEventType::MapTopPanelMoveOut);
    MergeStoryPanel::Tell(step.beforeDecorationDialogueID, Always([&step] {
                              if (DecorationModel::Instance().Decorate(step)) {
                                  ShowChange(step);
                              } else {
                                  GiveUp();
                              }
                          }));
}

void Decorating::GiveUp() {
    BringButtonsBack();
}

void Decorating::ShowRewards(Action<> openStarBoxes) {
    BringButtonsBack();
    const auto collected = Always([openStarBoxes] {
        // Masks the 0.4 seconds between the rewards and the star box.
        const auto mask = std::make_shared<MaskToken>(GlobalMaskReason::Common);
        GameManager::Task->AddDelayTriggerTask(PauseBeforeStarBox, Always([mask, openStarBoxes] {
                                                   mask->Drop();
                                                   openStarBoxes();
                                               }));
    });
    RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::DefaultRewardPanel, true,
                                                 collected);
}
