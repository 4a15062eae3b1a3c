/*
 * Keeps the forms of one screen layer in a list, top first, and turns changes of that list into
 * hooks. Adding or removing a form only edits the list; Refresh then works out from position and
 * group flags who is covered or paused, and Cover and Pause call a hook only where the stored
 * state differs. Hooks may show or hide forms themselves, so walks go over a copy of the list, and
 * shared entries carry a removed mark that a running walk can check. After AddUIForm or
 * RemoveUIForm a caller must see to a Refresh, or neighbours keep their old state.
 */
#include "ui/forms/UIGroup.h"

#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "ui/GameUIComponent.h"

UIForm* UIGroup::TopForm(UIFormType layer) {
    const UIGroup* group = GameManager::UI->GetUIGroup(layer);
    return group ? group->CurrentUIForm() : nullptr;
}

UIForm* UIGroup::ShownForm(UIFormType layer) {
    UIForm* top = TopForm(layer);
    return top && top->GetObject().IsActive() ? top : nullptr;
}

const std::string& UIGroup::GroupName() const {
    // Filled at the first call and not in a constructor, where the virtual Layer() could not reach
    // the derived class yet.
    if (groupName.empty()) groupName = EnumName(Layer());
    return groupName;
}

UIForm* UIGroup::CurrentUIForm() const {
    for (auto& info : infos)
        if (info->form) return info->form.Get();
    return nullptr;
}

UIForm* UIGroup::GetUIForm(const std::string& uiFormName) const {
    for (auto& info : infos)
        if (info->form && info->form->UIFormName == uiFormName) return info->form.Get();
    return nullptr;
}

std::vector<UIForm*> UIGroup::GetAllUIForms() const {
    std::vector<UIForm*> forms;
    for (auto& info : infos)
        if (info->form) forms.push_back(info->form.Get());
    return forms;
}

UIGroup::Info* UIGroup::Find(const UIForm& form) const {
    for (auto& info : infos)
        if (info->form == &form) return info.get();
    return nullptr;
}

void UIGroup::Cover(Info& info, bool on) {
    if (info.covered == on || !info.form) return;
    // Set before the hook runs: a hook that refreshes the group then finds the state settled and
    // is not called a second time.
    info.covered = on;
    Safely(info.form->GetName(), [&] {
        if (on) {
            info.form->OnCover();
        } else {
            info.form->OnReveal();
        }
    });
}

void UIGroup::Pause(Info& info, bool on) {
    if (info.paused == on || !info.form) return;
    info.paused = on;
    Safely(info.form->GetName(), [&] {
        if (on) {
            info.form->OnPause();
        } else {
            info.form->OnResume();
        }
    });
}

void UIGroup::AddUIForm(UIForm& form) {
    if (Info* info = Find(form)) {
        // Only the flags and OnResume here. With covered set to true, the next Refresh sends
        // OnReveal if the form is to be seen, although it may have been revealed before.
        info->paused = false;
        info->covered = true;
        Safely(form.GetName(), [&] { form.OnResume(); });
    } else {
        infos.insert(infos.begin(), std::make_shared<Info>(Info{&form}));
    }
}

bool UIGroup::RemoveUIForm(UIForm& form) {
    const auto found = std::find_if(infos.begin(), infos.end(),
                                    [&](const InfoRef& info) { return info->form == &form; });
    if (found == infos.end()) {
        Log::Warning("Can not find UI form info {0}", ShortTypeName(typeid(form)));
        return false;
    }
    // This copy keeps the entry alive while the hooks below run. They may change the list and so
    // invalidate the iterator, which is why the erase further down searches by value.
    const InfoRef info = *found;
    Cover(*info, true);
    Pause(*info, true);
    info->removed = true;
    std::erase(infos, info);
    return true;
}

