/*
 * Shows or hides one entrance slot as its filters decide. OnInit remembers the column and looks at
 * once; TryInitObject can be called again later, and after OnRelease it loads nothing until a new
 * column is given.
 */
#include "plugins/entrances/GeneralMainBoardRightEntranceBehaviour.h"

#include "engine/scene/SceneObject.h"
#include "plugins/popups/PopupStep.h"

void GeneralMainBoardRightEntranceBehaviour::OnInit(SceneObject& place) {
    column = &place;
    TryInitObject();
}

void GeneralMainBoardRightEntranceBehaviour::TryInitObject() {
    if (!AllPass(filters)) {
        // Hidden, not released: a later yes reopens the same object.
        slot.Hide();
    } else if (column && IsReadyOrOnItsWay(assetName, remote)) {
        slot.Show(assetName, *column);
    }
}

void GeneralMainBoardRightEntranceBehaviour::OnUpdate(float elapseSeconds,
                                                      float realElapseSeconds) {
    slot.OnUpdate(elapseSeconds, realElapseSeconds);
}

void GeneralMainBoardRightEntranceBehaviour::OnRelease() {
    slot.Release();
    column = nullptr;
}
