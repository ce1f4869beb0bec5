// What the services with a database do alike: a request is one transaction, and may be refused at any point.
#pragma once
#include "data/local/Connection.h"
#include "engine/values/Json.h"

#include <httplib.h>

// Thrown in place of an answer.
struct Refusal {
    int Status;
    std::string Reason;
    httplib::Headers Headers{};
};

void AnswerInTransaction(Com::Tarv::Sqlite::Connection& data, httplib::Response& response,
                         std::function<Json()> const& answer);
