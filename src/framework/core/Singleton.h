// The one object of a class, made when it is first asked for.
//
//   class PiggyBankManager : public Singleton<PiggyBankManager> { ... };
#pragma once

#include <utility>

#include "engine/base/Ref.h"

namespace Singletons {
void Remember(void (*destroy)());
// At the end of a run, the youngest first; a later Instance() makes a new object.
void DestroyAll();
}  // namespace Singletons

template <class T>
class Singleton : public Living {
public:
    static T& Instance() {
        if (!instance) {
            instance = new T;
            Singletons::Remember([] { delete std::exchange(instance, nullptr); });
        }
        return *instance;
    }

private:
    static inline T* instance = nullptr;
};
