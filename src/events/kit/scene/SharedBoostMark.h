// Shows the shared boost in the strip of the main series, and presents its start and its success
// once the board has come to rest.
#pragma once

#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "events/kit/scene/BoardPiece.h"

class SmallBoardBoostV2ProgressBarAttachment;
class Transform;
struct CommonEventArgs;

class SharedBoostMark : public BoardPiece {
public:
    Ref<SmallBoardBoostV2ProgressBarAttachment> attachment;
    HAS_FIELDS

    // A presentation waits for the board to come to rest.
    bool IsDue() const { return isDue; }
    // Begins the presentation that waits; false when none does.
    bool TryPresent();

    void OnInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnCommonEvent(const CommonEventArgs& event) override;
    void OnRelease() override;
    bool IsPlaying() const override { return isPresenting; }

private:
    void PlaceAttachment();
    void PresentSuccess();
    void OpenPanel();

    bool isDue = false, hasSucceeded = false, isPresenting = false;
    Ref<Transform> place;  // of the square where the target was made
};
