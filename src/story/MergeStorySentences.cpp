/*
 * Fills and animates the views that a story panel puts into its column. ApplyInfo lays a view out
 * from its row and starts its entrance, then OnLoadCompleted tells the owner that the next tap may
 * come; the owner must set the callbacks before that call. A spoken sentence reports once its
 * portrait has answered, while a choice and a picture report at once. Later StopAnim quiets a view
 * that a newer one has followed, and ExitAnim takes it away.
 */
#include "story/MergeStorySentences.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "framework/core/Log.h"
#include "framework/sound/SoundExtension.h"
#include "services/language/LocalizedText.h"
#include "story/CharacterPortrait.h"
#include "story/DTStoryDialogue.h"
#include "tables/story/DTStoryCharacter.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/EvenLines.h"
#include "ui/widgets/PopIn.h"

FIELDS_OF(MergeStorySpeaker, portraitRoot, bubble, portrait, characterName, dialogueText,
          talkingTail, thinkingTail, phone, tinted)
FIELDS_OF(MergeStoryNormalSentence, animRoot, left, right)
FIELDS_OF(MergeStoryChoiceButton, button, text, buttonImg_NotChosen, checkMark)
FIELDS_OF(MergeStoryChoiceSentence, choiceButtons, skeletonGraphic, backTransformForAnim)
FIELDS_OF(MergeStoryIllustrationSentence, img)

namespace {
constexpr Colour HeroineText{169 / 255.0f, 91 / 255.0f, 62 / 255.0f, 1};
constexpr Colour OthersText{87 / 255.0f, 101 / 255.0f, 117 / 255.0f, 1};
constexpr float ThoughtHeight = 430;
constexpr float BubbleMargins = 88;  // left and right of the words
constexpr float ExitDistance = 800;
}  // namespace

// ---- Spoken

MergeStoryNormalSentence::Sizes MergeStoryNormalSentence::SizesFor(int lines) {
    // Fewer than three lines are laid out as three: bubble 305, view 370, portrait at 35. Five
    // lines give 445, 510 and -35. Each further line adds 70 to both heights and lowers the
    // portrait by half of that.
    const float n = static_cast<float>(std::max(lines, 3));
    return {70 * n + 95, 70 * n + 160, 140 - 35 * n};
}

void MergeStoryNormalSentence::ApplyInfo(const StoryDialogueData& sentence) {
    const StoryCharacterData* character = CharacterPortrait::FindCharacter(sentence.characterIndex);
    // Without a row for the character, the right side speaks.
    speaker = character && character->dialogueDirection == 1 ? left : right;
    left->GetObject().SetActive(speaker == left);
    right->GetObject().SetActive(speaker == right);
    // Undoes the sideways move of ExitAnim, in case this view has made it before.
    Motion::Kill(*animRoot);
    animRoot->SetAnchoredPosition({0, 0});

    // An override wins over the character's own name, and gives a name even to a speaker without a
    // row.
    const bool isRenamed = !sentence.overrideCharacterName.empty();
    speaker->characterName->GetObject().SetActive(isRenamed || character);
    if (isRenamed || character) {
        speaker->characterName->SetTerm(isRenamed ? sentence.overrideCharacterName
                                                  : character->characterDefaultName);
    }
    const Colour colour =
        character ? CharacterPortrait::ColourOf(character->characterID) : Colour();
    for (const auto& image : speaker->tinted) image->SetColour(colour);
    ShowWords(sentence);

    // Nobody is seen until Enter runs, so a portrait that loads slowly does not leave a bubble
    // standing alone.
    speaker->portraitRoot->SetScale(0);
    speaker->bubble->SetScale(0);
    // The expression is copied into the action, which may run after this method has returned.
    const Action<> enter =
        On(this, [this, expression = sentence.expression] { Enter(expression); });
    if (character) {
        speaker->portrait->Load(character->characterID, enter);
    } else {
        // Enter has to run on this path as well: it calls OnLoadCompleted, and without that the
        // panel would take no more taps.
        enter();
    }
}

void MergeStoryNormalSentence::ShowWords(const StoryDialogueData& sentence) {
    const bool isThought = sentence.dialogueImgType == StoryDialogueData::Thought;
    speaker->thinkingTail->SetActive(isThought);
    // Exactly one tail shows; a sentence on the phone keeps the talking tail beside the phone.
    speaker->talkingTail->SetActive(!isThought);
    speaker->phone->SetActive(sentence.dialogueImgType == StoryDialogueData::OnThePhone);

    // The order matters from here on: the term gives the words, the words are broken into lines,
    // and the line count gives the heights.
    speaker->dialogueText->SetTerm(sentence.dialogue);
    speaker->dialogueText->OnLocalize(true);
    Text& text = speaker->dialogueText->Target();
    const bool isHeroine = sentence.characterIndex == CharacterPortrait::Heroine;
    // The words start transparent, and Enter fades them in once the bubble is opening.
    text.SetColour((isHeroine ? HeroineText : OthersText).WithAlpha(0));

    FillLinesEvenly(text, speaker->bubble->GetWidth() - BubbleMargins);
    const Sizes sizes = SizesFor(text.GetLineCount());
    speaker->bubble->SetHeight(sizes.bubbleHeight);
    // A thought of three lines would need 370 but gets 430; one of four lines needs 440 and keeps
    // it.
    GetTransform().SetHeight(isThought ? std::max(ThoughtHeight, sizes.viewHeight)
                                       : sizes.viewHeight);
    Transform& portrait = *speaker->portraitRoot;
    portrait.SetAnchoredPosition({portrait.GetAnchoredPosition().x, sizes.portraitY});
}

