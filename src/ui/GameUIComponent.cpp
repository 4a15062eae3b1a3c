/*
 * Builds the screen layers and passes requests for forms on to one manager. WhenCreated has to run
 * first: it registers the manager, creates the groups from back to front and adds the touch mask
 * on top. Shows and hides are also told to the crash context, except for forms that IsReported
 * leaves out. The touch mask stays up while its list of reasons has an entry, and
 * ShowUIFormWithGlobalMask ties one such reason to a pending show.
 */
#include "ui/GameUIComponent.h"

#include "engine/base/Lists.h"
#include "engine/draw/DrawOrder.h"
#include "engine/draw/Image.h"
#include "engine/frame/Screen.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/ProcessComponent.h"
#include "services/device/SystemInfoManager.h"
#include "services/language/LocalizationComponent.h"
#include "services/remote/CrashlyticsUIContext.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/SystemScreens.h"
#include "ui/forms/UIGroup.h"

namespace {
constexpr int GlobalMaskOrder = 100;  // above what the tutorial lifts
constexpr float StrongDeviceReleaseInterval = 5;

// From the back to the front.
const ComponentKind* const Layers[] = {
    &KindOf<MapBgUIManager>(),   &KindOf<MapCenterUIManager>(),      &KindOf<MapTopUIManager>(),
    &KindOf<GeneralUIManager>(), &KindOf<MapCenterUIAboveManager>(), &KindOf<PopupUIManager>(),
};

// Forms that come and go by themselves say nothing about where a player was.
bool IsReported(const std::string& name) {
    return name != "WeakHintMenu" && name != "GlobalMaskPanel";
}

void ReportHidden(const std::string& name) {
    if (IsReported(name)) CrashlyticsUIContext::OnUIFormHidden(name);
}
}  // namespace

// ---- Life

void GameUIComponent::WhenCreated() {
    GameFrameworkComponent::WhenCreated();
    GetTransform().FillParent();
    GameFrameworkEntry::Add(manager);
    if (SystemInfoManager::GetDeviceType() == DeviceType::High)
        manager.SetAutoReleaseInterval(StrongDeviceReleaseInterval);

    for (const ComponentKind* layer : Layers) {
        SceneObject& object = SceneObject::Create(ShortTypeName(*layer->type), &GetObject());
        object.GetTransform().FillParent();
        // The cast is unchecked: each kind in Layers must be a UIGroup.
        manager.AddUIGroup(static_cast<UIGroup&>(object.Add(*layer)));
    }
    // The map's counters slide in from above: their group hangs on the upper edge.
    Transform& top = GetUIGroup(UIFormType::TopUI)->GetTransform();
    top.SetAnchors({0, 1}, {1, 1});
    top.SetSizeDelta({0, 1920});
    // Half of the height of 1920, downwards: with its pivot in the middle, the group's upper side
    // then lies on the screen's edge.
    top.SetAnchoredPosition({0, -960});

    // Created after the layers, so that it follows them among the siblings; AddAboveScreens relies
    // on that place. This object is not the GlobalMaskPanel form, which is shown through the
    // manager like other forms.
    SceneObject& mask = SceneObject::Create("globalMask", &GetObject());
    mask.GetTransform().FillParent();
    mask.Add<Image>().SetColour({0, 0, 0, 0});
    mask.Add<DrawOrder>().order = GlobalMaskOrder;
    mask.SetActive(false);
    globalMask = &mask;
}

void GameUIComponent::WhenStarted() {
    // Recycled forms are released when the language changes, so that the next show cannot reuse
    // one made under the old language.
    GameManager::Event->Subscribe<LanguageChangeEventArgs>(
        On(this, [this] { ReleaseAllRecycledUIForm(); }));
    const Vector2Int screen = Screen::Pixels();
    // True for screens wider than 9:16, compared without division: 1536x2048 gives 2211840 <
    // 2949120 and gets the form, while 1080x1920 is equal and does not.
    if (screen.y * 1080 < screen.x * 1920) ShowUIForm<FuzzyBoundary>();
}

void GameUIComponent::WhenDestroyed() {
    GameFrameworkEntry::Remove(manager);
    manager.Shutdown();
    DelayButton::ReleaseLock();
}

void GameUIComponent::OnInit() {
    manager.Reset();
    // It stays at hand from now on, so that it can lie over the screens as soon as a step begins.
    ShowUIForm<GlobalMaskPanel>(On(this, [this] {
        HideUIForm<GlobalMaskPanel>();
        // Set only once the first show has succeeded, so steps that begin earlier do not bring up
        // the panel through these callbacks.
        GameManager::Process->SetProcessCallBack(
            On(this, [this] { ShowUIForm<GlobalMaskPanel>(); }),
            On(this, [this] { HideUIForm<GlobalMaskPanel>(); }));
    }));
}

