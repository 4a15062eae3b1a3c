/*
 * Sets up and takes down the one running scene and passes the steps of a frame on to SceneBooks,
 * RoutineRunner and LayoutPart. The root made by Start lies in SceneBooks; work for the end of the
 * frame and the registry of component classes are kept here. Stop drops the waiting work but
 * leaves the registry.
 */
#include "engine/scene/Scene.h"

#include "engine/base/Names.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Pointer.h"
#include "engine/scene/RoutineRunner.h"
#include "engine/scene/SceneBooks.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/LayoutGroups.h"

namespace {
std::vector<Action<>> endOfFrame;

// By short class name. Outlives a run: classes do not change between runs.
std::unordered_map<std::string_view, const ComponentKind*>& Kinds() {
    static std::unordered_map<std::string_view, const ComponentKind*> kinds;
    return kinds;
}

void FitScreen() {
    Transform& canvas = Scene::Root().GetTransform();
    if (canvas.GetSize() != Screen::Size()) canvas.SetSize(Screen::Size());
}
}  // namespace

SceneObject& Scene::Root() {
    SceneObject* root = SceneBooks::Get().root;
    if (!root) throw MissingObject("no scene is running");
    return *root;
}

SceneObject* Scene::Find(std::string_view name) {
    return Root().FindNamed(name);
}

void Scene::AtEndOfFrame(Action<> work) {
    endOfFrame.push_back(std::move(work));
}

void Scene::Register(const ComponentKind& kind) {
    const ComponentKind*& place = Kinds()[ShortTypeName(*kind.type)];
    // Registering the same class again is harmless; a different one with the same short name is
    // refused, because a lookup by name could not tell them apart.
    if (place && *place->type != *kind.type) {
        throw std::logic_error("two component classes are called " + ShortTypeName(*kind.type));
    }
    place = &kind;
}

const ComponentKind* Scene::FindKind(std::string_view name) {
    const auto found = Kinds().find(name);
    return found == Kinds().end() ? nullptr : found->second;
}

std::vector<const ComponentKind*> Scene::GetKinds() {
    std::map<std::string_view, const ComponentKind*> sorted(Kinds().begin(), Kinds().end());
    std::vector<const ComponentKind*> kinds;
    for (auto& [name, kind] : sorted) kinds.push_back(kind);
    return kinds;
}

const ComponentKind* Scene::FindKind(const std::type_info& type) {
    const ComponentKind* found = FindKind(ShortTypeName(type));
    return found && *found->type == type ? found : nullptr;
}

void Scene::Start() {
    Stop();
    auto* root = new SceneObject("Scene");
    // Must come before RefreshActive: the root has no parent, and MarkActive knows it by this
    // pointer. Otherwise the whole scene would stay inactive.
    SceneBooks::Get().root = root;
    root->transform->SetScale(1 / Screen::UnitsPerWorldUnit);
    root->RefreshActive();
    FitScreen();
}

void Scene::RunFrameHooks() {
    FitScreen();
    // Comes before the frame hooks, so that a component has started when its first EachFrame is
    // called.
    SceneBooks::Get().RunStarts();
    SceneBooks::Get().eachFrame.Run();
}

void Scene::RunRoutines() {
    RoutineRunner::Run();
}

void Scene::RunLateHooks() {
    SceneBooks::Get().RunStarts();
    SceneBooks::Get().lateInFrame.Run();
}

void Scene::RunEndOfFrame() {
    LayoutPart::ArrangeScene();
    RoutineRunner::RunEndOfFrame();
    // Taken out first, so that work which queues more work leaves it for the next frame.
    const auto due = std::exchange(endOfFrame, {});
    for (auto& work : due) Safely("end of frame", [&] { work(); });
    if (!due.empty()) LayoutPart::ArrangeScene();
}

void Scene::FreeDestroyed() {
    RoutineRunner::FreeStopped();
    SceneBooks::Get().FreeEnded();
}

void Scene::Stop() {
    SceneBooks& books = SceneBooks::Get();
    Pointer::Clear();
    if (books.root) books.root->Destroy();
    books.root = nullptr;
    // Routines and waiting work go before books.Clear frees the objects that they may refer to.
    RoutineRunner::Clear();
    endOfFrame.clear();
    books.Clear();
}

Assembly::Assembly() {
    SceneBooks::Get().BeginAssembly();
}
Assembly::~Assembly() {
    SceneBooks::Get().EndAssembly();
}
