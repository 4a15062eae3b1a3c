// Stands for a feature that lower floors call by name. Its operations have bodies that answer as if
// the feature did not exist; the feature's class derives from it, and its feature file hands
// that class in:
//
//   class TutorialFront : public Front<TutorialFront> {
//   public:
//       virtual bool GetTargetGuideIsFinished(int guideID) const { return true; }
//   };
//   TutorialFront::Get().GetTargetGuideIsFinished(7000002);
//   guide.Implements<TutorialFront, MergeGuide>();                  MergeGuide has an Instance()
#pragma once

namespace Fronts {
// No feature stands behind any front from now on.
void UninstallAll();
void NoteInstalled(void (*uninstall)());
}  // namespace Fronts

template <class T>
class Front {
public:
    virtual ~Front() = default;
    static T& Get() {
        static T nobody;
        return feature ? feature() : nobody;
    }
    template <class Feature>
    static void Install() {
        if (!feature) Fronts::NoteInstalled([] { feature = nullptr; });
        feature = []() -> T& { return Feature::Instance(); };
    }

private:
    static inline T& (*feature)() = nullptr;
};
