// What is thrown at the enemy of the battle board: it whirls over the board and comes down on it. It
// only shows a hit, whose damage the manager has dealt already.
#pragma once

#include "engine/scene/Transform.h"

class BattleBoardFlyWeapon : public Component {
public:
    // From one point of the world to another. `hit` runs in any case, also without a picture.
    static void ShowBBTokenFlyAnim(Vector2 from, Vector2 enemy, Action<> hit);

private:
    void Fly(Vector2 enemy, Action<> hit);
};
