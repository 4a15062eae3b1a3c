/*
 * Makes a prop's body swing up and down between two spawned marks until StopFloating or the end of
 * this object. The destructor ends the tween and releases both requests.
 */
#include "merge/props/views/marks/GeneratorStorageMaterialEffect.h"

#include "engine/scene/SceneObject.h"

GeneratorStorageMaterialEffect::GeneratorStorageMaterialEffect(Component& view, SceneObject& body) {
    constexpr float Height = 8, Seconds = 1.2f;
    Transform& figure = body.GetTransform();
    // The body first drops by half the height, so the swing is centred on its old place: from y 10
    // it moves between 6 and 14.
    const float low = figure.GetLocalPosition().y - Height / 2;
    figure.SetLocalPosition({figure.GetLocalPosition().x, low});
    floating = Motion::MoveLocalY(figure, low + Height, Seconds)
                   .Ease(Ease::InOutSine)
                   .Loops(-1, Loop::Yoyo)
                   .Bind(view);

    backgroundMark = Assets::Instantiate("GeneratorStorageMark", &view.GetObject(),
                                         [](const AssetRequest& made) {
                                             if (made.GetObject())
                                                 made.GetObject()->SetFirstSibling();
                                         });
    foregroundMark = Assets::Instantiate("GeneratorStorageMark2", &view.GetObject(), {});
}

GeneratorStorageMaterialEffect::~GeneratorStorageMaterialEffect() {
    floating.Kill();
    backgroundMark.Release();
    foregroundMark.Release();
}

void GeneratorStorageMaterialEffect::StopFloating() {
    // The rewind comes first, since a killed tween no longer moves the body.
    floating.GoTo(0);
    floating.Kill();
}
