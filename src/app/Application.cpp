// The start of the application, and the sessions of its player.
#include "app/Application.h"

#include "app/Boot.h"
#include "core/flow/ActionQueue.h"
#include "core/flow/keys/AccountKeys.h"
#include "core/scheduling/Subroutines.h"
#include "core/time/DeviceClock.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/Database.h"
#include "data/local/PlayerDataHelper.h"
#include "data/local/SessionData.h"
#include "data/local/UserDataStore.h"
#include "data/refdata/RefDataService.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "data/sync/RemotePlayerDataManager.h"
#include "engine/Engine.h"
#include "engine/frame/RunState.h"
#include "engine/frame/Time.h"
#include "engine/input/Input.h"
#include "engine/objects/Scene.h"
#include "engine/services/Preferences.h"
#include "events/criteria/PlayerDynamicCriteriaStore.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "lobby/Greetings.h"
#include "lobby/goals/PlayerAchievementHelper.h"
#include "lobby/goals/PlayerGoalHelper.h"
#include "match/bets/BetScaleLastSelectionTracker.h"
#include "player/PlayerStreaksProgress.h"
#include "player/RemoteDataUpdater.h"
#include "scenes/LevelManager.h"
#include "services/authentication/QzoAuthService.h"
#include "services/consent/GameDataCollection.h"
#include "services/inbox/QuizoraInboxService.h"
#include "services/language/LocaleManager.h"
#include "services/notifications/LocalNotificationManager.h"
#include "shop/ads/QzoAdsService.h"
#include "shop/purchases/QzoIapService.h"

void Quizora::Initialize(std::string const& firstScene) { Application::Instance().SetUp(firstScene); }

void Quizora::Initialize() { Initialize(Scenes::Running().Name()); }

Quizora& Quizora::Instance() { return Application::Instance(); }

Component& Quizora::Owner() { return Application::Instance(); }

Application& Application::Instance() {
    // Whichever call first finds the reference empty makes the object. KeepAcrossScenes has to
    // follow, or the first change of scene would take away the listeners and timers that SetUp
    // hangs on it.
    auto& instance = RunState<Ref<Application>>();
    if (!instance) {
        instance = SceneObject::Create("Quizora").Add<Application>();
        instance->KeepAcrossScenes();
    }
    return *instance;
}

void Application::SetUp(std::string const& firstScene) {
    // The flag is raised before any service starts, so a call that comes from within a starting
    // service returns at once instead of starting everything twice. The scene named by such a
    // later call is ignored.
    if (std::exchange(started, true)) return;
    Engine::SetTargetFrameRate(60);
    subroutineController = std::make_shared<Tarv::Core::TarvSubroutineController>();
    // After a long pause, what was asked on the way back had been refused.
    Listen(EventKeys::AuthTokenRepaired, [] {
        RemoteDataUpdater::UpdateReferenceData();
        FetchInbox();
    });
    // The jump is negative when the clock goes back. Minus 90 minutes passes both tests below: the
    // next way to the lobby reloads the data, and the emptied day lets NoticeNewDay fetch again.
    // Minus ten minutes passes the second alone, so just the boxes are mended.
    Listen(UtilitiesEventKeys::ServerTimeStateChange, [this](TimeSpan jump) {
        if (User && jump < -1h) {
            clockWasSetBack = true;
            today = {};
        }
        // What is paid to open a box at once follows the clock, too.
        if (User && jump < TimeSpan{})
            for (auto const& cell : GiftBoxCellStore::All()) cell->MendCompleteTime();
        // Without server time the call in OnGameLoad did nothing, so such a visit gets recorded
        // here.
        UpdateLogInTime();
        // Somebody may have gone on with another device meanwhile. After a start without a network nothing goes up
        // until the server has denied it.
        if (User && QzoSystemTime::HasServerTime() && AuthTokenInfo::TokenIsValid())
            RemotePlayerDataManager::GetToken([] {
                // StartOver may have cleared User before the answer arrives, so it is tested
                // again.
                if (User && RemotePlayerDataManager::AnotherDeviceHasTakenOver()) Instance().OnDeviceMutexViolation();
            });
    });
    // The moment is noted by the steady clock even during an ad or a payment. The rest is skipped
    // then, or a short ad would drop the server time and upload the player's data.
    Engine::Paused().Add(*this, [this](bool paused) {
        if (paused) gameLastBackgroundedTime = DeviceClock::Steady();
        if (!QzoIapService::Instance().PurchaseInProgress() && !QzoAdsService::Instance().AdInProgress())
            OnApplicationPause(paused);
    });
    // Whoever leaves the game open for days comes back by a tap.
    Input::Pressed().Add(*this, [] {
        if (User && QzoSystemTime::Now().Date() != PlayerStreaksProgress::Instance()->LastLoginTime().Date())
            UpdateLogInTime();
    });
    Engine::Quitting().Add(*this, [this] {
        OnApplicationPause(true); // also in the middle of an ad or a payment
        Com::Tarv::Sqlite::Database::Flush();
    });
    LevelManager::Instance().LoadEnded().Add(*this, [this] {
        // The name is taken out before the call, because TransitionWhenFree writes it again if
        // another load has begun.
        if (!owedScene.empty()) TransitionWhenFree(std::exchange(owedScene, ""));
    });
    LevelManager::Instance().OldSceneGone().Add(*this, [this](std::string const& destination) {
        // StartOver leaves its clean-up here until the old scene no longer reads the player's
        // data. Taking the callback out makes it run once; a later way to the splash finds nothing
        // to wipe.
        if (destination == SceneNames::Splash) SafeInvoke(std::exchange(beforeSplash, {}));
    });

    // The listeners above are in place before the first service starts, so a notice sent during
    // the start finds them.
    Boot::StartServices();
    if (firstScene == SceneNames::Splash)
        Boot::LoadSplashData();
    else {
        // A scene that is opened by itself plays on local data, by the device's clock.
        OnGameLoad({});
        QzoAuthService::Instance().Load();
        // The device's own time is handed in as the server's, because recording a login and
        // noticing a new day both do nothing until there is a server time.
        QzoSystemTime::SetServerTime(QzoSystemTime::Now());
        GameDataCollection::Start();
    }
    Boot::FinishStart();
}

