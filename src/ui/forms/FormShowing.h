// One showing of a form: from its OnInit until it is released. Whatever is begun for it ends with
// it.
//
//   GameManager::Task->AddDelayTriggerTask(2, On(Showing(), [this] { ShowHint(); }));
//   GameManager::Event->Subscribe<CoinNumChangeEventArgs>(On(Showing(), [this] { Refresh(); }));
//   Showing().Own(Motion::Scale(*panel, 1.1f, 0.4f).Loops(-1, Loop::Yoyo));
//   Showing().Mask(GlobalMaskReason::PackAnim);
//
// What must go on when the form is gone (crediting, flights, the end of a queue step) belongs to a
// manager instead.
#pragma once

#include <vector>

#include "engine/assets/Assets.h"
#include "engine/base/Action.h"
#include "engine/motion/Tween.h"
#include "ui/MaskToken.h"

class FormShowing : public Living {
public:
    ~FormShowing() override { End(); }

    // Killed, without completing, when the showing ends.
    Tween Own(Tween tween);
    // Released when the showing ends.
    AssetRequest Own(AssetRequest request);
    // Blocks touches until Unmask, at the longest until the showing ends.
    void Mask(GlobalMaskReason reason);
    void Unmask(GlobalMaskReason reason);
    // While its form is switched off under another one, its animations stand still, and its masks
    // must not block the one above.
    void RestMasks(bool on);
    // Runs when the showing ends, the latest first.
    void AtEnd(Action<> undo);

    // Actions bound to this showing do nothing from now on; it can begin anew.
    void End();

private:
    std::vector<Tween> tweens;
    std::vector<AssetRequest> requests;
    std::vector<std::pair<GlobalMaskReason, MaskToken>> masks;
    bool areMasksResting = false;
    std::vector<Action<>> undos;
};
