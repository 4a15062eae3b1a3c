// What a prop keeps in its text (SavedData.h), by key. Players' saves hold the keys: a new one may
// come, but none changes its name or its meaning. Moments are seconds since 1970.
//
// PropLogicSaving.cpp joins each key with the member that it keeps.
#pragma once

#include <string_view>

namespace PropKeys {
using Key = std::string_view;

inline constexpr Key PropId = "ID";
inline constexpr Key Birthday = "BTH";     // the day on which it was made, counted from 1970
inline constexpr Key RandomSeed = "RAND";  // decides which props a pack offers
inline constexpr Key IceBreaks = "FPBT";   // when its ice breaks; only frozen props have it

// Uses left, and since when new ones are on their way.
inline constexpr Key TapUses = "CMC";
inline constexpr Key TapRefillStart = "LMRT";
inline constexpr Key ExtraUses = "EMC";  // go first, and do not come back
inline constexpr Key AutoUses = "CAC";   // of what it gives by itself
inline constexpr Key AutoRefillStart = "LART";

// In a bubble of the main board.
inline constexpr Key IsInBubble = "IIB";
inline constexpr Key BubbleBreaks = "BBT";
inline constexpr Key IsGuideBubble = "IGB";     // the tutorial's, which is free
inline constexpr Key IsBubbleBought = "IBB";    // paid for, and not yet opened
inline constexpr Key BubblePrice = "ICB";       // the discounted one
inline constexpr Key IsBubbleOrdered = "IFDB";  // 1: it has the discount because an order needs it

// A generator that opens only some time after the player has asked for it.
inline constexpr Key IsUnlocking = "SU";  // 1 or 0
inline constexpr Key UnlockStart = "SUT";

// A cooking instrument: the ids of the materials in it, separated by ";", and as many entries for
// the uses that each has left (empty: it has none to count) and for its birthday.
inline constexpr Key Materials = "CML";
inline constexpr Key MaterialUses = "CMLE";
inline constexpr Key MaterialBirthdays = "CMLB";
inline constexpr Key CookingStart = "SCTS";  // 0 while it does not cook

// On the board of an event.
inline constexpr Key IsRewardBubble = "ISBB";  // no prop, but a bubble that holds ...
inline constexpr Key BubbleReward = "CMID";    // ... this item
inline constexpr Key HeldRewards = "NYGRL";    // items that it has yet to give, separated by ";;"
}  // namespace PropKeys
