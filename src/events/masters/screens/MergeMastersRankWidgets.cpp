/*
 * Draws the entrants of the ranking, as podium places and as rows of a scrolling list, and
 * animates the player's row from an old rank to the new one. Build copies one row per entrant in
 * rank order, so the row of rank r is at index r - 1, and the animation relies on this.
 * PlayRankChange drives PlaceRowsAround, which works out all moving rows from the distance
 * travelled and scrolls along. Two pinned copies of the player's row stand in while the real one
 * is scrolled out of view. Build has to come before scrolling or animating.
 */
#include "events/masters/screens/MergeMastersRankWidgets.h"

#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/ScrollView.h"
#include "events/masters/MergeMastersModel.h"
#include "player/PlayerDataComponent.h"
#include "player/profile/DTUserPortrait.h"
#include "tables/DataTableComponent.h"
#include "ui/bars/HeadPortrait.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF(MergeMastersTopThreePlayer, headPortrait, nameText, scoreText, chestButton)
FIELDS_OF_AFTER(MergeMastersMainRankProp, MergeMastersTopThreePlayer, rankText, otherPlayerRoot,
                mineRoot, rankObjs, chestImgs, rewardSingleItem)
FIELDS_OF(MergeMastersRankList, scrollArea, rankPropTemplate, topPlayerProp, bottomPlayerProp)

namespace {
constexpr float RowHeight = MergeMastersRankList::propHeight;

MergeMastersModel& Model() {
    return MergeMastersModel::Instance();
}

// Rivals draw from more faces than the table may have; those share the ones that it has.
int FaceOf(const MergeMastersNPC& rival) {
    const DTUserPortrait& table = *TableOf<DTUserPortrait>();
    if (table.GetDataRow(rival.portraitID)) return rival.portraitID;
    const auto faces = table.GetAllDataOfType(1);
    return faces.empty() ? 0 : faces[rival.id % faces.size()]->id;
}

// Ranks beyond the last object share it: with 4 objects, rank 9 shows the fourth. Rank 0 shows
// none.
void ShowOnlyThatOfRank(const std::vector<Ref<SceneObject>>& objects, int rank) {
    const int shown = std::min(rank, static_cast<int>(objects.size())) - 1;
    for (int i = 0; i < std::ssize(objects); ++i) objects[i]->SetActive(i == shown);
}

// The middle of the row, measured down from the top of the content: rank 1 lies half a row down,
// rank 3 two and a half.
float YOfRank(int rank) {
    return -(static_cast<float>(rank) - 0.5f) * RowHeight;
}

void Place(MergeMastersMainRankProp& row, int rank, float y) {
    row.SetRank(rank);
    row.GetTransform().SetAnchoredPosition({0, y});
}
}  // namespace

void MergeMastersTopThreePlayer::OnInit(int entrantID, int rank, const ChestAction& onChest) {
    PlayerDataComponent& player = *GameManager::PlayerData;
    // No rival is found for the player's ID, so null stands for the player from here on.
    const MergeMastersNPC* rival = Model().GetNPCByID(entrantID);
    headPortrait->Refresh(rival ? FaceOf(*rival) : player.GetHeadPortrait(),
                          rival ? RivalFrameID : PlayerFrameID);
    nameText->SetText(rival ? rival->name : player.GetPlayerName());
    scoreText->SetText(std::to_string(Model().GetScoreOf(entrantID)));
    chestButton->OnInit(
        On(this, [this, onChest] { onChest(rankCache, chestButton->GetTransform()); }));
    SetRank(rank);
}

void MergeMastersTopThreePlayer::OnRelease() {
    headPortrait->Release();
}

void MergeMastersMainRankProp::OnInit(int entrantID, int rank, const ChestAction& onChest) {
    MergeMastersTopThreePlayer::OnInit(entrantID, rank, onChest);
    mineRoot->SetActive(entrantID == MergeMastersModel::PlayerID);
    otherPlayerRoot->SetActive(entrantID != MergeMastersModel::PlayerID);
    const std::vector<MergeItemData> rewards = Model().GetRewardsOf(rank);
    // Several rewards show as a chest, a single one as the item itself, and none as neither.
    // SetRank leaves this choice alone, so during a rank change it stays that of the final rank.
    chestButton->GetObject().SetActive(rewards.size() > 1);
    rewardSingleItem->GetObject().SetActive(rewards.size() == 1);
    if (rewards.size() == 1) rewardSingleItem->InitWithNoPlusNorx(rewards.front());
}

void MergeMastersMainRankProp::SetRank(int rank) {
    MergeMastersTopThreePlayer::SetRank(rank);
    rankText->SetText(std::to_string(rank));
    ShowOnlyThatOfRank(rankObjs, rank);
    ShowOnlyThatOfRank(chestImgs, rank);
}

void MergeMastersMainRankProp::OnRelease() {
    MergeMastersTopThreePlayer::OnRelease();
    rewardSingleItem->OnRelease();
}

// ---- The list

