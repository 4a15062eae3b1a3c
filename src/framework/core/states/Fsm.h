// State machines. A machine has one state for each state class, and one of them is current:
//
//   void ProcedureMenu::OnUpate(Fsm& machine, float, float) {
//       if (ready) machine.ChangeState<ProcedureResourcesPreload>();
//   }
#pragma once

#include <memory>
#include <string>
#include <typeinfo>
#include <unordered_map>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Value.h"
#include "framework/core/GameFrameworkEntry.h"

class Fsm;

class FsmState : public Living {
public:
    virtual void OnInit(Fsm& machine) {}   // once, when the machine is made
    virtual void OnEnter(Fsm& machine) {}  // it becomes current
    virtual void OnUpate(Fsm& machine, float elapseSeconds, float realElapseSeconds) {}
    virtual void OnLeave(Fsm& machine, bool isShutdown) {}
    virtual void OnDestroy(Fsm& machine) {}  // once, when the machine ends

    const std::type_info& Type() const { return typeid(*this); }
};

// What tells machines apart: each class of owners has names of its own.
struct TypeNamePair {
    const std::type_info& type;
    std::string name;
    bool operator==(const TypeNamePair& other) const {
        return type == other.type && name == other.name;
    }
    std::string ToString() const;  // "Owner", or "Owner.name"
};

class Fsm : public Living {
public:
    using States = std::vector<std::unique_ptr<FsmState>>;

    // `owner` holds a Ref to an object of the key's class.
    Fsm(TypeNamePair key, Value owner, States states);
    const std::string& Name() const { return key.name; }
    const std::type_info& OwnerType() const { return key.type; }
    std::string FullName() const { return key.ToString(); }
    // Null when the owner is gone, or of another class.
    template <class T>
    T* Owner() const {
        return owner.Or<Ref<T>>(nullptr).Get();
    }

    template <class T>
    void Start() {
        Start(typeid(T));
    }
    // Leaves the current state and enters the other, which may be the same one.
    template <class T>
    void ChangeState() {
        ChangeState(typeid(T));
    }
    void Start(const std::type_info& type);
    void ChangeState(const std::type_info& type);

    template <class T>
    T* GetState() const {
        return static_cast<T*>(GetState(typeid(T)));
    }
    FsmState* GetState(const std::type_info& type) const;  // or null
    template <class T>
    bool HasState() const {
        return GetState<T>() != nullptr;
    }
    std::vector<FsmState*> GetAllStates() const;
    int FsmStateCount() const { return static_cast<int>(states.size()); }
    FsmState* CurrentState() const { return current; }
    std::string CurrentStateName() const;  // of its class; empty when there is none
    bool IsRunning() const { return current != nullptr; }
    // Game time since the current state was entered.
    float CurrentStateTime() const { return currentStateTime; }

    // What the states share. An empty name fails.
    bool HasData(const std::string& dataName) const;
    Value GetData(const std::string& dataName) const;
    void SetData(const std::string& dataName, Value value);
    bool RemoveData(const std::string& dataName);  // false when there was none

private:
    friend class FsmManager;
    void Enter(FsmState& state);
    void Update(float elapseSeconds, float realElapseSeconds);
    void Shutdown();

    const TypeNamePair key;
    Value owner;
    States states;
    std::unordered_map<std::string, Value> datas;
    FsmState* current = nullptr;
    float currentStateTime = 0;
};

// Advances the machines of the game. One made meanwhile waits for the next frame.
class FsmManager : public GameFrameworkModule {
public:
    int Priority() const override { return 1; }

    // Fails without an owner, and when one of its class has a machine of that name.
    template <class T>
    Fsm& CreateFsm(T* owner, Fsm::States states, const std::string& name = "") {
        return Create({typeid(T), name}, owner ? Value(Ref<T>(owner)) : Value(), std::move(states));
    }
    template <class T>
    Fsm* GetFsm(const std::string& name = "") const {
        return GetFsm(typeid(T), name);
    }
    Fsm* GetFsm(const std::type_info& ownerType, const std::string& name = "") const;  // or null
    template <class T>
    bool HasFsm(const std::string& name = "") const {
        return GetFsm<T>(name) != nullptr;
    }
    std::vector<Fsm*> GetAllFsms() const;
    int Count() const { return static_cast<int>(machines.size()); }
    // False when it is not among them.
    bool DestroyFsm(const Fsm* machine);
    template <class T>
    bool DestroyFsm(const std::string& name = "") {
        return DestroyFsm(typeid(T), name);
    }
    bool DestroyFsm(const std::type_info& ownerType, const std::string& name = "");

    void Update(float elapseSeconds, float realElapseSeconds) override;
    void Shutdown() override;

private:
    Fsm& Create(TypeNamePair key, Value owner, Fsm::States states);
    std::vector<std::shared_ptr<Fsm>> machines;
};
