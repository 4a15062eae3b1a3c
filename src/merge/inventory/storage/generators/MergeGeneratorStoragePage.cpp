/*
 * Lets the player turn stored materials of a series into points towards a finished prop. A tap on
 * a material slot spends from the model at once; the page then lets the points catch up on screen.
 * They fly to the bar, gather in pendingScore, and ShowPendingScore moves them into displayedScore
 * step by step, with a popup each time the bar is full. As the model is always ahead, animations
 * can be cut at any time. Show builds the series buttons, and Hide must remove them before Show
 * can build them anew. A selected series of 0 means none.
 */
#include "merge/inventory/storage/generators/MergeGeneratorStoragePage.h"

#include "engine/base/Format.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Text.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Input.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "framework/sound/SoundExtension.h"
#include "merge/board/model/MergeModel.h"
#include "merge/props/input/BoardFinger.h"
#include "merge/ui/PropIcon.h"
#include "player/fronts/TutorialFront.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/UIGroup.h"
#include "ui/fronts/RewardFront.h"
#include "ui/widgets/items/UISingleItem.h"
#include "ui/widgets/sliders/EasyProgressBar.h"

FIELDS_OF(MergeGeneratorStorageSeriesButton, button, propImage, progressFill, progressText,
          craftLabel, selected, redPoint)
FIELDS_OF(MergeGeneratorStorageMaterialSlot, button, propImage, countText, emptyState)
FIELDS_OF(MergeGeneratorStoragePage, generatorContent, instrumentContent, seriesButtonTemplate,
          detailsRoot, materialSlots, resultImage, progressFill, progressText, scorePopupTemplate,
          rewardPopup)

namespace {
constexpr int FullScore = MergeModel::GeneratorStorageScorePerProp;
constexpr int HighestMaterial = 3, ResultLevel = 4;
constexpr float BarSeconds = 0.5f;

// Returns a copy from whichever list holds the series, so it has to be asked for again after the
// model has changed. An unknown series gives a default entry.
MergeGeneratorStorageData EntryOf(int seriesId) {
    for (const bool ofGenerators : {true, false})
        for (auto& entry : MergeModel::Instance().GetVisibleGeneratorStorage(ofGenerators))
            if (entry.seriesID == seriesId) return entry;
    return {};
}

int CountOf(const MergeGeneratorStorageData& entry, int level) {
    // Anything but 1 and 2 reads as level 3, so callers keep to levels 1 to 3.
    return level == 1 ? entry.lv1Num : level == 2 ? entry.lv2Num : entry.lv3Num;
}

void ShowIcon(PropIcon& icon, int seriesId, int level) {
    // No id hides the icon. UseMaterial relies on this: a slot whose icon is off cannot be used.
    const int propId = MergeModel::Instance().GetGeneratorStoragePropId(seriesId, level);
    icon.GetObject().SetActive(propId > 0);
    if (propId > 0) icon.Show(propId);
}

void SetProgress(EasyProgressBar& bar, Text& text, int score, bool animate) {
    text.SetText(Format("{0}/{1}", score, FullScore));
    // Without the cast, whole-number division would leave the bar at 0 until it is full.
    bar.SetValue(static_cast<float>(score) / FullScore, !animate, BarSeconds);
}

// A copy that lives as long as the motion that shows it.
template <class T>
T& CopyFor(Tween& motion, const T& sample, SceneObject& parent) {
    const Ref<SceneObject> copy = &sample.GetObject().Copy(&parent);
    copy->SetActive(true);
    // Bound to the end of the motion and not to its completion, so that StopAnimations leaves no
    // copies behind.
    motion.OnKilled(On(copy.Get(), [copy] { copy->Destroy(); }));
    return *copy->Find<T>();
}
}  // namespace

void MergeGeneratorStorageSeriesButton::Bind(int series, Action<> onSelected) {
    seriesId = series;
    ShowIcon(*propImage, series, ResultLevel);
    button->OnInit(std::move(onSelected));
}

void MergeGeneratorStorageSeriesButton::Refresh(bool isSelected, int score, bool animate) {
    const MergeGeneratorStorageData entry = EntryOf(seriesId);
    // What can be made and the red point follow the model, while the score is handed in, as that
    // of the selected series may still lag behind.
    const bool isReady = MergeModel::CanCraftGeneratorStorageProp(entry);
    selected->SetActive(isSelected);
    craftLabel->SetColour(Colour::Hex(isSelected ? 0xA95B3E : 0x399B23));
    craftLabel->GetObject().SetActive(isReady);
    progressFill->GetObject().SetActive(!isReady);
    SetProgress(*progressFill, *progressText, score, animate);
    redPoint->SetActive(entry.HasMaterials());
}

// ---- The page

