// The event that most features send: one type for all, told apart by `Type`.
#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Value.h"
#include "framework/events/CommonEventType.h"

struct CommonEventArgs {
    CommonEventType Type = CommonEventType::None;
    Values UserDatas;    // in an order that the type's sender and receivers agree on
    Ref<Living> Sender;  // only where receivers tell senders apart
};
