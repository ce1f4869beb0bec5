#include "data/local/DatabaseWorker.h"

#include "data/local/DatabaseFailures.h"
#include "engine/services/Log.h"

namespace Com::Tarv::Sqlite {
namespace {

constexpr char const* StartSql = "SAVEPOINT \"SAVEPOINT_NAME\";";
constexpr char const* ReleaseSql = "RELEASE SAVEPOINT \"SAVEPOINT_NAME\";";
constexpr char const* RollBackSql = "ROLLBACK TO SAVEPOINT \"SAVEPOINT_NAME\";";

}

void DatabaseWorker::Start(std::unique_ptr<Connection> file) {
    connection = std::move(file);
    stopping = false;
    thread = std::thread(&DatabaseWorker::Loop, this);
}

void DatabaseWorker::Stop() {
    if (!thread.joinable()) return;
    {
        std::lock_guard lock(mutex);
        stopping = true;
    }
    wake.notify_one();
    thread.join();
    connection.reset();
    depth = broken = 0;
}

void DatabaseWorker::Write(Command command) { Enqueue({std::move(command)}); }
void DatabaseWorker::StartSavepoint() { Enqueue({{StartSql}, Bracket::Start}); }
void DatabaseWorker::ReleaseSavepoint() { Enqueue({{ReleaseSql}, Bracket::Release}); }
void DatabaseWorker::RollBackSavepoint() {
    rolledBack = true;
    Enqueue({{RollBackSql}, Bracket::RollBack});
    ReleaseSavepoint();
}

void DatabaseWorker::Enqueue(Step step) {
    {
        std::lock_guard lock(mutex);
        queue.push_back(std::move(step));
    }
    wake.notify_one();
}

// The reading thread uses the connection itself: once nothing is left to write, the worker sleeps until the cursor is
// closed. Handing over rows would only cost time.
Cursor DatabaseWorker::Read(Command const& command) {
    if (!connection) throw DatabaseReadException("The database is not open yet, so this can't be read: " + command.Sql);
    std::unique_lock lock(mutex);
    if (!openQuery.empty())
        throw DatabaseReadException("Reader was not closed for query: '" + openQuery +
                                    "'. You must close the reader before you can issue any more queries");
    idle.wait(lock, [&] { return queue.empty() && !busy; });
    openQuery = command.Sql;
    lock.unlock();
    try {
        return connection->Query(command, [this] { ReaderClosed(); });
    } catch (...) {
        ReaderClosed();
        throw;
    }
}

void DatabaseWorker::ReaderClosed() {
    {
        std::lock_guard lock(mutex);
        openQuery.clear();
    }
    wake.notify_one();
}

void DatabaseWorker::Loop() {
    std::vector<Step> steps;
    std::unique_lock lock(mutex);
    while (true) {
        wake.wait(lock, [&] { return stopping || (!queue.empty() && openQuery.empty()); });
        if (queue.empty()) return;
        steps.swap(queue);
        busy = true;
        lock.unlock();
        Run(steps);
        steps.clear();
        lock.lock();
        busy = false;
        idle.notify_one();
    }
}

// Each commit waits for the disk, so everything that leaves no savepoint open is committed together.
void DatabaseWorker::Run(Steps steps) {
    while (depth > 0 && !steps.empty()) {
        RunAlone(steps.front());
        steps = steps.subspan(1);
    }
    std::size_t whole = 0;
    for (std::size_t i = 0, open = 0; i < steps.size(); ++i) {
        if (steps[i].bracket == Bracket::Start) ++open;
        if (steps[i].bracket == Bracket::Release && open > 0) --open;
        if (open == 0) whole = i + 1;
    }
    if (whole > 1 && RunAtOnce(steps.first(whole))) steps = steps.subspan(whole);
    for (auto const& step : steps) RunAlone(step);
}

// When anything goes wrong, nothing of it stays, and the steps are run again one by one to find the culprit.
bool DatabaseWorker::RunAtOnce(Steps steps) {
    try {
        connection->Execute("BEGIN;");
        for (auto const& step : steps) connection->Execute(step.command);
        connection->Execute("COMMIT;");
        return true;
    } catch (std::exception const&) {
        if (connection->InTransaction()) Try({"ROLLBACK;"});
        return false;
    }
}

void DatabaseWorker::RunAlone(Step const& step) {
    if (step.bracket == Bracket::Release) return EndSavepoint();
    if (!Try(step.command) && depth > 0) BreakSavepoint();
    if (step.bracket == Bracket::Start) ++depth;
    if (step.bracket == Bracket::RollBack && broken == depth) broken = 0;
}

bool DatabaseWorker::Try(Command const& command) {
    try {
        connection->Execute(command);
        return true;
    } catch (std::exception const& failure) {
        Log::Error(std::string("The database refused a write. ") + failure.what());
        return false;
    }
}

void DatabaseWorker::BreakSavepoint() {
    if (broken == 0) broken = depth;
    if (connection->InTransaction()) return;
    // SQLite gave up the whole transaction. The rest of it is still to come, and must not be kept either.
    for (int i = 0; i < depth; ++i) Try({StartSql});
    broken = 1;
}

void DatabaseWorker::EndSavepoint() {
    bool kept = broken == 0 || broken < depth;
    if (!kept) Try({RollBackSql});
    if (!Try({ReleaseSql})) {
        kept = false;
        if (connection->InTransaction()) Try({"ROLLBACK;"});
    }
    if (!kept) rolledBack = true;
    if (broken > 0 && broken == depth) --broken;
    if (depth > 0) --depth;
}

}
