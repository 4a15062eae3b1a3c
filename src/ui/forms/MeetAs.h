// A form that was opened by name is met through an interface, so that its caller need not include
// it: `if (auto* shop = MeetAs<IShopForm>(form)) ...`.
#pragma once

#include "engine/base/Names.h"
#include "framework/core/Log.h"
#include "ui/forms/UIForm.h"

// Null, with an error in the log, when the form does not derive from the interface.
template <class Interface>
Interface* MeetAs(UIForm& form) {
    auto* met = dynamic_cast<Interface*>(&form);
    if (!met)
        Log::Error("{0} does not implement {1}.", form.UIFormName, ShortTypeName<Interface>());
    return met;
}
