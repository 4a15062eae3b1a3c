/*
 * Shows the tasks of the pass as a scrolling list and sells the paid column. OnOpen builds the
 * rows and sets the scroll position, and once the panel shows, the list glides to the first row
 * with something to take. Each claim moves the list on and checks whether all is taken, which ends
 * the pass and closes the panel. A purchase unlocks the rows in place, without building them
 * again.
 */
#include "events/boardpass/SmallBoardPassMainPanel.h"

#include "engine/scene/SceneObject.h"
#include "events/boardpass/SmallBoardPassModel.h"
#include "events/boardpass/SmallBoardPassTaskUnit.h"
#include "events/kit/panels/OverBoard.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/util/Children.h"
#include "offers/catalogue/TakeOffer.h"
#include "player/items/GameExtension.h"
#include "services/language/LocalizedText.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(SmallBoardPassMainPanel, Popup, purchaseButton, priceText, smallBoardPassTaskRoot,
                smallBoardPassTaskUnitSample, purchaseTextObj, alreadyPurchasedTextObj,
                purchasedIcon, aboutText)

namespace {
using Panel = SmallBoardPassMainPanel;

constexpr float RowHeight = 210;
constexpr float VisibleHeight = 800;

SmallBoardPassModel& Pass() {
    return SmallBoardPassModel::Instance();
}

// The first row with something to take, else the first that is not complete, else the first.
int FocusRow(const std::vector<PassTask>& tasks) {
    auto found =
        std::ranges::find_if(tasks, [](auto& task) { return Pass().HasSomethingToTake(task); });
    // Reached only when nothing can be taken; the player then sees the task to work on next.
    if (found == tasks.end()) found = std::ranges::find_if_not(tasks, &PassTask::IsComplete);
    return found == tasks.end() ? 0 : static_cast<int>(found - tasks.begin());
}
}  // namespace

void Panel::OnOpen(const Value&) {
    Bind(purchaseButton, &Panel::Purchase);
    CountDownTo(Pass().GetEndTime());
    GameExtension::SetPriceFromProduct(*priceText, Pass().GetProduct());
    BuildRows();
    ShowPurchaseState();
    OverBoard::KeepSquaresOff(Showing());
}

void Panel::BuildRows() {
    const std::vector<PassTask> tasks = Pass().GetTasks();
    const int count = static_cast<int>(tasks.size());
    aboutText->SetTerm(std::ranges::all_of(tasks, &PassTask::IsComplete)
                           ? "UI.SmallBoardPass.Full"
                           : "UI.SmallBoardPass.About");
    SceneObject& list = smallBoardPassTaskRoot->GetObject();
    for (int i = 0;
         auto* unit : GameUtility::AddChild(list, *smallBoardPassTaskUnitSample, count)) {
        unit->OnInit(tasks[i++], On(this, &Panel::OnClaimed));
        smallBoardPassTaskUnits.push_back(unit);
    }
    smallBoardPassTaskRoot->SetHeight(RowHeight * count);
    // Leaves one row visible above the focused one: for row 3 the list starts at row 2, an offset
    // of 420. For row 0 the bound keeps it at 0.
    const int topRow = std::max(FocusRow(tasks) - 1, 0);
    smallBoardPassTaskRoot->SetAnchoredPosition({0, RowHeight * topRow});
}

void Panel::ShowPurchaseState() {
    const bool isPaid = Pass().IsPaid();
    purchaseTextObj->SetActive(!isPaid);
    purchaseButton->GetObject().SetActive(!isPaid);
    alreadyPurchasedTextObj->SetActive(isPaid);
    purchasedIcon->SetActive(isPaid);
}

void Panel::OnShowInit() {
    Popup::OnShowInit();
    // Null because no row was claimed: the target is then counted from the top of the list.
    TryMoveToAvailableUnit(nullptr);
}

// Does nothing when no row is available, so the list stays where BuildRows or the player left it.
void Panel::TryMoveToAvailableUnit(const SmallBoardPassTaskUnit* from) {
    const auto& units = smallBoardPassTaskUnits;
    const auto next = std::ranges::find_if(units, [](auto& unit) { return unit->Available(); });
    if (next == units.end()) return;

    float target = RowHeight * (next - units.begin());
    if (from) {
        const float rowsApart =
            (*next)->GetObject().SiblingIndex() - from->GetObject().SiblingIndex();
        // Moves by the distance between the rows, so that the next one lands where the claimed one
        // stood. At offset 210, going from row 1 to row 3 adds 420 and gives 630.
        target = smallBoardPassTaskRoot->GetAnchoredPosition().y + RowHeight * rowsApart;
    }
    // The list must not scroll past its last row: 5 rows are 1050 high, so the offset ends at 250.
    // Three rows are 630 high, less than the visible 800, and stay at 0.
    const float lowest = std::max(smallBoardPassTaskRoot->GetHeight() - VisibleHeight, 0.f);
    target = std::clamp(target, 0.f, lowest);
    Showing().Own(Motion::MoveAnchored(*smallBoardPassTaskRoot, {0, target}, 0.5f).Delay(0.1f));
}

void Panel::Purchase() {
    if (Pass().IsPaid()) return;
    // After the end the pass still pays for what was reached, but nothing more can be.
    const bool isOver = Pass().GetEndTime() <= TimeUtil::GetRecentTimeStampInSeconds();
    // With no completed task the paid column could pay nothing any more, so the panel closes
    // instead of selling.
    if (isOver && std::ranges::none_of(Pass().GetTasks(), &PassTask::IsComplete))
        return HideThisForm();
    // The callback reads the paid flag afresh, which the credit registered in AddBoardPass sets.
    TakeOffer(Pass().GetProduct(), On(Showing(), [this] {
                  ShowPurchaseState();
                  for (auto& unit : smallBoardPassTaskUnits) unit->LockOff();
              }));
}

void Panel::OnClaimed(SmallBoardPassTaskUnit& unit) {
    // The list stays put while the claimed row still has something to take, such as its other
    // reward.
    if (!unit.Available()) TryMoveToAvailableUnit(&unit);
    CheckAndFinished();
}

void Panel::CheckAndFinished() {
    if (!Pass().IsEverythingTaken()) return;
    // The pass must be ended before the event is fired, since the map entrance listens to it and
    // its filter asks whether the pass still runs.
    Pass().End();
    GameManager::Event->Fire(CommonEventType::SmallBoardPassEnd);
    HideThisForm();
}

void Panel::OnRelease() {
    // Emptying the list here matters, as BuildRows only appends to it.
    for (auto& unit : std::exchange(smallBoardPassTaskUnits, {})) unit->OnRelease();
    GameManager::Event->Fire(CommonEventType::SmallBoardPassStatusChange);
    Popup::OnRelease();
}