void MergeGeneratorStoragePage::Show() {
    idleHintTimeLeft = IdleHintDelay;
    // When the page is already built, another call only restarts the pause before the hint;
    // selection and running animations stay.
    if (!seriesButtons.empty()) return;
    GetObject().SetActive(true);
    AddSeriesButtons(true, *generatorContent);
    AddSeriesButtons(false, *instrumentContent);
    for (int level = 1; level <= HighestMaterial; ++level)
        SlotOf(level).button->OnInit(On(this, [=, this] { UseMaterial(level); }));
    detailsRoot->SetActive(!seriesButtons.empty());
    if (!seriesButtons.empty()) SelectSeries(seriesButtons.front()->GetSeriesId());
}

void MergeGeneratorStoragePage::AddSeriesButtons(bool ofGenerators, SceneObject& list) {
    const auto entries = MergeModel::Instance().GetVisibleGeneratorStorage(ofGenerators);
    list.GetParent()->SetActive(!entries.empty());  // with its heading
    for (auto& entry : entries) {
        SceneObject& made = seriesButtonTemplate->GetObject().Copy(&list);
        made.SetActive(true);
        seriesButtons.emplace_back(made.Find<MergeGeneratorStorageSeriesButton>());
        // Only the id goes into the callback, as the entry is gone when the button is clicked.
        const int series = entry.seriesID;
        seriesButtons.back()->Bind(series, On(this, [=, this] { SelectSeries(series); }));
    }
}

void MergeGeneratorStoragePage::Hide() {
    GetObject().SetActive(false);
    // The list is emptied first; Show takes an empty list as the sign that it has to build.
    for (auto& button : std::exchange(seriesButtons, {})) button->GetObject().Destroy();
    for (auto& slot : materialSlots) slot->button->OnReset();
    StopAnimations();
    // Otherwise the next Show would take the same first series for one already selected, and
    // SelectSeries would leave the details unfilled.
    selected = 0;
}

void MergeGeneratorStoragePage::WhenDisabled() {
    TutorialFront::Get().SetGeneratorStorageHint(nullptr);
}

MergeGeneratorStorageMaterialSlot& MergeGeneratorStoragePage::SlotOf(int level) const {
    return *materialSlots.at(static_cast<std::size_t>(level - 1));
}

void MergeGeneratorStoragePage::SelectSeries(int seriesId) {
    // Stores the new series and compares the old one in one go. Tapping the selected series again
    // does not disturb points in flight.
    if (std::exchange(selected, seriesId) == seriesId) return;
    StopAnimations();
    // The total runs on past full bars, and only the remainder is shown: were FullScore 100, a
    // total of 230 would show as 30. Old flights must be stopped before this, or their points
    // would land in the new series.
    displayedScore = EntryOf(selected).lv4Score % FullScore;
    ShowIcon(*resultImage, selected, ResultLevel);
    for (int level = 1; level <= HighestMaterial; ++level)
        ShowIcon(*SlotOf(level).propImage, selected, level);
    RefreshProgress(false);
    RefreshMaterials();
}

void MergeGeneratorStoragePage::RefreshMaterials() {
    const MergeGeneratorStorageData entry = EntryOf(selected);
    for (int level = 1; level <= HighestMaterial; ++level) {
        const int count = CountOf(entry, level);
        SlotOf(level).countText->SetText(count < 1 ? "0" : Format("×{0}", count));
        SlotOf(level).emptyState->SetActive(count < 1);
    }
}

void MergeGeneratorStoragePage::RefreshProgress(bool animate) {
    for (auto& button : seriesButtons) {
        // The selected series shows the displayed score, not the model's. During an animation the
        // others are left alone, as only the selected one gains points.
        if (button->GetSeriesId() == selected) {
            button->Refresh(true, displayedScore, animate);
        } else if (!animate) {
            button->Refresh(false, EntryOf(button->GetSeriesId()).lv4Score % FullScore, false);
        }
    }
    SetProgress(*progressFill, *progressText, displayedScore, animate);
}

void MergeGeneratorStoragePage::UseMaterial(int level) {
    const MergeGeneratorStorageMaterialSlot& slot = SlotOf(level);
    if (selected == 0 || !slot.propImage->IsActive()) return;
    // The gain is measured from the model's totals, not their remainders. With a FullScore of 100,
    // going from 90 to 120 gives 30, where remainders would give -70.
    const int before = EntryOf(selected).lv4Score;
    if (!MergeModel::Instance().TryUseGeneratorStorageMaterial(selected, level)) {
        return UIExtension::ShowWeakHint("UI.GeneratorStorage.NotEnough",
                                         slot.GetTransform().GetPosition());
    }
    RefreshMaterials();
    FlyIntoBar(*slot.propImage, EntryOf(selected).lv4Score - before);
}

// ---- The hint after a pause

void MergeGeneratorStoragePage::EachFrame() {
    // Any touch starts the pause over. After a hint it also runs anew, so the target is looked up
    // again each time, and dropped when there is none.
    idleHintTimeLeft = Input::TouchCount() > 0 ? IdleHintDelay : idleHintTimeLeft - Clock::Delta();
    if (idleHintTimeLeft > 0) return;
    idleHintTimeLeft = IdleHintDelay;
    TutorialFront::Get().SetGeneratorStorageHint(FindHintTarget());
}

