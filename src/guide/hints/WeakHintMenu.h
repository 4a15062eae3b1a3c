// The short sentence that pops up, rises and fades by itself, and blocks nothing. Features show it
// through UIExtension.
#pragma once

#include "engine/assets/Assets.h"
#include "ui/UIExtension.h"
#include "ui/forms/UIForm.h"

class GroupAlpha;
class LocalizedText;

class WeakHintMenu : public UIForm, public IWeakHintForm {
public:
    Ref<GroupAlpha> root;  // the sentence on its plate
    Ref<LocalizedText> weakHintText;
    HAS_FIELDS

    // Near the place, but wholly on the screen.
    void SetHintText(const std::string& content, Vector2 position,
                     const std::vector<std::string>& args) override;
    void SetWeakHintSpriteExtra(const std::string& spriteAddress) override;
    void ShowHint() override;

    bool IsFullScreen() const override { return false; }
    void OnRelease() override;

private:
    void FitPlate();
    void Rise();

    Vector2 newStartPos;
    AssetRequest spriteHandle;
};
