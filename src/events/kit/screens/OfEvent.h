// Gives a screen or widget of the kit its event:
//
//   class FarmActivityEndPanel : public OfEvent<FarmActivityModel, EventEndPanel> {};
#pragma once

template <class Model, class KitClass>
class OfEvent : public KitClass {
public:
    Model& Event() const override { return Model::Instance(); }
};
