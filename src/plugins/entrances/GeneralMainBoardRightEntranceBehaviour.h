// The entrance of an event at the right side of the main board, as most features plug it in. Its
// object has a GeneralBehaviourControl.
#pragma once

#include "plugins/MainBoardBehaviours.h"
#include "plugins/Question.h"
#include "plugins/entrances/EntranceSlot.h"

class GeneralMainBoardRightEntranceBehaviour : public MainBoardRightEntranceBehaviour {
public:
    // `remote`: the asset may have to be downloaded first. The filters say whether it is there.
    GeneralMainBoardRightEntranceBehaviour(std::string assetName, bool remote, Filters filters)
        : assetName(std::move(assetName)), remote(remote), filters(std::move(filters)) {}
    bool Active() const override { return true; }
    void OnInit(SceneObject& column) override;
    void OnRelease() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    // Looks whether the entrance should be there.
    void TryInitObject();

protected:
    GeneralBehaviourControl* EntranceObjectControl() const { return slot.GetControl(); }

private:
    const std::string assetName;
    const bool remote;
    const Filters filters;
    EntranceSlot slot;
    Ref<SceneObject> column;
};
