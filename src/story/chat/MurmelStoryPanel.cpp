#include "story/chat/MurmelStoryPanel.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "framework/core/Log.h"
#include "services/language/LocalizationComponent.h"
#include "story/MergeStorySkipButton.h"
#include "story/chat/ChatWidgets.h"
#include "tables/DataTableComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(MurmelStoryPanel, UIForm, skip, bodyCG, blackBackground, textBoxRoot, boxes,
                characterPortraitRoot, backgroundRoot, fullScreenClicker)

namespace {
constexpr const char* BlackCurtain = "Black";
constexpr float CurtainSeconds = 0.4f, FadeOutSeconds = 0.25f;
constexpr float LoweredBoxesY = -400;

const MurmelDialogueCharacter* SpeakerOf(const MurmelDialogueData& sentence) {
    if (sentence.characterID == 0) return nullptr;
    return TableOf<DTMurmelDialogue>()->GetMurmelDialogueCharacter(sentence.characterID);
}

bool HasPicture(const MurmelDialogueData& sentence) {
    return !sentence.backgroundAssetName.empty() && sentence.backgroundAssetName != BlackCurtain;
}
}  // namespace

void MurmelStoryPanel::Tell(std::vector<int> storyIds, Action<> told, Action<> shown) {
    GameManager::UI->ShowUIFormWithGlobalMask<MurmelStoryPanel>(
        Always([=](UIForm& form) {
            form.onHideCompleteAction.Append(told);
            shown();
        }),
        told, std::move(storyIds));
}

// ---- Opening

void MurmelStoryPanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    std::vector<int> storyIds = userData.Or(std::vector<int>{});
    if (const int* id = userData.As<int>()) storyIds = {*id};
    dialogueList.clear();
    if (const auto* table = TableOf<DTMurmelDialogue>())
        for (const int id : storyIds)
            for (const MurmelDialogueData& sentence : table->GetDialoguesByStoryID(id))
                if (!GameManager::Localization->GetString(sentence.dialogue).empty())
                    dialogueList.push_back(sentence);

    loads.Reset();
    loaded.clear();
    for (const MurmelDialogueData& sentence : dialogueList) {
        if (const auto* speaker = SpeakerOf(sentence))
            Load(speaker->resource, *characterPortraitRoot);
        if (HasPicture(sentence)) Load(sentence.backgroundAssetName, *backgroundRoot);
    }

    stage = Stage::Telling;
    currentDialogueIndex = -1;
    currentActiveTextBox = nullptr;
    isCurtainMoving = false;
    bodyCG->alpha = 1;
    const bool beginsBehindCurtain = !dialogueList.empty() && HasPicture(dialogueList.front());
    blackBackground->SetAlpha(beginsBehindCurtain ? 1 : 0);
    textBoxRoot->SetAnchoredPosition({});
    for (auto& box : boxes) box->GetObject().SetActive(false);
    fullScreenClicker->OnInit(On(Showing(), [this] { OnClick(); }));
    skip->OnInit(On(Showing(), [this] { stage = std::max(stage, Stage::Ending); }));
    UIForm::OnInit(group, ready, userData);
}

// What fails to load is left out of the picture.
void MurmelStoryPanel::Load(const std::string& asset, SceneObject& parent) {
    if (!loaded.try_emplace(asset).second) return;
    const auto keep = [this, asset, done = loads.Add()](AssetRequest request) {
        loaded[asset] = request.GetObject();
        if (loaded[asset]) loaded[asset]->SetActive(false);
        done();
    };
    Showing().Own(Assets::Instantiate(asset, &parent, On(Showing(), keep)));
}

void MurmelStoryPanel::OnShowInit() {
    UIForm::OnShowInit();
    PlayNextDialogue();
}

// ---- Sentences

const MurmelDialogueData* MurmelStoryPanel::CurrentSentence() const {
    const bool isThere =
        currentDialogueIndex >= 0 && currentDialogueIndex < std::ssize(dialogueList);
    return isThere ? &dialogueList[currentDialogueIndex] : nullptr;
}

void MurmelStoryPanel::OnClick() {
    if (stage != Stage::Telling) return;
    if (!IsPlaying()) return PlayNextDialogue();
    if (!IsInTransition()) FinishSentence();
}

bool MurmelStoryPanel::IsInTransition() const {
    return IsPlaying() && (isCurtainMoving ||
                           std::ranges::any_of(boxes, [](auto& box) { return !box->CanSkip(); }));
}

void MurmelStoryPanel::PlayNextDialogue() {
    ++currentDialogueIndex;
    if (CurrentSentence()) {
        Play(*CurrentSentence());
    } else {
        stage = Stage::Ending;
    }
}

