#include "events/petal/PetalActivityBehaviours.h"
#include "events/petal/PetalActivityModel.h"
#include "events/petal/screens/PetalActivityAnimPanel.h"
#include "events/petal/screens/PetalActivityMainPanel.h"
#include "events/petal/screens/PetalActivityMainboardEntrance.h"
#include "events/petal/screens/PetalScreens.h"
#include "plugins/Feature.h"

// The cherry blossom: petals settle on what orders ask for, and five of them open a box of props.
void AddPetal(Feature& petal) {
    petal.Table<DTPetalActivity>();
    petal.Model<PetalActivityModel>();
    petal.Classes<PetalActivityOpenPanel, PetalActivityAnimPanel, PetalActivityMainPanel,
                  PetalActivityMainBoardGuide, PetalActivityEndPanel,
                  PetalActivityMainboardEntrance>();
    petal.Behaviours(PetalActivityBehaviours::GetCustomContentBehaviour);
    petal.OnWavePaid([](int) { PetalActivityModel::Instance().SetCanDeliver(true); });
}
