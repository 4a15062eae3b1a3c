// Views that are a picture: most props, those in ice, and some tools.
#pragma once

#include <string>

#include "merge/props/Prop.h"
#include "ui/widgets/ImageSlot.h"

class Image;
class Text;
struct MergePropData;

class DefaultProp : public Prop {
public:
    Ref<Image> image;
    Ref<Image> imageBeforeUpgrade;
    HAS_FIELDS

    void Initialize(PropLogic& propLogic) override;
    void OnRelease() override;
    void OnBounceEnd() override;
    void OnBounceInterrupt(float deltaTime) override;
    void SetGray(float grayValue) override;

    // A generator's output that was lifted by some levels is first shown as what was drawn, and
    // turns into what it is when it lands.
    void SetUpgradeAnim(const MergePropData& propToDisplay, int levels);
    void TryPlayUpgradeAnim(bool useUpgradeEffect);

protected:
    virtual std::string GetPictureAddress() const;
    // The prop counts as loaded only when this picture is there.
    void LoadPicture(ImageSlot& slot, Image& into, const std::string& address);

private:
    ImageSlot picture, pictureBeforeUpgrade;
    int upgradeLevels = 0;  // above 0 until it is shown as what it is
    BorrowedEffect upgradeEffect;
};

// Merges once, or breaks when its time is over.
class FrozenProp : public DefaultProp {
public:
    Ref<Text> countDownText;
    Ref<SceneObject> iceImgObj;
    HAS_FIELDS

    void OnSelected() override;
    void ExtraUpdate() override;
    void BreakIce() override;
    void BreakTheBubble() override;
    void OnCancelSold() override;

private:
    void Leave();
    bool inBreakBubbleAnim = false;
};

class WildCardProp : public DefaultProp {};
class AnimalAcceleratorProp : public DefaultProp {};

// Their layouts bring the picture.
class ScissorProp : public Prop {};
class RestorationPotionProp : public Prop {};
