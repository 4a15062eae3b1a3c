/*
 * Takes a show from a name to a visible form, and a hide back to the waiting list. CreateUIForm
 * finds the form in a group, among the recycled ones, or loads it; Place puts it into its group,
 * Begin runs OnInit, and the ready action leads to Reveal, which refreshes the group, switches the
 * object on and calls OnShow. HideUIForm undoes this and leaves the form in recycled, from where a
 * later show takes it or a release destroys it. Nearly every step calls hooks that may hide or
 * show the same form again, so the code asks after each whether it still deals with the same
 * showing.
 */
#include "ui/forms/UIManager.h"

#include "engine/assets/Assets.h"
#include "engine/base/EngineLog.h"
#include "engine/base/Lists.h"
#include "engine/frame/Input.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/FrameworkError.h"
#include "framework/core/Log.h"
#include "framework/steps/TaskComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/forms/FormFaults.h"
#include "ui/forms/SystemScreens.h"
#include "ui/forms/UIGroup.h"

namespace {
constexpr float RecycleStep = 0.02f;       // a frame's share of the release interval
constexpr float LongestInitialising = 10;  // seconds; a form that waits longer would lock the game
}  // namespace

// Whichever comes first lets go of what the other one holds.
struct UIManager::Actions {
    ShowAction shown;
    Action<> failed;

    void Succeed(UIForm& form) {
        // Taken out before it runs, so a call made from inside the action finds nothing left to
        // run. The other action is dropped first, which frees what it holds before the screen's
        // caller goes on.
        const ShowAction action = std::exchange(shown, nullptr);
        failed = nullptr;
        Safely("shown " + form.UIFormName, [&] { action(form); });
    }
    void Fail() {
        const Action<> action = std::exchange(failed, nullptr);
        shown = nullptr;
        Safely("failed show", action);
    }
};

struct UIManager::Creation {
    ShowAction created;  // none when the form is no longer wanted
    Action<> failed;
    // Numbered when the load is requested, so serial numbers follow the order of requests and not
    // the order in which assets arrive. The first is 1.
    std::int32_t serialId;
};

UIManager::UIManager() = default;
UIManager::~UIManager() = default;

// ---- Groups

bool UIManager::AddUIGroup(UIGroup& group) {
    // The lookup skips groups that were destroyed, so a new group may take over the layer of one
    // that is gone.
    if (GetUIGroup(group.Layer())) return false;
    groups.push_back(&group);
    return true;
}

UIGroup* UIManager::GetUIGroup(const std::string& groupName) const {
    for (auto& group : groups)
        if (group && group->GroupName() == groupName) return group.Get();
    return nullptr;
}

UIGroup* UIManager::GetUIGroup(UIFormType type) const {
    for (auto& group : groups)
        if (group && group->Layer() == type) return group.Get();
    return nullptr;
}

std::vector<UIGroup*> UIManager::GetAllUIGroups() const {
    std::vector<UIGroup*> all;
    for (auto& group : groups)
        if (group) all.push_back(group.Get());
    return all;
}

bool UIManager::IsHasFormInGroup(const std::string& groupName) const {
    const UIGroup* group = GetUIGroup(groupName);
    const UIForm* top = group ? group->CurrentUIForm() : nullptr;
    return top && top->GetObject().IsActive();
}

// ---- Forms

UIForm* UIManager::GetUIForm(const std::string& uiFormName) const {
    for (UIGroup* group : GetAllUIGroups())
        if (UIForm* form = group->GetUIForm(uiFormName)) return form;
    return nullptr;
}

UIForm* UIManager::Require(const std::string& uiFormName, const std::string& assetName) const {
    UIForm* form = GetUIForm(uiFormName);
    // The null goes on to HideUIForm, which returns at once for it.
    if (!form) Log::Error("UI Form {0} is null.", assetName);
    return form;
}

bool UIManager::HasUIForm(const std::string& groupName, const std::string& uiFormName) const {
    if (groupName.empty()) throw FrameworkError("UI group name is invalid.");
    const UIGroup* group = GetUIGroup(groupName);
    if (!group) Log::Warning("uiGroup {0} is null", groupName);
    return group && group->HasUIForm(uiFormName);
}

