/*
 * Ties tutorial steps to order cards through two constant tables, one about an order's targets and
 * one about its claim button. A card's order id is matched against a table, and each lesson that
 * is due goes to TutorialFront together with the part of the card to point at. Steps are ended
 * from here too, by a tap on the first target or by the claim of the order.
 */
#include "merge/orders/cards/OrderLessons.h"

#include "merge/orders/cards/MergeTaskUnit.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "services/experiments/ABTestManager.h"

namespace {
using enum MergeGuideType;
enum class At { Nothing, Card, FirstTarget, ClaimButton };
enum class For { All, MainLine, OtherOrders };  // players of the experiment have other ones

struct Lesson {
    int order;
    MergeGuideType step;
    At at;
    For players = For::All;
};

// Each ends when its order is served.
constexpr Lesson ClaimLessons[] = {
    {10301, MergeGuide_4_1, At::ClaimButton},
    {10302, MergeGuide_4_3, At::ClaimButton},
    {10303, MergeGuide_5_1, At::ClaimButton},
    {10401, MergeGuide_5_7, At::ClaimButton},
    {10501, MergeGuide_8_2, At::ClaimButton},
    {10502, MergeGuide_8_3, At::ClaimButton},
    {10505, MergeGuide_8_4, At::ClaimButton},
    {10602, MergeGuide_11_1, At::ClaimButton, For::MainLine},
    {10602, MergeGuide_11_3_Alt, At::Nothing, For::OtherOrders},
    {10606, MergeGuide_11_5, At::ClaimButton},
};
// These are not ended by OnClaimed. The two that point at the first target are finished by
// OnFirstTargetTapped.
constexpr Lesson TargetLessons[] = {
    {10302, MergeGuide_4_2, At::Card},
    {10303, MergeGuide_4_4, At::FirstTarget},
    {10402, MergeGuide_5_8, At::Card},
    {10602, MergeGuide_11_2, At::Nothing, For::OtherOrders},
    {10604, MergeGuide_11_4, At::Nothing},
    {10701, MergeGuide_12_3, At::FirstTarget},
    {10703, MergeGuide_11_6, At::Nothing, For::OtherOrders},
};

bool IsDue(const Lesson& lesson, int orderId) {
    if (lesson.order != orderId) return false;
    // True when the lesson's group and the experiment agree: with the overrider in use OtherOrders
    // passes and MainLine fails, without it the reverse. So just one of the two claim rows for
    // 10602 is due for a given player.
    return lesson.players == For::All ||
           (lesson.players == For::OtherOrders) == ABTestManager::UseMergeTaskOverrider();
}

Transform* Find(At at, const MergeTaskUnit& card) {
    if (at == At::Card) return card.normalBgRectTransForGuide.Get();
    if (at == At::FirstTarget) return card.GetFirstTargetTrans();
    // At::Nothing ends here as null, while Teach still passes the card's background as the area.
    return at == At::ClaimButton ? card.GetClaimButtonTrans() : nullptr;
}

void Teach(std::span<const Lesson> lessons, const MergeTaskUnit& card) {
    for (const Lesson& lesson : lessons)
        if (IsDue(lesson, card.GetTaskId()))
            TutorialFront::Get().CheckAndShow(
                lesson.step, {.at = Find(lesson.at, card), .area = card.normalBgRectTransForGuide});
}
}  // namespace

bool OrderLessons::ExplainsTargets(int orderId) {
    return std::ranges::any_of(TargetLessons, [&](auto& each) { return IsDue(each, orderId); });
}

void OrderLessons::ExplainTargets(const MergeTaskUnit& card) {
    Teach(TargetLessons, card);
}

void OrderLessons::PointAtClaim(const MergeTaskUnit& card) {
    Teach(ClaimLessons, card);
    // Depends on the player's level and not on the order, so it is also triggered for orders
    // without a claim lesson.
    if (GameManager::PlayerData->GetAnimLevel() < 4)
        TutorialFront::Get().TriggerPointFinishTaskUnit();
}

void OrderLessons::OnFirstTargetTapped() {
    TutorialFront::Get().Finish(MergeGuide_4_4);
    TutorialFront::Get().Finish(MergeGuide_12_3);
}

void OrderLessons::OnClaimed(int orderId) {
    // Matches by order id without asking IsDue, so serving 10602 finishes both MergeGuide_11_1 and
    // MergeGuide_11_3_Alt, whichever group the player is in.
    for (const Lesson& lesson : ClaimLessons)
        if (lesson.order == orderId) TutorialFront::Get().Finish(lesson.step);
}
