// Two facing pages of which one is turned over: its corner follows a finger, AutoFlip or the way to
// its rest, the back of the sheet shows over the fold, and the page beneath appears.
//
//   <Book name="theBook" size="900 640" bookPages="AlbumAtlas[1] AlbumAtlas[2]"
//   interactable="true"/>
//
// Points are seen from the middle of the book.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Listeners.h"
#include "engine/base/Names.h"
#include "engine/data/Fields.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "ui/effects/book/PageCurl.h"

class Image;
class SceneObject;
class Transform;

// RightToLeft is forward: the right page is turned.
#define FLIP_MODES(X) X(RightToLeft, 0) X(LeftToRight, 1)
NAMED_ENUM(FlipMode, FLIP_MODES)

class Book : public Component {
public:
    std::string bookPages;   // addresses with blanks between them; the first is a right page
    std::string background;  // shown where there is no page
    bool interactable = false;
    bool enableShadowEffect = true;
    Ref<Transform> ClippingPlane, NextPageClip;  // masks along the fold
    Ref<Image> Shadow, ShadowLTR;                // on the fold, forward and backward
    Ref<Image> Left, Right;                      // the faces of the sheet that is turned
    Ref<Image> LeftNext, RightNext;              // the pages that lie still
    HAS_FIELDS

    Listeners<> OnFlip;  // a page has been turned

    void SetPages(std::vector<PicturePtr> to);
    int TotalPageCount() const { return static_cast<int>(pages.size()); }
    // The number of the right page.
    int GetCurrentPage() const { return currentPage; }
    // Opens the book there at once.
    void SetRecentPage(int page);
    const PageCurl& GetCurl() const { return curl; }

    // Lifts a page by its corner. Nothing happens where there is no page to turn.
    void DragPageToPoint(FlipMode to, Vector2 point);
    void MoveCorner(Vector2 point);
    bool IsPageLifted() const { return pageDragging; }
    // The page falls to the side that is nearer, then `settled` runs.
    void ReleasePage(Action<> settled);

    void WhenStarted() override;
    void EachFrame() override;
    void WhenDisabled() override;

private:
    struct Sheet;
    Sheet GetSheet() const;
    PicturePtr PageAt(int page) const;
    void UpdateSprites();
    void ListenToFingers();
    void Settle(Vector2 rest, Action<> settled);
    void LayDown();  // all parts lie flat again
    void Place(Transform& part, Vector2 point, float degrees) const;

    std::vector<PicturePtr> pages;
    PicturePtr nothing;
    PageCurl curl;
    int currentPage = 0;
    FlipMode mode = FlipMode::RightToLeft;
    Vector2 corner;  // of the turned page, as far as paper allows
    Vector2 follow;  // where it is wanted
    bool pageDragging = false;
    bool followsFinger = false;
};

// Turns the pages of a book without a finger.
class AutoFlip : public Component {
public:
    Ref<Book> ControledBook;  // that of the same object when it has none
    float PageFlipTime = 1;
    int AnimationFramesCount = 40;  // the steps of a stepped turn
    // Leafing through to the end.
    bool AutoStartFlip = true;
    FlipMode Mode = FlipMode::RightToLeft;
    float DelayBeforeStarting = 0, TimeBetweenPages = 1;
    HAS_FIELDS

    // While a page is turned, and where there is none, these do nothing.
    void FlipRightPageWithCB(Action<> turned = {}) {
        Flip(FlipMode::RightToLeft, std::move(turned));
    }
    void FlipLeftPageWithCB(Action<> turned = {}) {
        Flip(FlipMode::LeftToRight, std::move(turned));
    }
    // The same in steps.
    void FlipRightPage() { FlipInSteps(FlipMode::RightToLeft); }
    void FlipLeftPage() { FlipInSteps(FlipMode::LeftToRight); }
    void StartFlipping() { Start(FlipToEnd()); }

    void WhenCreated() override;
    void WhenStarted() override;

private:
    bool HasPage(FlipMode mode) const;
    Vector2 PointAt(FlipMode mode, float part) const;
    bool Lift(FlipMode mode);
    void Land(Action<> turned);
    void Flip(FlipMode mode, Action<> turned);
    void FlipInSteps(FlipMode mode);
    Routine Steps(FlipMode mode);
    Routine FlipToEnd();

    bool isFlipping = false;
};
