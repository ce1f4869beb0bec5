#include "data/local/DatabaseWorker.h"

#include "core/diagnostics/Log.h"
#include "data/local/DatabaseFailures.h"

namespace Com::Tarv::Sqlite {
namespace {

constexpr char const* startSql = "SAVEPOINT \"SAVEPOINT_NAME\";";
constexpr char const* releaseSql = "RELEASE SAVEPOINT \"SAVEPOINT_NAME\";";
constexpr char const* rollBackSql = "ROLLBACK TO SAVEPOINT \"SAVEPOINT_NAME\";";
constexpr std::size_t mostAtOnce = 100'000;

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
    depth = broken = queuedDepth = 0;
}

void DatabaseWorker::Write(Command command) { Enqueue({std::move(command)}); }
void DatabaseWorker::StartSavepoint() { Enqueue({{startSql}, Bracket::Start}); }
void DatabaseWorker::ReleaseSavepoint() { Enqueue({{releaseSql}, Bracket::Release}); }
void DatabaseWorker::RollBackSavepoint() {
    rolledBack = true;
    Enqueue({{rollBackSql}, Bracket::RollBack});
    ReleaseSavepoint();
}

void DatabaseWorker::Enqueue(Step step) {
    std::lock_guard lock(mutex);
    if (step.bracket == Bracket::Start) ++queuedDepth;
    if (step.bracket == Bracket::Release && queuedDepth > 0) --queuedDepth;
    queue.push_back(std::move(step));
    if (queuedDepth > 0) return;
    whole = queue.size();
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
    readerWaits = true;
    wake.notify_one();
    idle.wait(lock, [&] { return queue.empty() && !busy; });
    readerWaits = false;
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

// Takes whole transactions. One that is still being written waits until it is complete, or until somebody wants to
// read.
void DatabaseWorker::Loop() {
    std::vector<Step> steps;
    std::unique_lock lock(mutex);
    while (true) {
        wake.wait(lock,
                  [&] { return stopping || (openQuery.empty() && (whole > 0 || (readerWaits && !queue.empty()))); });
        if (queue.empty()) return;
        bool const complete = whole > 0 && depth == 0;
        Take(whole > 0 ? NextBatch() : queue.size(), steps);
        busy = true;
        lock.unlock();
        if (!complete || !RunAtOnce(steps))
            for (auto const& step : steps) RunAlone(step);
        steps.clear();
        lock.lock();
        busy = false;
        idle.notify_one();
    }
}

std::size_t DatabaseWorker::NextBatch() const {
    if (!eachAlone) return whole;
    std::size_t end = 0;
    int open = 0;
    do {
        if (queue[end].bracket == Bracket::Start) ++open;
        if (queue[end].bracket == Bracket::Release) --open;
        ++end;
    } while (open > 0 && end < whole);
    return end;
}

void DatabaseWorker::Take(std::size_t count, std::vector<Step>& steps) {
    auto const end = queue.begin() + static_cast<std::ptrdiff_t>(count);
    steps.insert(steps.end(), std::make_move_iterator(queue.begin()), std::make_move_iterator(end));
    queue.erase(queue.begin(), end);
    whole -= std::min(whole, count);
}

bool DatabaseWorker::TakeMore(std::vector<Step>& steps) {
    std::lock_guard lock(mutex);
    if (whole == 0 || eachAlone || steps.size() > mostAtOnce) return false;
    Take(whole, steps);
    return true;
}

// Each commit waits for the disk, so what comes in meanwhile goes along. When anything goes wrong, nothing of it stays,
// and the steps are run again one by one to find the culprit.
bool DatabaseWorker::RunAtOnce(std::vector<Step>& steps) {
    try {
        connection->Execute("BEGIN;");
        std::size_t done = 0;
        do
            for (; done < steps.size(); ++done) connection->Execute(steps[done].command);
        while (TakeMore(steps));
        connection->Execute("COMMIT;");
        return true;
    } catch (std::exception const&) {
        if (connection->InTransaction()) Try({"ROLLBACK;"});
        return false;
    }
}

void DatabaseWorker::RunAlone(Step const& step) {
    if (step.bracket == Bracket::Release) return EndSavepoint();
    // Whatever follows in a broken savepoint would be taken back with it.
    if (step.bracket == Bracket::None && broken > 0) return;
    if (!Try(step.command)) {
        if (depth > 0)
            BreakSavepoint();
        else
            rolledBack = true; // memory holds what the table lacks
    }
    if (step.bracket == Bracket::Start) ++depth;
    if (step.bracket == Bracket::RollBack && broken == depth) broken = 0;
}

bool DatabaseWorker::Try(Command const& command) {
    try {
        connection->Execute(command);
        return true;
    } catch (std::exception const& failure) {
        if (auto const* refusal = dynamic_cast<SqliteError const*>(&failure); refusal && refusal->IsOfTheDisk())
            cannotSave = true;
        Com::Tarv::Utilities::Log::Exception("Database",
                                             std::string("The database refused a write. ") + failure.what());
        return false;
    }
}

void DatabaseWorker::BreakSavepoint() {
    if (broken == 0) broken = depth;
    if (connection->InTransaction()) return;
    // SQLite gave up the whole transaction. The rest of it is still to come, and must not be kept either.
    for (int i = 0; i < depth; ++i) Try({startSql});
    broken = 1;
}

void DatabaseWorker::EndSavepoint() {
    bool kept = broken == 0 || broken < depth;
    if (!kept) Try({rollBackSql});
    if (!Try({releaseSql})) {
        kept = false;
        if (connection->InTransaction()) Try({"ROLLBACK;"});
    }
    if (!kept) rolledBack = true;
    if (broken > 0 && broken == depth) --broken;
    if (depth > 0) --depth;
}

}
