/*
 * Forks a child that does a job and sends its answer or failure back through a pipe, marked by its
 * first character. The parent waits for the child's end and only then reads the pipe, so a message
 * too big for the pipe's buffer would leave both waiting. Run handles a single child, while a Crew
 * keeps several by process id and hands each outcome to its callback in the parent.
 */
#include "tools/workshop/OwnProcess.h"

#include <csignal>
#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

constexpr char answered = '+', failed = '-';

[[noreturn]] void Work(std::filesystem::path const& log, OwnProcess::Job const& job, int pipe) {
    int const output = open(log.c_str(), O_WRONLY | O_CREAT | O_APPEND, 0600);
    dup2(output, STDOUT_FILENO);
    dup2(output, STDERR_FILENO);
    std::string said;
    try {
        said = answered + job();
    } catch (std::exception const& failure) {
        said = failed + std::string(failure.what());
    }
    bool const told = write(pipe, said.data(), said.size()) == static_cast<ssize_t>(said.size());
    fflush(nullptr);
    _exit(told ? 0 : 1);
}

int Fork(std::filesystem::path const& log, OwnProcess::Job const& job, int& pipeOfAnswer) {
    int ends[2];
    if (pipe2(ends, O_CLOEXEC) != 0) throw std::runtime_error("No pipe can be made");
    // Without this the child would inherit text that is still in the buffers and print it a second
    // time.
    fflush(nullptr);
    int const id = fork();
    if (id < 0) throw std::runtime_error("No process can be started");
    if (id == 0) Work(log, job, ends[1]);
    // As long as the parent kept this end open, read would not report the end of the message.
    close(ends[1]);
    pipeOfAnswer = ends[0];
    return id;
}

OwnProcess::Outcome OutcomeOf(int pipe, int status) {
    std::string said;
    char part[4096];
    for (ssize_t got; (got = read(pipe, part, sizeof part)) > 0;) said.append(part, static_cast<std::size_t>(got));
    close(pipe);
    // Comes before the look at the message: who was killed after he had answered still counts as
    // killed.
    if (WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) return {.Killed = true};
    if (said.starts_with(answered)) return {.Answer = said.substr(1)};
    return {.Failure = said.starts_with(failed) ? said.substr(1) : "The game crashed"};
}

}

std::string const& OwnProcess::Outcome::Answered() const {
    if (Killed) throw std::runtime_error("The process was killed");
    if (!Failure.empty()) throw std::runtime_error(Failure);
    return Answer;
}

OwnProcess::Outcome OwnProcess::Run(std::filesystem::path const& log, Job const& job) {
    int pipe, status;
    int const id = Fork(log, job, pipe);
    waitpid(id, &status, 0);
    return OutcomeOf(pipe, status);
}

void OwnProcess::Crew::Start(std::filesystem::path const& log, Job const& job,
                             std::function<void(Outcome const&)> onEnd) {
    while (static_cast<int>(members.size()) >= most) AwaitOne();
    int pipe;
    int const id = Fork(log, job, pipe);
    members[id] = {pipe, std::move(onEnd)};
}

void OwnProcess::Crew::Finish() {
    while (!members.empty()) AwaitOne();
}

void OwnProcess::Crew::AwaitOne() {
    int status;
    auto const member = members.extract(waitpid(-1, &status, 0));
    if (!member.empty()) member.mapped().OnEnd(OutcomeOf(member.mapped().Pipe, status));
}
