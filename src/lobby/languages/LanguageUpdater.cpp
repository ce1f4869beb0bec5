#include "lobby/languages/LanguageUpdater.h"

#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/DialogKeys.h"
#include "match/questions/QuestionStore.h"
#include "services/language/LocaleManager.h"

Event<std::string const&>& LanguageUpdater::Changed() {
    static Event<std::string const&> event;
    return event;
}

void LanguageUpdater::SetLanguage(std::string const& langKey) {
    EventManager::Trigger(EventKeys::ShowFullscreenOverlay);
    LocaleManager::SetLangKey(langKey);
    Quizora::ForceReload();
    QuestionStore::LoadInitialQuestions(langKey, true);
    Changed().Raise(langKey);
}
