// An empty main board, with a player who looks props up.
#pragma once

#include "merge/ui/routes/MergeRouteSlot.h"
#include "tests/merge/ui/BarTest.h"

struct RouteTest : BarTest {
    using BarTest::BarTest;
    using Ids = std::vector<int>;

    // The props that can be seen beneath something; 0 for a question mark.
    static Ids PropsIn(const Component& area) {
        Ids ids;
        if (!area.GetObject().IsActive()) return ids;
        for (const MergeRouteSlot* slot : area.GetObject().FindAllBeneath<MergeRouteSlot>())
            ids.push_back(slot->unknownBg->IsActive() ? 0 : slot->GetPropId());
        return ids;
    }
    static MergeRouteSlot& SlotOf(const Component& area, int propId) {
        for (MergeRouteSlot* slot : area.GetObject().FindAllBeneath<MergeRouteSlot>())
            if (slot->GetPropId() == propId) return *slot;
        throw std::runtime_error(Format("no slot shows {0}", propId));
    }
};
