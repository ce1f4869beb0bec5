/*
 * Runs a request as one SQLite transaction: the answer is committed as JSON, or an exception
 * becomes a plain-text error and a rollback.
 */
#include "backend/Refusal.h"

void AnswerInTransaction(Com::Tarv::Sqlite::Connection& data, httplib::Response& response,
                         std::function<Json()> const& answer) {
    auto const refuse = [&](int status, std::string const& reason) {
        response.status = status;
        response.set_content(reason, "text/plain");
    };
    try {
        data.Execute("BEGIN;");
        response.set_content(answer().Write(), "application/json");
        // If the commit itself throws, `refuse` replaces the answer that was already set.
        return data.Execute("COMMIT;");
    } catch (Refusal const& refusal) {
        response.headers.insert(refusal.Headers.begin(), refusal.Headers.end());
        refuse(refusal.Status, refusal.Reason);
    } catch (JsonError const& error) {
        refuse(400, error.what());
    } catch (std::exception const& error) {
        refuse(500, error.what());
    }
    // Reached after a failure. When BEGIN was what failed, there is nothing to roll back.
    if (data.InTransaction()) data.Execute("ROLLBACK;");
}
