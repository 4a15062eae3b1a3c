// Pages side by side, with a dot for each below. The pages stand in a PageScroller, in a layout or
// added by code.
#pragma once

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/base/Listeners.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Image;
class PageScroller;

// What a page shows. It is told when it comes and goes.
class PageView : public Component {
public:
    Listeners<> OnChangingToActiveState, OnChangingToInactiveState;  // the motion begins
    Listeners<bool> OnActiveStateChanged;
};

// The place of a page.
class PageContainer : public Component {
public:
    Ref<PageView> page;
    FIELDS(PageContainer, page | MayBeMissing)
    // Fills the place with a page; none leaves it empty.
    void AssignContent(SceneObject* content);
    void ChangingToActive(bool active);
    void ChangeActiveState(bool active);
};

class PageDot : public Component {
public:
    bool useImageComponent = true;
    Colour defaultColor = Colour::Hex(0xf0dab5), selectedColor = Colour::Hex(0xf3a23c);
    FIELDS(PageDot, useImageComponent, defaultColor, selectedColor)
    Listeners<bool> OnActiveStateChanged;
    Listeners<int> OnPressed;
    bool IsActiveDot = false;
    int Index = 0;

    // The active one is larger. `fadeSeconds` is how long the change takes.
    void ChangeActiveState(bool active, float fadeSeconds = 0);
    void Press() { OnPressed(Index); }
    void WhenCreated() override;

private:
    Ref<Image> image;
};

class PageDotsIndicator : public Component {
public:
    Ref<PageDot> sample;  // copied for each dot
    std::vector<Ref<PageDot>> dots;
    HAS_FIELDS
    Listeners<int> OnDotPressed;

    void SetVisible(bool on);
    void Add();
    void Clear();
    void ChangeActiveDot(int from, int to);
    void WhenCreated() override;
};

class PageSlider : public Component {
public:
    Ref<PageDotsIndicator> dotsIndicator;
    std::vector<Ref<PageContainer>> pages;
    int startPageIndex = 0;
    HAS_FIELDS
    Listeners<PageContainer&> OnPageChanged;

    PageScroller& GetScroller() const;
    void ReInitPageIndex();
    // `content` carries a PageView.
    void AddPage(SceneObject* content);
    void Clear();
    void WhenStarted() override;

private:
    void ChangeStarted(int from, int to);
    void ChangeEnded(int from, int to);
    PageContainer* GetPage(int index) const;
};
