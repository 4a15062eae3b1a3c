// Where the player is, for the music. Without a map: in the first area.
#pragma once

#include "framework/core/Front.h"

class MusicPlace : public Front<MusicPlace> {
public:
    virtual int Area() const { return 1; }  // the one that is being decorated
};
