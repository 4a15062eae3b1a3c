// Cooking instruments: materials go in, a dish comes out. How far one is follows from the moment at
// which it began, so it cooks on while the game is closed.
#include "engine/base/Lists.h"
#include "engine/scene/SceneObject.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/ProcessComponent.h"
#include "framework/util/WholeNumber.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/fronts/FeverMode.h"
#include "merge/inventory/PropsIngrediantManager.h"
#include "merge/props/EndedWait.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/props/TaughtProps.h"
#include "merge/props/cooking/MaterialFlight.h"
#include "merge/props/cooking/RecipeChoice.h"
#include "merge/props/views/effects/BoardEffects.h"
#include "merge/props/views/effects/PropEffects.h"
#include "merge/props/views/marks/MergeCookingMark.h"
#include "merge/ui/confirm/CookingConfirmPanel.h"
#include "player/PlayerHooks.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/BoardBehaviours.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "services/device/GameHapticManager.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/props/DTMergePropData.h"
#include "ui/GameUIComponent.h"

namespace {
std::int64_t Now() {
    return TimeUtil::GetRecentTimeStampInSeconds();
}

// A reusable instrument gives its dish out and stays on the board; any other turns into the dish.
bool IsReusable(const PropLogic& instrument) {
    return instrument.propData->propType == PropType::CookingInstrument_8;
}

void TellOfChange() {
    GameManager::Merge->SavePropDistributedMap();
    GameManager::Event->Fire(CommonEventType::CookingStateChange);
}

// Empty text leaves the value as it was, and a negative number becomes 0. The value is written
// only after the text has been read.
template <class Number>
void ReadKept(const std::string& text, Number& value) {
    if (!text.empty())
        Safely("what a material kept", [&] { value = std::max(ReadWholeNumber(text), 0); });
}

// On the instrument, until its clip has played once.
void PlayEffect(const char* asset, Prop& view, float scale, Action<> shown = {}) {
    // The effect is borrowed from a pool, so it goes back there when its clip ends instead of
    // being destroyed.
    const auto play = [=](SceneObject& effect) {
        effect.GetTransform().SetScale(scale);
        effect.SetActive(true);
        shown();
        PropEffects::PlayClip(effect, "loop", false, On(&effect, [&effect] {
                                  GameManager::ObjectPool->Unspawn(BorrowedEffect::Pool, effect);
                              }));
    };
    GameManager::ObjectPool->Spawn(asset, BorrowedEffect::Pool, view.GetTransform().GetPosition(),
                                   &view.GetObject(), On(&view, play));
}
}  // namespace

// ---- How far it is

void PropLogic::CalculateAvailableMaterialListAndRecentEffectiveRecipe() {
    // These three results depend on what is inside, so they have to be worked out again after
    // every change to containingMaterialList. Until then CanAcceptTargetProp and StartCooking
    // would decide by the old contents.
    RecipeChoice choice(levelGoodsCookingDataList, containingMaterialList);
    allAvailableMaterialList = std::move(choice.missingMaterials);
    allPossibleRecipeList = std::move(choice.possible);
    recentEffectiveRecipe = choice.complete;
}

// The start time is the only mark of cooking: 0 means at rest, anything above means that it cooks
// or holds a finished dish.
bool PropLogic::IsCookingOrCookingFinished() const {
    return propData && propData->IsCookingInstrument() && startCookingTimeStampInSeconds > 0;
}
// The recipe is tested here because GetRestCookingTime also answers 0 when there is none.
bool PropLogic::CookingIsFinished() const {
    return IsCookingOrCookingFinished() && recentEffectiveRecipe && GetRestCookingTime() <= 0;
}

// In seconds. Without a table, or for a dish that it lacks, an error is logged and 60 is used, so
// callers get a time in any case.
int PropLogic::GetNeedCookingTime(int goodsID) const {
    constexpr int Usual = 60;
    if (instrumentRecipeToTimeDic) {
        const auto found = instrumentRecipeToTimeDic->find(goodsID);
        if (found != instrumentRecipeToTimeDic->end()) return found->second;
    }
    Log::Error("Cannot find Recipe {0}", goodsID);
    return Usual;
}

double PropLogic::GetRestCookingTime() const {
    if (!IsCookingOrCookingFinished() || !recentEffectiveRecipe) return 0;
    // The passed time is asked of FeverMode rather than taken as a plain difference. A dish that
    // needs 60 seconds has 15 left after 45 counted ones, and 0 after 70.
    const std::int64_t cooked = FeverMode::Get().GetPassedCookingTimeApplyingFeverMode(
        startCookingTimeStampInSeconds, Now(), propId);
    return std::max(
        0.0, static_cast<double>(GetNeedCookingTime(recentEffectiveRecipe->goodsID) - cooked));
}

