/*
 * Sizes and stages a speech box beside a portrait. Show sets the text, fits the box to its line
 * count, and lets the box pop after a lead that applies only if the portrait was not up yet. A
 * global mask is held from Show until the box appears or Hide is called.
 */
#include "guide/layer/GuideTipBox.h"

#include "engine/draw/Pictures.h"
#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/steps/TaskComponent.h"
#include "services/device/SystemInfoManager.h"
#include "services/language/LocalizedText.h"
#include "ui/widgets/EvenLines.h"

FIELDS_OF(GuideTipBox, portrait, textBox, guideCharacterSkeleton, tipText, continueMark)

namespace {
constexpr float PopSeconds = 0.4f, PortraitLead = 0.3f, SmallScale = 0.1f;
constexpr float BoxLeft = -275, BoxWidth = 768, TextWidth = 684;

struct BoxPlace {
    float y, height;
};

BoxPlace PlaceFor(int lines, bool isClickToContinue) {
    constexpr BoxPlace Plain[] = {{-40, 285}, {-30, 285}, {-25, 312}};
    constexpr BoxPlace WithMark[] = {{-27, 270}, {-17, 295}, {-7, 352}};
    // Up to three lines come from the tables, and zero counts as one. Beyond that the height grows
    // by 60 per line: four lines give 448 with the mark and 372 without.
    if (lines <= 3) return (isClickToContinue ? WithMark : Plain)[std::max(lines, 1) - 1];
    const float text = 60 * static_cast<float>(lines);
    return isClickToContinue ? BoxPlace{3, text + 208} : BoxPlace{-15, text + 132};
}

void Pop(Transform& part) {
    Motion::Kill(part);
    part.SetScale(SmallScale);
    Motion::Scale(part, 1, PopSeconds).Ease(Ease::OutBack);
}
}  // namespace

void GuideTipBox::WhenCreated() {
    guideCharacterSkeleton->Freeze(SystemInfoManager::IsLowPerformanceMachine());
}

float GuideTipBox::Show(const std::string& term, float height, bool isClickToContinue) {
    if (term.empty()) return 0;
    // Read before SetActive, which would make it true in any case.
    const bool wasOpen = GetObject().IsActiveSelf();
    GetObject().SetActive(true);
    GetTransform().SetLocalPosition({0, height});
    tipText->SetTerm(term);
    tipText->OnLocalize(true);
    FitToLines(isClickToContinue);
    textBox->GetObject().SetActive(false);
    if (!wasOpen) Pop(*portrait);

    // Retires the delayed `speak` of an earlier tip, so that it cannot open the box or drop the
    // mask for this one.
    opening.Retire();
    openingMask.Raise(GlobalMaskReason::Guide_TipBox_Anim);
    const float lead = wasOpen ? 0 : PortraitLead;
    const auto speak = [this] {
        openingMask.Drop();
        textBox->GetObject().SetActive(true);
        Pop(*textBox);
        guideCharacterSkeleton->PlayClip("talk");
        guideCharacterSkeleton->Queue("normal", true);
    };
    GameManager::Task->AddDelayTriggerTask(lead, On(opening, speak));
    return lead + PopSeconds;
}

void GuideTipBox::FitToLines(bool isClickToContinue) {
    Text& text = tipText->Target();
    FillLinesEvenly(text, TextWidth);
    const BoxPlace place = PlaceFor(text.GetLineCount(), isClickToContinue);
    textBox->SetSize({BoxWidth, place.height});
    textBox->SetLocalPosition({BoxLeft, place.y});
    continueMark->SetActive(isClickToContinue);
}

void GuideTipBox::SetSprites(const std::vector<std::string>& addresses) {
    std::vector<PicturePtr> pictures;
    // Each address gets its slot, so that the indices in the text match the list.
    for (const std::string& address : addresses) pictures.push_back(Pictures::Find(address));
    tipText->Target().SetSprites(std::move(pictures));
}

void GuideTipBox::Hide() {
    opening.Retire();
    // The retired callback will no longer drop the mask, so it is done here.
    openingMask.Drop();
    GetObject().SetActive(false);
}
