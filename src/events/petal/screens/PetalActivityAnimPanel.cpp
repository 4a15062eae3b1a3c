/*
 * Plays the start of a round as a chain of stages: the screen darkens, the held gust is let go,
 * the end of its clip scrolls the order bar and starts the second sequence, the petals fly to
 * their cards, and the panel hides itself. The marks are read from the model and not changed here.
 * A mark is matched to its card at launch, so one whose order has no card gets no flight.
 */
#include "events/petal/screens/PetalActivityAnimPanel.h"

#include "engine/draw/Image.h"
#include "engine/draw/Pictures.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/LooseIcon.h"
#include "events/petal/PetalActivityModel.h"
#include "events/petal/screens/PetalOnCard.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "merge/orders/cards/MergeTaskUnit.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "ui/GameUIComponent.h"

FIELDS_OF_AFTER(PetalActivityAnimPanel, Popup, blackBG, gust, newRecipeTrans, flyItemFromRefs,
                flyItemMidRefs)

namespace {
using Panel = PetalActivityAnimPanel;

const PetalActivityModel& Model() {
    return PetalActivityModel::Instance();
}

bool CarriesPetal(const MergeBarUnitLogic& card) {
    return Model().IsMarked(card.GetId(), 0) || Model().IsMarked(card.GetId(), 1);
}
}  // namespace

void PetalActivityAnimPanel::OnOpen(const Value&) {
    gust->GetObject().SetActive(true);
    gust->GetTransform().SetScale(1);
    gust->PlayClip("active").OnComplete(On(Showing(), [this] { Distribute(); }));
    gust->UpdateNow();
    // The clip is started and brought to its first pose, then held until Blow lets it go at 0.6
    // seconds. Its end calls Distribute, so without Blow no petal would be launched.
    gust->Freeze(true);
    newRecipeTrans->SetScale(0);
    blackBG->SetAlpha(0);
    Showing().Mask(GlobalMaskReason::PetalActivityAnim);
    Showing().Own(Sequence(*this)
                      .Append(Motion::Fade(*blackBG, 0.9f, 0.2f))
                      .InsertCall(0.6f, On(this, &Panel::Blow)));
}

void PetalActivityAnimPanel::Blow() {
    gust->Freeze(false);
    SoundExtension::PlayAudio("SFX_Petal_Wind");
}

void PetalActivityAnimPanel::Distribute() {
    // The petals fly to card positions that are read at launch, so the bar is scrolled to a marked
    // card beforehand.
    if (MergeTopBar* bar = MergeTopBar::Find()) bar->ScrollToFirstTaskUnitWhere(CarriesPetal);

    Sequence distribution(*this);
    // In the first round the badge keeps scale 0, and shrinking it later changes nothing.
    if (Model().GetFinishedRoundNum() > 0) {
        newRecipeTrans->SetScale(0.4f);
        distribution.Append(Motion::Scale(*newRecipeTrans, 1, 0.5f).Ease(Ease::OutBack));
    }
    // Both inserts start at second 1. The fade ends at 1.5, and the launch follows there. The
    // badge's 0.2 and the wait of 1.8 then leave 2 seconds for the flights before Finish.
    distribution.Insert(1, Motion::Scale(*gust, 0.6f, 0.1f).Ease(Ease::Linear))
        .Call(On(this, [this] { gust->GetObject().SetActive(false); }))
        .Insert(1, Motion::Fade(*blackBG, 0, 0.5f))
        .Call(On(this, &Panel::LaunchPetals))
        .Append(Motion::Scale(*newRecipeTrans, 0, 0.2f))
        .Wait(1.8f)
        .OnComplete(On(this, &Panel::Finish));
    Showing().Own(distribution);
}

void PetalActivityAnimPanel::LaunchPetals() {
    std::vector<int> marks = Model().GetMarkedTasks();
    // Marks without a card must go first, because the sort reads the position of the place on the
    // card.
    std::erase_if(marks, [](int mark) { return !PetalOnCard::Find(mark).card; });
    // The leftmost target gets the first start and hover points, the next one the second, and so
    // on.
    std::ranges::sort(marks, {},
                      [](int mark) { return PetalOnCard::Find(mark).place->GetPosition().x; });
    const auto count = std::min({marks.size(), flyItemFromRefs.size(), flyItemMidRefs.size()});
    for (std::size_t i = 0; i < count; ++i) Launch(marks[i], static_cast<int>(i));
}

// On a glow, which carries it.
Transform& PetalActivityAnimPanel::CreatePetal(Vector2 position) {
    auto& glow = SceneObject::Create("petal", &GetObject()).Add<Image>();
    glow.SetPicture(Pictures::Find("GeneralAtlas[glow-warm]"));
    glow.takesTouches = false;
    glow.GetTransform().SetSize({400, 400});
    glow.GetTransform().SetPosition(position);
    glow.GetTransform().SetScale(0.8f);
    LooseIcon::Create(Model().GetPetalItem(), glow.GetObject(), position, 1);
    return glow.GetTransform();
}

void PetalActivityAnimPanel::Launch(int mark, int index) {
    const PetalOnCard petal = PetalOnCard::Find(mark);
    Transform& icon = CreatePetal(flyItemFromRefs[index]->GetPosition());
    // The fifth petal waits 0.2 seconds and moves for 0.5 and 0.75, which is 1.45 in total and
    // fits in the 2 seconds before the panel hides. The shrinking starts 0.4 into the last move
    // and takes 0.35, so it ends on landing.
    Showing().Own(
        LooseIcon::Flight(icon)
            .Wait(0.05f * static_cast<float>(index))
            .Append(
                Motion::Move(icon, flyItemMidRefs[index]->GetPosition(), 0.5f).Ease(Ease::OutCubic))
            .Append(Motion::Move(icon, petal.place->GetPosition(), 0.75f).Ease(Ease::InCubic))
            .Join(Motion::Scale(icon, 0.4f, 0.35f).Delay(0.4f))
            .OnComplete(On(petal.card, &MergeTaskUnit::ResetTaskTargetExtra)));
}

void PetalActivityAnimPanel::Finish() {
    if (Model().GetFinishedRoundNum() > 0)
        GameManager::Event->Fire(CommonEventType::PetalActivityNewRoundNotice);
    GameManager::UI->HideUIForm(this);
}
