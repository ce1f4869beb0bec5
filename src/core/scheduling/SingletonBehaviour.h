// A component of which there is one, made when it is first asked for and kept across scenes:
//
//     class LevelManager : public SingletonBehaviour<LevelManager> { ...
//
// `Base` lets one also listen to events: SingletonBehaviour<QuizoraLogger, EventListeningBehaviour>.
#pragma once
#include "engine/objects/Scene.h"
#include "engine/objects/SceneObject.h"

template <class T, class Base = Component> class SingletonBehaviour : public Base {
public:
    static T& Instance() {
        static Ref<T> instance;
        if (!instance) {
            SceneObject& object = SceneObject::Create(ComponentType::Of<T>().name);
            instance = object.Add<T>();
            Scenes::KeepForever(object);
        }
        return *instance;
    }
};

namespace Com::Tarv::Utilities {
using ::SingletonBehaviour;
}
namespace TarvServices {
using ::SingletonBehaviour;
}