std::vector<UIForm*> UIManager::GetAllLoadedUIForms() const {
    std::vector<UIForm*> all;
    for (UIGroup* group : GetAllUIGroups()) AddAll(all, group->GetAllUIForms());
    return all;
}

bool UIManager::IsLoadingUIForm(const std::string& uiFormName) const {
    return loading.count(uiFormName) > 0;
}

bool UIManager::IsRecycled(const UIForm& form) const {
    return std::any_of(recycled.begin(), recycled.end(), [&](auto& each) { return each == &form; });
}

// ---- Making them

void UIManager::CreateUIForm(const std::string& uiFormName, ShowAction created, Action<> failed) {
    if (uiFormName.empty()) return Log::Error("UIName is Null!");
    // Comes before the lookups below, since the end of a hide can move the form from its group to
    // recycled. TakeForReuse looks in both places.
    if (UIForm* present = GetUIForm(uiFormName)) present->FinishHiding();
    if (const auto found = loading.find(uiFormName); found != loading.end()) {
        // An entry without a created action belongs to a show that was dropped while its asset was
        // still loading. The new request takes over that load instead of starting a second one for
        // the same name.
        if (found->second.created) return Log::Warning("{0} is Loading!!!", uiFormName);
        found->second.created = std::move(created);
        found->second.failed = std::move(failed);
    } else if (UIForm* form = TakeForReuse(uiFormName)) {
        // Two separate guards: an error in OnReset does not keep OnResume from running.
        Safely(uiFormName, [&] { form->OnReset(); });
        Safely(uiFormName, [&] { form->OnResume(); });
        if (Place(*form, uiFormName)) {
            // Runs within this call, so for a form that is used again the show may be complete
            // before ShowUIForm returns. Callers must have their own state in order beforehand.
            created(*form);
        } else {
            failed();
        }
    } else {
        Load(uiFormName, std::move(created), std::move(failed));
    }
}

void UIManager::Load(const std::string& uiFormName, ShowAction created, Action<> failed) {
    // The entry has to exist before the answer comes: Deliver takes a missing one as a sign that
    // nobody wants the form, and destroys it.
    loading.emplace(uiFormName, Creation{std::move(created), std::move(failed), ++lastSerialId});
    Assets::Instantiate(uiFormName, nullptr, On(this, [this, uiFormName](AssetRequest answer) {
                            SceneObject* instance = answer.GetObject();
                            UIForm* form = instance ? instance->Find<UIForm>() : nullptr;
                            const std::string error =
                                instance ? "it is no form" : answer.GetError();
                            if (!form) answer.Release();
                            Deliver(uiFormName, form, error);
                        }));
}

void UIManager::Deliver(const std::string& uiFormName, UIForm* form, const std::string& error) {
    // Taken out of the map before any action runs, so an action may ask for the same name again
    // and start a fresh load. The extracted node keeps the actions alive until the end of this
    // method.
    const auto entry = loading.extract(uiFormName);
    if (entry.empty()) {  // the run is ending
        if (form) Destroy(*form);
        return;
    }
    const Creation& creation = entry.mapped();
    // Asked only when a form has arrived. A load that failed by itself goes on to the messages
    // below.
    if (form && FormFaults::TakeFault(uiFormName)) {
        Destroy(*form);
        return creation.failed();
    }
    if (!form) {
        // Features ask for each other's screens by name, and a game need not have them all.
        if (Assets::Exists(uiFormName)) {
            Log::Error("Create UI form {0} fail.Message: {1}", uiFormName, error);
        } else {
            Log::Warning("This game has no screen {0}", uiFormName);
        }
        return creation.failed();
    }
    form->OnCreate(creation.serialId);
    if (!creation.created) {
        // The show was dropped, but the loaded form is kept for the next one. Place, which
        // otherwise sets the name, does not run here, and TakeForReuse could not find the form
        // without it.
        form->UIFormName = uiFormName;
        form->GetObject().SetActive(false);
        recycled.push_back(form);
        return;
    }
    const bool placed = Place(*form, uiFormName);
    // Must come before the created action: that may lead straight to Reveal, which switches the
    // object on, and a later switch off would hide a form that counts as shown.
    form->GetObject().SetActive(false);
    if (placed) return creation.created(*form);
    // In neither a group nor recycled, the form would be out of reach of every release.
    Destroy(*form);
    creation.failed();
}

