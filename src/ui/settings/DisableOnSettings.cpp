/*
 * Looks up one setting by its key at the start and deactivates the owner if it is false.
 */
#include "data/settings/SettingsStore.h"
#include "engine/assets/Registered.h"

// Hides its object when a setting is off.
class DisableOnSettings : public Component {
public:
    void Start() override {
        // A true setting changes nothing, so an object that is already inactive isn't switched on
        // here.
        if (!SettingsStore::GetBool(settingsKey)) Owner().SetActive(false);
    }

private:
    friend struct Describe<DisableOnSettings>;

    std::string settingsKey;
};

template <> struct Describe<DisableOnSettings> {
    static constexpr std::string_view name = "DisableOnSettings";
    static constexpr FieldList fields{Member<&DisableOnSettings::settingsKey>};
};
template struct Registered<DisableOnSettings>;
