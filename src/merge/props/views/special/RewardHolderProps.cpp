/*
 * Board props that hold rewards: chests and converters that a tap opens with a fitting prop from
 * the board, and rocks that a tap breaks level by level. What decides their state is read from
 * propLogic, above all its notYetGetRewardList, while the marks, guides and bars are assets that
 * arrive later through callbacks, so the pointers to them stay null until then. A chest hands the
 * found prop to PropFlight, whose callback does the opening. A rock raises its mask, waits for the
 * swing, drops the mask and then breaks, and may pass a tap noted meanwhile on to the next rock.
 */
#include "merge/props/views/special/RewardHolderProps.h"

#include "engine/frame/Input.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/ActivityBoards.h"
#include "merge/board/MergeComponent.h"
#include "merge/fronts/Pickaxes.h"
#include "merge/props/PropFlight.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/props/input/BoardFinger.h"
#include "merge/props/views/marks/GeneratorMark.h"
#include "merge/props/views/marks/LockedChestPropGuide.h"
#include "merge/props/views/marks/MineralPropProgressBar.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "ui/GameUIComponent.h"

namespace {
// Callers append the result to an asset's name. The event and its skin function are tested
// separately, as either can be null.
std::string BoardSkin() {
    const ActivityBoardKind* event = FindLiveActivityBoard();
    return event && event->skin ? event->skin() : "";
}

// The direction of the match differs: a converter lists the props that it takes, while a key lists
// the chests that it opens. A multi-use key is also matched against the board in RecentType, so
// the answer can change with the board.
bool Opens(const MergePropData& key, const MergePropData& lock) {
    if (lock.propType == PropType::Converter_32)
        return key.propType == PropType::Convertable_33 && lock.Names(key.ID);
    return (key.propType == PropType::Key_29 && key.Names(lock.ID)) ||
           key.MatchesMultiUseKeyChest(lock.ID, static_cast<int>(GameManager::Merge->RecentType));
}

// Of several the last; -1 for none.
int KeyOf(const MergePropData& lock) {
    int key = -1;
    for (const MergePropData& row : TableOf<DTMergePropData>()->mergePropData)
        if (Opens(row, lock)) key = row.ID;
    return key;
}
}  // namespace

void RewardHolder::Initialize(PropLogic& logic) {
    DefaultProp::Initialize(logic);
    // Finds left over from before are still in the list, so a prop that is set up again with them
    // gets its mark at once.
    if (HoldsRewards()) ShowRewardsMark();
}

void RewardHolder::OnRelease() {
    // The list is emptied before the first release, so a call that leads back here finds nothing
    // to release twice.
    for (AssetRequest& asset : std::exchange(attached, {})) asset.Release();
    DefaultProp::OnRelease();
}

bool RewardHolder::HoldsRewards() const {
    return !propLogic->notYetGetRewardList.empty();
}

void RewardHolder::ShowRewardsMark() {
    // The flag is set when the mark is asked for, not when it arrives, so a second call during the
    // load adds no second mark.
    if (std::exchange(hasRewardsMark, true)) return;
    Attach("GeneratorMark", GetObject(), [](SceneObject& made) {
        if (auto* mark = made.FindBeneath<GeneratorMark>(true)) mark->Init(nullptr, 0, false);
    });
}

void RewardHolder::Attach(const std::string& asset, SceneObject& under, Action<SceneObject&> made) {
    attached.push_back(Assets::Instantiate(asset, &under, On(this, [=](const AssetRequest& answer) {
                                               // An answer without an object is dropped here, so
                                               // `made` can take a reference and needs no null
                                               // test.
                                               if (answer.GetObject()) made(*answer.GetObject());
                                           })));
}

// ---- Chests and converters

void LockedChestProp::Initialize(PropLogic& logic) {
    RewardHolder::Initialize(logic);
    const ActivityBoardKind* event = FindLiveActivityBoard();
    // A live event with a hint of its own gets it in its skin; otherwise the common guide is
    // loaded, without a skin's suffix.
    Attach(event && event->chestKeyHint ? event->chestKeyHint + BoardSkin()
                                        : "CommonLockedChestPropGuide",
           *body, On(this, &LockedChestProp::TakeGuide));
}