UIForm* UIManager::TakeForReuse(const std::string& uiFormName) {
    // A form that is in a group already stays there; AddUIForm later finds its entry and leaves
    // its place in the stack alone.
    if (UIForm* shown = GetUIForm(uiFormName)) return shown;
    std::erase_if(recycled, [](auto& each) { return !each; });
    for (auto each = recycled.begin(); each != recycled.end(); ++each) {
        if ((*each)->UIFormName != uiFormName) continue;
        // Fetched before the erase, which invalidates the iterator.
        UIForm* form = each->Get();
        recycled.erase(each);
        return form;
    }
    return nullptr;
}

bool UIManager::Place(UIForm& form, const std::string& uiFormName) {
    form.UIFormName = uiFormName;
    UIGroup* group = GetUIGroup(form.UIType);
    if (!group) {
        Log::Error("UI group of {0} is null", uiFormName);
        return false;
    }
    if (form.GetObject().GetParent() != &group->GetObject()) {
        form.GetObject().SetParent(&group->GetObject());
    }
    form.SetGroup(group);
    // No refresh here: the form beneath is not covered on account of the new one until Reveal
    // refreshes the group, when the new form is ready to be seen.
    group->AddUIForm(form);
    return true;
}

// ---- Showing

void UIManager::ShowUIForm(const std::string& uiFormName, ShowAction shown, Action<> failed,
                           const Value& userData) {
    // One object shared by both callbacks, so the first outcome clears the other. If CreateUIForm
    // drops the request, the callbacks go, and the object with them.
    const auto actions = std::make_shared<Actions>(Actions{std::move(shown), std::move(failed)});
    CreateUIForm(
        uiFormName,
        On(this, [this, actions, userData](UIForm& form) { Begin(form, actions, userData); }),
        Always([actions] { actions->Fail(); }));
}

void UIManager::Begin(UIForm& form, const std::shared_ptr<Actions>& actions,
                      const Value& userData) {
    form.BeginShowing();
    // Taken after BeginShowing, so that it stands for this showing and not for the one before.
    // OnInit can hide the form or show it again; the token is then dead, and giving up here would
    // hit the newer showing.
    const LifeToken showing = form.Showing().Life();
    const auto ready =
        On(form.Showing(), [this, &form, actions, userData] { Reveal(form, actions, userData); });
    const bool begun =
        Safely(form.UIFormName, [&] { form.OnInit(GetUIGroup(form.UIType), ready, userData); });
    if (!showing.Alive()) return;  // hidden, or shown anew, by one of its own steps
    if (!begun) return GiveUp(form, actions);
    // OnInit may have called ready itself, in which case Reveal is already done and there is
    // nothing to watch.
    if (!form.IsInitialising() || !GameManager::Task) return;
    // The watch must not keep alive what the actions hold: a mask, a step.
    GameManager::Task->AddDelayTriggerTask(
        LongestInitialising, On(form.Showing(), [this, &form, watched = std::weak_ptr(actions)] {
            if (!form.IsInitialising()) return;
            Log::Error("{0} does not get ready", form.UIFormName);
            // The actions may be gone by now. The form must be hidden all the same, so an empty
            // set takes their place.
            const auto waiting = watched.lock();
            GiveUp(form, waiting ? waiting : std::make_shared<Actions>());
        }));
}