void GameUIComponent::OnReset() {
    CrashlyticsUIContext::Reset();
    manager.Reset();
}

// ---- Screens

void GameUIComponent::ShowUIForm(const std::string& name, ShowAction shown, Action<> failed,
                                 const Value& userData) {
    // Reported when the show is asked for, not when it is done, so a form that then fails to open
    // has been reported as well.
    if (IsReported(name)) CrashlyticsUIContext::OnUIFormShown(name);
    manager.ShowUIForm(GameUtility::GetTypeName(name), std::move(shown), std::move(failed),
                       userData);
}

// The mask falls with the first show that ends. A dropped one leaves it to the others, and the last
// one to be dropped takes it along.
void GameUIComponent::ShowUIFormWithGlobalMask(const std::string& name, ShowAction shown,
                                               Action<> failed, const Value& userData) {
    // Only the callbacks own the token, while the member just watches it. Shows that overlap
    // therefore share one token, and once their callbacks are gone the next call makes a new one.
    auto mask = openingMask.lock();
    if (!mask) openingMask = mask = std::make_shared<MaskToken>();
    // Also needed for a shared token: an earlier show may have ended and dropped it while another
    // is still pending.
    mask->Raise(GlobalMaskReason::OpenUIForm);
    ShowUIForm(name, Always([mask, shown = std::move(shown)](UIForm& form) {
                   mask->Drop();
                   shown(form);
               }),
               Always([mask, failed = std::move(failed)] {
                   mask->Drop();
                   failed();
               }),
               userData);
}

void GameUIComponent::HideUIForm(UIForm* form, const Action<>& hidden, const Value& userData) {
    // Takes the name from the form's actual class, not from the UIForm base. A null form is not
    // reported, but still goes on to the manager.
    if (form) ReportHidden(ShortTypeName(typeid(*form)));
    manager.HideUIForm(form, hidden, userData);
}

void GameUIComponent::HideUIForm(const std::string& name, const Action<>& hidden,
                                 const Value& userData) {
    ReportHidden(name);
    manager.HideUIForm(GameUtility::GetTypeName(name), hidden, userData);
}

void GameUIComponent::CreateUIForm(const std::string& name, ShowAction created, Action<> failed) {
    manager.CreateUIForm(GameUtility::GetTypeName(name), std::move(created), std::move(failed));
}

UIForm* GameUIComponent::GetUIForm(const std::string& name) const {
    return manager.GetUIForm(GameUtility::GetTypeName(name));
}

bool GameUIComponent::IsShown(const std::string& name) const {
    const UIForm* form = GetUIForm(name);
    return form && form->GetObject().IsActive();
}

bool GameUIComponent::IsInMainBoard() const {
    // With no form on top the cast gives null, hence false.
    return dynamic_cast<IMainBoardForm*>(UIGroup::TopForm(UIFormType::CenterUI));
}

bool GameUIComponent::IsInMapTopPanel() const {
    const UIForm* top = UIGroup::TopForm(UIFormType::CenterUI);
    // Compares the exact class, so a class derived from it would not count, unlike in
    // IsInMainBoard.
    return top && ShortTypeName(typeid(*top)) == "MapTopPanelManager";
}

void GameUIComponent::AddAboveScreens(SceneObject& object) {
    object.SetParent(&GetObject());
    // Takes over the mask's place among the siblings, so that the object comes after the layers
    // and the mask still follows it.
    object.SetSiblingIndex(globalMask->SiblingIndex());
}

// ---- Touches

void GameUIComponent::ShowGlobalMaskPanel(GlobalMaskReason reason) {
    AddOnce(globalMaskReasonList, reason);
    if (globalMask) globalMask->SetActive(true);
}

void GameUIComponent::HideGlobalMaskPanel(GlobalMaskReason reason) {
    // Reasons are not counted: one hide undoes any number of shows with the same reason. With two
    // different reasons up, the mask stays until both are hidden.
    std::erase(globalMaskReasonList, reason);
    if (globalMask && globalMaskReasonList.empty()) globalMask->SetActive(false);
}

bool GameUIComponent::GlobalMaskPanelIsShown() const {
    // Asks for the mask's own flag, so the answer does not depend on whether its parents are
    // active.
    return globalMask && globalMask->IsActiveSelf();
}

std::string GameUIComponent::PrintGlobalMaskState() const {
    std::string text;
    // Each name is followed by a space, the last one too; without reasons the text is empty.
    for (GlobalMaskReason reason : globalMaskReasonList) text += EnumName(reason) + " ";
    return text;
}