void PropLogic::RefreshCookingMarkState(bool forceStartCooking) {
    if (!view) return;
    // Asked first, because a finished dish also passes for cooking in the tests below.
    if (CookingIsFinished()) return view->SetToFinished();
    if (!IsCookingOrCookingFinished() || !recentEffectiveRecipe)
        return ContainingMaterialIsEmpty() ? view->SetToEmpty() : view->SetToOccupied(false);
    // The mark wants the share that is done: with 15 of 60 seconds left this is 0.25, so it shows
    // 0.75.
    const double left = GetRestCookingTime() / GetNeedCookingTime(recentEffectiveRecipe->goodsID);
    view->SetToCooking(static_cast<float>(std::max(0.0, 1 - left)), forceStartCooking);
}

// The mark leaves its cooking state when the dish is ready, so that is told once.
void PropLogic::UpdateCookingState() {
    if (!IsCookingOrCookingFinished()) return;
    // The clock may be set back. A dish that was ready stays so, any other begins anew.
    startCookingTimeStampInSeconds = std::min(startCookingTimeStampInSeconds, Now());
    // A finished dish gets a start so early that it counts as ended from then on. The comparison
    // fails the next time, so this is saved once and not at each update.
    if (startCookingTimeStampInSeconds > BeginningOfEndedWait() && CookingIsFinished()) {
        startCookingTimeStampInSeconds = BeginningOfEndedWait();
        GameManager::Merge->SavePropDistributedMap();
    }
    // What follows concerns the mark and its news alone. The start time above is kept right even
    // for an instrument without a view, in a bubble or frozen.
    const MergeCookingMark* mark = view ? view->GetCookingMark() : nullptr;
    if (!mark || !mark->IsCooking() || isInBubble || IsFrozenProp()) return;
    if (CookingIsFinished()) {
        SoundExtension::PlayAudio("SFX_FinishCooking");
        view->SetToFinished();
        GameManager::Event->Fire(CommonEventType::CookingStateChange);
    } else if (Now() > startCookingTimeStampInSeconds) {
        // The start itself has already drawn the mark at 0, so within the same second there is
        // nothing new to show.
        RefreshCookingMarkState(false);
    }
}

// ---- Materials go in

bool PropLogic::CanStorePropAsFirstMaterial(int materialPropId) const {
    // Looks at all recipes and not at what is inside, since the instrument will have been emptied
    // before this material goes in.
    return std::ranges::any_of(levelGoodsCookingDataList, [=](auto* recipe) {
        return Contains(recipe->MaterialIDList(), materialPropId);
    });
}

bool PropLogic::CanAcceptTargetProp(const PropLogic& dragged) const {
    // Only a merge frees it from a web, and with a material in it there would be none.
    if (isImmovable) return false;
    // This list leaves out what is already inside, so a second piece of the same material is
    // refused.
    if (!IsCookingOrCookingFinished()) return Contains(allAvailableMaterialList, dragged.propId);
    // Only a reusable instrument can take a new material over a finished dish, because any other
    // is replaced by that dish.
    return IsReusable(*this) && CookingIsFinished() && CanStorePropAsFirstMaterial(dragged.propId);
}

bool PropLogic::TryStorePropAsMaterial(PropLogic& dropped) {
    if (!CanAcceptTargetProp(dropped)) return false;
    const int material = dropped.propId;
    // Copied now, because the dropped prop is released before or right after its values are
    // stored.
    const std::string extraData = dropped.GetMyCMLEString(), born = dropped.GetMyBTHString();
    if (CookingIsFinished()) {
        // The square that it leaves is room for the dish.
        GameManager::Merge->ReleaseProp(&dropped, true);
        TakeOutFinishedCookingFood();
        AddMaterial(material, extraData, born);
    } else {
        // Stored before the prop is released, so that there is no moment at which the material is
        // in neither place.
        AddMaterial(material, extraData, born);
        GameManager::Merge->ReleaseProp(&dropped, true);
    }
    if (material == TaughtProps::Wheat && propId == TaughtProps::Oven)
        TutorialFront::Get().Finish(MergeGuideType::MergeGuide_12_4);
    TellOfMaterial(material);
    return true;
}