void UIManager::Reveal(UIForm& form, const std::shared_ptr<Actions>& actions,
                       const Value& userData) {
    EngineLog::Info("{0} is shown", form.UIFormName);
    const LifeToken showing = form.Showing().Life();
    const auto shown = Always([actions](UIForm& shownForm) { actions->Succeed(shownForm); });
    // Depth and cover state are settled before the object is switched on, so the form does not
    // appear in its old state. Each step asks the token first: if OnShowInit hides the form,
    // switching it on afterwards would leave a recycled form on the screen.
    const bool complete = Safely(form.UIFormName, [&] {
        form.OnShowInit();
        if (showing.Alive() && form.GetUIGroup()) form.GetUIGroup()->Refresh();
        if (showing.Alive()) form.GetObject().SetActive(true);
        if (showing.Alive()) form.OnShow(shown, userData);
    });
    // If OnShow ran the shown action and failed after that, the form is hidden here, but Fail
    // finds its action cleared by Succeed and the caller hears of one outcome only.
    if (!complete && showing.Alive()) GiveUp(form, actions);
}

void UIManager::GiveUp(UIForm& form, const std::shared_ptr<Actions>& actions) {
    // Hidden first, so the failed action finds the group without this form and may ask for it
    // again.
    HideUIForm(&form);
    actions->Fail();
}

// ---- Hiding

void UIManager::HideUIForm(UIForm* form, const Action<>& hidden, const Value& userData) {
    if (!form) return;
    // The hooks have run for this showing already and must not run a second time, so only the
    // object is switched off.
    if (IsRecycled(*form)) return form->GetObject().SetActive(false);

    // A hook may destroy the form. The reference then reads as empty, where the bare pointer would
    // dangle.
    const Ref<UIForm> living = form;
    const int thisShow = form->ShowCount();
    // The actions of these steps may show the form again, which then stays.
    const auto step = [&](auto hook) {
        // A skipped step counts as done. Otherwise the base hook would be called as a substitute
        // on a form that is gone or has been shown again.
        return !living || form->ShowCount() != thisShow || Safely(form->UIFormName, hook);
    };
    UIGroup* group = form->GetUIGroup();
    if (!group) {
        Log::Error("UI group is invalid.{0}", ShortTypeName(typeid(*form)));
        form->GetObject().SetActive(false);
    }
    // A hook that fails may not have reached its base, which runs what callers wait for.
    if (!step([&] { form->OnRelease(); })) step([&] { form->UIForm::OnRelease(); });
    // Ends what is tied to this showing after OnRelease has run but before OnHide, so a late ready
    // or the watch of Begin cannot act on a form that is being hidden.
    step([&] { form->EndShowing(); });
    if (group) {
        if (!step([&] { form->OnHide({}, userData); })) step([&] { form->UIForm::OnHide({}, {}); });
        step([&] {
            // With A above B in a dynamic group, removing A sends it OnCover and OnPause, and the
            // refresh then finds B at index 0 and sends it OnReveal. A joins recycled at the back,
            // as the newest.
            form->GetObject().SetActive(false);
            if (group->HasUIForm(form->UIFormName)) group->RemoveUIForm(*form);
            group->Refresh();
            if (!IsRecycled(*form)) recycled.push_back(form);
        });
    }
    // Outside the steps, so it runs even when the form was destroyed or shown again on the way.
    Safely("hidden form", hidden);
}

void UIManager::HideUIForm(const std::string& uiFormName, const Action<>& hidden,
                           const Value& userData) {
    // The entry stays without its actions, since the asset is still on its way. Deliver then puts
    // the form into recycled, and a new show before that takes over the entry.
    if (const auto found = loading.find(uiFormName); found != loading.end()) {
        // Destroyed last, since what they hold may act on screens.
        const auto dropped = std::pair(std::exchange(found->second.created, nullptr),
                                       std::exchange(found->second.failed, nullptr));
    }
    if (UIForm* form = GetUIForm(uiFormName)) return HideUIForm(form, hidden, userData);
    hidden();
}

void UIManager::HideAllUIForm(const std::vector<UIForm*>& keep) {
    for (UIGroup* group : GetAllUIGroups()) {
        // Hiding one form can hide or destroy others of the same snapshot. Such references turn
        // empty, and HideUIForm does nothing for a null.
        std::vector<Ref<UIForm>> forms;
        for (UIForm* form : group->GetAllUIForms()) forms.emplace_back(form);
        for (auto& form : forms) {
            if (!Contains(keep, form.Get()) && !dynamic_cast<FuzzyBoundary*>(form.Get()))
                HideUIForm(form.Get());
        }
    }
}