void MurmelStoryPanel::Play(const MurmelDialogueData& sentence) {
    const int type = sentence.dialogueType;
    MurmelStoryTextBox& box = *boxes.at(type >= 0 && type < std::ssize(boxes) ? type : 0);
    const bool isNew = currentActiveTextBox.Get() != &box ||
                       (box.characterRoot && sentence.characterID != currentCharacterID);
    Sequence sequence(*this);
    if (isNew && currentActiveTextBox) currentActiveTextBox->AppendHide(sequence);
    currentActiveTextBox = &box;
    currentCharacterID = sentence.characterID;

    sequence.Call(On(Showing(), [this, &sentence] { ShowSpeaker(sentence); }));
    AppendBackground(sequence, sentence);
    box.AppendWords(sequence, sentence.dialogue, isNew);
    sequence.OnComplete(On(Showing(), [this] { FinishSentence(); }));
    playing = Showing().Own(sequence);
}

// A background changes behind a curtain, which stays down after "Black".
void MurmelStoryPanel::AppendBackground(Sequence& sequence, const MurmelDialogueData& sentence) {
    const auto show = On(Showing(), [this, &sentence] { ShowBackground(sentence); });
    if (sentence.backgroundAssetName.empty()) {
        sequence.Call(show);
        return;
    }
    const float shade = sentence.HasTag("trans-by-white") ? 1 : 0;
    blackBackground->SetColour({shade, shade, shade, blackBackground->GetAlpha()});
    sequence.Call(On(Showing(), [this] { isCurtainMoving = true; }));
    if (blackBackground->GetAlpha() < 1)
        sequence.Append(Motion::Fade(*blackBackground, 1, CurtainSeconds));
    sequence.Call(show);
    if (HasPicture(sentence)) sequence.Append(Motion::Fade(*blackBackground, 0, CurtainSeconds));
    sequence.Call(On(Showing(), [this] { isCurtainMoving = false; }));
}

void MurmelStoryPanel::ShowSpeaker(const MurmelDialogueData& sentence) {
    if (sentence.HasTag("position-override-bottom"))
        textBoxRoot->SetAnchoredPosition({0, LoweredBoxesY});
    if (sentence.HasTag("position-override-middle")) textBoxRoot->SetAnchoredPosition({});

    MurmelStoryTextBox& box = *currentActiveTextBox;
    if (!box.characterRoot) return;
    const MurmelDialogueCharacter* speaker = SpeakerOf(sentence);
    box.SetSpeaker(speaker);
    SceneObject& holder = box.characterRoot->GetObject();
    SceneObject* portrait =
        speaker && !sentence.HasTag("ignore-character") ? loaded[speaker->resource].Get() : nullptr;
    for (SceneObject* other : holder.GetChildren()) other->SetActive(other == portrait);
    if (!portrait) return;
    portrait->SetParent(&holder);
    portrait->GetTransform().SetLocalPosition({});
    portrait->GetTransform().SetScale(1);
    portrait->SetActive(true);
    Skeleton* figure = portrait->FindBeneath<Skeleton>();
    if (figure && figure->HasClip(sentence.expression) &&
        figure->GetCurrent().GetClip() != sentence.expression)
        figure->PlayClip(sentence.expression, true);
}

void MurmelStoryPanel::ShowBackground(const MurmelDialogueData& sentence) {
    const Ref<SceneObject> wanted =
        HasPicture(sentence) ? loaded[sentence.backgroundAssetName] : background;
    auto* picture = wanted ? wanted->Find<MurmelStoryPanelBackground>() : nullptr;
    if (wanted != background) {
        if (background) background->SetActive(false);
        background = wanted;
        if (background) background->SetActive(true);
        if (picture) picture->OnInit();
    }
    if (picture) picture->Focus(sentence.cameraPosition);
}

// Puts everything where the sentence leaves it.
void MurmelStoryPanel::FinishSentence() {
    playing.Kill();
    const MurmelDialogueData* sentence = CurrentSentence();
    if (!sentence) return;
    for (auto& box : boxes) box->GetObject().SetActive(box == currentActiveTextBox);
    ShowSpeaker(*sentence);
    ShowBackground(*sentence);
    if (!sentence->backgroundAssetName.empty())
        blackBackground->SetColour({0, 0, 0, HasPicture(*sentence) ? 0.f : 1.f});
    isCurtainMoving = false;
    currentActiveTextBox->ShowWhole(sentence->dialogue);
}

// ---- Ending

void MurmelStoryPanel::OnEscapeBtnClicked() {
    skip->OnSkipButtonClicked();
}

void MurmelStoryPanel::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    UIForm::OnUpdate(elapseSeconds, realElapseSeconds);
    if (stage == Stage::Ending && !IsInTransition()) FadeOut();
}

void MurmelStoryPanel::FadeOut() {
    stage = Stage::Ended;
    FinishSentence();
    Sequence leaving(*this);
    if (currentActiveTextBox) currentActiveTextBox->AppendHide(leaving);
    leaving.Call(On(this, [this] {
        auto* picture = background ? background->Find<MurmelStoryPanelBackground>() : nullptr;
        if (picture) picture->OnHide();
    }));
    leaving.Append(Motion::Fade(*bodyCG, 0.1f, FadeOutSeconds)).OnComplete(On(Showing(), [this] {
        GameManager::UI->HideUIForm(this);
    }));
    Showing().Own(leaving);
}