void MergeStoryNormalSentence::Enter(const std::string& expression) {
    speaker->portrait->PlayLooped(expression);
    Transform& bubble = *speaker->bubble;
    // The entrance overlaps: the portrait grows until 0.1 seconds, the bubble from 0.1 to 0.4, the
    // words fade in from 0.2 to 0.35.
    speaker->portraitRoot->SetScale(0.1f);
    Motion::Scale(*speaker->portraitRoot, 1, 0.1f);
    Motion::Scale(bubble, 1, 0.3f).Delay(0.1f).Ease(Ease::OutBack).OnStart(On(bubble, [&bubble] {
        // Full height with a tenth of the width, so that the bubble opens sideways. Until this
        // start it stays at scale 0.
        bubble.SetScale({0.1f, 1});
        SoundExtension::PlayAudio("SFX_StorySentence");
    }));
    Motion::Fade(speaker->dialogueText->Target(), 1, 0.15f).Delay(0.2f);
    // Reported while the motions still run, so a quick reader can tap on before they end.
    std::exchange(OnLoadCompleted, nullptr)();
}

void MergeStoryNormalSentence::StopAnim() {
    // No side is chosen before ApplyInfo, so there may be no speaker yet.
    if (speaker) speaker->portrait->ComeToRest();
}

void MergeStoryNormalSentence::ExitAnim() {
    if (!speaker) return;
    constexpr float Shrinking = 1 / 6.0f;
    // An entrance that is still running would scale the bubble up against the shrinking below.
    Motion::Kill(*speaker->bubble);
    Motion::Scale(*speaker->bubble, 0, Shrinking).Ease(Ease::InOutSine);
    // Each side leaves by its own edge, and moves only after the bubble has shrunk for a sixth of
    // a second.
    Motion::MoveLocalX(*animRoot, speaker == left ? -ExitDistance : ExitDistance, 0.1f)
        .Delay(Shrinking);
}

// ---- A choice

void MergeStoryChoiceButton::ApplyInfo(const std::string& term, Action<> chosen) {
    text->SetTerm(term);
    button->OnInit(std::move(chosen));
    // While the choice is open, a touch on an option must not reach what lies behind it.
    GetObject().FindOrAdd<GroupAlpha>().blocksTouches = true;
    buttonImg_NotChosen->SetActive(false);
    checkMark->SetActive(false);
}

void MergeStoryChoiceButton::ShowDecided(bool isChosen) {
    button->interactable = false;
    GetObject().FindOrAdd<GroupAlpha>().blocksTouches = false;  // for "Tap to continue"
    buttonImg_NotChosen->SetActive(!isChosen);
    checkMark->SetActive(isChosen);
    text->SetMaterialPreset(isChosen ? MaterialPresetName::Btn_Green
                                     : MaterialPresetName::Btn_Grey);
}

// An option without a next id ends the story, so that there is always a way on.
void MergeStoryChoiceSentence::ApplyInfo(const StoryDialogueData& sentence) {
    const std::vector<std::string> options = sentence.ChoiceList();
    std::vector<int> nextIDs = sentence.NextIDList();
    if (options.size() != nextIDs.size()) {
        Log::Error(
            "storyID = {0} sentenceID = {1}. inputData.ChoiceList.Count != "
            "inputData.NextIDList.Count",
            sentence.storyID, sentence.sentenceID);
        // Missing ids become 0, which is no sentence, and surplus ids are cut off. Three options
        // with the ids "5|x|7" end up with 5, 0, 0.
        nextIDs.resize(options.size());
    }
    // Runs over the view's buttons, not the options: spare buttons are hidden, and options beyond
    // the last button are not shown.
    for (std::size_t i = 0; i < choiceButtons.size(); ++i) {
        MergeStoryChoiceButton& option = *choiceButtons[i];
        option.GetObject().SetActive(i < options.size());
        if (i >= options.size()) continue;
        option.ApplyInfo(options[i],
                         On(this, [this, i, next = nextIDs[i]] { SelectChoice(i, next); }));
        option.button->GetTransform().SetScale({1, 0});
        // The options unfold one after another, starting at 0.1, 0.2, 0.3 seconds and so on.
        Motion::ScaleY(*option.button, 1, 0.3f)
            .Delay(0.1f * static_cast<float>(i + 1))
            .Ease(Ease::OutBack);
    }
    backTransformForAnim->SetScale({1, 0});
    Motion::ScaleY(*backTransformForAnim, 1, 0.3f);
    skeletonGraphic->PlayClip("suspicious", true);
    std::exchange(OnLoadCompleted, nullptr)();
}

void MergeStoryChoiceSentence::SelectChoice(std::size_t option, int nextID) {
    // The buttons are settled first, because onChoice makes the panel go on to the next sentence.
    for (std::size_t i = 0; i < choiceButtons.size(); ++i)
        choiceButtons[i]->ShowDecided(i == option);
    // The callback is moved out before it runs, so this view holds none afterwards.
    std::exchange(onChoice, nullptr)(nextID);
}

void MergeStoryChoiceSentence::StopAnim() {
    skeletonGraphic->Freeze(true);
}

// ---- A picture

void MergeStoryIllustrationSentence::ApplyInfo(const StoryDialogueData& sentence) {
    picture.Load(*img, sentence.illustration, On(this, [this] { PopIn(img->GetTransform()); }),
                 false);
    // Does not wait for the picture, so a slow one does not hold up the story; it pops in when its
    // load answers.
    std::exchange(OnLoadCompleted, nullptr)();
}
