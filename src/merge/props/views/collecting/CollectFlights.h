// What flies from a collected prop to where it counts. The prop itself is gone by then; the player
// owns everything already.
#pragma once

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "merge/board/ActivityBoards.h"
#include "tables/items/MergeItemData.h"
#include "ui/flights/IItemFlyReceiver.h"
#include "ui/flights/IconFlight.h"

class SceneObject;

namespace CollectFlights {
// An amount is shared by up to eight icons, which leave one after another from around a point. Its
// counter rises as they land. Without a layer they fly in that of the board's effects.
void FlyShares(const MergeItemData& item, Vector2 from, SceneObject* layer = nullptr);
// A reward that was claimed on a screen, above all screens: a currency in shares, anything else as
// one icon.
void FlyClaimed(const MergeItemData& reward, Vector2 from);
// One icon of a currency on a way of the caller's. The counter waits for it from now on.
void FlyOne(const MergeItemData& share, Vector2 from, const IconFlight& way, float delay = 0);
// The gift of a book: one icon above all screens. The counter waits for it from now on.
void FlyGift(const MergeItemData& gift, Vector2 from);
// Points of an event: the more there are, the more icons, each with the first prop of its route.
void FlyScore(const MergeItemData& score, int propId, const ActivityBoardKind::Score& kind,
              Vector2 from);

// How many each of the icons stands for.
std::vector<int> Shares(int amount);
int ScoreIconCount(int points);
}  // namespace CollectFlights
