/*
 * Plays praise gestures over cells from a pool of figures. A figure counts as idle when its object
 * is inactive, so Play activates the one it acquires, and Release deactivates it when the clip
 * completes.
 */
#include "minigame/board/RazizudiEncouragementPlayer.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"

namespace {
constexpr float DisplayScale = 0.708f, YOffset = -94.4f;
// Indexed by the number of the gesture type, so the order must follow the enum. The empty slot
// stands for None, which Play turns away.
constexpr const char* ClipByType[] = {"", "Like", "Clap", "BlowTrumpet"};

bool IsIdle(const Ref<Skeleton>& hand) {
    return !hand->GetObject().IsActiveSelf();
}
}  // namespace

void RazizudiEncouragementPlayer::Play(RazizudiEncouragementType type, const Transform& cell) {
    if (type == RazizudiEncouragementType::None) return;
    const Ref<Skeleton> hand = &Acquire();
    hand->GetObject().SetLastSibling();
    hand->GetObject().SetActive(true);
    hand->GetTransform().SetScale(DisplayScale);
    hand->GetTransform().SetLocalPosition(cell.ToSpaceOf(GetTransform(), {}) + Vector2(0, YOffset));
    hand->PlayClip(ClipByType[static_cast<int>(type)]).OnComplete(On(this, [this, hand] {
        Release(*hand);
    }));
    hand->UpdateNow();
}

Skeleton& RazizudiEncouragementPlayer::Acquire() {
    const auto idle = std::find_if(pool.rbegin(), pool.rend(), IsIdle);
    if (idle != pool.rend()) return **idle;
    return *pool.emplace_back(handTemplate->GetObject().Copy(&GetObject()).Find<Skeleton>());
}

void RazizudiEncouragementPlayer::Release(Skeleton& hand) {
    hand.GetObject().SetActive(false);
    // The count includes the figure just switched off: a fifth idle one is kept, a sixth
    // destroyed. Figures still playing do not count.
    if (std::count_if(pool.begin(), pool.end(), IsIdle) <= PoolMax) return;
    hand.GetObject().Destroy();
    // Relies on a Ref to a destroyed object comparing equal to null.
    std::erase(pool, nullptr);
}

void RazizudiEncouragementPlayer::Clear() {
    for (const auto& hand : std::exchange(pool, {})) hand->GetObject().Destroy();
}
