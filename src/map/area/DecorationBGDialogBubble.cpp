/*
 * Shows a line of talk at a given place, growing from nothing and shrinking again by tweens alone:
 * the object stays active at scale 0 until Hide.
 */
#include "map/area/DecorationBGDialogBubble.h"

#include "engine/draw/Text.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "services/language/LocalizedText.h"

FIELDS_OF(DecorationBGDialogBubble, scaleRoot, bg, talkText, edge, triangleEdge)

namespace {
constexpr float WidestText = 540;
constexpr float TalkSeconds = 2.5f;
}  // namespace

void DecorationBGDialogBubble::ShowTalk(const std::string& term, const Transform& dialogPosRef,
                                        bool dialogFaceLeft, bool useTriangleEdge) {
    GetObject().SetActive(true);
    talkText->SetTerm(term);
    Text& text = talkText->Target();
    // Needs the term to be set first. A text 300 wide keeps 300, one of 700 gets 540.
    text.GetTransform().SetWidth(std::min(text.GetPreferredSize().x, WidestText));

    // The bubble is mirrored by turning it around; the text is turned back to stay readable.
    const Vector3 facing{0, dialogFaceLeft ? 0.0f : 180.0f, 0};
    scaleRoot->SetAngles(facing);
    text.GetTransform().SetAngles(facing);
    GetTransform().SetPosition(dialogPosRef.GetPosition());
    const float x = GetTransform().GetLocalPosition().x;
    bg->SetLocalPosition({dialogFaceLeft ? -x : x, bg->GetLocalPosition().y});
    triangleEdge->SetActive(useTriangleEdge);
    edge->SetActive(!useTriangleEdge);

    // Without this the delayed shrinking of an earlier talk would cut into the new one. The bubble
    // is full size after 0.5 seconds and shrinks from 2.5 to 2.9.
    Motion::Kill(*scaleRoot);
    scaleRoot->SetScale(0);
    Motion::Scale(*scaleRoot, 1, 0.5f);
    Motion::Scale(*scaleRoot, 0, 0.4f).Delay(TalkSeconds);
}

void DecorationBGDialogBubble::Hide() {
    GetObject().SetActive(false);
}
