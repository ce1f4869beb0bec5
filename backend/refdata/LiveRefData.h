// Reference data and test groups as the live services give them. Change a row here, and the game shows it after its
// next update; put a player into a group, and he gets the values of that group.
//
//     LiveRefData live(stores, ReadSourceRows("assets/refdata"));
//     live.Serve(server.Routes());
//     live.Set("settings", "answer_time", "value", "12");
#pragma once
#include "data/refdata/depots/DepotCompiler.h"

#include <httplib.h>
#include <mutex>

class LiveRefData {
public:
    // Serves the depots that the game ships.
    explicit LiveRefData(std::vector<Com::Tarv::RefData::IStore*> stores);
    LiveRefData(std::vector<Com::Tarv::RefData::IStore*> stores, Com::Tarv::RefData::SourceRows rows);

    void Serve(httplib::Server& server);

    // All of them anew. Wrong rows fail with an InvalidFormat, and what was served before stays.
    void Publish(Com::Tarv::RefData::SourceRows newRows);
    void Set(std::string const& model, std::string const& reference, std::string const& field, Json value);
    // As it is served; null when there is none.
    Json Row(std::string const& model, std::string const& reference);
    // Serves these rows of a model, and hands back those it served before.
    std::vector<Com::Tarv::RefData::SourceRow> Exchange(std::string const& model,
                                                        std::vector<Com::Tarv::RefData::SourceRow> newRows);
    // Rows beside the written ones, asked for anew at every manifest request: the calendar of events.
    void AddRows(std::function<Com::Tarv::RefData::SourceRows()> source);
    void PutIntoGroup(std::string const& userId, std::string const& test, std::string const& group);

private:
    struct Depot {
        std::string Checksum;
        std::string Content;
    };

    void Keep(std::map<std::string, std::string> compiled);
    std::vector<Com::Tarv::RefData::SourceRow>& RowsOf(std::string const& model);
    void Recompile(std::string const& model);
    void TakeAddedRows();

    void AnswerManifest(httplib::Request const& request, httplib::Response& response);
    void AnswerDepot(httplib::Request const& request, httplib::Response& response);
    void AnswerGroups(httplib::Request const& request, httplib::Response& response);

    std::mutex mutex;
    Com::Tarv::RefData::DepotCompiler compiler;
    Com::Tarv::RefData::SourceRows rows; // the shipped ones of a model are read when they are first needed
    Com::Tarv::RefData::SourceRows added;
    std::vector<std::function<Com::Tarv::RefData::SourceRows()>> sources;
    std::map<std::string, Depot> depots;
    std::map<std::string, Json> groups; // by player
};