void Quizora::InitializePreRefAndPlayerDataServices() {
    // The database needs a language before LocaleManager is initialized, hence the provisional
    // one. ForceReload comes through here as well as the start.
    Com::Tarv::Sqlite::Database::Load(LocaleManager::GetInitializingLocale().Lang);
    LocaleManager::Initialize();
}

void Application::Update() {
    // Instance() can make the object before SetUp has run, and until then there is no controller.
    if (subroutineController) subroutineController->Update(Time::Delta());
}

// Sessions.

void Application::OnGameLoad(Callback onComplete) {
    constexpr double patienceForSlowServices = 3;
    ActionQueue queue(*this);
    queue.EnqueueImmediateConsuming([] {
        auto& referenceData = Com::Tarv::RefData::RefDataService::Instance();
        if (!referenceData.Loaded()) referenceData.LoadAll();
        // With `again` set, all records are read anew, whatever an earlier attempt has loaded.
        // Otherwise records that are already there are kept, and the services that rely on them
        // are set up.
        referenceData.WithShippedAsFallback([](bool again) {
            if (again) return PlayerDataHelper::FullReload();
            if (!PlayerDataHelper::AllLoaded()) PlayerDataHelper::LoadAll();
            PlayerDataHelper::SetupPlayerDataReliantServices();
        });
    });
    queue.Enqueue([this](Callback resume) {
        // Both copies of this lambda share one callback, and whoever comes first takes it out. If
        // the ads are ready after one second the queue goes on then, and the timer finds nothing
        // to call at three; if they are silent, the timer resumes the queue and a late answer does
        // nothing.
        auto const once = [waiting = std::make_shared<Callback>(resume)] { SafeInvoke(std::exchange(*waiting, {})); };
        Waiting::After(*this, patienceForSlowServices, once);
        Boot::StartSlowServices(once);
    });
    queue.EnqueueImmediateConsuming([this] {
        Guard("recording the visit", UpdateLogInTime);
        // Set before the timer starts, or its first tick could take the present day for a new one
        // and fetch again what has just been loaded.
        today = QzoSystemTime::Now().Date();
        StartCallingPeriodicUpdateFunctions();
        Boot::WelcomePlayer();
        Guard("beginning a session", OnNewLogicalSession);
    });
    queue.EnqueueImmediateConsuming([onComplete] { SafeInvoke(onComplete); });
    queue.Start();
}

