// Keys and what they open: chests, converters, and the dog of the cake event's board.
#include "engine/base/Lists.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "merge/board/ActivityBoards.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/fronts/CakeBoardDog.h"
#include "merge/props/Prop.h"
#include "merge/props/PropFlight.h"
#include "merge/props/PropLogic.h"
#include "tables/items/LazyItems.h"
#include "tables/props/DTMergePropData.h"

namespace {
// A plain key must name the chest. A multi-use key is matched by chest and kind of board together,
// so the same pair can fit on one board and not on another.
bool Fits(const PropLogic& key, const PropLogic& chest) {
    const PropType type = key.propData->propType;
    return (type == PropType::Key_29 && key.propData->Names(chest.propId)) ||
           key.propData->MatchesMultiUseKeyChest(chest.propId,
                                                 static_cast<int>(GameManager::Merge->RecentType));
}

std::vector<MergeItemData> Contents(const PropLogic& prop) {
    return ItemsOf(prop.propData->CustomString());
}

void Opened(PropLogic& used) {
    // The key goes before the map is saved. Callers change the lock before they call this, so the
    // save has the new state of the lock and no key.
    GameManager::Merge->ReleaseProp(&used, true);
    SoundExtension::PlayAudio("SFX_BP_Unlock");
    GameManager::Merge->SavePropDistributedMap();
    GameManager::Event->Fire(ChessboardLayoutChangeEventArgs{});
}
}  // namespace

// With actualInput false it only answers whether the key would open the chest, and changes
// nothing.
bool PropLogic::TryOpenChestWithKey(PropLogic& key, bool actualInput) {
    if (propData->propType != PropType::LockedChest_28 || !IsUsable() || !key.IsUsable() ||
        !notYetGetRewardList.empty() || !Fits(key, *this))
        return false;
    if (!actualInput) return true;

    // Filled before Opened, which saves the board.
    notYetGetRewardList = Contents(*this);
    Opened(key);
    if (view) view->OnChestOpen();
    if (square) TriggerMergeOccurAround(*square);
    const ActivityBoardKind* event = FindLiveActivityBoard();
    if (event && event->chestOpened) event->chestOpened(propId);
    return true;
}

// There is no trial run here: once the checks pass, the convertable is used up.
bool PropLogic::TryUseConverter(PropLogic& convertable) {
    if (propData->propType != PropType::Converter_32 ||
        convertable.propData->propType != PropType::Convertable_33 || !IsUsable() ||
        !propData->Names(convertable.propId))
        return false;
    // Read before Opened releases the prop that they come from.
    const auto contents = Contents(convertable);
    // Added to what is still waiting, not put in its place, so a converter can take another prop
    // before it is emptied.
    AddAll(notYetGetRewardList, contents);
    Opened(convertable);
    if (view) {
        view->OnSelected();
        view->ShowPropMergeEffect();
    }
    return true;
}

bool PropLogic::TryActivateDog(PropLogic& key, bool actualInput) {
    CakeBoardDog& dog = CakeBoardDog::Get();
    if (propData->propType != PropType::CakeBoardDog_35 || !IsUsable() || dog.IsUnlocked())
        return false;
    if (key.propId != dog.KeyId()) {
        // A key that names the dog but is not the one it waits for makes it show its bubble, also
        // in a trial run.
        if (key.propData->Names(propId) && view) view->ShowBubble();
        return false;
    }
    if (!actualInput) return true;
    // Unlocked before Opened saves, and from then on IsUnlocked turns further keys away.
    dog.Unlock();
    Opened(key);
    if (view) {
        view->OnChestOpen();
        view->OnSelected();
        view->ShowPropMergeEffect();
    }
    return true;
}

// ---- A tap on a key

bool PropLogic::TapKey() {
    if (GameManager::Merge->RecentType == MergeComponentType::MainBoard_1) {
        Log::Error("Type29 Prop Appear In MainBoard?");
        return false;
    }
    const ActivityBoardKind* event = FindLiveActivityBoard();
    // The next area has the first claim on a key, then a lock on the board. Only when neither
    // takes it does the event get to say that it fits nothing.
    if (event && event->isKeyOfNextArea && event->isKeyOfNextArea(propId)) {
        event->openNextArea(*this);
    } else if (!FlyToLock() && event && event->keyFitsNothing) {
        event->keyFitsNothing(*this);
    }
    return true;
}

// True when something on the board takes it.
bool PropLogic::FlyToLock() {
    for (auto& prop : GameManager::Merge->GetAllProps()) {
        // Asked as a trial, so the search spends nothing and stops at the first prop that accepts.
        if (!prop ||
            (!prop->TryOpenChestWithKey(*this, false) && !prop->TryActivateDog(*this, false)))
            continue;
        PropFlight::Start(*this, *prop, GlobalMaskReason::KeyFly,
                          [](PropLogic& key, PropLogic& lock) {
                              // The lock is tried again in earnest at the end of the flight, and
                              // the same checks decide whether the key is spent.
                              lock.TryOpenChestWithKey(key, true) || lock.TryActivateDog(key, true);
                          });
        return true;
    }
    return false;
}
