// One card as every card screen shows it: face or back, stars, name and "new" mark. It can turn
// over, and saves nothing.
#pragma once

#include "engine/data/Fields.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "ui/widgets/ImageSlot.h"

class LocalizedText;
class Particles;
class Sequence;
struct CardInfoData;

class UISingleCard : public Component {
public:
    Ref<Transform> cardRotateRoot;
    Ref<Image> cardBackImg, cardFrontImg;
    Ref<SceneObject> extraInfoInFrontRoot;  // stars, name and mark: only while the face is up
    std::vector<Ref<SceneObject>> starListYellow, starListGray;
    Ref<LocalizedText> cardNameLocalize;
    Ref<Transform> isNewMark;
    Ref<Particles> shinyOnNewMark;
    HAS_FIELDS

    // Face up. One that is not collected shows its back with grey stars and its name. `loaded` runs
    // when the face has come, or has failed to.
    void ApplyInfo(const CardInfoData& card, bool haveCollected, Action<> loaded = {});
    void InitCardAsRandomCard();  // a blank back
    void SetIsNewMark(bool isNew) { isNewMark->GetObject().SetActive(isNew); }
    void HideStarsAndNewMark();  // until the next ApplyInfo
    bool CheckInitCompleted() const { return face.IsDone() && back.IsDone(); }
    void OnRelease();

    void TurnToFaceDown();
    // `turned` runs once the card lies face up.
    void AnimateToFaceUp(float delay, Action<> turned);
    void AnimateToFaceUp_GuaranteenCardPackVersion(float delay, Action<> turned);  // with a spin
    bool IsFaceUp() const { return extraInfoInFrontRoot->IsActiveSelf(); }

private:
    void LoadBack();
    void ShowSide(bool isFaceUp);
    void CheckCardFace();
    void PlayTurn(Sequence& turn, Action<> turned);

    ImageSlot face, back;
    bool isCollected = false;
    bool cardBackIsSet = false;
};

// A name of two lines takes a smaller font.
void AdaptCardNameFontSize(LocalizedText& name);