// For a material that is no prop of the board, so there is nothing to release. Unlike the other
// overload it refuses a finished instrument.
bool PropLogic::TryStorePropAsMaterial(int materialPropId, const std::string& extraData) {
    if (IsCookingOrCookingFinished() || !Contains(allAvailableMaterialList, materialPropId))
        return false;
    // The birthday is a count of whole days: second 172900 belongs to day 2.
    AddMaterial(materialPropId, extraData, std::to_string(Now() / TimeUtil::SECONDS_PER_DAY));
    TellOfMaterial(materialPropId);
    return true;
}

// Nothing is inside yet when this returns; the material is added when the flight arrives, if it is
// still accepted then.
void PropLogic::AutoPutNeedMaterialIntoInstrument(int materialPropId) {
    MaterialFlight::Start(materialPropId, *this);
}

// The three lists run in parallel: the same index in each belongs to the same material. They must
// grow and shrink together, or a material would come out with the uses or birthday of another.
void PropLogic::AddMaterial(int materialPropId, const std::string& extraData,
                            const std::string& born) {
    containingMaterialList.push_back(materialPropId);
    containingMaterialExtraDataStringList.push_back(extraData);
    containingMaterialBirthdayStringList.push_back(born);
    CalculateAvailableMaterialListAndRecentEffectiveRecipe();
    GameManager::Merge->SavePropDistributedMap();
}

// Comes after AddMaterial, so the mark and whoever hears the event see the new contents.
void PropLogic::TellOfMaterial(int materialPropId) {
    Select();
    SoundExtension::PlayAudio("SFX_CookingMaterialPutIn");
    RefreshCookingMarkState(false);
    OnSelected();
    GameHapticManager::PlayPreset(GameHapticPreset::LightImpact);
    ShowPutIntoAnim();
    GameManager::Event->Fire(PropPutIntoInstrumentEventArgs{materialPropId, propId});
}

void PropLogic::ShowPutIntoAnim() {
    if (view) view->ShowPutIntoAnim();
}

// ---- What a material keeps of itself

std::string PropLogic::GetMyCMLEString() const {
    // A plain prop has no uses to keep. Its empty text is skipped by ApplyCMLEString on the way
    // back.
    return propData->propType == PropType::DefaultProp_1 ? "" : std::to_string(curManualCapacity);
}
std::string PropLogic::GetMyBTHString() const {
    return std::to_string(birthday);
}
void PropLogic::ApplyCMLEString(const std::string& text, PropLogic& prop) {
    ReadKept(text, prop.curManualCapacity);
}
void PropLogic::ApplyBTHString(const std::string& text, PropLogic& prop) {
    ReadKept(text, prop.birthday);
}

// ---- Materials come out again

void PropLogic::RemoveFromCookingMaterialList(int materialPropId) {
    const auto place = std::ranges::find(containingMaterialList, materialPropId);
    if (place == containingMaterialList.end() || IsCookingOrCookingFinished() || !square) return;
    // Room is looked for before anything is taken out, so on a full board the material stays
    // inside.
    Square* room = GameManager::Merge->FindABetterPropGenerateSquare(GetSquare(), materialPropId);
    if (!room) return ShowHint("Merge.BoardFull");

    // Read first, because the call below erases all three entries and hands back only the extra
    // data.
    const std::string born = containingMaterialBirthdayStringList.at(
        static_cast<std::size_t>(place - containingMaterialList.begin()));
    const std::string extraData =
        RemoveFromCookingMaterialListWithoutInstantiateProp(materialPropId);
    if (const Ref<PropLogic> made = GiveOut(materialPropId, *room)) {
        // The lists carry no time for this kind of prop, so it gets a new one, 3 seconds before
        // now.
        if (made->propData->propType == PropType::ChangeToOtherProp_3)
            made->startRestoreManualPropTimeStamp = Now() - 3;
        ApplyCMLEString(extraData, *made);
        ApplyBTHString(born, *made);
    }
    OnSelected();
}

