// The little red number on a tab or button that says how much waits behind it.
#pragma once
#include "engine/text/Text.h"

struct NotificationStatus {
    NotificationStatus(bool hasNotification, int number)
        : HasNotification(hasNotification)
        , Number(number) {}
    explicit NotificationStatus(int number = 0)
        : NotificationStatus(number > 0, number) {}

    bool HasNotification;
    int Number;
};

class NotificationBadge : public Component {
public:
    // Hidden below 1; beyond the maximum it reads "9+".
    void SetCount(int count, int max = 9);
    void SetExclamation(bool active);

private:
    friend struct Describe<NotificationBadge>;

    Ref<Text> notificationText;
};