void MergeMastersRankList::Build(const std::vector<int>& ranking, bool pinsPlayer,
                                 const ChestAction& onChest) {
    constexpr float RoomBelow = 50;
    // Build also runs on a filled list, when the round ends with the menu open, so the old rows go
    // first.
    OnRelease();
    for (int id : ranking) {
        SceneObject& copy = rankPropTemplate->GetObject().Copy(&scrollArea->content->GetObject());
        copy.SetActive(true);
        auto& row = *rankPropList.emplace_back(copy.Find<MergeMastersMainRankProp>());
        const int rank = static_cast<int>(rankPropList.size());
        row.OnInit(id, rank, onChest);
        Place(row, rank, YOfRank(rank));
        // Without the player in the ranking `myRank` stays 0, which keeps the pinned rows hidden.
        if (id == MergeMastersModel::PlayerID) myRank = rank;
    }
    scrollArea->content->SetHeight(static_cast<float>(ranking.size()) * RowHeight + RoomBelow);
    scrollArea->vertical = true;
    isPinning = pinsPlayer;
    for (const auto& pinned : {topPlayerProp, bottomPlayerProp})
        pinned->OnInit(MergeMastersModel::PlayerID, myRank, onChest);
}

void MergeMastersRankList::ScrollToPlayer(bool isAnimated) {
    Transform& content = *scrollArea->content;
    const float furthest =
        std::max(content.GetHeight() - scrollArea->GetTransform().GetHeight(), 0.f);
    const float rowY = MyRow().GetTransform().GetAnchoredPosition().y;
    // Puts the player's row three rows below the top of the view. Rank 10 lies 9.5 rows down, so
    // the content moves by 6.5; ranks 1 to 3 come out below 0 and stay at the top.
    const Vector2 target{0, std::clamp(-rowY - 3 * RowHeight, 0.f, furthest)};
    // An earlier scroll that is still running would pull the content away from the new target.
    Motion::Kill(content);
    if (!isAnimated) return content.SetAnchoredPosition(target);
    Motion::MoveAnchored(content, target, 0.5f).Delay(0.05f);
}

Tween MergeMastersRankList::PlayRankChange(int fromRank, Action<> arrived) {
    // The old rank may lie beyond this list, and it is used below to find rows by index. The list
    // must hold at least one row.
    fromRank = std::clamp(fromRank, 1, static_cast<int>(rankPropList.size()));
    const float places = static_cast<float>(std::abs(fromRank - myRank));
    const auto move =
        On(this, [=, this](float travelled) { PlaceRowsAround(fromRank, travelled); });
    // Dragging is off until the end, as each step of the move sets the scroll position itself.
    scrollArea->vertical = false;
    MyRow().GetObject().SetLastSibling();
    // Build has put the rows at their final places, so they are moved back before the first wait.
    PlaceRowsAround(fromRank, 0);
    return Sequence(*this)
        .Wait(0.5f)
        .Append(Motion::Scale(MyRow(), 1.05f, 0.15f))
        .Append(Motion::Number(*this, 0, places * RowHeight, std::sqrt(places) * 0.66f, move)
                    .Ease(Ease::InOutQuint))
        .Wait(0.1f)
        .Append(Motion::Scale(MyRow(), 1, 0.1f))
        .Call(On(this, [this, arrived] {
            scrollArea->vertical = true;
            arrived();
        }));
}

// Each row that the player's passes gives way by one place, a little quicker than it is passed.
void MergeMastersRankList::PlaceRowsAround(int fromRank, float travelled) {
    const int step = myRank < fromRank ? -1 : 1;  // of the player's rank
    const auto way = static_cast<float>(step);
    int passed = 0;
    for (int i = 0; i < std::abs(fromRank - myRank); ++i) {
        const int rank = fromRank + step * i;  // where this row ends
        const float overlap = std::clamp(travelled / RowHeight - static_cast<float>(i), 0.f, 1.f);
        // The arcsine runs ahead of the overlap and the minimum stops it at one row. At full
        // overlap it gives about 471, so RowHeight must not exceed that, or passed rows would stop
        // short of their places.
        const float given = std::min(RowHeight, std::asin(overlap) * 300);
        passed += overlap >= 1;
        Place(*rankPropList[rank - 1], overlap >= 1 ? rank : rank + step,
              YOfRank(rank + step) + way * given);
    }
    Place(MyRow(), fromRank + step * passed, YOfRank(fromRank) - way * travelled);
    ScrollToPlayer(false);
}

void MergeMastersRankList::LateInFrame() {
    const bool pins = isPinning && myRank > 0;
    // The row is looked up only when there is one to pin. At most the copy on the side where the
    // row has left the view should show, so heights are compared in world space.
    const float y = pins ? MyRow().GetTransform().GetPosition().y : 0;
    topPlayerProp->GetObject().SetActive(pins && y > topPlayerProp->GetTransform().GetPosition().y);
    bottomPlayerProp->GetObject().SetActive(pins &&
                                            y < bottomPlayerProp->GetTransform().GetPosition().y);
}

void MergeMastersRankList::OnRelease() {
    myRank = 0;
    // The list is emptied before its rows are destroyed, so it holds no reference to a destroyed
    // row.
    for (const auto& row : std::exchange(rankPropList, {})) {
        row->OnRelease();
        row->GetObject().Destroy();
    }
    for (const auto& pinned : {topPlayerProp, bottomPlayerProp}) pinned->OnRelease();
}
