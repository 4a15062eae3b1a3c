// How the parts of reward panels come and go.
#pragma once

#include "engine/base/Action.h"

class Particles;
class RewardPanel;
class Transform;

namespace PanelMotion {
// Switches it on and lets it grow from nothing, a little too large and back. `large` runs at its
// largest.
void PopIn(Transform& node, const Action<>& large = {});
// Swells and shrinks to nothing; then it is switched off, with its old size, and `gone` runs.
void ShrinkOut(Transform& node, const Action<>& gone = {});
// From the beginning, for so many seconds.
void PlayFor(Particles& effect, float seconds);
}  // namespace PanelMotion
