// What goes wrong between the game and its database.
#pragma once
#include "core/Failures.h"

namespace Com::Tarv::Sqlite {

struct DatabaseReadException : Failure {
    using Failure::Failure;
};

struct DatabaseWriteException : Failure {
    using Failure::Failure;
};

// SQLite refused a statement or the file.
struct SqliteError : Failure {
    SqliteError(std::string const& message, int errorCode)
        : Failure(message)
        , Code(errorCode) {}

    // The file is no database, or its pages contradict each other.
    bool IsDamage() const;
    // The disk is full, failing or read-only.
    bool IsOfTheDisk() const;
    static SqliteError Damage(std::string const& what);

    int Code;
};

}
