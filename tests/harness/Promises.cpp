/*
 * Compares what the screen promises with what the player is credited, in both directions. A press
 * on the map notes the items and numbers of the popup under the finger, and a later credit that
 * matches none of them is unannounced. A new reward panel has its icons added up, and an item
 * shown more often than it was credited is unpaid. The first check hangs on the credit signal, the
 * second on the frames of the game.
 */
#include "tests/harness/Promises.h"

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/frame/Input.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Selectable.h"
#include "rewards/CreditEffects.h"
#include "rewards/RewardArea.h"
#include "rewards/RewardManager.h"
#include "rewards/RewardPanel.h"
#include "ui/flights/FlyReward.h"
#include "ui/popups/PopupMenuForm.h"
#include "ui/widgets/items/ItemSlot.h"
#include "ui/widgets/items/UISingleItem.h"

namespace {
constexpr int FramesUntilSeen = 3;

// "x1 000" has the number 1000, "3/5" has 3 and 5.
void AddNumbers(const std::string& text, std::set<int>& numbers) {
    // -1 means that no number is being read. One space or comma may stand within a number, so "1
    // 000" is 1000, but "3, 5" ends the 3 at its second separator. The added "|" closes a number
    // at the end of the text.
    int number = -1;
    bool isSpaced = false;
    for (const char letter : text + "|") {
        if (letter >= '0' && letter <= '9') {
            number = std::max(number, 0) * 10 + (letter - '0');
            isSpaced = false;
        } else if (number >= 0 && !isSpaced && (letter == ' ' || letter == ',' || letter < 0)) {
            isSpaced = letter >= 0;
        } else if (number >= 0) {
            numbers.insert(std::exchange(number, -1));
        }
        // Keeps the next digit from overflowing: 100,000,000 * 10 + 9 still fits an int.
        if (number > 100'000'000) number = 0;
    }
}

std::string KindOfItem(const MergeItemData& item) {
    return Format("{0}|{1}", item.itemType, item.itemID);
}
}  // namespace

// The former watcher is called first and put back at the end, so nested watchers must end in the
// reverse order of their making.
Promises::Promises(GameRun& game) : game(game), formerWatcher(game.afterFrame) {
    game.afterFrame = [this] {
        if (formerWatcher) formerWatcher();
        if (!GameRun::IsOnMap()) return;
        if (Input::PressBegan()) Look();
        CountNewPanel();
    };
    RewardCredited().Add(On(listener, [this](const MergeItemData& reward,
                                             const std::string& source) { Hear(reward, source); }));
}

Promises::~Promises() {
    game.afterFrame = formerWatcher;
}

// Climbs from the topmost graphic to the nearest Selectable, and from there to its popup. Outside
// a popup the lists stay empty, which turns off the check in Hear.
void Promises::Look() {
    const auto hit = Scene::GraphicsAt(Input::PointerPosition());
    const SceneObject* object = hit.empty() ? nullptr : &hit.front()->GetObject();
    while (object && !object->Find<Selectable>()) object = object->GetParent();
    button = object ? object->GetName() : "";
    while (object && !object->Find<PopupMenuForm>()) object = object->GetParent();
    items.clear();
    numbers.clear();
    if (!object) return;
    button = object->GetName() + "." + button;
    for (const auto* each : object->FindAllBeneath<UISingleItem>())
        if (each->IsActive()) items.push_back(each->GetItem());
    for (const auto* each : object->FindAllBeneath<ItemSlot>())
        if (each->IsActive()) items.push_back(each->GetItem());
    for (const auto* each : object->FindAllBeneath<Text>())
        if (each->IsActive()) AddNumbers(each->GetText(), numbers);
}

void Promises::CountNewPanel() {
    const RewardManager& rewards = RewardManager::Instance();
    RewardPanel* panel = rewards.CurrentRewardPanel();
    if (panel == counted.Get() || !rewards.CheckLoadComplete()) {
        framesLoaded = 0;
        return;
    }
    // One that is pushed aside before it is seen leaves its rewards to the next.
    if (panel && ++framesLoaded < FramesUntilSeen) return;
    counted = panel;
    if (!panel) return;
    std::erase_if(areas, [](const Ref<RewardArea>& area) { return !area; });
    for (RewardArea* area : rewards.GetObject().FindAllBeneath<RewardArea>()) {
        // The icons of an earlier panel may still be landing.
        if (std::ranges::find(areas, area, &Ref<RewardArea>::Get) != areas.end()) continue;
        areas.emplace_back(area);
        for (const FlyReward* icon : area->GetObject().FindAllBeneath<FlyReward>(true)) {
            const std::string item = KindOfItem(icon->ItemData());
            shown[item] += icon->ItemData().itemNum;
            // Both sums run on over all panels: with 5 credited, a first panel showing 5 is fine,
            // but a second one showing 5 more makes 10 and is reported.
            if (shown[item] > paid[item]) unpaid.insert(panel->GetName() + ": " + item);
        }
    }
}

void Promises::Hear(const MergeItemData& reward, const std::string& source) {
    // Booked before the exceptions below, since the panels show those rewards too.
    paid[KindOfItem(reward)] += reward.itemNum;
    if (items.empty() || source == "Test" || reward.IsIAPKey()) return;
    // The same item or its bare number is enough: 50 coins pass if "x50" stood anywhere in the
    // popup.
    if (std::ranges::count(items, reward) > 0 || numbers.contains(reward.itemNum)) return;
    unannounced.insert(Format("{0}: {1} of {2}", button, reward.ToString(), source));
}
