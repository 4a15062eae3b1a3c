/*
 * Builds several Java lists through the runtime bridge, asks them for their size and first
 * element, and logs how that went. Probe runs the steps, and Succeeds turns a JavaError into a log
 * line, so one failing list does not stop the ones after it.
 */
#include "debug/cheats/OperationsWindow5.h"

#include "engine/base/EngineLog.h"
#include "engine/services/JavaRuntime.h"
#include "engine/services/Services.h"

namespace {
using Object = JavaRuntime::Object;

JavaRuntime& Java() {
    return *Services::Get().java;
}
Object FortyTwo() {
    return Java().Create("java.lang.Integer", {42});
}

// Only JavaError is caught; another exception passes through and ends the whole run.
template <class Stage>
bool Succeeds(const std::string& stageName, const Stage& stage) {
    try {
        stage();
        return true;
    } catch (const JavaError& error) {
        EngineLog::Error("[Repro] {0}: {1} | {2}", stageName, error.type, error.what());
        return false;
    }
}

// A list that cannot be built is logged as SETUP-FAIL and not probed. After that the two probes
// are independent: get(0) is tried even if size() failed. The lists here hold one element, so a
// good run logs size 1 and the text 42.
template <class MakeList>
void Probe(const std::string& name, const MakeList& makeList) {
    Object list;
    if (!Succeeds("SETUP-FAIL " + name, [&] { list = makeList(); })) return;
    Succeeds("CRASH " + name + ".size()", [&] {
        const int size = std::get<int>(Java().Call(list, "size"));
        EngineLog::Info("[Repro] OK    {0}.size()={1}", name, size);
    });
    Succeeds("CRASH " + name + ".get(0)", [&] {
        const auto element = std::get<Object>(Java().Call(list, "get", {0}));
        const auto text =
            element ? std::get<std::string>(Java().Call(element, "toString")) : "null";
        EngineLog::Info("[Repro] OK    {0}.get(0)={1}", name, text);
    });
}

void TryProbe(const std::string& className) {
    Probe(className, [&] {
        Object list = Java().Create(className);
        Java().Call(list, "add", {FortyTwo()});
        return list;
    });
}

// An ImmutableList refuses add, so it gets its element from the static factory instead of going
// through TryProbe.
void TryProbeGuavaImmutableList() {
    Probe("ImmutableList", [] {
        return std::get<Object>(
            Java().CallStatic("com.google.common.collect.ImmutableList", "of", {FortyTwo()}));
    });
}

void ProbeAll() {
    EngineLog::Info("=== SequencedCollection Repro Start ===");
    for (const char* list : {"java.util.ArrayList", "java.util.LinkedList", "java.util.Vector"})
        TryProbe(list);
    TryProbeGuavaImmutableList();
    EngineLog::Info("=== SequencedCollection Repro End ===");
}
}  // namespace

void OperationsWindow5::OnDrawScrollableWindow(DebugPage& page) {
    page.Button("TryProbe", [] { ProbeAll(); });
}
