#include "story/chat/ChatWidgets.h"

#include <algorithm>

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "services/language/LocalizationComponent.h"
#include "services/language/LocalizedText.h"
#include "story/CharacterPortrait.h"
#include "story/coins/StoryCoinTables.h"
#include "ui/effects/skeletons/PlayThenLoop.h"

FIELDS_OF(MurmelStoryTextBox, textBoxCG, contentRect, contentText, contentLocalize, continueMark,
          characterNameBackground | MayBeMissing, characterNameLocalize | MayBeMissing,
          characterRoot | MayBeMissing, characterRefHidden | MayBeMissing,
          characterRefShown | MayBeMissing)
FIELDS_OF(MurmelStoryPanelBackground, cameraFocusPositionRef, backgroundImage,
          defaultFocusPositionRefIndex)
FIELDS_OF_AFTER(MurmelStoryPanelSkeletonBackground, MurmelStoryPanelBackground, skeleton)

namespace {
constexpr float ShrunkHeight = 150, LeastWordsHeight = 150;
constexpr float Beat = 0.1f, PortraitSeconds = 0.15f, PanSeconds = 0.6f;
constexpr float LettersASecond = 20;

int LettersOf(const std::string& text) {
    const auto beginsLetter = [](char byte) { return (byte & 0xc0) != 0x80; };
    return static_cast<int>(std::ranges::count_if(text, beginsLetter));
}
}  // namespace

void MurmelStoryTextBox::SetSpeaker(const MurmelDialogueCharacter* character) {
    if (!characterNameBackground) return;
    characterNameBackground->GetObject().SetActive(character != nullptr);
    if (!character) return;
    characterNameLocalize->SetTerm(character->nameLocale);
    characterNameBackground->SetColour(CharacterPortrait::ColourOf(character->textBoxColor));
}

Vector2 MurmelStoryTextBox::SizeForWords() const {
    const float words = contentText->GetPreferredHeight(contentText->GetTransform().GetWidth());
    return {contentRect->GetWidth(), std::max(words, LeastWordsHeight) + ShrunkHeight};
}

void MurmelStoryTextBox::PutPortrait(const Transform& point) {
    characterRoot->SetLocalPosition(point.GetLocalPosition());
    characterRoot->SetScale(point.GetScale());
}

void MurmelStoryTextBox::JoinPortrait(Sequence& sentence, const Transform& point) {
    sentence.Join(Motion::MoveLocal(*characterRoot, point.GetLocalPosition(), PortraitSeconds))
        .Join(Motion::Scale(*characterRoot, point.GetScale(), PortraitSeconds));
}

void MurmelStoryTextBox::AppendWords(Sequence& sentence, const std::string& term, bool isNew) {
    sentence.Call(On(this, [=, this] {
        GetObject().SetActive(true);
        contentLocalize->SetTerm(term);
        contentText->SetVisibleCharacters(0);
        contentText->SetAlpha(1);
        continueMark->SetActive(false);
        isInTransitionAnim = isNew;
        if (!isNew) return;
        contentRect->SetHeight(ShrunkHeight);
        textBoxCG->alpha = 0;
        if (characterRoot) PutPortrait(*characterRefHidden);
    }));
    if (isNew) sentence.Append(Motion::Fade(*textBoxCG, 1, Beat));
    if (isNew && characterRoot) JoinPortrait(sentence, *characterRefShown);
    const auto grow = [this](float part) {
        contentRect->SetHeight(std::lerp(contentRect->GetHeight(), SizeForWords().y, part));
    };
    sentence.Append(Motion::Number(*this, 0, 1, Beat, On(this, grow)));
    sentence.Call(On(this, [this] { isInTransitionAnim = false; }));

    const auto letters = static_cast<float>(LettersOf(GameManager::Localization->GetString(term)));
    const auto type = [this](float shown) {
        contentText->SetVisibleCharacters(static_cast<int>(shown));
    };
    sentence.Append(Motion::Number(*this, 0, letters, letters / LettersASecond, On(this, type))
                        .Ease(Ease::Linear));
}

void MurmelStoryTextBox::AppendHide(Sequence& sentence) {
    sentence
        .Call(On(this,
                 [this] {
                     isInTransitionAnim = true;
                     continueMark->SetActive(false);
                 }))
        .Append(Motion::Fade(*contentText, 0, Beat))
        .Append(Motion::Resize(*contentRect, {contentRect->GetWidth(), ShrunkHeight}, Beat));
    if (characterRoot) JoinPortrait(sentence, *characterRefHidden);
    sentence.Append(Motion::Fade(*textBoxCG, 0, Beat)).Call(On(this, [this] {
        GetObject().SetActive(false);
        isInTransitionAnim = false;
    }));
}

void MurmelStoryTextBox::ShowWhole(const std::string& term) {
    GetObject().SetActive(true);
    contentLocalize->SetTerm(term);
    contentText->SetVisibleCharacters(-1);
    contentText->SetAlpha(1);
    contentRect->SetSize(SizeForWords());
    textBoxCG->alpha = 1;
    continueMark->SetActive(true);
    if (characterRoot) PutPortrait(*characterRefShown);
    isInTransitionAnim = false;
}

void MurmelStoryPanelBackground::OnInit() {
    currentFocusPositionRefIndex = defaultFocusPositionRefIndex;
    Motion::Kill(*backgroundImage);
    if (Has(currentFocusPositionRefIndex))
        backgroundImage->SetLocalPosition(
            -cameraFocusPositionRef[currentFocusPositionRefIndex]->GetLocalPosition());
}

void MurmelStoryPanelBackground::Focus(int index) {
    if (!Has(index) || std::exchange(currentFocusPositionRefIndex, index) == index) return;
    Motion::Kill(*backgroundImage);
    Motion::MoveLocal(*backgroundImage, -cameraFocusPositionRef[index]->GetLocalPosition(),
                      PanSeconds)
        .Ease(Ease::OutSine);
}

void MurmelStoryPanelSkeletonBackground::Activate() {
    PlayThenLoop(*skeleton, "active", "idle");
}

void MurmelStoryPanelSkeletonBackground::OnHide() {
    Motion::Fade(*skeleton, 0.1f, 0.22f);
}

void MurmelStoryPanelSkeletonBackground::WhenDisabled() {
    skeleton->PlayClip("idle", true);
}
