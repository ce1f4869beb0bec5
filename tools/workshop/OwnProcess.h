// Runs something in a process of its own, since a game that is killed takes its process along. The caller must not have
// started a game or a thread before.
#pragma once
#include <filesystem>
#include <functional>
#include <map>
#include <string>

class OwnProcess {
public:
    struct Outcome {
        bool Killed = false;
        std::string Answer{};
        std::string Failure{};

        // Throws the failure, also when it was killed.
        std::string const& Answered() const;
    };
    using Job = std::function<std::string()>; // its answer is short: it must fit a pipe

    // What the job prints goes to the log.
    static Outcome Run(std::filesystem::path const& log, Job const& job);

    // The same, several at once.
    class Crew {
    public:
        explicit Crew(int most)
            : most(most) {}
        void Start(std::filesystem::path const& log, Job const& job, std::function<void(Outcome const&)> onEnd);
        void Finish();

    private:
        struct Member {
            int Pipe;
            std::function<void(Outcome const&)> OnEnd;
        };
        void AwaitOne();

        int most;
        std::map<int, Member> members; // by process
    };
};
