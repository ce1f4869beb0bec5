/*
 * Answers whether a feature is open to this player and supplies its texts and the action that
 * opens its screen. The answers are computed on each call from the user's level, the language or
 * locale, and FeatureManager, so nothing here needs refreshing.
 */
#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "lobby/features/FeatureManager.h"
#include "player/User.h"
#include "services/language/LocaleManager.h"
#include "services/language/records/Translation.h"

namespace Model {

// The match is exact. With no arguments an allowed list rejects everyone and a blocked list admits
// everyone.
bool FeatureFilter::CriteriaMet() const {
    auto const listed = [&](std::string const& key) { return std::ranges::find(Arguments, key) != Arguments.end(); };
    switch (Type) {
    case FilterType::LangAllowedList: return listed(LocaleManager::LangKey());
    case FilterType::LangBlockedList: return !listed(LocaleManager::LangKey());
    case FilterType::LocaleAllowedList: return listed(LocaleManager::DeviceLocale());
    case FilterType::LocaleBlockedList: return !listed(LocaleManager::DeviceLocale());
    default: return false;
    }
}

// Before there is a user the level counts as 1, so features with an unlock level up to 1 are
// already unlocked.
bool Feature::Unlocked() const { return (Quizora::User ? Quizora::User->Level : 1) >= UnlockLevel; }
// A feature without filters passes; otherwise a single failing filter closes it.
bool Feature::FilterCriteriaMet() const { return std::ranges::all_of(Filters, &FeatureFilter::CriteriaMet); }
bool Feature::Introduced() const { return FeatureManager::Introduced(Reference); }

std::string Feature::Name() const { return TranslationStore::GetText(NameReference); }
std::string Feature::Description() const { return TranslationStore::GetText(DescriptionReference); }
std::string Feature::UnlockText() const { return TranslationStore::Format("feature_unlock", {Name(), UnlockLevel}); }

std::optional<std::string> Feature::PromoText() const {
    if (PromoTextType != PromoTextTypes::New) return std::nullopt;
    return TranslationStore::GetText("event_promo_ribbon.new");
}

Callback Feature::OnIntroduction(Callback onClose) const {
    if (EventKey.empty()) return {};
    return EventManager::ActionByName(EventKey, std::move(onClose));
}

}
