// The developer console and the test tools. A release build keeps only the timer log, which a save
// can switch on.
#include "debug/frame/DebuggerComponent.h"
#include "debug/frame/DebuggerTrigger.h"
#include "debug/tools/DRNGenerator.h"
#include "debug/tools/MergeMastersTaskRuntimeDebugger.h"
#include "debug/tools/TimerTestModel.h"
#include "engine/scene/SceneObject.h"
#include "plugins/Feature.h"

void AddConsole(Feature& console) {
    console.Model<TimerTestModel>();
    console.Classes<DebuggerTrigger, DRNGenerator, MergeMastersTaskRuntimeDebugger,
                    MergeTaskInfoRow>();
    console.OnGameStart([] {
        SceneObject::Create("TimerLog").Add<TimerLogWriter>();
        if constexpr (IsDeveloperBuild) SceneObject::Create("Debugger").Add<DebuggerComponent>();
    });
}
