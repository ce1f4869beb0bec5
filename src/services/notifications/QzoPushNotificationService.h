// The game's side of push messages: every player is subscribed to those in his language.
#pragma once
#include "core/BasicSingleton.h"
#include "services/notifications/push/Push.h"

class QzoPushNotificationService : public BasicSingleton<QzoPushNotificationService> {
public:
    void Initialize(Com::Tarv::BuildScripts::Environment const& environment);
    void RequestPermission();
    // After each sign-in, and when the player changes the language. Whoever speaks a new one also keeps getting what
    // the service sends to the old one until it forgets.
    void SubscribeToTopic(std::string const& langKey);

private:
    std::unique_ptr<Com::Tarv::Push::Push> push;
};
