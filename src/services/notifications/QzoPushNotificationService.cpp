/*
 * Connects the game's language with the push client. Initialize creates the client and has to run
 * before RequestPermission, which uses it directly. SubscribeToTopic turns a language into its
 * topic and passes that on if the client exists.
 */
#include "services/notifications/QzoPushNotificationService.h"

#include "core/diagnostics/Log.h"
#include "core/web/ServiceConfig.h"
#include "services/language/LanguageService.h"

void QzoPushNotificationService::Initialize(Com::Tarv::BuildScripts::Environment const& environment) {
    constexpr int timeoutSeconds = 30;
    push = std::make_unique<Com::Tarv::Push::Push>(std::make_unique<ServiceConfig>("/push", timeoutSeconds),
                                                   environment.push);
}

void QzoPushNotificationService::RequestPermission() { push->RequestPermission(); }

void QzoPushNotificationService::SubscribeToTopic(std::string const& langKey) {
    using namespace Services::Language::LanguageService;
    // An unsupported language is logged and goes no further, so no topic is looked up for it.
    if (!IsSupportedLang(langKey))
        return Com::Tarv::Utilities::Log::Exception("Push",
                                                    "Subscription to topic requested for unsupported lang " + langKey);
    // The flag asks for the player's own topic besides that of the language. No callback is given,
    // so the outcome is not reported back here.
    if (push) push->SubscribeToTopics(true, {GetPushTopicForLang(langKey)}, {});
}