// Does not ask whether the instrument cooks, so callers must do that first, as
// RemoveFromCookingMaterialList and MaterialFlight do. A material that is not inside gives an
// empty text and changes nothing.
std::string PropLogic::RemoveFromCookingMaterialListWithoutInstantiateProp(int materialPropId) {
    // Kept as an index rather than an iterator, because the same place is needed in three lists.
    const auto place =
        std::ranges::find(containingMaterialList, materialPropId) - containingMaterialList.begin();
    if (place == std::ssize(containingMaterialList)) return {};
    const auto takeFrom = [place](auto& list) {
        auto entry = std::move(list.at(static_cast<std::size_t>(place)));
        list.erase(list.begin() + place);
        return entry;
    };
    takeFrom(containingMaterialList);
    takeFrom(containingMaterialBirthdayStringList);
    std::string extraData = takeFrom(containingMaterialExtraDataStringList);
    // Taking one out can also complete a recipe: with recipes for A+B and A+B+C, removing C leaves
    // A+B ready to cook.
    CalculateAvailableMaterialListAndRecentEffectiveRecipe();
    RefreshCookingMarkState(false);
    GameManager::Merge->SavePropDistributedMap();
    return extraData;
}

// ---- Starting, stopping, speeding up

namespace {
// Once in a player's life: the dish is one that no order is waiting for.
bool WarnsOfUselessDish(PropLogic& instrument) {
    constexpr auto Step = MergeGuideType::MergeGuide_38_1;
    if (TutorialFront::Get().IsFinished(Step)) return false;
    const auto graph = PropsIngrediantManager::Instance().GetCurrentPropGraph();
    if (!graph) return false;
    const auto isFulfilled = graph->IsPropFulfilled(instrument.recentEffectiveRecipe->goodsID);
    // The answer has three values. False means that orders still lack the dish, so there is no
    // warning; true means that they have enough; no value means that no order asks for it.
    if (isFulfilled == false) return false;
    // The step is marked when the panel is shown and not when it is requested, so a panel that
    // never appears does not use up the warning.
    const auto shown = [haveDemand = isFulfilled.has_value()](CookingConfirmPanel& panel) {
        panel.SetMode(haveDemand);
        TutorialFront::Get().MarkFinished(Step);
    };
    GameManager::UI->ShowUIFormWithGlobalMask<CookingConfirmPanel>(Always(shown), {},
                                                                   Ref<PropLogic>(&instrument));
    // True holds the start back, so StartCooking has to be called again once the player has
    // decided.
    return true;
}

void QueueStartHooks(const Ref<PropLogic>& instrument) {
    auto& content = CustomContentBehaviourCollection::Instance();
    for (StartCookingBehaviour* hook : content.GetActiveBehaviours<StartCookingBehaviour>()) {
        const auto step = [=] {
            // It may have been sold or stored while other steps ran.
            if (instrument) return hook->OnStartCooking(*instrument);
            // No hook runs in this case, so the step has to end its process itself for the next
            // ones to get their turn.
            GameManager::Process->EndProcess(hook->Type());
        };
        GameManager::Process->Register(hook->Type(), hook->Priority(), On(hook, step));
    }
    // Run after all hooks are registered, so that their priorities can decide the order.
    GameManager::Process->ExecuteProcess();
}
}  // namespace

bool PropLogic::StartCooking(bool ignoreWarning) {
    // It must be the prop that fills its square; one that is stored or replaced cannot start.
    if (!view || !square || square->GetFilledProp() != this || IsCookingOrCookingFinished())
        return false;
    if (!recentEffectiveRecipe) {
        Log::Error("Start failed");
        return false;
    }
    // Has to follow the recipe test, because the warning reads the dish from the recipe.
    if (!ignoreWarning && WarnsOfUselessDish(*this)) return false;
    // From here on it counts as cooking, so the sound, the save, the event and the hooks below all
    // meet the new state.
    startCookingTimeStampInSeconds = Now();
    view->SetToCooking(0, false);
    view->ShowPutIntoAnim();
    view->ShowPropGenerateEffect();
    if (PropsManager::Instance) PropsManager::Instance->CheckSelectedPropSE();
    TellOfChange();
    QueueStartHooks(this);
    return true;
}

// The materials and the recipe stay, so it can be started again at once. With the start at 0 the
// mark falls back to occupied.
void PropLogic::StopCooking() {
    startCookingTimeStampInSeconds = 0;
    RefreshCookingMarkState(false);
    if (PropsManager::Instance) PropsManager::Instance->StopSelectedPropSE();
    TellOfChange();
}

void PropLogic::PlayStopCookingEffect() {
    if (view) PlayEffect("PropInstrumentCancelEffect", *view, 1);
}

