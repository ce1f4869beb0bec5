/*
 * Switches on the one banner that matches the type, or none for a player below the level in the
 * settings.
 */
#include "shop/store/screens/StoreBadges.h"

#include "app/Quizora.h"
#include "data/settings/SettingsStore.h"
#include "player/User.h"
#include "ui/ScreenKit.h"

template <> struct Describe<StoreBadges> {
    static constexpr std::string_view name = "StoreBadges";
    static constexpr FieldList fields{
        Member<&StoreBadges::valueBanner>,
        Member<&StoreBadges::popularBanner>,
        Member<&StoreBadges::hotBadge>,
    };
};
template struct Registered<StoreBadges>;

bool StoreBadges::Init(Type type) {
    // Turning the type into None lets the lines below hide all three. With a minimum of 10, level
    // 9 sees no badge and level 10 does.
    if (Quizora::User->Level < SettingsStore::GetInt(Model::Settings::STORE_BADGE_MIN_LEVEL)) type = Type::None;
    valueBanner->SetActive(type == Type::Value);
    popularBanner->SetActive(type == Type::Popular);
    hotBadge->SetActive(type == Type::Hot);
    return type != Type::None;
}
