#include "lobby/languages/LanguageUpdater.h"

#include "app/Quizora.h"
#include "app/flow/EventManager.h"
#include "app/flow/keys/DialogKeys.h"
#include "match/questions/QuestionStore.h"
#include "services/language/LocaleManager.h"

void LanguageUpdater::SetLanguage(std::string const& langKey) {
    EventManager::Trigger(EventKeys::ShowFullscreenOverlay);
    LocaleManager::SetLangKey(langKey);
    Quizora::ForceReload();
    QuestionStore::LoadInitialQuestions(langKey, true);
    // These lines become live with their features: take the comment signs away.
    // QzoPushNotificationService::Instance().SubscribeToTopic(langKey);
    // if (QzoAuthService::Instance().Loaded()) QzoAuthService::Instance().UpdateGuestUserNameIfNecessary();
    // Quizora::TransitionToScene("Lobby", SceneTransition::Loader);
}