// Runs when the guide has been loaded. Without a key in the table the object is hidden and
// lockedChestPropGuide stays null, which makes the bubble calls do nothing. With rewards waiting
// it is hidden too, but still bound and filled.
void LockedChestProp::TakeGuide(SceneObject& made) {
    const int key = KeyOf(*propLogic->propData);
    made.SetActive(key > 0 && !HoldsRewards());
    if (key <= 0) return;
    lockedChestPropGuide = made.FindBeneath<LockedChestPropGuide>(true);
    if (lockedChestPropGuide) lockedChestPropGuide->OnInit(MergeItemData::FromSinglePropID(key));
}

void LockedChestProp::ShowBubble() {
    if (lockedChestPropGuide) lockedChestPropGuide->ShowBubble();
}

void LockedChestProp::OnDragStart() {
    if (lockedChestPropGuide) lockedChestPropGuide->HideBubble();
    RewardHolder::OnDragStart();
}

void LockedChestProp::OnChestOpen() {
    if (lockedChestPropGuide) {
        lockedChestPropGuide->HideBubble();
        lockedChestPropGuide->GetObject().SetActive(false);
    }
    ShowRewardsMark();
    ShowPropMergeEffect();
}

// True means that a prop was sent on its way; false means that the bubble was asked for instead.
bool LockedChestProp::OnClick() {
    const bool isConverter = propLogic->propData->propType == PropType::Converter_32;
    if (isConverter ? FetchConvertable() : FetchKey()) return true;
    ShowBubble();
    return false;
}

bool LockedChestProp::FetchKey() {
    for (auto& prop : GameManager::Merge->GetAllProps()) {
        // With false the call serves as the test for a fitting key; the flight's callback repeats
        // it with true. The first prop that passes is taken.
        if (!prop || !propLogic->TryOpenChestWithKey(*prop, false)) continue;
        PropFlight::Start(
            *prop, *propLogic, GlobalMaskReason::KeyFly,
            [](PropLogic& key, PropLogic& chest) { chest.TryOpenChestWithKey(key, true); });
        return true;
    }
    return false;
}

bool LockedChestProp::FetchConvertable() {
    for (auto& prop : GameManager::Merge->GetAllProps()) {
        // A candidate must be named in the converter's data, have a view that can fly, and stand
        // still. Immovable and petrified props are passed over even if their id fits.
        if (!prop || !propLogic->propData->Names(prop->propId) || !prop->GetProp() ||
            prop->GetMovementState() != PropMovementState::Static || prop->IsImmovable() ||
            prop->IsPetrified())
            continue;
        PropFlight::Start(
            *prop, *propLogic, GlobalMaskReason::WishActivityBoardConvertableAutoFly,
            [](PropLogic& flying, PropLogic& converter) { converter.TryUseConverter(flying); });
        return true;
    }
    return false;
}

// ---- Minerals

void MineralProp::Initialize(PropLogic& logic) {
    RewardHolder::Initialize(logic);
    const std::string skin = BoardSkin();
    Attach("MineralPropProgressBar" + skin, *body, On(this, &MineralProp::TakeProgressBar));
    // The hint starts hidden. SetMineralPropHintActive does nothing before this callback has run,
    // and such a request is not remembered.
    Attach("MineralPropHint" + skin, *body, On(this, [this](SceneObject& made) {
               mineralPropHintObj = &made;
               made.SetActive(false);
           }));
    logic.SetImmovable(true);
}

// One that is still whole shows no bar.
void MineralProp::TakeProgressBar(SceneObject& made) {
    const int steps = static_cast<int>(GameManager::Merge->GetMergeRouteList(GetId()).size());
    progressBar = made.FindBeneath<MineralPropProgressBar>(true);
    if (progressBar) progressBar->Init(GetRank(), steps);
    // With a route of 4 steps, a rock of rank 4 hides its bar and one of rank 3 shows it. Finds
    // still waiting show it at rank 4 as well.
    made.SetActive(GetRank() != steps || HoldsRewards());
}