void UIGroup::Refresh() {
    // A refresh started by a hook raises the counter above this number, which tells the outer walk
    // that its order is out of date.
    const int thisRefresh = ++refreshes;
    std::erase_if(infos, [](const InfoRef& info) { return !info->form; });
    const auto walked = infos;
    const int count = UIFormCount();
    for (int i = 0; i < count; ++i) {
        Info& info = *walked[static_cast<std::size_t>(i)];
        const bool dynamic = GroupType() == UIGroupType::Dynamic;
        // Depth counts from the bottom while the list starts at the top: of three forms the first
        // gets 3 - 1 - 0 = 2, the last 0.
        if (info.form)
            Safely(info.form->GetName(), [&] { info.form->OnDepthChanged(count, count - 1 - i); });
        // In a dynamic group a form is resumed before it is revealed, and covered before it is
        // paused, so the two Pause calls stand on either side of Cover. Only index 0 is revealed,
        // and nothing is while the group is paused. A static group ignores the position and gives
        // every form the group's own flags.
        if (dynamic && !isPause) Pause(info, false);
        Cover(info, dynamic ? isPause || i > 0 : isCover);
        if (!dynamic || isPause) Pause(info, isPause);
        // A hook that changed the stack has had it refreshed already.
        if (refreshes != thisRefresh || info.removed || !info.form) return;
    }
    if (GroupType() == UIGroupType::Static) RefreshLayout();
}

void UIGroup::SetCover(bool on) {
    if (isCover == on) return;
    isCover = on;
    Refresh();
}

void UIGroup::SetPause(bool on) {
    if (isPause == on) return;
    isPause = on;
    Refresh();
}

void UIGroup::ShowAllLoadedUIForms() {
    const auto shown = infos;
    for (auto& info : shown) {
        // Uncovers every form, even the lower ones of a dynamic group; the next Refresh covers
        // those again.
        Pause(*info, false);
        Cover(*info, false);
        if (info->form) info->form->OnShow({}, {});
    }
}

void UIGroup::RemoveAllCoveredUIForms() {
    // Hiding takes entries out of the list and refreshes it, so the walk needs its own copy and
    // reads each covered flag only when its turn comes.
    const auto present = infos;
    for (auto& info : present)
        if (info->covered && !info->removed) GameManager::UI->HideUIForm(info->form.Get());
}

void UIGroup::OnInit() {
    if (isInit) return Log::Warning("Group {0} is already init", GroupName());
    isInit = true;
    for (UIForm* form : GetAllUIForms()) form->OnInit(this, {}, {});
}

void UIGroup::OnReset() {
    const auto present = infos;
    for (auto& info : present)
        if (info->form) Safely(info->form->GetName(), [&] { info->form->OnReset(); });
    isInit = false;
}

void UIGroup::OnRelease() {
    // The list is empty before the marks are set, and a walk still running over a copy skips the
    // marked entries. The forms get no hook from here.
    for (auto& info : std::exchange(infos, {})) info->removed = true;
    isInit = false;
}

void UIGroup::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    // One that was destroyed without being hidden must not cover the others for ever.
    if (std::any_of(infos.begin(), infos.end(), [](const InfoRef& info) { return !info->form; }))
        Refresh();
    const auto walked = infos;
    for (auto& info : walked) {
        if (info->removed || !info->form) continue;
        // Being covered does not stop updates, only a pause does: the lower forms of a dynamic
        // group go on being updated behind the top one.
        if (info->paused) return;
        Safely(info->form->GetName(),
               [&] { info->form->OnUpdate(elapseSeconds, realElapseSeconds); });
    }
}

void MapBgUIManager::OnShow() {
    GetObject().SetActive(true);
}

void MapTopUIManager::OnShow() {
    // A slide that is still running would pull at the same position, so it is ended first. The bar
    // then moves 50 units past its resting place, to -1010, and settles at -960 after 0.4 seconds
    // in all.
    Motion::Kill(GetObject());
    Sequence(GetTransform())
        .Append(Motion::MoveAnchored(*this, {0, -1010}, 0.2f))
        .Append(Motion::MoveAnchored(*this, {0, -960}, 0.2f));
}

void MapTopUIManager::OnHide(bool skipAnim) {
    constexpr Vector2 above{0, -460};
    Motion::Kill(GetObject());
    if (skipAnim) {
        GetTransform().SetAnchoredPosition(above);
    } else {
        Motion::MoveAnchored(*this, above, 0.1f);
    }
}
