// What a player would see and could tap at this moment.
#pragma once
#include "engine/objects/Ref.h"
#include "engine/values/Geometry.h"

#include <string>
#include <vector>

class SceneObject;
class Text;

struct Sight {
    struct Target {
        Ref<SceneObject> Object;
        std::string Path;
        std::string Label; // the texts on it
        Vector2 Pixel;     // where a finger reaches it
    };

    std::string Scene;
    std::vector<std::string> Dialogs;
    std::vector<std::string_view> Components; // the names of all that are active
    std::vector<Ref<Text>> Texts;
    std::vector<Target> Targets; // the frontmost last
    bool Settling = false;       // a button has just appeared, and takes no tap yet

    static Sight Take();

    // By one of its texts, by the end of its path ("ok", "frame/close"), or else by a part of its texts.
    Target const* Find(std::string_view what) const;
    // A scene, a dialog, a target, or a part of a text.
    bool Shows(std::string_view what) const;
    // Nothing covers the lobby's navigation.
    bool IsLobbyAtRest() const { return Scene == "Lobby" && Dialogs.empty() && Find("NavigationBarCell"); }
    std::string Description() const;
};

// What hears of a tap on that pixel.
SceneObject* ReceiverOfTap(Vector2 pixel);
// The rectangle around an object in pixels.
Rect PixelsOf(SceneObject const& object);
