/*
 * Fits the number of visible children to a count, copying a sample only when there are too few and
 * hiding the surplus for later use. With 5 children and a count of 3 nothing is copied, and the
 * last two are hidden.
 */
#include "framework/util/Children.h"

#include "framework/core/FrameworkError.h"

std::vector<SceneObject*> GameUtility::AddChild(SceneObject& parent, const SceneObject& sample,
                                                int count) {
    while (parent.ChildCount() < count) {
        Transform& place = sample.Copy(&parent).GetTransform();
        place.SetScale(1);
        place.SetLocalPosition({0, 0});
    }
    std::vector<SceneObject*> shown;
    const std::vector<SceneObject*> children = parent.GetChildren();
    for (SceneObject* child : children) {
        const bool isShown = static_cast<int>(shown.size()) < count;
        child->SetActive(isShown);
        if (isShown) shown.push_back(child);
    }
    return shown;
}

std::vector<SceneObject*> GameUtility::FillWithFirstChild(SceneObject& parent, int count) {
    if (parent.ChildCount() == 0) throw FrameworkError("child is null");
    // The sample is itself the first of the count, and a count of 0 merely hides it.
    return AddChild(parent, parent.GetChild(0), count);
}

// Hidden children stay, among them the surplus that AddChild keeps for reuse.
void GameUtility::DestroyAllChild(SceneObject& parent) {
    const std::vector<SceneObject*> children = parent.GetChildren();
    for (SceneObject* child : children)
        if (child->IsActive()) child->Destroy();
}
