// On a target while the board's shop has that prop, or one of its materials, on offer today.
#pragma once

#include "engine/scene/Component.h"

class MergeTaskShopAvailableMark : public Component {
public:
    static bool IsOnOffer(int propID);

    void Init(int propID);
    void Release();

private:
    void Show(bool isAvailable);

    bool isAvailableInShop = false;
    Living watching;
};
