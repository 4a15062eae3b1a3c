/*
 * Draws two pages of captions and values, asked anew from the device, the screen and the framework
 * at each drawing. Nothing is kept between drawings and nothing is changed. The helpers above the
 * pages turn a procedure or a hint state into text, and give an empty string where there is no
 * name.
 */
#include "debug/watch/InformationWindows.h"

#include "ads/AdsReturnRecoveryGuard.h"
#include "engine/frame/Device.h"
#include "engine/frame/Engine.h"
#include "engine/frame/Screen.h"
#include "framework/core/states/ProcedureComponent.h"
#include "framework/steps/ProcessComponent.h"
#include "guide/hints/MergeWeakHintManager.h"
#include "player/fronts/TutorialFront.h"
#include "services/device/SystemInfoManager.h"
#include "ui/GameUIComponent.h"

namespace {
// Indexed by the number of the device type, so the order must follow that enum, and a new type
// needs a name here or the lookup runs past the end.
constexpr const char* DeviceTypeNames[] = {"None", "SurpLow", "Low", "Normal", "High"};

std::string ProcedureName() {
    // Tested first, so that GameManager::Procedure is not touched when no procedures are set up.
    if (!ProcedureComponent::MakeProcedures) return "";
    const ProcedureBase* procedure = GameManager::Procedure->CurrentProcedure();
    // Dereferenced inside typeid to get the type of the actual procedure, not of the base class.
    return procedure ? ShortTypeName(typeid(*procedure)) : "";
}

const char* NameOf(WeakHintState state) {
#define NAME_OF(member)         \
    case WeakHintState::member: \
        return #member
    // Without a default case, compilers can warn of a state that has no name here.
    switch (state) {
        NAME_OF(None);
        NAME_OF(Pointing);
        NAME_OF(PairAnimation);
        NAME_OF(PointGeneratorStorageMaterial);
        NAME_OF(GiftBox);
        NAME_OF(AccelerateJuicer);
        NAME_OF(TWH_PointGenerator);
        NAME_OF(TWH_PointTakeOutFromInstrument);
        NAME_OF(TWH_PointNewDecorateBtn);
        NAME_OF(TWH_PointAdditionalProp);
        NAME_OF(TWH_PointFinishTaskUnit);
        NAME_OF(TWH_PointPlayerLevel);
        NAME_OF(TWH_PointShopButton);
    }
#undef NAME_OF
    // Reached by a value that matches none of the cases.
    return "";
}
}  // namespace

std::string SystemInformationWindow::GetBatteryLevelString(float level) {
    // Rounded to whole percent: 0.876 gives "88%", while -1 gives "Unavailable".
    return level < 0 ? "Unavailable" : Format("{0:F0}%", level * 100);
}

void SystemInformationWindow::OnDrawScrollableWindow(DebugPage& page) {
    page.Heading("System Information");
    page.Item("Product Name", "Murmelvale");
    page.Item("Application Version", Device::AppVersion());
    page.Item("System Language", Device::SystemLanguage());
    page.Item("Target Frame Rate", std::to_string(App::TargetFrameRate()));
    page.Item("Internet Reachability", Device::NetworkReachable() ? "Reachable" : "NotReachable");
    page.Item("Device Model", Device::Model());
    page.Item("性能划分", DeviceTypeNames[static_cast<int>(SystemInfoManager::GetDeviceType())]);
    page.Item("GPU", Device::GraphicsName());
    page.Item("RV广告回归恢复期", AdsReturnRecoveryGuard::Instance().GetDebugLabel());
    page.Item("SysMemorySize", Format("{0} MB", Device::MemoryMegabytes()));
    page.Item("GraphMemSize", Format("{0} MB", Device::GraphicsMegabytes()));
    page.Item("Screen Area", Format("({0},{1})", Screen::Pixels().x, Screen::Pixels().y));
    // Shows the size only, not how far the area is moved from the corner.
    page.Item("Safe Area",
              Format("({0},{1})", Screen::SafeArea().width, Screen::SafeArea().height));
}

void EnvironmentInformationWindow::OnDrawScrollableWindow(DebugPage& page) {
    page.Heading("Environment Information");
    page.Item("Current Procedure", ProcedureName());
    page.Item("Current Process", GameManager::Process->CurrentProcessName());
    page.Item("Current Process Count", std::to_string(GameManager::Process->Count()));
    page.Item("GlobalMask", GameManager::UI->PrintGlobalMaskState());
    page.Item("CurMergeGuide", EnumName(TutorialFront::Get().CurrentStep()));
    page.Item("WeakHintState", NameOf(MergeWeakHintManager::Instance().GetState()));
}
