// The plug-ins that most packs have.
#pragma once

#include <string>
#include <vector>

#include "framework/events/CommonEventType.h"
#include "plugins/Question.h"
#include "plugins/popups/PopupStep.h"
#include "tables/items/MergeItemData.h"

class CustomContentBehaviourCollection;

namespace OfferRows {
// A popup of the map that counts as a pack, and comes only as one of the first two of a visit.
void AddMapPack(CustomContentBehaviourCollection& content, PopupRow row);
// A button in the map's right column, which looks again after each of these events.
void AddEntrance(CustomContentBehaviourCollection& content, std::string assetName, Filter isThere,
                 std::vector<CommonEventType> events = {}, AssetNameModifiers modifiers = {});
// For a row of unclaimed rewards without a source, whose panel only lists them: credits them in the
// frame in which the pack forgets them.
std::vector<MergeItemData> Paid(const std::vector<MergeItemData>& rewards,
                                const std::string& source);
}  // namespace OfferRows
