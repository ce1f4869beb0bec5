// All that a player does in an experdition: he sends experts on missions for tickets, which are the event's points, may
// hurry a mission for gems, and claims what it brings. Each step is one transaction, and reads the missions anew.
#pragma once
#include "events/collection/LiveCollectionEvent.h"
#include "events/experditions/PlayerExperdition.h"

// One line of the list, as it stood when it was asked for.
struct ExperditionMissionViewData {
    enum class States { Ready, InProgress, Claimable };

    std::string PlayerMissionReference;
    States State = States::Ready;
    Model::ItemAmountWithData Reward;
    int NumStars = 0;
    Model::Question::SubjectType Subject = Model::Question::SubjectType::None;
    Model::Item::Rarities Rarity = Model::Item::Rarities::None;
    int NumExpertSlots = 0;
    int TicketCost = 0;
    std::shared_ptr<Sprite const> TicketIcon;
    TimeSpan TimeCost{};
    std::optional<DateTime> MissionEndTime; // of one under way
    std::vector<ExpertStore::Row> AssignedExperts;
    ExperditionMissionStore::Row Mission;
    ExperditionMissionCategoryStore::Row Category;
};

class ExperditionLogicInstance {
public:
    using Event = std::shared_ptr<LiveCollectionEvent>;
    using Experts = std::vector<ExpertStore::Row>;

    struct RequirementFulfillmentData {
        bool RarityRequirementSatisfied = false;
        bool SubjectRequirementSatisfied = false;
        int StarProgressForSubjectRequirement = 0;
        bool ExpertNumberRequirementSatisfied = false;

        bool AllRequirementsSatisfied() const {
            return RarityRequirementSatisfied && SubjectRequirementSatisfied && ExpertNumberRequirementSatisfied;
        }
    };

    // Draws the player's missions when he has none for this event. None for an event without an experdition.
    static std::optional<ExperditionLogicInstance> CreateLogicInstanceForExperditionEvent(Event const& event,
                                                                                          Model::User& user);
    // These ask only, and draw no missions.
    static bool HasClaimableMission(LiveCollectionEvent const& event);
    // The end of the event, less the shortest mission that is left.
    static DateTime LastMomentToSetOut(LiveCollectionEvent const& event);
    // Tickets are of use no longer than that.
    static bool CanSetOut(LiveCollectionEvent const& event);

    // Claims what is finished. No mission outlasts its event, so nobody is away then.
    static GrantedRewards PayOnceEnded(IEvent& event, Model::User& user);

    int GetAvailableTickets() const { return event->Progress()->Progress; }
    // Without those that are claimed, or could not end in time.
    std::vector<ExperditionMissionViewData> GetMissions() const;
    int CountMissions() const;
    bool AnyClaimableMissions() const;
    bool HasAnyoneSetOut() const;
    bool ExpertIsAssignable(Model::Expert const& expert) const;
    bool CanAffordMission(std::string const& mission) const;
    RequirementFulfillmentData GetMissionRequirementFulfillmentStatusWithGivenExperts(std::string const& mission,
                                                                                      Experts const& experts) const;
    bool CanStartMission(std::string const& mission, Experts const& experts) const;
    // 0 for one that is over, or can't be hurried.
    int HardCurrencyCostToSpeedUpMission(std::string const& mission) const;

    // False when nothing was done.
    bool StartMissionAndConsumeTickets(std::string const& mission, Experts const& experts, DateTime now,
                                       bool skipValidation = false);
    // For the price that the player was told. One that has ended meanwhile costs nothing.
    bool CompleteMissionAndConsumeHardCurrency(std::string const& mission, int cost);
    std::optional<GrantedRewards> ClaimMissionAndGrantRewards(std::string const& mission);
    // For the player the event is over.
    void EndExperdition() { event->Progress()->SetFinished(); }

    Event const& CollectionEvent() const { return event; }

private:
    ExperditionLogicInstance(Event itsEvent, Model::User& player)
        : event(std::move(itsEvent))
        , user(&player) {}

    PlayerExperdition Saved() const;
    // Reported when it is not there.
    std::optional<PlayerExperditionMission> Find(std::string const& mission) const;
    bool IsValidForDisplay(PlayerExperditionMission const& mission) const;
    static void BeginNowWhatBeganAhead();
    ExperditionMissionViewData ViewOf(PlayerExperditionMission const& mission) const;
    static void FreeExperts(PlayerExperdition const& all, PlayerExperditionMission const& of);

    Event event;
    Model::User* user;
};
