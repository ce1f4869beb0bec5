// The one family of errors that the game raises by rule. Catch `Failure` for any of them, or the exact type where the
// caller has an answer to it.
#pragma once
#include <stdexcept>

struct Failure : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Asked at a moment, or in a state, in which it can't be done.
struct InvalidOperation : Failure {
    using Failure::Failure;
};
struct NotSupported : InvalidOperation {
    using InvalidOperation::InvalidOperation;
};
struct NotImplemented : NotSupported {
    using NotSupported::NotSupported;
};

// What was handed over can't be used.
struct InvalidArgument : Failure {
    using Failure::Failure;
};
struct MissingArgument : InvalidArgument {
    using InvalidArgument::InvalidArgument;
};
struct OutOfRange : InvalidArgument {
    using InvalidArgument::InvalidArgument;
};
struct KeyNotFound : InvalidArgument {
    using InvalidArgument::InvalidArgument;
};

// A text that doesn't read as what it should be, or a value of another type than the one asked for.
struct InvalidFormat : Failure {
    using Failure::Failure;
};
struct InvalidCast : Failure {
    using Failure::Failure;
};

struct Overflow : Failure {
    using Failure::Failure;
};
struct DivisionByZero : Failure {
    using Failure::Failure;
};
