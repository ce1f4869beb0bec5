// Scenes and what stands in them, the language, and the shape of the screen.
#include "app/Quizora.h"
#include "core/device/DeviceTypes.h"
#include "debug/commands/CommandTables.h"
#include "engine/assets/Registered.h"
#include "engine/objects/Scene.h"
#include "engine/services/Device.h"
#include "engine/services/Preferences.h"
#include "lobby/languages/LanguageUpdater.h"
#include "services/language/LocaleManager.h"

#include <regex>

namespace ConsoleCommands {
namespace {

// The override commands, the clearing command and GetCurrentCulture share these Preferences keys,
// so a key renamed here changes for them together, and a choice stored under the old name is no
// longer read.
constexpr char const* cultureKey = "culture_override";
constexpr char const* uiCultureKey = "culture_ui_override";

// Hidden ones, too, or they could never be shown again.
std::vector<SceneObject*> ObjectsWithName(std::string const& name) {
    // These pointers own nothing: the scene trees keep the objects. Use the list at once and don't
    // hold it across a scene load or past the end of a command.
    std::vector<SceneObject*> found;
    // A lambda can't name itself inside its own initializer, so it takes itself as the first
    // argument, hence the calls of the form visit(visit, ...). The walk goes depth first with a
    // parent before its children, and the list comes out in that order.
    auto const visit = [&](auto const& self, SceneObject& object) -> void {
        // A destroyed object ends the walk for its whole branch: neither it nor anything below it
        // is found.
        if (object.Destroyed()) return;
        // Names needn't be unique, so every match is kept. The walk also goes on below a match and
        // finds an object of the same name nested in it. The comparison is exact, upper and lower
        // case included.
        if (object.Name() == name) found.push_back(&object);
        for (auto const& child : object.Children()) self(self, *child);
    };
    for (auto const& scene : Scenes::Loaded()) visit(visit, scene->Top());
    // What survives scene changes has a tree of its own and is walked after the loaded scenes, so
    // its matches stand last in the list.
    visit(visit, Scenes::Surviving().Top());
    return found;
}

// Gives one line for each object. The path tells apart objects that share a name, and an empty
// list gives empty text, which is also what a caller sees for a name that nothing bears.
std::string StatesOf(std::vector<SceneObject*> const& objects) {
    std::string states;
    for (auto const* object : objects)
        states += object->Path() + (object->ActiveInHierarchy() ? ": active\n" : ": inactive\n");
    return states;
}

// Takes any element whose name a std::string can be built from, so one function serves both the
// fields and the operations of a component type.
template <class Member> std::string NamesOfMembers(std::vector<Member> const& members) {
    std::string names;
    for (auto const& member : members) names += std::string(member.name) + "\n";
    return names;
}

// Only numbers, places and colours can be read back.
std::string ValueOfField(std::string const& objectName, std::string const& componentName,
                         std::string const& fieldName) {
    // Collects over all objects with the name and all their components, so one command can print
    // several lines, even for one object if it holds two components of the same type.
    std::string values;
    for (auto const* object : ObjectsWithName(objectName))
        for (auto const& component : object->Components()) {
            // The registry may know nothing of a component's type and give null, which the next
            // line has to test before it reads the name.
            auto const* entry = ComponentRegistry::Of(*component);
            // An unregistered type, another type name and an unknown field all end as null here
            // and are passed over without a message. A mistyped argument therefore gives empty
            // text, not an error.
            auto const* field = entry && entry->name == componentName ? entry->Field(fieldName) : nullptr;
            if (!field) continue;
            values += object->Path() + ":";
            // The field's floatCount says how many numbers may be read from the component. With
            // floatCount 3 the line is the path, a colon and three numbers, each with a space
            // before it.
            for (int i = 0; i < field->floatCount; ++i) values += " " + NumberText(field->floats(component.get())[i]);
            values += "\n";
        }
    return values;
}

// The game writes dates and numbers by its own language, never by the system's culture: this only notes the choice.
void OverrideCulture(char const* key, std::string const& newCulture) {
    // Two or three letters, then any number of groups made of a hyphen and two to eight letters or
    // digits: "en", "pt-BR" and "zh-Hant-TW" fit, while "en_US" fails on its underscore. The outer
    // question mark lets empty text through as well. Being static, the pattern is built once and
    // not on each call.
    static std::regex const name("([A-Za-z]{2,3}(-[A-Za-z0-9]{2,8})*)?");
    // The whole text has to match, not just a part of it. Anything else is dropped without a
    // message and the earlier choice stays, whereas empty text matches and replaces it.
    if (std::regex_match(newCulture, name)) Preferences::SetText(key, newCulture);
}

// The override has to be in place before the reload: the other way round, the scene could be laid
// out again with the old margins.
void LayOutAs(DeviceType const& device) {
    DeviceTypes::SetDebugDeviceType(device);
    DebugReloadScene();
}

}

// Each row holds a command's name, its parameters, its help text and its handler. The parameter
// words follow the order of the handler's arguments, so change both together.
ConsoleTable SceneCommands() {
    // Static, so the rows are built on the first call and outlive it: what is returned may go on
    // referring to them.
    static ConsoleCommand const commands[]{
        {"DebugLoadScene", "sceneName", "Load a scene (Game, Lobby)", DebugLoadScene},
        {"DebugReloadScene", "", "Reloads the current scene", DebugReloadScene},
        {"DebugDontLoadNextScene", "",
         "The next scene transition will finish on the loading screen for profiling purposes.",
         [] { Preferences::SetInt("Debug_DontLoadNextScene", 1); }},
        {"ForceUpdate", "", "Mock a force update", [] { Quizora::Instance().ShouldForceUpdate = true; }},
        {"DebugReloadRefData", "", "Force reload all the reference data", Quizora::ForceReload},

        {"PrintListOfAllObjectsWithTag", "tag", "Print a list of all scene objects with a given tag",
         [](std::string const& tag) { return StatesOf(Scenes::WithTag(tag)); }},
        {"DebugGetStateForSceneObjectByName", "name", "Find the active state of a particular object from its name",
         [](std::string const& name) { return StatesOf(ObjectsWithName(name)); }},
        {"DebugSetStateForSceneObjectByName", "name active", "Set the active state on an object",
         [](std::string const& name, bool active) {
             // Switches every object of that name, not just the first, and those that are off
             // already are reached too. When none is found nothing happens.
             for (auto* object : ObjectsWithName(name)) object->SetActive(active);
         }},
        {"DebugPrintComponentFields", "componentName", "Print all the fields in a component",
         [](std::string const& componentName) {
             // An unknown component name gives null here and empty text below, so it looks the
             // same as a component without fields.
             auto const* type = ComponentRegistry::Find(componentName);
             return type ? NamesOfMembers(type->fields()) : "";
         }},
        {"DebugPrintComponentProperties", "componentName", "Print all the properties in a component",
         [](std::string const& componentName) {
             // The registry's operations are what this command lists as properties. An unknown
             // name gives empty text, as it does for the fields.
             auto const* type = ComponentRegistry::Find(componentName);
             return type ? NamesOfMembers(type->operations()) : "";
         }},
        {"DebugSceneObjectComponentEvaluate", "objectName componentName fieldName",
         "Print the value of a property or field of a component on a scene object", ValueOfField},
        {"DebugPrintDeviceModel", "", "Print the manufacturer's model identifier for the current device",
         Device::Model},

        {"GetCurrentCulture", "", "Get the current culture",
         [] { return "language " + Device::Language() + ", override " + Preferences::GetText(cultureKey); }},
        {"ClearCultureOverrides", "", "Clear culture overrides",
         [] {
             Preferences::SetInt(cultureKey, 0);
             Preferences::SetInt(uiCultureKey, 0);
         }},
        {"DebugOverrideCurrentCulture", "newCulture=", "Override the current culture",
         [](std::string const& newCulture) { OverrideCulture(cultureKey, newCulture); }},
        {"DebugOverrideCurrentCultureUI", "newCulture=", "Override the current user-interface culture",
         [](std::string const& newCulture) { OverrideCulture(uiCultureKey, newCulture); }},
        {"PrintLocaleInfo", "", "Display the device Locale and the Locale the game is actually using",
         [] { return "device " + LocaleManager::DeviceLocale() + ", game " + LocaleManager::Locale(); }},
        {"SetLocale", "locale", "set the users current Locale used to fetch question content (example: en_US",
         LocaleManager::ForceSetLocale},
        {"SetLangKey", "langKey", "set the users current language (example: en)]", LanguageUpdater::SetLanguage},

        {"SafeAreaPrintDeviceProperties", "", "Print the device properties that influence the vertical safe area.",
         [] {
             // Read once, so the three values printed belong to the same device type.
             auto const device = DeviceTypes::GetDeviceType();
             return Json::Object()
                 .Set("top_margin", device.SafeAreaTopMargin)
                 .Set("bottom_margin", device.SafeAreaBottomMargin)
                 .Set("match_width_or_height", device.CanvasScalerMatchWidthOrHeight);
         }},
        {"SafeAreaSetDevicePropertiesCustom", "topMargin bottomMargin canvasScalerMatchWidthOrHeight",
         "Override the device properties used for safe area calculation. Reloads the scene.",
         [](float topMargin, float bottomMargin, float canvasScalerMatchWidthOrHeight) {
             // The braces pass the values by position, so they must keep the order that DeviceType
             // expects. No range is checked here: the numbers go into the layout as they were
             // typed.
             LayOutAs({topMargin, bottomMargin, canvasScalerMatchWidthOrHeight, true});
         }},
        {"SafeAreaSetDevicePropertiesIPadPro", "",
         "Override the device properties used for safe area calculation to 'IPAD_PRO'. Reloads the scene.",
         [] { LayOutAs(DeviceTypes::IPAD_PRO); }},
        {"SafeAreaSetDevicePropertiesVeryTallGeneric", "",
         "Override the device properties used for safe area calculation to 'VERY_TALL_GENERIC'. Reloads the scene.",
         [] { LayOutAs(DeviceTypes::VERY_TALL_GENERIC); }},
        {"SafeAreaSetDevicePropertiesDefault", "",
         "Override the device properties used for safe area calculation to 'DEFAULT'. Reloads the scene.",
         [] { LayOutAs(DeviceTypes::DEFAULT); }},
        {"SafeAreaResetDeviceProperties", "",
         "Reset the device properties used for safe area calculation to those for the current device. Reloads the "
         "scene.",
         [] {
             // Clears before the reload for the same reason that LayOutAs sets before it. LayOutAs
             // itself can't be used, since it would put another override in place.
             DeviceTypes::ClearDebugDeviceType();
             DebugReloadScene();
         }},
    };
    return commands;
}

}
