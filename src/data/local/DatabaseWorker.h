// The thread that writes the player's data, so that no frame waits for the disk. Statements run strictly in the order
// in which the game issued them; a read waits for all before it, and what it then finds is safely in the file.
#pragma once
#include "data/local/Connection.h"

#include <atomic>
#include <condition_variable>
#include <mutex>
#include <thread>

namespace Com::Tarv::Sqlite {

// The rows of a read. The database stands still until they are closed, so close them, or let them go, before the next.
using Cursor = Rows;

class DatabaseWorker {
public:
    // What was issued before the start waits, and is written first.
    void Start(std::unique_ptr<Connection> file);
    // Writes what still waits and closes the file.
    void Stop();
    ~DatabaseWorker() { Stop(); }

    void Write(Command command);
    Cursor Read(Command const& command);

    // Savepoints nest like brackets. A transaction is written whole or not at all: when one of its writes fails, all
    // are undone at its end.
    void StartSavepoint();
    void ReleaseSavepoint();
    void RollBackSavepoint();

    // True once after something was rolled back: what the game holds in memory may no longer be what the tables say.
    bool TakeRolledBack() { return rolledBack.exchange(false); }
    bool RolledBack() const { return rolledBack; }
    // True once after the disk refused a write: it is full, failing or read-only.
    bool TakeCannotSave() { return cannotSave.exchange(false); }

    void CommitEachAlone() { eachAlone = true; }

private:
    enum class Bracket { None, Start, Release, RollBack };
    struct Step {
        Command command;
        Bracket bracket = Bracket::None;
    };

    void Enqueue(Step step);
    void ReaderClosed();

    void Loop();
    std::size_t NextBatch() const;
    void Take(std::size_t count, std::vector<Step>& steps);
    bool TakeMore(std::vector<Step>& steps);
    bool RunAtOnce(std::vector<Step>& steps);
    void RunAlone(Step const& step);
    bool Try(Command const& command);
    void BreakSavepoint();
    void EndSavepoint();

    std::mutex mutex;
    std::condition_variable wake;
    std::condition_variable idle;
    std::vector<Step> queue;
    std::size_t whole = 0; // so many steps of the queue leave no savepoint open
    int queuedDepth = 0;
    bool readerWaits = false;
    bool busy = false;
    bool stopping = false;
    std::string openQuery;

    std::unique_ptr<Connection> connection;
    std::thread thread;
    std::atomic<bool> rolledBack = false;
    std::atomic<bool> cannotSave = false;
    std::atomic<bool> eachAlone = false;

    // Only the thread knows these: how deep in savepoints the file is, and the outermost one that must not be kept.
    int depth = 0;
    int broken = 0;
};

}