void MineralProp::SetMineralPropHintActive(bool show) {
    if (!mineralPropHintObj) return;
    mineralPropHintObj->SetActive(show);
    // From the begin, so that all hints of a board beat together.
    Skeleton* figure = show ? mineralPropHintObj->FindBeneath<Skeleton>(true) : nullptr;
    if (figure) figure->PlayClip(figure->startingClip, true);
}

// Gives the text to show, or null when the rock may be struck. Finds that are still waiting refuse
// the blow before pickaxes are counted.
const char* MineralProp::GetRefusal() const {
    if (HoldsRewards()) return "Merge.BoardFull";
    if (Pickaxes::Get().PickaxeNum() < 1) return "UI.EXCVB.NoTool";
    return GameManager::Merge->GetNearestEmptySquare(propLogic->GetSquare()) ? nullptr
                                                                             : "Merge.BoardFull";
}

// A finger is quicker than the pickaxe, and touches are masked while it strikes.
void MineralProp::NoteNextTap() {
    // Queues itself again for as long as the mask is held, so dropping the mask ends the polling.
    // A later press overwrites an earlier one.
    if (!mask.IsHeld()) return;
    if (Input::PressBegan() && PropsManager::Instance)
        next = PropsManager::Instance->GetHitSquare();
    GameManager::Task->AddDelayTriggerTask(0, On(this, &MineralProp::NoteNextTap));
}

bool MineralProp::OnClick() {
    constexpr float Swing = 0.366f;
    if (mask.IsHeld()) return true;
    if (const char* term = GetRefusal()) {
        propLogic->ShowHint(term);
        return true;
    }
    GameManager::Event->Fire(MineralPropBreakEventArgs{propLogic->GetSquare()});
    // The mask must be up before NoteNextTap, which returns at once when it is not held.
    mask.Raise(GlobalMaskReason::MineralPropAnim);
    NoteNextTap();
    GameManager::Task->AddDelayTriggerTask(
        Swing, On(this, [this, board = GameManager::Merge->RecentType] {
            // Dropped before the early return, so that touches come back even if the rock is gone
            // or another board was opened during the swing.
            mask.Drop();
            if (!propLogic || GameManager::Merge->RecentType != board) return;
            // Taken out before Break, which may change or remove this rock, and cleared so that an
            // old tap is not used again after a later blow.
            const Ref<Square> then = std::exchange(next, nullptr);
            Break();
            // Looked up after Break, so it is the prop that stands on the square now. If the same
            // rock was tapped and remains a rock, it is struck again.
            PropLogic* rock = then ? then->GetFilledProp() : nullptr;
            if (rock && rock->propData->propType == PropType::Mineral_27 &&
                !GameManager::UI->GlobalMaskPanelIsShown() && !BoardFinger::IsGuideRunning())
                rock->OnClick();
        }));
    return true;
}

// Uses up one pickaxe, adds the level's finds to the waiting list, then either sends them out or
// steps the rock down at once when there are none.
void MineralProp::Break() {
    // Kept in a local, since stepping down may end the prop or this view's hold on it; it is
    // tested again before the marks are touched.
    const Ref<PropLogic> mineral = propLogic;
    // Read before the downgrade, so that OnMineralBroken hears of the level that was broken and
    // not of the one that follows.
    const int broken = GetId();
    Pickaxes::Get().UseOne();
    MergeItemData::ParseMergeItemDataList(mineral->propData->CustomString(),
                                          mineral->notYetGetRewardList);
    // It steps down when the last find is out; those without room come as soon as there is some.
    if (HoldsRewards()) {
        mineral->InternalSpawnSmallBoardPropRewardAuto();
    } else {
        mineral->MineralPropDowngrade();
    }
    if (mineral) {
        ShowRewardsMark();
        if (progressBar) progressBar->GetObject().SetActive(true);
    }
    GameManager::Merge->SavePropDistributedMap();
    Pickaxes::Get().OnMineralBroken(broken);
}
