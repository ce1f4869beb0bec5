// Scales a child that was laid out at one size, texts and all, to fill this object as far as its shape allows.
//
//     <ScaleToFit content="#body"/>
#pragma once
#include "engine/objects/Component.h"

template <class T> struct Describe;

class ScaleToFit : public Component {
public:
    void OnEnable() override { Fit(); }
    void OnRectangleChanged() override { Fit(); }

private:
    friend struct Describe<ScaleToFit>;

    void Fit();

    Ref<SceneObject> content;
};