void Application::StartCallingPeriodicUpdateFunctions() {
    // OnGameLoad can run again after a new sign-in, and without this two timers would do the same
    // checks. The first round runs at once, not after a second.
    Waiting::Cancel(periodicUpdate);
    Boot::EverySecond();
    periodicUpdate = Waiting::Every(*this, 1, [this] {
        Boot::EverySecond();
        Guard("a new day", [this] { NoticeNewDay(); });
    });
}

// Whether the player was away or left the game open: the day's events come with the reference data.
void Application::NoticeNewDay() {
    DateTime const date = QzoSystemTime::Now().Date();
    if (date <= today || !User || !QzoSystemTime::HasServerTime() || !RemoteDataUpdater::IsReadyForUpdate() ||
        RemoteDataUpdater::ReferenceDataIsComing())
        return;
    // Written only when all the conditions above hold, so a day that begins without server time is
    // tried again at the next tick. Written before the request, so that the following ticks do not
    // ask again.
    today = date;
    RemoteDataUpdater::UpdateReferenceData(Greetings::OweVisit);
}

void Application::UpdateLogInTime() {
    if (!QzoSystemTime::HasServerTime() || !PlayerDataHelper::AllLoaded()) return;
    auto& streaks = *PlayerStreaksProgress::Instance();
    DateTime const lastSession = UserDataStore::GetDateTime(LAST_SESSION_START_TIME, DateTime());
    // The start of the last session counts only if it is later than the last login. With a login
    // on Monday and a session on Tuesday, Tuesday is passed on; the other way round, nothing is.
    streaks.UpdateLoginStreak(lastSession > streaks.LastLoginTime() ? std::optional(lastSession) : std::nullopt);
    streaks.UpdateLastGamePlayedTimeAndStreakUponLoggingIn();
    PlayerAchievementHelper::RecordLogin();
    // Has to stay behind the updates above, since it hands their new streak to the check-in goals.
    Utilities::PlayerGoalHelper::SetProgressForAllApplicablePlayerGoals(Model::Goal::FulfillmentType::CheckIn,
                                                                        streaks.CurrentDailyGamePlayedStreak);
}

// Begun by OnGameLoad and by a return after a long pause, so it can run several times while the
// application lives.
void Application::OnNewLogicalSession() {
    SessionData::ResetData();
    if (ABTests::IsActive(ABTests::BET_SCALING) && User)
        BetScaleLastSelectionTracker::SetLastSelectedBetScaleToNewSessionDefault();
    Model::PlayerDynamicCriteriaStore::Instance().AddProgress(Model::DynamicCriteria::FulfillmentType::LogInTimes, 1);
}

void Application::UpdateUserDataTimeToNow(std::string const& key) {
    if (UserDataStore::Loaded() && QzoSystemTime::HasServerTime())
        UserDataStore::Set(key, TimeTools::StringFromDate(QzoSystemTime::Now()));
}

void Application::FetchInbox() {
    auto& inbox = Services::Inbox::QuizoraInboxService::Instance();
    // WelcomePlayer initializes the inbox, and a resume or a repaired token may come before that.
    if (inbox.IsInitialized()) inbox.RetrieveInboxMessages();
}

void Application::OnApplicationPause(bool paused) {
    UpdateUserDataTimeToNow(LAST_PLAYED_TIME);
    Com::Tarv::LocalNotifications::LocalNotificationManager::Instance().UpdateScheduledNotifications(paused);
    if (paused) {
        // Has to come after the two calls above: the last played time is not stored without server
        // time, and CanScheduleNotifications refuses without it.
        QzoSystemTime::RemoveServerTime();
        Guard("keeping the time", Preferences::Save); // the game may not come back
    }
    // What this device holds after another one took over must not go up.
    bool const ready = RemoteDataUpdater::IsReadyForUpdate() && PlayerDataHelper::AllLoaded() && !DeviceMutexViolated;
    if (ready && paused) {
        RemoteDataUpdater::UploadPlayerData(RemoteDataUpdater::GetInventoryRevisions);
    } else if (ready) {
        std::chrono::minutes const limit(
            SettingsStore::GetInt(Model::Settings::MINS_BACKGROUNDED_BEFORE_NEW_LOGICAL_SESSION));
        RemoteDataUpdater::UpdateReferenceData();
        // With a limit of 30 minutes, a pause of 31 begins a new session and one of exactly 30
        // does not. The steady clock keeps a changed device time out of the sum.
        if (DeviceClock::Steady() - gameLastBackgroundedTime > limit) OnNewLogicalSession();
    }
    if (!paused) FetchInbox();
}