const Transform* MergeGeneratorStoragePage::FindHintTarget() const {
    if (GameManager::UI->GlobalMaskPanelIsShown() || RewardFront::Get().IsPanelShown() ||
        UIGroup::ShownForm(UIFormType::PopupUI) || UIGroup::ShownForm(UIFormType::CenterAboveUI))
        return nullptr;
    const MergeGeneratorStorageData entry = EntryOf(selected);
    // The lowest level that has material is pointed at, even if a higher one has more.
    for (int level = 1; level <= HighestMaterial; ++level)
        if (CountOf(entry, level) > 0) return &SlotOf(level).GetTransform();
    return nullptr;
}

// ---- Points on their way into the bar

void MergeGeneratorStoragePage::FlyIntoBar(const PropIcon& material, int points) {
    Sequence flight(*this);
    PropIcon& copy = CopyFor(flight, material, *detailsRoot);
    copy.Show(material.GetPropId());
    copy.GetTransform().SetPosition(material.GetTransform().GetPosition());
    // The copy hangs under detailsRoot, so the goal is turned into that object's local space for
    // the jump. The score popup is given the same point as it stands.
    const Vector2 goal = progressFill->zeroRect->GetPosition();
    flight.Append(Motion::JumpLocal(copy, detailsRoot->GetTransform().ToLocal(goal), -50, 1, 0.35f))
        .Append(Motion::Fade(copy, 0, 0.15f))
        .OnComplete(On(this, [=, this] {
            ShowScorePopup(points, goal);
            pendingScore += points;
            // Flights can overlap. Points that land while the bar is moving just wait in
            // pendingScore, and the running chain picks them up; a second chain would fight over
            // the same bar.
            if (!animatingScore) ShowPendingScore();
        }));
}

void MergeGeneratorStoragePage::ShowScorePopup(int points, Vector2 place) {
    Sequence rise(*this);
    Text& text = CopyFor(rise, *scorePopupTemplate, *detailsRoot);
    text.SetText(Format("+{0}", points));
    const Vector2 at = detailsRoot->GetTransform().ToLocal(place);
    // Starts 20 below the place and rises to 48 above it, 68 in all. The fade begins at 0.15 and
    // ends with the rise at 0.5 seconds.
    text.GetTransform().SetLocalPosition(at - Vector2(0, 20));
    rise.Append(Motion::MoveLocalY(text, at.y + 48, 0.5f))
        .Insert(0.15f, Motion::Fade(text, 0, 0.35f));
}

// Never beyond the bar's end in one step, so that each finished prop is seen.
void MergeGeneratorStoragePage::ShowPendingScore() {
    animatingScore = pendingScore > 0;
    if (!animatingScore) return;
    // With a FullScore of 100, 80 shown and 50 waiting, the first step is 20. The popup then
    // empties the bar, and the next step shows the other 30.
    const int step = std::min(pendingScore, FullScore - displayedScore);
    displayedScore += step;
    pendingScore -= step;
    RefreshProgress(true);
    // The callback belongs to the tween that RefreshProgress has just started, so it can only be
    // set after that call.
    progressFill->GetCurrentTween().OnComplete(On(this, [this] {
        if (displayedScore == FullScore) {
            ShowRewardPopup();
        } else {
            ShowPendingScore();
        }
    }));
}

// Runs in place of the next step when the bar is full. animatingScore stays true meanwhile, so
// that points landing now do not start a chain of their own.
void MergeGeneratorStoragePage::ShowRewardPopup() {
    SoundExtension::PlayAudio("merge_4");
    Sequence rise(*this);
    UISingleItem& popup = CopyFor(rise, *rewardPopup, *detailsRoot);
    popup.itemImage->SetPicture(resultImage->GetPicture());
    popup.itemNumText->SetText("+1");
    popup.GetTransform().SetPosition(resultImage->GetTransform().GetPosition());
    rise.Append(Motion::MoveLocalY(popup, 120, 0.55f).Relative())
        .InsertCall(0.15f, On(this,
                              [this] {
                                  // The bar jumps to 0 without animation, so it is not seen
                                  // running backwards. The remaining points go on while the popup
                                  // is still rising; if none are left, the chain ends here.
                                  displayedScore = 0;
                                  RefreshProgress(false);
                                  ShowPendingScore();
                              }))
        .Insert(0.3f, Motion::Fade(popup.GetObject().FindOrAdd<GroupAlpha>(), 0, 0.25f));
}

// Points that were gained stay gained; only their showing is cut short.
void MergeGeneratorStoragePage::StopAnimations() {
    // Ends the flights and popups made on this page, and their copies with them. The bar's own
    // tween is ended separately, so that its callback does not carry the chain on.
    Motion::Kill(*this);
    progressFill->GetCurrentTween().Kill();
    // Left true, it would keep later landings from ever starting a new chain.
    animatingScore = false;
    pendingScore = 0;
}
