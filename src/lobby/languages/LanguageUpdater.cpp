/*
 * Changes the language in ReloadIn, which SetLanguage surrounds with what the running game needs:
 * the overlay, the push topic, a guest's name and the way back to the lobby.
 */
#include "lobby/languages/LanguageUpdater.h"

#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/DialogKeys.h"
#include "match/questions/QuestionStore.h"
#include "services/authentication/QzoAuthService.h"
#include "services/language/LocaleManager.h"
#include "services/notifications/QzoPushNotificationService.h"

void LanguageUpdater::SetLanguage(std::string const& langKey) {
    EventManager::Trigger(EventKeys::ShowFullscreenOverlay);
    ReloadIn(langKey);
    QzoPushNotificationService::Instance().SubscribeToTopic(langKey);
    if (auto& account = QzoAuthService::Instance(); account.Loaded()) account.UpdateGuestUserNameIfNecessary();
    Quizora::Instance().TransitionToScene(SceneNames::Lobby, TransitionScene::Loader);
}

void LanguageUpdater::ReloadIn(std::string const& langKey) {
    // The key is set before the reload, so that whatever is read afterwards can follow the new
    // language.
    LocaleManager::SetLangKey(langKey);
    Quizora::ForceReload();
    QuestionStore::LoadInitialQuestions(langKey, true);
}