// The start is moved back and the needed time stays as it is: a start at 1000 sped up by 30
// seconds becomes 970.
void PropLogic::SpeedUpCooking(int seconds, bool ignoreEffect, float scale) {
    if (!recentEffectiveRecipe || !IsCookingOrCookingFinished()) return;
    SoundExtension::PlayAudio("SFX_SpeedUpCooking");
    // Never below 1, since 0 would mean at rest and the dish would be lost. A start at 20 sped up
    // by 30 becomes 1, not -10.
    startCookingTimeStampInSeconds =
        std::max<std::int64_t>(1, startCookingTimeStampInSeconds - seconds);
    GameManager::Merge->SavePropDistributedMap();
    if (CookingIsFinished()) {
        SoundExtension::PlayAudio("SFX_FinishCooking");
        // This takes the mark out of its cooking state, so UpdateCookingState does not announce
        // the same dish again.
        RefreshCookingMarkState(false);
        if (PropsManager::Instance) PropsManager::Instance->StopSelectedPropSE();
        TellOfChange();
    }
    // Steps of a single second show no effect.
    if (view && seconds != 1 && !ignoreEffect)
        PlayEffect("PropInstrumentSpeedUpEffect", *view, scale,
                   On(view.Get(), &Prop::ShowSpeedUpCookingAnim));
}

// ---- The dish comes out

namespace {
// The dish may be null. The count and the event still go out then, and only the guide is left out.
void TellOfDish(PropLogic* dish) {
    RunHooks(QuestCounters(), TaskPassTaskType::InstrumentMaking_9, 1);
    TellOfChange();
    // A dish that nobody wants makes a player curious how to get its materials back.
    constexpr auto Step = MergeGuideType::MergeGuide_50_1;
    PropsManager* input = PropsManager::Instance.Get();
    if (dish && input && dish->propData->propType == PropType::DefaultProp_1 &&
        dish->propData->Series == 0 && !TutorialFront::Get().IsFinished(Step) &&
        input->GetTargetPropIDTaskMatchingState(dish->propId) == Square::State::Normal)
        TutorialFront::Get().CheckAndShow(Step, {.prop = dish});
}
}  // namespace

void PropLogic::TakeOutFinishedCookingFood() {
    if (!CookingIsFinished() || isPetrified || !square) return;
    // Copied as a number, because emptying the instrument also resets the recipe.
    const int dishId = recentEffectiveRecipe->goodsID;
    if (IsReusable(*this)) {
        GiveOutDish(dishId);
    } else {
        BecomeDish(dishId);
    }
}

void PropLogic::GiveOutDish(int dishId) {
    // Asked before anything is cleared, so on a full board the finished dish stays inside and can
    // be taken out later.
    Square* room = GameManager::Merge->FindABetterPropGenerateSquare(GetSquare(), dishId);
    if (!room) return ShowHint("Merge.BoardFull");
    SoundExtension::PlayAudio("SFX_ClickGenerator");
    // Emptied first: whoever hears of the new prop must not count the dish twice.
    containingMaterialList.clear();
    containingMaterialExtraDataStringList.clear();
    containingMaterialBirthdayStringList.clear();
    startCookingTimeStampInSeconds = 0;
    // With nothing inside, no recipe is complete, and the materials of all recipes may go in
    // again.
    CalculateAvailableMaterialListAndRecentEffectiveRecipe();
    const Ref<PropLogic> dish = GiveOut(dishId, *room, [](Prop& made) {
        if (made.GetPropLogic()->propData->useSteamEffect > 0) made.ShowPropSmokeEffect(true);
    });
    GameManager::Event->Fire(SelectedPropChangeEventArgs{});
    if (dishId == TaughtProps::Bun) TutorialFront::Get().Finish(MergeGuideType::MergeGuide_12_8);
    RefreshCookingMarkState(false);
    TutorialFront::Get().EndPointTakeOutFromInstrument();
    // Comes last because it saves and tells of the change, when the instrument is empty and its
    // dish is out.
    TellOfDish(dish.Get());
}

// It holds its dish until the dish stands in its place, so that no save is without both.
void PropLogic::BecomeDish(int dishId) {
    constexpr int GlassBowl = 100051;
    SoundExtension::PlayAudio("SFX_ClickGenerator");
    if (propId == GlassBowl)
        BoardEffects::Show("FX_GlassBowl_Prop", square->GetTransform().GetPosition());
    ShrinkAway(On(this, [=, this] {
        // Held here because the prop is released next, and the dish needs its square after that.
        const Ref<Square> here = square;
        GameManager::Merge->ReleaseProp(this, true);
        GameHapticManager::PlayPreset(GameHapticPreset::MediumImpact);
        TellOfDish(PutInPlace(dishId, *here).Get());
    }));
}
