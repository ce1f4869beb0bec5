/*
 * Whichever of Commit and Abort comes first sets the flag, so the destructor's Abort does nothing
 * after a commit.
 */
#include "data/local/Transaction.h"

#include "data/local/Database.h"

namespace Com::Tarv::Sqlite {

Transaction::Transaction() { Database::StartTransaction(); }

void Transaction::Commit() {
    if (!std::exchange(complete, true)) Database::CommitTransaction();
}

void Transaction::Abort() {
    if (!std::exchange(complete, true)) Database::AbortTransaction();
}

}
