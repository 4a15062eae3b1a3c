// The short illustrated explanation behind a screen's question mark: the player's area, blurred,
// and in front of it panels that pop in one after another. Each feature derives its own; the panels
// are its layout's.
//
//   tutorial->Show();                                        the question mark
//   if (tutorial->GetObject().IsActive()) tutorial->Close(); the back key
//   tutorial->OnRelease();                                   the screen's OnRelease
#pragma once

#include <vector>

#include "engine/assets/Assets.h"
#include "engine/data/Fields.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "ui/MaskToken.h"

class DelayButton;
class Image;

class ActivityTutorialBase : public Component {
public:
    std::vector<Ref<Transform>> guides;  // in the order in which they appear
    Ref<Image> blurBackImage;
    Ref<DelayButton> backButton;
    HAS_FIELDS

    void Show();
    // Only once all panels stand.
    void Close();
    void OnRelease();
    bool GetAnimFinished() const { return isAnimFinish; }

protected:
    virtual float StepTime() const { return 0.12f; }  // from one panel to the next
    virtual void OnShow() {}
    virtual void OnClose() {}

private:
    void Appear(const AssetRequest& picture);
    void Finish();

    bool isAnimFinish = false;
    AssetRequest blurImage;
    Tween appearing;
    MaskToken mask;
};
