// The score toward the current stage, as a bar or a ring. When the score reaches its target the
// model pays at once; the bar waits for the score's icon to land, fills up and presents the chest.
#pragma once

#include <algorithm>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/scene/BoardPiece.h"

class DelayButton;
class EasyProgressBar;
class Image;
class Text;
struct CommonEventArgs;

class StageBar : public BoardPiece {
public:
    Ref<Text> progressText;
    Ref<DelayButton> infoButton;  // opens the list of all stages
    // Each may be missing.
    Ref<Text> stageNumText;
    Ref<EasyProgressBar> progressBar;
    Ref<Image> progressCircle;
    Ref<SceneObject> completedText;  // in place of the score once no stage is left
    HAS_FIELDS

    // Pays and presents what the score has reached without an icon in flight; false when nothing.
    bool ExternalTryClaimReward();
    // While set, reached stages wait for ExternalTryClaimReward.
    bool delayForClaim = false;
    // The chest of the stage that was completed last. It jumps out with its number and leaves its
    // place empty, until ShowStage fills that again. Null: the bar has no chests.
    virtual Image* CompletedChest() const { return nullptr; }

    void OnInit() override;
    void OnCommonEvent(const CommonEventArgs& event) override;
    void OnRelease() override;
    bool IsPlaying() const override { return state != State::Idle; }

protected:
    // Of a row with a chest for each stage; the stages may repeat.
    template <class Chest>
    Chest* CompletedOf(const std::vector<Ref<Chest>>& chests) const {
        const auto completed = static_cast<std::size_t>(std::max(Staged().GetStage(), 1) - 1);
        return chests.empty() ? nullptr : chests[completed % chests.size()].Get();
    }
    // Shows what goes with the stage beside the score.
    virtual void ShowStage();
    // The model has paid one or more stages.
    virtual void OnClaimed() {}
    // The bar is full; `next` presents the chest.
    virtual void Celebrate(Action<> next) { next(); }
    // The player has taken the rewards; `next` ends the claim.
    virtual void AfterChest(Action<> next) { next(); }

private:
    enum class State { Idle, WaitingForIcon, Presenting };

    bool ClaimReachedStages();
    void Refresh(float seconds);
    void SetFill(float part, int target, float seconds, Action<> finished = {});
    void FillProgressBar();
    void PresentChest();

    State state = State::Idle;
    int stageCache = 0;  // the stage that is shown
};
