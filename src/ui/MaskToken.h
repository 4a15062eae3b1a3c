// A reason to block the player's touches, which is let go with its owner:
//
//   MaskToken mask;                                     a member of whoever plays the animation
//   mask.Raise(GlobalMaskReason::PackAnim);
//   ...
//   mask.Drop();                                        or the owner's end
//
// Reasons are members of a set: one that is held twice falls when it is first let go.
#pragma once

#include <utility>

#include "ui/GlobalMaskReason.h"

class MaskToken {
public:
    MaskToken() = default;
    explicit MaskToken(GlobalMaskReason reason) { Raise(reason); }
    MaskToken(MaskToken&& other) noexcept
        : reason(std::exchange(other.reason, GlobalMaskReason::None)) {}
    MaskToken& operator=(MaskToken&& other) noexcept;
    ~MaskToken() { Drop(); }

    // Lets go of an earlier reason first.
    void Raise(GlobalMaskReason to);
    void Drop();
    bool IsHeld() const { return reason != GlobalMaskReason::None; }

private:
    GlobalMaskReason reason = GlobalMaskReason::None;
};
