/*
 * Fits a box to a text and places the text inside. SetText only passes on the term and sets a
 * flag. EachFrame clears the flag and calls Refresh, so several terms in one frame need one
 * refresh.
 */
#include "ui/effects/text/TextAdapterBox.h"

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "services/language/LocalizedText.h"

FIELDS_OF(TextAdapterBox, box, text, textMaxWidth, textMaxHeight, boxMinWidth, boxMinHeight,
          boxMaxWidth, boxMaxHeight, boxLeftPadding, boxRightPadding, boxTopPadding,
          boxBottomPadding)

void TextAdapterBox::SetText(const std::string& content) {
    text->GetObject().FindOrAdd<LocalizedText>().SetTerm(content);
    deferredRefresh = true;
}

void TextAdapterBox::EachFrame() {
    if (std::exchange(deferredRefresh, false)) Refresh();
}

void TextAdapterBox::Refresh() {
    const float sides = boxLeftPadding + boxRightPadding, ends = boxTopPadding + boxBottomPadding;
    // With the defaults, a box of 600 less 20 of padding leaves the text 580. The height depends
    // on this width, so the width comes first.
    const float width = std::min({text->GetPreferredSize().x, textMaxWidth, boxMaxWidth - sides});
    const float height = std::min(text->GetPreferredHeight(width), textMaxHeight);
    const Vector2 wanted{width + sides, height + ends};
    const Vector2 size{std::max(std::min(wanted.x, boxMaxWidth), boxMinWidth),
                       std::max(std::min(wanted.y, boxMaxHeight), boxMinHeight)};
    box->SetSize(size);
    Transform& place = text->GetTransform();
    place.SetSize({width, height});
    // A box that is larger than its text needs keeps it in the middle.
    constexpr float tolerance = 5;
    // With paddings of 50 above and 30 below, a text 200 high gets a box of 280 and sits at 140 -
    // 50 - 100 = -10.
    place.SetLocalPosition(
        {size.x <= wanted.x ? (boxLeftPadding - boxRightPadding) / 2 : 0,
         size.y <= wanted.y + tolerance ? size.y / 2 - boxTopPadding - height / 2 : 0});
}
