// The system's part of the local notifications, on a desktop: it keeps what is scheduled, and shows each notice when
// its time has come. A game that is closed shows none.
#pragma once
#include "core/scheduling/SingletonBehaviour.h"
#include "core/time/DateTime.h"

class NativeNotifications : public SingletonBehaviour<NativeNotifications> {
public:
    struct Notice {
        int Id = 0; // several may share one
        std::string Message;
        std::string TranslationKey;
        std::string GroupId;
        DateTime Time; // by the device's clock, in UTC
    };

    void Schedule(Notice notice);
    // False when there was none.
    bool Cancel(int id);
    void CancelAll(int baseId, int count);
    // The soonest first.
    std::vector<Notice> const& Scheduled() const { return scheduled; }

protected:
    void Update() override;

private:
    std::vector<Notice> scheduled;
};
