// Points that a game sends under an id count once, however often they come: it sends them again until it hears that
// they have arrived.
#pragma once
#include "data/local/Connection.h"

#include <httplib.h>

class CountedPosts {
public:
    explicit CountedPosts(Com::Tarv::Sqlite::Connection& database);

    // Notes the id, in the transaction that counts the points. Without one, every post is new.
    bool IsNew(std::string const& player, httplib::Request const& post);

private:
    Com::Tarv::Sqlite::Connection& data;
};
