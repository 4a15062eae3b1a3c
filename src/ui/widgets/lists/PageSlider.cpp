/*
 * Keeps the pages of a slider and their dots in step with a PageScroller. When the scroller begins
 * a motion, the old and the new page learn that they are changing; when it ends they learn their
 * final state, the dots switch and OnPageChanged runs last. AddPage adds a dot along with each
 * page when there is an indicator, so one index serves for both.
 */
#include "ui/widgets/lists/PageSlider.h"

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "ui/widgets/lists/PageScroller.h"

FIELDS_OF(PageDotsIndicator, sample, dots)
FIELDS_OF(PageSlider, dotsIndicator | MayBeMissing, pages, startPageIndex)

namespace {
constexpr float FadeSeconds = 0.2f, ActiveScale = 1.3f;
}

void PageContainer::AssignContent(SceneObject* content) {
    // Without content an empty object is made. It has no PageView, so `page` is null and the two
    // methods below do nothing.
    if (!content) content = &SceneObject::Create("Content");
    content->SetParent(&GetObject());
    content->GetTransform().FillParent();
    content->GetTransform().SetScale(1);
    page = content->Find<PageView>();
}

void PageContainer::ChangingToActive(bool active) {
    if (page) (active ? page->OnChangingToActiveState : page->OnChangingToInactiveState)();
}

void PageContainer::ChangeActiveState(bool active) {
    if (page) page->OnActiveStateChanged(active);
}

void PageDot::WhenCreated() {
    image = GetObject().Find<Image>();
    if (useImageComponent && !image) Log::Error("No Image Component found");
    ChangeActiveState(IsActiveDot);
}

void PageDot::ChangeActiveState(bool active, float fadeSeconds) {
    // Stored before the image is looked at: a state set before WhenCreated has found the image is
    // applied there, without a fade.
    IsActiveDot = active;
    if (useImageComponent && image) {
        // A fade still running would go on writing its own colour and scale.
        Motion::Kill(*image);
        Motion::Tint(*image, active ? selectedColor : defaultColor, fadeSeconds);
        Motion::Scale(*image, active ? ActiveScale : 1, fadeSeconds);
    }
    OnActiveStateChanged(active);
}

void PageDotsIndicator::WhenCreated() {
    if (sample) sample->GetObject().SetActive(false);
}

void PageDotsIndicator::SetVisible(bool on) {
    GetObject().SetActive(on);
}

void PageDotsIndicator::Add() {
    SceneObject& object = sample->GetObject().Copy(&GetObject());
    object.SetActive(true);
    auto& dot = *object.Find<PageDot>();
    // Index and state are read from `dots` before the push: the first dot gets 0 and is active,
    // the third gets 2 and is not.
    dot.Index = static_cast<int>(dots.size());
    dot.ChangeActiveState(dots.empty());
    dot.OnPressed.Add(On(this, [this](int index) { OnDotPressed(index); }));
    dots.push_back(&dot);
}

void PageDotsIndicator::Clear() {
    for (auto& dot : std::exchange(dots, {}))
        if (dot) dot->GetObject().Destroy();
}

void PageDotsIndicator::ChangeActiveDot(int from, int to) {
    // From 0 to 2, dot 0 fades out and dot 2 fades in. If both are equal the dot ends active; an
    // index outside the list touches nothing.
    for (int i = 0; i < std::ssize(dots); ++i)
        if (i == from || i == to)
            dots[static_cast<std::size_t>(i)]->ChangeActiveState(i == to, FadeSeconds);
}

PageScroller& PageSlider::GetScroller() const {
    return *Ref<PageScroller>(GetObject().FindBeneath<PageScroller>(true));
}

void PageSlider::WhenStarted() {
    GetScroller().OnPageChangeStarted.Add(On(this, &PageSlider::ChangeStarted));
    GetScroller().OnPageChangeEnded.Add(On(this, &PageSlider::ChangeEnded));
    // The pages have their places after the layout.
    Scene::AtEndOfFrame(On(this, [this] {
        if (startPageIndex != 0) ReInitPageIndex();
    }));
}

void PageSlider::ReInitPageIndex() {
    GetScroller().SetPage(startPageIndex);
}

PageContainer* PageSlider::GetPage(int index) const {
    return index >= 0 && index < std::ssize(pages) ? pages[static_cast<std::size_t>(index)].Get()
                                                   : nullptr;
}

void PageSlider::ChangeStarted(int from, int to) {
    if (auto* page = GetPage(from)) page->ChangingToActive(false);
    if (auto* page = GetPage(to)) page->ChangingToActive(true);
}

void PageSlider::ChangeEnded(int from, int to) {
    if (auto* page = GetPage(from)) page->ChangeActiveState(false);
    if (auto* page = GetPage(to)) page->ChangeActiveState(true);
    if (dotsIndicator) dotsIndicator->ChangeActiveDot(from, to);
    // Looked up again, since the listeners called above may have changed `pages`.
    if (auto* page = GetPage(to)) OnPageChanged(*page);
}

void PageSlider::AddPage(SceneObject* content) {
    const PageScroller& scroller = GetScroller();
    auto& object = SceneObject::Create(Format("Page_{0}", pages.size()), &scroller.GetContent());
    object.GetTransform().SetSize(scroller.GetView().GetSize());
    auto& container = object.Add<PageContainer>();
    container.AssignContent(content);
    // The first page is told at once that it is active, without a motion. The content must be
    // assigned by then, or `page` would be null.
    if (pages.empty()) container.ChangeActiveState(true);
    pages.push_back(&container);
    if (!dotsIndicator) return;
    dotsIndicator->Add();
    // A single page shows no dots; they appear with the second.
    dotsIndicator->SetVisible(pages.size() > 1);
}

void PageSlider::Clear() {
    for (auto& page : std::exchange(pages, {}))
        if (page) page->GetObject().Destroy();
    if (dotsIndicator) dotsIndicator->Clear();
}
