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

class Fsm : public Living {
public:
    using States = std::vector<std::unique_ptr<FsmState>>;

    Fsm(std::string name, States states);
    const std::string& Name() const { return name; }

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
        return static_cast<T*>(Find(typeid(T)));
    }
    FsmState* CurrentState() const { return current; }
    bool IsRunning() const { return current != nullptr; }
    // Game time since the current state was entered.
    float CurrentStateTime() const { return currentStateTime; }

    // What the states share, by name.
    void SetData(const std::string& key, Value value) { datas[key] = std::move(value); }
    Value GetData(const std::string& key) const;

private:
    friend class FsmManager;
    FsmState* Find(const std::type_info& type) const;
    void Enter(FsmState& state);
    void Update(float elapseSeconds, float realElapseSeconds);
    void Shutdown();

    std::string name;
    States states;
    std::unordered_map<std::string, Value> datas;
    FsmState* current = nullptr;
    float currentStateTime = 0;
};

// Advances the machines of the game. One made meanwhile waits for the next frame.
class FsmManager : public GameFrameworkModule {
public:
    int Priority() const override { return 1; }
    Fsm& CreateFsm(const std::string& name, Fsm::States states);
    Fsm* GetFsm(const std::string& name) const;
    // False when there is none of that name.
    bool DestroyFsm(const std::string& name);
    int Count() const { return static_cast<int>(machines.size()); }

    void Update(float elapseSeconds, float realElapseSeconds) override;
    void Shutdown() override;

private:
    std::vector<std::shared_ptr<Fsm>> machines;
};
