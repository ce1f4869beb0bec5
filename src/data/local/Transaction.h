// Changes that land together or not at all: a purchase, a claim, a page of a collection.
//
//     Transaction transaction;
//     user.Consume(price, data);
//     user.Grant(prize, data);
//     transaction.Commit();
//
// Whatever leaves the scope before the commit undoes everything, also what inner transactions had committed.
#pragma once

namespace Com::Tarv::Sqlite {

class Transaction {
public:
    Transaction();
    Transaction(Transaction const&) = delete;
    Transaction& operator=(Transaction const&) = delete;
    ~Transaction() { Abort(); }

    void Commit();
    void Abort();

private:
    bool complete = false;
};

}