// ---- Destroying

void UIManager::Destroy(UIForm& form) {
    // Fetched while the form is still whole, before Clear. An error in Clear is caught, so the
    // instance is released in any case.
    SceneObject& instance = form.GetObject();
    Safely(form.UIFormName, [&] { form.Clear(); });
    Assets::ReleaseInstance(instance);
}

void UIManager::ReleaseAllUIForm(const std::vector<UIForm*>& keep) {
    HideAllUIForm(keep);
    if (keep.empty()) return;
    // The list is emptied before the walk: Clear may hide further forms, which then join the new
    // list and not the one being walked. Forms that stay are added back in their old order.
    for (auto& form : std::exchange(recycled, {})) {
        if (!form) continue;
        if (Contains(keep, form.Get()) || !form->IsAutoRelease()) {
            recycled.push_back(form);
        } else {
            Destroy(*form);
        }
    }
}

void UIManager::ReleaseAllRecycledUIForm() {
    for (auto& form : std::exchange(recycled, {})) {
        if (form && form->IsAutoRelease()) {
            Destroy(*form);
        } else if (form) {
            recycled.push_back(form);
        }
    }
}

void UIManager::ReleaseOldest() {
    for (auto each = recycled.begin(); each != recycled.end(); ++each) {
        if (!*each || !(*each)->IsAutoRelease()) continue;
        // Copied out because the erase invalidates the iterator. For the same reason the walk ends
        // here, with at most one form destroyed for each call.
        const Ref<UIForm> oldest = *each;
        recycled.erase(each);
        return Destroy(*oldest);
    }
}

// ---- All of them

void UIManager::RefreshAllUIByLogin() {
    for (UIGroup* group : GetAllUIGroups()) {
        std::vector<Ref<UIForm>> forms;
        for (UIForm* form : group->GetAllUIForms()) forms.emplace_back(form);
        for (auto& form : forms) {
            if (!form) continue;
            // Read before the hide, whose hooks may destroy the form. A form can also vanish
            // through the hide of an earlier one, hence the check above.
            const std::string name = ShortTypeName(*form->GetKind().type);
            GameManager::UI->HideUIForm(form.Get());
            GameManager::UI->ShowUIForm(name);
        }
    }
}

void UIManager::Reset() {
    // A form that is being initialised would otherwise stay, invisible, on top of the others.
    for (UIForm* form : GetAllLoadedUIForms())
        if (form->IsInitialising()) HideUIForm(form);
    // The forms stay in their stacks. The groups lose their init mark, so their OnInit can run
    // again.
    for (UIGroup* group : GetAllUIGroups()) group->OnReset();
}

void UIManager::Update(float elapseSeconds, float realElapseSeconds) {
    std::erase_if(recycled, [](auto& each) { return !each; });
    if (!recycled.empty()) {
        // Counts frames and not seconds: with the interval of 1 and steps of 0.02 it takes about
        // 51 updates to pass the limit, and the next one destroys a form. The timer stands still
        // while nothing waits.
        if (recycleTimer <= autoReleaseInterval) {
            recycleTimer += RecycleStep;
        } else {
            recycleTimer = 0;
            ReleaseOldest();
        }
    }
    // Before the back key is handled, so the key meets the stack as this frame's updates have left
    // it.
    for (UIGroup* group : GetAllUIGroups()) group->OnUpdate(elapseSeconds, realElapseSeconds);
    // An ad or the account sheet has the key to itself: the popup beneath waits for its outcome.
    if (Input::BackKeyDown() && GameManager::CurState.empty()) HandleBackKey();
}

void UIManager::Shutdown() {
    groups.clear();
    // Assets that are still loading find no entry when they arrive, and Deliver destroys them. The
    // forms in the groups and in recycled get no hook from here.
    loading.clear();
    recycled.clear();
}
