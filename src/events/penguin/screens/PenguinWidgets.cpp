/*
 * Holds the building blocks that the contest's screens share: a fighter with its hit points,
 * apples and damage numbers, a base for pages, and a row that arranges itself. The fighter's
 * methods that take time hand back tweens, so the caller decides what waits for them; the damage
 * number runs by itself. Pages hang their timers on the form above them, so these end with the
 * form's showing.
 */
#include "events/penguin/screens/PenguinWidgets.h"

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/penguin/PenguinContestModel.h"
#include "ui/forms/UIForm.h"
#include "ui/widgets/sliders/SimpleSlider.h"

FIELDS_OF_AFTER(PenguinFighter, RacerBadge, figure, hpSlider, hitRef, hitEffect, hitFloatText)

void PenguinFighter::ShowOpponent() {
    const PenguinContestOpponentData& opponent = PenguinContestModel::Instance().Data.opponent;
    ShowRival(opponent.playerName, opponent.portraitID, opponent.portraitFrameID);
}

// Sets the bar without a slide, and sets the total that SlideHp uses later, so it has to come
// first. Hit points are kept within the bar: 120 of 100 shows 100, and -5 shows 0. A maximum below
// 1 counts as 1, which keeps the total above zero.
void PenguinFighter::ShowHp(int hp, int maxHp) {
    maxHp = std::max(maxHp, 1);
    hpSlider->OnReset();
    hpSlider->TotalNum = static_cast<float>(maxHp);
    hpSlider->SetCurrentNum(static_cast<float>(std::clamp(hp, 0, maxHp)));
    hpSlider->Refresh();
}

Tween PenguinFighter::SlideHp(int hp, float seconds) {
    return hpSlider->DOValue(static_cast<float>(std::max(hp, 0)), hpSlider->TotalNum, seconds);
}

void PenguinFighter::Stand(const std::string& clip) {
    hitEffect->SetActive(false);
    hitFloatText->GetObject().SetActive(false);
    figure->ClearTracks();
    figure->PlayClip(clip, true);
}

Tween PenguinFighter::CatchApple(Transform& apple, float seconds, float height, float endScale) {
    const Vector2 start = apple.GetLocalPosition();
    // The target is converted to the space of the apple's parent, since the flight sets local
    // positions. It is taken once, so the apple doesn't follow a fighter that moves meanwhile.
    const Vector2 end =
        apple.GetObject().GetParent()->GetTransform().ToLocal(hitRef->GetPosition());
    const auto fly = [=, &apple](float time) {
        // The added height is 0 at both ends and greatest halfway: 4 * height * 0.5 * 0.5 =
        // height.
        apple.SetLocalPosition(Between(start, end, time) +
                               Vector2(0, 4 * height * time * (1 - time)));
        apple.SetScale(Between(1.0f, endScale, time));
    };
    apple.GetObject().SetActive(true);
    return Motion::Number(apple, 0, 1, seconds, On(apple, fly))
        .Ease(Ease::Linear)
        .Unscaled()
        .OnComplete(On(this,
                       [=, this, &apple] {
                           apple.GetObject().SetActive(false);
                           Restart(*hitEffect);
                       }))
        .OnKilled(On(apple, [=, &apple] {
            // `start` is read from wherever the apple is, so it must be put back before it can be
            // thrown from the same place again.
            apple.SetLocalPosition(start);
            apple.SetScale(1);
        }));
}

void PenguinFighter::ShowDamageFloat(int amount) {
    if (amount < 1) return;
    Motion::Kill(hitFloatText->GetObject());
    hitFloatText->SetText(Format("-{0}", amount));
    // The last float left the text raised and faded, so alpha and position are set anew for each
    // hit.
    hitFloatText->SetAlpha(1);
    hitFloatText->GetObject().SetActive(true);
    hitFloatText->GetTransform().SetPosition(hitRef->GetPosition());
    Motion::MoveLocalY(*hitFloatText, 80, 0.75f).Relative().Ease(Ease::OutCubic);
    // The fade begins at 0.45 s and takes 0.3 s, so it ends together with the rise of 0.75 s.
    Motion::Fade(*hitFloatText, 0, 0.3f).Delay(0.45f);
}

// The page must stand beneath a UIForm, as the result of the search is used unchecked.
FormShowing& PenguinPage::Showing() const {
    return GetObject().FindAbove<UIForm>()->Showing();
}

Tween PenguinPage::After(float seconds, Action<> step) const {
    return Showing().Own(Sequence(*this).Wait(seconds).Call(std::move(step)).Unscaled());
}

// Runs late in each frame and measures scaled widths, so items that grow or shrink push their
// neighbours along.
void PenguinContestImageRow::LateInFrame() {
    const auto widthOf = [](const Transform* item) {
        return item->GetWidth() * std::abs(item->GetScale().x);
    };
    std::vector<Transform*> items;
    float sum = 0;
    for (SceneObject* child : GetObject().GetChildren()) {
        if (!child->IsActiveSelf()) continue;
        items.push_back(&child->GetTransform());
        sum += widthOf(items.back());
    }
    if (items.empty()) return;

    const float gaps = static_cast<float>(items.size() - 1);
    // Items move closer before they overflow. In a row 290 wide, three items of 90 leave 20 for
    // two gaps, so each gap is 10 instead of 12. Items too wide for the row touch, and stick out
    // equally on both sides.
    const float gap =
        gaps > 0 ? std::clamp((GetTransform().GetWidth() - sum) / gaps, 0.0f, spacing) : 0;
    float x = -(sum + gap * gaps) / 2;
    for (Transform* item : items) {
        item->SetAnchoredPosition({x + widthOf(item) / 2, 0});
        x += widthOf(item) + gap;
    }
}

std::vector<std::string> PenguinTipSprites() {
    return {"PenguinIconAtlas[apple]", "PenguinAtlas[fish]"};
}

void ShowOnlyMultiplier(const std::vector<Ref<SceneObject>>& marks, int multiplier) {
    // Multiplier 0 shows the first mark, and one beyond the list shows the last.
    const int shown = std::clamp<int>(multiplier, 1, std::ssize(marks)) - 1;
    for (int i = 0; i < std::ssize(marks); ++i) marks[i]->SetActive(i == shown);
}
